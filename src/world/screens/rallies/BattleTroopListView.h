#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/lists/RecordRows.h"
#include "world/screens/rallies/BattleTroopInfo.h"

class SimplePlayerTroopListItem;
class TroopListGroup;

/// The troops on one side of a battle. Those on the player's side can be unfolded to see their ships, and stay so while
/// others come and go.
class BattleTroopListView : public Engine::Component {
public:
    /// Begins anew.
    void Init(const RallyItemInfo& rally);
    /// The same battle has other troops now. Those that stay keep their places.
    void RefreshTroop(const RallyItemInfo& rally);
    void RefreshView();

private:
    using Info = std::shared_ptr<BattleTroopInfo>;

    const std::vector<BattleTroopInfo::Troop>& TroopsOf(const Wire::RallyInfo& rally) const;
    Info MakeInfo(const BattleTroopInfo::Troop& troop, const RallyItemInfo& rally) const;
    void AddRows();

    Engine::Field<bool> IsSelf{this, "IsSelf"};  ///< the player's side
    Engine::Field<ListScrollRect> ListScrollView{this, "ListScrollView"};
    Engine::Field<SimplePlayerTroopListItem> ParticipantPlayerItem{this, "ParticipantPlayerItem"};
    Engine::Field<TroopListGroup> TroopDetailItem{this, "TroopDetailItem", Engine::Unset::StaysEmpty};
    RecordRows _lists{ListScrollView};

    std::vector<Info> _listInfo;
    std::uint64_t _ownerId = 0;
    EBattleTargetType _targetType{};
};
