/*
 * Adds a running number, a position and a click that leads to the tower to GuildBuildingStateView,
 * whose constructor takes three names from this class.
 */
#pragma once

#include "alliance/screens/buildings/GuildBuildingStateView.h"

class LocationTextUI;

/// One tower in the list of a kind.
class AllianceTowerItem : public GuildBuildingStateView {
public:
    AllianceTowerItem() : GuildBuildingStateView({"hpText", "stateRestTimeText", "stateIconSetting"}) {}

    void SetTowerInfo(int index, const std::shared_ptr<GuildBuildingInfo>& buildingInfo);
    void OnGotoClick();

private:
    Engine::Field<Engine::Text> indexText{this, "indexText"};
    Engine::Field<LocationTextUI> positionText{this, "positionText"};
};
