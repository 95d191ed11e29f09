/*
 * Decides whether a player meets a condition given as a type and two values. The public overloads
 * take table rows or bare values and end in one switch, which hands each known type to its own
 * check. The checks fetch their subsystem through usedSystem, so the manager they judge by is
 * shared static state: overloads with a manager parameter swap it in for the length of the call
 * under a recursive lock, the others use what is set. Conditions on tutorial chapters can lead
 * back into the switch, because a chapter has a condition of its own.
 */
#include "events_and_quests/conditions/ConditionCheck.h"

#include <algorithm>
#include <array>
#include <stdexcept>
#include <utility>

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "battle/stage/BattleSystem.h"
#include "captains/CaptainSystem.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "items/ItemSystem.h"
#include "player/system/PlayerRecords.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "research/tech/TechSystem.h"
#include "ships/ShipSystem.h"
#include "ships/parts/MilitarySystem.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieSystem.h"
#include "world/buffs/CapitalBuffSystem.h"
#include "world/fleets/FleetSystem.h"

namespace {

// Looks the subsystem up anew on each call, because the manager in use can change between two
// checks. The result may be null, and the checks below treat that as a failed condition.
template <class System>
System* Consult() {
    return Subsystems::SystemManagerExtension::GetSubsystem<System>(ConditionCheck::usedSystem());
}

/// Null until the server has told them.
const Wire::StatisticsData* PlayerStatistics() {
    const auto* const player = Consult<PlayerSystem>();
    return player ? player->StatisticsInfo().get() : nullptr;
}

// Reports no progress. As long as the statistics are absent it fails even for a count of 0.
bool HasCounted(Protocol::Field<std::int32_t> Wire::StatisticsData::*counter, int count) {
    const auto* const statistics = PlayerStatistics();
    return statistics && statistics->*counter >= count;
}

// Fails without touching the progress while the player's mini info is absent. Otherwise the
// progress is capped at the count, so reaching the count is the same as passing.
bool HasCounted(std::uint32_t PlayerMiniInfo::*counter, int count, int& progress) {
    const auto* const player = Consult<PlayerSystem>();
    if (!player || !player->SelfPlayerMiniInfo()) return false;
    // The minimum is taken in 64 bits because the counter is unsigned and may exceed an int: a
    // counter of 3000000000 against a count of 5 gives 5, where a cast to int first would have
    // gone wrong.
    progress = int(std::min<std::int64_t>(count, *player->SelfPlayerMiniInfo().*counter));
    return progress == count;
}

// Walks the rows in list order and runs the test on none after the first that fails. Null means
// that nothing failed, which is also the answer for an absent or empty list.
template <class Condition>
const Condition* FirstFailing(TableManager::RowList<Condition> conditions, const auto& passes) {
    if (!conditions) return nullptr;
    const auto failing = std::ranges::find_if_not(*conditions, passes);
    return failing != conditions->end() ? *failing : nullptr;
}

}  // namespace

/// Checks nest and may throw, so the manager from before comes back on every way out.
class ConditionCheck::UsingManager {
public:
    // The exchange stores the former manager and sets the new one in one step. A null manager is
    // set like any other, so within the scope it selects the process-wide one even if
    // SetUsedSystem had chosen another.
    explicit UsingManager(const Manager* manager) : _before(std::exchange(_inputManager, manager)) {}
    ~UsingManager() { _inputManager = _before; }

private:
    // Must stay declared before _before: members are initialised in this order, so the lock is
    // held when the manager is exchanged. The destructor's body runs before the members go, so the
    // manager is also put back under the lock.
    const std::lock_guard<std::recursive_mutex> _guard{_lock};
    const Manager* const _before;
};

const ConditionCheck::Manager* ConditionCheck::usedSystem() {
    return _inputManager ? _inputManager : Subsystems::SystemManagerExtension::ProcessWideManager();
}

// Stores the bare pointer without owning it, so the manager has to live until another is set. Null
// returns to the process-wide one. A call made while a UsingManager is alive on the same thread is
// undone when that scope ends.
void ConditionCheck::SetUsedSystem(const Manager* manager) {
    const std::lock_guard guard(_lock);
    _inputManager = manager;
}

