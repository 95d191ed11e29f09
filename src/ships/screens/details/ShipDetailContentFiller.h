#pragma once

#include <map>
#include <string>
#include <vector>

#include "tables/ships/ShipTypes.h"
#include "views/items/DetailFormUiInitData.h"

/// The kinds of attribute that parts add to a ship.
NAMED_ENUM(ShipAttributeType, Attack = 1, Defense = 2, Accuracy = 3, Dodge = 4, CriticalRate = 5, DamageReduceRate = 6,
           Speed = 7, Detect = 8, Antidetect = 9, MaxHp = 10);

/// A row of the sheet.
struct ShipDetailInfo {
    std::string Describe;
    std::string Value;
    int Type = 0;  ///< 1 for the heading
};

/// The sheet with all figures of a type and level of ship, with the parts that the player's ships of this type carry.
/// It is empty for a ship that there is not.
class ShipDetailContentFiller : public IAbilityFormListContentFiller {
public:
    enum class CellType { Content = 0, SubTitle = 1 };

    ShipDetailContentFiller(EShipType type, int level);

    int GetItemCount() override;
    int GetItemType(int index) override;
    void UpdateListItem(int index, int itemType, FormUiItem& row) override;

    /// What the parts add, without its fraction.
    float GetValue(ShipAttributeType kind) const;

private:
    std::vector<ShipDetailInfo> _info;
    std::map<int, float> _partAttribute;
};
