#pragma once

#include <vector>

#include "net/queries/IRequestWaitingData.h"
#include "protocol/messages/Forward.h"
#include "world/WorldTypes.h"
#include "world/map/ResourceTileInfo.h"

/// The rich fields in the alliance's territory, as of the last answer.
class SuperMineInfoList final
    : public IRequestWaitingData<int, Wire::MSG_GS2CL_RESOURCE_TILE_QUERY_TILE_LIST_RESPONSE> {
public:
    /// A client has one such list.
    static constexpr int OnlyKey = 0;

    struct ResourceTileInfoWrap {
        WorldMapPosition position;
        ResourceTileInfo mineInfo;
    };

    const std::vector<ResourceTileInfoWrap>& List() const { return _list; }

    const int& DataKey() const override { return OnlyKey; }
    void SetDataKey(const int&) override {}
    void Update(const Wire::MSG_GS2CL_RESOURCE_TILE_QUERY_TILE_LIST_RESPONSE& answer) override;

private:
    std::vector<ResourceTileInfoWrap> _list;
};
