/*
 * Edits the captain slots of a fleet in an id array shared with the caller, who therefore sees
 * each change at once. Init builds the captains on offer, then their icons, then the slots. Clicks
 * end in SelectCaptain or CancelCaptain, which write the array, redraw both sides and raise
 * OnModified. The information panel points into the list of captains by _selectIndex, and its
 * buttons lead to the same two methods.
 */
#include "world/screens/fleets/FleetEditCaptainUI.h"

#include <algorithm>
#include <ranges>
#include <tuple>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/CaptainSystem.h"
#include "captains/CaptainSystemEvents.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/SubsystemEvents.h"
#include "world/fleets/FleetEvents.h"
#include "world/screens/fleets/FleetCaptainAbilityUI.h"
#include "world/screens/fleets/FleetCaptainIcon.h"
#include "world/screens/fleets/FleetCaptainInformationUI.h"

ENGINE_COMPONENT(FleetEditCaptainUI);

void FleetEditCaptainUI::Init(std::shared_ptr<Slots> slots, bool checkUsing) {
    HOTFIX(Init, slots, checkUsing);
    _inputCaptainIDList = std::move(slots);
    _checkCaptainUsing = checkUsing;
    CaptainInformation->GetObject().SetActive(false);
    InitCaptainList();
    InitCaptainListIcon();
    RefreshIcon();
    _modify = false;
    _selectIndex = 0;
    // Init runs at each opening, so the old listeners go first; otherwise events would be handled
    // twice.
    UnregisterAllEvent();
    RegisterListener(&FleetEditCaptainUI::OnCaptainAdded);
    RegisterListener(&FleetEditCaptainUI::OnCaptainChanged);
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>([this] {
        InitCaptainList();
        InitCaptainListIcon();
        RefreshIcon();
    });
}

void FleetEditCaptainUI::OnEnd() {
    HOTFIX(OnEnd);
    CaptainInformation->GetObject().SetActive(false);
    // Carries no fleet, as the choice already stands in the caller's array.
    SendEvent(EditFleetEvent::Allocate(nullptr));
    GetObject().SetActive(false);
}

bool FleetEditCaptainUI::IsSlotted(int captainId) const {
    HOTFIX(IsSlotted, captainId);
    // An id of 0 counts as slotted while a slot is empty, so ask only about real captains.
    return std::ranges::count(*_inputCaptainIDList, captainId) > 0;
}

bool FleetEditCaptainUI::IsCaptainUsing(int captainId) const {
    HOTFIX(IsCaptainUsing, captainId);
    const auto* const captains = GetSubsystem<CaptainSystem>();
    return _checkCaptainUsing && captains && captains->IsCaptainUsing(captainId);
}

FleetEditCaptainUI::CaptainPtr FleetEditCaptainUI::GetCaptain(int captainId) {
    HOTFIX_STATIC(FleetEditCaptainUI, GetCaptain, captainId);
    const auto* const captains = GetSubsystem<CaptainSystem>();
    return captains ? captains->GetCaptain(captainId) : nullptr;
}

// The captains on offer.

void FleetEditCaptainUI::InitCaptainList() {
    HOTFIX(InitCaptainList);
    _captainList.clear();
    if (const auto* const captains = GetSubsystem<CaptainSystem>())
        for (const auto& [id, captain] : captains->CaptainGroupInst().CaptainDict)
            if (!IsCaptainUsing(id)) _captainList.push_back(captain);
    // The best come first.
    std::ranges::sort(_captainList, {}, [](const CaptainPtr& captain) {
        // Negated values turn the ascending sort round: power 900 comes before 700, and at equal
        // power quality 4 before 3. The id settles full ties, lowest first, which keeps the order
        // the same on each rebuild.
        return std::tuple(-captain->Power(), -captain->Quality, -captain->Level, captain->ID);
    });
    if (EmptyObj) EmptyObj->SetActive(_captainList.empty());
}

void FleetEditCaptainUI::InitCaptainListIcon() {
    HOTFIX(InitCaptainListIcon);
    _captainIcons.Show(*ListItemTemplate, _captainList,
                       [this](FleetCaptainIcon& icon, const auto& captain) { SetCaptainScrollItem(icon, captain); });
}

void FleetEditCaptainUI::SetCaptainScrollItem(FleetCaptainIcon& icon, const CaptainPtr& captain) {
    HOTFIX(SetCaptainScrollItem, icon, captain);
    using Type = FleetCaptainIcon::Type;
    icon.Init(captain, IsSlotted(captain->ID) ? Type::Select : Type::Normal);
    // The handlers keep the id, not the pointer or the place, because OnCaptainChanged swaps
    // pointers and a rebuild moves places. The detail click looks the place up when it happens.
    icon.OnClickEvent = {this, [this, id = captain->ID] { SelectCaptain(id); }};
    icon.OnClickDetailEvent = {this, [this, id = captain->ID] {
                                   const auto place = std::ranges::find(_captainList, id, &Captain::ID);
                                   if (place != _captainList.end()) ShowInformation(int(place - _captainList.begin()));
                               }};
}

void FleetEditCaptainUI::OnCaptainAdded(const AddCaptainNotifyEvent& event) {
    HOTFIX(OnCaptainAdded, event);
    // Remembered by pointer before the rebuild, because a newcomer can shift the places: a captain
    // at 2 moves to 3 when a stronger one is added. If he is no longer listed, or the list was
    // empty, the panel closes.
    const CaptainPtr shown = _captainList.empty() ? nullptr : _captainList.at(std::size_t(_selectIndex));
    InitCaptainList();
    InitCaptainListIcon();
    const auto place = std::ranges::find(_captainList, shown);
    if (place == _captainList.end()) return CaptainInformation->GetObject().SetActive(false);
    _selectIndex = int(place - _captainList.begin());
}

