#pragma once

#include <gtest/gtest.h>

#include "player/system/PlayerSystem.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

/// The client has added up each attribute to what the server works out anew.
inline void ExpectSameAttributes(const PlayerSystem& player, Player& onServer) {
    const Attributes summed(onServer);
    for (const auto& row : TableManager::AttributeTypeSettings::GetAll()) {
        const int id = row.AttributeTypeID, type = id / 100, target = id % 100;
        const double here = double(player.GetAbilityValue(type, target)) + player.GetAbilityIntValue(type, target) +
                            double(player.GetAbilityLongValue(type, target));
        EXPECT_NEAR(here, summed[id], 1e-4) << "attribute " << id;
    }
}

}  // namespace Standin
