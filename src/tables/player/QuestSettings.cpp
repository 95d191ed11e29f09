#include "tables/player/QuestSettings.h"

#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/RewardSettings.h"

namespace TableManager {

QuestSettings::QuestSettings()
    : Table("Quest.bytes", {{"QuestID", &Row::QuestID},
                            {"PreposedID", &Row::PreposedID, QuestSettings::Has},
                            {"Condition", &Row::Condition, ConditionSettings::HasGroup},
                            {"Guide", &Row::Guide},
                            {"Link", &Row::Link},
                            {"Type", &Row::Type},
                            {"Name", &Row::Name, TextKey},
                            {"Info", &Row::Info, TextKey},
                            {"IconIndex", &Row::IconIndex, IconResourcesSettings::Has},
                            {"RewardIndex", &Row::RewardIndex, RewardSettings::Has},
                            {"IsOpen", &Row::IsOpen},
                            {"Version", &Row::Version},
                            {"BasePower", &Row::BasePower}}) {}

GoldenQuestSettings::GoldenQuestSettings()
    : Table("GoldenQuest.bytes", {{"QuestID", &Row::QuestID},
                                  {"Group", &Row::Group},
                                  {"Value1", &Row::Value1},
                                  {"Value2", &Row::Value2},
                                  {"Type", &Row::Type},
                                  {"GetGold", &Row::GetGold},
                                  {"Condition", &Row::Condition, ConditionSettings::HasGroup},
                                  {"Duration", &Row::Duration},
                                  {"Name", &Row::Name, TextKey},
                                  {"Info", &Row::Info},
                                  {"IconIndex", &Row::IconIndex, IconResourcesSettings::Has},
                                  {"IsOpen", &Row::IsOpen},
                                  {"Version", &Row::Version}}) {}

SevenDaysEvenSettings::SevenDaysEvenSettings()
    : Table("SevenDaysEven.bytes", {{"ID", &Row::ID},
                                    {"OpenDays", &Row::OpenDays},
                                    {"QuestID", &Row::QuestID, QuestSettings::Has},
                                    {"Spend", &Row::Spend},
                                    {"EarnPoints", &Row::EarnPoints}}) {}

}  // namespace TableManager
