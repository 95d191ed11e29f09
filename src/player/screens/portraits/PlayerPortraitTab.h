#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/images/IconIdToSpriteCollection.h"

class EffectAnimatorPlayer;
class PlayerPortraitPanel;
class VipFramePanel;

namespace Engine {
class Button;
class Image;
}  // namespace Engine

namespace TableManager {
class PortraitSetting;
}

/// Shows the head and the frame that the two strips rest on, and saves them.
class PlayerPortraitTab : public BaseComponent {
public:
    /// Takes both strips back to what the player has, with the locks of his present VIP level.
    void ShowOwn();
    void OnPortraitBtnClick(const TableManager::PortraitSetting* setting);
    /// A frame that is locked cannot be saved.
    void OnVipFrameBtnClick(const TableManager::PortraitSetting* setting);
    void OnSaveClick();

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    void OnVipChanged();
    void HideEffects();
    /// In place of the others.
    void PlayEffect(EffectAnimatorPlayer& effect, Engine::NameId state);

    Engine::Field<Engine::Image> portraitImage{this, "portraitImage"};
    Engine::Field<Engine::Image> vipFrameImage{this, "vipFrameImage"};
    Engine::Field<Engine::Button> saveBtn{this, "saveBtn"};
    Engine::Field<PlayerPortraitPanel> playerPortraitPanel{this, "playerPortraitPanel"};
    Engine::Field<VipFramePanel> vipFramePanel{this, "vipFramePanel"};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> icons{this, "icons"};
    Engine::Field<EffectAnimatorPlayer> changeProtraitEffect{this, "changeProtraitEffect"};
    Engine::Field<Engine::NameId> changeProtraitStateName{this, "changeProtraitStateName"};
    Engine::Field<EffectAnimatorPlayer> changeFrameEffect{this, "changeFrameEffect"};
    Engine::Field<Engine::NameId> changeFrameStateName{this, "changeFrameStateName"};
    Engine::Field<EffectAnimatorPlayer> saveEffect{this, "saveEffect"};
    Engine::Field<Engine::NameId> saveStateName{this, "saveStateName"};
    Counted<EventListener> _vipListener;
};
