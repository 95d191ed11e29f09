#pragma once

#include "world/screens/alerts/AlertRow.h"
#include "world/screens/alerts/IAlertItemContainer.h"

class PlayerPortraitIconUI;
class SceneObjectSwitch;

/// Shows who comes with how many ships, and to what.
class AlertItem : public AlertRow {
public:
    void Refresh(const Packet& packet) override;

protected:
    Engine::Field<Engine::SceneObject> _itemContainerGo{this, "_itemContainerGo"};  ///< an IAlertItemContainer

private:
    void ShowSender();
    void ShowTarget();
    /// With a portrait for a player, or else an icon.
    void ShowTarget(const std::string& name, int iconResource);

    // By the container's state for this type of troop.
    Engine::Field<SceneObjectSwitch> _backgroundSwitch{this, "_backgroundSwitch", Optional};
    Engine::Field<SceneObjectSwitch> _actTypeSwitch{this, "_actTypeSwitch", Optional};
    Engine::Field<PlayerPortraitIconUI> _targetPortrait{this, "_targetPortrait"};
    Engine::Field<UITextHandler> _targetLevel{this, "_targetLevel"};
    Engine::Field<PlayerPortraitIconUI> _senderPortrait{this, "_senderPortrait"};
    Engine::Field<UITextHandler> _senderName{this, "_senderName"};
    Engine::Field<UITextHandler> _senderPower{this, "_senderPower"};
    Engine::Field<Engine::SceneObject> _senderPowerGo{this, "_senderPowerGo"};
    Engine::Field<UITextHandler> _senderFleetSize{this, "_senderFleetSize"};
    Engine::Field<Engine::SceneObject> _senderFleetSizeGo{this, "_senderFleetSizeGo"};
};
