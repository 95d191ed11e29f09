/*
 * Owns the overlays of the world map: labels on the map, the panel for placing a building or the
 * capital, the one for aiming a weapon, and the panel of a march. Initialize loads the templates
 * and makes the two mode panels, and until then requests for them do nothing. Labels are lent from
 * queues and must be given back to be used again. A mode has no flag of its own; it lasts as long
 * as its panel is active. Events, taps and the back key end up in the same few methods that show,
 * move or hide these panels.
 */
#include "world/scene/placing/WorldMapUiController.h"

#include <algorithm>
#include <utility>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/MainUIEvents.h"
#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Canvas.h"
#include "events/catalogue/WarWeaponEvents.h"
#include "events/catalogue/WindowEvents.h"
#include "render/devtools/DemoSwitches.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/marches/March.h"
#include "world/marches/MarchEvents.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/screens/troops/TroopFocusUI.h"
#include "world/sync/WorldMapSystem.h"
#include "world/sync/WorldMapSystemEvents.h"
#include "world/weapons/WarWeaponClientInfo.h"

using Engine::Transform;

ENGINE_COMPONENT(WorldMapUiController);

namespace {

/// Null when the template is missing.
template <class Widget>
Widget* CopyOnto(const Engine::Canvas& sheet, const Utility::ObjectFieldSaveAsString<Widget>& original) {
    // GetData is asked only once the template is loaded. The copy becomes a child of the canvas
    // object, and callers must be ready for null.
    const auto widget = original.IsLoaded() ? original.GetData() : nullptr;
    return widget ? widget->GetObject().Clone(&sheet.GetObject()).template Get<Widget>() : nullptr;
}

// Takes the label that has been idle longest and makes a new one only if the queue has none. It
// may still carry the content of its last user, so whoever borrows it has to fill it anew.
template <class Label>
Label* LendLabel(std::deque<Engine::Ref<Label>>& idle, const Utility::ObjectFieldSaveAsString<Label>& original,
                 const Engine::Canvas& sheet, const Transform& place) {
    Label* label = nullptr;
    // The loop drops references that have become empty and stops at the first live label. The pop
    // runs after that one too, so a lent label is no longer in the queue.
    for (; !label && !idle.empty(); idle.pop_front()) label = idle.front();
    if (!label) label = CopyOnto(sheet, original);
    if (!label) return nullptr;
    label->GetObject().SetActive(true);
    label->GetTransform().SetPosition(place.Position());
    return label;
}

// A label may be given back only once for each loan. Twice in the queue, it would later be lent to
// two places at the same time.
template <class Label>
void TakeBackLabel(std::deque<Engine::Ref<Label>>& idle, Label& label) {
    idle.emplace_back(label);
    label.GetObject().SetActive(false);
}

}  // namespace

void WorldMapUiController::OnEnabled() {
    HOTFIX(OnEnabled);
    // Listening lasts only from here to OnDisableFromBase, so events sent while the map is hidden
    // are missed. The end of this method makes up for them.
    RegisterListener<TroopFocusUICloseEvent>(&WorldMapUiController::HideTroopUI);
    RegisterListener(&WorldMapUiController::OnBuildWorldBuilding);
    RegisterListener(&WorldMapUiController::OnTeleportCapital);
    RegisterListener(&WorldMapUiController::OnShowWeaponTargetSelectUi);
    RegisterListener<HideWeaponTargetChooseUiEvent>(&WorldMapUiController::HideWarWeaponTargetSelectUi);
    RegisterListener(&WorldMapUiController::OnRecvFullScreenEvent);
    RegisterListener<Utility::UI::OnUIVisibleChangeEvent>(&WorldMapUiController::RefreshMainUIVisibility);
    RegisterListener<Utility::UI::UnusedBackKeyEvent>(&WorldMapUiController::OnBackKey);
    // What happened while the map was hidden: a mode ends with the visit, and windows came and went.
    HideBuildModeUi();
    if (_warWeaponTargetSelectUi) _warWeaponTargetSelectUi->GetObject().SetActive(false);
    const auto* const windows = UIManager::Instance();
    // Asks for the present state, as a FullScreenEvent may have been missed. Without a window
    // manager nothing can cover the map, so the canvases are shown.
    ShowCanvases(!windows || !windows->IsFullScreen());
}

