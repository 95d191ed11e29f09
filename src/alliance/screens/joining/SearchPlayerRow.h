#pragma once

#include <memory>
#include <vector>

#include "alliance/screens/joining/SearchPlayerItem.h"

/// Two players that a search has found, side by side.
class SearchPlayerRow : public Engine::Component {
public:
    /// One or two.
    void SetItems(const std::vector<std::shared_ptr<SearchPlayerItem::PlayerUnit>>& found);

private:
    Engine::FieldList<SearchPlayerItem> items{this, "items", 2};
};
