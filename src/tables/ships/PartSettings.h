#pragma once

#include <string>
#include <vector>

#include "tables/Kept.h"
#include "tables/RowReference.h"
#include "tables/Table.h"
#include "tables/ships/ShipTypes.h"

namespace TableManager {

class IconResourcesSetting;
class PartLevelSetting;
class PartQualitySetting;
class SkillSetting;

class PartBaseSetting : public Tavrin::Table::TableRowParser {
public:
    int PartID = 0;
    std::string Name;      ///< text key of the part's name
    int Ship = 0;          ///< ship type the part is made for, an EShipType value
    int Type = 0;          ///< slot of the part, an EPartType value
    int Requirement = 0;   ///< Manufacture id that crafting the part needs
    int IconResource = 0;  ///< IconResources id of the part's icon
    int WeaponIndex = 0;
    int PartResources_Lv1 = 0;  ///< PartResources id for level 1
    int PartResources_Lv2 = 0;
    int PartResources_Lv3 = 0;
    int PartResources_Lv4 = 0;
    int PartResources_Lv5 = 0;
    int SubWeaponIndex = 0;  ///< weapon id of the second, multi-target weapon that a destroyer's part adds in battle
    int SubShipType = 0;     ///< for such a part, 21 to 24 select one of four sets of destroyer multi-attack parameters

    // The part at an enhancement level or a quality, an ItemQualityLevel value. Both are below 100.
    const TableManager::PartLevelSetting* PartLevelSetting(int level) const;
    const TableManager::PartQualitySetting* PartQualitySetting(int rank) const;
    std::vector<int> GetAbilityIDList(int level, int rank) const;
    /// The text keys of the part's two skills, the second on a line of its own.
    std::string GetSkillString(int quality) const;
    /// The first state that the part's skills bring about: weak, burning, soaked or under air strike; 0 for none.
    int GetBattleEffectStateID(int rank) const;

    /// " +5"
    static std::string GetLevelString(int level);

    const TableManager::IconResourcesSetting* IconResourcesSetting() const;
    /// Empty without an icon.
    std::string IconResourcesPath() const;

private:
    RowReference<TableManager::IconResourcesSetting> _iconResources;
};

class PartBaseSettings : public Table<PartBaseSettings, PartBaseSetting> {
public:
    PartBaseSettings();

    /// The parts that are made for a type of ship, and those of them for one slot.
    static std::vector<const PartBaseSetting*> GetShipPartSettings(EShipType shipType);
    static std::vector<const PartBaseSetting*> GetShipPartSettingsWithPartType(EShipType shipType, EPartType partType);
};

/// One enhancement level of a part.
class PartLevelSetting : public Tavrin::Table::TableRowParser {
public:
    int PartLevelID = 0;  ///< PartID × 100 + enhancement level
    int UpgradeLevel = 0;
    int Ability1 = 0;  ///< Ability id that the part has at this level
    int Ability2 = 0;
    int Ability3 = 0;
    int Requirement = 0;
};

class PartLevelSettings : public Table<PartLevelSettings, PartLevelSetting> {
public:
    PartLevelSettings();
};

/// One quality grade of a part.
class PartQualitySetting : public Tavrin::Table::TableRowParser {
public:
    int PartQualityID = 0;  ///< PartID × 100 + quality grade
    int Quality = 0;
    int QualityAbility1 = 0;  ///< Ability id that the part has at this grade
    int QualityAbility2 = 0;
    int Skill1 = 0;  ///< Skill id that the part brings into battle at this grade
    int Skill2 = 0;
    int Requirement = 0;
    int QualityAbility3 = 0;

    /// The skills that have a row.
    const std::vector<const SkillSetting*>& GetSkillList() const;

private:
    Kept<std::vector<const SkillSetting*>> _skillList;
};

class PartQualitySettings : public Table<PartQualitySettings, PartQualitySetting> {
public:
    PartQualitySettings();
};

/// A bonus for a ship all of whose parts have reached a level or a quality.
class PartSetSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    int Type = 0;      ///< 1 for a level, 2 for a quality
    int Value = 0;     ///< the level or grade from which the bonus applies
    int Ability1 = 0;  ///< Ability id granted by the bonus
    int Ability2 = 0;
    int Ability3 = 0;
};

class PartSetSettings : public Table<PartSetSettings, PartSetSetting> {
public:
    PartSetSettings();

    // The highest bonus that the level or quality reaches: answers from where on it applies, and fills in its
    // abilities. Without one 0 and no abilities.
    static int GetLevelAbility(int level, std::vector<int>& abilityList);
    static int GetQualityAbility(int quality, std::vector<int>& abilityList);

private:
    static int FindBonus(int type, int reached, std::vector<int>& abilityList);
};

/// The model of a part.
class PartResourcesSetting : public Tavrin::Table::TableRowParser {
public:
    int PartResourcesID = 0;
    std::string Path;
    std::string Path_S;  ///< second resource path
};

class PartResourcesSettings : public Table<PartResourcesSettings, PartResourcesSetting> {
public:
    PartResourcesSettings();
};

}  // namespace TableManager
