/*
 * Makes its own transform the sourcePoint and adds a callback that gives that transform each
 * rotation it receives.
 */
#include "battle/scene/views/buildings/GunMount.h"

#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(GunMount);

void GunMount::OnCreated() {
    HOTFIX(OnCreated);
    sourcePoint = &GetTransform();
    rotateInvoker.Add({this, [this](const Engine::Quaternion& rotation) { GetTransform().SetRotation(rotation); }});
}
