/*
 * Switches the equipment screen between ship types, and between the look of a ship and its parts.
 * A type toggle leads to SwitchShip, which tells other listeners and then has RefreshShip refill
 * the slots, the power and the picture. PartIn finds the part in a slot by the type in
 * _currentUnit, so that field has to be set before a refresh. A chosen slot opens the equipment
 * panel. A removal is only requested here: the slots change when RefreshEquipPartEvent arrives.
 */
#include "ships/screens/equipment/EquipmentUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/PartEvents.h"
#include "events/catalogue/ShipEvents.h"
#include "ships/ShipSystem.h"
#include "ships/parts/BasePartModel.h"
#include "ships/parts/MilitarySystem.h"
#include "ships/screens/details/ShipDetailContentFiller.h"
#include "ships/screens/equipment/EquipStatusCell.h"
#include "ships/screens/equipment/EquipmentEvents.h"
#include "ships/screens/equipment/EquipmentSlotButton.h"
#include "ships/screens/parts/PartSettingView.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(EquipmentUI);

void EquipmentUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener(&EquipmentUI::SwitchEquipmentPanel);
    RegisterListener<RefreshEquipPartEvent>([this] { RefreshEquipParts(); });
    // Only stores the level; the picture and the events sent from here follow with the next
    // SwitchShip.
    RegisterListener<EquipmentChangPageEvent>(
        [this](const EquipmentChangPageEvent& event) { _currentPage = event.PageNumber; });
    RegisterListener(&EquipmentUI::OnRemovePart);
    for (std::size_t i = 0; i < slots.Size(); ++i) {
        // The slot sends this index back in its events and PartIn turns it into a part type, so
        // the order of the list matters.
        slots[i]->SetSlotIndex(int(i));
        slots[i]->SetUnlockSlot(true);
    }
    RefreshShip();
}

// The tutorial has no lesson here.
void EquipmentUI::OnShow() {
    HOTFIX(OnShow);
    ShowPanel(EquipmentPanelType::ShipLook);
}

void EquipmentUI::OnBattleShipValueChange(bool isOn) {
    HOTFIX(OnBattleShipValueChange, isOn);
    // A report of being switched off is ignored, so only the toggle that goes on picks the type.
    if (isOn) SwitchShip(EShipType::EBattleShip);
}

void EquipmentUI::OnDestroyerValueChange(bool isOn) {
    HOTFIX(OnDestroyerValueChange, isOn);
    if (isOn) SwitchShip(EShipType::EDestroyer);
}

void EquipmentUI::OnAirCraftValueChange(bool isOn) {
    HOTFIX(OnAirCraftValueChange, isOn);
    if (isOn) SwitchShip(EShipType::EAircraftCarrier);
}

void EquipmentUI::OnSubmarineValueChange(bool isOn) {
    HOTFIX(OnSubmarineValueChange, isOn);
    if (isOn) SwitchShip(EShipType::ESubmarine);
}

void EquipmentUI::SwitchShip(EShipType type) {
    HOTFIX(SwitchShip, type);
    SendEvent(RefreshEquipPanelEvent::Allocate(type, _currentPage));
    _currentUnit = type;
    if (_currentPanelType == EquipmentPanelType::ShipLook) SendEvent(ShipLookRefreshEvent::Allocate(type));
    RefreshShip();
}

void EquipmentUI::OnClickDetailButton() {
    HOTFIX(OnClickDetailButton);
    const auto data = std::make_shared<DetailFormUiInitData>();
    data->contentFiller = std::make_shared<ShipDetailContentFiller>(_currentUnit, _currentPage);
    UIManager::Instance()->Show(UIName::AbilityFormUI, data);
}

void EquipmentUI::ShowPanel(EquipmentPanelType type) {
    HOTFIX(ShowPanel, type);
    _currentPanelType = type;
    const bool isLook = type == EquipmentPanelType::ShipLook;
    ShipLookPanel->SetActive(isLook);
    ShipsLookTextOn->SetActive(isLook);
    EquipmentPanel->SetActive(!isLook);
    EquipmentTextOn->SetActive(!isLook);
}

void EquipmentUI::SwitchEquipmentPanel(const SlotSelectedEvent& event) {
    HOTFIX(SwitchEquipmentPanel, event);
    ShowPanel(EquipmentPanelType::Equipment);
    // Looked up again by slot; the part id in the event is not used.
    const auto part = PartIn(event.SlotIndex);
    chosenPart->InitView(part ? part->GetItemSetting() : nullptr, part ? part->Quality() : 0, part ? part->Level() : 0);
    // With 300 fitted in total and a chosen part of 120 this passes 300 and -120.
    partPower->SetValue(float(FittedPower()), part ? -float(part->Power()) : 0);
}

void EquipmentUI::RefreshEquipParts() {
    HOTFIX(RefreshEquipParts);
    // Comes first because SwitchShip sends ShipLookRefreshEvent only while the look panel is the
    // current one.
    ShowPanel(EquipmentPanelType::ShipLook);
    SwitchShip(_currentUnit);
}

void EquipmentUI::RefreshShip() {
    HOTFIX(RefreshShip);
    for (std::size_t i = 0; i < slots.Size(); ++i)
        if (const auto part = PartIn(int(i)))
            slots[i]->InitView({part});
        else
            slots[i]->InitEmptyView();
    partPower->SetValue(float(FittedPower()), 0);
    // Ids are the type times 100 plus the level, and level 0 counts as 1: type 3 on page 0 gives
    // 301.
    const auto* const ship = TableManager::ShipSettings::Get(int(_currentUnit) * 100 + std::max(_currentPage, 1));
    _picture.Load(ship ? ship->IconPath() : "", *shipPicture);
}

int EquipmentUI::FittedPower() const {
    HOTFIX(FittedPower);
    int power = 0;
    for (std::size_t i = 0; i < slots.Size(); ++i)
        if (const auto part = PartIn(int(i))) power += part->Power();
    return power;
}

// Slot 0 holds part type 1, slot 1 holds type 2 and so on. The first part in use that fits both
// the slot and the current ship type is returned; a missing subsystem gives null too.
std::shared_ptr<PartInfoBind> EquipmentUI::PartIn(int slotIndex) const {
    const auto* const ships = GetSubsystem<ShipSystem>();
    const auto* const parts = GetSubsystem<MilitarySystem>();
    if (!ships || !parts) return nullptr;
    for (const auto& part : parts->Parts())
        if (part->ShipType == _currentUnit && int(part->Type) == slotIndex + 1 && ships->IsPartInUse(part->Id))
            return part;
    return nullptr;
}

void EquipmentUI::OnRemovePart(const RemovePartEvent& event) {
    HOTFIX(OnRemovePart, event);
    if (const auto part = PartIn(event.SlotIndex)) NeedSubsystem<ShipSystem>().RequestUnEquipment(part->Id);
}
