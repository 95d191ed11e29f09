// Getting a part material out of the other qualities of its group.

#include <algorithm>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "items/ItemSystem.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/ships/PartSettings.h"
#include "ui/hints/HintManager.h"

namespace {

/// What the player has of a material and of its group. Places count the qualities from 0.
class MaterialStock {
public:
    // The size of ids and amounts, and the bound for walks towards the higher qualities.
    static constexpr int Places = 5;

    // An unknown item leaves own and place empty, so Covers refuses any amount, even 0. An item
    // without a group has own alone, and FromBelow and FromAbove then give 0.
    MaterialStock(const ItemSystem& items, int itemId) {
        const ItemSystem::Item item = items.GetItem(itemId);
        if (!item) {
            Debug::LogErrorFormat("The item table lacks the material {0}", itemId);
            return;
        }
        own = item->Amount;
        if (const auto* const group = TableManager::MaterialGroupSettings::GetGroupOf(*item->BaseData)) {
            ids = group->Items();
            // Table qualities start at 1 and places at 0, so quality 3 is place 2.
            place = item->BaseData->Quality - 1;
            std::ranges::transform(ids, amounts.begin(), [&items](int id) { return items.GetItemAmount(id); });
        }
    }

    bool Covers(int need, std::int64_t more) const { return own && *own + more >= need; }
    // Carries whole pieces upwards and drops the remainder at each step. With fuse 4, place 2 and
    // 9 and 3 pieces below, 9 / 4 gives 2, then (2 + 3) / 4 gives 1.
    std::int64_t FromBelow() const {
        std::int64_t made = 0;
        for (int lower = 0; lower < place.value_or(0); ++lower) made = (made + amounts[lower]) / fuse;
        return made;
    }
    // Carries downwards from the top, so nothing is lost to rounding. With fuse 4, place 2, one
    // piece at place 4 and two at place 3, the steps are 1 * 4 = 4 and (4 + 2) * 4 = 24.
    // Saturating before each multiplication keeps the product within 64 bits.
    std::int64_t FromAbove() const {
        std::int64_t made = 0;
        for (int higher = Places - 1; higher > place.value_or(Places); --higher)
            made = std::int64_t(Core::Saturate(made + amounts[higher])) * fuse;
        return made;
    }

    // At least 1, because FromBelow divides by it.
    const int fuse = std::max(1, TableManager::ParameterSettings::SingleSetting().PartMaterialFuse);
    std::optional<int> own;    ///< none for an unknown item
    std::optional<int> place;  ///< none without a group
    std::array<int, Places> ids{}, amounts{};
};

/// Makes the last ones of what is left over of several lower qualities, the best first. The lowest makes up for the
/// rest, whether or not it is there.
void MixLeftovers(const MaterialStock& stock, int missing, ItemSystem::AffectedMaterial& plan) {
    // Needs a place, and the counts that TryComposeCheck has already put into the plan. With fuse
    // 4, one piece missing at place 2 and 3 and 8 unspent at places 1 and 0, it takes 3 of the 4
    // wanted at place 1, then 1 * 4 = 4 at place 0.
    for (int lower = *stock.place - 1; lower >= 0 && missing > 0; --lower) {
        int& count = plan.spent[lower].count;
        missing = Core::Saturate(std::int64_t(missing) * stock.fuse);
        // Subtracting count leaves only what the whole compositions have not used.
        const int taken = lower == 0 ? missing : std::min(missing, stock.amounts[lower] - count);
        count = Core::Saturate(std::int64_t(count) + taken);
        missing -= taken;
    }
}

}  // namespace

bool ItemSystem::CheckMaterialEnough(int itemId, int needAmount) const {
    HOTFIX(CheckMaterialEnough, itemId, needAmount);
    const MaterialStock stock(*this, itemId);
    // The two yields can be added because they draw on separate qualities.
    return stock.Covers(needAmount, stock.FromBelow() + stock.FromAbove());
}

bool ItemSystem::AfterComposeCheckMaterialEnough(int itemId, int needAmount) const {
    HOTFIX(AfterComposeCheckMaterialEnough, itemId, needAmount);
    const MaterialStock stock(*this, itemId);
    return stock.Covers(needAmount, stock.FromBelow());
}

bool ItemSystem::AfterDecomposeCheckMaterialEnough(int itemId, int needAmount) const {
    HOTFIX(AfterDecomposeCheckMaterialEnough, itemId, needAmount);
    const MaterialStock stock(*this, itemId);
    return stock.Covers(needAmount, stock.FromAbove());
}

