/*
 * Drives the window around one selected ship id, _shipId. Tabs and level steps work out an id and
 * pass it to SwitchShip(int, bool), which stores it, finds out whether it is locked, raises the
 * texts, hands the ship's info to the child components and redraws the model. Listeners for
 * outside changes call it again with the same id. Fitting and removing parts go out as requests,
 * and the model is redrawn in OnRefreshEquip. OnShow opens the stage and registers the listeners,
 * and OnHide undoes both.
 */
#include "ships/screens/equipment/ShipyardEquipUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/template/Operations.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/PartEvents.h"
#include "events/catalogue/ShipEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "events/catalogue/TechEvents.h"
#include "resources/patch/PatchManager.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "ships/ShipSystem.h"
#include "ships/parts/PartInfoBind.h"
#include "ships/screens/details/ShipAttrView.h"
#include "ships/screens/details/ShipPreview.h"
#include "ships/screens/parts/PartInfoDetail.h"
#include "ships/screens/shipyard/ShipTypeToggle.h"
#include "ships/screens/shipyard/ShipyardTools.h"
#include "social/chat/ChatRelatedContent.h"
#include "social/chat/ChatSystem.h"
#include "social/screens/chat/ChatUI.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"
#include "ui/effects/TransitionController.h"
#include "ui/scroll/CollapseSection.h"
#include "ui/windows/UIManager.h"

using Localization::LocalizationManager;
using TableManager::ShipSettings;

ENGINE_COMPONENT(ShipyardEquipUI);
ENGINE_OPERATION(ShipyardEquipUI, SwitchShipType);
ENGINE_OPERATION(ShipyardEquipUI, SwitchLevel);
ENGINE_OPERATION(ShipyardEquipUI, GoToResearch);

void ShipyardEquipUI::OnCreated() {
    UIRootHandler::OnCreated();
    _titleText->SetStringKey("{UI_Shipyard_Equipment_45}");
}

void ShipyardEquipUI::DoInitialize() {
    // Later shows stop here once components were found, so the levels chosen in the meantime are
    // kept.
    if (!_shipInfoComponents.empty()) return;
    _shipInfoComponents = GetObject().GetAllInChildren<IShipInfoComponent>(Engine::Inactive::Include);
    using enum EShipType;
    for (const EShipType type : {EAircraftCarrier, EBattleShip, EDestroyer, ESubmarine}) UpdateSelectedShipLv(type);
}

void ShipyardEquipUI::UpdateSelectedShipLv(EShipType shipType) {
    if (const auto* const ship = ShipSettings::Get(ShipyardTools::GetMaxProducibleShipId(shipType, true)))
        _dicSelectedLevel[shipType] = ship->Level;
}

void ShipyardEquipUI::OnShow() {
    UIRootHandler::OnShow();
    // Registered on each show, since OnHide drops them all.
    RegisterListener(&ShipyardEquipUI::OnShipyardEquipEvent);
    RegisterListener(&ShipyardEquipUI::OnRefreshEquip);
    RegisterListener<OnSpaceInfoChanged>([this] {
        RefreshAllTabView();
        // A locked ship is evaluated again, as the change may bear on what it lacks.
        if (_isLocked) SwitchShip(_shipId, false);
    });
    // False, because the id stays the same and the call would otherwise be skipped.
    RegisterListener<NotifyTechRefresh>([this] { SwitchShip(_shipId, false); });
    // A new connection has brought the equipment, the parts and the research anew.
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>([this] { SwitchShip(_shipId, false); });
    // Opened before a ship is picked, because SwitchShip draws on the stage's preview.
    _stage.Open(*_shipPreviewTemplate.Get(), _shipPreviewLocation);
    DoInitialize();
    _transitionController->TurnPage(0);

    // Init data sends the window back to the start and is then used up, so that a later show
    // without new data returns to the last ship.
    if (InitData()) {
        _shipId = 0;
        SetInitData(nullptr);
    }
    if (_shipId != 0) {
        SwitchShip(_shipId, false);
    } else {
        _allToggles[0]->Select();
        // Does nothing if selecting the toggle has already led to the same id.
        SwitchShip(EShipType::EBattleShip);
    }
    RefreshAllTabView();
}

void ShipyardEquipUI::OnHide() {
    UIRootHandler::OnHide();
    _stage.Close();
    UnregisterAllEvent();
}

void ShipyardEquipUI::OnEscape() {
    if (_itemInfoPopUp->GetObject().IsActive()) return _itemInfoPopUp->GetObject().SetActive(false);
    const auto lists = GetObject().GetAllInChildren<CollapseSection>();
    const auto open = std::ranges::find_if(lists, &CollapseSection::IsExpended);
    if (open != lists.end()) return (*open)->Collapse();
    UIRootHandler::OnEscape();
}

