#pragma once

#include "views/requirements/BaseRequirementList.h"

/// What building or upgrading takes. While the builders are busy, their job comes first.
class BuildingRequirementList : public BaseRequirementList {
public:
    void Show(const TableManager::ManufactureSetting* requirement);
    /// No rows, whatever the builders do.
    void Clear();

protected:
    void DoUpdateManufactureSetting(std::vector<SpecialConditionType>& necessaryBuildingConditionTypes,
                                    const TableManager::ManufactureSetting*& requirement) override;

private:
    const TableManager::ManufactureSetting* _manufactureSetting = nullptr;
    bool _checkScheduleEmpty = false;
};
