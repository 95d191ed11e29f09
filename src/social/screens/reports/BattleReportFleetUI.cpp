/*
 * Shows one side of a battle under a single heading, with the figures of its fleets summed up. The
 * short forms of Init lead to the long one, which picks a player, a building or an alliance as the
 * heading, then adds up the totals and last refreshes the developers' line. That line depends on
 * the damage sum that ShowTotals leaves in a member, so the totals must come first. The flags for
 * an NPC and a hidden side are also kept in members, and the Show methods read them from there.
 */
#include "social/screens/reports/BattleReportFleetUI.h"

#include "alliance/flags/GuildFlagMixer.h"
#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "events/properties/PropertyKey.h"
#include "protocol/messages/Records.h"
#include "services/localisation/LanguageSwitcher.h"
#include "social/mail/MailExtraData.h"
#include "social/screens/reports/BattleReportDetailUI.h"
#include "social/screens/reports/ReportedPlayer.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/text/LocationTextUI.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(BattleReportFleetUI);

namespace {

// Index in FleetInformationTexts of the line that ShowTotals leaves out and OnDebugInfo writes.
constexpr std::size_t DebugLine = 3;

}  // namespace

// The single flag of this form means an NPC; there is no building, and the figures are not hidden.
void BattleReportFleetUI::Init(const Fleets& fleets, const std::string& shortName, const std::string& guildName,
                               const Flag& guildFlag, BattleReportDetailUI* battleReportDetailUI, bool isNPC) {
    Init(fleets, shortName, guildName, guildFlag, battleReportDetailUI, nullptr, isNPC, false);
}

// The single flag of this form means a hidden side, not an NPC, so a caller must not mix up the
// two short forms.
void BattleReportFleetUI::Init(const Fleets& fleets, const std::string& shortName, const std::string& guildName,
                               const Flag& guildFlag, BattleReportDetailUI* battleReportDetailUI,
                               const MailExtraData::GuildBuildingReport* buildingInfo, bool isHide) {
    Init(fleets, shortName, guildName, guildFlag, battleReportDetailUI, buildingInfo, false, isHide);
}

void BattleReportFleetUI::Init(const Fleets& fleets, const std::string& shortName, const std::string& guildName,
                               const Flag& guildFlag, BattleReportDetailUI* battleReportDetailUI,
                               const MailExtraData::GuildBuildingReport* buildingInfo, bool isNPC, bool isHide) {
    HOTFIX(Init, fleets, shortName, guildName, guildFlag, battleReportDetailUI, buildingInfo, isNPC, isHide);
    // These members must be set before the Show methods run, since ShowPlayer, ShowBuilding and
    // ShowTotals read them.
    _battleReportDetailUI = battleReportDetailUI;
    _isNPC = isNPC;
    _isHide = isHide;
    // An NPC side is headed by its first fleet, however many there are. Otherwise one fleet
    // without a building gives a player, any building goes before the number of fleets, and the
    // rest is an alliance: two fleets, or none at all, without a building end there.
    if (!fleets.empty() && (isNPC || (!buildingInfo && fleets.size() == 1)))
        ShowPlayer(fleets.front());
    else if (buildingInfo)
        ShowBuilding(shortName, *buildingInfo);
    else
        ShowAlliance(shortName, guildName, guildFlag);
    ShowTotals(fleets);
    // Init may run again for another report, so the subscription is made once and kept.
    if (!_listener)
        _listener = SubscribeProperty<bool>(PropertyKey::DebugInfoSwitch, &BattleReportFleetUI::OnDebugInfo);
    // The switch may have been on before this report came, so the line is written here without
    // waiting for a change.
    OnDebugInfo(false, _listener && _listener->Value());
}

void BattleReportFleetUI::ShowPlayer(const MailExtraData::PlayerFleet& fleet) {
    HOTFIX(ShowPlayer, fleet);
    PlayerIcon->GetObject().SetActive(true);
    GuildFlag->GetObject().SetActive(false);
    ShowReportedPlayer(fleet, _isNPC, *PlayerIcon, *NameText);
    // For an NPC the event says that no place is told, though the text is filled all the same.
    CoordinateEvent.Raise(!_isNPC);
    CoordinateText->Init(fleet.KingdomID, fleet.PosX, fleet.PosY, TableManager::WorldBuildingSettings::CapitalSize());
}

