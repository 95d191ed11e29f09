/*
 * Edits the ship slots of a fleet directly in the Fleet object shared with the caller.
 * InitShipList trims the fleet against the ships owned, builds, sorts and draws the ships on offer
 * and then the slots; it runs at the opening, when ships change and after a new order or filter.
 * Clicks and sliders write the fleet and end in OnFleetChanged, which redraws both sides, because
 * the free count of a ship depends on all slots. Ship numbers come through Source, either live or
 * from a copy made in Init.
 */
#include "world/screens/fleets/FleetEditShipUI.h"

#include <algorithm>
#include <climits>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/ShipEvents.h"
#include "services/localisation/LocalizationManager.h"
#include "ships/ShipSystem.h"
#include "tables/ships/ShipSettings.h"
#include "ui/dialogs/SortFilterUI.h"
#include "ui/input/UIKeyboard.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"
#include "world/fleets/FleetEvents.h"
#include "world/fleets/FleetSystem.h"
#include "world/screens/fleets/FleetShipIcon.h"
#include "world/screens/fleets/FleetShipIconAmount.h"

ENGINE_COMPONENT(FleetEditShipUI);

void FleetEditShipUI::Init(std::shared_ptr<Fleet> fleet, int limitSize, bool checkUsing) {
    HOTFIX(Init, fleet, limitSize, checkUsing);
    _fleet = std::move(fleet);
    _limitShipSize = limitSize;
    _checkUsing = checkUsing;
    // Cleared even when no copy follows, so Source falls back on an empty set and not on that of
    // an earlier opening.
    _shipSet.Clear();
    if (const auto* const ships = GetSubsystem<ShipSystem>(); ships && !checkUsing)
        _shipSet = {ships->ShipSet(), ships->ShipOutside()};
    auto* const fleets = GetSubsystem<FleetSystem>();
    // Has to be known before InitShipList, which hands it to the icons.
    _maxFleetSize = fleets ? fleets->GetMaxFleetSize(*_fleet) : 0;
    FleetSizeText->SetText(LocalizationManager::GetTextValue(
        "{UI_CommandCenter_Info_51}", {ORVUtility::ConvertIntToStringWithCommas(_maxFleetSize)}));
    InitShipList();
    // The flag and the event go together, so the page opens with the sliders hidden, however it
    // was closed.
    _showSlider = false;
    HideEditEvent.Raise();
    UnregisterAllEvent();
    RegisterListener<NotifyShipRefreshEvent>(&FleetEditShipUI::InitShipList);
}

void FleetEditShipUI::OnEnd() {
    HOTFIX(OnEnd);
    // From here on a change of ships no longer touches the fleet, which goes out with the event
    // below.
    UnregisterAllEvent();
    UIKeyboard->GetObject().SetActive(false);
    SendEvent(EditFleetEvent::Allocate(_fleet));
    GetObject().SetActive(false);
}

void FleetEditShipUI::OnClickEdit() {
    HOTFIX(OnClickEdit);
    _showSlider = !_showSlider;
    (_showSlider ? ShowEditEvent : HideEditEvent).Raise();
}

// The ships on offer.

const ::ShipSet& FleetEditShipUI::Source() const {
    // Asked anew on each call, so with _checkUsing the counts follow the ship system.
    const auto* const ships = _checkUsing ? GetSubsystem<ShipSystem>() : nullptr;
    return ships ? ships->ShipSet() : _shipSet;
}

