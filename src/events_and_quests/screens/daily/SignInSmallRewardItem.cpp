/*
 * Shows one day of the calendar: its number, its reward and whether it is signed. Init sets the
 * whole state from the data, while the other two methods change just the marks when a day is
 * signed with the page open.
 */
#include "events_and_quests/screens/daily/SignInSmallRewardItem.h"

#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "store/SignInRewardInfo.h"

ENGINE_COMPONENT(SignInSmallRewardItem);

void SignInSmallRewardItem::Init(int rewardIndex, const SignInRewardInfo& info) {
    HOTFIX(Init, rewardIndex, info);
    TitleDay->SetStringKey("CashFlow_10042", {rewardIndex + 1});
    // With Days at 3, indexes 0 to 2 are signed, and index 2 is the last one.
    SignedView->SetActive(rewardIndex < info.Days);
    LastSignedEvent.Raise(rewardIndex + 1 == info.Days);
    SetItemView(rewardIndex, info.RewardId);
    // Items are filled again for other pages, so an effect left from the day shown before has to
    // go.
    SignedInVFX->SetActive(false);
}

void SignInSmallRewardItem::ShowSignInEffect() {
    HOTFIX(ShowSignInEffect);
    SignedView->SetActive(false);
    LastSignedEvent.Raise(true);
    SignedInVFX->SetActive(true);
}

void SignInSmallRewardItem::CancelLastSigned() {
    HOTFIX(CancelLastSigned);
    LastSignedEvent.Raise(false);
    SignedInVFX->SetActive(false);
}
