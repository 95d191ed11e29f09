/*
 * Binds the columns of the alien, spawn cycle and alien skill tables to their row fields, and
 * answers two kinds of question about the rows. An alien resolves its model and icon ids to rows
 * of other tables through references that it holds itself. For the spawn cycle, a server time goes
 * through PhaseAt, which picks the row in force and the seconds left; both public functions of
 * AliensBornSettings rely on it, so they agree on the phase for the same time.
 */
#include "tables/world/AliensSettings.h"

#include "tables/base/ResourcePathSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/RewardSettings.h"

namespace TableManager {

// Columns that refer to another table carry its Has function, while names and descriptions carry
// TextKey. Skill1 to Skill4 refer to AliensSkill rows, not to rows of the battle skill table.
AliensSettings::AliensSettings()
    : Table("Aliens.bytes", {{"AliensID", &Row::AliensID},
                             {"Name", &Row::Name, TextKey},
                             {"Type", &Row::Type},
                             {"Type2", &Row::Type2},
                             {"Underwater", &Row::Underwater},
                             {"Level", &Row::Level},
                             {"MaxHP", &Row::MaxHP},
                             {"Attack", &Row::Attack},
                             {"Defence", &Row::Defence},
                             {"DamageType", &Row::DamageType},
                             {"SkillVsSub", &Row::SkillVsSub},
                             {"SkillVsDs", &Row::SkillVsDs},
                             {"SkillVsAr", &Row::SkillVsAr},
                             {"SkillVsBt", &Row::SkillVsBt},
                             {"Skill1", &Row::Skill1, AliensSkillSettings::Has},
                             {"Skill2", &Row::Skill2, AliensSkillSettings::Has},
                             {"Skill3", &Row::Skill3, AliensSkillSettings::Has},
                             {"Skill4", &Row::Skill4, AliensSkillSettings::Has},
                             {"BattleResources", &Row::BattleResources},
                             {"Resources", &Row::Resources, BuildingResourcesSettings::Has},
                             {"Area", &Row::Area},
                             {"RequiredEnergy", &Row::RequiredEnergy},
                             {"Reward", &Row::Reward, RewardSettings::Has},
                             {"AliensReward1", &Row::AliensReward1, RewardSettings::Has},
                             {"AliensReward2", &Row::AliensReward2, RewardSettings::Has},
                             {"AliensReward3", &Row::AliensReward3, RewardSettings::Has},
                             {"Info", &Row::Info, TextKey},
                             {"GuildGift", &Row::GuildGift, ItemSettings::Has},
                             {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                             {"PlayerExp", &Row::PlayerExp},
                             {"CaptainExp", &Row::CaptainExp},
                             {"BySub", &Row::BySub},
                             {"ByDs", &Row::ByDs},
                             {"ByAr", &Row::ByAr},
                             {"ByBt", &Row::ByBt},
                             {"Antimatter", &Row::Antimatter}}) {}

// The message gets the missing id in place of {0}. The icon lookup below passes no message of its
// own.
const BuildingResourcesSetting* AliensSetting::ResourcesSetting() const {
    return _model.Find(BuildingResourcesSettings::Get, Resources,
                       "alien, building resource id: {0} , not in BuildingResources.xlsx");
}

const IconResourcesSetting* AliensSetting::IconResourceSetting() const {
    return _icon.Find(IconResourcesSettings::Get, IconResources);
}

// A missing icon row gives an empty string instead of a null access, so callers can't tell it from
// a row whose path is empty.
std::string AliensSetting::IconResourcePath() const {
    const IconResourcesSetting* icon = IconResourceSetting();
    return icon ? icon->Path : std::string();
}

// Row order matters here: PhaseAt lays the rows end to end in table order. Changing one
// IntervalTime also changes the cycle's total and so moves the phase that a given time falls in.
AliensBornSettings::AliensBornSettings()
    : Table("AliensBorn.bytes", {{"AliensBornID", &Row::AliensBornID},
                                 {"Type1Probability", &Row::Type1Probability},
                                 {"Type2Probability", &Row::Type2Probability},
                                 {"Type3Probability", &Row::Type3Probability},
                                 {"Type4Probability", &Row::Type4Probability},
                                 {"Type5Probability", &Row::Type5Probability},
                                 {"Type6Probability", &Row::Type6Probability},
                                 {"Type7Probability", &Row::Type7Probability},
                                 {"Type8Probability", &Row::Type8Probability},
                                 {"IntervalTime", &Row::IntervalTime}}) {}

namespace {

// The default state, a null row with no seconds left, stands for no phase at all.
struct Phase {
    const AliensBornSetting* row = nullptr;
    std::int64_t secondsLeft = 0;
};

// Reduces the time to a position within one cycle, then walks the rows and takes off their lengths
// until the position fits. With lengths 100, 50 and 200 the cycle is 350; time 470 becomes 120,
// the first row leaves 20, and the second row is returned with 30 seconds left.
Phase PhaseAt(std::int64_t time) {
    std::int64_t cycle = 0;
    for (const AliensBornSetting& row : AliensBornSettings::GetAll()) cycle += row.IntervalTime;
    // An empty table or one with only zero lengths ends here; the remainder below would otherwise
    // divide by zero.
    if (cycle == 0) return {};
    time %= cycle;
    Phase phase;
    for (const AliensBornSetting& row : AliensBornSettings::GetAll()) {
        // The end of a phase already belongs to the next one: with length 100, position 99 has 1
        // second left and position 100 moves on.
        if (time < row.IntervalTime) return {&row, row.IntervalTime - time};
        time -= row.IntervalTime;
        phase.row = &row;
    }
    return phase;
}

}  // namespace

const AliensBornSetting* AliensBornSettings::GetNowSetting(std::int64_t serverOffsetTime) {
    return PhaseAt(serverOffsetTime).row;
}

// Maps type numbers, counted from 1, to seconds. The types share one value because they end with
// the phase. Weights 0, 30, 0, 70 and then zeros, with 40 seconds left, give 2 and 4, both with
// 40.
std::map<int, int> AliensBornSettings::GetNowAlienTypeEndTimeDict(std::int64_t serverOffsetTime) {
    const auto [phase, secondsLeft] = PhaseAt(serverOffsetTime);
    std::map<int, int> types;
    if (!phase) return types;
    int type = 0;
    // The position in this list is the type number, so the order of the eight fields must stay.
    for (const int weight :
         {phase->Type1Probability, phase->Type2Probability, phase->Type3Probability, phase->Type4Probability,
          phase->Type5Probability, phase->Type6Probability, phase->Type7Probability, phase->Type8Probability}) {
        ++type;
        // Just the sign of the weight counts here; its size has no effect on the result.
        if (weight > 0) types[type] = int(secondsLeft);
    }
    return types;
}

AliensSkillSettings::AliensSkillSettings()
    : Table("AliensSkill.bytes", {{"AliensSkillID", &Row::AliensSkillID},
                                  {"Name", &Row::Name, TextKey},
                                  {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                                  {"Info", &Row::Info, TextKey}}) {}

}  // namespace TableManager
