#pragma once

#include <cstdint>

#include "protocol/messages/Forward.h"
#include "services/time/WireTime.h"

namespace Subsystems {
class ISystemManager;
}
namespace TableManager {
class WarWeaponSetting;
}

/// One of the player's war weapons, unlocked or not, with its cool-down.
class WarWeaponClientInfo {
public:
    explicit WarWeaponClientInfo(const TableManager::WarWeaponSetting& setting);
    explicit WarWeaponClientInfo(const Wire::WarWeaponInfo& info);

    int Id = 0;
    const TableManager::WarWeaponSetting* Setting = nullptr;  ///< null when the table lacks it
    Subsystems::ISystemManager* manager = nullptr;            ///< of its owner; the process-wide one when null

    /// Takes the fields that are present.
    void Update(const Wire::WarWeaponInfo& info);
    /// Ends the cool-down.
    void ResetTime();
    void UpdateTime(std::int32_t nextAvailableTimeOffset);

    /// Of the cool-down, in seconds.
    std::int64_t RemainingTime() const;
    /// By its talent, or by the server's debug mode.
    bool Unlocked() const;
    bool CanUseNow() const;

private:
    std::int64_t _availableTime = Utility::Time::WireTimeStart;  ///< in Unix seconds
};
