/*
 * Binds a reusable object to one tile at a time and keeps what it shows in step with that tile.
 * SetPositionData subscribes to the tile, and its news goes through DoInfoUpdate, which either
 * lets the fitting kind show it or clears everything and returns the object to its controller.
 * While the object is inactive an update only sets _dirty, and OnEnabled catches up. The model
 * reports its visibility back through WorldMapCollisionObject, which CreateMainMesh links to this
 * object and ClearCurrentObject unlinks.
 */
#include "world/scene/tiles/WorldMapObject.h"

#include <algorithm>
#include <utility>

#include "alliance/GuildChangeEvents.h"
#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "events/catalogue/GuildEvents.h"
#include "events/catalogue/GuildRelationEvents.h"
#include "render/effects/EffectPlayer.h"
#include "resources/loading/LoadManager.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/map/TileInfo.h"
#include "world/map/TileTapInitData.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/scene/marches/WorldMapObjectBattleController.h"
#include "world/scene/tiles/DynamicObjectInWorldController.h"
#include "world/scene/tiles/WorldMapCollisionObject.h"
#include "world/scene/tiles/WorldMapTileKind.h"

using Utility::Resource::LoadManager;

ENGINE_COMPONENT(WorldMapObject);

void WorldMapObject::OnStart() {
    HOTFIX(OnStart);
    RegisterListener<RelationChangeEvent>(&WorldMapObject::OnGuildChanged);
    RegisterListener<GuildJoinInfoResponseEvent>(&WorldMapObject::OnGuildChanged);
    RegisterListener<LevelGuildEvent>(&WorldMapObject::OnGuildChanged);
    RegisterListener<RefreshAuthorityCountEvent>(&WorldMapObject::OnGuildChanged);
}

void WorldMapObject::OnEnabled() {
    HOTFIX(OnEnabled);
    const auto isDirty = [](const WorldMapTileKind* kind) { return kind && kind->IsDirty; };
    // There are two reasons to show the tile again: news that came while this object was inactive,
    // and a kind whose update was cut short and so is still dirty.
    if (_dirty || std::ranges::any_of(Kinds(), isDirty)) DoInfoUpdate(_tileInfo);
}

void WorldMapObject::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    _updating = {};
}

void WorldMapObject::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    ClearAll();
    if (worldSceneEntry && worldSceneEntry->dynamicObjectController)
        worldSceneEntry->dynamicObjectController->ObjectDestoried(_objIndex);
}

int WorldMapObject::ObjectSize() const {
    HOTFIX(ObjectSize);
    if (_tileInfo) return _tileInfo->AreaSize();
    Debug::LogErrorFormat("A tile object without a tile was asked for its size, x: {0}, y: {1}", _indexX, _indexY);
    return 1;
}

Engine::Transform* WorldMapObject::InfoPos() const {
    HOTFIX(InfoPos);
    // Sizes other than 2, 3 and 4 share the place for 1X1, and so does the 1 that ObjectSize
    // answers without a tile.
    switch (ObjectSize()) {
        case 2:
            return infoPos2X2;
        case 3:
            return infoPos3X3;
        case 4:
            return infoPos4X4;
        default:
            return infoPos1X1;
    }
}

// The tile.

void WorldMapObject::SetPositionData(::TileInfo& tile, bool fromPack) {
    HOTFIX(SetPositionData, tile, fromPack);
    // The handler has to leave the old tile first. Otherwise that tile's news would still arrive
    // here, and DoInfoUpdate would reject it with an error because it is not the bound one.
    UnbindTile();
    _tileInfo = tile;
    if (tile.IsBattling()) tile.BattleUpdate = true;  // whoever showed it before took the news
    tile.OnInfoUpdated.Add(this, &WorldMapObject::OnInfoUpdated);
    DoInfoUpdate(&tile);
}

void WorldMapObject::UnbindTile() {
    HOTFIX(UnbindTile);
    if (_tileInfo) _tileInfo->OnInfoUpdated.RemoveOwnedBy(this);
    _tileInfo = nullptr;
}

