#pragma once

#include "alliance/screens/mines/SuperMineListItem.h"

/// Large mines side by side.
class SuperMineListRow : public Engine::Component {
public:
    Engine::FieldList<SuperMineListItem> items{this, "items", 1};
};
