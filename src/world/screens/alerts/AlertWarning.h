#pragma once

#include <set>

#include "world/screens/alerts/AlertPage.h"
#include "world/screens/alerts/IAlertItemContainer.h"

class AlertConflictItem;
class AlertFleetItem;
class AlertItem;
class ItemUseOrBuyView;
class UITextHandler;

namespace Engine {
class Button;
}

/// Lists the attacks and scouts that are on their way, those first that arrive first, and offers a shield against them.
/// Whatever changes in the list closes the details of all fleets.
class AlertWarning : public AlertPage, public IAlertFleetItemContainer {
public:
    using AlertPage::Packet;

    void OnCreated() override;

    void Refresh() override;
    void UseCapitalShield();

    // For the rows.
    int GetAlertState(ETroopType troopType) const override;
    bool GetItemState(const Packet& packet) const override;
    void ToggleState(const Packet& packet) override;
    void LayoutImmediately() override;

private:
    static constexpr int ShieldItemId = 27402;

    Engine::Field<AlertFleetItem> _warningItem{this, "_warningItem"};
    Engine::Field<AlertItem> _scoutItem{this, "_scoutItem"};
    Engine::Field<AlertConflictItem> _conflictItem{this, "_conflictItem"};
    Engine::Field<Engine::Button> _useCapitalShield{this, "_useCapitalShield"};
    Engine::Field<UITextHandler> _effectDuration{this, "_effectDuration"};  ///< how long that item shields
    Engine::Field<ItemUseOrBuyView> _itemUseOrBuyRoot{this, "_itemUseOrBuyRoot"};

    std::set<Packet> _expendedPackets;  ///< whose fleets are shown
};
