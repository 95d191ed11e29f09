/*
 * Drives the window of one scoring activity. OnShow has TakeActivity find the list entry, the
 * server record and the setting, and goes no further if one is missing; otherwise it groups the
 * score sources and fills the header, the buttons and the reward list. A one-second schedule then
 * reruns UpdateTopUI, while score and status events change the same _listInfo between ticks.
 * _serverInfo doubles as the sign that an activity is loaded, so UpdateTopUI and both event
 * handlers test it first.
 */
#include "events_and_quests/screens/scores/ActivityDetailUI.h"

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Layout.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/screens/boards/ActivityRankInitData.h"
#include "events_and_quests/screens/scores/ActivityRewardListContentFiller.h"
#include "events_and_quests/screens/scores/LevelProgressBar.h"
#include "events_and_quests/screens/scores/ScoreSourceButton.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/ConditionSettings.h"
#include "tables/player/ActivitySettings.h"
#include "ui/text/UITextHandler.h"
#include "ui/time/Countdown.h"
#include "ui/windows/UIManager.h"
#include "views/progress/SimpleLevelProgressBar.h"

using Wire::EClientActivityStatus;

ENGINE_COMPONENT(ActivityDetailUI);

namespace {

// The headquarters level asked for when the activity has no conditions in the table.
constexpr int UsualEntryLevel = 5;

}  // namespace

void ActivityDetailUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    // Both listeners are registered before an activity is loaded, so their handlers must cope with
    // an empty _serverInfo.
    RegisterListener(&ActivityDetailUI::OnRecvUpdateScore);
    RegisterListener(&ActivityDetailUI::OnRecvUpdateStatus);
}

void ActivityDetailUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    if (!TakeActivity()) return;
    // This has to come before UpdateRightUI, which makes its buttons from the groups collected
    // here.
    HandleSourceInfo();
    UITitle->SetStringKey(_setting->Name);
    UpdateTopUI();
    UpdateRightUI();
    UpdateRankButton();
    ListContentFiller->Set(*_listInfo);
    // A schedule that is still running is kept, so showing the window twice does not double the
    // ticks.
    if (_scheduleId == 0) _scheduleId = Schedule(1, &ActivityDetailUI::UpdateTopUI);
}

bool ActivityDetailUI::TakeActivity() {
    HOTFIX(TakeActivity);
    // Cleared first, so that a failed load does not leave the record of the activity shown before;
    // ticks and events then do nothing.
    _serverInfo = nullptr;
    // The cast gives null for absent data as well as for data of another type.
    _listInfo = std::dynamic_pointer_cast<ActivityListInfo>(InitData());
    if (!_listInfo) {
        Debug::LogError("initData AcitivityListItemInfo doesn't exist!");
        return false;
    }
    const auto record = NeedSubsystem<ActivitySystem>().ActivityInfo().Get(_listInfo->Id);
    if (!record) {
        Debug::LogError("initData AcitivityClientInfo doesn't exist!");
        return false;
    }
    _setting = TableManager::ActivitySettings::Get(_listInfo->Id);
    if (!_setting) {
        Debug::LogErrorFormat("ActivitySetting ID:{0} doesn't exist!", _listInfo->Id);
        return false;
    }
    // Assigned only after each lookup has succeeded, so a set _serverInfo means that _listInfo and
    // _setting are set too.
    _serverInfo = record;
    return true;
}

void ActivityDetailUI::OnHide() {
    HOTFIX(OnHide);
    if (_scheduleId != 0) Unschedule(_scheduleId);
    _scheduleId = 0;
}

// The phase and the score.

