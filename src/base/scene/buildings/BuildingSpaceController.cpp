/*
 * Keeps the spaces of the port in step with the info in BuildingSystem and drives what is drawn
 * over them. Infos arrive by event, on being enabled and from Initialize, and go to each space by
 * its id. Initialize sorts the list by area first, because the loading question looks only at the
 * first entry. OnFrame walks the same list in small portions, with its position kept in fields
 * between frames. Cutscene and window events meet in OnUIVisibleChange, which pauses or resumes
 * badges and plates, while news of unlocked buildings is worked out afresh from the infos and the
 * tutorial flags.
 */
#include "base/scene/buildings/BuildingSpaceController.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/camera/CameraMoveEvents.h"
#include "base/model/BuildingSystem.h"
#include "base/scene/buildings/BuildingIdToNewbieFlagConverter.h"
#include "base/scene/buildings/BuildingModelLoader.h"
#include "base/scene/buildings/BuildingNameView.h"
#include "base/scene/buildings/BuildingOperatingStateChecker.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/entry/MainSceneEntry.h"
#include "base/scene/entry/MainSceneUiController.h"
#include "base/screens/buildings/BuildingUnlockHintUI.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Collider.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/CutsceneEvents.h"
#include "events/catalogue/TutorialEvents.h"
#include "events/catalogue/WindowEvents.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tutorial/NewbieSystem.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(BuildingSpaceController);

namespace {

// Bounds the work of one frame: 10 spaces take three frames, with 4, 4 and 2 of them.
constexpr int SpacesCheckedPerFrame = 4;
// The camera goes here when the space it was sent to is not in the list or has no info.
constexpr int HeadquartersSpace = 1;
constexpr int LastStartingArea = 3;

/// A player knows these from the start.
bool IsStartingBuilding(int buildingId) {
    // One matching space is enough: a building offered in area 2 with Condition 0 and also in area
    // 5 counts as known. Ids without a row in the settings are passed over.
    return std::ranges::any_of(TableManager::AvailableBuildingSettings::GetAvailableSpaceIdList(buildingId),
                               [](int id) {
                                   const auto* const space = TableManager::BuildingCitySettings::Get(id);
                                   return space && space->Condition == 0 && space->AreaNumber <= LastStartingArea;
                               });
}

}  // namespace

int BuildingSpaceController::BuildingPositionInfo::SpaceId() const {
    return _building ? _building->SpaceId() : 0;
}

int BuildingSpaceController::BuildingPositionInfo::AreaNumber() const {
    return _building ? _building->AreaNumber() : 0;
}

// Listeners last until OnDisableFromBase drops them all, so each enabling registers them anew and
// must then catch up on what was missed.
void BuildingSpaceController::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener<::OnReceiveSpaceInfo>([this](const ::OnReceiveSpaceInfo& event) {
        OnReceiveSpaceInfo(event.SpaceInfos.get());
        CheckAndShowBuildingUnlock();
    });
    RegisterListener<OnSpaceInfoChanged>(&BuildingSpaceController::CheckAndShowBuildingUnlock);
    RegisterListener<OnNewbieTeachEnd>(&BuildingSpaceController::CheckAndShowBuildingUnlock);
    RegisterListener<OnNewbieChapterEnd>(&BuildingSpaceController::CheckAndShowBuildingUnlock);
    RegisterListener(&BuildingSpaceController::OnCutsceneShow);
    RegisterListener(&BuildingSpaceController::OnMoveCameraToBuildingSpace);
    RegisterListener<Utility::UI::OnUIVisibleChangeEvent>(&BuildingSpaceController::OnUIVisibleChange);
    // Spaces may have changed while a window had switched it off.
    const auto* const buildings = sceneEntry ? GetSubsystem<BuildingSystem>() : nullptr;
    if (buildings) OnReceiveSpaceInfo(&buildings->GetAllSpaceInfo());
}

// The start.

void BuildingSpaceController::Initialize() {
    HOTFIX(Initialize);
    // Sorting comes first, so that everything below already visits the spaces in their final
    // order.
    SortByArea();
    ForEachSpace([](BuildingSpace& space) { space.Clear(false); });
    if (const auto* const buildings = GetSubsystem<BuildingSystem>()) OnReceiveSpaceInfo(&buildings->GetAllSpaceInfo());
    // A controller that was kept has not heard the end of what it was last paused for.
    _isCutsceneShown = false;
    ResumeBuildingOperatingEffect();
    // Has to follow the resume, which calls ShowUi on the same controller.
    if (MainSceneUiController* const plates = UiController()) plates->FadeOutNameText(false);
}

