#include "tables/world/AliensSettings.h"

#include "tables/base/ResourcePathSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/RewardSettings.h"

namespace TableManager {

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

AliensSkillSettings::AliensSkillSettings()
    : Table("AliensSkill.bytes", {{"AliensSkillID", &Row::AliensSkillID},
                                  {"Name", &Row::Name, TextKey},
                                  {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                                  {"Info", &Row::Info, TextKey}}) {}

}  // namespace TableManager
