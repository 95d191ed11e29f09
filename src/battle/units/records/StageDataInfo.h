#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "battle/BattleTypes.h"
#include "battle/maths/Vector3.h"
#include "battle/units/records/BattleEventInfo.h"
#include "core/types/OrderedMap.h"

namespace GameLogic {

struct UnitBattleInfo {
    /// Where the description of a stage places one unit.
    struct UnitStaticSetting {
        int sequence = 0;  ///< the key of the unit's other entries in the description
        CampType force = CampType::Attacker;
        int slotId = 0;
        BattleField::Utility::Vector3 position;
        BattleField::Utility::Vector3 rotation;  ///< Euler angles
        std::string unitName;

        bool Equals(const UnitStaticSetting& other) const;
        std::size_t GetHashCode() const;
        friend bool operator==(const UnitStaticSetting& a, const UnitStaticSetting& b) { return a.Equals(b); }
    };
};

/// A rectangle on the sea in which the player may place ships.
struct Region {
    float x = 0;
    float y = 0;  ///< the z of the world
    float width = 0;
    float height = 0;
    BattleField::Utility::Vector3 FacingAngle;  ///< of the ships that are placed here

    BattleField::Utility::Vector3 Center() const { return {x, 0.0f, y}; }
    BattleField::Utility::Vector3 Size() const { return {width, 0.0f, height}; }
    /// The edge belongs to it; heights do not count.
    bool IsInRegion(const BattleField::Utility::Vector3& point) const;
};

/// A place where late ships arrive.
struct SupportPointData {
    BattleField::Utility::Vector3 position;
    BattleField::Utility::Vector3 eulerAngles;
};

struct StageShipConfig {
    int shipGroupId = 1;
};

struct StageBuildConfig {
    int towerId = 0;
};

/// The way of the spotlight over a stage.
struct StageSpotLightBundle {
    struct Point {
        BattleField::Utility::Vector3 position;
        float duration = 0;
    };

    Point startPoint, endPoint;
    std::vector<Point> points;
};

/// By the slot of the group.
using PatrolPaths = Core::OrderedMap<int, std::vector<BattleField::Utility::Vector3>>;
using SupportPoints = Core::OrderedMap<CampType, std::vector<SupportPointData>>;

/// The description of a battlefield.
struct StageDataInfo {
    bool isPve = false;
    std::uint8_t mapSize = 0;
    std::uint8_t lightMode = 0;
    std::vector<UnitBattleInfo::UnitStaticSetting> unitMapping;
    // By the sequence of the unit.
    Core::OrderedMap<int, StageShipConfig> dicShipConfig;
    Core::OrderedMap<int, StageBuildConfig> dicBuildConfig;
    Core::OrderedMap<int, EventListenerInfo> dicEventListenerConfig;
    Core::OrderedMap<int, EventHandlerInfo> dicEventHandlerConfig;

    PatrolPaths dicSlotPath;
    std::vector<Region> spawnRegions;
    SupportPoints campSupportPoints;
    StageSpotLightBundle spotlightBundle;
};

}  // namespace GameLogic

template <>
struct std::hash<GameLogic::UnitBattleInfo::UnitStaticSetting> {
    std::size_t operator()(const GameLogic::UnitBattleInfo::UnitStaticSetting& setting) const {
        return setting.GetHashCode();
    }
};
