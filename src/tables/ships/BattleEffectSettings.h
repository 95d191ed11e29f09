#pragma once

#include <string>

#include "tables/RowGroups.h"
#include "tables/Table.h"

namespace TableManager {

/// One effect of a skill in battle.
class BattleEffectSetting : public Tavrin::Table::TableRowParser {
public:
    int BattleEffectID = 0;  ///< Effect id: skill-effect id × 100 + the effect's number in its group
    int Type = 0;            ///< effect kind, a BattleEffectType of the battle simulation
    int TriggerID = 0;       ///< BattleEffectID of the effect that a trigger kind attaches when it fires
    float Value1 = 0;        ///< flat amount of the change
    float Value2 = 0;        ///< relative amount of the change as a fraction
    int CheckType = 0;
    float Duration = 0;       ///< lifetime of the effect in battle time
    int Target = 0;           ///< whom a skill attaches the effect to
    int EffectResource = 0;   ///< EffectResources id of the visual shown while the effect is attached
    int ShowDuration = 0;     ///< display time of a skill's visual
    int EffectResource2 = 0;  ///< EffectResources id of a continuous visual

    // What the player reads about a tactic: the first of Value1, Value2 and Duration that is not 0.
    /// "5", "25%"; with a signal "+5", but "-5" either way. Empty, with a line in the log, when all three are 0.
    std::string TacticValueString(bool signal) const;
    /// How much more it is than in another row; without one the value itself.
    std::string TacticValueCompareString(const BattleEffectSetting* preSetting, bool signal) const;
};

class BattleEffectSettings : public Table<BattleEffectSettings, BattleEffectSetting> {
public:
    BattleEffectSettings();

    /// The battle effects of a skill effect. Null for an unknown one.
    static RowList<BattleEffectSetting> GetBySkillEffectId(int id) { return GetInstance()._bySkillEffect.Find(id); }
    static bool HasGroup(int id) { return GetBySkillEffectId(id) != nullptr; }

private:
    void OnReload() override;

    RowGroups<BattleEffectSetting> _bySkillEffect;
};

/// Which constants hold when one type of ship suppresses another. Where several rows fit, the last one decides.
class BattleSuppressSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    int SuppressID = 0;
    int AttackerType = 0;         ///< ship type of the attacker that the rule is for, an EShipType value
    int DefenderType = 0;         ///< ship type of the defender, likewise; EAll for every defender
    int AttackerAbility = 0;      ///< Suppression id looked up among the attacker's suppression values
    int DefenderAbilityType = 0;  ///< Suppression id looked up among the defender's suppression values
    int UseParameterType = 0;     ///< suppression code: which battle constant the suppression rate takes
    int UseParameterType2 = 0;    ///< the same choice for the suppression rate shown for a submarine attacker
};

class BattleSuppressSettings : public Table<BattleSuppressSettings, BattleSuppressSetting> {
public:
    BattleSuppressSettings();
};

}  // namespace TableManager
