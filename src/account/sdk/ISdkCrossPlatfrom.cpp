/*
 * Supplies what platform layers share for unsupported operations: a logged warning, and a bind
 * failure whose reason is Unknown.
 */
#include "account/sdk/ISdkCrossPlatfrom.h"

#include "core/log/Debug.h"

namespace OrvSdk {

void ISdkCrossPlatfrom::LogNotSupported() {
    CommonUtility::Debug::LogWarning("Not Supported !!!!", Utility::Log::LogTagEx::OrvSdk);
}

BindFailedReason ISdkCrossPlatfrom::UnknownBindFailure() {
    BindFailedReason failure;
    failure.reason = OrvSdkAccountError::Unknown;
    return failure;
}

}  // namespace OrvSdk
