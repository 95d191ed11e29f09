/*
 * Declares a window that keeps the ActivityListInfo it was opened with, so that reloads and status
 * events work on the same activity.
 */
#pragma once

#include <memory>

#include "ui/windows/UIRootHandler.h"

class ActivityListInfo;
class ActivityStatusChangeEvent;
class LanguageSwitcher;
namespace Engine {
class Image;
}

/// Announces an activity. Opened with its ActivityListInfo.
class ActivityPremotionUI : public Utility::UI::UIRootHandler {
public:
    void OnCreated() override;
    void OnShow() override;
    void OnReloaded() override;

private:
    void OnRecvUpdateStatus(const ActivityStatusChangeEvent& event);

    Engine::Field<Engine::Image> ActivityIcon{this, "ActivityIcon"};
    Engine::Field<LanguageSwitcher> ActivityName{this, "ActivityName"};
    Engine::Field<LanguageSwitcher> ActivityDuration{this, "ActivityDuration"};
    Engine::Field<LanguageSwitcher> ActivityContent{this, "ActivityContent"};

    // Null until OnShow receives fitting data, so OnReloaded and OnRecvUpdateStatus check it
    // first.
    std::shared_ptr<ActivityListInfo> _listInfo;
};
