#pragma once

#include "ui/windows/UIRootHandler.h"

class ApplicationListContentFiller;

/// Where an officer admits or denies those who want to join the alliance.
class GuildVerifyUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

private:
    void OnRecvApplicationList();

    Engine::Field<ApplicationListContentFiller> contentFiller{this, "contentFiller"};
};
