/*
 * Ties a ship part's id, quality and level to its table rows and works out its power, abilities
 * and skills from them. Power is the product of a level factor and a quality factor; the factors
 * are kept in a shared service, the rounded product in the part itself. The setters clear that
 * product, and the next call of Power fills it again. Ability and skill lookups start from
 * GetItemSetting and yield nothing when the row is missing.
 */
#include "ships/parts/PartInfoBind.h"

#include <cmath>
#include <unordered_map>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Records.h"
#include "tables/PowerFormula.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/PartSettings.h"

namespace {

struct PartPowerFactors {
    std::unordered_map<int, double> s_levelPowerDict, s_qualityPowerDict;
};

// Only the first call for a key uses base and exponent; later calls get the stored number, even if
// the constants have changed since. try_emplace looks up and inserts in one step.
double KeptPowerFactor(std::unordered_map<int, double>& known, int key, float base, float exponent) {
    const auto [entry, isNew] = known.try_emplace(key);
    if (isNew) entry->second = std::pow(double(base), double(exponent));
    return entry->second;
}

}  // namespace

PartInfoBind::PartInfoBind(const TableManager::PartBaseSetting& setting, int quality, int level)
    : Id(setting.PartID),
      Type(EPartType(setting.Type)),
      ShipType(EShipType(setting.Ship)),
      _quality(quality),
      _level(level) {}

PartInfoBind::PartInfoBind(const Wire::PartInfo& info)
    : Id(info.id), Read(info.read == 1), _quality(info.quality), _level(info.enhancementLevel) {
    if (const auto* const setting = GetItemSetting()) {
        Type = EPartType(setting->Type);
        ShipType = EShipType(setting->Ship);
    } else {
        Debug::LogErrorFormat("No PartBaseSetting id : {0}", Id);
    }
}

void PartInfoBind::SetQuality(int quality) {
    HOTFIX(SetQuality, quality);
    _quality = quality;
    // 0 marks the power as outdated; without this, Power would go on returning the value for the
    // old quality.
    _power = 0;
}

void PartInfoBind::SetLevel(int level) {
    HOTFIX(SetLevel, level);
    _level = level;
    _power = 0;
}

int PartInfoBind::Power() const {
    HOTFIX(Power);
    // A power that really comes to 0 is simply worked out again at every call.
    if (_power == 0) _power = GetPower(_level, _quality);
    return _power;
}

int PartInfoBind::GetPower(int level, int quality) {
    HOTFIX_STATIC(PartInfoBind, GetPower, level, quality);
    return PowerFormula::RoundUp(GetLevelPowerBase(level) * GetQualityPowerBase(quality));
}

double PartInfoBind::GetLevelPowerBase(int level) {
    HOTFIX_STATIC(PartInfoBind, GetLevelPowerBase, level);
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    // The + 1 lets level 0 count: level 4 raises 5 * PartPower_1 to the power of PartPower_2.
    // Widening to 64 bits first keeps the sum from overflowing at the largest int.
    return KeptPowerFactor(Engine::Service<PartPowerFactors>().s_levelPowerDict, level,
                           float(std::int64_t(level) + 1) * constants.PartPower_1, constants.PartPower_2);
}

double PartInfoBind::GetQualityPowerBase(int quality) {
    HOTFIX_STATIC(PartInfoBind, GetQualityPowerBase, quality);
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    // There is no + 1 here: quality 0 gives a base of 0, and so a power of 0 as long as
    // PartPower_4 is positive.
    return KeptPowerFactor(Engine::Service<PartPowerFactors>().s_qualityPowerDict, quality,
                           float(quality) * constants.PartPower_3, constants.PartPower_4);
}

const TableManager::PartBaseSetting* PartInfoBind::GetItemSetting() const {
    HOTFIX(GetItemSetting);
    return TableManager::PartBaseSettings::Get(Id);
}

const TableManager::AbilitySetting* PartInfoBind::MainAbility() const {
    std::vector<int> abilities;
    GetAbilityList(abilities);
    return abilities.empty() ? nullptr : TableManager::AbilitySettings::Get(abilities.front());
}

void PartInfoBind::GetSettingAbilityData(int& type, float& value) const {
    HOTFIX(GetSettingAbilityData, type, value);
    const auto* const ability = MainAbility();
    type = ability ? ability->Type : 0;
    value = ability ? ability->ValueQuality1 : 0;
}

void PartInfoBind::GetSettingAbilityData(std::string& name, float& value) const {
    HOTFIX(GetSettingAbilityData, name, value);
    const auto* const ability = MainAbility();
    name = ability ? ability->Name() : "";
    value = ability ? ability->ValueQuality1 : 0;
}

void PartInfoBind::GetAbilityList(std::vector<int>& list) const {
    HOTFIX(GetAbilityList, list);
    if (const auto* const setting = GetItemSetting())
        for (const int ability : setting->GetAbilityIDList(_level, _quality)) list.push_back(ability);
}

void PartInfoBind::GetSkillList(std::vector<int>& list) const {
    HOTFIX(GetSkillList, list);
    const auto* const setting = GetItemSetting();
    // Without a row for the part or for its quality the list stays as it was. A skill id of 0
    // marks an empty place and is left out.
    if (const auto* const grade = setting ? setting->PartQualitySetting(_quality) : nullptr)
        for (const int skill : {grade->Skill1, grade->Skill2})
            if (skill != 0) list.push_back(skill);
}
