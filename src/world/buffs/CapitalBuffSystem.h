#pragma once

#include "app/subsystems/SubsystemBase.h"

namespace TableManager {
class CapitalBuffSetting;
class CapitalBuffTypeSetting;
}  // namespace TableManager

/// The rows of the table of that name which the rules tell apart.
enum class CapitalBuffType { KindomBuild = 1, KindomResearch, KindomProduce, BattleFury, Shield, AntiScout };

/// The bonuses that run in the player's capital. The game does not have this subsystem yet, so whoever asks for it gets
/// null.
class CapitalBuffSystem : public Subsystems::SubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::CapitalBuffSystem;

    CapitalBuffSystem() : SubsystemBase(SystemId) {}

    virtual bool HasCapitalBuffType(CapitalBuffType type) const = 0;
    /// The first that a buff of this type would replace, or null.
    virtual const TableManager::CapitalBuffSetting* GetConflictBuff(
        const TableManager::CapitalBuffTypeSetting& type) const = 0;
};
