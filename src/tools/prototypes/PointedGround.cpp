/*
 * Casts a ray from the main camera through the mouse position and answers the point it hits, or
 * nothing when there is no camera or no hit.
 */
#include "tools/prototypes/PointedGround.h"

#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/view/Cameras.h"
#include "engine/view/Colliders.h"

std::optional<Engine::Vector3> PointedGround(Engine::Runtime& runtime) {
    const Engine::Camera* const camera = runtime.Service<Engine::Cameras>().Main();
    if (!camera) return {};
    const auto ray = camera->ScreenPointToRay(runtime.Service<Engine::Input>().MousePosition());
    const auto hit = runtime.Service<Engine::Colliders>().RayCast(ray);
    if (!hit) return {};
    return hit->point;
}