bool ConditionCheck::CheckConditions(TableManager::RowList<Row> conditions, const Row*& failedCondition,
                                     const Manager* manager) {
    HOTFIX_STATIC(ConditionCheck, CheckConditions, conditions, failedCondition, manager);
    // Each row is judged in its own scope with the manager handed on, so the lock is not held from
    // one row to the next.
    failedCondition = FirstFailing(conditions, [&](const Row* row) { return CheckCondition(*row, manager); });
    return !failedCondition;
}

bool ConditionCheck::CheckConditions(TableManager::RowList<ManufactureRow> conditions,
                                     const ManufactureRow*& failedCondition, const Manager* manager) {
    HOTFIX_STATIC(ConditionCheck, CheckConditions, conditions, failedCondition, manager);
    // One scope spans the whole list, because the overload called for each row takes no manager.
    // Without it the rows would be judged for whichever manager happened to be set.
    const UsingManager scope(manager);
    failedCondition = FirstFailing(
        conditions, [](const ManufactureRow* row) { return CheckCondition(row->Type, row->Value1, row->Value2); });
    return !failedCondition;
}

bool ConditionCheck::CheckCondition(const Row& condition, const Manager* manager) {
    HOTFIX_STATIC(ConditionCheck, CheckCondition, condition, manager);
    // For callers who want only the verdict; the progress is dropped.
    int progress = 0;
    return CheckCondition(condition, progress, manager);
}

bool ConditionCheck::CheckCondition(const Row& condition, int& progress, const Manager* manager) {
    HOTFIX_STATIC(ConditionCheck, CheckCondition, condition, progress, manager);
    return CheckCondition(condition.Type, condition.Value1, condition.Value2, progress, manager);
}

bool ConditionCheck::CheckCondition(int type, int value1, int value2, int& progress, const Manager* manager) {
    // The overload below reads the shared manager, so it has to be swapped first. An exception
    // from the check still restores it on the way out.
    const UsingManager scope(manager);
    return CheckCondition(type, value1, value2, progress);
}

// Unlike the overloads with a manager parameter, this keeps the manager that is set at the moment,
// which lets it be used inside a UsingManager scope.
bool ConditionCheck::CheckCondition(int type, int value1, int value2) {
    HOTFIX_STATIC(ConditionCheck, CheckCondition, type, value1, value2);
    int progress = 0;
    return CheckCondition(type, value1, value2, progress);
}

// Callers should set the progress before the call: many types never write it, and others write it
// only on a pass or only on a failure.
bool ConditionCheck::CheckCondition(int type, int value1, int value2, int& progress) {
    HOTFIX_STATIC(ConditionCheck, CheckCondition, type, value1, value2, progress);
    // Held until the verdict is there, so that one check with all its nested ones sees the same
    // manager. The thread may already own the lock through UsingManager, hence a recursive mutex.
    const std::lock_guard guard(_lock);
    // For types that ask yes or no, 1 asks for yes and any other second value, be it 0 or 2, asks
    // for no.
    const bool state = value2 == 1;
    switch (EConditionType(type)) {
        using enum EConditionType;
        case eLevel:
            return DoPlayerLevelCheck(value2, progress);
        case eBuilding_Level:
            return DoBuildingLevelCheck(value1, value2, progress);
        case eTechnology_Level:
            return DoTechLevelCheck(value1, value2, progress);
        case eSelected_Building_Level:
            return DoSpaceLevelCheck(value1, value2, progress);
        case ePVE_Stage:
            return DoStageCheck(value1, progress);
        case eDonate_Guild_Tech:
        case eProduce_Ship_Type_Total:
        case eAttack_Alien_total:
        case eSpeedUp_Time_Total:
            return DoStatisticsCheck(EConditionType(type), value2, progress);
        // These pass without asking a subsystem, whatever their values are.
        case eSeven_Days:
        case eAlien_Born_Type:
            return true;
        case eDetect:
            return DoDetectTimeCheck(value2);
        case eBattle_Total_Player:
            return DoBattleTotalPlayerCheck(value2);
        case ePart_Quality_Count:
            return DoPartQualityCheck(value1, value2, progress);
        case eCaptain_Quality_Count:
            return DoCaptainQualityCheck(value1, value2, progress);
        case eAttack_Win_Total:
            return DoAttackWinTimeCheck(value2);
        case eDefence_Win_Total:
            return DoDefensedWinTimeCheck(value2);
        case eShip_Type_Destroy_Total:
            return DoTotalDestroyCheck(value2);
        case eCollect_Resource:
            return DoCollectResourceCheck(value2, progress);
        case eDefeat_Alien_Level:
            return DoDefeatAlienTimeCheck(value1, value2);
        case eCaptain_Count:
            return DoCaptainCountCheck(value2, progress);
        case eGuild_Help:
            return DoGuildHelpCheck(value2, progress);
        case eBuilding_Level_Less:
            return DoBuildingLevelLessCheck(value1, value2);
        case eHas_Capital_Buff:
            return DoCapitalBuffCheck(value1);
        case eRandom_Teleport:
            return DoRandomTepelortCheck();
        case eGuild_Authority:
            return DoCheckGuildAuthority(value1);
        case eHave_Guild:
            return DoJoinGuildCheck(progress);
        case eFinish_Quest:
            return DoNewbieQuestCheck(value1, state);
        case eFinish_Chapter:
            return DoNewbieChapterFinishCheck(value1, state);
        case eGet_Reward:
            return DoNewbieRewardCheck(value1, value2);
        case eItem_Check:
            return DoItemCheck(value1, value2);
        case eCaptain_Check:
            return DoCaptainCheck(value1, state);
        case eArea_Locked_Check:
            return DoAreaUnlockCheck(value1, state);
        case eResource_Check:
            return DoResourceCheck(value1, value2);
        case eBegin_Newbie_Chapter:
            return DoNewbieChapterStateCheck(value1, value2);
        case eShip_Weapon_Equipment:
            return DoCheckShipPartState(value1);
        case eHas_Newbie_Flag:
            return DoNewbieFlagCheck(value1, state);
        case eResearch_Technology_Times_Total:
            return DoResearchCountCheck(value2, progress);
        case eTotal_Power:
            return DoTotalPowerCheck(value2, progress);
        case ePart_Enhance_Total:
            return DoPartEnhanceCheck(value2, progress);
        // The enum has int as its fixed underlying type, so the cast above is valid for any number
        // from the tables, and those without a case end here as failed.
        default:
            return false;
    }
}

