/*
 * Runs one building space of the scene: the model on it, its name plate, its answer to taps and
 * the camera's focus. SetSpaceInfo takes new data and leads to a building, a demolition, a preview
 * or bare ground. The model comes back from the loader in OnBuildingModelLoaded, whose tag tells
 * whether it is a preview and which action asked for it. A tap explains a lock, opens a window of
 * its own, or moves the camera and opens the focus window. _isFocus links both paths, since new
 * data for an empty space in focus brings its preview back.
 */
#include "base/scene/buildings/BuildingSpace.h"

#include "app/CommonNames.h"
#include "base/camera/CameraMoveEvents.h"
#include "base/camera/MainSceneUtility.h"
#include "base/model/BuildingSpaceInfo.h"
#include "base/scene/ambience/folk/BuildingFolkRouteLoader.h"
#include "base/scene/buildings/BuildingModelLoader.h"
#include "base/scene/buildings/BuildingNameView.h"
#include "base/scene/buildings/BuildingOperatingStateChecker.h"
#include "base/scene/buildings/BuildingSpaceController.h"
#include "base/scene/buildings/BuildingStateController.h"
#include "base/scene/buildings/CurrentFocusSpace.h"
#include "base/scene/camera/MainSceneCameraController.h"
#include "base/scene/entry/MainSceneEntry.h"
#include "base/scene/entry/MainSceneUiController.h"
#include "battle/stage/StageUtility.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "defences/towers/PowerTowerEquipUiInitData.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Collider.h"
#include "events/catalogue/BuildingEvents.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "services/audio/SoundIds.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(BuildingSpace);

namespace {

// On this space a building without a model path is not logged as an error.
constexpr int SpaceThatNeedsNoModel = 3;
// This space keeps its ground mark while it is locked, where others hide theirs.
constexpr int SpaceMarkedWhileLocked = 26;
/// Added to a building's id for its walkers' route on a space where it can be removed.
constexpr int RemovableRouteOffset = 100000;

// An empty path stands for any gap on the way: no level row, no building row or no model row.
// Callers test for it before they ask the loader.
std::string PathOfModel(const TableManager::BuildingLevelUpSetting* level,
                        const TableManager::AvailableBuildingSetting* building) {
    const auto* const model = level && building ? level->GetBuildingResourcesSetting(building->BuildingModel) : nullptr;
    return model ? model->Path : std::string();
}

}  // namespace

BuildingSpace::BuildingSpace() {
    tapAudioId->ID = SoundIds::EVENTS::UI_BUILDING_ZOOMIN;
    exitAudioId->ID = SoundIds::EVENTS::UI_BUILDING_ZOOMOUT;
    tapAudioId->type = exitAudioId->type = Utility::Audio::AudioType::ClickSound;
}

void BuildingSpace::OnCreated() {
    HOTFIX(OnCreated);
    // The loader can answer inside the request itself, so the listener has to be in place before
    // the first one.
    if (buildingModelLoader) buildingModelLoader->onloaded.Add(this, &BuildingSpace::OnBuildingModelLoaded);
}

void BuildingSpace::OnStart() {
    HOTFIX(OnStart);
    // The event reaches every space that listens, and each picks out its own by the id.
    RegisterListener<OnSpaceInfoChanged>([this](const OnSpaceInfoChanged& event) {
        if (event.SpaceInfo && event.SpaceInfo->SpaceId == SpaceId()) SetSpaceInfo(event.SpaceInfo, event.Action);
    });
    RegisterListener<MoveCameraToBuildingSpaceEvent>([this](const MoveCameraToBuildingSpaceEvent& event) {
        // Only a move that focuses on this very space keeps the focus. A move to another space, or
        // one to this space without focus, ends it and takes the preview away.
        if (event.SpaceId == SpaceId() && event.IsFocus) return;
        _isFocus = false;
        HidePreviewBuilding();
    });
}

BuildingOperatingStateChecker* BuildingSpace::OperatingStateChecker() {
    HOTFIX(OperatingStateChecker);
    if (!_stateChecker) _stateChecker = Get<BuildingOperatingStateChecker>();
    return _stateChecker;
}

// What stands here.

