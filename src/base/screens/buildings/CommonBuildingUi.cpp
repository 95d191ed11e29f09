/*
 * Drives the window of one building space from two sources: the record of the space, kept in
 * _spaceInfo, and the builders' current work, read afresh from BuildingSystem. Opening data and
 * events put a record in place and then call Refresh, which picks a mode, lets ShowMode switch the
 * fixed parts on or off, and leaves the buttons that depend on time and resources to
 * RefreshPerFrame. That one runs again about twice a second for countdowns, prices and free
 * finishing. The queries about the building dereference _spaceInfo unchecked, so HasSubject has to
 * come before them; when it fails, Refresh closes the window.
 */
#include "base/screens/buildings/CommonBuildingUi.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "base/model/MainUIEvents.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/buildings/CurrentFocusSpace.h"
#include "base/screens/buildings/BuildingAbilityList.h"
#include "base/screens/buildings/BuildingRequirementList.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Slider.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/TutorialEvents.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "items/MaterialCheck.h"
#include "items/WorkingFormula.h"
#include "jobs/schedules/NormalScheduleInfo.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/numbers/AmountText.h"
#include "ui/time/TimeText.h"
#include "ui/windows/UIManager.h"

using TableManager::ManufactureSetting;
using Wire::PlayerCityWorkingType;

ENGINE_COMPONENT(CommonBuildingUi);

// The listeners are registered before the data is read, so their handlers must cope with a null
// _spaceInfo; they do so through their own checks and HasSubject. OnHide undoes both the
// registrations and the MainUIActiveEvent sent here.
void CommonBuildingUi::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    demolishPanel->SetActive(false);
    RegisterListener<OnReceiveSpaceInfo>([this] { OnSpacesLoaded(); });
    RegisterListener(&CommonBuildingUi::OnScheduleListChanged);
    RegisterListener(&CommonBuildingUi::OnSpaceEvent);
    RegisterListener<OnNewbieRevealBuildingEvent>([this] { ReturnCamera(); });
    SendEvent(MainUIActiveEvent::Allocate(false), true);

    auto data = std::dynamic_pointer_cast<CommonBuildingUiData>(InitData());
    if (!data) return Debug::LogError("CommonBuildingUI OnShow InitData should not be null !!!");
    RefreshByInitData(std::move(data));
}

void CommonBuildingUi::OnHide() {
    HOTFIX(OnHide);
    SendEvent(MainUIActiveEvent::Allocate(true), true);
    UnregisterAllEvent();
}

void CommonBuildingUi::OnEscape() {
    HOTFIX(OnEscape);
    Leave();
}

// The layout is brought up to date first, because the parent's height is read from it. The offset
// is added to that height: a parent 400 high with an offset of -50 gives a list 350 high.
void CommonBuildingUi::OnStart() {
    HOTFIX(OnStart);
    Engine::Service<Engine::Layout>().Update();
    Engine::RectTransform& list = *requirementList->GetTransform().AsRect();
    list.SetSize(Engine::Axis::Vertical, requirementParent->Size().y + list.OffsetMax().y);
}

std::shared_ptr<CurrentFocusSpace> CommonBuildingUi::CurrentBuildingSpace() const {
    HOTFIX(CurrentBuildingSpace);
    return _initData ? _initData->focusSpace : nullptr;
}

// Needs non-null data, which OnShow has checked. It also serves a window that is already open, so
// it replaces the record, both build targets and the ability list before anything is drawn.
void CommonBuildingUi::RefreshByInitData(std::shared_ptr<CommonBuildingUiData> data) {
    HOTFIX(RefreshByInitData, data);
    _initData = std::move(data);
    SetInitData(_initData);  // with which it comes back after another window
    BuildingSpace* const space = _initData->focusSpace ? _initData->focusSpace->buildingSpace.Get() : nullptr;
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    // Without a record it stops before drawing. _spaceInfo is then null, which HasSubject tests
    // first, so later events do not dereference it.
    _spaceInfo = space && buildings ? buildings->GetSpaceInfo(space->SpaceId()) : nullptr;
    if (!_spaceInfo) return Debug::LogError("CommonBuildingUI OnShow spaceinfo is null !!!");

    // Also for an occupied space, which a cancelled construction empties: what was meant for another must not stay.
    const int targetId = _initData->tobuildingId;
    _buildTargetSetting = TableManager::BuildingSettings::Get(targetId);
    // Level 1 is what a new building starts with. HasSubject demands this row for an empty space,
    // because RefreshAbility reads its level.
    _buildTargetLevelSetting = TableManager::BuildingLevelUpSettings::GetByBuildingIdAndLevel(targetId, 1);
    if (const auto* const available = _spaceInfo->GetAvailableBuildingSettingByBuildingId(targetId);
        available && IsEmpty())
        space->ShowPreviewBuilding(*available);
    abilityList->Clear();
    Refresh();
}

