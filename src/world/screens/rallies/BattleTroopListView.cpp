/*
 * Turns one side of a rally into scroll rows, with IsSelf choosing the side. Init forgets the old
 * infos and makes one for each troop. RefreshTroop fits the new troops to the infos it has, so
 * order and fold state survive, and RefreshView lays out the same infos again. Init has to come
 * first, as it alone sets the owner and the target type.
 */
#include "world/screens/rallies/BattleTroopListView.h"

#include <algorithm>

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/WorldMap.h"
#include "world/screens/rallies/SimplePlayerTroopListItem.h"
#include "world/screens/rallies/TroopListGroup.h"

ENGINE_COMPONENT(BattleTroopListView);

namespace {

bool IsSameTroop(const Wire::PlayerTroopInfo& one, const Wire::PlayerTroopInfo& other) {
    // The player id is not enough, since one player may have several troops. A troop without data
    // never matches here and is left to the comparison by player.
    return one.u64PlayerId == other.u64PlayerId && one.troop && other.troop && one.troop->id == other.troop->id;
}

}  // namespace

const std::vector<BattleTroopInfo::Troop>& BattleTroopListView::TroopsOf(const Wire::RallyInfo& rally) const {
    return IsSelf ? rally.oursideTroop : rally.enemysideTroop;
}

BattleTroopListView::Info BattleTroopListView::MakeInfo(const BattleTroopInfo::Troop& troop,
                                                        const RallyItemInfo& rally) const {
    return std::make_shared<BattleTroopInfo>(troop, _ownerId, rally.RallyInfo->id, rally.BattleMode, _targetType,
                                             EGuildRallyStatus(rally.RallyInfo->status.Value()));
}

void BattleTroopListView::Init(const RallyItemInfo& rally) {
    HOTFIX(Init, rally);
    const Wire::RallyInfo& record = *rally.RallyInfo;
    _targetType = EBattleTargetType::eCapital;
    // The own side comes last, so it wins if neither side is a capital. A resource tile against a
    // capital gives the resource tile.
    for (const auto& side : {record.enemyside, record.ourside})
        if (side && side->type != EBattleTargetType::eCapital) _targetType = EBattleTargetType(side->type.Value());
    const auto& own = IsSelf ? record.ourside : record.enemyside;
    _ownerId = own ? own->id.Value() : 0;
    _listInfo.clear();
    for (const auto& troop : TroopsOf(record)) _listInfo.push_back(MakeInfo(troop, rally));
    AddRows();
    _lists.Show();
}

void BattleTroopListView::RefreshTroop(const RallyItemInfo& rally) {
    HOTFIX(RefreshTroop, rally);
    std::vector<BattleTroopInfo::Troop> present = TroopsOf(*rally.RallyInfo);
    // Runs parallel to _listInfo: the new troop for each row, or null while none is found.
    std::vector<BattleTroopInfo::Troop> kept(_listInfo.size());
    // A player may have several troops, and one that he sends in place of another takes over its row.
    const auto match = [&](auto isMatch) {
        for (std::size_t i = 0; i < _listInfo.size(); ++i) {
            // A row settled by the first pass is not given away in the second.
            if (kept[i]) continue;
            const auto found = std::ranges::find_if(
                present, [&](const auto& troop) { return isMatch(*troop, *_listInfo[i]->PlayerTroopInfo); });
            if (found == present.end()) continue;
            kept[i] = *found;
            // Taking the troop out keeps it from filling two rows, and what remains at the end is
            // new.
            present.erase(found);
        }
    };
    // Exact matches go first. Say a player's rows hold troops 1 and 2 and the record now has 2 and
    // 3: troop 2 keeps its row and 3 takes the row of 1. By player alone, 2 would move to the
    // first row.
    match(&IsSameTroop);
    match([](const auto& one, const auto& other) { return one.u64PlayerId == other.u64PlayerId; });

    std::vector<Info> list;
    for (std::size_t i = 0; i < _listInfo.size(); ++i) {
        // Its troop has left, so the row goes.
        if (!kept[i]) continue;
        _listInfo[i]->Refresh(kept[i], EGuildRallyStatus(rally.RallyInfo->status.Value()));
        list.push_back(_listInfo[i]);
    }
    // Newcomers go to the end, folded.
    for (const auto& troop : present) list.push_back(MakeInfo(troop, rally));
    _listInfo = std::move(list);
    RefreshView();
}

void BattleTroopListView::RefreshView() {
    HOTFIX(RefreshView);
    AddRows();
    _lists.Update();
}

void BattleTroopListView::AddRows() {
    const auto showPlayer = [](SimplePlayerTroopListItem& row, const Info& info) { row.SetData(info); };
    const auto showShips = [](TroopListGroup& row, const Info& info) { row.SetData(*info); };
    for (const Info& info : _listInfo) {
        _lists.Add(*ParticipantPlayerItem, std::vector{info}, showPlayer);
        // Added straight after its player, so the ships appear right below him. Both rows share
        // one info.
        if (IsSelf && info->IsExpand && TroopDetailItem) _lists.Add(*TroopDetailItem, std::vector{info}, showShips);
    }
}
