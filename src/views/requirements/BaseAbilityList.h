#pragma once

#include <memory>
#include <optional>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "ui/lists/RecordRows.h"

class AbilityContentSet;
class AbilityListItem;
class ListScrollRect;

/// Fills a list with what something gives: a row for its level, one for its power, and then its abilities. Subclasses
/// supply the values; a row without a current value is left out.
class BaseAbilityList : public Engine::Component {
public:
    void Refresh();
    /// What comes next begins at the top.
    void Clear();

protected:
    virtual void DoUpdatePowerValue(std::optional<std::int64_t>& current, std::optional<std::int64_t>& next);
    virtual void DoUpdateLevelValue(std::optional<int>& current, std::optional<int>& next);
    /// Without a set the list has no rows at all.
    virtual void DoUpdateAbilityValue(std::shared_ptr<AbilityContentSet>& contents) = 0;

private:
    Engine::Field<ListScrollRect> list{this, "list"};
    Engine::Field<AbilityListItem> itemTemplate{this, "itemTemplate"};

    RecordRows _rows{list};
};
