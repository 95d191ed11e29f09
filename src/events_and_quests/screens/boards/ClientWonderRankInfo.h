#pragma once

#include <memory>

#include "protocol/messages/Store.h"
#include "tables/world/WorldBuildingSettings.h"

/// An alliance in the ranking of a wonder.
struct ClientWonderRankInfo {
    ClientWonderRankInfo(int rank, std::shared_ptr<const Wire::WonderRankInfo> wonder, int buildingId,
                         Wire::EClientActivityStatus status)
        : WonderInfo(std::move(wonder)),
          Rank(rank),
          BuildingSetting(TableManager::WorldBuildingSettings::Get(buildingId)),
          ActivityStatus(status) {}

    std::shared_ptr<const Wire::WonderRankInfo> WonderInfo;
    int Rank;                                                   ///< from 1; 0 for none
    const TableManager::WorldBuildingSetting* BuildingSetting;  ///< null when the tables lack the wonder
    Wire::EClientActivityStatus ActivityStatus;                 ///< when the ranking came
};
