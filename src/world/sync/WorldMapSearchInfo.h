#pragma once

#include <memory>

#include "net/queries/IRequestWaitingData.h"
#include "protocol/messages/Forward.h"

enum class EAreaSearchType : std::int32_t;

/// What the server found last in one kind of search.
class WorldMapSearchInfo final : public IRequestWaitingData<int, Wire::MSG_GS2CL_AREA_SEARCH_RESPONSE> {
public:
    /// Null before the first answer. The nearest to the player's capital come first.
    std::shared_ptr<const Wire::MSG_GS2CL_AREA_SEARCH_RESPONSE> Info;

    EAreaSearchType Type() const { return EAreaSearchType(_type); }
    const int& DataKey() const override { return _type; }
    void SetDataKey(const int& key) override { _type = key; }
    void Update(const Wire::MSG_GS2CL_AREA_SEARCH_RESPONSE& dataSource) override;

private:
    int _type = 0;
};
