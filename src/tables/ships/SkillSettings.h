#pragma once

#include <map>
#include <optional>
#include <string>
#include <utility>

#include "tables/Kept.h"
#include "tables/RowReference.h"
#include "tables/Table.h"

namespace TableManager {

class BattleEffectSetting;
class ItemEffectSetting;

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

    /// Nothing when the icon has no row.
    std::optional<std::string> GetIconPath() const;
    /// Null for a skill without effect rows.
    RowList<BattleEffectSetting> BattleEffects() const;

private:
    RowListReference<BattleEffectSetting> _battleEffects;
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

    /// Null without any.
    RowList<ItemEffectSetting> SideEffects() const;

private:
    RowListReference<ItemEffectSetting> _sideEffects;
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

    const SkillSetting* GetSkillSetting() const { return SkillSettings::Get(PVESkillID); }
};

class TacticSkillSettings : public Table<TacticSkillSettings, TacticSkillSetting> {
public:
    TacticSkillSettings();

    /// Null, with a line in the log, for an unknown tactic.
    static const SkillSetting* GetSkillSetting(int tacticSkillId);
    /// The skill that a technology unlocks at a level, or 0. A later reload changes nothing about it.
    static int GetTechRelationSkillID(int techID, int level);
    /// The same as its row, or null.
    static const SkillSetting* GetTechRelationSkill(int techID, int level) {
        return SkillSettings::Get(GetTechRelationSkillID(techID, level));
    }

private:
    using TechLevel = std::pair<int, int>;
    using SkillsByTech = std::map<TechLevel, int>;
    static SkillsByTech InitTechRelation();

    Kept<SkillsByTech> _techRelation;
};

}  // namespace TableManager
