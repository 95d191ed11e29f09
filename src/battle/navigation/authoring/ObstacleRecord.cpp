/*
 * Measures a piece of scenery and packs its template path, local placement and bounds into one
 * record. The bounds are measured afresh for each record.
 */
#include "battle/navigation/authoring/ObstacleRecord.h"

#include "engine/object/Transform.h"
#include "engine/view/Renderer.h"

ENGINE_COMPONENT(ObstacleRecord);

ObstacleData ObstacleRecord::GetObstacleData() {
    CalculateLocalBounds();
    ObstacleData data;
    data.templateFullPath = nowUseTemplatePath.Get();
    data.localPosition = GetTransform().LocalPosition();
    data.localRotation = GetTransform().LocalRotation();
    data.localScale = GetTransform().LocalScale();
    data.bounds = cachedBounds.Get();
    return data;
}

void ObstacleRecord::CalculateLocalBounds() {
    Engine::Transform& transform = GetTransform();
    const Engine::Quaternion rotation = transform.LocalRotation();
    // Renderer bounds are taken in world space, so the world rotation is cleared while measuring
    // and the saved local one is put back at the end.
    transform.SetRotation({});
    Engine::Bounds box{.center = transform.Position()};
    for (const Engine::Renderer* const renderer : GetObject().GetAllInChildren<Engine::Renderer>()) {
        const Engine::Bounds part = renderer->WorldBounds();
        box.Include(part.Min());
        box.Include(part.Max());
    }
    // Makes the box relative to the object's position.
    box.center -= transform.Position();
    cachedBounds = box;
    transform.SetLocalRotation(rotation);
}
