/*
 * Tells from the stored reward time whether the player has signed in, by the server's clock.
 */
#include "store/SignInRewardInfo.h"

#include "app/CommonNames.h"
#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"

bool SignInRewardInfo::IsSigned() const {
    if (RewardTime == 0) return false;
    const Core::DateTime now = TimeManager::Instance()->ServerDateTime();
    // RewardTime counts from WireTimeStart, so that is added before the conversion.
    const Core::DateTime signedAt = TimeManager::ToDateTime(Utility::Time::WireTimeStart + RewardTime);
    return signedAt.Day() >= now.Day() && signedAt.Month() == now.Month() && signedAt.Year() == now.Year();
}
