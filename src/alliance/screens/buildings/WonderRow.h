#pragma once

#include "alliance/screens/buildings/GuildBuildingItem.h"

/// Kinds of buildings side by side. Whoever lists them fills its items.
class WonderRow : public Engine::Component {
public:
    Engine::FieldList<GuildBuildingItem> items{this, "items", 1};
};
