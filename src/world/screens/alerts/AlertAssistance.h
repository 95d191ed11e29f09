#pragma once

#include "world/screens/alerts/AlertPage.h"
#include "world/screens/alerts/IAlertItemContainer.h"

class AlertItem;

/// Lists the friends who are on their way to the player, those first who sail the shortest time.
class AlertAssistance : public AlertPage, public IAlertItemContainer {
public:
    void Refresh() override;

    /// For the rows.
    int GetAlertState(ETroopType troopType) const override;

private:
    Engine::Field<AlertItem> _assistanceItem{this, "_assistanceItem"};
};
