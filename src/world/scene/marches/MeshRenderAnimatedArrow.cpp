/*
 * Lays a textured strip between two points and sets the shader values that make its arrows run.
 * SetAnimate does the work when a march is new or changes; OnFrame merely puts the strip back on
 * its middle, since the parent moves along with the ships.
 */
#include "world/scene/marches/MeshRenderAnimatedArrow.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/MeshRenderer.h"

ENGINE_COMPONENT(MeshRenderAnimatedArrow);

void MeshRenderAnimatedArrow::SetAnimate(Engine::Vector3 startPos, Engine::Vector3 endPos, float speed,
                                         int arrowColor) {
    HOTFIX(SetAnimate, startPos, endPos, speed, arrowColor);
    if (!_meshRender) _meshRender = Get<Engine::MeshRenderer>();
    if (!_meshRender) return;
    const float length = Distance(startPos, endPos);
    anchor = (startPos + endPos) / 2;

    Engine::Transform& place = GetTransform();
    place.SetPosition(anchor);
    place.SetLocalScale({length, place.LocalScale().y, 1});
    place.LookAt(endPos);
    // LookAt points the z axis at the end, but the length is on x, so a quarter turn brings x onto
    // the line.
    place.SetLocalRotation(place.LocalRotation() * Engine::Quaternion::Euler({0, -90, 0}));
    const Engine::Vector3 along = place.LocalEulerAngles();
    place.SetLocalEulerAngles({90, along.y, along.z});

    Engine::ShaderValues& props = _meshRender->values;
    props.Set("Speed2", tilingScale * speed * speedScale);
    // A line of length 8 gets 2 repeats of the main texture and 32 of the second, so the arrows
    // keep their size.
    props.Set("_TilingScale", Engine::Vector4{length * mainTilingScale, 1, length * tilingScale, 1});
    props.Set("_Texture2Index", float(arrowColor));
}

void MeshRenderAnimatedArrow::OnFrame() {
    HOTFIX(OnFrame);
    if (_meshRender) GetTransform().SetPosition(anchor);
}
