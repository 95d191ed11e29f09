/*
 * Converts between tiles and points of the world scene, and takes the player to something on the
 * map. Each errand becomes an event or a window's data. With the world scene open it goes to the
 * event bus or the UI manager; otherwise it travels in the bundle with which that scene is loaded.
 * Camera errands also load the scene again when another kingdom is on view. No state is kept here
 * between calls.
 */
#include "world/WorldSceneUtility.h"

#include <algorithm>

#include "alliance/buildings/GuildBuildingListInitData.h"
#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "player/system/PlayerSystem.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"
#include "world/marches/MarchEvents.h"
#include "world/sync/WorldMapSystem.h"
#include "world/sync/WorldMapSystemEvents.h"

using CommonUtility::EventSystem::Counted;
using Utility::Scene::SceneType;

namespace {

bool IsInWorldScene() {
    return SceneManager::Instance()->CurrentSceneType() == SceneType::WorldScene;
}

// The errand is the bundle's only entry, so the key has to match the kind of errand.
void EnterWorldScene(std::string_view key, Engine::DataPtr errand) {
    SceneManager::Instance()->LoadScene(SceneType::WorldScene,
                                        Utility::Scene::MakeSceneBundle({{std::string(key), std::move(errand)}}));
}

// Gives 0 without a player system, the same as for a player without a place on any map; callers
// can't tell the two apart.
int OwnKingdom() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    return player ? player->PlayerPosition().Value().k : 0;
}

/// The camera can go there only when the view of the player's kingdom is open; else the scene starts anew.
template <class Event>
void SendToCamera(std::string_view key, Counted<Event> event) {
    if (IsInWorldScene()) {
        const auto* const map = GetSubsystem<WorldMapSystem>();
        // Without the map system the kingdom on view is unknown, and the event is dropped instead
        // of loading the scene again.
        if (!map) return;
        // With 7 as the player's kingdom and 7 on view, the event goes straight to the bus. With 9
        // on view, control falls through to the load below, although the world scene is already
        // open.
        if (map->CurrentKingdom() == OwnKingdom()) return EventSystem::Instance().SendEvent(std::move(event));
    }
    EnterWorldScene(key, Engine::MakeData(std::move(event)));
}

// The shared end of the four build methods. Unlike SendToCamera, it doesn't compare the kingdom on
// view with the player's.
void StartBuildMode(Counted<BuildWorldBuildingEvent> event, bool destoryBacktrack) {
    if (!IsInWorldScene())
        return EnterWorldScene(ConstantDefine::EnterWroldSceneBuildModeEvent, Engine::MakeData(std::move(event)));
    EventSystem::Instance().SendEvent(std::move(event), true);
    if (destoryBacktrack) UIManager::Instance()->DestroyAllBacktrack();
    // These two are hidden whatever destoryBacktrack says.
    for (const UIName window : {UIName::GuildBuildingUI, UIName::EmptyTileTapUI}) UIManager::Instance()->Hide(window);
}

}  // namespace

void WorldSceneUtility::Vector3ToWorldMapIndex(Engine::Vector3 position, int& indexX, int& indexY) {
    HOTFIX_STATIC(WorldSceneUtility, Vector3ToWorldMapIndex, position, indexX, indexY);
    // Rounding down gives a tile its lower edge but not its upper one: 12.0 and 12.9 give 12, 13.0
    // gives 13. The clamp then moves points off the map to its border: -0.3 gives 0, and
    // KingdomLength or more gives KingdomLength - 1.
    indexX = std::clamp(Core::RoundDown(position.x), 0, KingdomLength - 1);
    // The map's y lies along the scene's z; the height in position.y plays no part.
    indexY = std::clamp(Core::RoundDown(position.z), 0, KingdomLength - 1);
}

WorldMapPosition WorldSceneUtility::Vector3ToWorldMapIndex(Engine::Vector3 position, std::optional<int> kingdomId) {
    HOTFIX_STATIC(WorldSceneUtility, Vector3ToWorldMapIndex, position, kingdomId);
    // A kingdom of -1 marks that the caller gave none; the player's own is not filled in.
    WorldMapPosition tile(kingdomId.value_or(-1), 0, 0);
    Vector3ToWorldMapIndex(position, tile.x, tile.y);
    return tile;
}

Engine::Vector3 WorldSceneUtility::WorldMapIndexToVector3(int indexX, int indexY, int areaSize, float height) {
    HOTFIX_STATIC(WorldSceneUtility, WorldMapIndexToVector3, indexX, indexY, areaSize, height);
    const Engine::Vector2 centre = WorldMapIndexToVector2(indexX, indexY, areaSize);
    return {centre.x, height, centre.y};
}

Engine::Vector2 WorldSceneUtility::WorldMapIndexToVector2(int indexX, int indexY, int areaSize) {
    HOTFIX_STATIC(WorldSceneUtility, WorldMapIndexToVector2, indexX, indexY, areaSize);
    // Half the side is added to the lowest corner: index 10 gives 10.5 for an areaSize of 1, and
    // 11.5 for 3, the middle of tiles 10 to 12. Nothing is clamped, so an index off the map gives
    // a point off the map.
    return {float(indexX) + float(areaSize) * 0.5f, float(indexY) + float(areaSize) * 0.5f};
}

