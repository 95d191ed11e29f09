/*
 * Shows what can be done at the focused space: the buttons and running jobs of its building, or
 * the buildings an empty space can take. OnShow finds the space through the data it was opened
 * with, and Refresh then redraws everything from _spaceInfo. The drawing steps share
 * _scheduleUiINfos: it is emptied first, filled while the buttons are set up, and read last for
 * the progress bars, so their order matters. Events about jobs, spaces and the gate lead back to
 * Refresh, while each frame only moves the bars. Presses go by slot number to the row that the
 * slot's button holds, and from there through _buttonIdToFunction.
 */
#include "base/screens/hud/BuildingFocusUi.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingInfo.h"
#include "base/model/BuildingSpaceInfo.h"
#include "base/model/BuildingSystem.h"
#include "base/model/MainUIEvents.h"
#include "base/scene/buildings/BuildingOperatingStateChecker.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/buildings/CurrentFocusSpace.h"
#include "base/screens/buildings/BuildingAbilityList.h"
#include "base/screens/hud/BuildingFocusButtons.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "jobs/lines/BaseScheduleInfo.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "protocol/messages/HomeBase.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tutorial/NewbieManager.h"
#include "ui/numbers/AmountText.h"
#include "ui/time/TimeText.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(BuildingFocusUi);

std::span<const BuildingFocusUi::ButtonJob> BuildingFocusUi::ButtonIdToScheduleIdList() {
    using enum BuildingButtonId;
    // Static, so the span that is returned stays valid after the call.
    static constexpr ButtonJob jobs[]{
        {Upgrade, EScheduleType::eCity_Building_Work}, {BuildTower, EScheduleType::ePowerTower_Building},
        {Research, EScheduleType::eResearch},          {BuildShips, EScheduleType::eProduce_Ship},
        {UpgradeShips, EScheduleType::eUpgrade_Ship},  {RepairShips, EScheduleType::eFix_Ship},
        {HideFleet, EScheduleType::eHide_Army},        {RepairGate, EScheduleType::eGateHp},
        {Ammunition, EScheduleType::eGateAmmo}};
    return jobs;
}

BuildingFocusUi::BuildingFocusUi() {
    exclusive = true;
    backtrack = true;
}

// Keeps its value after the ring was closed, because closing drops only _uiInitData and not
// _spaceInfo.
int BuildingFocusUi::SpaceId() const {
    HOTFIX(SpaceId);
    return _spaceInfo ? _spaceInfo->SpaceId : 0;
}

void BuildingFocusUi::OnCreated() {
    HOTFIX(OnCreated);
    // Fills the table of handlers once. No space is known yet at this point, so the handlers look
    // it up when they are pressed.
    RegisterFunctions();
    UIRootHandler::OnCreated();
}

// Without the base's step: the ring asks the tutorial by itself, for each building of the space.
void BuildingFocusUi::OnShow() {
    HOTFIX(OnShow);
    RegisterListener(&BuildingFocusUi::OnScheduleListChange);
    RegisterListener(&BuildingFocusUi::OnSpaceInfoChange);
    RegisterListener<ScheduleListInitializeEvent>(&BuildingFocusUi::Refresh);
    RegisterListener<OnReceiveSpaceInfo>(&BuildingFocusUi::Refresh);
    RegisterListener<NotifyGateRefresh>(&BuildingFocusUi::Refresh);
    // Data of another type gives null here, just like no data. FocusedSpace() is then null too, so
    // no space is found and the window destroys itself below.
    _uiInitData = std::dynamic_pointer_cast<FocusUiShowData>(InitData());
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    _spaceInfo = buildings && FocusedSpace() ? buildings->GetSpaceInfo(FocusedSpace()->SpaceId()) : nullptr;
    if (!_spaceInfo) {
        DestroyUI();
        // The second text covers missing data and data of the wrong type; the first means that the
        // data came but its space could not be found.
        Debug::LogError(_uiInitData ? "BuildingFocusUi OnShow spaceInfo is null"
                                    : "BuildingFocusUi OnShow uiInitData is null");
        return;
    }
    // The Troops button switches this list on, so it has to be off again for each new showing.
    focusTroopListGo->SetActive(false);
    abilityList->Clear();
    Refresh();
    SendEvent(MainUIActiveEvent::Allocate(false), true);
    CheckLessons();
}

void BuildingFocusUi::OnHide() {
    HOTFIX(OnHide);
    // Mirrors OnShow, which sends its false only once a space was found. A showing that failed
    // before that point must not send true.
    if (_spaceInfo) SendEvent(MainUIActiveEvent::Allocate(true), true);
    UnregisterAllEvent();
}

void BuildingFocusUi::OnEscape() {
    HOTFIX(OnEscape);
    if (IsVisible()) OnCloseUiClick();
}

void BuildingFocusUi::OnCloseUiClick() {
    HOTFIX(OnCloseUiClick);
    UIManager::Instance()->Hide(UIName::BuildingFocusUI);
    // FocusedSpace() reads _uiInitData, so the camera has to go back before the data is dropped on
    // the next line.
    if (BuildingSpace* const space = FocusedSpace()) space->BackCameraToRecordY();
    _uiInitData = nullptr;
}

