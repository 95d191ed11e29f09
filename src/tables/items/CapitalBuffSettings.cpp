/*
 * Describes the buffs of the home port and the types they are listed under. A buff row holds no
 * name, so GetBuffName works backwards from the buff to the item effect that grants it, and from
 * there to the item with that effect. The types are grouped by tab on each reload.
 */
#include "tables/items/CapitalBuffSettings.h"

#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"

namespace TableManager {

using CommonUtility::Debug;

namespace {

/// The one type that no item stands for.
constexpr int TypeWithOwnName = 4;

}  // namespace

CapitalBuffSettings::CapitalBuffSettings()
    : Table("CapitalBuff.bytes", {{"CapitalBuffID", &Row::CapitalBuffID},
                                  {"BuffTypeIndex", &Row::BuffTypeIndex, CapitalBuffTypeSettings::Has},
                                  {"SpecialType", &Row::SpecialType},
                                  {"AbilityID", &Row::AbilityID, AbilitySettings::Has},
                                  {"AbilityID2", &Row::AbilityID2, AbilitySettings::Has},
                                  {"AbilityID3", &Row::AbilityID3, AbilitySettings::Has}}) {}

const AbilitySetting* CapitalBuffSetting::GetAbility() const {
    return AbilitySettings::Get(AbilityID);
}

// Each failing step logs an error and returns a visible text with the id at which the search
// stopped: the buff id when no effect grants the buff, the effect id when no item carries the
// effect.
std::string CapitalBuffSetting::GetBuffName() const {
    // Must come before the search, which would end in an error for a type without an item. All
    // buffs of this type share the one text.
    if (BuffTypeIndex == TypeWithOwnName) return "{CapitalBuffType_4_1}";
    const ItemEffectSetting* effect = ItemEffectSettings::GeyEffectByCapitalBuffId(CapitalBuffID);
    if (!effect) {
        Debug::LogErrorFormat("GeyEffectByCapitalBuffId[{0}] error", CapitalBuffID);
        return Core::Format("錯誤CapitalBuffId[{0}]", CapitalBuffID);
    }
    if (const ItemSetting* item = ItemSettings::GetItemByEffectId(effect->ItemEffectID)) return item->FullName();
    Debug::LogErrorFormat("GetItemByEffectId[{0}] error", effect->ItemEffectID);
    return Core::Format("錯誤EffectId[{0}]", effect->ItemEffectID);
}

CapitalBuffTypeSettings::CapitalBuffTypeSettings()
    : Table("CapitalBuffType.bytes", {{"BuffTypeID", &Row::BuffTypeID},
                                      {"Tab", &Row::Tab},
                                      {"AutoHide", &Row::AutoHide},
                                      {"GroupID", &Row::GroupID},
                                      {"Order", &Row::Order},
                                      {"Name", &Row::Name, TextKey},
                                      {"Info", &Row::Info, TextKey},
                                      {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                                      {"Multibuff", &Row::Multibuff},
                                      {"StoreID", &Row::StoreID}}) {}

// No row is filtered out, so types with Tab 0 form a group like the others.
void CapitalBuffTypeSettings::OnReload() {
    _byTab.Rebuild(GetAll(), [](const Row& row) { return row.Tab; });
}

}  // namespace TableManager