void ShipyardEquipUI::SwitchShipType(int shipType) {
    // Type 3 with level 5 remembered gives 305. A type without an entry counts as level 0.
    SwitchShip(shipType * 100 + _dicSelectedLevel[EShipType(shipType)], true);
}

void ShipyardEquipUI::SwitchLevel(int step) {
    // From 305 a step of 1 asks for 306; an id without a row is turned away in SwitchShip, which
    // ends the range.
    SwitchShip(_shipId + step, true);
}

void ShipyardEquipUI::SwitchShip(int shipId, bool skipIfSame) {
    const auto* const ship = ShipSettings::Get(shipId);
    if (!ship || (skipIfSame && shipId == _shipId)) return;
    _shipId = shipId;
    const auto type = EShipType(ship->Type);
    _dicSelectedLevel[type] = ship->Level;
    _onLevelChanged.Raise(std::to_string(ship->Level));

    // Ids of one type differ only by level, so comparing them compares levels: with 304 as the
    // highest, 305 is locked.
    _isLocked = ShipyardTools::GetMaxProducibleShipId(type, false) < shipId;
    if (_isLocked) _transitionController->TurnPage(0);
    _onProducibleState.Raise(_isLocked ? "Lock" : "Producible");
    const int unmet = ship->GetProduceCondition();
    _lockReason.Raise(ShipyardTools::RequirementText(unmet));
    _lacksResearch.Raise(ShipyardTools::IsResearch(unmet));
    for (IShipInfoComponent* const component : _shipInfoComponents) component->SetShipInfo(GetShipInfo(shipId));
    // A locked ship is drawn with an empty list of parts.
    if (_isLocked)
        _stage.Preview()->RefreshShipByPart(shipId, {}, 0);
    else
        _stage.Preview()->RefreshShip(shipId, 0);
}

std::shared_ptr<ShipSetInfo> ShipyardEquipUI::GetShipInfo(int shipId) {
    const auto* const ships = GetSubsystem<ShipSystem>();
    const auto idle = ships ? ships->ShipSet().GetShipSetInfo(shipId) : nullptr;
    // The result is never null, even while there is no ship subsystem.
    return idle ? idle : std::make_shared<ShipSetInfo>(shipId, 0);
}

void ShipyardEquipUI::RefreshAllTabView() {
    for (const auto& tab : _allToggles) tab->RefreshView();
}

void ShipyardEquipUI::OnShipyardEquipEvent(const ShipyardEquipEvent& event) {
    auto* const ships = GetSubsystem<ShipSystem>();
    const auto* const part = event.PartInfo ? event.PartInfo->GetItemSetting() : nullptr;
    if (!part || !ships) return;
    switch (event.BehaviourType) {
        case ShipyardEquipBehaviourType::View:
            return _itemInfoPopUp->Show(event.PartInfo);
        case ShipyardEquipBehaviourType::Equip:
            // Slots count from 0 and part types from 1: type 1 goes to slot 0. OnRefreshEquip adds
            // the 1 back.
            return ships->RequestEquipmentEquip(EShipType(part->Ship), part->Type - 1, part->PartID);
        case ShipyardEquipBehaviourType::Unequip:
            return ships->RequestUnEquipment(part->PartID);
    }
}

void ShipyardEquipUI::OnRefreshEquip(const RefreshEquipPartEvent& event) {
    _stage.Preview()->RefreshShip(_shipId, event.EquipInfo.SlotId + 1);
    _shipAttrView->Refresh(true);
}

void ShipyardEquipUI::GoToResearch() {
    ShipyardTools::GotoResearch(_shipId);
}

void ShipyardEquipUI::OnClickBack() {
    Utility::Resource::PatchManager::Instance()->PatchHide(UIName::ShipyardEquipUI);
}

void ShipyardEquipUI::OnClickDetail() {
    // Taking the page from 1 turns 0 into 1 and 1 into 0.
    _transitionController->TurnPage(1 - _transitionController->Page());
}

void ShipyardEquipUI::OnClickShare() {
    auto* const chat = GetSubsystem<ChatSystem>();
    const auto* const ship = ShipSettings::Get(_shipId);
    if (!chat || !ship) return;
    const auto textOf = [](const std::string& key) { return LocalizationManager::GetTextValue(key); };
    // A channel other than the world one opens as guild chat.
    const bool isWorld = chat->CurChannelType() == ChatSystem::ChannelType::World;
    const auto data = std::make_shared<ChatUI::ChatUIInitData>(
        isWorld ? ChatUI::ChatType::World : ChatUI::ChatType::Guild, chat->ChatModelInst());
    data->RelatedContent = std::make_shared<ChatRelatedContent>(textOf);
    data->RelatedContent->SetShipContent(
        Core::Format("{0} {1}", textOf(ship->Name), textOf(Core::EnumText(EShipType(ship->Type)))), _shipId);
    UIManager::Instance()->Show(UIName::ChatUI, data);
}
