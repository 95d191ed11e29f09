/*
 * Holds the piggy bank's state from the server and works out its capacity and bonus from the level
 * tables. The two table rows are looked up on first use and kept until UpdatePiggy sees another
 * level. The amounts are computed afresh from the buffer at each call.
 */
#include "store/PiggyInfo.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "protocol/messages/Store.h"
#include "store/StoreSystemEvents.h"
#include "tables/growth/PlayerLevelSettings.h"

using TableManager::LevelFunctionSetting;
using TableManager::LevelFunctionType;

namespace {

// Takes the cache by reference so that it can fill it. A missing row stays null, so the next call
// searches again.
const LevelFunctionSetting* LookUpOnce(const LevelFunctionSetting*& kept, LevelFunctionType type, int level) {
    if (!kept) kept = TableManager::LevelFunctionSettings::GetSettingByTypeAndLevel(int(type), level);
    return kept;
}

}  // namespace

PiggyInfo::PiggyInfo(const Wire::Piggy& piggy, const TableManager::CashFlowSetting& cashSetting, int platfrom)
    : StoreInfo(cashSetting, platfrom), Piggy(std::make_shared<Wire::Piggy>(piggy)) {}

const LevelFunctionSetting* PiggyInfo::CapacitySetting() const {
    HOTFIX(CapacitySetting);
    return LookUpOnce(_capacitySetting, LevelFunctionType::PiggyAccumulate, Piggy->level);
}

const LevelFunctionSetting* PiggyInfo::ExtraBufferSetting() const {
    HOTFIX(ExtraBufferSetting);
    return LookUpOnce(_extraBufferSetting, LevelFunctionType::PiggyExtraBuffer, Piggy->level);
}

bool PiggyInfo::IsBufferFull() const {
    HOTFIX(IsBufferFull);
    return CapacitySetting() && Piggy->buffer >= CapacitySetting()->Value1;
}

int PiggyInfo::BufferWithLimit() const {
    HOTFIX(BufferWithLimit);
    return IsBufferFull() ? CapacitySetting()->Value1 : Piggy->buffer.Value();
}

int PiggyInfo::GetExtraBonus() const {
    HOTFIX(GetExtraBonus);
    // The percentage applies to the whole buffer, also to what exceeds the capacity: 250 gold at a
    // Value1 of 20 gives 50. The product is formed in 64 bits, since it can outgrow an int before
    // the division.
    if (const auto* const extra = ExtraBufferSetting())
        return Core::Saturate(std::int64_t(Piggy->buffer) * extra->Value1 / 100);
    Debug::LogErrorFormat("LevelFunctionSetting is null type:{0}, level:{1}", int(LevelFunctionType::PiggyExtraBuffer),
                          Piggy->level.Value());
    return 0;
}

int PiggyInfo::BufferWithExtraBonus() const {
    HOTFIX(BufferWithExtraBonus);
    return Core::Saturate(std::int64_t(Piggy->buffer) + GetExtraBonus());
}

void PiggyInfo::UpdatePiggy(const Wire::Piggy& piggy, bool isNotify, EventSystem& bus) {
    HOTFIX(UpdatePiggy, piggy, isNotify, bus);
    // Must come before the buffer is overwritten below, as the event carries both the new and the
    // old amount.
    if (isNotify && piggy.buffer >= Piggy->buffer)
        bus.SendEvent(PiggyAccumulateGoldEvent::Allocate(piggy.buffer, Piggy->buffer));
    if (piggy.level.Specified() && piggy.level != Piggy->level) {
        Piggy->level = piggy.level;
        // Both rows belong to the old level; if they were kept, capacity and bonus would go on
        // following it.
        _capacitySetting = _extraBufferSetting = nullptr;
    }
    if (piggy.buffer.Specified()) Piggy->buffer = piggy.buffer;
}