void BuildingSpace::SetSpaceInfo(const Info& spaceInfo, BuildingAction action) {
    // The order of the tests matters: a missing or locked space is cleared before its building is
    // looked at, and a demolition is told apart only once the space is known to be empty. The data
    // must not be null even for the Clear action, because its id is read first.
    HOTFIX(SetSpaceInfo, spaceInfo, action);
    if (spaceInfo->SpaceId != SpaceId())
        return Debug::LogErrorFormat("space id not match !!!! {0}, {1}", SpaceId(), spaceInfo->SpaceId);
    // Clear forgets the data, and until new data comes a tap does nothing and IsEmpty answers
    // false.
    _spaceInfo = action == BuildingAction::Clear ? nullptr : spaceInfo;
    if (!_spaceInfo || _spaceInfo->IsLocked()) return Clear(false);
    if (!IsEmpty()) return ShowBuilding(action);
    // The data already says that the space is empty, while the loader still holds the old model,
    // which ShowDemolition uses.
    if (action == BuildingAction::Destroyed) return ShowDemolition();
    // An empty space in focus that offers exactly one building keeps its preview instead of going
    // back to bare ground.
    const AvailableBuilding* const previewed = _isFocus ? OnlyBuilding() : nullptr;
    if (!previewed) return Clear(false);
    ShowPreviewBuilding(*previewed);
    // A plate left from an earlier building would otherwise hang over the preview.
    ClearUi();
}

void BuildingSpace::ShowBuilding(BuildingAction action) {
    HOTFIX(ShowBuilding, action);
    if (const std::string path = GetBuildingTemplatePath(*_spaceInfo); !path.empty()) {
        // The action travels with the request, so that the callback can show a level-up when the
        // model is there.
        const auto tag = std::make_shared<LoadingTagObj>(LoadingTag::Normal, action);
        ShowFolkRoute();  // first, since a model that is held is announced at once and the folk then ask for it
        buildingModelLoader->SetBuildingSpaceInfo(path, tag, _areaNumber);
    } else if (SpaceId() != SpaceThatNeedsNoModel) {
        Debug::LogErrorFormat("template path is empty, spaceId: {0}, buildingId: {1}", SpaceId(),
                              _spaceInfo->BuildingInfo->TableId);
    }
    ShowNameView();
}

void BuildingSpace::ShowFolkRoute() {
    HOTFIX(ShowFolkRoute);
    if (!buildingSpaceController || !folkRouteLoader) return;
    const bool isRemovable =
        _spaceInfo->SpaceSetting && _spaceInfo->SpaceSetting->Removable && !_spaceInfo->IsPowerTowerSpace();
    // Building 10019 has the key 10019 on a fixed space and 110019 on a removable one, so the
    // walkers can take different routes.
    const int key = _spaceInfo->BuildingInfo->TableId + (isRemovable ? RemovableRouteOffset : 0);
    // Without a bind for the key, the route that was set before stays.
    if (const auto* const bind = buildingSpaceController->GetFolkRouteBind(key)) folkRouteLoader->SetRouteBind(bind);
}

void BuildingSpace::ShowNameView() {
    HOTFIX(ShowNameView);
    // The plate is made once and then refilled with new data until ClearUi gives it back.
    if (MainSceneUiController* const plates = UiController(); plates && !_nameView)
        _nameView = plates->CreateBuildingNameView(*namePos);
    if (_nameView) _nameView->SetBuildingSpace(_spaceInfo);
}

void BuildingSpace::ShowDemolition() {
    HOTFIX(ShowDemolition);
    ShowEmptyMarkMash();
    ClearUi();
    const Engine::SceneObject* const model = buildingModelLoader->LoadedObj();
    BuildingStateController* const states = model ? model->Get<BuildingStateController>() : nullptr;
    // A model that is still on its way must not arrive.
    if (!states || buildingModelLoader->IsLoading()) buildingModelLoader->Clear(false);
    if (!states) return;
    if (folkRouteLoader) folkRouteLoader->Clear();
    states->SetToDestroy();
    // The model is on its way out, so its states are forgotten here; the next model that arrives
    // brings its own.
    _buildingStateController = nullptr;
}