void BuildingFocusUi::OnUpgradeClick() {
    HOTFIX(OnUpgradeClick);
    // 0 stands in the place of a building's id: the screen is opened for the space itself and not
    // for one of the offers.
    ShowBuildingScreen(0);
}

void BuildingFocusUi::OnBuildingOptionClick(int index) {
    HOTFIX(OnBuildingOptionClick, index);
    // The cast turns a negative index into a huge number, so this one comparison rejects both
    // ends: -1 fails just as an index past the last slot does.
    if (std::size_t(index) >= optionBtns.Size()) return;
    if (const auto* const building = optionBtns[std::size_t(index)]->BuildingSetting())
        ShowBuildingScreen(building->BuildingID);
}

void BuildingFocusUi::OnBuildingFunctionClick(int index) {
    HOTFIX(OnBuildingFunctionClick, index);
    if (std::size_t(index) >= leftFunctionBtns.Size()) return;
    // The index is a slot, not a place in _leftButtonSettings, as ShowFunctions leaves the first
    // slots free. Asking the button for its row avoids that conversion. A row whose id has no
    // handler does nothing.
    const auto* const row = leftFunctionBtns[std::size_t(index)]->ButtonSetting();
    if (!row) return;
    const auto function = _buttonIdToFunction.find(BuildingButtonId(row->BuildingButtonID));
    if (function != _buttonIdToFunction.end()) function->second();
}

void BuildingFocusUi::Refresh() {
    HOTFIX(Refresh);
    // A new connection has replaced all spaces.
    if (const auto* const buildings = GetSubsystem<BuildingSystem>())
        if (const auto space = buildings->GetSpaceInfo(SpaceId())) _spaceInfo = space;
    if (const auto* const space = _spaceInfo->SpaceSetting) {
        spaceIdText->SetAmount(space->SpaceID);
        areaIdText->SetAmount(space->AreaNumber);
    }
    // ShowBuilding and ShowFunctions only append to this list. Without the clearing, each refresh
    // would add the same jobs again; for an empty space it stays empty and all bars are hidden.
    _scheduleUiINfos.clear();
    const auto* const building = _spaceInfo->BuildingInfo->BuildingSetting;
    buildingInfoRoot->SetActive(building != nullptr);
    buildingOptionRoot->SetActive(!building);
    if (building)
        ShowBuilding(*building);
    else
        ShowEmptySpace();
    ShowProgressBars();
    RefreshAbility();
}

void BuildingFocusUi::ShowBuilding(const TableManager::BuildingSetting& building) {
    HOTFIX(ShowBuilding, building);
    titleText->SetStringKey(building.Name);
    buildingInfoText->SetStringKey(building.BuildingInfo);

    const TableManager::BuildingButtonSetting* upgrade = nullptr;
    // The upgrade has a button of its own, so its row is taken out here. The others keep the order
    // of the table.
    _leftButtonSettings.clear();
    for (const auto* const row : building.GetButtonSettingList()) {
        if (BuildingButtonId(row->BuildingButtonID) == BuildingButtonId::Upgrade)
            upgrade = row;
        else
            _leftButtonSettings.push_back(row);
    }
    upgradeBtn->GetObject().SetActive(upgrade != nullptr);
    if (upgrade) {
        upgradeBtn->SetBuildingButtonSetting(0, *upgrade);
        // Added before the jobs of the left buttons, so a running upgrade takes the first bar.
        if (upgradeBtn->ScheduleInfo()) _scheduleUiINfos.push_back(upgradeBtn->ScheduleInfo());
    }

    const BuildingInfo& info = *_spaceInfo->BuildingInfo;
    const bool isUnfinished = info.State == Wire::PlayerCityWorkingType::CONSTRUCT;
    stateText->GetObject().SetActive(isUnfinished);
    levelText->GetObject().SetActive(!isUnfinished);
    if (isUnfinished) {
        stateText->SetStringKey(constructingStr.Get());
        // Until the building stands, none of its functions are offered. The upgrade button was set
        // up above and keeps its bar.
        _leftButtonSettings.clear();
    } else {
        // Pads to two digits: level 7 shows as 07, level 12 as 12.
        levelText->SetText(Core::Format("{0:00}", info.AdditionalInfo));
    }
    ShowFunctions();
}

void BuildingFocusUi::ShowFunctions() {
    HOTFIX(ShowFunctions);
    const std::size_t slots = leftFunctionBtns.Size();
    // Rows are packed against the last slot. With 6 slots and 4 rows, first is 2: slots 0 and 1
    // are hidden and slot 2 takes row 0. With 8 rows, first is 0 and the last two rows are not
    // shown; the min keeps the unsigned subtraction from wrapping.
    const std::size_t first = slots - std::min(slots, _leftButtonSettings.size());
    for (std::size_t slot = 0; slot < slots; ++slot) {
        BuildingFocusFunctionBtn& button = *leftFunctionBtns[slot];
        button.GetObject().SetActive(slot >= first);
        if (slot < first) continue;
        button.SetBuildingButtonSetting(int(slot), *_leftButtonSettings[slot - first]);
        if (button.ScheduleInfo()) _scheduleUiINfos.push_back(button.ScheduleInfo());
    }
}

