#pragma once

#include <memory>
#include <optional>

#include "defences/screens/towers/PowerTowerTypeColorSetting.h"
#include "defences/towers/PowerTowerSystem.h"
#include "ui/images/IconIdToSpriteCollection.h"

namespace Engine {
class Image;
class Slider;
class Toggle;
}  // namespace Engine
class AmountText;
class LanguageSwitcher;
class ScheduleInfoBind;
class TimeText;

// What several windows of the power towers show alike. The fields belong to the component that has such a part, which
// gives them their names.

/// How long the charge of a tower lasts, in the colour of the tower's type. Without a charge it is hidden.
struct PowerTowerChargeView {
    Engine::Field<Engine::SceneObject> root;
    Engine::Field<Engine::Slider> bar;
    Engine::Field<TimeText> time;
    Engine::Field<Engine::Image> fill;
    Engine::Field<std::shared_ptr<PowerTowerTypeColorSetting>> colors;

    void Show(const PowerTowerInfo& tower);
    void Hide() { root->SetActive(false); }
    // To be called each frame.
    void FollowTime(const PowerTowerInfo& tower);
    void FollowBar(const PowerTowerInfo& tower);
};

/// The tower in production: its job's name, how far it is, and what can be done about it.
struct PowerTowerJobView {
    using Job = std::shared_ptr<ScheduleInfoBind>;

    Engine::Field<Engine::SceneObject> root;
    Engine::Field<LanguageSwitcher> title;
    Engine::Field<Engine::Slider> bar;
    Engine::Field<TimeText> time;

    /// Null unless a tower is in production.
    static Job Running();

    /// Null hides it, and takes back the question whether to cancel.
    void Show(Job running);
    /// To be called each frame.
    void Follow();
    void SpeedUp() const;
    /// Asks the player first. The tower goes on when another one has taken its place by then.
    static void Cancel(const Engine::Component& owner);

    Job job = nullptr;  ///< what is shown
};

/// The tabs for the types of tower.
struct PowerTowerTabs {
    explicit PowerTowerTabs(Engine::FieldOwner* owner);

    /// The first that is on.
    std::optional<PowerTowerType> Chosen() const;

    Engine::Field<Engine::Toggle> fightToggle, defenceToggle, economicToggle, otherToggle;
};

namespace PowerTowerViews {

/// Leaves out towers and effects that the tables do not know, and logs them.
void KeepKnown(PowerTowerSystem::Towers& towers);
/// In the form that suits the attribute which the effect raises.
void ShowEffect(AmountText& text, const TableManager::PowerTowerEffectSetting& effect, float value);
void ShowIcon(Engine::Image& image, const std::shared_ptr<IconIdToSpriteCollection>& icons, int iconId);

}  // namespace PowerTowerViews