void FleetEditShipUI::InitShipList() {
    HOTFIX(InitShipList);
    _shipList.clear();
    // A stored fleet may name ships that the player has lost.
    for (std::size_t slot = 0; _checkUsing && slot < _fleet->ShipList.size(); ++slot)
        if (const int shipId = _fleet->ShipList[slot].ShipID; !Source().GetShipSetInfo(shipId)) CutLostShips(shipId, 0);
    for (const auto& [shipId, stack] : Source()) {
        if (!IsPassFilter(shipId)) continue;
        CutLostShips(shipId, stack->Count());
        _shipList.push_back(shipId);
    }
    // Compares pairs from the highest down, with the id as second key: of two ships of level 4
    // with ids 9 and 12, 12 comes first. For ShipId the first key is 0 throughout, so the id alone
    // decides. A ship without settings counts as level 0.
    std::ranges::sort(_shipList, std::greater(), [this](int shipId) {
        const auto* const ship = TableManager::ShipSettings::Get(shipId);
        const int first = _sortType == SortType::Level   ? (ship ? ship->Level : 0)
                          : _sortType == SortType::Count ? FreeCount(shipId)
                                                         : 0;
        return std::pair(first, shipId);
    });
    // The free count is worked out inside the filler, so _shipIcons.Refresh() shows new numbers
    // without a new list.
    _shipIcons.Show(*ListItemTemplate, _shipList, [this](FleetShipIcon& icon, int shipId) {
        icon.Init(shipId, FreeCount(shipId), _maxFleetSize, FleetShipIcon::Type::Normal);
        icon.OnClickEvent = {this, [this, shipId] { AddShip(shipId); }};
    });
    RefreshIcon();
}

void FleetEditShipUI::CutLostShips(int shipId, int owned) {
    HOTFIX(CutLostShips, shipId, owned);
    // Earlier slots are served first. With 80 owned, slots of 60 and 50 become 60 and 20, and a
    // third one of the same ship is emptied. With 0 owned, each slot with this id is emptied.
    for (FleetShip& slot : _fleet->ShipList) {
        if (slot.ShipID != shipId) continue;
        slot.ShipCount = std::min(slot.ShipCount, owned);
        owned -= slot.ShipCount;
        if (slot.ShipCount == 0) slot = {};
    }
}

int FleetEditShipUI::FreeCount(int shipId) const {
    HOTFIX(FreeCount, shipId);
    const auto stack = Source().GetShipSetInfo(shipId);
    int free = stack ? stack->Count() : 0;
    for (const FleetShip& slot : _fleet->ShipList)
        if (slot.ShipID == shipId) free -= slot.ShipCount;
    // Does not fall below 0 when the slots hold more than the source: 50 owned and 60 slotted give
    // 0.
    return std::max(free, 0);
}

int FleetEditShipUI::Room() const {
    HOTFIX(Room);
    // INT_MAX lets the other bounds decide where callers take the minimum. With a limit of 100 and
    // 70 ships in the fleet, 30 may still join.
    return _limitShipSize == FleetSystem::NoShipLimit ? INT_MAX : std::max(_limitShipSize - _fleet->GetShipCount(), 0);
}

bool FleetEditShipUI::IsPassFilter(int shipId) const {
    HOTFIX(IsPassFilter, shipId);
    if (_filterTypeList.empty() || _filterTypeList.front() == 0) return true;
    const auto* const ship = TableManager::ShipSettings::Get(shipId);
    // A ship without settings has no type to compare, so it passes only when there is no filter.
    return ship && std::ranges::count(_filterTypeList, ship->Type) > 0;
}

void FleetEditShipUI::OnClickSort() {
    HOTFIX(OnClickSort);
    // The order labels have to stand in the order of SortType, since the choice comes back as a
    // number that OnSortResult casts.
    UIManager::Instance()->Show(
        UIName::SortFilterUI,
        std::make_shared<SortFilterUI::SortFilterInitData>(
            std::vector<std::string>{"{UI_Fleet_ByLevel}", "{UI_Fleet_ByCount}", "{UI_Fleet_ByType}"}, int(_sortType),
            SortFilterUI::SortCallback(this, &FleetEditShipUI::OnSortResult),
            std::vector<std::string>{"{UI_Fleet_AllTypes}", "{ESubmarine}", "{EDestroyer}", "{EAircraftCarrier}",
                                     "{EBattleShip}"},
            _filterTypeList, SortFilterUI::FilterCallback(this, &FleetEditShipUI::OnFilterResult)));
}

void FleetEditShipUI::OnSortResult(int sortType) {
    HOTFIX(OnSortResult, sortType);
    _sortType = SortType(sortType);
    InitShipList();
}

void FleetEditShipUI::OnFilterResult(const std::vector<int>& types) {
    HOTFIX(OnFilterResult, types);
    _filterTypeList = types;
    InitShipList();
}

// The slots.

void FleetEditShipUI::OnFleetChanged() {
    HOTFIX(OnFleetChanged);
    _shipIcons.Refresh();
    RefreshIcon();
}

