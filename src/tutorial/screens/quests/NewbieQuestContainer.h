#pragma once

#include <set>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/binding/ViewContainer.h"

class NewbieQuestUI;
class NewbieQuestView;

/// Lists the quests of the window's chapter: first those whose reward waits, then the open ones, then the rest.
class NewbieQuestContainer : public BaseComponent, public IViewShell<int> {
public:
    /// The reward of a listed quest was taken.
    bool HasAwardedQuest() const { return _hasWardedQuest; }

    void Refresh(const int& chapterId) override;

    void OnCreated() override;
    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    Engine::Field<NewbieQuestUI> _viewContainer{this, "_viewContainer"};
    Engine::FieldList<NewbieQuestView> _questViews{this, "_questViews"};  ///< from the top

    int _chapterId = 0;
    bool _hasWardedQuest = false;
    std::set<int> _lockedQuestSet;  ///< shown as locked, and not unlocked before the player's eyes yet
    Counted<EventListener> _listener;
};
