/*
 * Lets a building or the player's port be put on a map tile and sends the request on confirmation.
 * Both Set methods store the choice through Prepare, show the claimed ground and end in OnMove,
 * which places the model and has the tile judged; OnFrame repeats the judgement. The model comes
 * from a routine of its own, and _isMeshDirty stays set from Prepare until that is done.
 * OnConfirmClick reads the verdict in _pass and picks the request by the type of the building.
 */
#include "world/scene/placing/BuildModeUi.h"

#include "alliance/buildings/GuildBuildingEvents.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "base/scene/buildings/BuildingStateController.h"
#include "battle/scene/views/units/TeamColor.h"
#include "core/config/ConstantDefine.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerRelay.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "items/ItemSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "resources/loading/LoadManager.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"
#include "views/flags/FlagRequester.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/scene/tiles/DynamicObjectInWorldController.h"
#include "world/screens/search/WorldPositionText.h"

using Engine::Vector3;
using Utility::Resource::LoadManager;

ENGINE_COMPONENT(BuildModeUi);

void BuildModeUi::OnCreated() {
    HOTFIX(OnCreated);
    // The touches have to be caught on the image's own object, which may not have a relay yet.
    auto& touches = rangeImage->GetObject().GetOrAdd<Engine::PointerRelay>();
    touches.Add(Engine::PointerNotice::Down, this, [this](auto&) { OnFingerDownOnRangeImage(); });
    touches.Add(Engine::PointerNotice::Up, this, [this](auto&) { OnFingerUpOnRangeImage(); });
}

void BuildModeUi::OnEnabled() {
    HOTFIX(OnEnabled);
    // Prepare may have run while the panel was inactive; it then leaves the flag set and the model
    // is started here.
    if (_isMeshDirty) RestartMesh();
    RegisterListener<GuildBuildingInfoChangeEvent>(&BuildModeUi::OnGuildBuildingInfoChanged);
    RefreshMainUi();
}

void BuildModeUi::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    // The model can hang below the root of the dynamic objects instead of this panel, so it would
    // stay in sight when the panel goes.
    if (_curObj) ClearCurrentObject();
    // The finger may still be down, and its Up notice may not reach an inactive panel.
    _isFingerOnRangeImage = false;
    UnregisterAllEvent();
    RefreshMainUi();
}

void BuildModeUi::RefreshMainUi() {
    HOTFIX(RefreshMainUi);
    if (worldSceneEntry && worldSceneEntry->uiController) worldSceneEntry->uiController->RefreshMainUIVisibility();
}

void BuildModeUi::OnFrame() {
    HOTFIX(OnFrame);
    _checkDuration += GetRuntime().Time().delta;
    // The rest beyond the interval is dropped. With an interval of 0.5 and frames of 0.2 seconds,
    // the place is judged on every third frame, at 0.6.
    if (_checkDuration <= checkInterval) return;
    _checkDuration = 0;
    DoUpdate();
}

// What is placed where.

void BuildModeUi::SetBuildingSetting(int indexX, int indexY, const Building* building, const BuildingLevel* level,
                                     bool useGold, int goldCost) {
    HOTFIX(SetBuildingSetting, indexX, indexY, building, level, useGold, goldCost);
    _predictGoldCost = goldCost;
    Prepare(building, level, useGold);
    ShowTerritoryEffect(building->Area);
    // Comes last, because judging the tile needs the building that Prepare has just stored.
    OnMove(indexX, indexY);
}

void BuildModeUi::SetTeleportItemSeting(int indexX, int indexY, const TableManager::ItemSetting* itemSetting,
                                        bool useGold) {
    HOTFIX(SetTeleportItemSeting, indexX, indexY, itemSetting, useGold);
    const Building* const port = TableManager::WorldBuildingSettings::CapitalSetting();
    // Without a row for the port the earlier choice stays as it was.
    if (!port) return;
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    // The port is shown at the level of the player's headquarters. If the level has no row, the
    // placing goes on without a model.
    const int level = buildings ? buildings->GetMaxBuildingLevel(ConstantDefine::HeadquarterId) : -1;
    _teleportItem = itemSetting;
    Prepare(port, TableManager::WorldBuildingLevelSettings::GetByIdAndLevel(port->WorldBuildingID, level), useGold);
    // An area of 0 matches neither effect and so hides one left from a building placed before.
    ShowTerritoryEffect(0);
    OnMove(indexX, indexY);
}

void BuildModeUi::Prepare(const Building* building, const BuildingLevel* level, bool useGold) {
    HOTFIX(Prepare, building, level, useGold);
    _useGold = useGold;
    _buildingSetting = building;
    _levelSetting = level;
    // Another building may cover other ground from the same tile, so what was found for the last
    // one must not be kept.
    _cachedTempPosition = Nowhere;
    // The image is one tile wide at scale 1, so a building of size 3 gets a square of 3 by 3
    // tiles.
    rangeImage->GetTransform().SetLocalScale(Vector3::One() * float(building->Size));
    _isMeshDirty = true;
    if (GetObject().IsActive()) RestartMesh();
}

