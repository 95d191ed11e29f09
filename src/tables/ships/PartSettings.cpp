/*
 * Binds the ship part tables and answers what a part brings at a given level and quality:
 * abilities, skill text, battle state and icon. Questions start at a PartBaseSetting, which
 * composes the id of its level or quality row from its own PartID. A quality row leads on to its
 * skills, and these to their battle effects. Set bonuses work differently: they are found by
 * scanning their table for the highest threshold reached.
 */
#include "tables/ships/PartSettings.h"

#include "core/types/Format.h"
#include "tables/NamedValue.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/SkillSettings.h"
#include "tables/world/WeaponSettings.h"

namespace TableManager {

namespace {

// An id of 0 marks an unused slot and is left out. The list is not cleared here, which lets
// GetAbilityIDList gather from two rows; a caller that wants a fresh list clears it first.
void AppendAbilities(std::vector<int>& list, std::initializer_list<int> abilities) {
    for (const int ability : abilities)
        if (ability != 0) list.push_back(ability);
}

/// Whether the effect puts a unit into one of the states that parts are known for.
bool SetsState(const BattleEffectSetting& effect) {
    // The test takes in the whole range between the two bounds: with Type 1, a CheckType of 1 to 4
    // passes, while 0 and 5 do not.
    constexpr int Attach = 1, Weak = 1, AirStrike = 4;
    return effect.Type == Attach && effect.CheckType >= Weak && effect.CheckType <= AirStrike;
}

}  // namespace

PartBaseSettings::PartBaseSettings()
    : Table("PartBase.bytes", {{"PartID", &Row::PartID},
                               {"Name", &Row::Name, TextKey},
                               {"Ship", &Row::Ship, IsNamed<EShipType>},
                               {"Type", &Row::Type, IsNamed<EPartType>},
                               {"Requirement", &Row::Requirement, ManufactureSettings::Has},
                               {"IconResource", &Row::IconResource, IconResourcesSettings::Has},
                               {"WeaponIndex", &Row::WeaponIndex, WeaponIndexSettings::Has},
                               {"PartResources_Lv1", &Row::PartResources_Lv1, PartResourcesSettings::Has},
                               {"PartResources_Lv2", &Row::PartResources_Lv2, PartResourcesSettings::Has},
                               {"PartResources_Lv3", &Row::PartResources_Lv3, PartResourcesSettings::Has},
                               {"PartResources_Lv4", &Row::PartResources_Lv4, PartResourcesSettings::Has},
                               {"PartResources_Lv5", &Row::PartResources_Lv5, PartResourcesSettings::Has},
                               {"SubWeaponIndex", &Row::SubWeaponIndex, WeaponIndexSettings::Has},
                               {"SubShipType", &Row::SubShipType}}) {}

// Part 1203 at level 7 is row 120307. The level has only two digits of room: level 100 would give
// 120400, which lies in the range of part 1204.
const PartLevelSetting* PartBaseSetting::PartLevelSetting(int level) const {
    return PartLevelSettings::Get(PartID * 100 + level);
}

// Rank 0 is answered with null without a lookup. Other ranks are composed as for levels, so part
// 1203 at rank 4 is row 120304.
const PartQualitySetting* PartBaseSetting::PartQualitySetting(int rank) const {
    return rank == 0 ? nullptr : PartQualitySettings::Get(PartID * 100 + rank);
}

// Level abilities come first, then those of the quality. A missing row just adds nothing, and an
// ability that both rows name is listed twice.
std::vector<int> PartBaseSetting::GetAbilityIDList(int level, int rank) const {
    std::vector<int> abilities;
    // Inside this class the names PartLevelSetting and PartQualitySetting mean the methods and
    // hide the row types, hence the auto.
    if (const auto* row = PartLevelSetting(level))
        AppendAbilities(abilities, {row->Ability1, row->Ability2, row->Ability3});
    if (const auto* row = PartQualitySetting(rank))
        AppendAbilities(abilities, {row->QualityAbility1, row->QualityAbility2, row->QualityAbility3});
    return abilities;
}

// The leading space is part of the result: level 7 gives " +7".
std::string PartBaseSetting::GetLevelString(int level) {
    return Core::Format(" +{0}", level);
}

std::string PartBaseSetting::GetSkillString(int quality) const {
    const auto* row = PartQualitySetting(quality);
    if (!row) return {};
    // Called only for ids other than 0, so an unused slot is not logged as missing. An id without
    // a row is logged and adds an empty text, which leaves the text of the other skill intact.
    const auto infoOf = [](int skillId) {
        if (const SkillSetting* skill = SkillSettings::Get(skillId)) return skill->Info;
        LogMissing("Skill id: {0}, not exist in Skill.xlsx", skillId, CommonUtility::LogTag::Designer);
        return std::string();
    };
    std::string text;
    if (row->Skill1 != 0) text = infoOf(row->Skill1);
    if (row->Skill2 != 0) text += "\n" + infoOf(row->Skill2);
    return text;
}

// The first match wins, with Skill1 searched before Skill2 and effects taken in group order. If
// the attaching effects of Skill1 have CheckType 6 and 3 and that of Skill2 has 2, the answer is
// 3. A result of 0 cannot be mistaken for a state, as SetsState accepts none below 1.
int PartBaseSetting::GetBattleEffectStateID(int rank) const {
    const auto* row = PartQualitySetting(rank);
    if (!row) return 0;
    for (const SkillSetting* skill : row->GetSkillList()) {
        const RowList<BattleEffectSetting> effects = skill->BattleEffects();
        // A skill without battle effects must not end the search, since the next one may still set
        // a state.
        if (!effects) continue;
        for (const BattleEffectSetting* effect : *effects)
            if (SetsState(*effect)) return effect->CheckType;
    }
    return 0;
}

const IconResourcesSetting* PartBaseSetting::IconResourcesSetting() const {
    return _iconResources.Find(IconResourcesSettings::Get, IconResource,
                               "IconResources Id({0}) not exist in IconResources.xlsx");
}

std::string PartBaseSetting::IconResourcesPath() const {
    const auto* icon = IconResourcesSetting();
    return icon ? icon->Path : std::string();
}

// Scans the whole table on every call and keeps table order. The vector belongs to the caller, but
// its pointers lead to the table's own rows; without a match it is empty.
std::vector<const PartBaseSetting*> PartBaseSettings::GetShipPartSettings(EShipType shipType) {
    std::vector<const Row*> parts;
    for (const Row& part : GetAll())
        if (part.Ship == int(shipType)) parts.push_back(&part);
    return parts;
}

std::vector<const PartBaseSetting*> PartBaseSettings::GetShipPartSettingsWithPartType(EShipType shipType,
                                                                                      EPartType partType) {
    // Narrows its own list of pointers, so the erasing leaves the table untouched.
    std::vector<const Row*> parts = GetShipPartSettings(shipType);
    std::erase_if(parts, [partType](const Row* part) { return part->Type != int(partType); });
    return parts;
}

// The check on PartLevelID undoes what PartBaseSetting::PartLevelSetting composes: 120307 is
// tested as part 1203. PartQualityID below is checked the same way.
PartLevelSettings::PartLevelSettings()
    : Table("PartLevel.bytes", {{"PartLevelID", &Row::PartLevelID,
                                 [](const Row& row) { return PartBaseSettings::Has(OwnerOf(row.PartLevelID)); }},
                                {"UpgradeLevel", &Row::UpgradeLevel},
                                {"Ability1", &Row::Ability1, AbilitySettings::Has},
                                {"Ability2", &Row::Ability2, AbilitySettings::Has},
                                {"Ability3", &Row::Ability3, AbilitySettings::Has},
                                {"Requirement", &Row::Requirement, ManufactureSettings::Has}}) {}

PartQualitySettings::PartQualitySettings()
    : Table("PartQuality.bytes", {{"PartQualityID", &Row::PartQualityID,
                                   [](const Row& row) { return PartBaseSettings::Has(OwnerOf(row.PartQualityID)); }},
                                  {"Quality", &Row::Quality, IsNamed<ItemQualityLevel>},
                                  {"QualityAbility1", &Row::QualityAbility1, AbilitySettings::Has},
                                  {"QualityAbility2", &Row::QualityAbility2, AbilitySettings::Has},
                                  {"Skill1", &Row::Skill1, SkillSettings::Has},
                                  {"Skill2", &Row::Skill2, SkillSettings::Has},
                                  {"Requirement", &Row::Requirement, ManufactureSettings::Has},
                                  {"QualityAbility3", &Row::QualityAbility3, AbilitySettings::Has}}) {}

// Returns a reference, so the vector has to live on in _skillList and not in the function passed
// to it. Ids without a row are dropped, so the list holds up to two skills, and its first entry
// may be Skill2.
const std::vector<const SkillSetting*>& PartQualitySetting::GetSkillList() const {
    return _skillList.Get<SkillSettings>([this] {
        std::vector<const SkillSetting*> skills;
        for (const int id : {Skill1, Skill2})
            if (const SkillSetting* skill = SkillSettings::Get(id)) skills.push_back(skill);
        return skills;
    });
}

PartSetSettings::PartSetSettings()
    : Table("PartSet.bytes", {{"ID", &Row::ID},
                              {"Type", &Row::Type},
                              {"Value", &Row::Value},
                              {"Ability1", &Row::Ability1, AbilitySettings::Has},
                              {"Ability2", &Row::Ability2, AbilitySettings::Has},
                              {"Ability3", &Row::Ability3, AbilitySettings::Has}}) {}

// Level bonuses are the rows of Type 1. The answer is the threshold reached, 0 for none, and
// abilityList is overwritten rather than extended.
int PartSetSettings::GetLevelAbility(int level, std::vector<int>& abilityList) {
    return FindBonus(1, level, abilityList);
}

// Quality bonuses are the rows of Type 2 and otherwise follow the same rules.
int PartSetSettings::GetQualityAbility(int quality, std::vector<int>& abilityList) {
    return FindBonus(2, quality, abilityList);
}

// Finds the row of this type with the highest Value not above reached, whatever the order of the
// rows. With Values 5, 10 and 15, reaching 12 gives 10 and the abilities of that row alone. If
// nothing is reached, the result is 0 and the list is empty.
int PartSetSettings::FindBonus(int type, int reached, std::vector<int>& abilityList) {
    abilityList.clear();
    int threshold = 0;
    for (const Row& row : GetAll()) {
        // A Value equal to the threshold still passes, so of two rows with the same Value the
        // later one decides.
        if (row.Type != type || row.Value > reached || row.Value < threshold) continue;
        threshold = row.Value;
        // Bonuses replace each other instead of adding up, so the abilities of a lower threshold
        // must go.
        abilityList.clear();
        AppendAbilities(abilityList, {row.Ability1, row.Ability2, row.Ability3});
    }
    return threshold;
}

// The five PartResources_Lv columns of PartBase are checked against these rows, while the two
// paths carry no check of their own here.
PartResourcesSettings::PartResourcesSettings()
    : Table("PartResources.bytes",
            {{"PartResourcesID", &Row::PartResourcesID}, {"Path", &Row::Path}, {"Path_S", &Row::Path_S}}) {}

}  // namespace TableManager
