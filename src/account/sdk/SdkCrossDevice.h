#pragma once

#include "account/sdk/ISdkCrossPlatfrom.h"

namespace OrvSdk {

/// What the layers of the phones share: the state, and the answers that both read alike.
class SdkCrossDevice : public ISdkCrossPlatfrom {
public:
    bool IsInitFinished() const override { return _isInitFinished; }
    std::string OrvId() const override { return _session.ORVId; }
    ORVAccountSession CurrentSession() const override { return _session; }
    ORVAppConfig AppConfig() const override { return _config; }

    void OnInitializeFinish(const std::string& text) override;
    void OnConfigLoaded(const std::string& json) override;
    ORVUserProfile OnUserProfileLoaded(const std::string& json) override;
    ORVRealNameVerification OnRealNameVerificationLoaded(const std::string& json) override;
    TranslateResult OnTranslateFinish(const std::string& json) override;
    TranslateResult OnTranslateFailed(const std::string& json) override;
    ORVAgreementSigningFile OnAgreementSigningFileLoaded(const std::string& json) override;
    ORVAssignedAgreements OnAssignedAgreementsLoaded(const std::string& json) override;

protected:
    /// A broken text throws and leaves the session as it was.
    void KeepSession(const std::string& json);

private:
    ORVAccountSession _session;
    ORVAppConfig _config;
    bool _isInitFinished = false;
};

}  // namespace OrvSdk
