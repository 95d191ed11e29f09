#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class ArmyDestroyEvent;
namespace Engine {
class Animator;
}

/// Announces across the screen that a side has lost its army. During a close-up the banner waits.
class BattleAlertMessageScript : public BaseComponent {
public:
    Engine::Field<Engine::Animator> messageFrame{this, "messageFrame"};  ///< shows the banner at each "Trigger"
    // What the banner says of the defender and of the attacker.
    Engine::Field<Engine::SceneObject> attackText{this, "attackText"};
    Engine::Field<Engine::SceneObject> defanceText{this, "defanceText"};

protected:
    void OnStart() override;

private:
    void OnArmyDestroy(const ArmyDestroyEvent& event);
};
