/*
 * Shows one quest for gold as a line among the timed jobs. The constructor settles name, icon and
 * status once, from its own copy of the quest, while percentage and remaining time are worked out
 * from the clock at each call. A quest that has changed therefore needs a new line object. Clicks
 * on the bar and on the button both open the government's window on the quests for gold.
 */
#include "events_and_quests/quests/GoldenQuestScheduleInfo.h"

#include "app/CommonNames.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/quests/GoldenQuestGroup.h"
#include "events_and_quests/quests/QuestTypes.h"
#include "protocol/messages/Store.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/player/QuestSettings.h"
#include "ui/windows/UIManager.h"

namespace {

void ShowGoldenQuests() {
    UIManager::Instance()->Show(UIName::GovermentUI, std::make_shared<QuestInitData>(QuestToggleType::GoldenQuest));
}

}  // namespace

// The copy keeps the line independent of the group, whose quests are replaced when news arrive.
GoldenQuestScheduleInfo::GoldenQuestScheduleInfo(const GoldenQuestInfo& questInfo)
    : _questInfo(std::make_shared<GoldenQuestInfo>(questInfo)) {
    NameKey = "{UI_GoldenQuest_10001}";
    // An idle line keeps the general name and whatever icon and status the base class starts with.
    if (questInfo.state == EGoldQuestState::eNONE) return;
    IconIndex = IconType::None;
    // For a quest without a table row the general name stays and no icon path is set; the status
    // below is still chosen.
    if (const auto* const row = TableManager::GoldenQuestSettings::Get(questInfo.questId)) {
        NameKey = Core::Format("{0} ({1})", questInfo.TitleText(), questInfo.ProgressText());
        if (const auto* const icon = TableManager::IconResourcesSettings::Get(row->IconIndex)) IconPath = icon->Path;
    }
    if (questInfo.state == EGoldQuestState::eUnfinished) StatusKey = "{UI_GoldenQuest_10005}";
    if (questInfo.state == EGoldQuestState::eFinished) StatusKey = "{UI_GoldenQuest_10006}";
    if (questInfo.state == EGoldQuestState::eTimeOut) StatusKey = "{UI_GoldenQuest_10007}";
}

bool GoldenQuestScheduleInfo::IsClockRunning() const {
    // Zero seconds left still counts as running. After that, the time getters give 0 or an empty
    // string instead of negative values.
    return _questInfo->state != EGoldQuestState::eNONE && _questInfo->RemainingTime() >= 0;
}

int GoldenQuestScheduleInfo::FrontIconIndex() const {
    HOTFIX(FrontIconIndex);
    // Finished and timed out have icons of their own, 0 and 1; other states leave the choice to
    // the base class.
    if (_questInfo->state == EGoldQuestState::eFinished) return 0;
    return _questInfo->state == EGoldQuestState::eTimeOut ? 1 : BaseScheduleInfo::FrontIconIndex();
}

float GoldenQuestScheduleInfo::GetPercent() const {
    HOTFIX(GetPercent);
    return IsClockRunning() ? _questInfo->PassedTimeFinalPercantage() : 0;
}

std::string GoldenQuestScheduleInfo::GetRemainTimeString() const {
    HOTFIX(GetRemainTimeString);
    return IsClockRunning() ? ORVUtility::SecondsToRemainingTimeString(_questInfo->RemainingTime()) : "";
}

std::int64_t GoldenQuestScheduleInfo::GetRemainTime() const {
    HOTFIX(GetRemainTime);
    return IsClockRunning() ? _questInfo->RemainingTime() : 0;
}

ScheduleButtonType GoldenQuestScheduleInfo::GetButtonType(int vipFreeTime) const {
    HOTFIX(GetButtonType, vipFreeTime);
    // The button leads to the window in every state, and vipFreeTime plays no part.
    return ScheduleButtonType::Goto;
}

bool GoldenQuestScheduleInfo::IsIdleSchedule() const {
    HOTFIX(IsIdleSchedule);
    return _questInfo->state == EGoldQuestState::eNONE;
}

int GoldenQuestScheduleInfo::GetBarColorIndex() const {
    HOTFIX(GetBarColorIndex);
    return 1;
}

void GoldenQuestScheduleInfo::OnBarClick() {
    HOTFIX(OnBarClick);
    ShowGoldenQuests();
}

void GoldenQuestScheduleInfo::OnButtonClick(int vipFreeTime) {
    HOTFIX(OnButtonClick, vipFreeTime);
    ShowGoldenQuests();
}
