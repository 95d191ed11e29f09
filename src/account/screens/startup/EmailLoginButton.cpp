/*
 * Turns a tap into an e-mail login through the login screen, with the account stored in the
 * component.
 */
#include "account/screens/startup/EmailLoginButton.h"

#include "core/types/Format.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"

ENGINE_COMPONENT(EmailLoginButton);

void EmailLoginButton::OnStart() {
    HOTFIX(OnStart);
    if (auto* const button = Get<Engine::Button>()) button->onClick.Add(this, &EmailLoginButton::OnClick);
}

void EmailLoginButton::OnClick() {
    HOTFIX(OnClick);
    // The login screen is an optional link; without it a tap does nothing.
    if (loginUi) loginUi->LoginByEMail(email, password);
}

void EmailLoginButton::initializeData() {
    HOTFIX(initializeData);
    // Sibling indices start at 0, so the third button gets the number 3. With the tag "qa" its
    // caption is "用户 3(qa)"; without a tag the brackets are left out too.
    title = Core::Format("用户 {0}", GetTransform().SiblingIndex() + 1);
    text->SetText(Core::Format("{0}{1}", title.Get(), tagName->empty() ? "" : "(" + tagName.Get() + ")"));
}