std::array<WorldMapTileKind*, 4> WorldMapObject::Kinds() const {
    return {capitalObject, rssTileObject, alienObject, buildingObject};
}

WorldMapTileKind* WorldMapObject::KindOf(const ::TileInfo& tile) const {
    HOTFIX(KindOf, tile);
    // The first kind in the order of Kinds that claims the tile gets it, even if a later one would
    // claim it too.
    for (WorldMapTileKind* const kind : Kinds())
        if (kind && kind->IsKindOf(tile)) return kind;
    return nullptr;
}

void WorldMapObject::DoInfoUpdate(::TileInfo* info) {
    HOTFIX(DoInfoUpdate, info);
    if (info != _tileInfo) return Debug::LogError("should not happend here !!!! DoBecameVisible info != TileInfo ~");
    // A tile that is taken by another one is treated like an empty one, so a large thing is shown
    // from its own tile and not again from those it covers.
    if (info && !info->IsEmpty() && !info->IsOccupiedByOtherTile()) {
        // The position is set even while this object is inactive; only the showing waits.
        SetWorldMapPosition(info->X(), info->Y());
        _dirty = true;
        if (GetObject().IsActive()) ShowKind(*info);
        return;
    }
    ClearAll();
    if (worldSceneEntry && worldSceneEntry->dynamicObjectController)
        worldSceneEntry->dynamicObjectController->Recycle(*this);
}

void WorldMapObject::ShowKind(::TileInfo& info) {
    HOTFIX(ShowKind, info);
    _dirty = false;
    // Kinds that don't fit are put away before the fitting one starts, since this object may have
    // shown another kind until now. The fitting one is not cleared, so it can update what it
    // already shows.
    for (WorldMapTileKind* const kind : Kinds())
        if (kind && !kind->IsKindOf(info)) kind->Clear();
    if (WorldMapTileKind* const kind = KindOf(info)) {
        // The older update ends before the new one begins, so none of its later steps can
        // overwrite newer state.
        _updating.Stop();
        Engine::RoutineHandle started = StartRoutine(kind->UpdateInfo(info));
        // What has run out clears itself from the map in its first step, and this object was lent to nobody since.
        if (_tileInfo != &info) return started.Stop();
        // Stored only after the check, because a ClearAll during the first step knows just the
        // older handle. That is why the return above stops the new routine itself.
        _updating = started;
    } else {
        Debug::LogErrorFormat("WTF????, areaObject: {0}", info.AreaObjId);
    }
    // Reading the news of a battle uses it up, even without a battleController, so a later update
    // without fresh news leaves the battle as it is.
    if (!std::exchange(info.BattleUpdate, false)) return;
    if (battleController) battleController->HandleBattleInfo(info.BattleInfo());
}

void WorldMapObject::OnGuildChanged() {
    HOTFIX(OnGuildChanged);
    // An inactive object is only marked as dirty by this and shows the change in OnEnabled.
    if (_tileInfo && !_tileInfo->IsEmpty() && !_tileInfo->HasAlien()) DoInfoUpdate(_tileInfo);
}

void WorldMapObject::ClearAll() {
    HOTFIX(ClearAll);
    // The kinds can still ask the tile why it was cleared.
    for (WorldMapTileKind* const kind : Kinds())
        if (kind) kind->Clear();
    if (battleController) battleController->Clear();
    ClearCurrentObject();
    UnbindTile();
    _updating.Stop();
    _dirty = false;
}

void WorldMapObject::SetWorldMapPosition(int x, int y) {
    HOTFIX(SetWorldMapPosition, x, y);
    _indexX = x;
    _indexY = y;
    // ObjectSize reads the bound tile, so _tileInfo has to be set before this runs.
    GetTransform().SetPosition(WorldSceneUtility::WorldMapIndexToVector3(x, y, ObjectSize(), 0));
}

// The model.

