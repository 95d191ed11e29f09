/*
 * Loads the quests, the gold quests and the quests of the seven-day event, and works out their
 * texts, progress and completion. A quest names a group of conditions, and nearly all answers come
 * from the first row of that group. Texts and player values come from functions in GameSources,
 * and each one used here may be unset, which leads to a plain fallback. Event rows only point to a
 * quest and leave the check of its condition to it.
 */
#include "tables/player/QuestSettings.h"

#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/loop/Runtime.h"
#include "tables/GameSources.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/RewardSettings.h"
#include "tables/world/StageSettings.h"

namespace TableManager {

namespace {

/// The type of the conditions that ask for a victory over a computer-controlled player. Value1 names the stage.
constexpr int BattleAgainstStage = 331;

// Condition ids are the group id × 100 plus a number from 1, so group 12 starts with row 1201. A
// group whose numbering starts elsewhere would seem to have no condition.
constexpr int FirstOfGroup(int conditionGroup) {
    return conditionGroup * 100 + 1;
}

// Without a fill function the text comes back unchanged, placeholders included.
std::string FillText(std::string_view text, const ConditionSetting& condition) {
    const auto& fill = Engine::Service<GameSources>().fillRequirementText;
    return fill ? fill(text, condition.Type, condition.Value1, condition.Value2) : std::string(text);
}

// Value2 is passed as the amount to reach. Without a function for it the progress is empty.
std::string ProgressText(int count, const ConditionSetting& condition) {
    const auto& progressText = Engine::Service<GameSources>().progressText;
    return progressText ? progressText(condition.Type, count, condition.Value2) : std::string();
}

}  // namespace

// Condition is checked with HasGroup because it holds a group id, not the id of a condition row.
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

const ConditionSetting* QuestSetting::ConditionSetting() const {
    return _conditionSetting.Find(ConditionSettings::Get, FirstOfGroup(Condition));
}

// The same lookup as ConditionSetting(), but with a message for a missing row. The texts and
// checks below use this one, so that a wrong id in the data is noticed.
const ConditionSetting* QuestSetting::ConditionOrLog() const {
    return _conditionSetting.Find(ConditionSettings::Get, FirstOfGroup(Condition),
                                  "Condition id: {0}, not exist in Condition.xlsx");
}

// The key is the text that gets filled. The row's own Name is not read here, so the caller has to
// pass it.
std::string QuestSetting::GetConditionName(std::string_view key) const {
    const auto* condition = ConditionOrLog();
    return condition ? FillText(key, *condition) : std::string();
}

// A battle quest ignores the count and compares ship power instead: a power of 12500 against a
// BasePower of 20000 reads "12,500/20,000". Without a source for the power it shows 0.
std::string QuestSetting::GetConditionProgress(int count) const {
    const auto* condition = ConditionOrLog();
    if (!condition) return {};
    if (condition->Type != BattleAgainstStage) return ProgressText(count, *condition);
    const auto& shipPower = Engine::Service<GameSources>().shipPower;
    return ORVUtility::ConvertIntToStringWithCommas(shipPower ? shipPower() : 0) + "/" +
           ORVUtility::ConvertIntToStringWithCommas(BasePower);
}

// Without a condition the result is false and progress keeps the value that the caller gave it, so
// it should be set before the call.
bool QuestSetting::CheckCondition(int& progress) const {
    const auto* condition = ConditionOrLog();
    // The namespace is needed, since the member functions of the same name hide the free function.
    return condition && TableManager::CheckCondition(condition->Type, condition->Value1, condition->Value2, progress);
}

bool QuestSetting::CheckCondition() const {
    int progress = 0;
    return CheckCondition(progress);
}

// Compares the given count with Value2 and does not ask for the player's state: with a Value2 of
// 5, a count of 4 is too few and 5 is enough.
bool QuestSetting::IsFinish(int count) const {
    const auto* condition = ConditionOrLog();
    return condition && count >= condition->Value2;
}

// Unlike the other methods this one searches the whole group, so the battle condition need not be
// its first row. The first such condition decides, even if its stage is not found.
const PVPStageSetting* QuestSetting::GetPVPStageSetting() const {
    // Inside this class the plain name ConditionSetting means the method, so the type has to be
    // qualified.
    const RowList<TableManager::ConditionSetting> conditions = ConditionSettings::GetConditionByOtherId(Condition);
    if (!conditions) return nullptr;
    for (const auto* condition : *conditions)
        if (condition->Type == BattleAgainstStage) return PVPStageSettings::Get(condition->Value1);
    return nullptr;
}

// Looks only at the quest's condition. Whether the quest is open or the one before it is done does
// not matter here.
bool QuestSettings::IsComplete(int questID) {
    const Row* quest = Get(questID);
    return quest && quest->CheckCondition();
}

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

// An empty key skips the lookup and gives an empty text. A missing condition is not logged by this
// method, unlike in QuestSetting.
std::string GoldenQuestSetting::GetConditionName(std::string_view key) const {
    const ConditionSetting* condition = key.empty() ? nullptr : ConditionSettings::Get(FirstOfGroup(Condition));
    return condition ? FillText(key, *condition) : std::string();
}

// There is no special case for battles here: the count is used for every type of condition.
std::string GoldenQuestSetting::GetConditionProgress(int count) const {
    const ConditionSetting* condition = ConditionSettings::Get(FirstOfGroup(Condition));
    return condition ? ProgressText(count, *condition) : std::string();
}

SevenDaysEvenSettings::SevenDaysEvenSettings()
    : Table("SevenDaysEven.bytes", {{"ID", &Row::ID},
                                    {"OpenDays", &Row::OpenDays},
                                    {"QuestID", &Row::QuestID, QuestSettings::Has},
                                    {"Spend", &Row::Spend},
                                    {"EarnPoints", &Row::EarnPoints}}) {}

// GetMaxUnlockDay takes the Count of these groups as the last day, so the days in the data should
// run from 1 without gaps.
void SevenDaysEvenSettings::OnReload() {
    _byDay.Rebuild(GetAll(), [](const Row& row) { return row.OpenDays; });
}

// The received list holds ids of event rows, not quest ids. If rows 11 and 12 have complete
// quests, row 13 does not, and 11 is received, the result is 1.
int SevenDaysEvenSettings::GetFinishQuestCount(int day, std::span<const int> receivedList) {
    const RowList<Row> quests = GetGroupByDay(day);
    if (!quests) return 0;
    return int(std::ranges::count_if(*quests, [&](const Row* row) {
        const QuestSetting* quest = QuestSettings::Get(row->QuestID);
        // An event row whose quest is missing is reported and not counted; the others still are.
        if (!quest) CommonUtility::Debug::LogErrorFormat("Cant' found QuestSetting:{0}", row->QuestID);
        return quest && quest->CheckCondition() && std::ranges::find(receivedList, row->ID) == receivedList.end();
    }));
}

}  // namespace TableManager
