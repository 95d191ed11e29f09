/*
 * Watches the fingers while the component is enabled, passes them on through its own events, and
 * opens the panel or hands it a value once a finger has rested long enough on touchArea. Held
 * fingers go from FingerSet to CheckInput, which notes the finger in _triggerIndex. FingerUp and
 * OnDisabled free that mark for the next press.
 */
#include "tools/console/panel/DebugUIToggle.h"

#include "app/CommonNames.h"
#include "app/GameApp.h"
#include "app/settings/StaticGameSetting.h"
#include "engine/input/Fingers.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "tools/console/panel/DebugUI.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(DebugUIToggle);

void DebugUIToggle::OnStart() {
    if (Utility::StaticGameSetting::InstanceOrDefault().DebugSetting().HideDebugUI()) GetObject().SetActive(false);
}

void DebugUIToggle::OnEnabled() {
    auto& fingers = GetRuntime().Service<Engine::Fingers>();
    fingers.onHeld.Add(this, &DebugUIToggle::FingerSet);
    fingers.onUp.Add(this, &DebugUIToggle::FingerUp);
}

void DebugUIToggle::OnDisabled() {
    auto& fingers = GetRuntime().Service<Engine::Fingers>();
    fingers.onHeld.RemoveOwnedBy(this);
    fingers.onUp.RemoveOwnedBy(this);
    // A finger lifted while the component is disabled never reaches FingerUp, and its index left
    // here would block later presses.
    _triggerIndex = None;
}

void DebugUIToggle::FingerSet(const Engine::FingerPtr& finger) {
    if (IgnoreIfOverGui && finger->IsOverInterface()) return;
    OnFingerSet.Raise(finger);
    if (senseAnyTouch) CheckInput(*finger);
}

void DebugUIToggle::CheckInput(const Engine::Finger& finger) {
    // Held fingers come again in each frame, so the noted index keeps one long press from firing
    // twice. The age must exceed touchAge: with 5, exactly 5 seconds is not enough yet.
    if (!finger.IsDown() || !touchArea || finger.Age() <= touchAge || _triggerIndex != None) return;
    if (!Engine::Canvas::Contains(*touchArea, finger.Position())) return;
    _triggerIndex = finger.Index();
    TriggerHideCheck(5);
}

void DebugUIToggle::FingerUp(const Engine::FingerPtr& finger) {
    if (_triggerIndex == finger->Index()) _triggerIndex = None;
    OnFingerUp.Raise(finger);
}

void DebugUIToggle::TriggerHideCheck(int value) {
    if (!GameApp::IsInitialized()) return;  // the panel comes with the game
    UIManager& windows = *UIManager::Instance();
    // The panel's own canvas alone would change nothing in a window that is out of sight.
    if (!windows.IsShow(UIName::DebugUI)) return windows.Show(UIName::DebugUI, false);
    if (auto* const panel = dynamic_cast<DebugUI*>(windows.GetUI(UIName::DebugUI))) panel->TriggerHideCheck(value);
}
