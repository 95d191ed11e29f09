/*
 * Passes the page's buttons on to `TidemootCross` and shows whether the user is signed in. The
 * text is written on creation and again on each `OnTidemootInitializedEvent`; the sign-in and
 * sign-out handlers do not touch it themselves.
 */
#include "tools/console/panel/DebugUITidemoot.h"

#include "account/sdk/TidemootCross.h"
#include "account/sdk/TidemootEvents.h"
#include "engine/object/ComponentClass.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "tools/console/panel/SignInState.h"

ENGINE_COMPONENT(DebugUITidemoot);

using Tidemoot::TidemootCross;

void DebugUITidemoot::OnCreated() {
    // Shown at once, as the event may have been sent before this page existed.
    ShowState();
    RegisterListener<Tidemoot::OnTidemootInitializedEvent>(&DebugUITidemoot::ShowState);
}

void DebugUITidemoot::ShowState() {
    stateText->SetText(SignInState(TidemootCross::Instance()->HasSignedIn));
}

void DebugUITidemoot::SignIn() {
    TidemootCross::Instance()->SignIn();
}

void DebugUITidemoot::SignOut() {
    TidemootCross::Instance()->SignOut();
}

/// At the app's own start page.
void DebugUITidemoot::StartBrowser() {
    TidemootCross::Instance()->StartBrowser({});
}

void DebugUITidemoot::SetNotify() {
    TidemootCross::Instance()->SetNotifyActive(notifyState->IsOn());
}

void DebugUITidemoot::CheckNotify() {
    TidemootCross::Instance()->CheckNotify();
}
