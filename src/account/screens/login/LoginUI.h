#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "account/sdk/OrvSdkCallbacks.h"
#include "app/ServerTypes.h"
#include "core/types/Stopwatch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "net/LoginParameter.h"
#include "ui/windows/UIRootHandler.h"

class LoginSystem;
class OnConnectionStateChangeEvent;
class PatchView;

namespace Utility {
class GameSetting;
}

/// The login screen. It signs the player in by itself; only when that fails it asks him how to go on. Developers choose
/// the server here and log in with any account.
class LoginUI : public Utility::UI::UIRootHandler {
public:
    using ORVLoginType = OrvSdk::ORVLoginType;

    /// The fields for logging in by e-mail; there may be several sets of them.
    struct LoginData : Engine::Record {
        enum LoginEmailConfig { DefaultSet = 0, ChinaPreviewSet = 1 };

        Engine::Field<int> type{this, "type"};  ///< a LoginEmailConfig
        Engine::Field<Engine::InputField> email{this, "email", Engine::Unset::StaysEmpty};
        Engine::Field<Engine::InputField> password{this, "password", Engine::Unset::StaysEmpty};
        // For fields that are empty.
        Engine::Field<std::string> defaultEmail{this, "defaultEmail"};
        Engine::Field<std::string> defaultPassword{this, "defaultPassword"};
    };

    static constexpr const char* BannedMessageBox = "BannedMessageBox";
    /// Under this key the stored settings keep the account of the last login.
    static constexpr const char* AccountKey = "AccountKey";

    // Signing in with the SDK.
    /// As the SDK chooses.
    void OnSdkDefaultLoginClick();
    void OnGuestLoginClick();
    void OnGoogleLoginClick();
    void OnFacebookLoginClick();
    void OnGameCenterLoginClick();
    /// Lets the player choose one of these.
    void OnThirdLoginClick();
    /// Without a type the SDK chooses. Answers whether a sign-in has started.
    bool LoginByThirdParty(std::optional<ORVLoginType> type, const OrvSdk::LoginCallback& callback);

    // For developers: with the account number in the field, without the SDK.
    void OnLoginButtonClicked();
    void OnORVIdLoginClick();
    void LoginByUserID(bool isForDev);

    // By e-mail, with the SDK.
    void OnClickLoginByEMail();
    void OnClickLoginEMail(int type);
    void LoginByEMail(const std::string& email, const std::string& password);
    /// Leaves both as they are when there are no such fields.
    void RetrieveEmailPasswordSet(std::string& email, std::string& password, int type, bool useDefault) const;

    // The choice of the server.
    RemoteServerType GetServerType() const;
    /// Shows the address that belongs to the choice.
    void OnToggleValueChanged();
    void OnIpTextChanged();
    void OnPortTextChanged();

    // Where a login goes. A script can send some versions of the application elsewhere.
    std::string GetIPAddress(const std::string& host, const std::string& version, const std::string& build) const;
    int GetPort(int port, const std::string& version, const std::string& build) const;

    void ShowMessage(const std::string& text);

    void OnCreated() override;
    void OnShow() override;
    void OnFrame() override;

private:
    struct Address {
        std::string host;
        int port = 0;
    };
    /// One of the ways to sign in, with what the player and developers see of it.
    struct SdkLogin;

    /// Signs in, unless there is a notice that the player must see first.
    void CheckConfigAndDefaultLoginLogin();
    bool HasLoginNotice() const;

    void StartSdkLogin(const SdkLogin& login);
    void OnSdkLoginFailed(const SdkLogin& login, OrvSdk::OrvSdkAccountError error, const std::string& code);
    void ShowLoginTypePanel(bool canCancel);
    void OnLoginTypeClick(ORVLoginType type);

    /// Nothing when there is none; the player has been told so.
    std::optional<Address> ChooseLoginServer();
    bool UsesTypedAddress() const;
    /// That of the chosen server, or else the one that was typed; nothing when it is none.
    std::optional<Address> DeveloperServer(bool mayBeName) const;
    NetSystem::LoginParameter CreateParameter(const Address& server) const;
    void StoreLogin();
    static void StoreAddress(const Address& server);

    void OnIpOrPortChanged();
    void OnLoginRequest(const OnConnectionStateChangeEvent& event);
    void ShowBannedMessage();

    /// Null while the game has none.
    static LoginSystem* FindLoginSystem();
    /// Null until the application has started.
    static const Utility::GameSetting* FindGameSetting();

    Engine::Field<Engine::SceneObject> publicMask{this, "publicMask"};
    Engine::Field<Engine::InputField> loginAccountInput{this, "loginAccountInput"};
    Engine::Field<Engine::Text> loginStateText{this, "loginStateText"};

    // One is on at a time.
    Engine::Field<Engine::Toggle> programToggle{this, "programToggle", &LoginUI::OnToggleValueChanged};
    Engine::Field<Engine::Toggle> innerToggle{this, "innerToggle", &LoginUI::OnToggleValueChanged};
    Engine::Field<Engine::Toggle> publicToggle{this, "publicToggle", &LoginUI::OnToggleValueChanged};
    Engine::Field<Engine::Toggle> qaToggle{this, "qaToggle", &LoginUI::OnToggleValueChanged};
    Engine::Field<Engine::Toggle> designerToggle{this, "designerToggle", &LoginUI::OnToggleValueChanged};
    Engine::Field<Engine::Toggle> customToggle{this, "customToggle", &LoginUI::OnToggleValueChanged};
    Engine::Field<Engine::Toggle> chReviewToggle{this, "chReviewToggle", &LoginUI::OnToggleValueChanged};
    struct ServerToggle {
        Engine::Field<Engine::Toggle> LoginUI::*toggle;
        RemoteServerType type;
    };
    static const ServerToggle ServerToggles[7];

    // The address; data binds their edits.
    Engine::Field<Engine::InputField> ipInputField{this, "ipInputField"};
    Engine::Field<Engine::InputField> portInputField{this, "portInputField"};
    Engine::Field<Engine::InputField> kingdomInputField{this, "kingdomInputField", Engine::Unset::StaysEmpty};

    Engine::Field<float> autoLoginDelay{this, "autoLoginDelay", 5};  ///< of test builds, in seconds
    Engine::Field<Engine::Toggle> newbieToggle{this, "newbieToggle"};
    /// The SDK's configuration names the login server.
    Engine::Field<Engine::Toggle> userLoginServerConfigToggle{this, "userLoginServerConfigToggle"};
    Engine::FieldList<LoginData> loginByEmails{this, "loginByEmails"};
    /// The part for developers.
    Engine::Field<Engine::Canvas> loginCanvas{this, "loginCanvas", Engine::Unset::StaysEmpty};
    Engine::Event<bool> publicHideEvent{this, "publicHideEvent"};

    float loginDelayedTime = 5;             ///< in seconds
    std::optional<Core::Stopwatch> _timer;  ///< until the player is signed in by himself
    Engine::Ref<PatchView> _patchView;      ///< null when it was not there as this window opened
    bool _isRequestLoginUI = false;         ///< the player has asked for the part for developers
};