// The model is hidden rather than destroyed, so the same building can come back without loading.
// With clearInfo the data is dropped before the mark is chosen, so the mark is then always hidden.
void BuildingSpace::Clear(bool clearInfo) {
    HOTFIX(Clear, clearInfo);
    if (buildingModelLoader) buildingModelLoader->Clear(false);
    if (clearInfo) _spaceInfo = nullptr;
    if (!_spaceInfo || (_spaceInfo->IsLocked() && SpaceId() != SpaceMarkedWhileLocked))
        HideEmptyMarkMesh();
    else
        ShowEmptyMarkMash();
    ClearUi();
}

void BuildingSpace::ClearUi() {
    HOTFIX(ClearUi);
    // The member is emptied before the plate is handed back, so a second call cannot return the
    // same plate twice.
    BuildingNameView* const plate = std::exchange(_nameView, nullptr);
    if (MainSceneUiController* const plates = UiController(); plates && plate) plates->RecycelBuildingNameView(*plate);
}

void BuildingSpace::ShowEmptyMarkMash() {
    HOTFIX(ShowEmptyMarkMash);
    if (spaceBase) spaceBase->SetActive(true);
}

void BuildingSpace::HideEmptyMarkMesh() {
    HOTFIX(HideEmptyMarkMesh);
    if (spaceBase) spaceBase->SetActive(false);
}

// A tower has its model in its own row. An ordinary building takes the one of its level, except at
// level 0, where it is not built yet and borrows the look of the next level. The result is empty
// when a row is absent.
std::string BuildingSpace::GetBuildingTemplatePath(const BuildingSpaceInfo& spaceInfo) {
    HOTFIX_STATIC(BuildingSpace, GetBuildingTemplatePath, spaceInfo);
    const BuildingInfo& building = *spaceInfo.BuildingInfo;
    if (spaceInfo.IsPowerTowerSpace()) {
        const auto* const model =
            building.PowerTowerSetting ? building.PowerTowerSetting->BuildingResourceSetting() : nullptr;
        return model ? model->Path : std::string();
    }
    if (!building.BuildingSetting) return {};
    return PathOfModel(
        building.AdditionalInfo != 0 ? building.BuildingLevelUpSetting : building.NextBuildingLevelUpSetting,
        spaceInfo.GetAvailableBuildingSettingByBuildingId(building.TableId));
}

void BuildingSpace::OnBuildingModelLoaded(Engine::SceneObject* model, const Engine::DataPtr& tag) {
    HOTFIX(OnBuildingModelLoaded, model, tag);
    // Without a model the ground mark stays as it is.
    if (!model) return;
    _buildingStateController = model->Get<BuildingStateController>();
    HideEmptyMarkMesh();
    const auto* const request = Engine::DataAs<LoadingTagObj>(tag);
    if (!_buildingStateController || !request || !_spaceInfo) return;
    BuildingStateController& states = *_buildingStateController;
    // A preview has no work and no action to show, so it returns before the data of the space is
    // read.
    if (request->loadingTag == LoadingTag::Preview) return states.SetToPreview();

    model->SetActive(true);
    using enum Wire::PlayerCityWorkingType;
    // Work under way outranks the action of the request. A building under construction is shown so
    // whatever the action was, and the level-up appears only when no work is left and the action
    // was Constructed or Upgraded.
    const Wire::PlayerCityWorkingType work = _spaceInfo->BuildingInfo->State;
    if (work == CONSTRUCT)
        states.SetToBuilding();
    else if (work != NONE)
        states.SetToUpgrading();
    else if (request->action == BuildingAction::Constructed || request->action == BuildingAction::Upgraded)
        states.SetToLevelUp();
    else if (request->action == BuildingAction::Destroyed)
        Debug::LogError("should not be here !!!");
    else
        states.SetToIdle();
}

// Taps.

void BuildingSpace::OnBuildingTap() {
    HOTFIX(OnBuildingTap);
    OnBuildingTap(true, UIName::BuildingFocusUI);
}