void WorldMapUiController::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
}

// Each visit repeats it.
Engine::Routine WorldMapUiController::Initialize() {
    HOTFIX_ROUTINE(Initialize);
    const std::array<Utility::ObjectFieldSaveAsStringBase*, 9> templates{
        &capitalInfoTemplate.Get(),         &resourceInfoUiTemplate.Get(),       &alienInfoUiTemplate.Get(),
        &buildingInfoUiTemplate.Get(),      &buildModeUiTemplate.Get(),          &campFlagTemplate.Get(),
        &superResourceInfoUiTemplate.Get(), &weaponTargetSelectUiTemplate.Get(), &battleInfoView.Get()};
    // All loads are started before the first wait, so they can run side by side. Waiting within
    // this loop would load one after the other.
    for (auto* const wanted : templates) wanted->Load();
    for (const auto* const wanted : templates) co_await wanted->UntilLoaded();

    // The panel outlives a visit, so a later run must not make a second one. If its template was
    // missing, the next run tries again.
    if (!_buildModeUi) {
        _buildModeUi = CopyOnto(*uiCanvas, buildModeUiTemplate.Get());
        if (_buildModeUi) {
            // An active panel means build mode, so the fresh copy has to be switched off at once.
            _buildModeUi->GetObject().SetActive(false);
            _buildModeUi->worldSceneEntry = worldSceneEntry.Get();
        }
    }
    if (!_warWeaponTargetSelectUi) {
        _warWeaponTargetSelectUi = CopyOnto(*uiCanvas, weaponTargetSelectUiTemplate.Get());
        if (_warWeaponTargetSelectUi) {
            _warWeaponTargetSelectUi->GetObject().SetActive(false);
            // The panel gets its way back to this controller, which its template cannot contain.
            _warWeaponTargetSelectUi->uiController = this;
        }
    }
    // A value shared by all battle views, set before this routine ends.
    WorldMapBattleInfoView::MAX_BATTLE_TIME = TableManager::BattleParameterSettings::SingleSetting().TimeAttackCD;
    // A camera controller that is already set is kept. The shared one only fills the gap.
    if (const auto* const shared = WorldSceneSharedResourceManager::Instance(); shared && !worldMapCameraController)
        worldMapCameraController = shared->worldMapCameraController.Get();
}

// Labels.

CapitalInfoUi* WorldMapUiController::CreateCapitalInfoUi(const Transform& infoPos) {
    HOTFIX(CreateCapitalInfoUi, infoPos);
    // Null if the template is not loaded, as with the other labels that come from LendLabel.
    return LendLabel(_capitalInfoUiQueue, capitalInfoTemplate.Get(), *nameCanvas, infoPos);
}

ResourceInfoUi* WorldMapUiController::CreateResourceInfoUi(const Transform& infoPos) {
    HOTFIX(CreateResourceInfoUi, infoPos);
    return LendLabel(_resourceInfoUiQueue, resourceInfoUiTemplate.Get(), *nameCanvas, infoPos);
}

SuperResourceInfoUi* WorldMapUiController::CreateSuperResourceInfoUi(const Transform& infoPos) {
    HOTFIX(CreateSuperResourceInfoUi, infoPos);
    return LendLabel(_superResourceInfoUiQueue, superResourceInfoUiTemplate.Get(), *nameCanvas, infoPos);
}

