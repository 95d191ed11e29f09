#pragma once

#include <utility>
#include <vector>

#include "core/types/EnumNames.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/IContentFiller.h"

class ListScrollRect;
class RequirementListItem;
namespace TableManager {
class ManufactureSetting;
}

/// What a job waits for besides the conditions of the tables: that no other job of its kind runs.
NAMED_ENUM(SpecialConditionType, BuildingScheduleEmpty = 0, ResearchingScheduleEmpty = 1);

/// Fills a list with what a job takes: special conditions, those of the tables, and materials.
class BaseRequirementList : public BaseComponent, public IContentFiller {
public:
    void Refresh();

    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) override;
    int GetItemCount() override;
    int GetItemType(int index) override;

    void OnStart() override;

protected:
    /// Both arrive empty and may stay so.
    virtual void DoUpdateManufactureSetting(std::vector<SpecialConditionType>& specialConditions,
                                            const TableManager::ManufactureSetting*& requirement) = 0;

private:
    static constexpr int SpecialConditionId = -1;

    Engine::Field<ListScrollRect> list{this, "list"};
    Engine::Field<RequirementListItem> itemTemplate{this, "itemTemplate"};

    std::vector<std::pair<int, int>> _conditionIdandTypeList;
    std::vector<int> _materialIdList;
};
