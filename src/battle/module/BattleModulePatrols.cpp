/*
 * Leads groups of units along closed patrol paths, one group per slot id. SetPatrolPath has to
 * come first, since the other calls do nothing for a slot without a group. After that, a group's
 * target moves on once every enlisted member has reported reaching it.
 */
#include <algorithm>

#include "battle/module/BattleModule.h"

namespace GameLogic {

// One entry per info; a second one would keep its hasReached false and hold the group back.
BattleModule::PatrolGroup::Member& BattleModule::PatrolGroup::Enlist(IUnitInfo& info) {
    const auto found = std::ranges::find(members, &info, [](const Member& member) { return member.info.Get(); });
    return found != members.end() ? *found : members.emplace_back(Member{Handle<IUnitInfo>(&info), false});
}

void BattleModule::SetPatrolPath(const PatrolPaths& paths) {
    _patrolGroups.clear();
    // Empty paths get no group, so path[target] and the modulo by the path's size need no check of
    // their own.
    for (const auto& [slotId, path] : paths)
        if (!path.empty())
            _patrolGroups.try_emplace(slotId, PatrolGroup{path, BattleList<PatrolGroup::Member>(Context().Memory())});
}

void BattleModule::AddPartolCheck(int slotId, IUnitInfo& info) {
    if (const auto group = _patrolGroups.find(slotId); group != _patrolGroups.end()) group->second.Enlist(info);
}

void BattleModule::RemovePartolCheck(int slotId, IUnitInfo& info) {
    if (const auto group = _patrolGroups.find(slotId); group != _patrolGroups.end())
        std::erase_if(group->second.members, [&info](const auto& member) { return member.info.Get() == &info; });
}

bool BattleModule::TryGetPatrolGroupTarget(int slotId, Vector3& point) const {
    const auto group = _patrolGroups.find(slotId);
    if (group == _patrolGroups.end()) return false;
    point = group->second.path[group->second.target];
    return true;
}

bool BattleModule::MoveNextPartolTarget(int slotId, IUnitInfo& info) {
    const auto found = _patrolGroups.find(slotId);
    if (found == _patrolGroups.end()) return false;
    PatrolGroup& group = found->second;
    group.Enlist(info).hasReached = true;
    if (!std::ranges::all_of(group.members, &PatrolGroup::Member::hasReached) || group.path.size() == 1) return false;

    // After the last point of three, (2 + 1) % 3 leads back to the first.
    group.target = (group.target + 1) % group.path.size();
    for (PatrolGroup::Member& member : group.members) member.hasReached = false;
    return true;
}

}  // namespace GameLogic
