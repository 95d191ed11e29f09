/*
 * Casts rays against all enabled colliders and lets the pointer find objects in the scene by the
 * same means. RayCast keeps just the nearest hit, RayCastAll collects and sorts them. Equal
 * distances are settled by the smaller id, because the list of colliders has no dependable order.
 */
#include "engine/view/Colliders.h"

#include "engine/loop/Runtime.h"
#include "engine/ui/PointerSource.h"
#include "engine/view/Cameras.h"

namespace Engine {

Colliders::Colliders(Runtime& runtime) {
    runtime.Service<PointerSource>().findSceneHits = [this, &runtime](Vector2 screenPoint,
                                                                      std::vector<SceneHit>& hits) {
        const Camera* camera = runtime.Service<Cameras>().Main();
        // A pointer position is in screen pixels, so it means nothing to a camera that draws into
        // a texture or whose view lies elsewhere.
        if (!camera || camera->targetTexture.Get() || !camera->PixelRect().Contains(screenPoint)) return;
        for (const RayHit& hit : RayCastAll(camera->ScreenPointToRay(screenPoint)))
            hits.push_back({&hit.collider->GetObject(), hit.distance, hit.point});
    };
}

std::optional<RayHit> Colliders::RayCast(const Ray& ray, float longest, LayerMask layers) const {
    const Collider* nearest = nullptr;
    float distance = longest;
    for (const Collider* collider : Enabled()) {
        if (!Holds(layers, collider->GetObject().layer)) continue;
        const auto contact = collider->Meet(ray);
        // The limit shrinks with each nearer contact: after one at 3, another at 5 is passed over.
        if (!contact || contact->distance > distance) continue;
        if (nearest && contact->distance == distance && nearest->GetId() < collider->GetId()) continue;
        nearest = collider;
        distance = contact->distance;
    }
    // Only the winner is cast again, for its full hit. It needs no limit, having passed already.
    return nearest ? nearest->RayCast(ray) : std::nullopt;
}

std::vector<RayHit> Colliders::RayCastAll(const Ray& ray, float longest, LayerMask layers) const {
    std::vector<RayHit> hits;
    for (const Collider* collider : Enabled())
        if (Holds(layers, collider->GetObject().layer))
            if (auto hit = collider->RayCast(ray, longest)) hits.push_back(*std::move(hit));
    std::ranges::sort(hits, [](const RayHit& a, const RayHit& b) {
        return a.distance != b.distance ? a.distance < b.distance : a.collider->GetId() < b.collider->GetId();
    });
    return hits;
}

}  // namespace Engine
