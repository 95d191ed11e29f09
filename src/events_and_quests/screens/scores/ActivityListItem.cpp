/*
 * Shows one activity as a row and keeps it current while its listeners are registered. SetData
 * stores the shared ActivityListInfo, registers, draws the phase, starts the schedule and counts
 * the red hint. A status event changes the info and runs SetData again, while score events and the
 * schedule change its ScoreInfo and end in ShowScore. OnClick chooses a window from the same info.
 * Unregister stops the listeners and the schedule, and the next SetData starts them again.
 */
#include "events_and_quests/screens/scores/ActivityListItem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/catalogue/PlayerEvents.h"
#include "events_and_quests/activities/ActivityClickedRecorder.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/activities/SevenDaysInfo.h"
#include "events_and_quests/screens/scores/LevelProgressBar.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/images/ImageLoader.h"
#include "ui/time/Countdown.h"
#include "ui/windows/UIManager.h"
#include "views/progress/SimpleLevelProgressBar.h"

ENGINE_COMPONENT(ActivityListItem);

void ActivityListItem::SetData(std::shared_ptr<ActivityListInfo> info) {
    HOTFIX(SetData, info);
    _itemInfo = std::move(info);
    // SetData also runs after each status change, so the flag keeps the listeners from being
    // registered twice.
    if (!_isRegister) Register();
    TitleName->SetStringKey(_itemInfo->Name);
    ImageLoader::LoadByIconResourceId(_itemInfo->IconResourceId, ActivityIcon);
    ShowPhase();
    // Zero means that no schedule runs. A running one is kept, otherwise each SetData would add
    // another.
    if (_scheduleId == 0) _scheduleId = Schedule(1, &ActivityListItem::OnSchedule);
    SetRedHint();
}

// Its phase.

bool ActivityListItem::IsPromotion() const {
    const ActivityStatus status = _itemInfo->Status();
    return status == ActivityStatus::PromotionUncheck || status == ActivityStatus::PromotionCheck;
}

void ActivityListItem::ShowPhase() {
    HOTFIX(ShowPhase);
    // Periodic activities and parents get no distance text while preparing or running. The later
    // phases hide it for all types.
    const bool hasDistance = _itemInfo->ItemType != ActivityItemType::Periodic && !_itemInfo->IsParentActivity;
    const ActivityStatus status = _itemInfo->Status();
    const bool isRunning = status == ActivityStatus::InProgress;
    DarkButton->GetObject().SetActive(isRunning);
    // At most one of the two countdowns is visible, and none when the activity is Unavailable.
    LightButton->GetObject().SetActive(!isRunning && status != ActivityStatus::Unavailable);
    (isRunning ? DarkButton : LightButton)->SetEndTime(_itemInfo->EndStatusTime);
    switch (status) {
        case ActivityStatus::Preparing:
            ActivityStateText->SetStringKey("{UI_Event_Ready}");
            // This writes 0 into the ScoreInfo before drawing, so a score left from earlier does
            // not show before the start.
            DoUpdateScore(0);
            return ShowDistance(hasDistance);
        case ActivityStatus::InProgress:
            ActivityStateText->SetStringKey("{UI_Event_Run}");
            // ShowScore comes first, since it keeps the distance text as visible as it was. The
            // ShowDistance after it then sets what this phase wants.
            ShowScore();
            return ShowDistance(hasDistance);
        case ActivityStatus::Finaliztion:
            ActivityStateText->SetStringKey("{UI_Event_Finish}");
            ShowScore();
            return ShowDistance(false);
        case ActivityStatus::PromotionUncheck:
        case ActivityStatus::PromotionCheck:
            ActivityStateText->SetStringKey("{UI_Event_Notice}");
            // ShowScore returns early in these two phases. Otherwise the next score notice or
            // schedule would let LevelProgressBar::Set switch its bar on again.
            LevelProgressBar->GetObject().SetActive(false);
            SimpleProgressBar->GetObject().SetActive(false);
            return ShowDistance(false);
        case ActivityStatus::Unavailable:
            return;
    }
}

void ActivityListItem::OnRecvUpdateStatus(const ActivityStatusChangeEvent& event) {
    HOTFIX(OnRecvUpdateStatus, event);
    // Every registered row hears of every status change, so the Id picks the one concerned.
    if (event.ActivityId == _itemInfo->Id) {
        if (event.Status == Wire::EClientActivityStatus::eCLOSE) {
            // The row only disappears here. ActivityListContentFiller rebuilds the list on the
            // same event.
            GetObject().SetActive(false);
        } else {
            // Both values must be in the info before SetData, because ShowPhase reads the status
            // and the end time from there.
            _itemInfo->UpdateStatus(event.Status);
            _itemInfo->EndStatusTime = event.EndStatusTime;
            SetData(_itemInfo);
        }
    }
    SetRedHint();
}

// The player's score.

void ActivityListItem::ShowDistance(bool isShown) {
    HOTFIX(ShowDistance, isShown);
    DistanceToNextLevelScoreText->GetObject().SetActive(isShown);
    if (!isShown) return;
    const int missing = _itemInfo->ScoreInfo()->NextLevelScore;
    // Nothing missing means complete only while the activity runs. In the preparing phase a 0 is
    // still shown as a number.
    if (missing == 0 && _itemInfo->Status() == ActivityStatus::InProgress)
        DistanceToNextLevelScoreText->SetStringKey("{UI_Event_Complete}");
    else
        DistanceToNextLevelScoreText->SetStringKey("{UI_Event_NextScore}",
                                                   {ORVUtility::ConvertIntToStringWithCommas(missing)});
}

void ActivityListItem::DoUpdateScore(int score) {
    HOTFIX(DoUpdateScore, score);
    _itemInfo->ScoreInfo()->UpdateScore(score);
    ShowScore();
}