void BattleReportFleetUI::ShowBuilding(const std::string& shortName,
                                       const MailExtraData::GuildBuildingReport& building) {
    HOTFIX(ShowBuilding, shortName, building);
    const auto* const row = TableManager::WorldBuildingSettings::Get(building.BuildingID);
    if (!row) Debug::LogErrorFormat("a report tells of the unknown building {0}", building.BuildingID);
    ShowFlag(building.Flag);
    NameText->SetStringKey(Core::AsWritten(shortName) + MailExtraData::WorldBuildingName(building.BuildingID));
    CoordinateEvent.Raise(!_isNPC);
    // An unknown building is logged and still shown, with an area of 1 in place of the table's.
    CoordinateText->Init(building.KingdomID, building.PosX, building.PosY, row ? row->Area : 1);
}

void BattleReportFleetUI::ShowAlliance(const std::string& shortName, const std::string& guildName,
                                       const Flag& guildFlag) {
    HOTFIX(ShowAlliance, shortName, guildName, guildFlag);
    ShowFlag(guildFlag);
    NameText->SetText(Core::AsWritten(shortName + guildName));
    // An alliance as a whole has no single place, so none is told.
    CoordinateEvent.Raise(false);
}

void BattleReportFleetUI::ShowFlag(const Flag& flag) {
    HOTFIX(ShowFlag, flag);
    PlayerIcon->GetObject().SetActive(false);
    GuildFlag->SetFlagData(flag);
}

void BattleReportFleetUI::ShowTotals(const Fleets& fleets) {
    HOTFIX(ShowTotals, fleets);
    std::int64_t ships = 0, power = 0, kills = 0, dead = 0, alive = 0, hurt = 0;
    // This sum outlives the call for OnDebugInfo, so it must start from zero or the damage of an
    // earlier report would be added.
    _battleDamageCount = 0;
    for (const auto& fleet : fleets) {
        ships += fleet.FleetCount;
        power += fleet.ReducePower;
        kills += fleet.KillCount;
        dead += fleet.DeadCount;
        alive += fleet.AliveCount;
        hurt += fleet.HurtCount;
        _battleDamageCount += fleet.BattleDamageCount;
    }
    const auto show = [this](Engine::Text& text, std::int64_t amount) {
        // A hidden side shows question marks for each figure that passes through here, the number
        // of players included; its name is set elsewhere and stays readable.
        text.SetText(_isHide ? "???" : ORVUtility::ConvertIntToStringWithCommas(amount));
    };
    show(*PlayerCountText, std::ssize(fleets));
    show(*ShipCountText, ships);
    // The loss is summed as ReducePower and shown with its sign turned: a sum of 1500 is passed on
    // as -1500.
    show(*PowerText, -power);
    show(*FleetInformationTexts[0], ships);
    show(*FleetInformationTexts[1], kills);
    show(*FleetInformationTexts[2], alive);
    show(*FleetInformationTexts[4], hurt);
    show(*FleetInformationTexts[5], dead);
}

void BattleReportFleetUI::OnDebugInfo(bool previous, bool current) {
    HOTFIX(OnDebugInfo, previous, current);
    FleetInformationTexts[DebugLine]->GetObject().SetActive(current);
    // The text is written only while the line is on, so after new totals Init has to call this
    // again.
    if (current) FleetInformationTexts[DebugLine]->SetText("Battle Damage " + std::to_string(_battleDamageCount));
}

void BattleReportFleetUI::OnClickDetail() {
    HOTFIX(OnClickDetail);
    // This makes the panel active and does not fill it; the rows come from
    // BattleReportDetailUI::Init.
    if (_battleReportDetailUI) _battleReportDetailUI->GetObject().SetActive(true);
}
