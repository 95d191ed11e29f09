#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// A ship part.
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
    int SubWeaponIndex = 0;  ///< weapon id of the second
    int SubShipType = 0;     ///< for such a part, 21 to 24 select one of four sets of destroyer multi-attack parameters
};

class PartBaseSettings : public Table<PartBaseSettings, PartBaseSetting> {
public:
    PartBaseSettings();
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
};

class PartQualitySettings : public Table<PartQualitySettings, PartQualitySetting> {
public:
    PartQualitySettings();
};

/// A bonus for several parts of one kind.
class PartSetSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    int Type = 0;
    int Value = 0;     ///< the level or grade from which the bonus applies
    int Ability1 = 0;  ///< Ability id granted by the bonus
    int Ability2 = 0;
    int Ability3 = 0;
};

class PartSetSettings : public Table<PartSetSettings, PartSetSetting> {
public:
    PartSetSettings();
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
