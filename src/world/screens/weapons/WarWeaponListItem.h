#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events/bus/EventListener.h"
#include "events/component/BaseComponent.h"
#include "ui/images/IconIdToSpriteCollection.h"

namespace Engine {
class Image;
}
namespace TableManager {
class WarWeaponSetting;
}
class AmountText;
class DisableButton;
class LanguageSwitcher;
class TimeText;
class WarWeaponClientInfo;

/// A war weapon in the list: locked, ready, or counting down to that.
class WarWeaponListItem : public BaseComponent {
public:
    void SetWarWeaponSetting(const TableManager::WarWeaponSetting* setting);

    /// Leads to the player's port, where he chooses the target.
    void OnUseClick();
    /// Tells how the weapon is unlocked.
    void OnLockClick();

    void OnFrame() override;

protected:
    void OnDestroyFromBase() override;

private:
    void ShowDescription();
    void ShowCost();

    Engine::Field<Engine::Image> icon{this, "icon"};
    Engine::Field<Engine::SceneObject> lockIcon{this, "lockIcon"};
    Engine::Field<LanguageSwitcher> nameText{this, "nameText"};
    Engine::Field<LanguageSwitcher> infoText{this, "infoText"};
    Engine::Field<Engine::SceneObject> useBtnRoot{this, "useBtnRoot"};
    Engine::Field<AmountText> costAmountText{this, "costAmountText"};
    Engine::Field<DisableButton> useBtn{this, "useBtn"};
    Engine::Field<Engine::SceneObject> cdBtnRoot{this, "cdBtnRoot"};
    Engine::Field<TimeText> cdTimeText{this, "cdTimeText"};
    // Of the cost.
    Engine::Field<Engine::Color> canUseColor{this, "canUseColor"};
    Engine::Field<Engine::Color> cantUseColor{this, "cantUseColor"};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> iconCollection{this, "iconCollection"};

    const TableManager::WarWeaponSetting* _setting = nullptr;
    std::shared_ptr<WarWeaponClientInfo> _weaponInfo;  ///< null when the server does not know it
    Counted<EventListener> _listener;
};
