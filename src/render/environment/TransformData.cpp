/*
 * Reads a placement from one transform and writes it to another. Position and rotation are in
 * world space but the scale is local, so the size matches only under parents of equal scale.
 */
#include "render/environment/TransformData.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

void TransformData::SaveTrans(const Engine::Transform& placement) {
    HOTFIX(SaveTrans, placement);
    WorldPos = placement.Position();
    WorldRot = placement.Rotation();
    Scale = placement.LocalScale();
    Layer = placement.GetObject().layer;
}

void TransformData::SetUpTrans(Engine::Transform& placement) const {
    HOTFIX(SetUpTrans, placement);
    placement.SetPosition(WorldPos);
    placement.SetRotation(WorldRot);
    placement.SetLocalScale(Scale);
    placement.GetObject().layer = Layer;
}