// Writes the progress only on a failure: at level 7 with 10 required it becomes 7, while at level
// 12 it keeps the caller's value.
bool ConditionCheck::DoPlayerLevelCheck(int level, int& progress) {
    HOTFIX_STATIC(ConditionCheck, DoPlayerLevelCheck, level, progress);
    const auto* const player = Consult<PlayerSystem>();
    if (!player) return false;
    if (player->Level().Value() >= level) return true;
    progress = player->Level().Value();
    return false;
}

bool ConditionCheck::DoTotalPowerCheck(int power, int& progress) {
    HOTFIX_STATIC(ConditionCheck, DoTotalPowerCheck, power, progress);
    const auto* const player = Consult<PlayerSystem>();
    if (!player) return false;
    // The cap keeps the progress within the requirement and within an int: a power of 900 against
    // 500 gives 500. The verdict compares the uncapped power.
    progress = int(std::min<std::int64_t>(player->TotalPower().Value(), power));
    return player->TotalPower().Value() >= power;
}

// One of four consecutive item ids, beginning with food, picks a single stock. Any other id
// demands the amount of all four.
bool ConditionCheck::DoResourceCheck(int resource, int amount) {
    HOTFIX_STATIC(ConditionCheck, DoResourceCheck, resource, amount);
    constexpr int Food = ConstantDefine::FoodItemId;
    const auto* const player = Consult<PlayerSystem>();
    if (!player) return false;
    // The order has to follow the item ids, since the distance from the food id is the index.
    const std::array stocks{player->FoodRes().Value(), player->MetalRes().Value(), player->OilRes().Value(),
                            player->UraniumRes().Value()};
    const bool isOne = resource >= Food && resource < Food + std::ssize(stocks);
    // The smallest stock stands for all of them. With stocks of 50, 80, 20 and 60 and an amount of
    // 30, the second id finds 80 and passes, while an id outside the four finds 20 and fails.
    return (isOne ? stocks[std::size_t(resource - Food)] : std::ranges::min(stocks)) >= amount;
}

// An upper limit, unlike the other amounts here: with a limit of 3, holding 3 passes and holding 4
// fails. A limit of 0 asks that the player has none.
bool ConditionCheck::DoItemCheck(int itemId, int most) {
    HOTFIX_STATIC(ConditionCheck, DoItemCheck, itemId, most);
    const auto* const items = Consult<ItemSystem>();
    return items && items->GetItemAmount(itemId) <= most;
}

