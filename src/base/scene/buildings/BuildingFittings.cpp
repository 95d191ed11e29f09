/*
 * Prepares a building when it is created: its tap box is fitted to the mesh, and smoke and steam
 * are put into the child slots whose names ask for them. The object must carry a
 * BuildingStateObject and a BoxCollider, as both are used unchecked.
 */
#include "base/scene/buildings/BuildingFittings.h"

#include "base/scene/buildings/BuildingStateObject.h"
#include "engine/object/Transform.h"
#include "engine/view/Collider.h"
#include "engine/view/MeshRenderer.h"

ENGINE_COMPONENT(BuildingFittings);

void BuildingFittings::OnCreated() {
    FitTapRange();
    auto& idleObjects = Get<BuildingStateObject>()->idleObjs;
    for (const Engine::Transform* const child : GetTransform().Children()) {
        Engine::SceneObject& slot = child->GetObject();
        const bool smokes = slot.Name().starts_with("Slot_smoke");
        if (!smokes && !slot.Name().starts_with("Slot_steam")) continue;
        // Switched off before the effect is put in, so it starts hidden.
        slot.SetActive(false);
        (smokes ? smoke : steam).Get()->Instantiate(&slot);
        idleObjects.Add() = &slot;
    }
}

void BuildingFittings::FitTapRange() {
    constexpr float Highest = 4.5f;  // masts and cranes would take the taps of what stands behind them
    const auto* const body = GetObject().GetInChildren<Engine::MeshRenderer>(Engine::Inactive::Include);
    if (!body || !body->mesh.Get()) return;
    const Engine::Bounds bounds = body->mesh.Get()->bounds;
    // A mesh centred at 3 and 6 high tops out at 6, cut to 4.5; the box then spans 0 to 4.5 around
    // 2.25.
    const float height = std::min(bounds.center.y + bounds.size.y / 2, Highest);
    auto& range = *Get<Engine::BoxCollider>();
    range.center = Engine::Vector3{bounds.center.x, height / 2, bounds.center.z};
    range.size = Engine::Vector3{bounds.size.x, height, bounds.size.z};
}