// Refresh, OnSpaceEvent and OnEscape all end here, and a second call does nothing because the
// window is no longer visible. The camera stays on the building while the focus window is showing
// and goes back otherwise.
void CommonBuildingUi::Leave() {
    HOTFIX(Leave);
    if (!IsVisible()) return;  // the end of a demolition is told twice
    Hide();
    if (!UIManager::Instance()->IsShow(UIName::BuildingFocusUI)) ReturnCamera();
}

// Also runs for a tutorial event and may come before there is data, so both the focus and its
// building space are tested.
void CommonBuildingUi::ReturnCamera() {
    HOTFIX(ReturnCamera);
    if (const auto focus = CurrentBuildingSpace(); focus && focus->buildingSpace)
        focus->buildingSpace->BackCameraToRecordY();
}

// What is the case.

bool CommonBuildingUi::HasSubject() const {
    HOTFIX(HasSubject);
    // The order matters: Subject reads through _spaceInfo, which must be tested before it. An
    // occupied space passes without a target level, while an empty one needs both the building
    // setting and its level 1 row.
    return _spaceInfo && GetSubsystem<BuildingSystem>() && Subject() && (!IsEmpty() || _buildTargetLevelSetting);
}

// Table id 0 marks a space without a building. One under construction has its id already, which is
// why PendingRequirement asks for the CONSTRUCT state separately.
bool CommonBuildingUi::IsEmpty() const {
    HOTFIX(IsEmpty);
    return Building().TableId == 0;
}

// The reference points into the current record. Handlers exchange _spaceInfo, so it must not be
// kept beyond the call that asked for it.
const BuildingInfo& CommonBuildingUi::Building() const {
    HOTFIX(Building);
    return *_spaceInfo->BuildingInfo;
}

const TableManager::BuildingSetting* CommonBuildingUi::Subject() const {
    HOTFIX(Subject);
    return IsEmpty() ? _buildTargetSetting : Building().BuildingSetting;
}

bool CommonBuildingUi::IsAtHighestLevel() const {
    HOTFIX(IsAtHighestLevel);
    // The tables may end a building's levels sooner.
    const int level = Building().AdditionalInfo;
    // Either the general limit or a missing next row ends the levels: if a building's last row is
    // 10, level 10 counts as highest even below the limit. Level 0 is left out of the second test,
    // so a building without a finished level is not taken for a complete one.
    return !IsEmpty() && (level >= HighestBuildingLevel || (level > 0 && !Building().NextBuildingLevelUpSetting));
}

// The builders have one working record for the whole port, so its space id decides whether the
// work is this window's. An empty space never counts.
bool CommonBuildingUi::IsWorkingHere() const {
    HOTFIX(IsWorkingHere);
    return !IsEmpty() && WorkingInfo().SpaceId == _spaceInfo->SpaceId;
}

// A building still under construction keeps the requirement of building it, taken from the
// building setting. After that the requirement comes from the next level's row: at level 3 it is
// that of level 4.
const ManufactureSetting* CommonBuildingUi::PendingRequirement() const {
    HOTFIX(PendingRequirement);
    if (IsEmpty() || Building().State == PlayerCityWorkingType::CONSTRUCT) return Subject()->RequirementSetting();
    const auto* const next = Building().NextBuildingLevelUpSetting;
    return next && !IsAtHighestLevel() ? next->RequirementSetting() : nullptr;
}