void BuildingFocusUi::ShowEmptySpace() {
    HOTFIX(ShowEmptySpace);
    levelText->GetObject().SetActive(false);
    stateText->GetObject().SetActive(false);
    titleText->SetStringKey(spaceTitleStr.Get());
    const auto offers = TableManager::AvailableBuildingSettings::GetAvailableBuildings(SpaceId());
    for (std::size_t slot = 0; slot < optionBtns.Size(); ++slot) {
        // Null when there are no offers, when they run out before the slots do, or when an offer
        // has no building. In the last case its slot stays hidden and later offers do not move up.
        const auto* const building = offers && slot < offers->size() ? (*offers)[slot]->BuildingSetting() : nullptr;
        optionBtns[slot]->GetObject().SetActive(building != nullptr);
        if (building) optionBtns[slot]->SetBuildingSetting(*building);
    }
}

void BuildingFocusUi::ShowProgressBars() {
    HOTFIX(ShowProgressBars);
    for (std::size_t index = 0; index < progressBars.Size(); ++index) {
        const ProgressBarView& bar = progressBars[index].Get();
        bar.root->SetActive(index < _scheduleUiINfos.size());
        // Jobs beyond the number of bars are left out. Title and colour are set only here, as they
        // stay the same between refreshes; value and time follow in RefreshProgressBar.
        if (index >= _scheduleUiINfos.size()) continue;
        const BaseScheduleInfo& job = *_scheduleUiINfos[index];
        bar.titleText->SetStringKey(job.NameKey);
        if (const auto& colors = progressBarColorConfig.Get())
            bar.sliderFillBar->SetColor(colors->GetColor(job.GetBarColorIndex()));
    }
    RefreshProgressBar();
}

void BuildingFocusUi::RefreshProgressBar() {
    HOTFIX(RefreshProgressBar);
    // Runs each frame, also when no job is listed. The smaller of the two sizes keeps both lists
    // in range.
    for (std::size_t index = 0; index < std::min(progressBars.Size(), _scheduleUiINfos.size()); ++index) {
        progressBars[index]->slider->SetValue(_scheduleUiINfos[index]->GetPercent());
        progressBars[index]->timeText->SetSeconds(_scheduleUiINfos[index]->GetRemainTime());
    }
}

void BuildingFocusUi::RefreshAbility() {
    HOTFIX(RefreshAbility);
    const BuildingInfo& info = *_spaceInfo->BuildingInfo;
    const bool isShown = info.BuildingSetting && IsResourceBuilding(info.BuildingSetting->Type);
    abilityList->GetObject().SetActive(isShown);
    // Decided apart from isShown, so the note does not depend on the type of the building. Its
    // text differs when there is no further level to upgrade to.
    storeFullNote->GetObject().SetActive(BuildingOperatingStateChecker::IsStoreFull(info.TableId));
    storeFullNote->SetStringKey(info.NextBuildingLevelUpSetting ? "{UI_Focus_StoreFull}" : "{UI_Focus_StoreFullTop}");
    if (isShown) abilityList->ShowAbilityList(info.TableId, info.AdditionalInfo);
}

bool BuildingFocusUi::IsResourceBuilding(int type) {
    HOTFIX_STATIC(BuildingFocusUi, IsResourceBuilding, type);
    // Both ends of the range count: 14 and 18 are in, 13 and 19 are not.
    return type == 7 || (type >= 14 && type <= 18);
}

void BuildingFocusUi::CheckLessons() {
    HOTFIX(CheckLessons);
    if (!_spaceInfo->AvailableBuildings) return;
    // Offers are tried in their order, and the first one for which the tutorial answers true ends
    // the search, so one showing starts at most one lesson here.
    for (const auto* const offer : *_spaceInfo->AvailableBuildings)
        if (const auto* const building = offer->BuildingSetting())
            if (NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::GUI, int(uiName()), building->Type))
                return;
}

void BuildingFocusUi::OnScheduleListChange(const ScheduleListChangeEvent& event) {
    HOTFIX(OnScheduleListChange, event);
    // Jobs of a type that no button stands for cannot change the ring, so they cause no redraw.
    if (std::ranges::count(ButtonIdToScheduleIdList(), EScheduleType(event.ScheduleType), &ButtonJob::type) > 0)
        Refresh();
}

void BuildingFocusUi::OnSpaceInfoChange(const OnSpaceInfoChanged& event) {
    HOTFIX(OnSpaceInfoChange, event);
    if (!event.SpaceInfo || event.SpaceInfo->SpaceId != SpaceId()) return;
    // The event may bring a new object, so the pointer is replaced before drawing. Refresh still
    // prefers what BuildingSystem holds under this id.
    _spaceInfo = event.SpaceInfo;
    Refresh();
}

BuildingSpace* BuildingFocusUi::FocusedSpace() const {
    HOTFIX(FocusedSpace);
    return _uiInitData && _uiInitData->focusSpace ? _uiInitData->focusSpace->buildingSpace.Get() : nullptr;
}
