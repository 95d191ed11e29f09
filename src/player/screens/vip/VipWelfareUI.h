#pragma once

#include "ui/windows/UIRootHandler.h"

class PlayerVipInfoView;
class VipLevelWelfare;

/// The VIP levels side by side, from the player's own on. While it is shown, a new VIP level is announced at once.
class VipWelfareUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

    /// Leafs through the levels.
    void AddVipLevel(int step);
    void ShowVipStore();

private:
    void OnVipChanged();
    void ShowLevel(int level);

    Engine::FieldList<VipLevelWelfare> vipLevelWelfare{this, "vipLevelWelfare"};
    Engine::Field<PlayerVipInfoView> vipInfoView{this, "vipInfoView"};

    int _vip = 1;  ///< of the first panel
    Counted<EventListener> _vipListener;
};
