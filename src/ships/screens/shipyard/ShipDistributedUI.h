#pragma once

#include <map>

#include "ui/numbers/AmountText.h"
#include "ui/windows/UIRootHandler.h"

/// Lists how many ships of each type and level there are. They are the player's at home and in his troops, unless the
/// window is opened with other counts: a std::map<int, int> by ship id.
class ShipDistributedUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

private:
    void OnRefresh();
    void RefreshShipCount();
    void RefreshText();

    /// Five levels for each type.
    Engine::FieldList<AmountText> ShipAmountTexts{this, "ShipAmountTexts", 20};

    std::map<int, int> _shipCountDict;
};