void ActivityListItem::ShowScore() {
    HOTFIX(ShowScore);
    if (IsPromotion()) return;
    LevelProgressBar->Set(*_itemInfo->ScoreInfo());
    SimpleProgressBar->Set(*_itemInfo->ScoreInfo());
    // Passing the present visibility back in renews the number without revealing a text that the
    // phase has hidden.
    ShowDistance(DistanceToNextLevelScoreText->GetObject().IsActiveSelf());
}

void ActivityListItem::OnSchedule() {
    HOTFIX(OnSchedule);
    // This runs between the server's notices, so the score and both bars are redrawn without
    // waiting for one.
    _itemInfo->ScoreInfo()->FakeUpdate();
    ShowScore();
}

void ActivityListItem::OnRecvUpdateScore(const ActivityUpdateScoreEvent& event) {
    HOTFIX(OnRecvUpdateScore, event);
    for (const auto& score : event.Notify->scoreInfos) {
        // A notice may list several activities. The first entry with this Id is used and the loop
        // ends there.
        if (score->activityId != _itemInfo->Id) continue;
        _itemInfo->ScoreInfo()->UpdateFakeScoreSetting(score->scoreRate, score->scoreUpdateTime);
        DoUpdateScore(score->totalScore);
        break;
    }
    SetRedHint();
}

void ActivityListItem::SetRedHint() {
    HOTFIX(SetRedHint);
    const auto* const activities = GetSubsystem<ActivitySystem>();
    // The type decides who counts: SevenDays uses its own info, Periodic counts only while in
    // progress, and Routine only as a parent. Everything else, like a missing subsystem, gives 0,
    // which hides the hint.
    int count = 0;
    if (!activities)
        count = 0;
    else if (_itemInfo->ItemType == ActivityItemType::SevenDays)
        count = activities->SevenDaysInfo() ? activities->SevenDaysInfo()->GetAlertCount() : 0;
    else if (_itemInfo->ItemType == ActivityItemType::Periodic && _itemInfo->Status() == ActivityStatus::InProgress)
        count = activities->GetPeriodicCount(_itemInfo->Id);
    else if (_itemInfo->ItemType == ActivityItemType::Routine && _itemInfo->IsParentActivity)
        count = activities->GetNestectedCount(_itemInfo->Id);
    RedHint->SetActive(count != 0);
    RedCount->SetText(std::to_string(count));
}

// A tap.

void ActivityListItem::OnClick() {
    HOTFIX(OnClick);
    // The phase goes before the type: in promotion every type opens the notice window, and the
    // switch below is not reached.
    if (IsPromotion()) {
        UIManager::Instance()->Show(UIName::ActivityPremotionUI, _itemInfo);
        return ActivityClickedRecorder::CheckActivity(_itemInfo->Id);
    }
    switch (_itemInfo->ItemType) {
        case ActivityItemType::SevenDays:
            return ShowSevenDaysUI();
        case ActivityItemType::Wonder:
            return UIManager::Instance()->Show(UIName::ActivityWonderUI, _itemInfo);
        case ActivityItemType::Periodic:
            return UIManager::Instance()->Show(UIName::PeriodicActivityUI, _itemInfo);
        case ActivityItemType::Routine:
            return UIManager::Instance()->Show(
                _itemInfo->IsParentActivity ? UIName::NestedActivityUI : UIName::ActivityDetailUI, _itemInfo);
        case ActivityItemType::News:
            return;
    }
}

void ActivityListItem::ShowSevenDaysUI() {
    HOTFIX(ShowSevenDaysUI);
    // Both states are added before anything is requested. With MiniInfo alone in the set, its
    // answer would already count as finished and open the window without the statistics.
    _asyncState.Reset();
    _asyncState.AddState(SyncType::MiniInfo);
    _asyncState.AddState(SyncType::StatisticsInfo);
    // The listeners stand before the requests go out, so even an immediate answer is heard.
    RegisterListener<OnStatisticsUpdated>([this] { FinishSync(SyncType::StatisticsInfo); });
    RegisterListener<SelfMiniInfoUpdated>([this] { FinishSync(SyncType::MiniInfo); });
    auto& player = NeedSubsystem<PlayerSystem>();
    player.RequestSelfPlayerInfo();
    player.RequestStatistics();
}

void ActivityListItem::FinishSync(SyncType type) {
    HOTFIX(FinishSync, type);
    _asyncState.FinishState(type);
    // The answers may come in either order: the first one returns here, the second opens the
    // window.
    if (!_asyncState.IsFinished()) return;
    UIManager::Instance()->Show(UIName::SevenDaysUI, _itemInfo);
    // Dropping all listeners keeps later updates of the same kind from opening the window again.
    // It also ends the row's score and status listeners and its schedule, until the next SetData.
    Unregister();
}

// From the first data to Hide.

void ActivityListItem::Register() {
    HOTFIX(Register);
    _isRegister = true;
    RegisterListener(&ActivityListItem::OnRecvUpdateScore);
    RegisterListener(&ActivityListItem::OnRecvUpdateStatus);
    RegisterListener<PeriodicQuestRewardResponse>(&ActivityListItem::SetRedHint);
    RegisterListener<ActivityReceivedChangeEvent>(&ActivityListItem::SetRedHint);
}

void ActivityListItem::Unregister() {
    HOTFIX(Unregister);
    _isRegister = false;
    UnregisterAllEvent();
    // Hide reaches rows that never had data as well, and these have no schedule to stop.
    if (_scheduleId != 0) Unschedule(_scheduleId);
    _scheduleId = 0;
}

void ActivityListItem::Hide() {
    HOTFIX(Hide);
    Unregister();
}
