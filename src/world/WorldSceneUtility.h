#pragma once

#include <optional>

#include "engine/maths/Vector.h"
#include "world/WorldTypes.h"

namespace TableManager {
class ItemSetting;
class WorldBuildingLevelSetting;
class WorldBuildingSetting;
}  // namespace TableManager
enum class EWorldBuildingType : std::int32_t;

/// How tiles lie in the world scene, and the ways to something on the map from anywhere in the game.
class WorldSceneUtility {
public:
    using Building = TableManager::WorldBuildingSetting;
    using BuildingLevel = TableManager::WorldBuildingLevelSetting;

    // A tile is one unit wide; columns run along x and rows along z.
    /// The nearest tile of the map.
    static void Vector3ToWorldMapIndex(Engine::Vector3 position, int& indexX, int& indexY);
    static WorldMapPosition Vector3ToWorldMapIndex(Engine::Vector3 position, std::optional<int> kingdomId = {});
    /// The centre of a square of tiles with this lowest corner.
    static Engine::Vector3 WorldMapIndexToVector3(int indexX, int indexY, int areaSize, float height);
    static Engine::Vector2 WorldMapIndexToVector2(int indexX, int indexY, int areaSize);
    /// The third is the height.
    static Engine::Vector3 WorldMapPositionToVector3(float posX, float posY, float posZ);

    // In the world scene these act at once. From elsewhere they load it, with their event (as a boxed Counted) or their
    // window's data in the bundle; the back stack is then left alone.
    /// A kingdom below 1 is the player's own; any other is refused with a hint.
    static void MoveCameraToWorldScenePosition(WorldMapPosition targetPos, int areaSize);
    /// A troop of the player, with this part of its way behind it, from 0 to 1.
    static void FollowTroop(int troopID, float percentage);
    static void BuildWorldBuilding(const Building* building, const BuildingLevel* level, bool destoryBacktrack);
    static void BuildWorldBuilding(int indexX, int indexY, const Building* building, const BuildingLevel* level,
                                   bool destoryBacktrack);
    static void BuildWorldBuildingByGold(const Building* building, const BuildingLevel* level, int goldCost,
                                         bool destoryBacktrack);
    static void BuildWorldBuildingByGold(int indexX, int indexY, const Building* building, const BuildingLevel* level,
                                         int goldCost, bool destoryBacktrack);
    static void TeleportCapitalTo(int indexX, int indexY, const TableManager::ItemSetting* itemSetting, bool useGold);
    static void ShowBuildingList(EWorldBuildingType type, std::optional<WorldMapPosition> position,
                                 bool destoryBacktrack);
};
