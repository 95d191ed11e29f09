#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// A talent.
class TalentSetting : public Tavrin::Table::TableRowParser {
public:
    int TalentID = 0;
    std::string Name;           ///< text key of the talent's name
    int TalentLocation = 0;     ///< the talent's cell in the tree grid, counted from 1
    int MultipleCondition = 0;  ///< how many of the talent's prerequisites must be met to unlock it
    int IconResources = 0;
    int AbilityIcon = 0;  ///< number of the ability picture shown on the talent's tree item
    std::string Info;     ///< text key of the talent's description
    int BasePower = 0;
};

class TalentSettings : public Table<TalentSettings, TalentSetting> {
public:
    TalentSettings();
};

/// Another talent that a talent needs.
class TalentConditionSetting : public Tavrin::Table::TableRowParser {
public:
    int TalentConditionID = 0;  ///< talent id × 100 + slot, the slot running from 1
    int TalentID = 0;           ///< the talent that must have been learnt first
    int Value1 = 0;             ///< the level that talent must have reached
};

class TalentConditionSettings : public Table<TalentConditionSettings, TalentConditionSetting> {
public:
    TalentConditionSettings();
};

/// One level of a talent.
class TalentLevelSetting : public Tavrin::Table::TableRowParser {
public:
    int TalentLevelID = 0;  ///< talent id × 100 + level
    int Level = 0;
    int Ability = 0;    ///< Ability id that the level grants
    int UnlockID = 0;   ///< Unlock id of the feature (a war weapon) that the level unlocks
    int BasePower = 0;  ///< the level's power value
};

class TalentLevelSettings : public Table<TalentLevelSettings, TalentLevelSetting> {
public:
    TalentLevelSettings();
};

}  // namespace TableManager
