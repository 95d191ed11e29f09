/*
 * Declares the window for choosing an account and the data it is opened with. The opener passes a
 * callback, the window keeps it while shown, and each account button ends in one call of it.
 */
#pragma once

#include "account/sdk/OrvSdkRecords.h"
#include "ui/windows/UIRootHandler.h"

namespace Utility::UI {

struct ThirdPartyLoginUIInitData : Engine::Data {
    // False still leaves the cancel button visible on platforms without any sign-in.
    bool canCancel = false;
    // Choose calls it without a check, so the opener has to set it.
    Engine::Callback<void(OrvSdk::ORVLoginType)> onLoginTypeClick;
};

}  // namespace Utility::UI

/// Lets the player choose the account to sign in with.
class ThirdPartyLoginUI : public Utility::UI::UIRootHandler {
public:
    void OnGoogleClick();
    void OnAppleGameCenterClick();
    void OnFacebookClick();
    /// As a guest.
    void OnDeviceClick();
    void OnHelpClick();

    void OnShow() override;

private:
    void Choose(OrvSdk::ORVLoginType type);

    // Data binds their clicks.
    Engine::Field<Engine::SceneObject> cancelBtn{this, "cancelBtn"};
    Engine::Field<Engine::SceneObject> googleBtn{this, "googleBtn"};
    Engine::Field<Engine::SceneObject> appleGameCenterBtn{this, "appleGameCenterBtn"};
    Engine::Field<Engine::SceneObject> facebookBtn{this, "facebookBtn"};
    Engine::Field<Engine::SceneObject> deviceBtn{this, "deviceBtn"};

    // Taken over from the opening data in OnShow.
    Engine::Callback<void(OrvSdk::ORVLoginType)> _onLoginTypeClick;
};