AlienInfoUi* WorldMapUiController::CreateAlienInfoUi(const Transform& infoPos) {
    HOTFIX(CreateAlienInfoUi, infoPos);
    AlienInfoUi* const label = LendLabel(_alienInfoUiQueue, alienInfoUiTemplate.Get(), *nameCanvas, infoPos);
    // A reused label may still have this set by its last user, so it is put back with each loan.
    if (label) label->keepHp = false;
    return label;
}

BuildingInfoInSceneUi* WorldMapUiController::CreateBuildingInfoUi(const Transform& infoPos) {
    HOTFIX(CreateBuildingInfoUi, infoPos);
    return LendLabel(_builgingInfoUiQueue, buildingInfoUiTemplate.Get(), *nameCanvas, infoPos);
}

CampFlag* WorldMapUiController::CreateCampFlagImage(const Transform& campMarkPos) {
    HOTFIX(CreateCampFlagImage, campMarkPos);
    // Flags hang on a canvas of their own and not on that of the names, so the demo mode, which
    // hides names, leaves them visible.
    return LendLabel(_campImageQueue, campFlagTemplate.Get(), *flagCanvas, campMarkPos);
}

WorldMapBattleInfoView* WorldMapUiController::CreateBattleInfo(const Transform& infoTextPos) {
    HOTFIX(CreateBattleInfo, infoTextPos);
    // Battle views have no queue. Each call makes a new copy, which therefore needs to be switched
    // on and placed here.
    WorldMapBattleInfoView* const view = CopyOnto(*battleInfoCanvas, battleInfoView.Get());
    if (!view) return nullptr;
    view->GetObject().SetActive(true);
    view->GetTransform().SetPosition(infoTextPos.Position());
    return view;
}

void WorldMapUiController::RecycleCapitalInfoUi(CapitalInfoUi& label) {
    HOTFIX(RecycleCapitalInfoUi, label);
    // Must go into the queue from which the matching create method takes. The same holds for each
    // pair below.
    TakeBackLabel(_capitalInfoUiQueue, label);
}

void WorldMapUiController::RecycleResourceInfoUi(ResourceInfoUi& label) {
    HOTFIX(RecycleResourceInfoUi, label);
    TakeBackLabel(_resourceInfoUiQueue, label);
}

void WorldMapUiController::RecycleSuperResourceInfoUi(SuperResourceInfoUi& label) {
    HOTFIX(RecycleSuperResourceInfoUi, label);
    TakeBackLabel(_superResourceInfoUiQueue, label);
}

void WorldMapUiController::RecycelGuerrillasInfoUi(AlienInfoUi& label) {
    HOTFIX(RecycelGuerrillasInfoUi, label);
    // The counterpart of CreateAlienInfoUi, in spite of the different name.
    TakeBackLabel(_alienInfoUiQueue, label);
}

void WorldMapUiController::RecycleBuildingInfoUi(BuildingInfoInSceneUi& label) {
    HOTFIX(RecycleBuildingInfoUi, label);
    TakeBackLabel(_builgingInfoUiQueue, label);
}

void WorldMapUiController::RecycleCampImage(CampFlag& flag) {
    HOTFIX(RecycleCampImage, flag);
    TakeBackLabel(_campImageQueue, flag);
}

void WorldMapUiController::OnFrame() {
    HOTFIX(OnFrame);
    const double now = GetRuntime().Time().realNow;
    // At most one log line for each second of real time.
    if (!nameCanvas || now - _timer <= 1) return;
    const auto isShown = [](const Transform* label) { return label->GetObject().IsActive(); };
    // Counts the direct children of the canvas that are active. Idle labels remain children but
    // are switched off, so they are left out.
    Debug::LogFormat("active name ui count: {0}",
                     std::ranges::count_if(nameCanvas->GetTransform().Children(), isShown));
    _timer = now;
}

// The panel of a march.