// The pointers are gathered before the list is rewritten in place. Entries without a space drop
// out and the list shrinks: areas 3, none, 1 become 1, 3. The sort is stable, so spaces of one
// area keep their order among themselves.
void BuildingSpaceController::SortByArea() {
    HOTFIX(SortByArea);
    std::vector<BuildingSpace*> spaces;
    ForEachSpace([&spaces](BuildingSpace& space) { spaces.push_back(&space); });
    std::ranges::stable_sort(spaces, {}, &BuildingSpace::AreaNumber);
    buildingPositionInfos.Resize(spaces.size());
    for (std::size_t i = 0; i < spaces.size(); ++i) buildingPositionInfos[i]->_building = spaces[i];
}

bool BuildingSpaceController::IsAnySpaceLoadingBuilding() const {
    HOTFIX(IsAnySpaceLoadingBuilding);
    const BuildingSpace* const first =
        buildingPositionInfos.Empty() ? nullptr : buildingPositionInfos[0]->BuildingPosition();
    return first && first->buildingModelLoader->IsLoading();
}

int BuildingSpaceController::BuildingLoadedCount() const {
    HOTFIX(BuildingLoadedCount);
    int count = 0;
    // Adds one for each loader that is not loading at this moment, whether or not its space has a
    // model.
    ForEachSpace([&count](const BuildingSpace& space) { count += !space.buildingModelLoader->IsLoading(); });
    return count;
}

void BuildingSpaceController::SetBuildingModelLoadDelay(bool delay) {
    HOTFIX(SetBuildingModelLoadDelay, delay);
    ForEachSpace([delay](BuildingSpace& space) { space.buildingModelLoader->SetDelayToLoad(delay); });
}

// The map must not be null and must be complete, not just the changes: a space whose id is missing
// from it is cleared together with its info.
void BuildingSpaceController::OnReceiveSpaceInfo(const BuildingSpaceInfos* spaceInfos) {
    HOTFIX(OnReceiveSpaceInfo, spaceInfos);
    ForEachSpace([spaceInfos](BuildingSpace& space) {
        if (const auto found = spaceInfos->find(space.SpaceId()); found != spaceInfos->end())
            space.SetSpaceInfo(found->second, BuildingAction::None);
        else
            space.Clear(true);
    });
}

// Finding spaces.

BuildingSpace* BuildingSpaceController::GetBuildingSpace(int spaceId) const {
    HOTFIX(GetBuildingSpace, spaceId);
    // An entry without a space has the id 0, so asking for 0 can end at such an entry and still
    // gives null.
    for (const auto& position : buildingPositionInfos)
        if (position->SpaceId() == spaceId) return position->BuildingPosition();
    return nullptr;
}

std::map<int, BuildingSpace*> BuildingSpaceController::GetPositionsByAreaNumber(int areaNumber) const {
    HOTFIX(GetPositionsByAreaNumber, areaNumber);
    std::map<int, BuildingSpace*> spaces;
    ForEachSpace([&](BuildingSpace& space) {
        // If two spaces share an id, the one earlier in the list stays, as emplace does not
        // overwrite.
        if (space.AreaNumber() == areaNumber) spaces.emplace(space.SpaceId(), &space);
    });
    return spaces;
}

const BuildingFolkRouteBind* BuildingSpaceController::GetFolkRouteBind(int buildingId) const {
    HOTFIX(GetFolkRouteBind, buildingId);
    return _folkRouteInfo.Get() ? _folkRouteInfo.Get()->GetFolkRouteBind(buildingId) : nullptr;
}

MainSceneUiController* BuildingSpaceController::UiController() const {
    HOTFIX(UiController);
    return Get<MainSceneUiController>();
}

void BuildingSpaceController::EndFocus() {
    HOTFIX(EndFocus);
    ForEachSpace([](BuildingSpace& space) { space.EndFocus(); });
}

void BuildingSpaceController::OnMoveCameraToBuildingSpace(const MoveCameraToBuildingSpaceEvent& event) {
    HOTFIX(OnMoveCameraToBuildingSpace, event);
    BuildingSpace* space = GetBuildingSpace(event.SpaceId);
    if (!space) {
        Debug::LogWarningFormat("can't find, space: {0}", event.SpaceId);
        space = GetBuildingSpace(HeadquartersSpace);
    } else if (!space->SpaceInfo()) {
        Debug::LogWarningFormat("spaceInfo is null, space: {0}", event.SpaceId);
        space = GetBuildingSpace(HeadquartersSpace);
    }
    if (!space) return;
    // Asked again because the fallback space may itself have no info; then the camera just moves
    // there.
    if (event.IsFocus && space->SpaceInfo()) {
        space->OnBuildingTap(event.IsSmoothly, event.ShowUiType);
        // A locked space only explains itself when tapped and does not take the focus, so the
        // camera still has to be moved below.
        if (!space->SpaceInfo()->IsLocked()) return;
        Debug::LogWarningFormat("spaceInfo is lock, space: {0}", event.SpaceId);
    }
    SendEvent(
        MoveMainSceneCameraToEvent::Allocate(space->touchRange->GetTransform().Position(), event.IsSmoothly, false));
}

