/*
 * Keeps the battle it is given and draws it at once if active, or else when it is next enabled.
 * _isInit tells whether the kept battle has been drawn, so enabling it again without new data
 * draws nothing.
 */
#include "world/screens/rallies/ForceInfoItem.h"

#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/WorldMap.h"

namespace {

bool IsPort(const std::shared_ptr<Wire::RallyObjectInfo>& side) {
    return side && side->type == EBattleTargetType::eCapital;
}

}  // namespace

void ForceInfoItem::SetData(const RallyItemInfo& rally) {
    HOTFIX(SetData, rally);
    _rallyInfo.emplace(rally);
    _isInit = false;
    UpdateView();
}

void ForceInfoItem::OnEnabled() {
    HOTFIX(OnEnabled);
    if (!_isInit && _rallyInfo) UpdateView();
}

void ForceInfoItem::UpdateView() {
    HOTFIX(UpdateView);
    // _isInit stays false here, which is what makes OnEnabled draw later.
    if (!GetObject().IsActive()) return;
    Draw(*_rallyInfo);
    const Wire::RallyInfo& rally = *_rallyInfo->RallyInfo;
    if (DefenceAlert)
        DefenceAlert->SetActive(BattleSide == GuildBattleMode::Defense && IsPort(rally.ourside) &&
                                IsPort(rally.enemyside));
    _isInit = true;
}
