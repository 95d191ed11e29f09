#pragma once

#include "tools/robots/core/RobotModule.h"

class Captain;
class PartInfoBind;

/// Hires a captain; otherwise trains, promotes or upgrades one that is below the top quality, in this order.
class CaptainLevelUpModule final : public RobotModule<CaptainLevelUpModule> {
public:
    CaptainLevelUpModule() : RobotModule("", 1) {}

private:
    bool Act(const RobotModuleConfig& config) override;
    bool TryHire(const RobotModuleConfig& config);
    bool TryLevelUp(const Captain& captain);
    bool TryRankUp(const Captain& captain);
    bool TryUpgrade(const Captain& captain);
};

/// Crafts, upgrades or enhances the first part that allows it. Otherwise it fits a part while none is fitted, and takes
/// one off while all are.
class HandleEquipModule final : public RobotModule<HandleEquipModule> {
public:
    HandleEquipModule() : RobotModule("", 1) {}

private:
    bool Act(const RobotModuleConfig& config) override;
    bool CheckEnhanceOrUpgrade();
    bool TryCraftOrUpgrade(const PartInfoBind& part, bool isOwned);
    bool CanEnhance(const PartInfoBind& part) const;
    bool CheckMaterialEnough(int requirementId) const;
    bool DoAutoCompose(int requirementId);
    bool CheckEquip();
};

/// Asks the game master for ships when the robot has fewer than the panel says.
class AutoValueCheckModule final : public RobotModule<AutoValueCheckModule> {
public:
    AutoValueCheckModule() : RobotModule("", 1) {}

private:
    bool Act(const RobotModuleConfig& config) override;
    bool CheckShip(int checkValue, int shipId, int count);
};