// Badges and name plates.

void BuildingSpaceController::OnFrame() {
    HOTFIX(OnFrame);
    // Time also runs during a pass. If a pass takes longer than the interval, the next one begins
    // in the frame after it ends.
    _checkBuildingStateInterval += GetRuntime().Time().delta;
    if (!_isChecking) {
        if (_checkBuildingStateInterval <= checkBuildingStateInterval) return;
        _checkBuildingStateInterval = 0;
        _checkingIndex = 0;
    }
    const std::size_t end = std::min(_checkingIndex + SpacesCheckedPerFrame, buildingPositionInfos.Size());
    for (; _checkingIndex < end; ++_checkingIndex) {
        BuildingSpace* const space = buildingPositionInfos[_checkingIndex]->BuildingPosition();
        if (!space) continue;
        if (auto* const badge = space->OperatingStateChecker()) badge->DoCheck();
        if (auto* const plate = space->NameView()) plate->DoCheck();
    }
    // Stays true while spaces are left, which lets the next frame go on from the index without
    // waiting for the interval. An empty list ends its pass at once.
    _isChecking = _checkingIndex < buildingPositionInfos.Size();
}

void BuildingSpaceController::PauseBuildingOperatingEffect() {
    HOTFIX(PauseBuildingOperatingEffect);
    ForEachSpace([](BuildingSpace& space) {
        if (auto* const badge = space.OperatingStateChecker()) badge->PauseCheck();
    });
    if (MainSceneUiController* const plates = UiController()) plates->HideUi();
}

void BuildingSpaceController::ResumeBuildingOperatingEffect() {
    HOTFIX(ResumeBuildingOperatingEffect);
    ForEachSpace([](BuildingSpace& space) {
        if (auto* const badge = space.OperatingStateChecker()) badge->ResumeCheck();
    });
    if (MainSceneUiController* const plates = UiController()) plates->ShowUi();
}

void BuildingSpaceController::OnCutsceneShow(const CutsceneShowEvent& event) {
    HOTFIX(OnCutsceneShow, event);
    // Must be set before OnUIVisibleChange, which reads it to decide between pausing and resuming.
    _isCutsceneShown = event.doClose;
    if (!_isCutsceneShown) CheckAndShowBuildingUnlock();
    OnUIVisibleChange();
}

void BuildingSpaceController::OnUIVisibleChange() {
    HOTFIX(OnUIVisibleChange);
    // Both reasons are looked at each time, so a cutscene that ends while a building window is
    // open leaves the effects paused.
    if (_isCutsceneShown || MainSceneUiController::IsBuildingWindowShown())
        PauseBuildingOperatingEffect();
    else
        ResumeBuildingOperatingEffect();
}

void BuildingSpaceController::CheckAndShowBuildingUnlock() {
    HOTFIX(CheckAndShowBuildingUnlock);
    UIManager* const windows = UIManager::Instance();
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    const auto* const tutorial = GetSubsystem<NewbieSystem>();
    // Giving up here loses nothing: the list of news is not stored, and the next event that leads
    // here builds it again.
    if (!windows || windows->IsShow(UIName::BuildingUnlockHintUI) || !buildings || !tutorial ||
        !tutorial->HasNewbieFlags())
        return;
    BuildingUnlockHintUI::BuildingIds news;
    for (const auto& [spaceId, space] : buildings->GetAllSpaceInfo()) {
        if (!space->AvailableBuildings || space->IsLocked()) continue;
        for (const auto* const available : *space->AvailableBuildings) {
            // Without a flag nothing would remember that the player was told.
            const auto flag = BuildingIdToNewbieFlagConverter::Convert(available->BuildingValue);
            // The flag is only read here. Until it is set elsewhere, the building counts as news
            // on every call.
            if (flag && !tutorial->GetNewbieFlagState(*flag) && !IsStartingBuilding(available->BuildingValue))
                news.insert(available->BuildingValue);
        }
    }
    if (!news.empty()) windows->ShowSeqence(UIName::BuildingUnlockHintUI, Engine::MakeData(std::move(news)));
}
