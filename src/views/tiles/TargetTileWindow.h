#pragma once

#include "views/tiles/TileWindow.h"

class AmountText;
class LocationTextUI;
class TimeText;

/// Base of those about something that can be scouted: a panel of theirs tells the cost and the time first.
class TargetTileWindow : public TileWindow {
public:
    Engine::Field<Engine::SceneObject> scoutPanel{this, "scoutPanel"};
    Engine::Field<LocationTextUI> scoutPositionText{this, "scoutPositionText"};
    Engine::Field<TimeText> scoutTimeText{this, "scoutTimeText"};
    Engine::Field<AmountText> scoutGoldText{this, "scoutGoldText"};  ///< the cost, which is food

    void OnCreated() override;
    void OnShow() override;
    void OnHideScoutPanelClick();

protected:
    /// The player's troops have changed, perhaps the one that is there.
    virtual void OnTroopsChanged() {}
    /// Check first whether a troop can leave. The coordinates lead to the middle of a square with so many tiles a side.
    void OpenScoutPanel(int cost, int shownSize);
    /// Sends the scout at the cost that the panel shows, and hides the window. Check the target first.
    void SendScout();

private:
    int _scoutCost = 0;
};
