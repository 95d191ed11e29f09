/*
 * Sorts the player's parts for one ship type and part type into the equipped one and the rest, and
 * shows them in a main slot and a collapsible list. RefreshAll rebuilds both from the subsystems,
 * on SetShipInfo and on the events registered in OnEnabled. Taps change nothing here themselves:
 * they send a ShipyardEquipEvent, and the view follows when a refresh event comes back.
 */
#include "ships/screens/parts/PartSetSelector.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/PartEvents.h"
#include "events/catalogue/ShipEvents.h"
#include "ships/ShipSetInfo.h"
#include "ships/ShipSystem.h"
#include "ships/parts/MilitarySystem.h"
#include "ships/screens/parts/PartEquipSlot.h"
#include "tables/ships/PartSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/scroll/CollapseSection.h"

ENGINE_COMPONENT(PartSetSelector);

void PartSetSelector::OnCreated() {
    HOTFIX(OnCreated);
    _selectedSlot->OnClick = {this, &PartSetSelector::OnMainSlotClick};
    for (PartEquipSlot* const slot : _optionSlots) slot->OnClick = {this, &PartSetSelector::OnSubSlotClick};
}

// Paired with UnregisterAllEvent in OnDisableFromBase; without that, enabling again would add the
// listeners a second time.
void PartSetSelector::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener<NotifyPartRefresh>([this] { RefreshAll(); });
    RegisterListener<RequestProduceShipEvent>([this] { RefreshAll(); });
    RegisterListener<RefreshEquipPartEvent>([this] { RefreshAll(); });
    RegisterListener<RefreshAllEquip>([this] { RefreshAll(); });
}

void PartSetSelector::SetShipInfo(std::shared_ptr<ShipSetInfo> ship) {
    HOTFIX(SetShipInfo, ship);
    // A null ship keeps the last type, and the refresh still runs.
    if (ship) _lastShipType = ship->Type;
    RefreshAll();
}

void PartSetSelector::RefreshAll() {
    HOTFIX(RefreshAll);
    _selectedPart = nullptr;
    _partList.clear();
    const auto* const parts = GetSubsystem<MilitarySystem>();
    const auto* const ships = GetSubsystem<ShipSystem>();
    if (!parts || !ships) return;
    using TableManager::PartBaseSettings;
    for (const auto* const setting : PartBaseSettings::GetShipPartSettingsWithPartType(_lastShipType, _partType)) {
        Part part = parts->GetPart(setting->PartID);
        if (!part) continue;
        if (ships->IsPartInUse(part->Id))
            _selectedPart = std::move(part);
        else
            _partList.push_back(std::move(part));
    }
    // Sorting reads the Id through each pointer, so the null entry may go in only afterwards. With
    // part 7 equipped and 9 and 3 spare, the list becomes null, 3, 9.
    std::ranges::sort(_partList, {}, &PartInfoBind::Id);
    _selectedSlot->RefreshView(_selectedPart, _selectedPart != nullptr);
    if (_selectedPart) _partList.insert(_partList.begin(), nullptr);
    const bool isUnused = !_selectedPart && !_partList.empty();
    _isEquipUnused.Raise(isUnused);
    // Nothing is equipped here, so the list has no null head and its size is the number of parts.
    if (isUnused) _equipNum.Raise(std::to_string(_partList.size()));
    // A closed list is left alone, since OnExpand fills the slots before it opens.
    if (_collapseSecion->IsExpended()) ShowOptions();
}

// The first tap opens the list; a tap while it is open asks for the details of the equipped part.
void PartSetSelector::OnMainSlotClick(PartEquipSlot& slot) {
    HOTFIX(OnMainSlotClick, slot);
    Debug::Log(Core::Format("_collapseSecion.IsExpended :{0}", _collapseSecion->IsExpended()));
    if (!_collapseSecion->IsExpended()) return OnExpand();
    if (slot.HasData()) SendEvent(ShipyardEquipEvent::ViewPartInfo(slot.PartInfo()), true);
}

void PartSetSelector::OnExpand() {
    HOTFIX(OnExpand);
    // An equipped part without alternatives still opens the list, because the null head makes it
    // one entry long.
    if (_partList.empty()) return HintManager::PushHintMessage("{UI_Shipyard_NoPart_69}");
    ShowOptions();
    _collapseSecion->Expand();
}

void PartSetSelector::ShowOptions() {
    HOTFIX(ShowOptions);
    for (std::size_t i = 0; i < _optionSlots.Size(); ++i) {
        PartEquipSlot& slot = *_optionSlots[i];
        const bool isUsed = i < _partList.size();
        slot.GetObject().SetActive(isUsed);
        // Unused slots move out of the section's content and back under this component, so the
        // content holds just the option slots in use.
        slot.GetTransform().SetParent(isUsed ? &_collapseSecion->Content()->GetTransform() : &GetTransform());
        if (isUsed) slot.RefreshView(_partList[i], false);
    }
}

void PartSetSelector::OnSubSlotClick(PartEquipSlot& slot) {
    HOTFIX(OnSubSlotClick, slot);
    // A slot without data is the null head, so the part to take off comes from the main slot.
    SendEvent(slot.HasData() ? ShipyardEquipEvent::EquipPart(slot.PartInfo())
                             : ShipyardEquipEvent::UnequipPart(_selectedSlot->PartInfo()),
              true);
    _collapseSecion->Collapse();
}

void PartSetSelector::OnCollapse() {
    HOTFIX(OnCollapse);
    if (auto* const parts = GetSubsystem<MilitarySystem>()) parts->SetPartsRead(_lastShipType, _partType);
}
