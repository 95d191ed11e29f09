/*
 * Computes power, ability sums, skills and set bonuses from a list of parts, and hands the results
 * to four groups. SetShipInfo fetches the player's parts and refreshes at once, while SetEquipInfo
 * only stores parts until Refresh(false) is called. RefreshUI draws the stored results without
 * computing anything, which is why enabling and the equip event can use it alone.
 */
#include "ships/screens/details/ShipAttrView.h"

#include <limits>
#include <map>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/units/records/PartModule.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/ui/Text.h"
#include "events/catalogue/ShipEvents.h"
#include "ships/ShipSystem.h"
#include "ships/parts/PartInfoBind.h"
#include "ships/screens/details/ShipAttrGroup.h"
#include "ships/screens/parts/PartSkillGroup.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/PartSettings.h"

using TableManager::PartSetSettings;

ENGINE_COMPONENT(ShipAttrView);

namespace {

constexpr std::size_t PartsOfASet = GameLogic::PartModule::s_MaxPartCount;

const char* LevelSetTitle(int level) {
    return level > 14    ? "{UI_Shipyard_PowerUpSet_75}"
           : level >= 10 ? "{UI_Shipyard_PowerUpSet_74}"
           : level >= 5  ? "{UI_Shipyard_PowerUpSet_73}"
                         : "{UI_Shipyard_PowerUpSet_81}";
}

// Quality 3 gives number 78, and quality 0, for an incomplete set, gives 82. The doubled braces
// stand for literal ones around the key.
std::string QualitySetTitle(int quality) {
    constexpr int First = 76, None = 82;  // one for each quality from 1 to 5
    return Core::Format("{{UI_Shipyard_QualitySet_{0}}}", quality >= 1 && quality <= 5 ? First + quality - 1 : None);
}

}  // namespace

void ShipAttrView::OnEnabled() {
    RefreshUI();
    RegisterListener<RefreshEquipPartEvent>(&ShipAttrView::OnRefreshEquip);
}

void ShipAttrView::OnRefreshEquip() {
    if (_shipInfo) RefreshUI();
}

void ShipAttrView::SetShipInfo(std::shared_ptr<ShipSetInfo> ship) {
    _shipInfo = std::move(ship);
    Refresh(true);
}

void ShipAttrView::SetEquipInfo(const Parts& parts) {
    _nowData.assign(parts.begin(), parts.begin() + std::ptrdiff_t(std::min(parts.size(), PartsOfASet)));
}

void ShipAttrView::Refresh(bool refreshData) {
    // Without a ship or the ship system the parts stored before remain and are summed again.
    if (refreshData && _shipInfo)
        if (auto* const ships = GetSubsystem<ShipSystem>()) SetEquipInfo(ships->GetFittedParts(_shipInfo->Type));

    _listSkillPart.clear();
    std::vector<int> abilities;
    std::int64_t power = 0;
    std::size_t count = 0;
    // Both start at the maximum so that the first part replaces them. With no part they keep it,
    // but then the set is incomplete and 0 is looked up instead.
    int level = std::numeric_limits<int>::max(), quality = level;
    for (const auto& part : _nowData) {
        if (!part) continue;
        ++count;
        power += part->Power();
        part->GetAbilityList(abilities);
        level = std::min(level, part->Level());
        quality = std::min(quality, part->Quality());
        std::vector<int> skills;
        part->GetSkillList(skills);
        if (!skills.empty()) _listSkillPart.push_back(part);
    }
    // The parts' own abilities are summed before the same vector goes to the lookups for the sets.
    _allPartAbility = GetAbilityDictionary(abilities);
    // The weakest part decides for a full set: levels 12, 15 and 10 count as 10. One empty slot
    // makes it 0.
    _levelPartSet = PartSetSettings::GetLevelAbility(count == PartsOfASet ? level : 0, abilities);
    _levelPartSetAbility = GetAbilityDictionary(abilities);
    _qualityPartSet = PartSetSettings::GetQualityAbility(count == PartsOfASet ? quality : 0, abilities);
    _qualityPartSetAbility = GetAbilityDictionary(abilities);

    _equipPower->SetText(Core::Format("+ {0}", ORVUtility::ConvertIntToStringWithCommas(power)));
    RefreshUI();
}

// Type 3 with target 2 has the key 302, and abilities with the same key add up. Targets must stay
// below 100 to keep the keys apart. Ids without a row are skipped, and the map puts the sums in
// ascending order.
ShipAttrView::Abilities ShipAttrView::GetAbilityDictionary(const std::vector<int>& abilityIds) {
    std::map<int, float> sums;
    for (const int id : abilityIds)
        if (const auto* const ability = TableManager::AbilitySettings::Get(id))
            sums[ability->Type * 100 + ability->TargetType] += ability->ValueQuality1;
    return {sums.begin(), sums.end()};
}

void ShipAttrView::RefreshUI() {
    _allAttrGroup->RefreshView("{UI_Shipyard_Ability_71}", _allPartAbility);
    _allSkillGroup->RefreshView("{UI_Shipyard_Skill_72}", _listSkillPart);
    _allLevelGroup->RefreshView(LevelSetTitle(_levelPartSet), _levelPartSetAbility);
    _allQualityGroup->RefreshView(QualitySetTitle(_qualityPartSet), _qualityPartSetAbility);
}
