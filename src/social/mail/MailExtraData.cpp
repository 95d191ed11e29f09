/*
 * Unpacks battle and power tower records into plain fields and words a battle report for a given
 * reader. The BattleReportData constructor reads everything at once, with defaults for short
 * lists, and sorts the fleets into attackers and defenders. The wording then rests on
 * GetPlayerCamp: the reader's side decides victory, opponent, text key and parameters.
 * GetBattleDescription and GetBattleDescriptionParamList both branch on guild building, then
 * resource tile, then the rest, so they have to be changed together.
 */
#include "social/mail/MailExtraData.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "battle/CampType.h"
#include "core/log/Debug.h"
#include "core/text/AsWritten.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Records.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/WireDate.h"
#include "ships/ShipSetInfo.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/WorldBuildingSettings.h"

namespace MailExtraData {

namespace {

using GameLogic::CampType;
using TableManager::WorldBuildingSettings;

// Wire lists may be shorter than expected. An index past the end gives the fallback, so entry 1 of
// {7} reads as 0.
int EntryOf(const std::vector<std::int32_t>& list, std::size_t index, int otherwise = 0) {
    return index < list.size() ? list[index] : otherwise;
}

// Adds in 64 bits, so the sum cannot overflow before Saturate narrows it. Twice 2,000,000,000 is
// 4,000,000,000, which an int cannot hold.
int Sum(int first, int second) {
    return Core::Saturate(std::int64_t(first) + second);
}

}  // namespace

// Super tiles have a table of their own, so an id means nothing without its flag. Null when that
// table lacks the id, which callers have to handle.
const TableManager::ResourceFieldSetting* FindResourceTile(int tileId, bool isSuper) {
    if (isSuper) return TableManager::SuperResourceTileSettings::Get(tileId);
    return TableManager::ResourceTileSettings::Get(tileId);
}

std::string ResourceTileText(int tileId, bool isSuper, const GetLanguage& getLanguage) {
    const auto* const tile = FindResourceTile(tileId, isSuper);
    // A tile missing from its table is shown by its id.
    return tile ? LocalizationManager::LevelString(getLanguage(tile->Name), tile->Level) : std::to_string(tileId);
}

std::string WorldBuildingName(int buildingId) {
    const auto* const building = WorldBuildingSettings::Get(buildingId);
    return building ? building->Name : std::to_string(buildingId);
}

FleetInformation::FleetInformation(const Wire::BattleReportFleetDetail& detail) : ShipID(detail.shipId) {
    AddCount(detail);
}

// Adds to the counts instead of setting them, so it serves both a single kind of ship and the
// running total in PlayerFleet. ShipID is not touched.
void FleetInformation::AddCount(const Wire::BattleReportFleetDetail& detail) {
    HOTFIX(AddCount, detail);
    KillCount = Sum(KillCount, detail.destroyFleet);
    DeadCount = Sum(DeadCount, detail.lossFleet);
    HurtCount = Sum(HurtCount, detail.damagedFleet);
    AliveCount = Sum(AliveCount, detail.survivalFleet);
    BattleDamage = Sum(BattleDamage, detail.battleDamagedFleet);
}

// A missing position reads as kingdom 1 at 0, 0.
PlayerFleet::PlayerFleet(const Wire::BattleReportDetail& detail)
    : PlayerName(detail.playerName),
      GuildName(detail.guildName),
      PlayerPhoto(detail.playerPhoto),
      KingdomID(EntryOf(detail.playerPosition, 0, 1)),
      PosX(EntryOf(detail.playerPosition, 1)),
      PosY(EntryOf(detail.playerPosition, 2)),
      CaptainList(detail.captain),
      EquipmentList(detail.armyEquipmentUnits) {
    // Collects the sums over all kinds of ships and is dropped once its counts have been copied
    // out.
    FleetInformation total;
    for (const auto& ships : detail.fleetDetail) {
        total.AddCount(*ships);
        FleetInformationList.emplace_back(*ships);
        // The last digit of the ship id is its level: 1203 gives 3.
        const int level = ships->shipId % 10;
        // Lost and damaged ships both reduce power, survivors do not. With 3 lost and 5 damaged,
        // the power of 8 ships of that level is added.
        ReducePower = Sum(ReducePower, ShipSetInfo::GetShipPower(level, Sum(ships->lossFleet, ships->damagedFleet)));
    }
    BattleDamageCount = total.BattleDamage;
    KillCount = total.KillCount;
    DeadCount = total.DeadCount;
    HurtCount = total.HurtCount;
    AliveCount = total.AliveCount;
    // The fleet's size is dead, hurt and alive together: 2, 3 and 5 make 10. KillCount and
    // BattleDamageCount are left out.
    FleetCount = Sum(Sum(DeadCount, HurtCount), AliveCount);
}

PowerTowerData::PowerTowerData(const Wire::PowerTowerInfo& info)
    : PowerTowerData(info.powerTowerId, info.effectIndex, info.effectValue) {}

// Without a report all fields keep their defaults. Otherwise the order matters in two places: the
// position is read before the guild building report that copies it, and the fleets are filled
// before AttackerMVP is asked.
BattleReportData::BattleReportData(const std::string& ownerName, bool isOwner, const Wire::BattleReport* battleReport) {
    if (!battleReport) return;
    const Wire::BattleReport& report = *battleReport;
    OwnerName = ownerName;
    IsOwner = isOwner;
    KingdomID = EntryOf(report.battlePosition, 0, 1);
    PosX = EntryOf(report.battlePosition, 1);
    PosY = EntryOf(report.battlePosition, 2);
    BattleTime = Utility::Time::LocalTimeOf(report.battleOffsetTime);
    BattleID = report.n64BattleId;
    if (report.reportInfo) ReadReplayAddress(*report.reportInfo);

    BurnSeconds = report.burningOffsetTime;
    CastleDefence = EntryOf(report.castleDefence, 0);
    CastleMaxDefence = EntryOf(report.castleDefence, 1);
    ReadPlunder(report.resourceAmount);
    // Any camp other than Attacker counts as defending. Within a side the fleets keep the order of
    // the report.
    for (const auto& detail : report.battleReportDetail)
        (detail->campType == CampType::Attacker ? AttackerFleet : DefenserFleet).emplace_back(*detail);

    WinCamp = report.winCamp;
    // Remembers whether the server named the reader's camp at all, since the value alone cannot
    // tell a sent camp from a default one.
    SelfCampSpecified = report.campType.Specified();
    SelfCamp = report.campType;
    AmmoCount = EntryOf(report.ammoCount, 0);
    AmmoRemindCount = EntryOf(report.ammoCount, 1);
    AmmoDamageCount = report.towerDamage;
    // Set only for an id above 0. Later methods test its presence to learn that the fight was over
    // a guild building.
    if (report.worldBuildingId > 0)
        GuildBuildingReport = {report.worldBuildingId, report.guildFlag, KingdomID, PosX, PosY};

    AttackerFlag = report.attackerGuildFlag;
    DefenderFlag = report.guildFlag;
    AttackerGuildName = report.attackerGuildName;
    // The attackers' short name is taken from their leading fleet, while the defenders' comes with
    // the report. Without an attacking fleet it keeps its default.
    if (AttackerMVP()) AttackerGuildShortName = AttackerMVP()->GuildName;
    DefenderGuildName = report.defenderGuildName;
    DefenderGuildShortName = report.defenderGuildShortName;
    ResourceID = report.resourceTileID;
    IsSuperResource = report.isSuper;
    IsHideDefender = report.bPVPBattleReportTypePick;
}

// Marks the report as remote even if parts of the address are missing. Those are logged, and the
// values are copied all the same.
void BattleReportData::ReadReplayAddress(const Wire::BattleReportInfoPacket& info) {
    HOTFIX(ReadReplayAddress, info);
    remoteReport = true;
    day = info.day;
    domainName = info.domainName;
    gameId = info.gameId;
    version = info.version;
    timestamp = info.timestamp;
    if (!info.day.Specified()) Debug::LogError("battleReport.reportInfo no Day", LogTag::Designer);
    if (!info.gameId.Specified()) Debug::LogError("battleReport.reportInfo no gameId", LogTag::Designer);
    if (!info.version.Specified()) Debug::LogError("battleReport.reportInfo no version", LogTag::Designer);
    if (!info.timestamp.Specified()) Debug::LogError("battleReport.reportInfo no timestamp", LogTag::Designer);
}

// The first four amounts must be read before the last four, which fall back on them. The list {10,
// 20, 30, 40} gives 10 for both FoodReduce and AllFoodReduce; a fifth entry of 50 makes
// AllFoodReduce 50.
void BattleReportData::ReadPlunder(const std::vector<std::int32_t>& amounts) {
    HOTFIX(ReadPlunder, amounts);
    FoodReduce = EntryOf(amounts, 0);
    MetalReduce = EntryOf(amounts, 1);
    OilReduce = EntryOf(amounts, 2);
    UraniumReduce = EntryOf(amounts, 3);
    AllFoodReduce = EntryOf(amounts, 4, FoodReduce);
    AllMetalReduce = EntryOf(amounts, 5, MetalReduce);
    AllOilReduce = EntryOf(amounts, 6, OilReduce);
    AllUraniumReduce = EntryOf(amounts, 7, UraniumReduce);
}

// A camp sent by the server overrides the name. Otherwise a name among the attackers is an
// attacker, and any other name, even one in neither fleet, counts as a defender.
CampType BattleReportData::GetPlayerCamp(const std::string& name) const {
    HOTFIX(GetPlayerCamp, name);
    if (SelfCampSpecified) return CampType(SelfCamp);
    const bool attacked = std::ranges::count(AttackerFleet, name, &PlayerFleet::PlayerName) > 0;
    return attacked ? CampType::Attacker : CampType::Defender;
}

bool BattleReportData::IsWin(const std::string& name) const {
    HOTFIX(IsWin, name);
    return GetPlayerCamp(name) == CampType(WinCamp);
}

// The leading player of the reader's own side, or an empty text when that side has no leading
// fleet. Comparing it with the reader's name shows whether he led or merely took part.
std::string BattleReportData::MainPlayerName(const std::string& name) const {
    HOTFIX(MainPlayerName, name);
    const PlayerFleet* const first = GetPlayerCamp(name) == CampType::Attacker ? AttackerMVP() : DefenderMVP();
    return first ? first->PlayerName : std::string();
}

// Asks in the same order as the wording: guild building, resource tile, then capital. A building
// or tile unknown to its table counts as size 1.
int BattleReportData::AreaSize() const {
    HOTFIX(AreaSize);
    if (GuildBuildingReport) {
        const auto* const building = WorldBuildingSettings::Get(GuildBuildingReport->BuildingID);
        return building ? building->Area : 1;
    }
    if (ResourceID != 0) {
        const auto* const tile = FindResourceTile(ResourceID, IsSuperResource);
        return tile ? tile->Area : 1;
    }
    return WorldBuildingSettings::CapitalSize();
}

std::string BattleReportData::GetBattleResult(const std::string& name) const {
    HOTFIX(GetBattleResult, name);
    return IsWin(name) ? "{UI_Report_Victory}" : "{UI_Report_Failure}";
}

// The key is put together from parts, so a search for the whole key will not lead here. An
// attacker who wins a tile gets {UI_Report_Attacker_Victory_Resource}; a defender who loses
// another player's capital gets {UI_Report_Defender_Failure2}.
std::string BattleReportData::GetBattleDescription(const std::string& name) const {
    HOTFIX(GetBattleDescription, name);
    const bool attacked = GetPlayerCamp(name) == CampType::Attacker, won = IsWin(name);
    std::string key = attacked ? "{UI_Report_Attacker" : "{UI_Report_Defender";
    key += won ? "_Victory" : "_Failure";
    if (GuildBuildingReport)
        key += "_Guild";
    else if (ResourceID != 0)
        key += "_Resource";
    else if (!attacked && !won && MainPlayerName(name) != name)
        key += '2';
    return key + '}';
}

void BattleReportData::GetBattleDescriptionParamList(const std::string& name, const GetLanguage& getLanguage,
                                                     std::vector<std::string>& list) const {
    HOTFIX(GetBattleDescriptionParamList, name, getLanguage, list);
    const bool attacked = GetPlayerCamp(name) == CampType::Attacker, won = IsWin(name);
    // Either branch replaces the list with exactly two entries, the opposing guild and player.
    // Without an opposing fleet an attacker still learns the defenders' guild, and the other
    // entries are empty.
    if (const PlayerFleet* const opponent = attacked ? DefenderMVP() : AttackerMVP())
        // The names of aliens are text keys.
        list = {Core::AsWritten(opponent->GuildName), Core::AsWritten(opponent->PlayerName, Core::KeyMarks)};
    else
        list = {attacked ? Core::AsWritten(DefenderGuildShortName) : std::string(), std::string()};

    if (GuildBuildingReport) {
        // An attacker's text names guild and building, so the player's name makes room for the
        // building. A defender's list keeps all three.
        if (attacked) list.pop_back();
        list.push_back(WorldBuildingName(GuildBuildingReport->BuildingID));
    } else if (ResourceID != 0) {
        // A defender who held the tile gets no tile text, so his list stays at two entries.
        if (attacked || !won) list.push_back(ResourceTileText(ResourceID, IsSuperResource, getLanguage));
    } else if (!won && MainPlayerName(name) != name) {
        // When the reader's side lost under another leader, that leader's name follows as the
        // third entry.
        list.push_back(Core::AsWritten(MainPlayerName(name)));
    }
}

}  // namespace MailExtraData
