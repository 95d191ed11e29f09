/*
 * Holds the reinforcements of one building under its area object id, the key by which
 * GuildBuildingSystem finds the record that an answer belongs to.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "net/queries/IRequestWaitingData.h"
#include "protocol/messages/Forward.h"

/// Who reinforces a building, as of the last answer.
class GuildBuildingReinforceInfo final
    : public IRequestWaitingData<std::uint64_t, Wire::MSG_GS2CL_LOAD_GUILD_BUILDING_REINFORCEMENTS_RESPONSE> {
public:
    std::uint64_t AreaObjectId = 0;
    std::vector<std::shared_ptr<Wire::ReinforcementPacket>> ReinforcingPlayer;

    GuildBuildingReinforceInfo() = default;
    explicit GuildBuildingReinforceInfo(std::uint64_t areaObjectId) : AreaObjectId(areaObjectId) {}

    // A reference to the field itself, so it follows SetDataKey and Update.
    const std::uint64_t& DataKey() const override { return AreaObjectId; }
    void SetDataKey(const std::uint64_t& key) override { AreaObjectId = key; }
    void Update(const Wire::MSG_GS2CL_LOAD_GUILD_BUILDING_REINFORCEMENTS_RESPONSE& dataSource) override;
};