// The steps go from refusal to focus. Without an active camera or data the tap is dropped in
// silence; after that the sound plays even for a locked space. Only a space that is unlocked and
// has no window of its own reaches the focus below.
void BuildingSpace::OnBuildingTap(bool isSmoothly, std::optional<UIName> showUIName) {
    HOTFIX(OnBuildingTap, isSmoothly, showUIName);
    MainSceneCameraController* const camera = CameraController();
    if (!camera || !camera->IsActiveAndEnabled() || !_spaceInfo) return;
    PlaySound(*tapAudioId);
    if (_spaceInfo->IsLocked()) return ExplainLock();
    if (OpenOwnWindow()) return;

    // EndFocus does nothing unless this is set, so it marks that there is a camera move and
    // perhaps a preview to undo.
    _isFocus = true;
    if (const AvailableBuilding* const building = OnlyBuilding()) ShowPreviewBuilding(*building);
    // The height must be recorded before the zoom, since the camera returns to it when the focus
    // ends. Recorded later, it could be the zoomed height.
    camera->RecordY();
    MoveCameraToAtZoomInY(isSmoothly);
    // Any other window, or none, leaves the space in focus without opening anything.
    if (showUIName == UIName::CommonBuildingUI || showUIName == UIName::BuildingFocusUI) OpenFocusWindow(*showUIName);
}

void BuildingSpace::ExplainLock() const {
    HOTFIX(ExplainLock);
    const TableManager::ConditionSetting* unmet = nullptr;
    const auto* const row = _spaceInfo->SpaceSetting;
    // When all conditions are met there is nothing to explain and unmet stays null, so the switch
    // below must not be reached.
    if (!row || ConditionCheck::CheckConditions(row->ConditionSettins(), unmet)) return;
    switch (EConditionType(unmet->Type)) {
        case EConditionType::eBuilding_Level:
            return MainSceneUtility::HintBuildingLevel(*unmet);
        case EConditionType::eFinish_Chapter:
            return HintManager::PushHintMessage(HintType::Newbie, "{MainUI_Unlock02}", {unmet->Value1});
        case EConditionType::eBegin_Newbie_Chapter:
            return HintManager::PushHintMessage(HintType::Newbie, "{MainUI_unlockbuilding3}", {unmet->Value1});
        case EConditionType::eGet_Reward:
            return HintManager::PushHintMessage("{MainUI_unlockbuilding4}");
        default:
            Debug::LogErrorFormat("not handle condition, id: {0}", unmet->ConditionID);
    }
}

// True means that the tap is used up: the camera stays where it is and the space does not get the
// focus.
bool BuildingSpace::OpenOwnWindow() const {
    HOTFIX(OpenOwnWindow);
    const int tableId = _spaceInfo->BuildingInfo->TableId;
    if (tableId == ConstantDefine::NavalPort)
        StageUtility::SelectLastestStage();
    else if (tableId == ConstantDefine::AdministrationId)
        UIManager::Instance()->Show(UIName::SignInUI, false);
    else if (_spaceInfo->IsPowerTowerSpace())
        UIManager::Instance()->Show(UIName::PowerTowerMainUI, std::make_shared<PowerTowerEquipUiInitData>(SpaceId()));
    else
        return false;
    return true;
}

// The focus window needs only the space. The common window also needs a building: the one that
// stands here, or on an empty space the single one on offer. With several on offer there is no
// telling which to show, so nothing opens.
void BuildingSpace::OpenFocusWindow(UIName window) {
    HOTFIX(OpenFocusWindow, window);
    const auto focus = std::make_shared<CurrentFocusSpace>(CurrentFocusSpace{this});
    Engine::DataPtr data;
    if (window == UIName::BuildingFocusUI)
        data = std::make_shared<FocusUiShowData>(focus);
    else if (!IsEmpty())
        data = std::make_shared<CommonBuildingUiData>(focus);
    else if (const AvailableBuilding* const building = OnlyBuilding())
        data = std::make_shared<CommonBuildingUiData>(focus, building->BuildingValue);
    else
        return Debug::LogWarning("i don't know show whitch buildingID ~!");
    UIManager::Instance()->Show(window, data);
    UIManager::Instance()->DestroyAllBacktrack(window);
}

void BuildingSpace::PlaySound(const Utility::Audio::AudioEventData& sound) const {
    HOTFIX(PlaySound, sound);
    // An id of 0 stands for no sound.
    if (buildingSpaceController && buildingSpaceController->audioPlayer && sound.AudioId() != 0)
        buildingSpaceController->audioPlayer->PlayAudioById(sound.AudioId());
}

