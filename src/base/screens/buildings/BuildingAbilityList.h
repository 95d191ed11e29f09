#pragma once

#include "views/requirements/BaseAbilityList.h"

namespace TableManager {
class BuildingLevelUpSetting;
}

/// What the levels of a building have given so far, and what the next one adds and unlocks.
class BuildingAbilityList : public BaseAbilityList {
public:
    void ShowAbilityList(int buildingId, int level);
    /// The next level may be null.
    void ShowAbilityList(int buildingId, int level, const TableManager::BuildingLevelUpSetting* next);

protected:
    void DoUpdatePowerValue(std::optional<std::int64_t>& current, std::optional<std::int64_t>& next) override;
    void DoUpdateLevelValue(std::optional<int>& current, std::optional<int>& next) override;
    void DoUpdateAbilityValue(std::shared_ptr<AbilityContentSet>& contents) override;

private:
    int _buildingId = 0;
    int _level = 0;
    const TableManager::BuildingLevelUpSetting* _nextLevelSetting = nullptr;
};