void BuildModeUi::ShowTerritoryEffect(int area) {
    HOTFIX(ShowTerritoryEffect, area);
    // An effect is made when it is first needed and from then on only switched. As a child of this
    // object it follows the square without further calls.
    const auto show = [this](Engine::Ref<Engine::SceneObject>& effect, const auto& original, bool isShown) {
        if (!effect && isShown && original.Get()) {
            effect = original.Get()->Instantiate(&GetObject());
            const Vector3 place = GetTransform().Position();
            effect->GetTransform().SetPosition({place.x, 0.1f, place.z});
            effect->GetTransform().SetRotation({});
            effect->GetTransform().SetLocalScale(Vector3::One() * 100);
        }
        if (effect) effect->SetActive(isShown);
    };
    // Both are called each time, so that going from area 5 to 11 also hides the smaller one.
    show(_effect5X5, effect5X5Template, area == 5);
    show(_effect11X11, effect11X11Template, area == 11);
}

void BuildModeUi::OnMove(int indexX, int indexY) {
    HOTFIX(OnMove, indexX, indexY);
    // Reads the position of this object, so the caller has to move the panel to the tile before
    // calling OnMove.
    PlaceMesh();
    // Has to compare before the new tile is stored. Calls for the same tile, as when a choice is
    // set again in place, make no sound.
    if (movingAudioPlayer && (indexX != _curIndexX || indexY != _curIndexY)) movingAudioPlayer->PlayAudioSingle();
    _curIndexX = indexX;
    _curIndexY = indexY;
    if (positionText)
        positionText->SetPosition(worldSceneEntry ? worldSceneEntry->CurrentKingdomId() : 0, indexX, indexY);
    // Judged at once, so that the verdict of the last tile does not hold for this one until the
    // next interval.
    DoUpdate();
}

void BuildModeUi::OnFingerDownOnRangeImage() {
    HOTFIX(OnFingerDownOnRangeImage);
    _isFingerOnRangeImage = true;
}

void BuildModeUi::OnFingerUpOnRangeImage() {
    HOTFIX(OnFingerUpOnRangeImage);
    _isFingerOnRangeImage = false;
}

// The player's choice.

void BuildModeUi::CloseBuildMode() {
    HOTFIX(CloseBuildMode);
    if (worldSceneEntry && worldSceneEntry->uiController) worldSceneEntry->uiController->HideAllUi();
    _isFingerOnRangeImage = false;
}

void BuildModeUi::OnCancelClick() {
    HOTFIX(OnCancelClick);
    CloseBuildMode();
}

void BuildModeUi::OnConfirmClick() {
    HOTFIX(OnConfirmClick);
    // A refusal leaves build mode open, so the player can move on to another tile.
    if (!_pass) {
        const bool isPort = EWorldBuildingType(_buildingSetting->Type) == EWorldBuildingType::ePLAYER_CAPITAL;
        return HintManager::PushHintMessage(isPort ? "{Map_PortRefused}" : "{Map_BuildingRefused}");
    }
    // Closing keeps the tile, the building and the item, which the requests below still read.
    // Hints from those requests therefore appear after build mode has been closed.
    CloseBuildMode();
    switch (EWorldBuildingType(_buildingSetting->Type)) {
        case EWorldBuildingType::ePLAYER_CAPITAL:
            return UseTeleportItem();
        case EWorldBuildingType::eTOWER:
        case EWorldBuildingType::eBASIC:
            return RequestBuild();
        case EWorldBuildingType::eWONDER:
            return RequestWonder();
        default:
            return;
    }
}

void BuildModeUi::UseTeleportItem() const {
    HOTFIX(UseTeleportItem);
    auto* const items = GetSubsystem<ItemSystem>();
    if (!items || !_teleportItem) return;
    const auto target = std::make_shared<Wire::Parameters>();
    // The tile travels with the item as two numbers, x before y.
    target->iParams = {_curIndexX, _curIndexY};
    // With gold the item system takes over both the question and the purchase, so the direct use
    // below is skipped.
    if (_useGold) return items->AskBuyAndUseItemByItemID(_teleportItem->ItemID, 1, target);
    // The call needs somewhere to put the condition that failed, but the player gets the same
    // message for each of them.
    const TableManager::ConditionSetting* failedCondition = nullptr;
    if (!items->SendUseItem(_teleportItem->ItemID, failedCondition, 1, target))
        HintManager::PushHintMessage("{Message_100130}");
}

// The predicted price goes along only when gold is used; otherwise 0 is sent, whatever was set.
void BuildModeUi::RequestBuild() const {
    HOTFIX(RequestBuild);
    if (auto* const buildings = GetSubsystem<GuildBuildingSystem>())
        buildings->RequestBuild(_buildingSetting->WorldBuildingID, _curIndexX, _curIndexY, _useGold,
                                _useGold ? _predictGoldCost : 0);
}

