/*
 * Stands in for the SDK where there is none, answering requests itself so that callers waiting for
 * a result can go on. Some answers go straight to the given callback, others through OrvSdkCross,
 * as a device's answers would; only the email login waits first. The reading methods mostly ignore
 * their text and return fixed or default values, but translation makes a full trip through JSON.
 */
#include "account/sdk/SdkCrossNotSupport.h"

#include "account/sdk/OrvSdkCross.h"
#include "account/sdk/OrvSdkJson.h"
#include "engine/script/Hotfix.h"

namespace OrvSdk {
namespace {

const std::string NotSupported = "Not Supported !!!!";

}  // namespace

void SdkCrossNotSupport::LoadConfig(const ConfigCallback& callback) {
    HOTFIX(LoadConfig, callback);
    LogNotSupported();
    // Runs before LoadConfig returns, so the caller must be ready for its callback at this point.
    callback.onLoaded({});
}

bool SdkCrossNotSupport::LoginByEmail(const std::string& email, const std::string& password,
                                      const LoginCallback& callback) {
    HOTFIX(LoginByEmail, email, password, callback);
    LogNotSupported();
    // True is returned first and the failure follows half a second later, so the caller sees a
    // request that starts and then fails.
    OrvSdkCross::Instance()->StartRoutine(DelayedSDKCallback("OnLoginEmailFailed", NotSupported, 0.5f));
    return true;
}

OrvSdkAccountError SdkCrossNotSupport::OnLoginEmailFailed(const std::string& reason) {
    HOTFIX(OnLoginEmailFailed, reason);
    LogNotSupported();
    return OrvSdkAccountError::None;
}

void SdkCrossNotSupport::LoadUserProfile(const UserProfileCallback& callback) {
    HOTFIX(LoadUserProfile, callback);
    LogNotSupported();
    OrvSdkCross::Instance()->OnUserProfileLoadFailed(NotSupported);
}

ORVUserProfile SdkCrossNotSupport::OnUserProfileLoaded(const std::string& json) {
    HOTFIX(OnUserProfileLoaded, json);
    LogNotSupported();
    return {};
}

void SdkCrossNotSupport::RequestRealNameVerification(const RealNameVertificationCallback& callback) {
    HOTFIX(RequestRealNameVerification, callback);
    LogNotSupported();
    // Uses the caller's own callback at once, without going through OrvSdkCross.
    callback.onRealNameVerificationFailed(NotSupported);
}

ORVRealNameVerification SdkCrossNotSupport::OnRealNameVerificationLoaded(const std::string& json) {
    HOTFIX(OnRealNameVerificationLoaded, json);
    LogNotSupported();
    return {ORVRealNameVerificationState::ORVRealNameVerificationUnauthorized, false};
}

void SdkCrossNotSupport::Translate(int key, const std::string& targetLanguage, const std::string& source) {
    HOTFIX(Translate, key, targetLanguage, source);
    TranslateResult result;
    result.key = key;
    // The request names no source language, so the target fills both fields.
    result.sourceLanguage = result.targetLanguage = targetLanguage;
    result.sourceString = source;
    // "Hello" becomes "Hello[Translated]", which makes it visible that no real translation took
    // place.
    result.translatedString = source + "[Translated]";
    OrvSdkCross::Instance()->OnTranslateFinish(ToJson(result));
}

TranslateResult SdkCrossNotSupport::OnTranslateFinish(const std::string& json) {
    HOTFIX(OnTranslateFinish, json);
    return FromJson<TranslateResult>(json);
}

TranslateResult SdkCrossNotSupport::OnTranslateFailed(const std::string& json) {
    HOTFIX(OnTranslateFailed, json);
    LogNotSupported();
    return {};
}

bool SdkCrossNotSupport::IsNotifyEnableAll() const {
    HOTFIX(IsNotifyEnableAll);
    LogNotSupported();
    return true;
}

bool SdkCrossNotSupport::IsNotifyEnable(int id) const {
    HOTFIX(IsNotifyEnable, id);
    LogNotSupported();
    return true;
}

void SdkCrossNotSupport::LoadAgreementSigningFile(const std::vector<int>& agreementIds) {
    HOTFIX(LoadAgreementSigningFile, agreementIds);
    LogNotSupported();
    // This is not JSON, and this class's OnAgreementSigningFileLoaded does not parse its argument.
    OrvSdkCross::Instance()->OnAgreementSigningFileLoaded("not supported");
}

ORVAgreementSigningFile SdkCrossNotSupport::OnAgreementSigningFileLoaded(const std::string& json) {
    HOTFIX(OnAgreementSigningFileLoaded, json);
    LogNotSupported();
    return {};
}

void SdkCrossNotSupport::LoadAssignedAgreements() {
    HOTFIX(LoadAssignedAgreements);
    OrvSdkCross::Instance()->OnAssignedAgreementsLoaded({});
}

ORVAssignedAgreements SdkCrossNotSupport::OnAssignedAgreementsLoaded(const std::string& json) {
    HOTFIX(OnAssignedAgreementsLoaded, json);
    return {};
}

void SdkCrossNotSupport::IsVideoSupported(const std::string& filePath) {
    HOTFIX(IsVideoSupported, filePath);
    LogNotSupported();
    // Every path is reported as playable, whatever the file; the answer is text, not a bool.
    OrvSdkCross::Instance()->OnVideoChecked("True");
}

// The strings are taken by value because the routine goes on after its caller has returned;
// references to temporaries would dangle after the wait.
Engine::Routine SdkCrossNotSupport::DelayedSDKCallback(std::string method, std::string value, float delay) {
    HOTFIX_STATIC_ROUTINE(SdkCrossNotSupport, DelayedSDKCallback, method, value, delay);
    co_await Engine::Seconds(delay);
    const std::vector<Engine::Value> arguments{Engine::Value(value)};
    // The target is looked up after the wait and the method is found by name, so renaming
    // OnLoginEmailFailed means changing the string in LoginByEmail too.
    Engine::Operations::CallAll(OrvSdkCross::Instance()->GetObject(), method, arguments);
}

}  // namespace OrvSdk
