#pragma once

#include <string>

#include "account/sdk/OrvSdkCallbacks.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"

class PlayerAccountPanel;

namespace OrvSdk {
class OrvSdkCross;
}
class ThirdPartySelectPanel;

/// One kind of account in the panel.
class ThirdPartySelectButton : public Engine::Component {
public:
    /// Shows how the player's account stands to this kind.
    void Refresh();

    Engine::Field<OrvSdk::ORVLoginType> loginType{this, "loginType"};

private:
    void ShowForLogin(const OrvSdk::ORVUserBindingProfile* binding);
    void ShowForBind(const OrvSdk::ORVUserBindingProfile* binding);
    void ShowState(const std::string& key, const Engine::Color& color);
    /// Nothing for an empty name.
    void ShowAccount(const std::string& name);

    Engine::Field<ThirdPartySelectPanel> panel{this, "panel", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Button> btn{this, "btn"};
    Engine::Field<LanguageSwitcher> nameText{this, "nameText"};
    Engine::Field<LanguageSwitcher> stateText{this, "stateText"};
    Engine::Field<Engine::Text> accountText{this, "accountText"};
    Engine::Field<Engine::Color> loginColor{this, "loginColor", Engine::Color::White()};
    Engine::Field<Engine::Color> bindColor{this, "bindColor", Engine::Color::White()};
    Engine::Field<Engine::Color> unbindColor{this, "unbindColor", Engine::Color::White()};
    // Keys of texts.
    Engine::Field<std::string> loginTypeString{this, "loginTypeString"};
    Engine::Field<std::string> bindTypeString{this, "bindTypeString"};
    Engine::Field<std::string> loginString{this, "loginString"};
    Engine::Field<std::string> bindString{this, "bindString"};
    Engine::Field<std::string> unbindString{this, "unbindString"};
};

/// Links the player's account with an outside one, or lets him play with another account. After such a switch the game
/// begins anew.
class ThirdPartySelectPanel : public Engine::Component {
public:
    using ORVLoginType = OrvSdk::ORVLoginType;

    enum class ShowType { ForBind = 0, ForLogin = 1 };

    void Show(ShowType type);
    ShowType CurrentShowType() const { return _showType; }

    void OnGameCenterClick();
    void OnGoogleClick();
    void OnFacebookClick();
    /// As a guest, which is no account to link with.
    void OnDeviceClick();
    // These accounts are not supported.
    void OnTwitterClick();
    void OnEmailClick();

    /// Asks the player and links the accounts. Without the player's profile it loads that first and goes on with
    /// `onloaded`.
    void OnThirdPartyBindClick(ORVLoginType type, const Engine::Callback<void()>& onloaded,
                               const Engine::Callback<void(const OrvSdk::BindCallback&)>& bind);
    /// Behind the loading mask.
    void LoadUserProfile(const Engine::Callback<void(bool isLoaded)>& onDone);
    void ShowLoginStep2MsgBox(const std::string& orvId, const Engine::Callback<void()>& onLoginClick);

private:
    void ShowButtons();
    void LoginOrBind(ORVLoginType type, void (ThirdPartySelectPanel::*click)(),
                     void (OrvSdk::OrvSdkCross::*bind)(const OrvSdk::BindCallback&));
    void Login(ORVLoginType type);

    // What the SDK answers.
    void OnLogin();
    void OnLoginFailed(OrvSdk::OrvSdkAccountError error, const std::string& code);
    void OnLoginCancel(const std::string& reason);
    void OnBound();
    void OnBindFailed(const OrvSdk::BindFailedReason& reason);
    /// Waits until the game can be left.
    static Engine::Routine BeginAnew();

    void ShowFailure(const std::string& content);

    Engine::Field<PlayerAccountPanel> playerAccountPanel{this, "playerAccountPanel", Engine::Unset::StaysEmpty};
    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<Engine::ScrollRect> scrollRect{this, "scrollRect"};
    Engine::FieldList<ThirdPartySelectButton> btns{this, "btns"};
    // Keys of texts.
    Engine::Field<std::string> loginTitle{this, "loginTitle"};
    Engine::Field<std::string> bindingTitle{this, "bindingTitle"};

    ShowType _showType = ShowType::ForBind;
};
