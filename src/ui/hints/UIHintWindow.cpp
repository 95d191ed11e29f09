/*
 * Shows and hides a panel by switching its object on and off. While enabled, it listens for
 * fingers that go down anywhere, not just on the panel, and hides on the first.
 */
#include "ui/hints/UIHintWindow.h"

#include "engine/input/Fingers.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(UIHintWindow);

void UIHintWindow::Show() {
    HOTFIX(Show);
    SceneObjectExtensionMethods::SetActiveSafe(&GetObject(), true);
}

void UIHintWindow::Hide() {
    HOTFIX(Hide);
    SceneObjectExtensionMethods::SetActiveSafe(&GetObject(), false);
}

void UIHintWindow::OnEnabled() {
    HOTFIX(OnEnabled);
    Engine::Service<Engine::Fingers>().onDown.Add(this, &UIHintWindow::OnFingerDown);
}

void UIHintWindow::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    // Undoes the Add in OnEnabled, or the closed window would still react to touches.
    Engine::Service<Engine::Fingers>().onDown.RemoveOwnedBy(this);
}

void UIHintWindow::OnFingerDown() {
    HOTFIX(OnFingerDown);
    Hide();
}
