#pragma once

#include "views/requirements/BaseRequirementList.h"

/// What a research takes. While any research is under way, that comes first.
class TechRequirementList : public BaseRequirementList {
public:
    /// Null when nothing is left to research.
    void Show(const TableManager::ManufactureSetting* requirement);

protected:
    void DoUpdateManufactureSetting(std::vector<SpecialConditionType>& necessaryBuildingConditionTypes,
                                    const TableManager::ManufactureSetting*& requirement) override;

private:
    const TableManager::ManufactureSetting* _manufactureSetting = nullptr;
};
