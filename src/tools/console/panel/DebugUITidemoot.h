/*
 * Binds each button of the page to a private handler through its field, so the handlers need no
 * registration elsewhere. The state text is the page's output, and the toggle is an input that
 * waits for a button.
 */
#pragma once

#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"

namespace Engine {
class Text;
class Toggle;
}  // namespace Engine

/// The page that tries the community app.
class DebugUITidemoot : public BaseComponent {
public:
    void OnCreated() override;

private:
    void SignIn();
    void SignOut();
    void StartBrowser();
    void SetNotify();
    void CheckNotify();
    void ShowState();

    Engine::Field<Engine::Text> stateText{this, "stateText"};
    // Read when `setNotifyButton` is pressed; flipping it sends nothing by itself.
    Engine::Field<Engine::Toggle> notifyState{this, "notifyState"};
    Engine::Field<Engine::Button> signInButton{this, "signInButton", &DebugUITidemoot::SignIn};
    Engine::Field<Engine::Button> signOutButton{this, "signOutButton", &DebugUITidemoot::SignOut};
    Engine::Field<Engine::Button> startBrowserButton{this, "startBrowserButton", &DebugUITidemoot::StartBrowser};
    Engine::Field<Engine::Button> setNotifyButton{this, "setNotifyButton", &DebugUITidemoot::SetNotify};
    Engine::Field<Engine::Button> checkNotifyButton{this, "checkNotifyButton", &DebugUITidemoot::CheckNotify};
};
