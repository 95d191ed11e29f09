#pragma once

#include "alliance/screens/mines/SuperMineListItem.h"

/// Rich fields side by side.
class SuperMineListRow : public Engine::Component {
public:
    Engine::FieldList<SuperMineListItem> items{this, "items", 1};
};