const BuildingWorkingInfo& CommonBuildingUi::WorkingInfo() {
    HOTFIX_STATIC(CommonBuildingUi, WorkingInfo);
    // A static object, because the function returns a reference that must stay valid when there is
    // no BuildingSystem.
    static const BuildingWorkingInfo none;
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    return buildings ? buildings->CurrentWorkingInfo() : none;
}

// Only the id is taken from the working record; the job itself is looked up in ScheduleSystem.
// Click handlers therefore act on what the schedule list holds at that moment.
std::shared_ptr<ScheduleInfoBind> CommonBuildingUi::RunningJob() {
    HOTFIX_STATIC(CommonBuildingUi, RunningJob);
    const auto& job = WorkingInfo().ScheduleInfo;
    const auto* const schedules = GetSubsystem<ScheduleSystem>();
    return job && schedules ? schedules->TryGetScheduleByUId(job->UId) : nullptr;
}

// Without a PlayerSystem it is 0, so work that still takes time is not offered as free.
int CommonBuildingUi::FreeTime() {
    HOTFIX_STATIC(CommonBuildingUi, FreeTime);
    const auto* const player = GetSubsystem<PlayerSystem>();
    return player ? player->FreeSpeedUpTime().Value() : 0;
}

// Answers for the conditions alone; materials are checked separately in RefreshOffer.
// CheckConditions also reports the failed condition, which is not needed here.
bool CommonBuildingUi::AreConditionsMet(const ManufactureSetting& requirement) {
    HOTFIX_STATIC(CommonBuildingUi, AreConditionsMet, requirement);
    const TableManager::ManufactureConditionSetting* failed = nullptr;
    return ConditionCheck::CheckConditions(requirement.GetConditionList(), failed);
}

// Worked out with the builders' bonus at the time of the call, so two calls for the same
// requirement may differ. OnRightNowClick compares again for that reason before it spends gold.
int CommonBuildingUi::GoldFor(const ManufactureSetting& requirement) {
    HOTFIX_STATIC(CommonBuildingUi, GoldFor, requirement);
    return WorkingFormula::FinishAtOnceGold(AttributeType::WorkBonusBuilding, requirement);
}

// What is shown.

void CommonBuildingUi::Refresh() {
    HOTFIX(Refresh);
    if (!HasSubject()) return Leave();
    titleText->SetStringKey(Subject()->Name);
    infoText->SetStringKey(Subject()->BuildingInfo);
    ImageLoader::LoadByIconResourceId(Subject()->IconResources, buildingImage);

    if (IsWorkingHere()) {
        RefreshJob();
    } else {
        // No work is running on this space, so a question about cancelling it would have lost its
        // object.
        WithdrawCancelQuestion();
        ShowMode(IsEmpty() ? Mode::Build : IsAtHighestLevel() ? Mode::HighestLevel : Mode::Upgrade);
    }
    // An open demolition panel is worked out anew by OnDemolishClick, since level and bonus may
    // have changed. If the demolish button has just been hidden, the panel closes with it.
    if (demolishPanel->IsActiveSelf())
        demolishButton->GetObject().IsActiveSelf() ? OnDemolishClick() : demolishPanel->SetActive(false);
    // Forced, so that the buttons left open by ShowMode are right at once and not only after the
    // next half second.
    RefreshPerFrame(true);
    RefreshAbility();
    RefreshRequirement();
}