bool ConditionCheck::DoCollectResourceCheck(int amount, int& progress) {
    HOTFIX_STATIC(ConditionCheck, DoCollectResourceCheck, amount, progress);
    return HasCounted(&PlayerMiniInfo::resourceCollention, amount, progress);
}

bool ConditionCheck::DoGuildHelpCheck(int count, int& progress) {
    HOTFIX_STATIC(ConditionCheck, DoGuildHelpCheck, count, progress);
    return HasCounted(&PlayerMiniInfo::guildHelpCount, count, progress);
}

// A new type of this kind needs both a case in the switch and a line in GetStatisticsInfo; with
// the case alone it logs an error and fails.
bool ConditionCheck::DoStatisticsCheck(EConditionType type, int count, int& progress) {
    HOTFIX_STATIC(ConditionCheck, DoStatisticsCheck, type, count, progress);
    // Tested first because GetStatisticsInfo answers -1 for absent statistics too. After this line
    // -1 can only mean a type without a counter, so the error is not logged merely because the
    // data has not arrived.
    if (!PlayerStatistics()) return false;
    const int counted = GetStatisticsInfo(type);
    if (counted == -1) {
        Debug::LogErrorFormat("Statistics does not implement type:{0}", type);
        return false;
    }
    progress = std::min(counted, count);
    return counted >= count;
}

int ConditionCheck::GetStatisticsInfo(EConditionType type) {
    HOTFIX_STATIC(ConditionCheck, GetStatisticsInfo, type);
    const auto* const statistics = PlayerStatistics();
    if (!statistics) return -1;
    if (type == EConditionType::eDonate_Guild_Tech) return int(statistics->guildDonate.Value());
    if (type == EConditionType::eProduce_Ship_Type_Total) return int(statistics->produceShip.Value());
    if (type == EConditionType::eAttack_Alien_total) return int(statistics->attackAlien.Value());
    if (type == EConditionType::eSpeedUp_Time_Total) return int(statistics->speedUp.Value());
    return -1;
}

// Like the four checks after it, this compares one counter of the statistics and leaves the
// caller's progress alone.
bool ConditionCheck::DoDetectTimeCheck(int count) {
    HOTFIX_STATIC(ConditionCheck, DoDetectTimeCheck, count);
    return HasCounted(&Wire::StatisticsData::scout, count);
}

bool ConditionCheck::DoBattleTotalPlayerCheck(int count) {
    HOTFIX_STATIC(ConditionCheck, DoBattleTotalPlayerCheck, count);
    return HasCounted(&Wire::StatisticsData::maxBattlePlayer, count);
}

bool ConditionCheck::DoAttackWinTimeCheck(int count) {
    HOTFIX_STATIC(ConditionCheck, DoAttackWinTimeCheck, count);
    return HasCounted(&Wire::StatisticsData::attackwin, count);
}

bool ConditionCheck::DoDefensedWinTimeCheck(int count) {
    HOTFIX_STATIC(ConditionCheck, DoDefensedWinTimeCheck, count);
    return HasCounted(&Wire::StatisticsData::defensewin, count);
}

bool ConditionCheck::DoTotalDestroyCheck(int count) {
    HOTFIX_STATIC(ConditionCheck, DoTotalDestroyCheck, count);
    return HasCounted(&Wire::StatisticsData::sinkShip, count);
}

// Each of the levels 1 to 5 has its own counter, so kills of a higher level do not count towards a
// lower one.
bool ConditionCheck::DoDefeatAlienTimeCheck(int level, int count) {
    HOTFIX_STATIC(ConditionCheck, DoDefeatAlienTimeCheck, level, count);
    using Data = Wire::StatisticsData;
    constexpr std::array kills{&Data::killL1Cyber, &Data::killL2Cyber, &Data::killL3Cyber, &Data::killL4Cyber,
                               &Data::killL5Cyber};
    // A level without a counter is treated as zero kills: level 6 with a count of 0 passes once
    // the player's subsystem exists, and with a count of 1 it fails. The statistics themselves are
    // not needed on this path.
    if (level < 1 || level > std::ssize(kills)) return Consult<PlayerSystem>() && count <= 0;
    // Levels start at 1 and the array at 0, so level 3 reads the entry at index 2.
    return HasCounted(kills[std::size_t(level - 1)], count);
}

