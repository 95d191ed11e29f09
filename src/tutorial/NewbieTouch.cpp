/*
 * Takes the player's tap during a lesson and decides whether it counts. SetTarget and OnTouch both
 * go through Wait, which forgets the last tap and resumes the input. OnPointerClick then checks
 * the tap against the target, or accepts any place, and passes the click on. An accepted tap ends
 * the wait and sets _hasClick; a missed one leaves the wait running.
 */
#include "tutorial/NewbieTouch.h"

#include "app/CommonNames.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/UiEvents.h"
#include "engine/view/Camera.h"
#include "engine/view/Cameras.h"
#include "engine/view/Collider.h"
#include "engine/view/Colliders.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/TutorialEvents.h"
#include "services/input/InputManager.h"
#include "tutorial/NewbieRecord.h"
#include "ui/windows/UIRootHandler.h"

using Engine::SceneObject;
using Utility::Input::InputManager;

ENGINE_COMPONENT(NewbieTouch);

namespace {

/// The first object at or below this one that takes clicks, or null.
SceneObject* ReceiverIn(SceneObject* object) {
    auto* const handler = object ? object->GetInChildren<Engine::PointerClickHandler>() : nullptr;
    // The handler is an interface, so the cast crosses over to the component that implements it;
    // it throws std::bad_cast for a handler that is no component.
    return handler ? &dynamic_cast<Engine::Component&>(*handler).GetObject() : nullptr;
}

/// The same for a collider, whose object may lie below the one that takes clicks.
SceneObject* ReceiverOf(SceneObject* collider) {
    if (SceneObject* const receiver = ReceiverIn(collider)) return receiver;
    auto* const handler = collider ? collider->GetInParents<Engine::PointerClickHandler>() : nullptr;
    return handler ? &dynamic_cast<Engine::Component&>(*handler).GetObject() : nullptr;
}

void Click(SceneObject& receiver, Engine::PointerEvent& event) {
    Engine::UiEvents::Send(receiver, &Engine::PointerClickHandler::OnPointerClick, event);
}

}  // namespace

void NewbieTouch::OnCreated() {
    HOTFIX(OnCreated);
    GetObject().SetActive(false);
}

void NewbieTouch::SetTarget(SceneObject& target) {
    HOTFIX(SetTarget, target);
    // The receiver is looked up before Wait, so a target without one throws and leaves the current
    // wait as it was.
    SceneObject* const receiver = ReceiverIn(&target);
    if (!receiver) throw std::invalid_argument("Nothing in " + target.Name() + " takes clicks");
    Wait(NewbieTouchType::Target, receiver);
}

void NewbieTouch::OnTouch(bool ignoreInvoke) {
    HOTFIX(OnTouch, ignoreInvoke);
    // When true, the tap is only counted, and nothing below receives it.
    _ignoreInvoke = ignoreInvoke;
    Wait(NewbieTouchType::OneClick, nullptr);
}

void NewbieTouch::SetCamera(Engine::Camera* cam) {
    HOTFIX(SetCamera, cam);
    _bindedCam = cam;
}

void NewbieTouch::Wait(NewbieTouchType type, SceneObject* target) {
    _hasClick = false;
    _touchType = type;
    _target = target;
    // Resumes only if no wait is running. SetTarget followed by OnTouch thus resumes once, to
    // match the single pause in StopWaiting.
    if (!std::exchange(_isWaiting, true)) InputManager::Instance()->Resume(InputManager::Control::EventSystem, true);
}

void NewbieTouch::StopWaiting() {
    HOTFIX(StopWaiting);
    if (std::exchange(_isWaiting, false)) InputManager::Instance()->Pause(InputManager::Control::EventSystem, true);
}

void NewbieTouch::OnPointerClick(Engine::PointerEvent& event) {
    HOTFIX(OnPointerClick, event);
    // After an accepted tap further ones are ignored until Wait clears _hasClick.
    if (_hasClick || event.button != Engine::PointerButton::Left) return;
    if (_touchType == NewbieTouchType::OneClick) {
        if (!_ignoreInvoke) TryClick(event);
        NewbieRecord::WriteLine("玩家點擊");
    } else {
        // Without a target the tap is neither accepted nor reported as a miss.
        if (!_target) return;
        if (!CheckClick(event)) return EventSystem::Instance().SendEvent(OnNewbieTouchMiss::Alloc());
        NewbieRecord::WriteLine("玩家點擊教學元件[{0}]", _target->Name());
        Click(*_target, event);
    }
    StopWaiting();
    _hasClick = true;
}

bool NewbieTouch::CheckClick(const Engine::PointerEvent& event) {
    HOTFIX(CheckClick, event);
    // A widget must itself be among the hits, at any depth, so others lying over it do not matter.
    // An object of the scene also counts when the ray hits a collider below it.
    if (_target->GetTransform().AsRect()) return std::ranges::count(WidgetsAt(event.position), _target) > 0;
    return std::ranges::any_of(CollidersAt(event.position), [this](const auto& hit) {
        return hit == _target || hit->GetTransform().IsBelow(_target->GetTransform());
    });
}

void NewbieTouch::TryClick(Engine::PointerEvent& event) {
    HOTFIX(TryClick, event);
    const auto* const lesson = GetObject().GetInParents<Utility::UI::UIRootHandler>();
    for (SceneObject* const widget : WidgetsAt(event.position)) {
        // This object covers the screen and would otherwise take its own tap. The other widgets
        // under the same root are passed over too; without a root only this object is.
        if (widget == &GetObject() || (lesson && widget->GetInParents<Utility::UI::UIRootHandler>() == lesson))
            continue;
        // As an ordinary tap: what lies on top takes it, or nobody does.
        if (auto* const handler = widget->GetInParents<Engine::PointerClickHandler>())
            Click(dynamic_cast<Engine::Component&>(*handler).GetObject(), event);
        // The first foreign widget ends the search even when it has no handler, so no collider
        // behind the interface is clicked.
        return;
    }
    std::vector<SceneObject*> clicked;  // one may have several colliders
    // Unlike widgets, colliders do not hide each other: each receiver along the ray gets one
    // click.
    for (const auto& object : CollidersAt(event.position)) {
        SceneObject* const receiver = ReceiverOf(object);
        if (!receiver || std::ranges::count(clicked, receiver) > 0) continue;
        clicked.push_back(receiver);
        Click(*receiver, event);
    }
}

std::vector<Engine::Ref<SceneObject>> NewbieTouch::WidgetsAt(Engine::Vector2 position) {
    std::vector<Engine::Ref<SceneObject>> widgets;
    for (const Engine::PointerHit& hit : GetRuntime().Service<Engine::UiEvents>().HitsAt(position))
        if (hit.object && hit.isInterface) widgets.push_back(hit.object);
    return widgets;
}

std::vector<Engine::Ref<SceneObject>> NewbieTouch::CollidersAt(Engine::Vector2 position) {
    std::vector<Engine::Ref<SceneObject>> objects;
    // The main camera is looked up when none is set and then kept for later taps. Without any
    // camera nothing is hit, so a target in the scene counts as missed.
    if (!_bindedCam) _bindedCam = GetRuntime().Service<Engine::Cameras>().Main();
    if (!_bindedCam) return objects;
    for (const auto& hit : GetRuntime().Service<Engine::Colliders>().RayCastAll(_bindedCam->ScreenPointToRay(position)))
        objects.emplace_back(&hit.collider->GetObject());
    return objects;
}