Engine::Vector3 WorldSceneUtility::WorldMapPositionToVector3(float posX, float posY, float posZ) {
    HOTFIX_STATIC(WorldSceneUtility, WorldMapPositionToVector3, posX, posY, posZ);
    // The points (3, 5, 2) become x 3, y 2, z 5. No half tile is added here, so whole numbers give
    // a tile's corner and not its centre.
    return {posX, posZ, posY};
}

void WorldSceneUtility::MoveCameraToWorldScenePosition(WorldMapPosition targetPos, int areaSize) {
    HOTFIX_STATIC(WorldSceneUtility, MoveCameraToWorldScenePosition, targetPos, areaSize);
    // With 7 as the player's kingdom, targets in 7, 0 and -1 pass and one in 9 is refused. While
    // OwnKingdom gives 0, every target from 1 up is refused.
    if (targetPos.k >= 1 && targetPos.k != OwnKingdom()) return HintManager::PushHintMessage("{Message_100144}");
    // Replaces the 0 or -1 of a target without a kingdom, so that the event names a definite one.
    targetPos.k = OwnKingdom();
    SendToCamera(ConstantDefine::EnterWorldSceneTargetPosition,
                 MoveWorldCameraToEvent::Allocate(targetPos, areaSize, false));
}

void WorldSceneUtility::FollowTroop(int troopID, float percentage) {
    HOTFIX_STATIC(WorldSceneUtility, FollowTroop, troopID, percentage);
    // Neither value is checked or clamped on the way.
    SendToCamera(ConstantDefine::EnterWorldSceneFollowTroop, MarchFollowEvent::Allocate(troopID, percentage));
}

void WorldSceneUtility::BuildWorldBuilding(const Building* building, const BuildingLevel* level,
                                           bool destoryBacktrack) {
    HOTFIX_STATIC(WorldSceneUtility, BuildWorldBuilding, building, level, destoryBacktrack);
    // The empty coordinates say that the caller has chosen no tile; false and 0 mark a building
    // that isn't bought with gold.
    StartBuildMode(BuildWorldBuildingEvent::Allocate({}, {}, building, level, false, 0), destoryBacktrack);
}

void WorldSceneUtility::BuildWorldBuilding(int indexX, int indexY, const Building* building, const BuildingLevel* level,
                                           bool destoryBacktrack) {
    HOTFIX_STATIC(WorldSceneUtility, BuildWorldBuilding, indexX, indexY, building, level, destoryBacktrack);
    StartBuildMode(BuildWorldBuildingEvent::Allocate(indexX, indexY, building, level, false, 0), destoryBacktrack);
}

void WorldSceneUtility::BuildWorldBuildingByGold(const Building* building, const BuildingLevel* level, int goldCost,
                                                 bool destoryBacktrack) {
    HOTFIX_STATIC(WorldSceneUtility, BuildWorldBuildingByGold, building, level, goldCost, destoryBacktrack);
    // The cost is taken from the caller as it is, not worked out from the level.
    StartBuildMode(BuildWorldBuildingEvent::Allocate({}, {}, building, level, true, goldCost), destoryBacktrack);
}

void WorldSceneUtility::BuildWorldBuildingByGold(int indexX, int indexY, const Building* building,
                                                 const BuildingLevel* level, int goldCost, bool destoryBacktrack) {
    HOTFIX_STATIC(WorldSceneUtility, BuildWorldBuildingByGold, indexX, indexY, building, level, goldCost,
                  destoryBacktrack);
    StartBuildMode(BuildWorldBuildingEvent::Allocate(indexX, indexY, building, level, true, goldCost),
                   destoryBacktrack);
}

void WorldSceneUtility::TeleportCapitalTo(int indexX, int indexY, const TableManager::ItemSetting* itemSetting,
                                          bool useGold) {
    HOTFIX_STATIC(WorldSceneUtility, TeleportCapitalTo, indexX, indexY, itemSetting, useGold);
    auto event = TeleportCapitalEvent::Allocate(indexX, indexY, itemSetting, useGold);
    if (!IsInWorldScene())
        return EnterWorldScene(ConstantDefine::EnterWorldSceneTeleport, Engine::MakeData(std::move(event)));
    EventSystem::Instance().SendEvent(std::move(event), true);
}

void WorldSceneUtility::ShowBuildingList(EWorldBuildingType type, std::optional<WorldMapPosition> position,
                                         bool destoryBacktrack) {
    HOTFIX_STATIC(WorldSceneUtility, ShowBuildingList, type, position, destoryBacktrack);
    const auto list = std::make_shared<GuildBuildingListInitData>();
    list->buildingType = type;
    list->position = position;
    if (!IsInWorldScene()) return EnterWorldScene(ConstantDefine::EnterWorldSceneShowBuildingList, list);
    // The stack is cleared before Show, so that the list about to open isn't among what is
    // dropped.
    if (destoryBacktrack) UIManager::Instance()->DestroyAllBacktrack();
    UIManager::Instance()->Show(UIName::GuildBuildingListUI, list);
}
