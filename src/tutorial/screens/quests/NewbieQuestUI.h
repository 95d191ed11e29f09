#pragma once

#include "engine/ui/Button.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/binding/ViewContainer.h"
#include "ui/windows/UIRootHandler.h"

class NewbieQuestEvent;

/// The present chapter of the tutorial and its quests. The window only names the chapter to the views inside.
class NewbieQuestUI : public Utility::UI::UIRootHandler, public IContainerShell<int> {
public:
    /// Holds the id of the chapter.
    ViewContainer<int>& Container() override { return _container; }

    void OnShow() override;
    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    void OnQuestEvent(const NewbieQuestEvent& event);
    void RefreshView();

    Engine::Field<LanguageSwitcher> _title{this, "_title"};
    Engine::Field<Engine::Button> _backButton{this, "_backButton", &NewbieQuestUI::DestroyUI};

    ViewContainer<int> _container{false};
    Counted<EventListener> _listener;
};
