#pragma once

#include <vector>

#include "tables/RowGroups.h"
#include "tools/robots/core/RobotModule.h"

class BuildingSpaceInfo;

namespace TableManager {
class ManufactureMaterialSetting;
class ManufactureSetting;
class TechLevelSetting;
}  // namespace TableManager

inline constexpr int RobotShipyardSpaces[] = {21, 22, 23, 24};

/// Whether the space is there, is not locked and holds a building.
bool HasBuildingOn(const RobotModuleBase& robot, int spaceId);
/// The ships below id 1000 whose conditions hold, in the order of the table.
std::vector<int> CollectShip(Subsystems::ISystemManager* manager);

/// Grows the port: unlocks an area, finishes the builders' job for free, or begins the next one, one that is free if
/// there is any. It also buys a material that was found missing.
class BuildingLevelUpModule final : public RobotModule<BuildingLevelUpModule> {
public:
    BuildingLevelUpModule() : RobotModule("Building", 1) {}

    /// What it builds on an empty space; 0 for nothing.
    static int DefaultSpaceIDToBuildingID(int spaceId);

private:
    struct Candidate {
        int spaceId, buildingId;
        bool isEmptySpace, isFree;
    };

    bool Act(const RobotModuleConfig& config) override;
    bool CheckCanUnlockArea();
    /// Finishes the job if that is free.
    bool FinishWork();
    std::vector<Candidate> CollectBuildingData();
    /// What the space's next building or level takes, if the player has it all; otherwise null.
    const TableManager::ManufactureSetting* RequirementWithinReach(const BuildingSpaceInfo& space, int buildingId);
    bool BuildOrLevelUp(const Candidate& target);
    bool TryBuyNotEnoughMaterialItemID();

    int _targetSpaceId = 0;  ///< of the last run that chose one
    float _freeSpeedUpTime = 0;
    const TableManager::ManufactureMaterialSetting* _notEnoughMaterial = nullptr;
};

/// Finishes the research for free, or begins the next one, one that is free if there is any.
class TechLevelUpModule final : public RobotModule<TechLevelUpModule> {
public:
    TechLevelUpModule() : RobotModule("TechLevelUp", 1) {}

private:
    bool Act(const RobotModuleConfig& config) override;
    bool IsConditionPassed(const TableManager::TechLevelSetting& level) const;
    bool IsMaterialPassed(const TableManager::TechLevelSetting& level) const;
};

/// Raises the first talent that can rise. With points left it counts as having acted, also when none can.
class TalentLevelUpModule final : public RobotModule<TalentLevelUpModule> {
public:
    TalentLevelUpModule() : RobotModule("TalentLevelUp", 1) {}

private:
    bool Act(const RobotModuleConfig& config) override;
};

/// Lays down ships in an idle yard: a full batch of those that the panel names, or as a rule one of any kind.
class ShipProduceModule final : public RobotModule<ShipProduceModule> {
public:
    ShipProduceModule() : RobotModule("ShipProduce", 1) {}

private:
    bool Act(const RobotModuleConfig& config) override;
    bool CheckSpaceCanProduce(int spaceId) const;
    bool CheckResource(int shipId) const;

    int _maxManufacture = 0;  ///< the size of the last batch
};
