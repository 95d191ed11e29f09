/*
 * Turns a job's base time and materials into its real duration and its price in gold. The price
 * for a ManufactureSetting is built in two parts: missing items at their own gold valuation, and
 * missing resources together with the shortened time, which go through the second
 * FinishAtOnceGold. Nothing is stored or spent here; the functions read the player, the inventory
 * and the parameter tables.
 */
#include "items/WorkingFormula.h"

#include <algorithm>
#include <map>

#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Saturate.h"
#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "items/ItemSystem.h"
#include "items/MaterialCheck.h"
#include "player/system/PlayerSystem.h"
#include "tables/Formula.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"

namespace {

// May give null, so callers test the result before they use it.
template <class T>
const T* SubsystemOf(WorkingFormula::Manager usedSystem) {
    using Subsystems::SystemManagerExtension;
    return SystemManagerExtension::GetSubsystem<T>(usedSystem ? usedSystem
                                                              : SystemManagerExtension::ProcessWideManager());
}

}  // namespace

float WorkingFormula::TotalWorkTimeBonus(int attribute, Manager usedSystem) {
    HOTFIX_STATIC(WorkingFormula, TotalWorkTimeBonus, attribute, usedSystem);
    const auto* const player = SubsystemOf<PlayerSystem>(usedSystem);
    // An attribute value of 0.25 gives 1.25. Without a player the divisor is 1 and leaves times as
    // they are.
    return player ? 1 + player->GetAttributeValue(attribute) : 1;
}

std::int64_t WorkingFormula::RemainingWorkTime(int attribute, std::int64_t requireTime, Manager usedSystem) {
    HOTFIX_STATIC(WorkingFormula, RemainingWorkTime, attribute, requireTime, usedSystem);
    auto seconds = float(requireTime);
    // Ship fixing has its table factor applied before the bonus divides the time. For another job,
    // 100 seconds at a bonus of 1.5 become 66, as the fraction is dropped.
    if (attribute == AttributeType::WorkBonusShipFixing)
        seconds *= TableManager::ParameterSettings::SingleSetting().ShipFixWorkTime_1;
    return Core::RoundDown(seconds / TotalWorkTimeBonus(attribute, usedSystem));
}

int WorkingFormula::FinishAtOnceGold(int attribute, const TableManager::ManufactureSetting& requirement,
                                     Manager usedSystem) {
    HOTFIX_STATIC(WorkingFormula, FinishAtOnceGold, attribute, requirement, usedSystem);
    const auto* const player = SubsystemOf<PlayerSystem>(usedSystem);
    const auto* const items = SubsystemOf<ItemSystem>(usedSystem);
    if (!player || !items) return 0;

    // Needs are summed by type before they are compared with the stock: two entries of 300 food
    // against 500 owned lack 100, though neither would alone.
    std::map<EItemType, std::int64_t> resources;
    std::int64_t goldForItems = 0;
    if (const auto materials = requirement.GetMeterialList()) {
        for (const auto* const material : *materials) {
            const auto* const item = material->ItemSetting();
            if (!item) continue;
            const std::int64_t needed = material->ItemAmount;
            // What is not a resource of the player is priced at once: 3 owned of 5 needed, at a
            // valuation of 20, adds 40 gold.
            if (MaterialCheck::ResourceOf(*player, EItemType(item->Type)))
                resources[EItemType(item->Type)] += needed;
            else if (const int owned = items->GetItemAmount(item->ItemID); owned < needed)
                goldForItems += Core::Saturate((needed - owned) * item->GoldValuation);
        }
    }
    // The floor of 0 keeps a surplus of one resource from paying for another.
    const auto lacking = [&](EItemType type) {
        return std::max<std::int64_t>(0, resources[type] - *MaterialCheck::ResourceOf(*player, type));
    };
    using enum EItemType;
    // The order is food, oil, metal, uranium, unlike that of the cards. The parameters share one
    // type, so a swap would compile and charge the wrong rate.
    return Core::Saturate(goldForItems +
                          FinishAtOnceGold(lacking(eFOOD), lacking(eOIL), lacking(eMETAL), lacking(eURANIUM),
                                           RemainingWorkTime(attribute, requirement.RequirementTime, usedSystem)));
}

int WorkingFormula::FinishAtOnceGold(std::int64_t food, std::int64_t oil, std::int64_t metal, std::int64_t uranium,
                                     std::int64_t workTime) {
    HOTFIX_STATIC(WorkingFormula, FinishAtOnceGold, food, oil, metal, uranium, workTime);
    const auto& P = TableManager::ParameterSettings::SingleSetting();
    const float forResources = float(food) * P.FoodToGoldRate + float(oil) * P.OilToGoldRate +
                               float(metal) * P.MetalToGoldRate + float(uranium) * P.UraniumToGoldRate;
    // Fractions are added before the one rounding up: 0.4 for food and 0.4 for oil make 1, not 2.
    return Core::RoundUp(forResources + float(Formula::WorkTimeToGold(workTime)));
}
