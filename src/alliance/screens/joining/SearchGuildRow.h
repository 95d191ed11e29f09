#pragma once

#include <memory>
#include <vector>

#include "alliance/screens/joining/SearchGuildItem.h"

/// Two alliances that a search has found, side by side.
class SearchGuildRow : public Engine::Component {
public:
    /// One or two.
    void SetItems(const std::vector<std::shared_ptr<GuildInfo>>& found);

private:
    Engine::FieldList<SearchGuildItem> items{this, "items", 2};
};
