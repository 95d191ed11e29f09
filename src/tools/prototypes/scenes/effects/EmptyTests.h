#pragma once

#include "engine/loop/Routine.h"
#include "engine/template/Field.h"

// Components that scenes name but that show nothing.

/// Counts a time down, again and again.
class DestroyEffectTest : public Engine::Component {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    Engine::Field<float> _intervalTime{this, "_intervalTime", 4};  ///< in seconds
    float _restIntervalTime = 0;
};

/// Waits for a second.
class ShipWindingTest : public Engine::Component {
public:
    void OnStart() override;
};

class ShootTester : public Engine::Component {};
