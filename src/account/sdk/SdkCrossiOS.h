/*
 * Declares the iOS variant of the device layer, which overrides the answers to logins and binds,
 * the local notifications and a few device requests. It adds no fields, so a session that it
 * receives is held through the inherited class. Whatever is not overridden here keeps the
 * behaviour of SdkCrossDevice.
 */
#pragma once

#include "account/sdk/SdkCrossDevice.h"

namespace OrvSdk {

/// Reads the answers of the SDK for iOS. The calls to that SDK belong to the application for iOS, so nothing is sent.
class SdkCrossiOS : public SdkCrossDevice {
public:
    void OnLogin(const std::string& json) override;
    void OnBindGameCenter(const std::string& json) override;
    void OnBindFacebook(const std::string& json) override;
    // The two first steps return a profile to the caller and keep no session.
    ORVThirdPartyAuthorizationProfile OnLoginGameCenterStep1(const std::string& json) override;
    ORVThirdPartyAuthorizationProfile OnLoginFacebookStep1(const std::string& json) override;
    // Failures arrive as plain code strings here, whereas the bind failures below arrive as JSON
    // with a code inside.
    OrvSdkAccountError OnLoginGameCenterFailed(const std::string& reason) override;
    OrvSdkAccountError OnLoginFacebookFailed(const std::string& reason) override;
    BindFailedReason OnBindGameCenterFailed(const std::string& json) override;
    BindFailedReason OnBindFacebookFailed(const std::string& json) override;
    void OnCheckAccountIsBoundResult(const std::string& result) override;

    void PushLocalNotify(int id, const Core::DateTime& dateTime, const std::string& title,
                         const std::string& content) override;
    void CancelNotify(int id) override;
    void CancelAllNotify() override;
    void SetServerId(const std::string& serverId) override;
    // Answers "True" through the facade instead of returning a value.
    void IsVideoSupported(const std::string& filePath) override;
    void MailTo(const std::string& address) override;

    // This platform has no accounts of Google.
    bool LoginByGoogleStep1(const LoginCallback& callback) override;
    bool LoginByGoogleStep2(const ORVThirdPartyAuthorizationProfile& profile, const LoginCallback& callback) override;
    ORVThirdPartyAuthorizationProfile OnLoginGoogleStep1(const std::string& json) override;
    void OnLoginGoogleStep2(const std::string& json) override;
    void OnLoginGoogleCancel(const std::string& reason) override;
    OrvSdkAccountError OnLoginGoogleFailed(const std::string& reason) override;
    bool BindGoogleAccount(const BindCallback& callback) override;
    void OnBindGoogle(const std::string& json) override;
    void OnBindGoogleCancel(const std::string& reason) override;

private:
    // Needs nothing but the JSON, and serves Game Center and Facebook alike so that both read the
    // codes in the same way.
    static BindFailedReason ConvertToBindFailedReason(const std::string& json);
};

}  // namespace OrvSdk