Engine::Routine WorldMapObject::PreLoadMesh(std::string path) {
    HOTFIX_ROUTINE(PreLoadMesh, path);
    LoadManager& loader = *LoadManager::Instance();
    if (path.empty() || loader.IsTemplatePreloaded(path)) co_return;
    const auto request = loader.PreloadTemplate(path, Utility::Resource::KeepUntil::Unloaded);
    co_await request;
}

void WorldMapObject::CreateMainMesh(const std::string& path) {
    HOTFIX(CreateMainMesh, path);
    // The same path keeps the model and its link. For another path the link is cut before Show
    // recycles the old model.
    if (path != _model.Path()) ClearCurrentObject();
    if (!_model.Show(path, GetTransform()) || _collisionObject) return;
    // Inactive children are searched as well, so that a component which the template brings along
    // is found before one is added to the root.
    _collisionObject = _model.Object()->GetInChildren<WorldMapCollisionObject>(Engine::Inactive::Include);
    if (!_collisionObject) _collisionObject = _model.Object()->Add<WorldMapCollisionObject>();
    _collisionObject->worldMapObject = this;
}

void WorldMapObject::ClearCurrentObject() {
    HOTFIX(ClearCurrentObject);
    if (_collisionObject) _collisionObject->worldMapObject = nullptr;
    _collisionObject = nullptr;
    _model.Clear();
}

bool WorldMapObject::IsVisible() const {
    HOTFIX(IsVisible);
    return _collisionObject && _collisionObject->IsVisible();
}

bool WorldMapObject::HasThing(std::string_view caller) const {
    HOTFIX(HasThing, caller);
    if (!_tileInfo)
        Debug::LogErrorFormat("should not happend here !!!! {0} TileInfo == null ~", caller);
    else if (_tileInfo->IsEmpty())
        Debug::LogErrorFormat("should not happend here !!!! {0} TileInfo.IsEmpty", caller);
    return _tileInfo && !_tileInfo->IsEmpty();
}

void WorldMapObject::DoBecameVisible() {
    HOTFIX(DoBecameVisible);
    if (!HasThing("DoBecameVisible")) return;
    if (WorldMapTileKind* const kind = KindOf(*_tileInfo)) kind->DoBecameVisible();
    // The tile is tested again because the kind's call may have led to ClearAll, which unbinds it.
    if (battleController && _tileInfo && _tileInfo->IsBattling()) battleController->DoBecameVisible();
}

void WorldMapObject::DoBecameInvisible() {
    HOTFIX(DoBecameInvisible);
    if (!HasThing("DoBecameInvisible")) return;
    if (WorldMapTileKind* const kind = KindOf(*_tileInfo)) kind->DoBecameInvisible();
    if (battleController && _tileInfo && _tileInfo->IsBattling()) battleController->DoBecameInvisible();
}

// Taps.

void WorldMapObject::OnClick() {
    HOTFIX(OnClick);
    const auto* const shared = WorldSceneSharedResourceManager::Instance();
    WorldMapCameraController* const camera = shared ? shared->worldMapCameraController.Get() : nullptr;
    if (!_tileInfo || !camera || !camera->mainCamera->GetObject().IsActive()) return;
    camera->MoveWorldPositionToCenterSmoothly(_tileInfo->Position(), _tileInfo->AreaSize());
    if (audioPlayer) audioPlayer->PlayAudioById(objectTapAudioId->AudioId());

    // DoInfoUpdate sends an object back when its tile becomes empty, so this case is logged as an
    // error. The player still gets the window for empty tiles.
    if (_tileInfo->IsEmpty()) {
        Debug::LogError("WorldMapObject.OnClick,  should not happend here !!!");
        const auto tapped = std::make_shared<TileTapInitData>();
        tapped->tappedTileInfo = _tileInfo;
        Utility::UI::UIManager::Instance()->Show(UIName::EmptyTileTapUI, tapped);
    } else if (WorldMapTileKind* const kind = KindOf(*_tileInfo)) {
        kind->OnClick();
    } else {
        HintManager::PushHintMessage("function not implement !!!");
    }
}