void WorldMapUiController::ShowTroopUI(const std::shared_ptr<March>& march) {
    HOTFIX(ShowTroopUI, march);
    // Must come before the flag is set, because HideTroopUI clears it. It also means that a march
    // which is null or has no troops still closes the panel shown before.
    HideAllUi();
    if (!march || march->TroopList.empty()) return;
    _isTroopUiWanted = true;
    // Runs when the panel is there or has failed. If HideTroopUI was called in between, it had
    // cleared the flag, and the panel is now taken down right after it opened.
    const auto onOpened = [this](bool isOk, auto&&...) {
        if (!isOk) return HintManager::PushHintMessage("MainUI_NoWindow");
        if (!_isTroopUiWanted) HideTroopUI();  // the march may have arrived while the panel was loaded
    };
    UIManager::Instance()->Show(UIName::TroopUI, std::make_shared<TroopFocusUI::TroopFocusInitData>(march),
                                {this, onOpened});
}

void WorldMapUiController::HideTroopUI() {
    HOTFIX(HideTroopUI);
    // Cleared even if no panel exists yet, as this is what stops one that is still loading.
    _isTroopUiWanted = false;
    UIManager& windows = *UIManager::Instance();
    // The detail panel goes as well, since it would otherwise stay behind without the panel of the
    // march.
    for (const UIName panel : {UIName::TroopUI, UIName::TroopDetailUI})
        if (windows.IsSettingExist(panel)) windows.DestroyUI(panel);
}

void WorldMapUiController::HideAllUi() {
    HOTFIX(HideAllUi);
    // Build mode and the march panels exclude each other. Aiming a weapon is not ended here.
    HideBuildModeUi();
    HideTroopUI();
}

// Build mode.

bool WorldMapUiController::IsBuildMode() const {
    HOTFIX(IsBuildMode);
    // False before Initialize has made the panel.
    return _buildModeUi && _buildModeUi->GetObject().IsActive();
}

void WorldMapUiController::HideBuildModeUi() {
    HOTFIX(HideBuildModeUi);
    if (_buildModeUi) _buildModeUi->GetObject().SetActive(false);
}

void WorldMapUiController::OnBuildWorldBuilding(const BuildWorldBuildingEvent& event) {
    HOTFIX(OnBuildWorldBuilding, event);
    // Both indices are needed. If one is missing, the building starts where the camera looks.
    if (event.IndexX && event.IndexY)
        ShowBuildModeUi(*event.IndexX, *event.IndexY, event.BuildingSetting, event.BuildingLevelSetting, event.UseGold,
                        event.GoldCost);
    else
        ShowBuildModeUi(event.BuildingSetting, event.BuildingLevelSetting, event.UseGold, event.GoldCost);
}

void WorldMapUiController::OnTeleportCapital(const TeleportCapitalEvent& event) {
    HOTFIX(OnTeleportCapital, event);
    ShowBuildModeUiForTeleport(event.TargetX, event.TargetY, event.ItemSetting, event.UseGold);
}

void WorldMapUiController::ShowBuildModeUi(const Building* building, const BuildingLevel* level, bool useGold,
                                           int goldCost) {
    HOTFIX(ShowBuildModeUi, building, level, useGold, goldCost);
    // Without a camera there is no middle to start from, so the request is dropped.
    if (!worldMapCameraController) return;
    const WorldMapPosition middle =
        WorldSceneUtility::Vector3ToWorldMapIndex(worldMapCameraController->CameraForwardHitSeaLevelPosition());
    ShowBuildModeUi(middle.x, middle.y, building, level, useGold, goldCost);
}

void WorldMapUiController::ShowBuildModeUi(int indexX, int indexY, const Building* building, const BuildingLevel* level,
                                           bool useGold, int goldCost) {
    HOTFIX(ShowBuildModeUi, indexX, indexY, building, level, useGold, goldCost);
    if (!_buildModeUi || !building) return;
    // Takes the indices by reference and may lower them near the edge. The next line has to follow
    // it, so that the panel learns the corrected place and not the requested one.
    OpenBuildModeUi(indexX, indexY, building->Size);
    _buildModeUi->SetBuildingSetting(indexX, indexY, building, level, useGold, goldCost);
}

