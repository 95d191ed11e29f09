/*
 * Turns the first touch of a frame, or the mouse when no finger is down, into a press, move or
 * release event. The frame callback picks the pointer, maps its phase to an event type and a list
 * of handlers, looks for the scene object under it through the main camera, and raises that list.
 * The last mouse position is kept between frames to work out the mouse's delta.
 */
#include "services/input/CollisionManager.h"

#include <utility>

#include "engine/loop/Runtime.h"
#include "engine/view/Cameras.h"
#include "engine/view/Colliders.h"

ENGINE_COMPONENT(CollisionManager);

void CollisionManager::OnFrame() {
    const auto touches = Engine::Service<Engine::Input>().Touches();
    // Called even when fingers are down, because it also moves _mousePosition on; otherwise the
    // next mouse delta would span several frames.
    const Engine::Touch mouse = MouseAsTouch();
    const Engine::Touch& touch = touches.empty() ? mouse : touches.front();
    TouchInformation information{TouchEventType::None, touch.position, -touch.delta};
    const TouchEventHandler* handler = nullptr;
    switch (touch.phase) {
        case Engine::Touch::Phase::Began:
            information._Type = TouchEventType::Press;
            handler = &pressEventHandler;
            break;
        case Engine::Touch::Phase::Moved:
            information._Type = TouchEventType::Move;
            handler = &moveEventHandler;
            break;
        case Engine::Touch::Phase::Ended:
            information._Type = TouchEventType::Release;
            handler = &releaseEventHandler;
            break;
        // A resting pointer leaves here, before a ray is cast, so handler is set wherever it is
        // used below.
        case Engine::Touch::Phase::Stationary:
        case Engine::Touch::Phase::Cancelled:
            return;
    }
    const bool injectGUI = Engine::Service<Engine::PointerSource>().IsOverInterface(touch.position);
    // Stays null over the interface, without a main camera and when the ray hits nothing, so
    // listeners must check it.
    Engine::SceneObject* object = nullptr;
    const Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main();
    if (!injectGUI && camera)
        if (const auto hit = Engine::Service<Engine::Colliders>().RayCast(camera->ScreenPointToRay(touch.position)))
            object = &hit->collider->GetObject();
    handler->Raise(information, injectGUI, object);
}

Engine::Touch CollisionManager::MouseAsTouch() {
    using Phase = Engine::Touch::Phase;
    constexpr auto Button = Engine::PointerButton::Left;
    const auto& input = Engine::Service<Engine::Input>();
    const Engine::Vector2 position = input.MousePosition();
    // Stores the new position and yields the old one: from (10, 10) to (13, 10) the delta is (3,
    // 0).
    const Engine::Vector2 delta = position - std::exchange(_mousePosition, position);
    if (input.WasPressed(Button)) return {.position = position, .phase = Phase::Began};
    // A mouse with no button held also counts as Stationary, which OnFrame drops.
    const Phase held = input.IsHeld(Button) && delta != Engine::Vector2() ? Phase::Moved : Phase::Stationary;
    return {.position = position, .delta = delta, .phase = input.WasReleased(Button) ? Phase::Ended : held};
}