void FleetEditShipUI::RefreshIcon() {
    HOTFIX(RefreshIcon);
    // The ship icons go first, because each amount icon is then given the ship icon of its slot.
    for (int slot = 0; slot < int(FleetShipIcons.Size()); ++slot) SetShipIcon(slot);
    for (int slot = 0; slot < int(FleetShipSliderIcons.Size()); ++slot) SetShipAmountIcon(slot);
}

void FleetEditShipUI::SetShipIcon(int slot) {
    HOTFIX(SetShipIcon, slot);
    using Type = FleetShipIcon::Type;
    const auto& [shipId, count] = _fleet->ShipList.at(std::size_t(slot));
    // A ship that the source does not know is drawn as an empty slot, though the fleet may still
    // name it.
    const bool isOwned = Source().GetShipSetInfo(shipId) != nullptr;
    FleetShipIcon& icon = *FleetShipIcons[std::size_t(slot)];
    icon.Init(isOwned ? shipId : 0, count, _maxFleetSize, isOwned ? Type::Normal : Type::Empty);
    icon.OnClickEvent = icon.OnClickRemoveEvent = {this, [this, slot] { RemoveShipIcon(slot); }};
}

void FleetEditShipUI::SetShipAmountIcon(int slot) {
    HOTFIX(SetShipAmountIcon, slot);
    const auto& [shipId, count] = _fleet->ShipList.at(std::size_t(slot));
    FleetShipIconAmount& amount = *FleetShipSliderIcons[std::size_t(slot)];
    const bool isOwned = Source().GetShipSetInfo(shipId) != nullptr;
    amount.GetObject().SetActive(isOwned);
    if (!isOwned) return;
    amount.Init(count, _maxFleetSize, 1);
    // Both lists share the slot index, so a slider needs a ship icon at the same place.
    amount.SetShipIcon(FleetShipIcons[std::size_t(slot)]);
    // Of ships that the filter hides there can only be fewer.
    amount.UpdateSliderLimit(IsPassFilter(shipId) ? std::min(FreeCount(shipId), Room()) : 0);
    amount.OnValueChanged = {this, [this, slot](int difference) { OnChangeShipCount(slot, difference); }};
    amount.OnNumberEvent = {this, [this, slot] { OpenKeyboard(slot); }};
}

void FleetEditShipUI::AddShip(int shipId) {
    HOTFIX(AddShip, shipId);
    // The tightest bound wins. With 500 free, a limit of 300 and at most 200 in a slot, the first
    // click places 200 and the second 100 in the next empty slot; a third finds no room.
    const int count = std::min({FreeCount(shipId), Room(), _maxFleetSize});
    const int slot = _fleet->GetEmptyShipIndex();
    // A negative slot means that none is empty.
    if (count < 1 || slot < 0) return;
    _fleet->ShipList[std::size_t(slot)] = {shipId, count};
    OnFleetChanged();
}

void FleetEditShipUI::RemoveShipIcon(int slot) {
    HOTFIX(RemoveShipIcon, slot);
    _fleet->RemoveShip(slot, false);
    OnFleetChanged();
}

void FleetEditShipUI::OnClickClearShip() {
    HOTFIX(OnClickClearShip);
    _fleet->ShipList = {};
    OnFleetChanged();
}

void FleetEditShipUI::OnChangeShipCount(int slot, int difference) {
    HOTFIX(OnChangeShipCount, slot, difference);
    FleetShip& stack = _fleet->ShipList.at(std::size_t(slot));
    // No change means no redraw, which would set up the sliders again.
    if (difference == 0 || stack.ShipID == 0) return;
    // The slider reports by how much the count moved, so it is added to what the slot holds.
    stack.ShipCount += difference;
    OnFleetChanged();
}

void FleetEditShipUI::OpenKeyboard(int slot) {
    HOTFIX(OpenKeyboard, slot);
    // The number typed goes to the slider of the slot and is not written to the fleet here.
    FleetShipIconAmount* const amount = FleetShipSliderIcons[std::size_t(slot)];
    UIKeyboard->Init(std::to_string(_fleet->ShipList.at(std::size_t(slot)).ShipCount), 1,
                     std::min(amount->SliderLimit(), _maxFleetSize),
                     {amount, [amount](std::int64_t count) { amount->SetCount(int(count), true); }});
}