void WorldMapUiController::ShowBuildModeUiForTeleport(int targetX, int targetY,
                                                      const TableManager::ItemSetting* itemSetting, bool useGold) {
    HOTFIX(ShowBuildModeUiForTeleport, targetX, targetY, itemSetting, useGold);
    if (!_buildModeUi) return;
    // No building setting comes with a teleport, so the size is that of the capital.
    OpenBuildModeUi(targetX, targetY, WorldSceneEntry::CapitalSize());
    _buildModeUi->SetTeleportItemSeting(targetX, targetY, itemSetting, useGold);
}

void WorldMapUiController::OpenBuildModeUi(int& indexX, int& indexY, int size) {
    HOTFIX(OpenBuildModeUi, indexX, indexY, size);
    // Otherwise the camera could go on after a march and leave the place that is being chosen.
    if (worldMapCameraController) worldMapCameraController->CancelFollowTarget();
    // Has to come before the panel is switched on, as it hides build mode too. If build mode was
    // already active, it thus ends and begins again. Both callers have checked that the panel
    // exists.
    HideAllUi();
    _buildModeUi->GetObject().SetActive(true);
    PlaceBuildModeUi(indexX, indexY, size);
}

void WorldMapUiController::PlaceBuildModeUi(int& indexX, int& indexY, int size) {
    HOTFIX(PlaceBuildModeUi, indexX, indexY, size);
    // The index names the lowest corner, so a building of size 3 may start at KingdomLength - 3 at
    // most and then ends on the last tile. The caller's variables are changed.
    for (int* const index : {&indexX, &indexY}) *index = std::min(*index, KingdomLength - size);
    // The panel keeps the height of its canvas; only its place on the map follows the indices.
    const float height = uiCanvas->GetTransform().Position().y;
    _buildModeUi->GetTransform().SetPosition(WorldSceneUtility::WorldMapIndexToVector3(indexX, indexY, size, height));
}

void WorldMapUiController::MoveBuildModeUiTo(Engine::Vector3 point) {
    HOTFIX(MoveBuildModeUiTo, point);
    const WorldMapPosition tile = WorldSceneUtility::Vector3ToWorldMapIndex(point);
    MoveBuildModeUiTo(tile.x, tile.y);
}

void WorldMapUiController::MoveBuildModeUiTo(int indexX, int indexY) {
    HOTFIX(MoveBuildModeUiTo, indexX, indexY);
    // Before a setting is given there is no size, and without it the edge of the map cannot be
    // respected.
    if (!_buildModeUi || !_buildModeUi->BuildingSetting()) return;
    PlaceBuildModeUi(indexX, indexY, _buildModeUi->BuildingSetting()->Size);
    // Comes after the placing, so that OnMove hears the indices as they were corrected there.
    _buildModeUi->OnMove(indexX, indexY);
}

// Aiming a weapon.

bool WorldMapUiController::IsWeaponTargetSelectMode() const {
    HOTFIX(IsWeaponTargetSelectMode);
    // As with build mode, the active panel is the mode itself, and before Initialize the answer is
    // false.
    return _warWeaponTargetSelectUi && _warWeaponTargetSelectUi->GetObject().IsActive();
}

void WorldMapUiController::OnShowWeaponTargetSelectUi(const ShowWeaponTargetSelectUiEvent& event) {
    HOTFIX(OnShowWeaponTargetSelectUi, event);
    ShowWarWeaponTargetSelectUi(event.UseWeaponInfo);
}

void WorldMapUiController::ShowWarWeaponTargetSelectUi(const std::shared_ptr<WarWeaponClientInfo>& weapon) {
    HOTFIX(ShowWarWeaponTargetSelectUi, weapon);
    // Before Initialize has made the panel, the request is lost and not kept for later.
    if (_warWeaponTargetSelectUi) _warWeaponTargetSelectUi->ShowWarWeaponSetting(weapon);
}

