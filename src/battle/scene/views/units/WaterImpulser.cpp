/*
 * Passes word of moving objects to whoever draws the water. The component asks its transform's
 * change flag once a frame, and the static calls look up their callback in the service each time.
 */
#include "battle/scene/views/units/WaterImpulser.h"

#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(WaterImpulser);

void WaterImpulserSystem::CapturerImpulser(Engine::SceneObject& object) {
    HOTFIX_STATIC(WaterImpulserSystem, CapturerImpulser, object);
    const auto& report = Engine::Service<WaterImpulserSystem>().addWaterImpulserDelegate;
    if (report) report(object);
}

void WaterImpulserSystem::ClearRippleContent() {
    HOTFIX_STATIC(WaterImpulserSystem, ClearRippleContent);
    const auto& clear = Engine::Service<WaterImpulserSystem>().clearRipple;
    if (clear) clear();
}

void WaterImpulser::OnStart() {
    HOTFIX(OnStart);
    // Setting the object up may have marked it as changed; that must not count as a movement.
    GetTransform().ClearChanged();
}

void WaterImpulser::OnFrame() {
    HOTFIX(OnFrame);
    if (GetTransform().HasChanged()) WaterImpulserSystem::CapturerImpulser(GetObject());
    GetTransform().ClearChanged();
}
