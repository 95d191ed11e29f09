#pragma once

#include <cstdint>

struct GuildBuildingTileInfo;
enum class EWorldBuildingType : std::int32_t;
namespace Engine {
struct Vector2;
}
namespace TableManager {
class WorldBuildingSetting;
}

/// Prices and durations.
class Formula {
public:
    /// What it costs in gold to finish this much work at once; the time is in seconds.
    static int WorkTimeToGold(std::int64_t time);
    static int BuildingRemoveRequirementTime(int baseTime);
    /// After so many days of logging in without a gap.
    static int DailyVipPoint(int vip, int days);

    // Scouting.
    /// In food, by the target's level.
    static int ScoutCapitalRequirement(int level);
    /// In seconds, between two places of the world map's scene.
    static int ScoutRequirementTime(const Engine::Vector2& start, const Engine::Vector2& target);

    // The buildings of an alliance, which cost its points.
    static int AllianceTowerGuildPointRequirement(int towerCount);
    static int GuildPointToGold(int guildPoint);
    /// With the player's bonus, which is not given back.
    static int GuildStrategicBaseRequirement(EWorldBuildingType type, int buildingCount);
    static int GuildStrategicBaseDestroyReturnAmount(EWorldBuildingType type, int buildingCount);
    /// The hit points that one repair brings back.
    static int WorldBuildingHpFix(const TableManager::WorldBuildingSetting& building);
    static int WorldBuildingHpFixGoldRequirement(const TableManager::WorldBuildingSetting& building);
    static int WorldBuildingHpFixGuildPointRequirement(const TableManager::WorldBuildingSetting& building);
    static int WorldBuildingBurnExtinguishGoldRequirement(const GuildBuildingTileInfo& tile);
    static int WorldBuildingBurnExtinguishGuildPointRequirement(const GuildBuildingTileInfo& tile);
};
