#pragma once

#include "views/requirements/BaseAbilityList.h"

/// What an alliance has from a building on the world map. Its level changes nothing.
class WorldBuildingAbilityList : public BaseAbilityList {
public:
    void ShowAbilityList(int buildingId, int level);

protected:
    void DoUpdateAbilityValue(std::shared_ptr<AbilityContentSet>& contents) override;

private:
    int _buildingId = 0;
    int _level = 0;
};