void ActivityDetailUI::UpdateTopUI() {
    HOTFIX(UpdateTopUI);
    if (!_serverInfo) return;
    ActiviyScoreInfo& score = *_listInfo->ScoreInfo();
    // A new connection brings new records, and no notice of the points that were earned without one.
    const auto record = NeedSubsystem<ActivitySystem>().ActivityInfo().Get(_listInfo->Id);
    // The pointers are compared, not the contents: a replaced record is another object, while one
    // changed in place is already seen through _serverInfo.
    if (record && record != _serverInfo) {
        _serverInfo = record;
        score.UpdateScore(record->totalScore);
        score.UpdateFakeScoreSetting(record->scoreRate, record->scoreUpdateTime);
        ListContentFiller->Set(*_listInfo);
    }
    // Remembered before FakeUpdate, which may move the level. Going from 2 to 3 refills the reward
    // list; staying at 2 spares that work at this tick. The texts and bars below come after it, so
    // they show the advanced score.
    const int level = score.CurrentLevel;
    score.FakeUpdate();
    if (score.CurrentLevel != level) ListContentFiller->Set(*_listInfo);
    CurrentScore->SetText(ORVUtility::ConvertIntToStringWithCommas(score.Score()));
    NextLevelDistance->SetText(ORVUtility::ConvertIntToStringWithCommas(score.NextLevelScore));
    switch (_serverInfo->status) {
        case EClientActivityStatus::eEXECUTION:
            CountdownTitleText->SetStringKey("{UI_Event_TimeLeft}");
            CurrentScoreTItleText->SetStringKey("{UI_Event_NowScore}");
            Countdown->GetObject().SetActive(true);
            Countdown->SetEndTime(_serverInfo->endStatusTime);
            NextLevelRoot->SetActive(true);
            break;
        case EClientActivityStatus::eFINALIZATION:
            CountdownTitleText->SetStringKey("{UI_Event_Finish2}");
            CurrentScoreTItleText->SetStringKey("{UI_Event_FinialScore}");
            // In this phase neither a deadline nor a next level is shown. The other two cases
            // switch both back on, since the objects keep their last visibility.
            Countdown->GetObject().SetActive(false);
            NextLevelRoot->SetActive(false);
            break;
        case EClientActivityStatus::ePREPARATION:
            CountdownTitleText->SetStringKey("{UI_Event_Ready}");
            CurrentScoreTItleText->SetStringKey("{UI_Event_NowScore}");
            Countdown->GetObject().SetActive(true);  // it may have been hidden for another activity
            Countdown->SetEndTime(_serverInfo->endStatusTime);
            NextLevelRoot->SetActive(true);
            break;
        // For other statuses the titles and the countdown stay as the last call left them.
        default:
            break;
    }
    LevelProgressBar->Set(score);
    SimpleProgressBar->Set(score);
}

void ActivityDetailUI::OnRecvUpdateScore(const ActivityUpdateScoreEvent& event) {
    HOTFIX(OnRecvUpdateScore, event);
    if (!_serverInfo) return;
    for (const auto& score : event.Notify->scoreInfos) {
        // One notice can carry the scores of several activities; the first entry with this id is
        // applied and ends the loop.
        if (score->activityId != _serverInfo->id) continue;
        _listInfo->ScoreInfo()->UpdateScore(score->totalScore);
        _listInfo->ScoreInfo()->UpdateFakeScoreSetting(_serverInfo->scoreRate, _serverInfo->scoreUpdateTime);
        UpdateTopUI();
        return ListContentFiller->Set(*_listInfo);
    }
}

void ActivityDetailUI::OnRecvUpdateStatus(const ActivityStatusChangeEvent& event) {
    HOTFIX(OnRecvUpdateStatus, event);
    if (!_serverInfo || event.ActivityId != _serverInfo->id) return;
    // Returning here keeps the updates below from running on a window that is being destroyed.
    if (event.Status == EClientActivityStatus::eCLOSE) return DestroyUI();
    _listInfo->UpdateStatus(event.Status);
    UpdateTopUI();
    UpdateRankButton();
}

// How to earn points.