void FleetEditCaptainUI::OnCaptainChanged(const CaptainNotifyEvent& event) {
    HOTFIX(OnCaptainChanged, event);
    // Swaps the captain in place without sorting, so _selectIndex keeps pointing at the same one.
    for (CaptainPtr& captain : _captainList)
        if (captain->ID == event.CaptainRef->ID) captain = event.CaptainRef;
    InitCaptainListIcon();
    if (IsSlotted(event.CaptainRef->ID)) RefreshIcon();
}

// The slots.

void FleetEditCaptainUI::RefreshIcon() {
    HOTFIX(RefreshIcon);
    // There may be fewer icons than slots but not more, since at() throws past the end of the
    // array.
    for (int slot = 0; slot < int(CaptainIcons.Size()); ++slot) SetCaptainIcon(slot);
    if (!CaptainAbility) return;
    std::vector<CaptainPtr> captains;
    // Keeps one entry for each slot; those without a captain become nulls, which Refresh passes
    // over.
    std::ranges::transform(*_inputCaptainIDList, std::back_inserter(captains), &FleetEditCaptainUI::GetCaptain);
    CaptainAbility->Refresh(captains);
}

void FleetEditCaptainUI::SetCaptainIcon(int slot) {
    HOTFIX(SetCaptainIcon, slot);
    using Type = FleetCaptainIcon::Type;
    FleetCaptainIcon& icon = *CaptainIcons[std::size_t(slot)];
    const CaptainPtr captain = GetCaptain(_inputCaptainIDList->at(std::size_t(slot)));
    icon.Init(captain, captain ? Type::Normal : Type::Empty);
    // Bound to the slot, not to a captain: once the others have closed up, the same icon removes
    // whoever stands there now.
    icon.OnClickEvent = icon.OnClickRemoveEvent = {this, [this, slot] { CancelCaptain(slot); }};
}

void FleetEditCaptainUI::SelectCaptain(int captainId) {
    HOTFIX(SelectCaptain, captainId);
    if (IsSlotted(captainId)) return;
    // The first 0 is taken, so [7, 9, 0, 0, 0] gets the newcomer in the third slot. A full array
    // stays unchanged.
    const auto free = std::ranges::find(*_inputCaptainIDList, 0);
    if (free != _inputCaptainIDList->end()) {
        *free = captainId;
        _modify = true;
        // Draws the rows again without rebuilding the list, which is enough to mark the captain as
        // selected.
        _captainIcons.Refresh();
        RefreshIcon();
    }
    OnModified();
}

void FleetEditCaptainUI::CancelCaptain(int slot) {
    HOTFIX(CancelCaptain, slot);
    if (slot < 0) return;
    const auto leaving = _inputCaptainIDList->begin() + slot;
    // Read before the shift overwrites it; the panel needs it further down.
    const int captainId = *leaving;
    // Closes the gap: [1, 2, 3, 4, 5] without slot 1 becomes [1, 3, 4, 5, 5], and clearing the
    // last entry makes it [1, 3, 4, 5, 0].
    std::shift_left(leaving, _inputCaptainIDList->end(), 1);
    _inputCaptainIDList->back() = 0;
    _modify = true;
    _captainIcons.Refresh();
    CaptainInformation->CancelSelect(captainId);
    RefreshIcon();
    OnModified();
}

void FleetEditCaptainUI::OnClickClearCaptain() {
    HOTFIX(OnClickClearCaptain);
    // Goes from the last slot down because captains close up. Upwards, [1, 2, 3, 0, 0] would
    // become [2, 3, 0, 0, 0], then [2, 0, 0, 0, 0], and captain 2 would stay.
    for (int slot = s_MaxFleetCount - 1; slot >= 0; --slot) CancelCaptain(slot);
}

// The panel about one captain.

void FleetEditCaptainUI::ShowInformation(int index) {
    HOTFIX(ShowInformation, index);
    _selectIndex = index;
    const CaptainPtr& captain = _captainList.at(std::size_t(index));
    CaptainInformation->Init(captain, IsSlotted(captain->ID));
    CaptainInformation->GetObject().SetActive(true);
    // Looks the captain up by _selectIndex at the click, so it follows the panel when
    // OnCaptainAdded moves the index.
    CaptainInformation->SelectEvent = {this, [this] { SelectCaptain(_captainList.at(std::size_t(_selectIndex))->ID); }};
    CaptainInformation->RemoveEvent = {this, [this] {
                                           const auto slot = std::ranges::find(
                                               *_inputCaptainIDList, _captainList.at(std::size_t(_selectIndex))->ID);
                                           // He may have left his slot already; then there is
                                           // nothing to cancel.
                                           if (slot != _inputCaptainIDList->end())
                                               CancelCaptain(int(slot - _inputCaptainIDList->begin()));
                                       }};
    CaptainInformation->UpEvent = {this, [this] { StepInformation(-1); }};
    CaptainInformation->DownEvent = {this, [this] { StepInformation(1); }};
}

void FleetEditCaptainUI::StepInformation(int step) {
    HOTFIX(StepInformation, step);
    const int count = int(_captainList.size());
    // Adding count keeps the left side of % from being negative: with 5 captains, a step of -1
    // from 0 gives 4 % 5 = 4, while -1 % 5 would be -1. From 4 a step of 1 gives 10 % 5 = 0.
    ShowInformation((_selectIndex + step + count) % count);
}
