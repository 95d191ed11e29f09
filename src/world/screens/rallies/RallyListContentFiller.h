/*
 * Declares the component that turns a whole list of battles into rows, through one call of
 * SetData.
 */
#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/lists/RecordRows.h"
#include "world/rallies/RallySet.h"

class RallyListItem;

/// The list of an alliance's battles.
class RallyListContentFiller : public Engine::Component {
public:
    void SetData(const std::vector<RallySet::Rally>& rallyList);

private:
    Engine::Field<::ListScrollRect> ListScrollRect{this, "ListScrollRect"};
    Engine::Field<RallyListItem> ItemTemplate{this, "ItemTemplate"};
    Engine::Field<Engine::SceneObject> EmptyObj{this, "EmptyObj", Engine::Unset::StaysEmpty};
    // Built from ListScrollRect, which must stay declared above it, since members are built in the
    // order of declaration.
    RecordRows _listData{ListScrollRect};
};