// Sets what depends on the mode alone. Buttons that also depend on time, resources or alliance
// help are only switched off here when the mode rules them out; RefreshOffer and RefreshProgress
// switch them on.
void CommonBuildingUi::ShowMode(Mode mode) {
    HOTFIX(ShowMode, mode);
    const bool isOffer = mode == Mode::Build || mode == Mode::Upgrade;
    const bool isJob = mode == Mode::Working || mode == Mode::Demolishing;
    // Both must hold: the table allows removal from this space, and no work is going on at the
    // building.
    const bool isRemovable = _spaceInfo->SpaceSetting && _spaceInfo->SpaceSetting->Removable &&
                             Building().State == PlayerCityWorkingType::NONE;

    abilityListRoot->SetActive(mode != Mode::Demolishing);
    requirementParent->GetObject().SetActive(mode != Mode::Demolishing);
    demolishBg->SetActive(mode == Mode::Demolishing);
    progressBarRoot->SetActive(isJob);
    cancelButton->GetObject().SetActive(isJob);
    instantButton->GetObject().SetActive(isOffer);
    demolishButton->GetObject().SetActive(!isJob && mode != Mode::Build && isRemovable);
    levelMaxText->SetActive(mode == Mode::HighestLevel);
    if (isOffer) upgradeText->SetStringKey(mode == Mode::Build ? buildBtnStr.Get() : upgradeBtnStr.Get());

    // The timed refresh chooses among the others.
    if (!isOffer)
        for (Engine::Button* const button : {upgradeButton.Get(), freeFinishButton.Get()})
            button->GetObject().SetActive(false);
    if (!isJob)
        for (Engine::Button* const button : {speedUpButton.Get(), helpButton.Get(), freeButton.Get()})
            button->GetObject().SetActive(false);
}

// Expects work on this space, as IsWorkingHere has found. Construction and upgrading share one
// look, while demolition has its own background and names the base power of the present level, or
// 0 when the level has no row.
void CommonBuildingUi::RefreshJob() {
    HOTFIX(RefreshJob);
    const BuildingWorkingInfo& working = WorkingInfo();
    switch (working.Type) {
        case PlayerCityWorkingType::CONSTRUCT:
        case PlayerCityWorkingType::LEVEL_UP:
            ShowMode(Mode::Working);
            break;
        case PlayerCityWorkingType::REMOVE: {
            ShowMode(Mode::Demolishing);
            const auto* const level = Building().BuildingLevelUpSetting;
            demolishText->SetStringKey("{Building_DemolishInfo3}", {level ? level->BasePower : 0});
            break;
        }
        default:
            return Debug::LogError("should not happend here !!!");
    }
    if (working.ScheduleInfo) workingTitleText->SetStringKey(NormalScheduleInfo(working.ScheduleInfo, false).NameKey);
}

// Adds up frame times and works only once half a second is reached: with frames of 0.2 s it runs
// on the third, at 0.6, and counts from 0 again. A forced call also restarts the count.
void CommonBuildingUi::RefreshPerFrame(bool force) {
    HOTFIX(RefreshPerFrame, force);
    _updateDuration += GetObject().GetRuntime().Time().delta;
    if (_updateDuration < RefreshSeconds && !force) return;
    _updateDuration = 0;
    if (!IsVisible() || !HasSubject()) return;
    // Progress and offer exclude each other. At the highest level there is neither, as
    // PendingRequirement gives null.
    if (IsWorkingHere())
        RefreshProgress();
    else if (const ManufactureSetting* const requirement = PendingRequirement())
        RefreshOffer(*requirement);
}

void CommonBuildingUi::RefreshProgress() {
    HOTFIX(RefreshProgress);
    const auto& job = WorkingInfo().ScheduleInfo;
    if (!job) return;
    progress->SetValue(job->PassedTimeFinalPercantage());
    workingTimeText->SetSeconds(job->RemainingTime());
    // Exactly one of the three buttons is shown. Free finishing goes first: with 300 s of free
    // time, a permitted job with 250 s left shows it, whatever the help flag says. Otherwise that
    // flag chooses between help and speeding up.
    const bool isFree = job->CanUseVipFreeTime() && job->RemainingTime() < FreeTime();
    freeButton->GetObject().SetActive(isFree);
    helpButton->GetObject().SetActive(!isFree && job->GuildHelp);
    speedUpButton->GetObject().SetActive(!isFree && !job->GuildHelp);
}

