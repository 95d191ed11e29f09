/*
 * Hands one battle to two force items and two troop lists, and does so again when an event brings
 * news of the same battle id. Show starts the lists afresh, while RefreshTroop lets them keep
 * their rows. Each record is copied first, so the status can be altered for display without
 * touching the caller's record. Derived views choose the opening status through StatusAtFirst.
 */
#include "world/screens/rallies/BaseRallyView.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "world/rallies/RallyChangeEvents.h"
#include "world/rallies/RallySystem.h"
#include "world/screens/rallies/BattleTroopListView.h"
#include "world/screens/rallies/EnemyForceInfoItem.h"
#include "world/screens/rallies/SelfForceInfoItem.h"

void BaseRallyView::OnCreated() {
    HOTFIX(OnCreated);
    RegisterListener<UpdateRallyMemberNotifyEvent>(&BaseRallyView::OnRecvUpdateRallyMemberNotify);
    RegisterListener<UpdateRallyStateNotifyEvent>(&BaseRallyView::OnRecvUpdateRallyStatusNotify);
}

void BaseRallyView::Keep(const Wire::RallyInfo& record) {
    // Only the record itself is new. The sides and troops it points to are still shared, so change
    // nothing but its plain fields.
    _rallyInfo.emplace(std::make_shared<Wire::RallyInfo>(record));
}

int BaseRallyView::StatusAtFirst(const RallyItemInfo& rally) const {
    HOTFIX(StatusAtFirst, rally);
    return rally.RallyInfo->status;
}

void BaseRallyView::Show(const RallyItemInfo& rally) {
    HOTFIX(Show, rally);
    Keep(*rally.RallyInfo);
    Record()->status = StatusAtFirst(rally);
    // Must come before the data: a force item does not draw while its object is inactive.
    GetObject().SetActive(true);
    SelfInfo->SetData(*_rallyInfo);
    EnemyInfo->SetData(*_rallyInfo);
    SelfTroopListView->Init(*_rallyInfo);
    EnemyTroopListView->Init(*_rallyInfo);
}

void BaseRallyView::RefreshTroop(const RallyItemInfo& itemInfo) {
    HOTFIX(RefreshTroop, itemInfo);
    Keep(*itemInfo.RallyInfo);
    // A fresh record that still says preparing would undo the status chosen at opening, so it is
    // chosen again. Any later status stands.
    if (Record()->status == EGuildRallyStatus::eRALLY_PREPARE) Record()->status = StatusAtFirst(itemInfo);
    SelfInfo->SetData(*_rallyInfo);
    EnemyInfo->SetData(*_rallyInfo);
    SelfTroopListView->RefreshTroop(*_rallyInfo);
    EnemyTroopListView->RefreshTroop(*_rallyInfo);
}

void BaseRallyView::OnRecvUpdateRallyMemberNotify(const UpdateRallyMemberNotifyEvent& event) {
    HOTFIX(OnRecvUpdateRallyMemberNotify, event);
    if (Record() && event.RallyInfo && event.RallyInfo->id == Record()->id)
        RefreshTroop(RallyItemInfo(std::make_shared<Wire::RallyInfo>(*event.RallyInfo)));
}

void BaseRallyView::OnRecvUpdateRallyStatusNotify(const UpdateRallyStateNotifyEvent& event) {
    HOTFIX(OnRecvUpdateRallyStatusNotify, event);
    if (!Record() || event.RallyId != Record()->id) return;
    // The time of the new phase came with it.
    const auto* const rallies = GetSubsystem<RallySystem>();
    const auto stored = rallies ? rallies->RallySet().GetRallyData(event.RallyId) : nullptr;
    const auto record = std::make_shared<Wire::RallyInfo>(stored ? *stored : *Record());
    // The event decides the status, whichever of the two records was copied.
    record->status = event.RallyStatus;
    RefreshTroop(RallyItemInfo(record));
}
