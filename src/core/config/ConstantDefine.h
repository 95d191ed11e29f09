#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "core/types/EnumNames.h"

/// The kinds of shield over a building on the world map.
NAMED_ENUM(SheildType, None = 0, Protect = 1, Antiscout = 2, WeaponEffect1 = 3, WeaponEffect2 = 4, WeaponEffect3 = 5);

/// Numbers and names that several features share.
struct ConstantDefine {
    static constexpr std::int32_t AllLanguageId = 10001;
    static constexpr std::int32_t DefaultPortraitID = 1;
    static constexpr std::int32_t SystemPortraitIconResourceID = 80181;
    static constexpr std::int32_t NPCFrameID = 201;
    static constexpr std::int32_t GridSize = 1;
    static constexpr std::string_view BattleFieldTimeGroup = "BattleFieldTimeGroup";

    // Buildings of alliances on the world map.
    static constexpr std::int32_t CapitalBuildingId = 100000;
    static constexpr std::int32_t AllianceFortId = 100001;
    static constexpr std::int32_t StrategicBaseLevel2 = 200001;
    static constexpr std::int32_t StrategicBaseLevel3 = 200004;

    // Buildings of the home port.
    static constexpr std::int32_t HeadquarterId = 10001;
    static constexpr std::int32_t CommandCenter = 10002;
    static constexpr std::int32_t GateId = 10003;
    static constexpr std::int32_t InformationCenterId = 10004;
    static constexpr std::int32_t TechCenterId = 10005;
    static constexpr std::int32_t ShipyardId = 10006;
    static constexpr std::int32_t MaintenanceId = 10008;
    static constexpr std::int32_t FactoryId = 10009;
    static constexpr std::int32_t AlliancePierId = 10010;
    static constexpr std::int32_t MarketId = 10011;
    static constexpr std::int32_t ShelterId = 10012;
    static constexpr std::int32_t StorageId = 10014;
    static constexpr std::int32_t FarmId = 10015;
    static constexpr std::int32_t MetalMineId = 10016;
    static constexpr std::int32_t OilWellId = 10017;
    static constexpr std::int32_t UraniumMineId = 10018;
    static constexpr std::int32_t DevelopmentCenter = 10019;  ///< where the folk come from
    static constexpr std::int32_t NavalPort = 10020;          ///< leads to the stages
    static constexpr std::int32_t AdministrationId = 10021;
    static constexpr std::int32_t PreEditFleetTechId = 100320;

    // Pages of the store.
    static constexpr std::int32_t SpeedUpStoreNumber = 8;
    static constexpr std::int32_t RecallTroopStoreNumber = 9;
    static constexpr std::int32_t RecallRallyStoreNumber = 10;

    static constexpr std::int32_t MainPowerTowerSpaceId = 9;
    static constexpr std::int32_t PowerEssenceId = 104;

    // The world map, in tiles.
    static constexpr std::int32_t MapLength = 1200;
    static constexpr std::int32_t MapSize = MapLength * MapLength;
    static constexpr std::int32_t WorldMapViewPortSize = 40;

    // What a change to the world scene brings along.
    static constexpr std::string_view EnterWorldSceneTargetPosition = "EnterWorldSceneTargetPosition";
    static constexpr std::string_view EnterWroldSceneBuildModeEvent = "EnterWroldSceneBuildModeEvent";
    static constexpr std::string_view EnterWorldSceneShowBuildingList = "EnterWorldSceneShowBuildingList";
    static constexpr std::string_view EnterWorldSceneFollowTroop = "EnterWorldSceneFollowTroop";
    static constexpr std::string_view EnterWorldSceneTeleport = "EnterWorldSceneTeleport";

    static constexpr std::int32_t AbilityValueMultipler = 100;

    // Items.
    static constexpr std::int32_t PlayerExpItemId = 1;
    static constexpr std::int32_t FoodItemId = 21;
    static constexpr std::int32_t MetalItemId = 22;
    static constexpr std::int32_t OilItemId = 23;
    static constexpr std::int32_t UraniumItemId = 24;
    static constexpr std::int32_t GoldItemId = 31;
    static constexpr std::int32_t StaminaItemId = 11101;
    static constexpr std::int32_t TeleportItemId = 27301;
    static constexpr std::int32_t TeleportRandomItemID = 27302;
    static constexpr std::int32_t TeleportToOtherKingdomItemId = 27303;
    static constexpr std::int32_t TeleportInTerritoryItemId = 27304;
    static constexpr std::int32_t TeleportNewPlayerItemId = 27305;

    // What a change to the battle scene brings along.
    static constexpr std::string_view BattleKeyWaitForResponse = "WaitForResponse";
    static constexpr std::string_view BattleKeyStageId = "StageId";
    static constexpr std::string_view BattleKeyType = "BattleType";

    /// The targets of weapon effects, in the order in which a building's shield is looked for.
    static constexpr std::array<std::int32_t, 3> WeaponEffectShileOrder{10, 5, 4};
    /// The shield of a weapon effect's target; None for other targets.
    static constexpr SheildType WeaponEffectTypeToShieldType(std::int32_t target) {
        switch (target) {
            case 10:
                return SheildType::WeaponEffect1;
            case 5:
                return SheildType::WeaponEffect2;
            case 4:
                return SheildType::WeaponEffect3;
            default:
                return SheildType::None;
        }
    }
};

/// What the ship models have in common.
struct ConstData {
    /// The slots in each list of parts.
    static constexpr std::int32_t MaxPropNum = 20;

    // How the names of the models begin.
    static constexpr std::string_view AircraftPrefix = "ac";
    static constexpr std::string_view BattlePrefix = "bt";
    static constexpr std::string_view DestroyerPrefix = "ds";
    static constexpr std::string_view SubmarinePrefix = "sub";
};
