/*
 * Ties a chapter panel to the container of its NewbieQuestUI, which holds the chapter's id as an
 * int.
 */
#pragma once

#include <vector>

#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tutorial/screens/quests/RewardViews.h"
#include "ui/binding/ViewContainer.h"

class NewbieQuestUI;

/// What the window of quests says about its chapter, with the button that takes the chapter's reward.
class NewbieChapterView : public BaseComponent, public IViewShell<int> {
public:
    void Refresh(const int& chapterId) override;
    // Reads the state of the quest group and not the chapter's id, so it can run without a full
    // Refresh.
    void RefreshGetRewardState();

    void OnCreated() override;
    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    void OnGetRewards();

    Engine::Field<NewbieQuestUI> _viewContainer{this, "_viewContainer"};
    Engine::Field<LanguageSwitcher> _title{this, "_title"};
    Engine::Field<LanguageSwitcher> _info{this, "_info"};
    RewardViews::Views _chapterRewardViews{this, "_chapterRewardViews"};
    // Hidden once everything is awarded, and until then interactable only while a reward is due.
    Engine::Field<Engine::Button> _getRewards{this, "_getRewards", &NewbieChapterView::OnGetRewards};
    Engine::Field<Engine::SceneObject> _getRewardsEffect{this, "_getRewardsEffect"};  ///< the reward waits
    Engine::Field<Engine::SceneObject> _awardedGo{this, "_awardedGo"};
    Engine::Field<ItemDisplayer> _itemDisplayer{this, "_itemDisplayer"};

    // Filled in OnEnabled and emptied on disable; the handles are needed to unregister.
    std::vector<Counted<EventListener>> _listeners;
};
