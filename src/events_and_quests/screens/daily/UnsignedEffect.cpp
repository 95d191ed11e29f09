/*
 * Switches between a signed and an unsigned badge by the store's sign-in info. It looks again on
 * sign-in and store events, and also when the server's date has moved on since the last look,
 * which _serverTime records.
 */
#include "events_and_quests/screens/daily/UnsignedEffect.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/StoreEvents.h"
#include "services/time/TimeManager.h"
#include "store/SignInRewardInfo.h"
#include "store/StoreSystem.h"
#include "store/StoreSystemEvents.h"

ENGINE_COMPONENT(UnsignedEffect);

void UnsignedEffect::OnStart() {
    HOTFIX(OnStart);
    UpdateEffectState();
    RegisterListener<SignInRewardEvent>(&UnsignedEffect::UpdateEffectState);
    RegisterListener<StoreRefreshEvent>(&UnsignedEffect::UpdateEffectState);
}

void UnsignedEffect::OnFrame() {
    HOTFIX(OnFrame);
    // The clock spaces out the date checks, which need not run in each frame.
    if (_clock.Ticks(GetRuntime().Time().delta)) SetServerTime();
}

void UnsignedEffect::UpdateEffectState() {
    HOTFIX(UpdateEffectState);
    const auto* const store = GetSubsystem<StoreSystem>();
    // Leaving early keeps _serverTime as well, so a changed date leads to another try at the next
    // tick.
    if (!store || !store->SignInRewarInfo()) return;
    const bool isSigned = store->SignInRewarInfo()->IsSigned();
    Unsigned->SetActive(!isSigned);
    Signed->SetActive(isSigned);
    _serverTime = TimeManager::Instance()->ServerDateTime();
}

void UnsignedEffect::SetServerTime() {
    HOTFIX(SetServerTime);
    const auto* const time = TimeManager::Instance();
    // Only the date counts: going from 23:59 to 00:00 refreshes the badge, going from 10:00 to
    // 11:00 does not.
    if (time && time->ServerDateTime().Date() != _serverTime.Date()) UpdateEffectState();
}
