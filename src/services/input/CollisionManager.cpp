#include "services/input/CollisionManager.h"

#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/view/Cameras.h"
#include "engine/view/Colliders.h"

ENGINE_COMPONENT(CollisionManager);

void CollisionManager::OnFrame() {
    const auto touches = Engine::Service<Engine::Input>().Touches();
    if (touches.empty()) return;
    const Engine::Touch& touch = touches.front();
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
        case Engine::Touch::Phase::Stationary:
        case Engine::Touch::Phase::Cancelled:
            return;
    }
    const bool injectGUI = Engine::Service<Engine::PointerSource>().IsOverInterface(touch.position);
    Engine::SceneObject* object = nullptr;
    const Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main();
    if (!injectGUI && camera)
        if (const auto hit = Engine::Service<Engine::Colliders>().RayCast(camera->ScreenPointToRay(touch.position)))
            object = &hit->collider->GetObject();
    handler->Raise(information, injectGUI, object);
}
