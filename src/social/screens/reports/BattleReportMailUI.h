#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"
#include "ui/binding/InvokeEvents.h"

class BattleReportDetailUI;
class BattleReportEquipmentUI;
class BattleReportFleetUI;
class BattleReportResourcesUI;
class LanguageSwitcher;
class LocationTextUI;
class PlayerPortraitIconUI;
class SceneObjectSwitch;

namespace Engine {
class Text;
class WebTransfer;
}  // namespace Engine
namespace MailExtraData {
class BattleReportData;
}  // namespace MailExtraData

/// The mail about a battle: who fought, what it cost, and the way to watch it again. The kit's part has the same name;
/// the panels for players and ship parts belong to the window around it.
class BattleReportMailUI : public BaseComponent {
public:
    using Armies = std::vector<std::shared_ptr<Wire::AllArmy>>;

    /// The days that a battle is kept, the hour in which it was fought, the game's and the version's name and the
    /// battle's number lead to its file; the last place is the server's.
    static constexpr std::string_view WEB_REQUEST_FORMAT = "https://{5}/storage/data_{0}days/{1}/{2}.{3}{4}.gz";
    /// In seconds.
    static constexpr double WebTimeOut = 5;

    /// The attacker of an NPC report is the computer. A quick report is one without a battlefield.
    void Init(std::uint64_t mailID, std::shared_ptr<const MailExtraData::BattleReportData> data,
              BattleReportDetailUI* detail, BattleReportEquipmentUI* equip, bool isNPC, bool isQuick,
              bool isHideDefender);

    /// Fetches the battle and plays it. One fetch at a time: that of an earlier click or report is dropped.
    void OnClickBattleReport();
    void OnClickDetail();
    /// To where damaged ships are repaired, or where the building for it may stand.
    void OnClickRepair();
    /// The same battle as the game server tells it.
    void OnReceieveBattlePlayBackData(const Wire::MSG_GS2CL_BATTLE_PLAYBACK_RESPONSE& response);
    void DoPlayBack(const Armies& allArmyList);

    void OnCreated() override;

private:
    static constexpr std::size_t AmmoCount = 4;

    void OnDisableFromBase() override;

    void ShowOutcome();
    void ShowCity();
    void ShowSides();
    std::string PlayBackAddress() const;
    void OnGetPlayBackHttpFinish();
    /// Plays a battle that was computed with the data of this client; otherwise it shows the hint.
    void PlayIfSameVersion(const Wire::PlaybackPacket& packet, const std::string& hintIfNot);
    void DropRequest();
    void OnBattleReportID();
    void OnDebugInfo(bool previous, bool current);

    Engine::Field<Engine::Text> DebugInfo{this, "DebugInfo"};
    Engine::Field<SceneObjectSwitch> ResultSwitch{this, "ResultSwitch"};  ///< 1 for a victory, 0 for a defeat
    Engine::Field<LanguageSwitcher> ResultText{this, "ResultText"};
    Engine::Field<Engine::Text> TimeText{this, "TimeText"};
    Engine::Field<LanguageSwitcher> DescriptionText{this, "DescriptionText"};
    Engine::Field<LocationTextUI> CoordinateText{this, "CoordinateText"};
    /// The captions of the whole side's resources and of the reader's own.
    Engine::FieldList<LanguageSwitcher> ResourceTexts{this, "ResourceTexts", 2};
    Engine::Field<BattleReportResourcesUI> ResourcesUI{this, "BattleReportResourcesUI"};
    Engine::Field<Engine::Text> BurnCountDownText{this, "BurnCountDownText"};
    Engine::Field<Engine::Text> CastleDefenceText{this, "CastleDefenceText"};
    Engine::Field<BattleReportFleetUI> AttackerFleetUI{this, "AttackerFleetUI"};
    Engine::Field<BattleReportFleetUI> DefenserFleetUI{this, "DefenserFleetUI"};
    /// Of the gate: all, used, left, and the damage that it did.
    Engine::FieldList<Engine::Text> AmmoText{this, "AmmoText", AmmoCount};
    Engine::Field<PlayerPortraitIconUI> AttackerMVPIcon{this, "AttackerMVPIcon"};
    Engine::Field<LanguageSwitcher> AttackerMVP{this, "AttackerMVP"};
    BoolInvokeEvent NotQuickEvent{this, "NotQuickEvent"};  ///< whether all is told
    BoolInvokeEvent HasToRepair{this, "HasToRepair"};      ///< whether ships of the player's own were damaged
    Engine::Field<PlayerPortraitIconUI> DefenserMVPIcon{this, "DefenserMVPIcon"};
    Engine::Field<LanguageSwitcher> DefenserMVP{this, "DefenserMVP"};

    std::uint64_t _mailID = 0;
    std::shared_ptr<const MailExtraData::BattleReportData> _data;
    Engine::Ref<BattleReportDetailUI> _detailUI;
    Engine::Ref<BattleReportEquipmentUI> _equipUI;
    bool _isNPC = false, _isHideDefender = false;
    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<bool>> _listener;
    std::shared_ptr<Engine::WebTransfer> _webRequest;  ///< while a battle is fetched
};
