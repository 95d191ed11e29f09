#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class EffectAnimatorPlayer;
class LanguageSwitcher;
class SignInBigRewardItem;
class SignInRewardEvent;
class SignInRewardInfo;
class SignInSmallRewardItem;

/// The calendar of the monthly sign-in, a page of seven days at a time. Showing it signs today.
class SignInController : public BaseComponent {
public:
    // For the window around it.
    void OnShow();
    void OnHide();

    void OnEnabled() override;
    void OnFrame() override;

private:
    void Init();
    void SetHeader();
    void OnValueChange(int tabIndex);
    void SetBigRewardView(int progressTabIndex);
    void SetSmallRewardView(int tabIndex, bool animation);
    void OnRecvSignInReward(const SignInRewardEvent& event);
    /// He may have signed on another device, or before the connection was lost.
    void OnStoreRefresh();

    Engine::Field<LanguageSwitcher> SignInDays{this, "SignInDays"};
    Engine::FieldList<SignInBigRewardItem> BigRewardItems{this, "BigRewardItems"};
    Engine::FieldList<SignInSmallRewardItem> SmallRewardItems{this, "SmallRewardItems"};
    Engine::Field<EffectAnimatorPlayer> SmallRewardRefreshVFX{this, "SmallRewardRefreshVFX"};

    std::shared_ptr<SignInRewardInfo> _signInfo;
    bool isInitFinish = false;  ///< since it was shown
    bool _playing = false;      ///< the days of a new page appear one after another
    int _tabIndex = -1;         ///< the page that is shown
    int _shownDays = 0;         ///< those that are marked as signed
};
