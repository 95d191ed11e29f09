#pragma once

#include "store/StoreInfo.h"

namespace CommonUtility::EventSystem {
class EventSystem;
}

namespace TableManager {
class LevelFunctionSetting;
}

/// The piggy bank: a package in which the server collects gold for the player.
class PiggyInfo : public StoreInfo {
public:
    static constexpr int PackageId = 10008;

    PiggyInfo(const Wire::Piggy& piggy, const TableManager::CashFlowSetting& cashSetting, int platfrom);

    /// Its level and its gold; changed in place.
    const std::shared_ptr<Wire::Piggy> Piggy;

    // For the present level; null when the tables have none.
    const TableManager::LevelFunctionSetting* CapacitySetting() const;
    const TableManager::LevelFunctionSetting* ExtraBufferSetting() const;

    bool IsBufferFull() const;
    /// The gold, but no more than fits in.
    int BufferWithLimit() const;
    int GetExtraBonus() const;
    int BufferWithExtraBonus() const;

    /// Takes the fields that are present. A notice of no less gold than before is announced on the bus.
    void UpdatePiggy(const Wire::Piggy& piggy, bool isNotify, CommonUtility::EventSystem::EventSystem& bus);

private:
    mutable const TableManager::LevelFunctionSetting* _extraBufferSetting = nullptr;
    mutable const TableManager::LevelFunctionSetting* _capacitySetting = nullptr;
};
