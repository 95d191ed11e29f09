#pragma once

#include <vector>

#include "core/types/EnumNames.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class ListScrollRect;
class RequirementListItem;
namespace TableManager {
class ManufactureSetting;
}

/// What a job waits for besides the conditions of the tables: that no other job of its kind runs.
NAMED_ENUM(SpecialConditionType, BuildingScheduleEmpty = 0, ResearchingScheduleEmpty = 1);

/// Fills a list with what a job takes: special conditions, those of the tables, and materials.
class BaseRequirementList : public BaseComponent {
public:
    void Refresh();

protected:
    /// Both arrive empty and may stay so.
    virtual void DoUpdateManufactureSetting(std::vector<SpecialConditionType>& specialConditions,
                                            const TableManager::ManufactureSetting*& requirement) = 0;

private:
    Engine::Field<ListScrollRect> list{this, "list"};
    Engine::Field<RequirementListItem> itemTemplate{this, "itemTemplate"};

    RecordRows _rows{list};
};
