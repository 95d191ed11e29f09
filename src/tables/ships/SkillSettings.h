#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// A skill that is used in battle.
class SkillSetting : public Tavrin::Table::TableRowParser {
public:
    int SkillID = 0;
    std::string Name;        ///< text key of the skill's name
    int Cost = 0;            ///< tactics points that the first use of the skill in a battle costs
    int AddCost = 0;         ///< tactics points added for each earlier use in the same battle
    int Target = 0;          ///< target kind of the skill
    int Radius = 0;          ///< radius in which the skill looks for its target
    int BattleEffectID = 0;  ///< skill-effect id of the skill's battle effects
    int CoolDown = 0;        ///< time that must pass between two uses of the skill
    int HitTime = 0;
    int CastResource = 0;      ///< EffectResources id of the visual played when the skill is cast
    int SkillWeaponIndex = 0;  ///< weapon id that a unit fires for the skill's effect instead of its own weapon
    int HitResource = 0;       ///< EffectResources id of the visual played where the skill hits
    int IconResource = 0;      ///< IconResources id of the skill's icon
    std::string Info;          ///< text key of the skill's description
};

class SkillSettings : public Table<SkillSettings, SkillSetting> {
public:
    SkillSettings();
};

/// A group of side effects.
class SkillEffectSetting : public Tavrin::Table::TableRowParser {
public:
    int SkillEffectID = 0;
    int Type = 0;
    int Duration = 0;
    int EffectResource = 0;  ///< EffectResources id of the effect's visual
};

class SkillEffectSettings : public Table<SkillEffectSettings, SkillEffectSetting> {
public:
    SkillEffectSettings();
};

/// A tactic of the player and the skill that it uses.
class TacticSkillSetting : public Tavrin::Table::TableRowParser {
public:
    int TacticSkillID = 0;
    int TacticGroup = 0;
    int Level = 0;       ///< level of the tactic within its group
    int PVESkillID = 0;  ///< Skill id that the tactic uses in PVE battles
    int Condition = 0;   ///< id of a group of conditions
};

class TacticSkillSettings : public Table<TacticSkillSettings, TacticSkillSetting> {
public:
    TacticSkillSettings();
};

}  // namespace TableManager
