#pragma once

#include <cstdint>
#include <vector>

#include "net/queries/IRequestWaitingData.h"
#include "protocol/messages/Forward.h"
#include "world/weapons/WeaponEffectClientInfo.h"

/// The effects on one object of the map, as the server last told them. The key 0 stands for the player's own capital.
class WeaponEffectAtTile final
    : public IRequestWaitingData<std::uint64_t, Wire::MSG_GS2CL_WEAPON_QUERY_WAEPON_EFFECTS_RESPONSE> {
public:
    std::vector<WeaponEffectClientInfo> WeaponEffects;  ///< sorted

    const std::uint64_t& DataKey() const override { return _dataKey; }
    void SetDataKey(const std::uint64_t& key) override { _dataKey = key; }
    void Update(const Wire::MSG_GS2CL_WEAPON_QUERY_WAEPON_EFFECTS_RESPONSE& response) override;

private:
    std::uint64_t _dataKey = 0;
};
