#pragma once

#include <optional>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "world/weapons/WeaponEffectClientInfo.h"

namespace Engine {
class Slider;
}
class TimeText;
class UITextHandler;

/// The tab that tells how well the player's port resists war weapons.
class ResistanceWeaponTab : public BaseComponent {
public:
    void OnShow();
    void OnHide();

    void OnFrame() override;

private:
    void ShowResistance();
    /// What keeps further strikes off the port, if there is anything.
    void ShowProtection();

    Engine::Field<Engine::SceneObject> resistanceOn{this, "resistanceOn"};
    Engine::Field<Engine::SceneObject> resistanceOff{this, "resistanceOff"};
    Engine::Field<Engine::Slider> resistanceProgress{this, "resistanceProgress"};
    Engine::Field<UITextHandler> resistanceValue{this, "resistanceValue"};
    Engine::Field<TimeText> resistanceTime{this, "resistanceTime"};
    Engine::Field<float> updateResistanceInterval{this, "updateResistanceInterval", 0.33f};  ///< in seconds

    std::optional<WeaponEffectClientInfo> _resistanceEffectInfo;
    float _delateTime = 0;  ///< since the last update
};
