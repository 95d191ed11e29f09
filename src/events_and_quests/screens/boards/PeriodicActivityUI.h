/*
 * Declares the window of a periodic activity, which switches between an alert for the time before
 * the start and a list of quests.
 */
#pragma once

#include <memory>

#include "ui/windows/UIRootHandler.h"

class ActivityListInfo;
class ActivityStatusChangeEvent;
class Countdown;
class LanguageSwitcher;
class PeriodicListView;
namespace Engine {
class Image;
}

/// An activity with quests of its own. Opened with its ActivityListInfo.
class PeriodicActivityUI : public Utility::UI::UIRootHandler {
public:
    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;
    void OnReloaded() override;

private:
    void OnQuestInfo();
    void OnStatusChange(const ActivityStatusChangeEvent& event);

    Engine::Field<Engine::Image> ActivityIcon{this, "ActivityIcon"};
    Engine::Field<LanguageSwitcher> TitleName{this, "TitleName"};
    Engine::Field<Countdown> TimeRemain{this, "TimeRemain"};
    Engine::Field<PeriodicListView> ListView{this, "ListView"};
    // Also read as a flag: while it is active, OnReloaded requests no quests.
    Engine::Field<Engine::SceneObject> NotStartAlert{this, "NotStartAlert"};

    // Shared with the opener and updated in OnShow; null if the init data was of another kind.
    std::shared_ptr<ActivityListInfo> _info;
    // When its value is true, the title carries the activity's id.
    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<bool>> _listener;
};
