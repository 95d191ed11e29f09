#pragma once

#include "engine/template/Field.h"

/// Shows an arrow when the player has not touched the screen for a while, once for each such while. Lessons do without.
class IdleGuide : public Engine::Component {
public:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFixedFrame() override;
    void OnDisabled() override;

private:
    void ResetTimer();

    Engine::Field<float> _duration{this, "_duration"};  ///< in seconds
    Engine::Field<Engine::SceneObject> _arrowGo{this, "_arrowGo"};

    double _nextGuideTime = 0;  ///< by the clock of the fixed steps
};
