#pragma once

#include "world/screens/alerts/AlertItem.h"

class AlertMultiFleet;
class AlertSingleFleet;
class BattleReportEquipmentUI;

namespace Engine {
class Button;
}

/// The same for an attack: it can be opened to show the fleet, or of a rally all its ships.
class AlertFleetItem : public AlertItem {
public:
    void Refresh(const Packet& packet) override;

    void OnDetailClick();
    void OnEquipClick();
    /// Only when the Information Centre knows it exactly.
    void MoveToSenderPosition();

private:
    IAlertFleetItemContainer& Container() const;
    /// Opens or closes the details, as the container has it.
    void ResizeItem();

    Engine::Field<UITextHandler> _playerCount{this, "_playerCount"};  ///< of a rally
    Engine::Field<Engine::SceneObject> _playerCountGo{this, "_playerCountGo"};
    Engine::Field<LocationTextUI> _senderPositionText{this, "_senderPositionText"};
    Engine::Field<AlertSingleFleet> _singleFleet{this, "_singleFleet"};
    Engine::Field<AlertMultiFleet> _multiFleet{this, "_multiFleet"};
    Engine::Field<Engine::Button> _showDetail{this, "_showDetail"};  ///< stands upside down while the row is closed
    Engine::Field<Engine::Button> _showEquip{this, "_showEquip"};
    Engine::Field<BattleReportEquipmentUI> _equipListUI{this, "_equipListUI"};

    std::optional<WorldMapPosition> _senderPostion;  ///< of a single fleet
};
