#pragma once

#include "views/requirements/BaseAbilityList.h"

namespace TableManager {
class TechLevelSetting;
}

/// What the levels of a research have given so far, and what the next one adds.
class TechAbilityList : public BaseAbilityList {
public:
    /// The next level is null at the highest.
    void ShowAbilityList(int techId, int level, const TableManager::TechLevelSetting* next);

protected:
    void DoUpdatePowerValue(std::optional<std::int64_t>& current, std::optional<std::int64_t>& next) override;
    void DoUpdateAbilityValue(std::shared_ptr<AbilityContentSet>& contents) override;

private:
    int _techID = 0;
    int _level = 0;
    const TableManager::TechLevelSetting* _nextLevelSetting = nullptr;
};
