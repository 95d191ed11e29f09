#pragma once

#include "events_and_quests/screens/daily/SignInRewardItem.h"
#include "ui/binding/InvokeEvents.h"

class LanguageSwitcher;
class SignInRewardInfo;

/// A day of the sign-in calendar.
class SignInSmallRewardItem : public SignInRewardItem {
public:
    /// The index counts days from 0.
    void Init(int rewardIndex, const SignInRewardInfo& info);
    /// It was signed right now.
    void ShowSignInEffect();
    /// Another day has been signed since.
    void CancelLastSigned();

private:
    Engine::Field<LanguageSwitcher> TitleDay{this, "TitleDay"};
    Engine::Field<Engine::SceneObject> SignedView{this, "SignedView"};
    BoolInvokeEvent LastSignedEvent{this, "LastSignedEvent"};
    Engine::Field<Engine::SceneObject> SignedInVFX{this, "SignedInVFX"};
};
