/*
 * Adds up the seconds that a choice takes off a job, multiplying in 64 bits so that large counts
 * do not overflow an int.
 */
#include "items/screens/speedup/SpeedUpChoice.h"

#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"

int SpeedUpSeconds(const ItemInfoBind& item) {
    const auto* const effect = item.BaseData->ItemEffectSetting();
    return effect ? effect->Value1 : 0;
}

std::int64_t SpeedUpSeconds(const SpeedUpChoice& choice) {
    std::int64_t total = 0;
    for (const auto& [item, count] : choice) total += std::int64_t(SpeedUpSeconds(*item)) * count;
    return total;
}
