/*
 * Collects the abilities of a world building as one sum for each attribute. The building's id is
 * stored first and Refresh called after it, because DoUpdateAbilityValue takes no id and reads the
 * stored one.
 */
#include "world/screens/buildings/WorldBuildingAbilityList.h"

#include "engine/script/Hotfix.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "views/abilities/AbilityContentSet.h"

ENGINE_COMPONENT(WorldBuildingAbilityList);

void WorldBuildingAbilityList::ShowAbilityList(int buildingId, int level) {
    HOTFIX(ShowAbilityList, buildingId, level);
    _buildingId = buildingId;
    _level = level;
    Refresh();
}

void WorldBuildingAbilityList::DoUpdateAbilityValue(std::shared_ptr<AbilityContentSet>& contents) {
    HOTFIX(DoUpdateAbilityValue, contents);
    // A new set replaces the caller's, so an unknown building gives an empty one, not the former
    // values.
    contents = std::make_shared<AbilityContentSet>();
    const auto* const building = TableManager::WorldBuildingSettings::Get(_buildingId);
    if (!building) return;
    Core::OrderedMap<int, float> sums;
    // Values of 5 and 3 for the same attribute become a single 8. Abilities without an attribute
    // are left out.
    for (const TableManager::AbilitySetting* const ability : building->AbilityList())
        if (const auto* const attribute = ability ? ability->TypeSetting() : nullptr)
            sums[attribute->AttributeTypeID] += ability->ValueQuality1;
    contents->AddAbility(sums);
}
