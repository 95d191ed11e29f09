#pragma once

#include "ui/windows/UIRootHandler.h"

class PVERewardContentFiller;

/// What the runs of a sweep have brought. It opens with a PVESweepInitData.
class PVESweepUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

private:
    Engine::Field<PVERewardContentFiller> ContentFiller{this, "ContentFiller"};
};
