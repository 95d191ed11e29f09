/*
 * Loads the tutorial: triggers, the scripted scenes they play, picture pages and the beginner's
 * chapters. A trigger is found by its source type and main value, is tested against its
 * conditions, and names a perform whose steps PerformSettings returns. Performs and picture sets
 * have no rows of their own; they exist through the ids of their steps and pages. The groupings
 * are rebuilt on each reload.
 */
#include "tables/player/TutorialSettings.h"

#include "engine/loop/Runtime.h"
#include "tables/GameSources.h"
#include "tables/NamedValue.h"
#include "tables/RowGroups.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/RewardSettings.h"
#include "tables/world/StorySettings.h"

namespace TableManager {

namespace {

// MainValue means something different for each kind of step, so the check needs the row's Type as
// well. Role 101 is tested like any other id, so it needs a row even though it stands for the
// player's role.
bool StepMayName(const PerformSetting& row) {
    switch (row.Type) {
        case 1:  // dialogue
        case 2:  // hint
            return StoryRoleSettings::Has(row.MainValue);
        case 9:  // wait for a teach
            return TeachSettings::Has(row.MainValue);
        case 14:  // pictures
            return HasRowsOf<PerformPictureSettings>(row.MainValue);
        // For the other kinds MainValue is not checked, so a wrong value there passes.
        default:
            return true;
    }
}

}  // namespace

TeachSettings::TeachSettings()
    : Table("Teach.bytes", {{"TeachID", &Row::TeachID},
                            {"Condition", &Row::Condition, ConditionSettings::HasGroup},
                            {"SourceType", &Row::SourceType},
                            {"MainValue", &Row::MainValue},
                            {"SubValue", &Row::SubValue},
                            {"PerformId", &Row::PerformId, HasRowsOf<PerformSettings>},
                            {"NextTeach", &Row::NextTeach, TeachSettings::Has}}) {}

// The key is the pair, so equal main values of different source types stay apart. SubValue is not
// part of it: teaches that differ only there are returned together.
void TeachSettings::OnReload() {
    _bySource.Rebuild(GetAll(), [](const Row& row) { return std::pair(row.SourceType, row.MainValue); });
}

// A single unmet condition of the group is enough to hold the teach back, whereas a quest looks at
// the first one only.
bool TeachSettings::IsTeachRunable(int teachId) {
    const Row* teach = Get(teachId);
    return teach && !FirstUnmet(ConditionSettings::GetConditionByOtherId(teach->Condition));
}

PerformSettings::PerformSettings()
    : Table("Perform.bytes", {{"ID", &Row::ID},
                              {"Type", &Row::Type, IsNamed<ePerformType>},
                              {"MainValue", &Row::MainValue, StepMayName},
                              {"SubValue", &Row::SubValue},
                              {"Content", &Row::Content, TextKey},
                              {"SoundEngineEventKey", &Row::SoundEngineEventKey}}) {}

// With a MainValue of 101 and a chosen role 103 this returns row 103. While no source for the
// player's role is set, row 101 itself is looked up.
const StoryRoleSetting* PerformSetting::StoryRoleSetting() const {
    constexpr int PlayersRole = 101;
    const auto& playerRoleId = Engine::Service<GameSources>().playerRoleId;
    return StoryRoleSettings::Get(MainValue == PlayersRole && playerRoleId ? playerRoleId() : MainValue);
}

// Step 1203 belongs to perform 12, as its step 3.
void PerformSettings::OnReload() {
    _performs.Rebuild(GetAll(), [](const Row& row) { return OwnerOf(row.ID); });
}

// An unknown perform gives a shared empty list, so callers can loop without a null check. The
// result is a reference, and a reload rebuilds the groups, so it should not be kept across one.
const std::vector<const PerformSetting*>& PerformSettings::GetList(int performId) {
    static const std::vector<const Row*> none;
    const RowList<Row> steps = GetInstance()._performs.Find(performId);
    return steps ? *steps : none;
}

PerformPictureSettings::PerformPictureSettings()
    : Table("PerformPicture.bytes", {{"ID", &Row::ID},
                                     {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                                     {"Title", &Row::Title, TextKey},
                                     {"Content", &Row::Content, TextKey}}) {}

// Page 402 belongs to set 4, and that set id is what a step of type 14 holds in its MainValue.
void PerformPictureSettings::OnReload() {
    _sets.Rebuild(GetAll(), [](const Row& row) { return OwnerOf(row.ID); });
}

NewbieSettings::NewbieSettings()
    : Table("Newbie.bytes", {{"NewbieID", &Row::NewbieID},
                             {"RewardIndex", &Row::RewardIndex, RewardSettings::Has},
                             {"TitleText", &Row::TitleText, TextKey},
                             {"InfoText", &Row::InfoText, TextKey},
                             {"PreChapter", &Row::PreChapter},
                             {"ConditionID", &Row::ConditionID, ConditionSettings::Has},
                             {"ConditionText", &Row::ConditionText, TextKey},
                             {"AnimatePlay", &Row::AnimatePlay},
                             {"AnimateID", &Row::AnimateID, AnimationResourcesSettings::Has},
                             {"Link", &Row::Link},
                             {"SpType", &Row::SpType},
                             {"SpCount", &Row::SpCount}}) {}

}  // namespace TableManager
