#include "tables/ships/BattleEffectSettings.h"

#include "tables/RowGroups.h"
#include "tables/world/EffectResourcesSettings.h"

namespace TableManager {

BattleEffectSettings::BattleEffectSettings()
    : Table("BattleEffect.bytes", {{"BattleEffectID", &Row::BattleEffectID},
                                   {"Type", &Row::Type},
                                   {"TriggerID", &Row::TriggerID, BattleEffectSettings::Has},
                                   {"Value1", &Row::Value1},
                                   {"Value2", &Row::Value2},
                                   {"CheckType", &Row::CheckType},
                                   {"Duration", &Row::Duration},
                                   {"Target", &Row::Target},
                                   {"EffectResource", &Row::EffectResource, EffectResourcesSettings::Has},
                                   {"ShowDuration", &Row::ShowDuration},
                                   {"EffectResource2", &Row::EffectResource2, EffectResourcesSettings::Has}}) {}

void BattleEffectSettings::OnReload() {
    _bySkillEffect.Rebuild(
        GetAll(), [](const Row& row) { return OwnerOf(row.BattleEffectID); },
        [](const Row& row) { return row.Type != 0; });
}

BattleSuppressSettings::BattleSuppressSettings()
    : Table("BattleSuppress.bytes", {{"ID", &Row::ID},
                                     {"SuppressID", &Row::SuppressID},
                                     {"AttackerType", &Row::AttackerType},
                                     {"DefenderType", &Row::DefenderType},
                                     {"AttackerAbility", &Row::AttackerAbility},
                                     {"DefenderAbilityType", &Row::DefenderAbilityType},
                                     {"UseParameterType", &Row::UseParameterType},
                                     {"UseParameterType2", &Row::UseParameterType2}}) {}

}  // namespace TableManager