// The first condition that fails decides the hint: an alliance, a running activity, a wonder
// without an entry in it, and the alliance's fort. A missing system counts as a failed condition,
// except that no hint is needed once all have passed and RequestBuild follows.
void BuildModeUi::RequestWonder() const {
    HOTFIX(RequestWonder);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    const auto* const activities = GetSubsystem<ActivitySystem>();
    const auto* const buildings = GetSubsystem<GuildBuildingSystem>();
    const auto* const fort = TableManager::WorldBuildingSettings::AllianceFortSetting();
    if (!guilds || !guilds->IsJoinGuild()) return HintManager::PushHintMessage("UI_Guild_Audit_2");
    if (!activities || !activities->IsDuringWonderActivity()) return HintManager::PushHintMessage("UI_Event_Finish2");
    if (activities->GetWonderInfo(_buildingSetting->WorldBuildingID))
        return HintManager::PushHintMessage("UI_GuildBuilding_End");
    if (!buildings || !fort || !buildings->GetGuildBuildingInfo(fort->WorldBuildingID))
        return HintManager::PushHintMessage("UI_GuildBuilding_Need");
    RequestBuild();
}

// The model.

void BuildModeUi::RestartMesh() {
    HOTFIX(RestartMesh);
    // An earlier routine could still be waiting for its template and would later put its model in
    // place of the new one.
    _createMeshTask.Stop();
    const auto* const model = _levelSetting ? _levelSetting->ResourcesSetting() : nullptr;
    if (model && !model->Path.empty()) {
        _createMeshTask = StartTask(CreateMesh(model->Path));
    } else {
        // A level without a model also has to remove the one before, and then nothing is due any
        // more.
        ClearCurrentObject();
        _isMeshDirty = false;
    }
}

// Takes the path by value, since the routine goes on after waits that the caller's string might
// not outlast.
Engine::Routine BuildModeUi::CreateMesh(std::string path) {
    HOTFIX_ROUTINE(CreateMesh, path);
    // The same path keeps its instance, so choosing the same model again just places and paints
    // it.
    if (!_curObj || _lastObjPath != path) {
        // Waits before clearing, so the old model stays in sight until the new one can replace it.
        co_await LoadMesh(path);
        ClearCurrentObject();
        _curObj = LoadManager::Instance()->InstantiateFromPreloadTemplate(path);
        if (_curObj) {
            // Stored only for a model that exists. After a failure the path stays empty, and the
            // next start tries again.
            _lastObjPath = path;
            if (worldSceneEntry && worldSceneEntry->dynamicObjectController)
                _curObj->GetTransform().SetParent(worldSceneEntry->dynamicObjectController->root,
                                                  Engine::Keep::LocalPlacement);
            _curObj->SetActive(true);
        }
    }
    // The square may have moved during the wait, so the place is read only now.
    PlaceMesh();
    PaintMesh();
    // Cleared at the very end: a routine stopped on the way leaves the flag set, and OnEnabled can
    // start it again.
    _isMeshDirty = false;
    if (auto* const states = _curObj ? _curObj->Get<BuildingStateController>() : nullptr) states->SetToIdle();
}

Engine::Routine BuildModeUi::LoadMesh(std::string path) {
    HOTFIX_ROUTINE(LoadMesh, path);
    LoadManager& loader = *LoadManager::Instance();
    if (loader.IsTemplatePreloaded(path)) co_return;
    // Kept until the scene changes, so choosing this model again in the same scene need not load
    // it anew.
    const auto request = loader.PreloadTemplate(path, Utility::Resource::KeepUntil::SceneChange);
    co_await request;
}

void BuildModeUi::PlaceMesh() {
    HOTFIX(PlaceMesh);
    const Vector3 place = GetTransform().Position();
    // Only x and z follow the square; the model stays at height 0 even if the panel floats above
    // it.
    if (_curObj) _curObj->GetTransform().SetLocalPosition({place.x, 0, place.z});
}

void BuildModeUi::PaintMesh() {
    HOTFIX(PaintMesh);
    const auto* const labels = worldSceneEntry ? worldSceneEntry->uiController.Get() : nullptr;
    const auto* const colors = labels ? labels->campFlagColorConfig->get() : nullptr;
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // Without the colour table the flag is left alone too.
    if (!_curObj || !colors) return;
    const bool isPort = _buildingSetting == TableManager::WorldBuildingSettings::CapitalSetting();
    PaintTeam(*_curObj, isPort ? colors->myColor : colors->myGuildColor);
    // Inactive children are searched as well, since the flag may be switched off in the instance.
    auto* const flag = _curObj->GetInChildren<FlagRequester>(Engine::Inactive::Include);
    if (flag && guilds && guilds->GuildInfo()) flag->SetGuildId(guilds->GuildInfo()->GuildId);
}

void BuildModeUi::ClearCurrentObject() {
    HOTFIX(ClearCurrentObject);
    if (LoadManager* const loader = LoadManager::Instance(); loader && _curObj) loader->Recycle(_curObj.Get());
    _curObj = nullptr;
    // The path has to go together with the model, as CreateMesh compares it to decide whether the
    // instance can stay.
    _lastObjPath.clear();
}