void ActivityDetailUI::HandleSourceInfo() {
    HOTFIX(HandleSourceInfo);
    // Started afresh, so that sources of an activity shown earlier do not linger among the groups.
    _sourceGroupMap = {};
    for (const auto& source : _serverInfo->scoreSources) {
        const auto* const type = TableManager::ActivitySourceTypeSettings::Get(source->type);
        if (!type) {
            Debug::LogErrorFormat("ActivitySourceTypeSetting not found id:{0}", source->type.Value());
            continue;
        }
        const int groupId = type->ActivitySourceGroup;
        // Checked before the map is touched, so a source without a known group is logged and
        // leaves no empty group behind.
        if (!TableManager::ActivitySourceGroupSettings::Get(groupId)) {
            Debug::LogErrorFormat("ActivitySourceGroupSetting not found Group:{0}", groupId);
            continue;
        }
        // A group not met before yields an empty pointer, which the next line fills. Two sources
        // of group 4 thus share one ActivitySourceInfo, and a source of group 7 gets its own.
        auto& group = _sourceGroupMap[groupId];
        if (!group) group = std::make_shared<ActivitySourceInfo>();
        group->GroupID = groupId;
        group->Add(source);
    }
}

void ActivityDetailUI::UpdateRightUI() {
    HOTFIX(UpdateRightUI);
    std::vector<std::shared_ptr<ActivitySourceInfo>> groups;
    for (const auto& [id, group] : _sourceGroupMap) groups.push_back(group);
    _sourceButtons.Show(*SoureButton, groups, [](Engine::SceneObject& object, const auto& group) {
        if (auto* const button = object.Get<ScoreSourceButton>())
            button->Set(group->GroupID, group);
        else
            Debug::LogError("GetComponent ScoreSourceButton fail, ScoreSourceButton doesn't exist!");
    });
    // The alert's text and visibility must be settled before it is measured below.
    UpdateGuildAlert();
    Engine::RectTransform& alert = *JoinGuildAlert->GetTransform().AsRect();
    // The height is read on the next line, so the layout cannot wait for its usual pass: it would
    // still give the size for the previous text.
    Engine::Service<Engine::Layout>().RebuildNow(alert);
    // A visible alert 60 high puts the lower edge of the scroll area at 60, a hidden one at 0. The
    // left offset is kept as it was.
    const float room = JoinGuildAlert->GetObject().IsActiveSelf() ? alert.Height() : 0;
    SoureScrollRectTransform->SetOffsetMin({SoureScrollRectTransform->OffsetMin().x, room});
}

void ActivityDetailUI::UpdateGuildAlert() {
    HOTFIX(UpdateGuildAlert);
    const auto conditions = TableManager::ConditionSettings::GetConditionByOtherId(_setting->Condition);
    // The first condition's Value2 counts and further ones are not looked at; without conditions
    // the level is 5.
    const int entryLevel = conditions && !conditions->empty() ? conditions->front()->Value2 : UsualEntryLevel;
    bool isShown = false;
    // A wonder activity asks only for a guild, a routine one only for the headquarters level. With
    // an entry level of 8, headquarters at 6 show the alert with the number 8, and at 8 they hide
    // it. For other types it stays hidden.
    if (_serverInfo->type == EActivityType::eWONDER) {
        JoinGuildAlert->SetStringKey("UI_Event_NeedGuild");
        isShown = !NeedSubsystem<GuildSystem>().IsJoinGuild();
    } else if (_serverInfo->type == EActivityType::eROUTINE &&
               NeedSubsystem<BuildingSystem>().GetMaxBuildingLevel(ConstantDefine::HeadquarterId) < entryLevel) {
        JoinGuildAlert->SetStringKey("UI_Event_NeedLevel", {entryLevel});
        isShown = true;
    }
    JoinGuildAlert->GetObject().SetActive(isShown);
}

// The ranking.

void ActivityDetailUI::UpdateRankButton() {
    HOTFIX(UpdateRankButton);
    RankingButton->GetObject().SetActive(_serverInfo->showRank);
    RewardButton->GetObject().SetActive(_serverInfo->type != EActivityType::eWONDER);
}

void ActivityDetailUI::OnRewardClicked() {
    HOTFIX(OnRewardClicked);
    UIManager::Instance()->Show(UIName::ActivityRewardRankUI, _serverInfo);
}

void ActivityDetailUI::OnRankingClicked() {
    HOTFIX(OnRankingClicked);
    UIManager::Instance()->Show(UIName::ActivityRankUI,
                                std::make_shared<ActivityRankInitData>(_serverInfo, RankType::RoutineWithAllPlayer));
}