// The camera and the preview.

void BuildingSpace::AimBuilding() {
    HOTFIX(AimBuilding);
    MainSceneUtility::MoveCameraToBuildingSpaceBySpaceId(SpaceId(), false, false, UIName::BuildingFocusUI);
}

void BuildingSpace::MoveCameraToAtZoomInY(bool isSmoothly) {
    HOTFIX(MoveCameraToAtZoomInY, isSmoothly);
    MainSceneCameraController* const camera = CameraController();
    if (!camera) return;
    if (isSmoothly)
        camera->MoveToTargetPositionAtZoomInYSmoothly(touchRange->GetTransform().Position());
    else
        camera->MoveToTargetPositionAtZoomInY(touchRange->GetTransform().Position());
}

void BuildingSpace::EndFocus() {
    HOTFIX(EndFocus);
    // The flag is cleared as it is read, so a second call neither moves the camera again nor
    // touches the preview.
    if (!std::exchange(_isFocus, false)) return;
    if (auto* const camera = CameraController()) camera->MoveToRecordY(touchRange->GetTransform().Position());
    HidePreviewBuilding();
}

// Unlike EndFocus, this does not ask whether the space has the focus. It moves the camera back
// smoothly and plays the exit sound.
void BuildingSpace::BackCameraToRecordY() {
    HOTFIX(BackCameraToRecordY);
    _isFocus = false;
    if (auto* const camera = CameraController()) camera->MoveToRecordYSmoothly(touchRange->GetTransform().Position());
    PlaySound(*exitAudioId);
    HidePreviewBuilding();
}

void BuildingSpace::ShowPreviewBuilding(const AvailableBuilding& building) {
    HOTFIX(ShowPreviewBuilding, building);
    // A preview must not replace a building that stands here, and a space without data gets none
    // either.
    if (!IsEmpty()) return;
    // The preview shows the building as it looks at level 1.
    const std::string path = PathOfModel(
        TableManager::BuildingLevelUpSettings::GetByBuildingIdAndLevel(building.BuildingValue, 1), &building);
    if (path.empty()) return Debug::LogErrorFormat("no model to preview, buildingId: {0}", building.BuildingValue);
    // This tag makes OnBuildingModelLoaded choose the preview pose and ignore the work on the
    // space.
    const auto tag = std::make_shared<LoadingTagObj>(LoadingTag::Preview, BuildingAction::None);
    buildingModelLoader->SetBuildingSpaceInfo(path, tag, _areaNumber);
}

void BuildingSpace::HidePreviewBuilding() {
    HOTFIX(HidePreviewBuilding);
    // This also covers a space without data, for which IsEmpty is false, so _spaceInfo can be read
    // below.
    if (!IsEmpty()) return;
    buildingModelLoader->Clear(false);
    if (!_spaceInfo->IsLocked()) ShowEmptyMarkMash();
}

// A space whose data is unknown does not count as empty; callers that need the difference have to
// test _spaceInfo themselves.
bool BuildingSpace::IsEmpty() const {
    HOTFIX(IsEmpty);
    return _spaceInfo && _spaceInfo->BuildingInfo->TableId <= 0;
}

// Gives the building on offer when there is no choice to make: exactly one entry, and that one a
// building. Two or more entries give null. The data must be set, which the callers check
// beforehand.
const BuildingSpace::AvailableBuilding* BuildingSpace::OnlyBuilding() const {
    HOTFIX(OnlyBuilding);
    const auto* const offered = _spaceInfo->AvailableBuildings;
    return offered && offered->size() == 1 && offered->front()->IsBuilding() ? offered->front() : nullptr;
}

// Null while the controller or its scene entry is not set; the callers then leave the camera
// alone.
MainSceneCameraController* BuildingSpace::CameraController() const {
    HOTFIX(CameraController);
    if (!buildingSpaceController || !buildingSpaceController->sceneEntry) return nullptr;
    return buildingSpaceController->sceneEntry->cameraController;
}

MainSceneUiController* BuildingSpace::UiController() const {
    HOTFIX(UiController);
    return buildingSpaceController ? buildingSpaceController->UiController() : nullptr;
}
