#pragma once

#include <string_view>
#include <vector>

#include "ships/screens/details/ShipAttrItem.h"
#include "ui/lists/RecordRows.h"

/// Lists attributes under a title. Without any it hides.
class ShipAttrGroup : public Engine::Component {
public:
    /// The type of each attribute with its value.
    using Attributes = std::vector<std::pair<int, float>>;

    void RefreshView(std::string_view titleKey, const Attributes& attributes);

private:
    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText"};
    Engine::Field<ShipAttrItem> ShipAttrObj{this, "ShipAttrObj"};  ///< the first item

    RecordRows _shipUIList;
};
