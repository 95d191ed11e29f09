#pragma once

#include "battle/scene/overlays/BaseMapUnit.h"

namespace Engine {
class Animation;
}

/// The dot of a gate, which flashes whenever an army is destroyed.
class MiniMapGate : public BaseMapUnit {
public:
    Engine::Field<Engine::Animation> anmation{this, "anmation"};

    void OnStart() override;

private:
    void HightLightDot();
};
