/*
 * Loads power towers and the random effects they can have, resolves the ids in a tower row to rows
 * of other tables, and derives the tower's range of power. The nine effect columns are first
 * reduced to a list of existing effect rows; MinPower and MaxPower both walk that list and put
 * each effect through GetPower, so their results are comparable. The materials check follows the
 * tower's requirement to its manufacture row and leaves the question of what the player owns to a
 * function supplied through GameSources.
 */
#include "tables/base/PowerTowerSettings.h"

#include <algorithm>
#include <limits>

#include "battle/formulas/GetFrag.h"
#include "engine/loop/Runtime.h"
#include "tables/GameSources.h"
#include "tables/PowerFormula.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/world/EffectResourcesSettings.h"

namespace TableManager {

using CommonUtility::LogTag;

// The column names are the keys by which table data reaches the fields, so a name must match the
// table exactly. Every effect id is paired with the rate column of the same number, and the
// entries with a third part also check the value, mostly that the row it names exists.
PowerTowerSettings::PowerTowerSettings()
    : Table("PowerTower.bytes", {{"PowerTowerID", &Row::PowerTowerID},
                                 {"Name", &Row::Name, TextKey},
                                 {"Level", &Row::Level},
                                 {"Type", &Row::Type},
                                 {"BuildingResources", &Row::BuildingResources, BuildingResourcesSettings::Has},
                                 {"RandomEffect1", &Row::RandomEffect1, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate1", &Row::RandomEffectRate1},
                                 {"RandomEffect2", &Row::RandomEffect2, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate2", &Row::RandomEffectRate2},
                                 {"RandomEffect3", &Row::RandomEffect3, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate3", &Row::RandomEffectRate3},
                                 {"RandomEffect4", &Row::RandomEffect4, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate4", &Row::RandomEffectRate4},
                                 {"RandomEffect5", &Row::RandomEffect5, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate5", &Row::RandomEffectRate5},
                                 {"RandomEffect6", &Row::RandomEffect6, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate6", &Row::RandomEffectRate6},
                                 {"RandomEffect7", &Row::RandomEffect7, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate7", &Row::RandomEffectRate7},
                                 {"RandomEffect8", &Row::RandomEffect8, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate8", &Row::RandomEffectRate8},
                                 {"RandomEffect9", &Row::RandomEffect9, PowerTowerEffectSettings::Has},
                                 {"RandomEffectRate9", &Row::RandomEffectRate9},
                                 {"Requirement", &Row::Requirement, ManufactureSettings::Has},
                                 {"ExtractItem", &Row::ExtractItem, ItemSettings::Has},
                                 {"ItemAmount", &Row::ItemAmount},
                                 {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                                 {"Info", &Row::Info, TextKey},
                                 {"BuildingResources2", &Row::BuildingResources2, BuildingResourcesSettings::Has},
                                 {"ChargeEffect", &Row::ChargeEffect, EffectResourcesSettings::Has},
                                 {"BuildingName", &Row::BuildingName, TextKey},
                                 {"LogName", &Row::LogName}}) {}

// The lookup gets its own message, with the id in place of {0}, so that a missing row can be
// traced to this column.
const ManufactureSetting* PowerTowerSetting::RequirementSetting() const {
    return _requirement.Find(ManufactureSettings::Get, Requirement, "Requirement id :{0} not exist in Manufacture.xlsx",
                             LogTag::Default);
}

const BuildingResourcesSetting* PowerTowerSetting::BuildingResourceSetting() const {
    return _model.Find(BuildingResourcesSettings::Get, BuildingResources,
                       "BuildingResources id :{0} not exist in BuildingResources.xlsx", LogTag::Default);
}

// The second model has a reference of its own, apart from the first one, because the two columns
// can name different rows.
const BuildingResourcesSetting* PowerTowerSetting::BuildingResourcesSetting2() const {
    return _mapModel.Find(BuildingResourcesSettings::Get, BuildingResources2,
                          "BuildingResources2 id :{0} not exist in BuildingResources.xlsx", LogTag::Default);
}

const IconResourcesSetting* PowerTowerSetting::IconResourcesSetting() const {
    return _icon.Find(IconResourcesSettings::Get, IconResources,
                      "IconResources id :{0} not exist in IconResources.xlsx", LogTag::Default);
}

const ItemSetting* PowerTowerSetting::ExtractItemSetting() const {
    return _extractItem.Find(ItemSettings::Get, ExtractItem, "ExtractItem id :{0} not exist in Item.xlsx",
                             LogTag::Default);
}

const EffectResourcesSetting* PowerTowerSetting::ChargeEffectSetting() const {
    // Unlike the other lookups of a tower row, this one passes no message of its own.
    return _chargeEffect.Find(EffectResourcesSettings::Get, ChargeEffect);
}

// Positions in the list are not column numbers, because empty and unknown columns leave no gap.
// With just columns 1 and 3 filled, the effect of column 3 is at index 1, so the rate columns must
// not be matched by list index. An effect named in two columns appears twice.
const std::vector<const PowerTowerEffectSetting*>& PowerTowerSetting::RandomEffectList() const {
    // The template argument names the table that the stored pointers lead into.
    return _effects.Get<PowerTowerEffectSettings>([this] {
        std::vector<const PowerTowerEffectSetting*> effects;
        for (const int id : {RandomEffect1, RandomEffect2, RandomEffect3, RandomEffect4, RandomEffect5, RandomEffect6,
                             RandomEffect7, RandomEffect8, RandomEffect9}) {
            // Zero and negative ids count as empty columns and are passed over silently; a
            // positive id without a row is logged and left out.
            if (id <= 0) continue;
            if (const auto* effect = PowerTowerEffectSettings::Get(id))
                effects.push_back(effect);
            else
                LogMissing("PowerTowerEffect id :{0} not exist in PowerTowerEffect.xlsx", id, LogTag::Designer);
        }
        return effects;
    });
}

// The result is the weakest single effect at its lowest value, not a sum: effects worth 120 and 90
// give 90.
int PowerTowerSetting::MinPower() const {
    const auto& effects = RandomEffectList();
    // Without this exit, a tower with no effects would report the largest int as its power.
    if (effects.empty()) return 0;
    int power = std::numeric_limits<int>::max();
    for (const PowerTowerEffectSetting* effect : effects) {
        // The rate is the minimum as a share of the maximum. A maximum of zero would mean dividing
        // by zero, so the rate is then 0.
        const float rate = effect->ValueMax == 0 ? 0 : effect->ValueMin / effect->ValueMax;
        power = std::min(power, GetPower(effect->BasePower, rate));
    }
    return power;
}

// The strongest single effect at its full value, hence rate 1. Starting from 0 makes a tower
// without effects come out as 0 with no special case.
int PowerTowerSetting::MaxPower() const {
    int power = 0;
    for (const PowerTowerEffectSetting* effect : RandomEffectList())
        power = std::max(power, GetPower(effect->BasePower, 1));
    return power;
}

// The base power is scaled as a float and rounded at the very end, so callers compare whole
// numbers that are already rounded.
int PowerTowerSetting::GetPower(int basePower, float valueRate) {
    return PowerFormula::RoundUp(float(basePower) * GameLogic::BattleFormula::GetFrag(valueRate, 5));
}

// The cases without data differ: a missing manufacture row gives false, because the cost is
// unknown, while a row without material rows gives true, because there is nothing to pay.
bool PowerTowerSetting::IsMaterialEnough() const {
    const ManufactureSetting* requirement = RequirementSetting();
    if (!requirement) return false;
    const auto materials = requirement->GetMeterialList();
    if (!materials) return true;
    const auto& hasMaterials = Engine::Service<GameSources>().hasMaterials;
    // The function is tested before it is called; while none is set, the answer is false.
    return hasMaterials && hasMaterials(*materials);
}

void PowerTowerSettings::OnReload() {
    // No filter is passed here, so no tower is deliberately left out of its type's group.
    _byType.Rebuild(GetAll(), [](const Row& row) { return row.Type; });
}

// An attribute is identified by Type and TargetType together, so the check on Type joins both:
// type 3 with target 7 must exist as attribute 307.
PowerTowerEffectSettings::PowerTowerEffectSettings()
    : Table("PowerTowerEffect.bytes",
            {{"PowerTowerEffectID", &Row::PowerTowerEffectID},
             {"Name", &Row::Name, TextKey},
             {"TargetType", &Row::TargetType},
             {"Type", &Row::Type,
              [](const Row& row) { return AttributeTypeSettings::Has(row.Type * 100 + row.TargetType); }},
             {"ValueMin", &Row::ValueMin},
             {"ValueMax", &Row::ValueMax},
             {"Time", &Row::Time},
             {"Info", &Row::Info, TextKey},
             {"BasePower", &Row::BasePower}}) {}

const AttributeTypeSetting* PowerTowerEffectSetting::TypeSetting() const {
    // The key has to be built exactly as in the load check above. It is unambiguous while
    // TargetType stays between 0 and 99: type 3 with target 100 would give 400, the same as type 4
    // with target 0.
    return _type.Find(AttributeTypeSettings::Get, Type * 100 + TargetType,
                      "AttributeTypeSetting is null, attributeId: {0}");
}

}  // namespace TableManager
