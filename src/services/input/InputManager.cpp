/*
 * Keeps one pause count for the interface and one for scene gestures, and applies them to two
 * objects made from templates. Gestures pause by switching their object off, the interface by
 * switching a blocking raycaster on. Pausing and resuming share one step, which changes the counts
 * and then brings both objects into line. Counts set before the objects exist take effect at the
 * end of the set-up.
 */
#include "services/input/InputManager.h"

#include "app/scenes/SceneManager.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "engine/assets/Assets.h"
#include "engine/input/Fingers.h"
#include "engine/loop/Runtime.h"
#include "engine/template/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiEvents.h"
#include "events/bus/EventSystem.h"
#include "services/input/LocalPmCmdEvent.h"

namespace Utility::Input {

using CommonUtility::EventSystem::EventSystem;

ENGINE_COMPONENT(InputManager);

void InputManager::OnAwake() {
    Initialize();
    EventSystem::Instance().RegisterListenerWithTagAndObject(&InputManager::HandlePmCmd, this, "setdragthreshold");
}

void InputManager::OnSingletonDestroy() {
    // The bus was given this object and a member function of it, so the registration must go
    // before the object does.
    EventSystem::Instance().UnregisterAll(this);
}

void InputManager::Initialize() {
    // The flag is set before the work, so a call that arrives during the work returns too, and a
    // failed load is not tried again.
    if (std::exchange(_isInitialized, true)) return;
    // Makes the template's object a child of this one. A failed load is logged and gives null,
    // which the update methods check for.
    const auto make = [this](const std::string& name) -> Engine::SceneObject* {
        const auto model = Engine::Service<Engine::Assets>().LoadNow<Engine::Template>("CommonTemplates/" + name);
        if (model) return &model->Instantiate(&GetObject());
        CommonUtility::Debug::LogErrorFormat("Load {0} failed !!!!!", name);
        return nullptr;
    };
    _gestureWrap = make("GestureWrap");
    if (const Engine::SceneObject* const blocker = make("EventBlocker"))
        _eventBlocker = blocker->GetInChildren<Engine::GraphicRaycaster>();
    _changeSceneListener.OnFinish = {this, [this](bool isSuccess, auto&&...) { OnSceneChanged(isSuccess); }};
    Scene::SceneManager::Instance()->AddSceneChangeListener(_changeSceneListener);
    UpdateGestureState();
    UpdateEventSystemState();
}

void InputManager::Pause(Control controls, bool stackable) {
    // From 2 pauses a stackable one makes 3, while any other makes 1, which a single stackable
    // resume then ends.
    Change(
        controls, stackable ? [](int pauses) { return pauses + 1; } : [](int) { return 1; });
}

void InputManager::Resume(Control controls, bool stackable) {
    // Stops at 0, so a resume without a pause does not swallow the next pause.
    Change(
        controls, stackable ? [](int pauses) { return std::max(pauses - 1, 0); } : [](int) { return 0; });
}

void InputManager::BlockOnlyUpTo(const std::string& sortingLayer, Engine::Camera& camera) {
    // The canvas is looked for on the very object that holds the raycaster; without one the call
    // changes nothing.
    auto* const canvas = _eventBlocker ? _eventBlocker->Get<Engine::Canvas>() : nullptr;
    if (!canvas) return;
    canvas->sortingLayerName = sortingLayer;
    canvas->SetWorldCamera(&camera);
    canvas->SetMode(Engine::Canvas::Mode::ScreenCamera);
}

// The change is a plain function pointer, so the lambdas passed in cannot capture anything.
void InputManager::Change(Control controls, int (*change)(int pauses)) {
    for (const Control control : {Control::EventSystem, Control::Gesture})
        if (controls == control || controls == Control::All) {
            // The control's number is the index. All is 2 and lies outside the array, which is why
            // the loop names the two real controls.
            int& pauses = _pauseSystems[std::size_t(control)];
            pauses = change(pauses);
        }
    UpdateGestureState();
    UpdateEventSystemState();
}

void InputManager::UpdateGestureState() {
    if (_gestureWrap) _gestureWrap->SetActive(_pauseSystems[std::size_t(Control::Gesture)] < 1);
}

void InputManager::UpdateEventSystemState() {
    const bool blocks = _pauseSystems[std::size_t(Control::EventSystem)] > 0;
    // Returns when nothing would change, so the fingers are cleared only when the block really
    // ends: from 2 pauses to 1 it stays enabled.
    if (!_eventBlocker || _eventBlocker->IsEnabled() == blocks) return;
    _eventBlocker->SetEnabled(blocks);
    // A finger that was held during the pause begins no gesture.
    if (!blocks) Engine::Service<Engine::Fingers>().Clear();
}

void InputManager::OnSceneChanged(bool isSuccess) {
    if (isSuccess) UpdateEventSystemState();
}

void InputManager::HandlePmCmd(const LocalPmCmdEvent& command) {
    // A parameter that is no number gives 0; a command without parameters makes at() throw.
    Engine::Service<Engine::UiEvents>().dragThreshold = Core::ParseInteger<int>(command.paramList.at(0)).value_or(0);
}

}  // namespace Utility::Input
