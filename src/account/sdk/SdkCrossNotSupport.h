#pragma once

#include "account/sdk/ISdkCrossPlatfrom.h"
#include "engine/loop/Routine.h"

namespace OrvSdk {

/// Stands in where there is no SDK, so that the game runs there too: it says so in the log and gives fixed answers.
class SdkCrossNotSupport : public ISdkCrossPlatfrom {
public:
    bool IsInitFinished() const override { return true; }
    std::string OrvId() const override { return {}; }
    ORVAccountSession CurrentSession() const override { return {}; }
    ORVAppConfig AppConfig() const override { return {}; }

    void LoadConfig(const ConfigCallback& callback) override;
    bool LoginByEmail(const std::string& email, const std::string& password, const LoginCallback& callback) override;
    OrvSdkAccountError OnLoginEmailFailed(const std::string& reason) override;
    void LoadUserProfile(const UserProfileCallback& callback) override;
    ORVUserProfile OnUserProfileLoaded(const std::string& json) override;
    void RequestRealNameVerification(const RealNameVertificationCallback& callback) override;
    ORVRealNameVerification OnRealNameVerificationLoaded(const std::string& json) override;
    void Translate(int key, const std::string& targetLanguage, const std::string& source) override;
    TranslateResult OnTranslateFinish(const std::string& json) override;
    TranslateResult OnTranslateFailed(const std::string& json) override;
    bool IsNotifyEnableAll() const override;
    bool IsNotifyEnable(int id) const override;
    void LoadAgreementSigningFile(const std::vector<int>& agreementIds) override;
    ORVAgreementSigningFile OnAgreementSigningFileLoaded(const std::string& json) override;
    void LoadAssignedAgreements() override;
    ORVAssignedAgreements OnAssignedAgreementsLoaded(const std::string& json) override;
    void IsVideoSupported(const std::string& filePath) override;

protected:
    void OnUnhandled() const override { LogNotSupported(); }

private:
    /// Calls the operation of the facade with the value after a while, as a device would.
    static Engine::Routine DelayedSDKCallback(std::string method, std::string value, float delay);
};

}  // namespace OrvSdk