bool ConditionCheck::DoBuildingLevelCheck(int buildingId, int level, int& progress) {
    HOTFIX_STATIC(ConditionCheck, DoBuildingLevelCheck, buildingId, level, progress);
    const auto* const port = Consult<BuildingSystem>();
    if (!port) return false;
    // The highest level among the buildings of this id, not capped: level 12 with 10 required
    // reports 12.
    progress = port->GetMaxBuildingLevel(buildingId);
    return progress >= level;
}

// Strictly below: with 5 given, a highest level of 4 passes and 5 fails. It is not quite the
// opposite of DoBuildingLevelCheck, since both fail when the subsystem is missing.
bool ConditionCheck::DoBuildingLevelLessCheck(int buildingId, int level) {
    HOTFIX_STATIC(ConditionCheck, DoBuildingLevelLessCheck, buildingId, level);
    const auto* const port = Consult<BuildingSystem>();
    return port && port->GetMaxBuildingLevel(buildingId) < level;
}

bool ConditionCheck::DoSpaceLevelCheck(int spaceId, int level, int& progress) {
    HOTFIX_STATIC(ConditionCheck, DoSpaceLevelCheck, spaceId, level, progress);
    const auto* const port = Consult<BuildingSystem>();
    if (!port) return false;
    const auto building = port->GetBuildingInfo(spaceId);
    // AdditionalInfo is what gets compared as the building's level. An empty space reports 0.
    progress = building ? building->AdditionalInfo : 0;
    // The building is tested again so that an empty space fails even when the required level is 0.
    return building && progress >= level;
}

bool ConditionCheck::DoAreaUnlockCheck(int areaId, bool state) {
    HOTFIX_STATIC(ConditionCheck, DoAreaUnlockCheck, areaId, state);
    const auto* const port = Consult<BuildingSystem>();
    // The binary search relies on the unlocked ids being in ascending order; in an unsorted list
    // it could miss an area. The comparison with the state binds tighter than the conjunction, so
    // a missing subsystem fails for either state.
    return port && std::ranges::binary_search(port->UnlockedAreaIds(), areaId) == state;
}

bool ConditionCheck::DoTechLevelCheck(int techId, int level, int& progress) {
    HOTFIX_STATIC(ConditionCheck, DoTechLevelCheck, techId, level, progress);
    const auto* const research = Consult<TechSystem>();
    if (!research) return false;
    // A required level of 0 passes even for a technology never researched, which the lookup below
    // would fail. The progress is left as it was.
    if (level == 0) return true;
    const auto* const reached = research->GetNowTechLevel(techId);
    // No row means that no level has been reached: the progress becomes 0 and the check fails.
    progress = reached ? reached->Level : 0;
    return reached && progress >= level;
}

bool ConditionCheck::DoResearchCountCheck(int count, int& progress) {
    HOTFIX_STATIC(ConditionCheck, DoResearchCountCheck, count, progress);
    const auto* const research = Consult<TechSystem>();
    // The subsystem gives both the verdict and the progress. The checks for captain count, captain
    // quality, part quality and part enhancement hand over in the same way.
    return research && research->GetResearchCountCheck(count, progress);
}

// A yes-or-no condition shown as progress out of 1. A failure does not write the 0, so the caller
// has to start from it.
bool ConditionCheck::DoStageCheck(int stageId, int& progress) {
    HOTFIX_STATIC(ConditionCheck, DoStageCheck, stageId, progress);
    const auto* const stages = Consult<BattleSystem>();
    if (!stages || stages->GetStageProgress(stageId) <= 0) return false;
    progress = 1;
    return true;
}

bool ConditionCheck::DoCaptainCheck(int captainId, bool state) {
    HOTFIX_STATIC(ConditionCheck, DoCaptainCheck, captainId, state);
    const auto* const captains = Consult<CaptainSystem>();
    // With the state false this passes for a captain the player does not have.
    return captains && (captains->GetCaptain(captainId) != nullptr) == state;
}

bool ConditionCheck::DoCaptainCountCheck(int count, int& progress) {
    HOTFIX_STATIC(ConditionCheck, DoCaptainCountCheck, count, progress);
    const auto* const captains = Consult<CaptainSystem>();
    return captains && captains->CheckCaptainCount(count, progress);
}