bool ItemSystem::CanCraftOrUpgrade(const TableManager::PartBaseSetting& part, ItemQualityLevel quality) const {
    HOTFIX(CanCraftOrUpgrade, part, quality);
    if (quality == ItemQualityLevel::Legendary) return false;
    int recipeId = part.Requirement;
    // A part without a quality is crafted from its own recipe. Otherwise the recipe of the next
    // quality counts, and a missing next quality ends as recipe 0, which is refused.
    if (quality != ItemQualityLevel::NoQuality) {
        const auto* const next = part.PartQualitySetting(int(quality) + 1);
        recipeId = next ? next->Requirement : 0;
    }
    if (recipeId == 0) return false;
    const auto* const recipe = TableManager::ManufactureSettings::Get(recipeId);
    const auto materials = recipe ? recipe->GetMeterialList() : nullptr;
    // A recipe that is not found, or that has no material list, demands nothing and passes.
    bool isEnough = true;
    if (materials)
        for (const auto* const material : *materials)
            isEnough &= CheckMaterialEnough(material->ItemID, material->ItemAmount);
    return isEnough;
}

ItemSystem::AffectedMaterial ItemSystem::GetAffectedMaterial(int itemId, int needAmount) const {
    HOTFIX(GetAffectedMaterial, itemId, needAmount);
    const MaterialStock stock(*this, itemId);
    // Enough in stock means that no other quality is touched, so spent stays at its defaults.
    if (stock.Covers(needAmount, 0)) return {.resultAmount = needAmount};
    if (!stock.place) return {};

    AffectedMaterial plan{.resultAmount = *stock.own};
    int need = Core::Saturate(std::int64_t(needAmount) - *stock.own);
    // From the neighbouring quality outwards.
    const auto isCoveredBy = [&](auto takeFrom, int direction) {
        // What one step is worth, multiplied by fuse per quality: with fuse 4 the neighbour has
        // unit 4 and the one beyond it 16.
        std::int64_t unit = 1;
        for (int source = *stock.place + direction; source >= 0 && source < stock.Places; source += direction) {
            unit = Core::Saturate(unit * stock.fuse);
            plan.spent[source].itemId = stock.ids[source];
            if (takeFrom(stock.amounts[source], need, unit, plan.spent[source].count, plan.resultAmount)) return true;
        }
        return false;
    };
    // Higher qualities come first. Below place 2 there is at most one lower quality, so there are
    // no leftovers of several to mix.
    if (isCoveredBy(&TryDecomposeCheck, +1) || isCoveredBy(&TryComposeCheck, -1) || *stock.place < 2) return plan;
    MixLeftovers(stock, need, plan);
    plan.resultAmount = needAmount;
    return plan;
}

// Rounds the pieces to break up upwards, so the result may exceed the need. With need 5 and unit 4
// it wants 2 pieces: owning 3 yields 8 and succeeds, while owning 1 yields 4 and leaves need at 1.
bool ItemSystem::TryDecomposeCheck(int ownAmount, int& need, std::int64_t unit, int& usedCount, int& resultAmount) {
    HOTFIX_STATIC(ItemSystem, TryDecomposeCheck, ownAmount, need, unit, usedCount, resultAmount);
    const std::int64_t wanted = (need + unit - 1) / unit;
    usedCount = int(std::min<std::int64_t>(wanted, ownAmount));
    resultAmount = Core::Saturate(resultAmount + usedCount * unit);
    if (wanted <= ownAmount) return true;
    need = Core::Saturate(need - usedCount * unit);
    return false;
}

// Here unit is the number of pieces that make one, and only whole results count. With 9 owned,
// unit 4 and need 3 it makes 2 from 8 pieces, leaves need at 1 and one piece for MixLeftovers.
bool ItemSystem::TryComposeCheck(int ownAmount, int& need, std::int64_t unit, int& usedCount, int& resultAmount) {
    HOTFIX_STATIC(ItemSystem, TryComposeCheck, ownAmount, need, unit, usedCount, resultAmount);
    const std::int64_t made = std::min<std::int64_t>(need, ownAmount / unit);
    usedCount = int(made * unit);
    resultAmount = Core::Saturate(resultAmount + made);
    if (made == need) return true;
    need = Core::Saturate(need - made);
    return false;
}

void ItemSystem::ShowNotEnoughMaterialHint() const {
    HOTFIX(ShowNotEnoughMaterialHint);
    HintManager::PushHintMessage("{UI_Factory_Info_49}");
}
