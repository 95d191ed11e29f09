#include "tables/player/TutorialSettings.h"

#include "engine/loop/Runtime.h"
#include "tables/GameSources.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/RewardSettings.h"
#include "tables/world/StorySettings.h"

namespace TableManager {

TeachSettings::TeachSettings()
    : Table("Teach.bytes", {{"TeachID", &Row::TeachID},
                            {"Condition", &Row::Condition, ConditionSettings::HasGroup},
                            {"SourceType", &Row::SourceType},
                            {"MainValue", &Row::MainValue},
                            {"SubValue", &Row::SubValue},
                            {"PerformId", &Row::PerformId},
                            {"NextTeach", &Row::NextTeach}}) {}

void TeachSettings::OnReload() {
    _bySource.Rebuild(GetAll(), [](const Row& row) { return std::pair(row.SourceType, row.MainValue); });
}

bool TeachSettings::IsTeachRunable(int teachId) {
    const Row* teach = Get(teachId);
    return teach && !FirstUnmet(ConditionSettings::GetConditionByOtherId(teach->Condition));
}

PerformSettings::PerformSettings()
    : Table("Perform.bytes", {{"ID", &Row::ID},
                              {"Type", &Row::Type},
                              {"MainValue", &Row::MainValue},
                              {"SubValue", &Row::SubValue},
                              {"Content", &Row::Content},
                              {"SoundEngineEventKey", &Row::SoundEngineEventKey}}) {}

const StoryRoleSetting* PerformSetting::StoryRoleSetting() const {
    constexpr int PlayersRole = 101;
    const auto& playerRoleId = Engine::Service<GameSources>().playerRoleId;
    return StoryRoleSettings::Get(MainValue == PlayersRole && playerRoleId ? playerRoleId() : MainValue);
}

void PerformSettings::OnReload() {
    _performs.Rebuild(GetAll(), [](const Row& row) { return OwnerOf(row.ID); });
}

const std::vector<const PerformSetting*>& PerformSettings::GetList(int performId) {
    static const std::vector<const Row*> none;
    const RowList<Row> steps = GetInstance()._performs.Find(performId);
    return steps ? *steps : none;
}

PerformPictureSettings::PerformPictureSettings()
    : Table("PerformPicture.bytes", {{"ID", &Row::ID},
                                     {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                                     {"Title", &Row::Title},
                                     {"Content", &Row::Content}}) {}

void PerformPictureSettings::OnReload() {
    _sets.Rebuild(GetAll(), [](const Row& row) { return OwnerOf(row.ID); });
}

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
