#pragma once

#include <optional>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "world/rallies/RallyItemInfo.h"

class BattleTroopListView;
class EnemyForceInfoItem;
class SelfForceInfoItem;
class UpdateRallyMemberNotifyEvent;
class UpdateRallyStateNotifyEvent;

/// Both sides of one battle with their troops, kept up to date. It works on a copy of the record.
class BaseRallyView : public BaseComponent {
public:
    virtual void Show(const RallyItemInfo& rally);
    /// The same battle stands otherwise now.
    virtual void RefreshTroop(const RallyItemInfo& itemInfo);

    void OnCreated() override;

protected:
    /// Null before the first battle.
    Wire::RallyInfo* Record() const { return _rallyInfo ? _rallyInfo->RallyInfo.get() : nullptr; }
    void Keep(const Wire::RallyInfo& record);
    /// As it is to be shown when the view opens.
    virtual int StatusAtFirst(const RallyItemInfo& rally) const;

    std::optional<RallyItemInfo> _rallyInfo;

private:
    void OnRecvUpdateRallyMemberNotify(const UpdateRallyMemberNotifyEvent& event);
    void OnRecvUpdateRallyStatusNotify(const UpdateRallyStateNotifyEvent& event);

    Engine::Field<SelfForceInfoItem> SelfInfo{this, "SelfInfo"};
    Engine::Field<EnemyForceInfoItem> EnemyInfo{this, "EnemyInfo"};
    Engine::Field<BattleTroopListView> SelfTroopListView{this, "SelfTroopListView"};
    Engine::Field<BattleTroopListView> EnemyTroopListView{this, "EnemyTroopListView"};
};