bool ConditionCheck::DoCaptainQualityCheck(int quality, int count, int& progress) {
    HOTFIX_STATIC(ConditionCheck, DoCaptainQualityCheck, quality, count, progress);
    const auto* const captains = Consult<CaptainSystem>();
    return captains && captains->CheckCaptainQuality(quality, count, progress);
}

bool ConditionCheck::DoPartQualityCheck(int quality, int count, int& progress) {
    HOTFIX_STATIC(ConditionCheck, DoPartQualityCheck, quality, count, progress);
    const auto* const military = Consult<MilitarySystem>();
    return military && military->CheckPartQuality(quality, count, progress);
}

bool ConditionCheck::DoPartEnhanceCheck(int count, int& progress) {
    HOTFIX_STATIC(ConditionCheck, DoPartEnhanceCheck, count, progress);
    const auto* const military = Consult<MilitarySystem>();
    return military && military->CheckPartEnhanceCount(count, progress);
}

// Asks whether a weapon could be fitted now: the ship type's weapon slot must be free and the
// player must own a weapon made for that type. A filled slot fails at once, however many parts
// there are.
bool ConditionCheck::DoCheckShipPartState(int shipType) {
    HOTFIX_STATIC(ConditionCheck, DoCheckShipPartState, shipType);
    constexpr int WeaponSlot = 0;
    const auto* const ships = Consult<ShipSystem>();
    const auto* const military = Consult<MilitarySystem>();
    if (!ships || !military || ships->ShipEquipment().IsSlotInUse(EShipType(shipType), WeaponSlot)) return false;
    return std::ranges::any_of(military->Parts(), [&](const auto& part) {
        return part->ShipType == EShipType(shipType) && part->Type == EPartType::eWeapon;
    });
}

bool ConditionCheck::DoCapitalBuffCheck(int buffType) {
    HOTFIX_STATIC(ConditionCheck, DoCapitalBuffCheck, buffType);
    const auto* const buffs = Consult<CapitalBuffSystem>();
    // Passes while the player does not have a buff of this type, although the condition's name
    // suggests the opposite.
    return buffs && !buffs->HasCapitalBuffType(CapitalBuffType(buffType));
}

bool ConditionCheck::DoRandomTepelortCheck() {
    HOTFIX_STATIC(ConditionCheck, DoRandomTepelortCheck);
    const auto* const fleets = Consult<FleetSystem>();
    return fleets && fleets->CanTeleport();
}

bool ConditionCheck::DoJoinGuildCheck(int& progress) {
    HOTFIX_STATIC(ConditionCheck, DoJoinGuildCheck, progress);
    const auto* const guild = Consult<GuildSystem>();
    // As with a stage, 1 is written only on a pass and a failure keeps the caller's value.
    if (!guild || !guild->IsJoinGuild()) return false;
    progress = 1;
    return true;
}

bool ConditionCheck::DoCheckGuildAuthority(int authority) {
    HOTFIX_STATIC(ConditionCheck, DoCheckGuildAuthority, authority);
    const auto* const guild = Consult<GuildSystem>();
    // Membership is tested first, so the permission is only asked about for a player who is in a
    // guild.
    return guild && guild->IsJoinGuild() && guild->CheckPermission(EGuildAuthority(authority));
}

bool ConditionCheck::DoNewbieFlagCheck(int flagId, bool state) {
    HOTFIX_STATIC(ConditionCheck, DoNewbieFlagCheck, flagId, state);
    const auto* const tutorial = Consult<NewbieSystem>();
    // The message differs by whether there was a manager that lacks the subsystem or no manager at
    // all.
    if (!tutorial) Debug::LogError(usedSystem() ? "靠杯喔" : "靠杯");
    // While the connection comes back nobody knows the flags.
    return tutorial && tutorial->HasNewbieFlags() && tutorial->GetNewbieFlagState(flagId) == state;
}

// Finished and awarded quests both count as done. An unknown quest counts as not done, so it
// passes when the state asked for is false.
bool ConditionCheck::DoNewbieQuestCheck(int questId, bool state) {
    HOTFIX_STATIC(ConditionCheck, DoNewbieQuestCheck, questId, state);
    const auto* const tutorial = Consult<NewbieSystem>();
    if (!tutorial) return false;
    const auto quest = tutorial->NewbieQuests().GetQuest(questId);
    return (quest && quest->state != ENewbieQuestFinishState::eUnfinished) == state;
}

