/*
 * Holds the warehouse's items by id and its log as a growing list of lines. A full load starts the
 * items anew, while a change notice overwrites single ones. Each log page is appended and the
 * whole log is then condensed, so that a group of taxes lost to the limit takes one line.
 */
#include "alliance/model/WareHouseInfo.h"

#include <span>

#include "engine/script/Hotfix.h"
#include "protocol/codec/TakeIfPresent.h"
#include "protocol/messages/Alliance.h"

void WareHouseInfo::Load(const Wire::MSG_GS2CL_LOAD_GUILD_WAREHOUSE_RESPONSE& response) {
    HOTFIX(Load, response);
    TakeIfPresent(AutoConvert, response.autoConvert);
    _itemInfos.clear();
    for (const auto& item : response.content) _itemInfos.try_emplace(item->id, item);
}

void WareHouseInfo::Load(const Wire::MSG_GS2CL_GUILD_WAREHOUSE_CHANGE_NOTIFY& notify) {
    HOTFIX(Load, notify);
    TakeIfPresent(AutoConvert, notify.autoConvert);
    // Here the newer record must win, so it is assigned over the stored one; try_emplace would
    // keep the old.
    for (const auto& item : notify.content) _itemInfos.insert_or_assign(item->id, item);
}

void WareHouseInfo::Load(const Wire::MSG_GS2CL_GET_GUILD_WAREHOUSE_LOG_RESPONSE& response) {
    HOTFIX(Load, response);
    for (const auto& entry : response.logs) _warehouseLog.push_back({entry});
    CombineLogProcess();
}

std::shared_ptr<Wire::ItemInfo> WareHouseInfo::GetItemInfo(int itemId) const {
    HOTFIX(GetItemInfo, itemId);
    const auto found = _itemInfos.find(itemId);
    return found == _itemInfos.end() ? nullptr : found->second;
}

int WareHouseInfo::GetLastLogTime() const {
    HOTFIX(GetLastLogTime);
    // A condensed line keeps the time of its group, so this value is the same before and after
    // condensing.
    return _warehouseLog.empty() ? 0 : _warehouseLog.back().Entry->timeOffset.Value();
}

/// Over the whole log, since the end of a page may part a group.
void WareHouseInfo::CombineLogProcess() {
    HOTFIX(CombineLogProcess);
    Log combined;
    for (std::size_t i = 0; i < _warehouseLog.size();) {
        const auto& entry = _warehouseLog[i].Entry;
        const bool isTax =
            entry->type == EGuildWarehouseLogType::eMINER_TAX || entry->type == EGuildWarehouseLogType::eGUILD_AREA_TAX;
        // Four matching lines become one and the index jumps past them. With five such lines of
        // the same time, the first four merge and the fifth stays on its own.
        if (isTax && TimeOffsetCheck(i, AllResourceCount)) {
            // A new record is made because the entries are const and shared with the response.
            const auto group = std::make_shared<Wire::GuildWarehouseLog>();
            group->timeOffset = entry->timeOffset;
            group->isOverLimit = true;
            combined.push_back({group, true});
            i += AllResourceCount;
        } else {
            combined.push_back(_warehouseLog[i]);
            ++i;
        }
    }
    _warehouseLog = std::move(combined);
}

bool WareHouseInfo::TimeOffsetCheck(std::size_t first, std::size_t count) const {
    HOTFIX(TimeOffsetCheck, first, count);
    if (first + count > _warehouseLog.size()) return false;
    return std::ranges::all_of(std::span(_warehouseLog).subspan(first, count), [&](const auto& line) {
        return line.Entry->isOverLimit && line.Entry->timeOffset == _warehouseLog[first].Entry->timeOffset;
    });
}
