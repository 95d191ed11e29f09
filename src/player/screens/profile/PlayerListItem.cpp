/*
 * Fills one row of a rally list from a PlayerTroopInfo and folds or unfolds its list of ships.
 * Data may come before or after the start: SetData keeps the wish in _isExpand, and the folding
 * waits until OnStart has measured the row. A countdown then calls UpdateTime until the troop has
 * arrived.
 */
#include "player/screens/profile/PlayerListItem.h"

#include <span>

#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "services/time/WireDate.h"
#include "ui/scroll/WonderScroll.h"
#include "world/screens/troops/TroopListItem.h"

ENGINE_COMPONENT(PlayerListItem);

namespace {

// Empty when any link of the chain from member to fleet is missing, so callers can loop without
// checks.
std::span<const std::shared_ptr<Wire::ShipInfo>> StacksOf(const Wire::PlayerTroopInfo* member) {
    if (!member || !member->troop || !member->troop->member) return {};
    return member->troop->member->fleet;
}

}  // namespace

void PlayerListItem::OnStart() {
    HOTFIX(OnStart);
    // Measured before ShowFolding resizes the same rectangle, since later heights are multiples of
    // this one.
    _size = TroopListViewRectTransform->Size();
    _isAssigned = true;
    TroopItemTemplate->GetObject().SetActive(false);
    ShowFolding(_isExpand);
}

void PlayerListItem::SetData(const Engine::DataPtr& data, bool isExpand) {
    HOTFIX(SetData, data, isExpand);
    // The pointer shares ownership with the boxed data but points at the message inside it.
    _data = {data, &Engine::TakeData<Wire::PlayerTroopInfo>(data)};
    _isExpand = isExpand;
    if (_isAssigned) ShowFolding(isExpand);
    PlayerName->SetText(Core::AsWritten(_data->playerName));
    std::int64_t total = 0;
    for (const auto& ships : StacksOf(_data.get())) total += ships->nCount;
    TotalTroopCount->SetText(Core::Format("{0:#,0}", total));
    UpdateTime();
}

void PlayerListItem::UpdateTime() {
    HOTFIX(UpdateTime);
    const std::int64_t passed = Utility::Time::WireTimeNow() - _data->start_time_offset;
    const int duration = _data->duration;
    const bool isDeliver = passed > duration;
    RallyState->GetObject().SetActive(isDeliver);
    RemainTimeText->GetObject().SetActive(!isDeliver);
    RemainTimeSlider->GetObject().SetActive(!isDeliver);
    if (isDeliver) {
        // The id goes back to 0, so that a row reused for a troop still under way can start a new
        // countdown.
        if (_scheduleId != 0) Unschedule(std::exchange(_scheduleId, 0));
        return;
    }
    RemainTimeText->SetText(ORVUtility::SecondsToRemainingTimeString(duration - passed));
    // 30 of 120 seconds give 0.25; a duration of 0 fills the bar instead of dividing by zero.
    RemainTimeSlider->SetValue(duration > 0 ? float(passed) / float(duration) : 1);
    // SetData calls this too, so the id keeps a second countdown from starting.
    if (_scheduleId == 0) _scheduleId = Schedule(0.5f, &PlayerListItem::UpdateTime);
}

void PlayerListItem::OnClickExpand() {
    HOTFIX(OnClickExpand);
    ShowFolding(true);
}

void PlayerListItem::OnClickShrink() {
    HOTFIX(OnClickShrink);
    ShowFolding(false);
}

void PlayerListItem::OnClickReturnTroop() {
    HOTFIX(OnClickReturnTroop);
}

void PlayerListItem::ShowFolding(bool isExpand) {
    HOTFIX(ShowFolding, isExpand);
    ShrinkButton->GetObject().SetActive(isExpand);
    ExpandButton->GetObject().SetActive(!isExpand);
    for (const auto& row : std::exchange(_troopGo, {}))
        if (row) row->DestroyNow();
    if (isExpand)
        for (const auto& ships : StacksOf(_data.get())) CreateTroopItem(*ships);
    // One height for the row itself and one for each row of ships: three rows make four heights, a
    // folded row one.
    const float height = _size.y * float(_troopGo.size() + 1);
    TroopListViewRectTransform->SetSize({_size.x, height});
    // OnStart may come here before there is data, and the scroll view finds the row by its data.
    if (Scroll && _data) Scroll->UpdateViewObjectSize(_data, height);
}

void PlayerListItem::CreateTroopItem(const Wire::ShipInfo& ships) {
    HOTFIX(CreateTroopItem, ships);
    Engine::SceneObject& row = TroopItemTemplate->GetObject().Clone(TroopItemParent);
    row.SetActive(true);
    row.Get<TroopListItem>()->Set(ships);
    _troopGo.emplace_back(row);
}
