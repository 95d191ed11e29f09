/*
 * Shows one scoring activity and keeps it current while the window is open. OnShow loads the
 * activity through TakeActivity and fills each part from it; the schedule and two event handlers
 * then alter the score or status and redraw what depends on them. HandleSourceInfo,
 * UpdateGuildAlert and UpdateRankButton read the server record unchecked, so they may run only
 * after TakeActivity has returned true.
 */
#pragma once

#include <memory>

#include "core/types/OrderedMap.h"
#include "engine/ui/Button.h"
#include "protocol/messages/Forward.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class ActivityListInfo;
class ActivityRewardListContentFiller;
class ActivitySourceInfo;
class ActivityStatusChangeEvent;
class ActivityUpdateScoreEvent;
class Countdown;
class LanguageSwitcher;
class LevelProgressBar;
class SimpleLevelProgressBar;
class UITextHandler;
namespace Engine {
class RectTransform;
}  // namespace Engine
namespace TableManager {
class ActivitySetting;
}

/// An activity in which the player earns points: his score, how to raise it, and what its levels give. Opened with the
/// activity's ActivityListInfo.
class ActivityDetailUI : public Utility::UI::UIRootHandler {
public:
    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;

private:
    /// False when the activity is unknown.
    bool TakeActivity();
    /// Each second, since some scores grow by themselves.
    void UpdateTopUI();
    void HandleSourceInfo();
    // Also refreshes the guild alert and moves the lower edge of the scroll area to make room for
    // it.
    void UpdateRightUI();
    void UpdateGuildAlert();
    void UpdateRankButton();
    void OnRewardClicked();
    void OnRankingClicked();
    void OnRecvUpdateStatus(const ActivityStatusChangeEvent& event);
    void OnRecvUpdateScore(const ActivityUpdateScoreEvent& event);

    Engine::Field<LanguageSwitcher> UITitle{this, "UITitle"};
    Engine::Field<LanguageSwitcher> CountdownTitleText{this, "CountdownTitleText"};
    Engine::Field<LanguageSwitcher> CurrentScoreTItleText{this, "CurrentScoreTItleText"};
    Engine::Field<::Countdown> Countdown{this, "Countdown"};
    Engine::Field<UITextHandler> CurrentScore{this, "CurrentScore"};
    Engine::Field<UITextHandler> NextLevelDistance{this, "NextLevelDistance"};
    Engine::Field<Engine::SceneObject> NextLevelRoot{this, "NextLevelRoot"};
    Engine::Field<::LevelProgressBar> LevelProgressBar{this, "LevelProgressBar"};
    Engine::Field<SimpleLevelProgressBar> SimpleProgressBar{this, "SimpleProgressBar"};
    Engine::Field<Engine::RectTransform> SoureScrollRectTransform{this, "SoureScrollRectTransform"};
    Engine::Field<Engine::SceneObject> SoureButton{this, "SoureButton"};
    Engine::Field<Engine::Button> RewardButton{this, "RewardButton", &ActivityDetailUI::OnRewardClicked};
    Engine::Field<Engine::Button> RankingButton{this, "RankingButton", &ActivityDetailUI::OnRankingClicked};
    Engine::Field<LanguageSwitcher> JoinGuildAlert{this, "JoinGuildAlert"};  ///< why the player may not take part
    Engine::Field<ActivityRewardListContentFiller> ListContentFiller{this, "ListContentFiller"};

    // Taken from the window's init data; its ScoreInfo holds the score that ticks and events
    // advance.
    std::shared_ptr<ActivityListInfo> _listInfo;
    // Null while no activity is loaded. UpdateTopUI swaps it when the subsystem holds another
    // record for the same id.
    std::shared_ptr<Wire::ClientActivityInfo> _serverInfo;
    // Comes from the settings lookup and is not owned here.
    const TableManager::ActivitySetting* _setting = nullptr;
    // Keyed by group id, with an entry only for groups that have at least one source.
    Core::OrderedMap<int, std::shared_ptr<ActivitySourceInfo>> _sourceGroupMap;
    RecordRows _sourceButtons;
    // 0 means that no schedule is running.
    std::int32_t _scheduleId = 0;
};
