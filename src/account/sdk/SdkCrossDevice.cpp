/*
 * Reads the SDK's JSON answers that need no platform treatment. The init flag, config and session
 * are stored here for the getters, while the other answers are parsed and handed straight back to
 * the caller.
 */
#include "account/sdk/SdkCrossDevice.h"

#include "account/sdk/OrvSdkJson.h"
#include "engine/script/Hotfix.h"

namespace OrvSdk {

void SdkCrossDevice::OnInitializeFinish(const std::string& text) {
    HOTFIX(OnInitializeFinish, text);
    // The text is not looked at: its arrival is the signal. Nothing in this class sets the flag
    // back.
    _isInitFinished = true;
}

void SdkCrossDevice::OnConfigLoaded(const std::string& json) {
    HOTFIX(OnConfigLoaded, json);
    // Parsing comes before the assignment, so a throw leaves the earlier config in place.
    _config = FromJson<ORVAppConfig>(json);
}

ORVUserProfile SdkCrossDevice::OnUserProfileLoaded(const std::string& json) {
    HOTFIX(OnUserProfileLoaded, json);
    return FromJson<ORVUserProfile>(json);
}

ORVRealNameVerification SdkCrossDevice::OnRealNameVerificationLoaded(const std::string& json) {
    HOTFIX(OnRealNameVerificationLoaded, json);
    return FromJson<ORVRealNameVerification>(json);
}

TranslateResult SdkCrossDevice::OnTranslateFinish(const std::string& json) {
    HOTFIX(OnTranslateFinish, json);
    return FromJson<TranslateResult>(json);
}

// A failure has the same JSON form as a success, so one type serves both.
TranslateResult SdkCrossDevice::OnTranslateFailed(const std::string& json) {
    HOTFIX(OnTranslateFailed, json);
    return FromJson<TranslateResult>(json);
}

ORVAgreementSigningFile SdkCrossDevice::OnAgreementSigningFileLoaded(const std::string& json) {
    HOTFIX(OnAgreementSigningFileLoaded, json);
    return FromJson<ORVAgreementSigningFile>(json);
}

ORVAssignedAgreements SdkCrossDevice::OnAssignedAgreementsLoaded(const std::string& json) {
    HOTFIX(OnAssignedAgreementsLoaded, json);
    return FromJson<ORVAssignedAgreements>(json);
}

void SdkCrossDevice::KeepSession(const std::string& json) {
    HOTFIX(KeepSession, json);
    _session = FromJson<ORVAccountSession>(json);
}

}  // namespace OrvSdk
