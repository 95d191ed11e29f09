/*
 * Declares a window that leaves its rows to ListView and handles opening, closing, reloading and
 * the news button itself.
 */
#pragma once

#include "ui/windows/UIRootHandler.h"

class ActivityListContentFiller;

/// All timed activities, below the news.
class ActivityUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;
    void OnReloaded() override;
    void OnClickNews();

private:
    void OnRecvPlayerInfoResult();

    Engine::Field<ActivityListContentFiller> ListView{this, "ListView"};
};