void WorldMapUiController::HideWarWeaponTargetSelectUi() {
    HOTFIX(HideWarWeaponTargetSelectUi);
    if (_warWeaponTargetSelectUi) _warWeaponTargetSelectUi->Hide();
}

void WorldMapUiController::WarWeaponTargetTapAt(Engine::Vector3 point) {
    HOTFIX(WarWeaponTargetTapAt, point);
    auto* const map = GetSubsystem<WorldMapSystem>();
    if (!map || !_warWeaponTargetSelectUi) return;
    const WorldMapPosition tapped = WorldSceneUtility::Vector3ToWorldMapIndex(point);
    const MapInfo& tiles = map->WorldMapInfo();
    // The tile is looked up only within the part of the map that is in the view port. A tap
    // elsewhere leaves it null and is ignored.
    TileInfo* tile = tiles.IsInViewPort(tapped.x, tapped.y) ? tiles.GetTileInfoAt(tapped.x, tapped.y) : nullptr;
    // A tap on any tile that refers to another one counts for that other tile, so what covers
    // several tiles gives the same target wherever it is hit.
    if (tile && tile->RelativeTileInfo) tile = tile->RelativeTileInfo;
    if (tile) _warWeaponTargetSelectUi->OnTargetChosen(*tile);
}

// Both modes hide the windows that would take the key.
void WorldMapUiController::OnBackKey() {
    HOTFIX(OnBackKey);
    // Build mode goes first if both panels are active, so one key press cancels one mode. The
    // panels cancel themselves, and outside both modes the key does nothing here.
    if (IsBuildMode())
        _buildModeUi->OnCancelClick();
    else if (IsWeaponTargetSelectMode())
        _warWeaponTargetSelectUi->OnTargetCancel();
}

// What is seen.

bool WorldMapUiController::MayShowMainUi() const {
    HOTFIX(MayShowMainUi);
    const auto* const windows = UIManager::Instance();
    // Either mode hides the main interface, and so does any open window from NoMainUiNames. The
    // windows are asked only if no mode is active.
    return !IsBuildMode() && !IsWeaponTargetSelectMode() &&
           std::ranges::none_of(NoMainUiNames, [=](UIName name) { return windows->IsShow(name); });
}

void WorldMapUiController::RefreshMainUIVisibility() {
    HOTFIX(RefreshMainUIVisibility);
    // The answer is worked out anew each time and not kept, so a change of the windows needs no
    // bookkeeping here.
    SendEvent(MainUIActiveEvent::Allocate(MayShowMainUi()), true);
}

void WorldMapUiController::OnRecvFullScreenEvent(const FullScreenEvent& event) {
    HOTFIX(OnRecvFullScreenEvent, event);
    ShowCanvases(!event.IsFullScreen);
}

void WorldMapUiController::ShowCanvases(bool show) {
    HOTFIX(ShowCanvases, show);
    // Switches the canvases and not their objects. IsBuildMode and IsWeaponTargetSelectMode look
    // at the objects, so a full-screen window does not end a mode.
    for (Engine::Canvas* const sheet : {flagCanvas.Get(), battleInfoCanvas.Get()}) sheet->SetEnabled(show);
    // Includes the canvases of inactive panels. Otherwise a panel opened later would still have
    // the state from before the last change.
    for (auto* const sheet : uiCanvas->GetObject().GetAllInChildren<Engine::Canvas>(Engine::Inactive::Include))
        sheet->SetEnabled(show);
    // Names need both: no full-screen window and no demo mode. The switch is read only here, so a
    // change of it shows with the next call.
    nameCanvas->SetEnabled(show && !Engine::Service<DemoSwitches>().DemoMode);
}
