#pragma once

#include <memory>
#include <vector>

#include "core/types/OrderedMap.h"
#include "protocol/messages/Forward.h"

/// A line of the log.
struct GuildWarehouseLogExt {
    std::shared_ptr<const Wire::GuildWarehouseLog> Entry;
    /// It stands for the taxes of one moment, none of which had room. The entry then tells only that, and the time.
    bool IsAllOverLimit = false;
};

/// What the alliance has collected in taxes, and the pages of its log that were asked for.
class WareHouseInfo {
public:
    using Log = std::vector<GuildWarehouseLogExt>;
    static constexpr int AllResourceCount = 4;

    /// Exchanges happen by themselves. It follows only what the server reports.
    bool AutoConvert = false;

    /// Replaces all items.
    void Load(const Wire::MSG_GS2CL_LOAD_GUILD_WAREHOUSE_RESPONSE& response);
    /// Replaces those that it names.
    void Load(const Wire::MSG_GS2CL_GUILD_WAREHOUSE_CHANGE_NOTIFY& notify);
    /// Appends a page to the log.
    void Load(const Wire::MSG_GS2CL_GET_GUILD_WAREHOUSE_LOG_RESPONSE& response);

    /// Null when there never was any.
    std::shared_ptr<Wire::ItemInfo> GetItemInfo(int itemId) const;
    Log& WarehouseLog() { return _warehouseLog; }
    const Log& WarehouseLog() const { return _warehouseLog; }
    /// Where the next page begins; 0, which means the first page, while the log is empty.
    int GetLastLogTime() const;

private:
    void CombineLogProcess();
    /// Whether so many entries from this one on are of one moment and all over the limit.
    bool TimeOffsetCheck(std::size_t first, std::size_t count) const;

    Core::OrderedMap<int, std::shared_ptr<Wire::ItemInfo>> _itemInfos;
    Log _warehouseLog;
};