// Time and price come from the same requirement with the same bonus, so what is shown fits
// together. It runs repeatedly because resources, bonus and free time can change while the window
// is open.
void CommonBuildingUi::RefreshOffer(const ManufactureSetting& requirement) {
    HOTFIX(RefreshOffer, requirement);
    const std::int64_t seconds =
        WorkingFormula::RemainingWorkTime(AttributeType::WorkBonusBuilding, requirement.RequirementTime);
    upgradTimeRequireText->SetSeconds(seconds);
    freeFinishTimeText->SetSeconds(seconds);
    instantGoldAmountText->SetAmount(GoldFor(requirement));

    EItemType lacking{};
    const bool areConditionsMet = AreConditionsMet(requirement);
    // Materials are looked at only when the conditions hold. The lacking item is reported by the
    // check but not used, as the requirement list does the showing.
    const bool isAllMet = areConditionsMet && MaterialCheck::CheckMaterials(requirement.GetMeterialList(), lacking);
    const bool isFree = isAllMet && seconds <= FreeTime();
    freeFinishButton->GetObject().SetActive(isFree);
    // Gold can replace missing materials but not unmet conditions. With conditions met and
    // materials short, the instant button works and the upgrade button is greyed. With everything
    // met, 240 s of work and 300 s of free time, the free button takes the upgrade button's place
    // and the instant button is greyed.
    instantButton->SetInteractable(areConditionsMet && !isFree);
    upgradeButton->GetObject().SetActive(!isFree);
    upgradeButton->SetInteractable(isAllMet);
}

// Relies on the HasSubject check in Refresh: an empty space reads both target settings without
// testing them. At the highest level null is passed in place of a next level.
void CommonBuildingUi::RefreshAbility() {
    HOTFIX(RefreshAbility);
    if (IsEmpty())
        abilityList->ShowAbilityList(_buildTargetSetting->BuildingID, _buildTargetLevelSetting->Level);
    else
        abilityList->ShowAbilityList(Building().TableId, Building().AdditionalInfo,
                                     IsAtHighestLevel() ? nullptr : Building().NextBuildingLevelUpSetting);
}

// Event handlers call this directly and not through Refresh, hence its own HasSubject check.
void CommonBuildingUi::RefreshRequirement() {
    HOTFIX(RefreshRequirement);
    if (!HasSubject()) return;
    if (IsAtHighestLevel())
        requirementList->Clear();
    else
        requirementList->Show(IsWorkingHere() ? nullptr : PendingRequirement());  // all of it has been paid
}

// Finds the question by the name under which OnCancelClick asked it.
void CommonBuildingUi::WithdrawCancelQuestion() {
    HOTFIX(WithdrawCancelQuestion);
    MessageBoxManager::Withdraw(CancelQuestion);
}

// What happens.

void CommonBuildingUi::OnSpacesLoaded() {
    HOTFIX(OnSpacesLoaded);
    // A load replaces the records of all spaces.
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    // The id is read from the old record to find its successor. Without this the window would go
    // on showing a record that no longer takes part in changes.
    if (_spaceInfo && buildings) _spaceInfo = buildings->GetSpaceInfo(_spaceInfo->SpaceId);
    Refresh();
}

void CommonBuildingUi::OnSpaceEvent(const OnSpaceInfoChanged& event) {
    // The new record goes in first, so that whoever listens to onBuildingCompleted finds the
    // window already up to date.
    HOTFIX(OnSpaceEvent, event);
    OnSpaceInfoChange(event.SpaceInfo);
    if (event.Action == BuildingAction::Constructed || event.Action == BuildingAction::Upgraded)
        onBuildingCompleted.Raise();
    else if (event.Action == BuildingAction::Destroyed)
        Leave();
}

void CommonBuildingUi::OnSpaceInfoChange(std::shared_ptr<BuildingSpaceInfo> spaceInfo) {
    HOTFIX(OnSpaceInfoChange, spaceInfo);
    // News of another space must not replace this window's record; it only redraws the requirement
    // list.
    if (!_spaceInfo || !spaceInfo || spaceInfo->SpaceId != _spaceInfo->SpaceId) return RefreshRequirement();
    _spaceInfo = std::move(spaceInfo);
    Refresh();
}

void CommonBuildingUi::OnScheduleListChanged(const ScheduleListChangeEvent& event) {
    HOTFIX(OnScheduleListChanged, event);
    // Events are weighed against the builders' job wherever it is. A change to that job redraws
    // the window, one to another job touches only the requirements, and without a builders' job
    // nothing is done.
    const auto& job = WorkingInfo().ScheduleInfo;
    if (!job) return;
    if (event.ScheduleId == job->UId)
        Refresh();
    else
        RefreshRequirement();
}
