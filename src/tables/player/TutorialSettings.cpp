#include "tables/player/TutorialSettings.h"

#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/RewardSettings.h"

namespace TableManager {

TeachSettings::TeachSettings()
    : Table("Teach.bytes", {{"TeachID", &Row::TeachID},
                            {"Condition", &Row::Condition, ConditionSettings::HasGroup},
                            {"SourceType", &Row::SourceType},
                            {"MainValue", &Row::MainValue},
                            {"SubValue", &Row::SubValue},
                            {"PerformId", &Row::PerformId},
                            {"NextTeach", &Row::NextTeach}}) {}

PerformSettings::PerformSettings()
    : Table("Perform.bytes", {{"ID", &Row::ID},
                              {"Type", &Row::Type},
                              {"MainValue", &Row::MainValue},
                              {"SubValue", &Row::SubValue},
                              {"Content", &Row::Content},
                              {"SoundEngineEventKey", &Row::SoundEngineEventKey}}) {}

PerformPictureSettings::PerformPictureSettings()
    : Table("PerformPicture.bytes", {{"ID", &Row::ID},
                                     {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                                     {"Title", &Row::Title},
                                     {"Content", &Row::Content}}) {}

NewbieSettings::NewbieSettings()
    : Table("Newbie.bytes", {{"NewbieID", &Row::NewbieID},
                             {"RewardIndex", &Row::RewardIndex, RewardSettings::Has},
                             {"TitleText", &Row::TitleText},
                             {"InfoText", &Row::InfoText},
                             {"PreChapter", &Row::PreChapter},
                             {"ConditionID", &Row::ConditionID, ConditionSettings::Has},
                             {"ConditionText", &Row::ConditionText},
                             {"AnimatePlay", &Row::AnimatePlay},
                             {"AnimateID", &Row::AnimateID},
                             {"Link", &Row::Link},
                             {"SpType", &Row::SpType},
                             {"SpCount", &Row::SpCount}}) {}

}  // namespace TableManager