// The stages overlap: an unfinished quest meets 1 and 2, a finished one 2 and 3, an awarded one 3
// and 4. So stage 2 means that the reward has not been taken, and stage 3 that the quest is at
// least finished. Other stages fail.
bool ConditionCheck::DoNewbieRewardCheck(int questId, int stage) {
    HOTFIX_STATIC(ConditionCheck, DoNewbieRewardCheck, questId, stage);
    enum Stage { Open = 1, NotAwarded, AtLeastFinished, Awarded };
    using enum ENewbieQuestFinishState;
    const auto* const tutorial = Consult<NewbieSystem>();
    if (!tutorial) return false;
    const auto quest = tutorial->NewbieQuests().GetQuest(questId);
    // A quest the tutorial does not know is taken as unfinished and so meets stages 1 and 2.
    const auto state = quest ? ENewbieQuestFinishState(quest->state.Value()) : eUnfinished;
    if (state == eUnfinished) return stage == Open || stage == NotAwarded;
    if (state == eFinished) return stage == NotAwarded || stage == AtLeastFinished;
    return state == eAwarded && (stage == AtLeastFinished || stage == Awarded);
}

// Stricter than the check for a quest: a chapter counts as done only when it is awarded, not when
// it is merely finished. An unknown chapter is not done.
bool ConditionCheck::DoNewbieChapterFinishCheck(int chapterId, bool state) {
    HOTFIX_STATIC(ConditionCheck, DoNewbieChapterFinishCheck, chapterId, state);
    const auto* const tutorial = Consult<NewbieSystem>();
    if (!tutorial) return false;
    const auto chapter = tutorial->NewbieQuests().GetChapterState(chapterId);
    return (chapter && chapter->state == ENewbieQuestFinishState::eAwarded) == state;
}

// A chapter that is open but not awarded meets stages 1 and 2, an awarded one 0 and 2, and one
// that is not open yet only 0.
bool ConditionCheck::DoNewbieChapterStateCheck(int chapterId, int stage) {
    HOTFIX_STATIC(ConditionCheck, DoNewbieChapterStateCheck, chapterId, stage);
    enum Stage { NotUnderWay, UnderWay, Reached };
    // Comes before any lookup, so a wrong value in the tables throws whatever the player's state
    // is.
    if (stage < NotUnderWay || stage > Reached)
        throw std::invalid_argument(Core::Format("(EConditionType.eBegin_Newbie_Chapter)錯誤的參數[{0}]", stage));
    // Needed although CheckChapterCondition tests for the subsystem too: its false would otherwise
    // read as a chapter not under way, and stage 0 would pass.
    if (!Consult<NewbieSystem>()) return false;
    std::shared_ptr<Wire::ChapterQuestState> chapter;
    const bool isOpen = CheckChapterCondition(chapterId, chapter);
    const bool isDone = chapter && chapter->state == ENewbieQuestFinishState::eAwarded;
    // An awarded chapter counts as reached even if its opening condition no longer holds.
    if (stage == Reached) return chapter && (isOpen || isDone);
    return (isOpen && chapter && !isDone) == (stage == UnderWay);
}

// The state is handed out before the conditions are tested, so the caller can recognise an awarded
// chapter even when the answer is false. It is null when the tutorial or the chapter's row is
// missing.
bool ConditionCheck::CheckChapterCondition(int chapterId, std::shared_ptr<Wire::ChapterQuestState>& questState) {
    HOTFIX_STATIC(ConditionCheck, CheckChapterCondition, chapterId, questState);
    const auto* const tutorial = Consult<NewbieSystem>();
    const auto* const chapter = TableManager::NewbieSettings::Get(chapterId);
    questState = nullptr;
    if (!tutorial || !chapter) return false;
    questState = tutorial->NewbieQuests().GetChapterState(chapter->NewbieID);
    // Chapters are numbered in sequence: chapter 5 needs chapter 4 awarded, while chapter 1 has
    // none before it.
    if (chapter->NewbieID >= 2 && !DoNewbieChapterFinishCheck(chapter->NewbieID - 1, true)) return false;
    const auto* const condition = TableManager::ConditionSettings::Get(chapter->ConditionID);
    // A chapter without a condition row needs nothing more. The manager is passed on explicitly
    // because the default null would switch the nested check to the process-wide one. That
    // condition may itself concern a chapter and come back here while the lock is held.
    return !condition || CheckCondition(*condition, usedSystem());
}
