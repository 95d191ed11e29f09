/*
 * Stores the alliance's rally records by id and answers questions about them. Records are either
 * replaced whole, by Load and Update, or changed in place, by UpdateStatus; in the second case
 * everyone who holds the record sees the change. The lists and counts are built anew from the map
 * at each call, so nothing else has to be kept in step with it.
 */
#include "world/rallies/RallySet.h"

#include <algorithm>
#include <set>

#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"

void RallySet::Load(const std::vector<Rally>& rally) {
    HOTFIX(Load, rally);
    _rallyDict.clear();
    // Each entry is read for its id, so none may be null here, whereas Update ignores a null
    // record.
    for (const Rally& one : rally) _rallyDict.try_emplace(one->id, one);
}

void RallySet::Update(const Rally& rally) {
    HOTFIX(Update, rally);
    if (rally) _rallyDict[rally->id] = rally;
}

void RallySet::UpdateStatus(int rallyId, int rallyStatus) {
    HOTFIX(UpdateStatus, rallyId, rallyStatus);
    const Rally rally = GetRallyData(rallyId);
    if (!rally) return;
    rally->status = rallyStatus;
    const bool isAimedAtUs =
        rally->type == GuildBattleType::SingleDefense || rally->type == GuildBattleType::RallyDefense;
    // The marching side is the enemy's when the alliance is attacked, and the own side otherwise.
    // The times of its first troop replace those of the phase before: a duration of 120 makes
    // waitingTime 120. Without a troop, or in another phase, only the status changes.
    const auto& marching = isAimedAtUs ? rally->enemysideTroop : rally->oursideTroop;
    if (rally->status != EGuildRallyStatus::eRALLY_TROOP || marching.empty()) return;
    rally->startTimeOffset = marching.front()->start_time_offset;
    rally->waitingTime = marching.front()->duration;
}

void RallySet::Remove(std::int64_t rallyId) {
    HOTFIX(Remove, rallyId);
    _rallyDict.erase(rallyId);
}

void RallySet::Remove() {
    HOTFIX(Remove);
    // The id stays stored afterwards. A further call finds nothing to erase, unless a rally with
    // that id has been put in again.
    Remove(_tempDeleteId);
}

bool RallySet::IsContainsRally(int rallyId) const {
    HOTFIX(IsContainsRally, rallyId);
    return GetRallyData(rallyId) != nullptr;
}

RallySet::Rally RallySet::GetRallyData(int rallyId) const {
    HOTFIX(GetRallyData, rallyId);
    const auto found = _rallyDict.find(std::int64_t(rallyId));
    return found == _rallyDict.end() ? nullptr : found->second;
}

std::vector<RallySet::Rally> RallySet::GetRallyList(GuildBattleType conditionType1,
                                                    GuildBattleType conditionType2) const {
    HOTFIX(GetRallyList, conditionType1, conditionType2);
    std::vector<Rally> list;
    for (const auto& [id, rally] : _rallyDict)
        if (rally->type == conditionType1 || rally->type == conditionType2) list.push_back(rally);
    // Equal times keep the order of the map: 60, 30, 30 becomes the two with 30 in their old
    // order, then the one with 60.
    std::ranges::stable_sort(list, {}, [](const Rally& rally) { return rally->waitingTime.Value(); });
    return list;
}

int RallySet::GetAttackCount() const {
    HOTFIX(GetAttackCount);
    return int(GetRallyList(GuildBattleType::RallyAttack, GuildBattleType::SingleAttack).size());
}

int RallySet::GetDefenceCount() const {
    HOTFIX(GetDefenceCount);
    return int(GetRallyList(GuildBattleType::RallyDefense, GuildBattleType::SingleDefense).size());
}

RallySet::Rally RallySet::GetCanJoinAttackRallyData() const {
    HOTFIX(GetCanJoinAttackRallyData);
    // Room is measured in players, not troops: with a maximum of 5, four players who sent six
    // troops still leave a place, and five players leave none.
    for (const auto& [id, rally] : _rallyDict)
        if (rally->type != EGuildBattleType::eRallyDefence && rally->status == EGuildRallyStatus::eRALLY_PREPARE &&
            CountPlayers(rally->oursideTroop) < rally->maxArmyCount)
            return rally;
    return nullptr;
}

int RallySet::CountPlayers(const std::vector<std::shared_ptr<Wire::PlayerTroopInfo>>& troops) {
    HOTFIX_STATIC(RallySet, CountPlayers, troops);
    std::set<std::uint64_t> players;
    for (const auto& troop : troops) players.insert(troop->u64PlayerId);
    return int(players.size());
}
