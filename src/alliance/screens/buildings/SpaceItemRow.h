#pragma once

#include "alliance/screens/buildings/SpaceItem.h"

/// Strategic bases side by side. Whoever lists them fills its items.
class SpaceItemRow : public Engine::Component {
public:
    Engine::FieldList<SpaceItem> items{this, "items", 1};
};
