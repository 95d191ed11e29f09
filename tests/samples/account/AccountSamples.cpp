/*
 * Fixes the login window and the third-party sign-in window in single looks: each is opened
 * through the stage without a server login, and its state comes from objects set by hand or from
 * the data passed along.
 */
#include "account/screens/login/ThirdPartyLoginUI.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "samples/Sample.h"

namespace Samples {

WINDOW_SAMPLE(LoginUI, developer) {
    // Standing still, so that it does not sign in.
    stage.Open(UIName::LoginUI).Get<Utility::UI::UIRootHandler>()->SetStepping(false);
    stage.Object("loginCanvas").SetActive(true);
    stage.Object("innerToggle").Get<Engine::Toggle>()->SetOn(true);
    stage.Object("loginStateText").Get<Engine::TextGraphic>()->SetText("SDK 登入中");
}

WINDOW_SAMPLE(LoginUI, signingIn) {
    // Stepping stops right after opening, so the handler does not move on while the canvas is
    // hidden.
    stage.Open(UIName::LoginUI).Get<Utility::UI::UIRootHandler>()->SetStepping(false);
    stage.Object("loginCanvas").SetActive(false);
}

WINDOW_SAMPLE(ThirdPartyLoginUI, choice) {
    auto data = std::make_shared<Utility::UI::ThirdPartyLoginUIInitData>();
    data->canCancel = true;
    stage.Open(UIName::ThirdPartyLoginUI, data);
}

}  // namespace Samples
