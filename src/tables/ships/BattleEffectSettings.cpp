/*
 * Binds two battle tables to their rows and turns an effect row into the short number a player
 * reads. Both text methods let ShownValue choose the field and TextOf print it, so a value and a
 * difference come out in the same format. The choice travels between them as a pointer to member,
 * which lets one field be read from two rows. A reload regroups the effect rows by skill effect
 * for GetBySkillEffectId.
 */
#include "tables/ships/BattleEffectSettings.h"

#include "core/log/Debug.h"
#include "tables/RowGroups.h"
#include "tables/world/EffectResourcesSettings.h"

namespace TableManager {

namespace {

using Value = float BattleEffectSetting::*;

/// Null when there is nothing to show.
Value ShownValue(const BattleEffectSetting& effect) {
    for (const Value value :
         {&BattleEffectSetting::Value1, &BattleEffectSetting::Value2, &BattleEffectSetting::Duration})
        if (effect.*value != 0) return value;
    return nullptr;
}

// A negative amount prints its own minus, so only a positive one needs a sign, and 0 gets none.
// Value2 is a fraction and is scaled here: 0.25 becomes "25%", or "+25%" with signal.
std::string TextOf(Value value, float amount, bool signal) {
    const char* const sign = signal && amount > 0 ? "+" : "";
    if (value == &BattleEffectSetting::Value2) return Core::Format("{0}{1}%", sign, amount * 100);
    return Core::Format("{0}{1}", sign, amount);
}

}  // namespace

std::string BattleEffectSetting::TacticValueString(bool signal) const {
    if (const Value value = ShownValue(*this)) return TextOf(value, this->*value, signal);
    CommonUtility::Debug::LogError("Empty BattleEffectSetting " + std::to_string(BattleEffectID));
    return {};
}

std::string BattleEffectSetting::TacticValueCompareString(const BattleEffectSetting* preSetting, bool signal) const {
    if (!preSetting) return TacticValueString(signal);
    // The field is chosen from this row alone and then read from both, so like is subtracted from
    // like even where the other row would show another field. Value2 of 0.75 against 0.5 gives
    // "+25%" with signal. An empty row gives an empty text without a log line.
    const Value value = ShownValue(*this);
    return value ? TextOf(value, this->*value - preSetting->*value, signal) : std::string();
}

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

// The group is taken from the id itself: BattleEffectID 120103 belongs to skill effect 1201.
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
