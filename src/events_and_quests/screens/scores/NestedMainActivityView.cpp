/*
 * Shows an activity as a whole: its title with the running phase, the total score, the player's
 * place and a countdown. Set stores the record and Refresh redraws everything from it; a score
 * event redraws the score alone. The place of a running activity arrives in two steps, as
 * RefreshRank sends a request and OnAskRankResponse writes the answer. Listeners and clicks can
 * come before Set, so they test _infoBind, while the private refresh methods rely on that test.
 */
#include "events_and_quests/screens/scores/NestedMainActivityView.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/ui/Text.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivityInfoBind.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/activities/ActiviyScoreInfo.h"
#include "events_and_quests/screens/boards/ActivityRankInitData.h"
#include "events_and_quests/screens/scores/ShownRank.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/player/ActivitySettings.h"
#include "ui/hints/DynamicHintPopup.h"
#include "ui/switches/FiniteStateChanger.h"
#include "ui/time/Countdown.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(NestedMainActivityView);

void NestedMainActivityView::OnEnabled() {
    RegisterListener(&NestedMainActivityView::OnAskRankResponse);
    // Not limited to this activity's Id, since a phase that starts or ends changes the count in
    // the title.
    RegisterListener<ActivityStatusChangeEvent>(&NestedMainActivityView::Refresh);
    RegisterListener<ActivityUpdateScoreEvent>([this] {
        if (_infoBind) RefreshScore(*_infoBind);
    });
}

void NestedMainActivityView::OnDisableFromBase() {
    UnregisterAllEvent();
}

void NestedMainActivityView::Set(std::shared_ptr<ActivityInfoBind> info) {
    _infoBind = std::move(info);
    Refresh();
}

void NestedMainActivityView::Refresh() {
    if (!_infoBind) return;
    RefreshTitle();
    RefreshRank();
    RefreshScore(*_infoBind);
    RefreshCountdown(*_infoBind);
}

void NestedMainActivityView::RefreshTitle() {
    if (const auto* const row = TableManager::ActivitySettings::Get(_infoBind->Id())) title->SetStringKey(row->Name);
    ActivityInfos::Binds children;
    if (!NeedSubsystem<ActivitySystem>().ActivityInfo().GetNestedActivityList(_infoBind->Id(), children))
        return Debug::LogError("Can't get children activities");
    if (children.empty()) return Debug::LogError("children activities is empty");
    const auto running = std::ranges::find(children, ActivityStatus::InProgress, &ActivityInfoBind::Status);
    // The second of four phases gives " (2/4)", as the distance from begin() counts from 0.
    // Without a running phase the postfix is empty, which replaces the count of an earlier
    // refresh.
    title->SetPostfix(running == children.end()
                          ? std::string()
                          : Core::Format(" ({0}/{1})", running - children.begin() + 1, children.size()));
}

void NestedMainActivityView::RefreshRank() {
    if (_infoBind->Status() != ActivityStatus::InProgress) return rank->SetText(ShownRank(_infoBind->Rank()));
    // Resets the text until the answer is there, so that an outdated place isn't taken for the
    // current one.
    rank->SetText(ShownRank(0));
    NeedSubsystem<ActivitySystem>().RequestActivityRank(_infoBind->Id());
}

void NestedMainActivityView::OnAskRankResponse(const ActivityRankResponseEvent& event) {
    // Answers for other activities are heard here as well and would overwrite the place without
    // the comparison of Ids.
    if (_infoBind && event.ActivityId == _infoBind->Id()) rank->SetText(ShownRank(event.response->selfRank));
}

void NestedMainActivityView::RefreshScore(const ActivityInfoBind& info) {
    totalScore->SetText(ORVUtility::ConvertIntToStringWithCommas(info.ScoreInfo()->Score()));
}

void NestedMainActivityView::RefreshCountdown(const ActivityInfoBind& info) {
    const ActivityStatus status = info.Status();
    // Other statuses return before SetEndTime, so the countdown gets an end time only while it is
    // on view.
    if (status != ActivityStatus::Preparing && status != ActivityStatus::InProgress)
        return stateChanger->Change("HideCountdown");
    // The text of the enum value serves as the name of the state, so a renamed status needs a
    // renamed state too.
    stateChanger->Change(Core::EnumText(status));
    countdown->SetEndTime(info.EndStatusTime());
}

void NestedMainActivityView::OnRankClicked() {
    if (!_infoBind) return;
    UIManager::Instance()->Show(UIName::ActivityRankUI, std::make_shared<ActivityRankInitData>(
                                                            _infoBind->Source(), RankType::RoutineWithAllPlayer));
}

void NestedMainActivityView::OnRankRewardClicked() {
    if (_infoBind) UIManager::Instance()->Show(UIName::ActivityRewardRankUI, _infoBind->Source());
}

void NestedMainActivityView::OnShowActivityInfo() {
    // One null test below covers both cases: no activity has been set, or the table has no row for
    // it.
    const auto* const row = _infoBind ? TableManager::ActivitySettings::Get(_infoBind->Id()) : nullptr;
    if (!row) return;
    // The text goes in before the popup is activated, so it doesn't appear with its former text.
    dynamicHintPopup->SetString(row->Info);
    dynamicHintPopup->GetObject().SetActive(true);
}
