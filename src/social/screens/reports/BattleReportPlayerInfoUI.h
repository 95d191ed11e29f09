#pragma once

#include <memory>
#include <string>

#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/lists/RecordRows.h"

class BattleReportCaptainUI;
class BattleReportEquipmentUI;
class BattleReportPlayerShipItemUI;
class LanguageSwitcher;
class LocationTextUI;
class PlayerPortraitIconUI;

namespace Engine {
class Text;
}
namespace MailExtraData {
class PlayerFleet;
}

/// One player's share of a battle: his fleet, his captains with what they have learned, and his ships by kind.
class BattleReportPlayerInfoUI : public BaseComponent {
public:
    void Init(const MailExtraData::PlayerFleet& playerFleet, const std::string& mvpName, BattleReportEquipmentUI* equip,
              bool isNPC);

    void OnEquipmentDetail();

private:
    static constexpr std::size_t ValueCount = 7;

    void ShowCaptains(const MailExtraData::PlayerFleet& fleet);
    void OnDebugInfo(bool previous, bool current);

    Engine::Field<PlayerPortraitIconUI> PlayerIcon{this, "PlayerIcon"};
    Engine::Field<LanguageSwitcher> PlayerNameText{this, "PlayerNameText"};
    Engine::Field<LocationTextUI> CoordinateText{this, "CoordinateText"};
    Engine::Field<Engine::SceneObject> MVPObj{this, "MVPObj"};
    /// Ships, a line for developers, unharmed, lost, power, kills and damaged.
    Engine::FieldList<Engine::Text> FleetValueTexts{this, "FleetValueTexts", ValueCount};
    Engine::Field<Engine::Text> GetEXPText{this, "GetEXPText"};
    Engine::FieldList<BattleReportCaptainUI> CaptainUIs{this, "CaptainUIs"};
    Engine::Field<BattleReportPlayerShipItemUI> ShipUI{this, "ShipUI"};
    BoolInvokeEvent CoordinateEvent{this, "CoordinateEvent"};  ///< whether his place is told

    int _battleDamageCount = 0;
    std::vector<std::shared_ptr<Wire::ArmyEquipmentUnit>> _equipment;
    Engine::Ref<BattleReportEquipmentUI> _equipUI;
    RecordRows _shipUIList;
    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<bool>> _listener;
};
