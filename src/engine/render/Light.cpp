/*
 * Enters a light in the list of the Lighting service when it is enabled and removes it when
 * disabled.
 */
#include "engine/render/Light.h"

#include "engine/loop/Runtime.h"
#include "engine/view/Lighting.h"

namespace Engine {

ENGINE_COMPONENT(Light);

void Light::OnEnabled() {
    GetRuntime().Service<Lighting>()._lights.Add(*this);
}

void Light::OnDisabled() {
    GetRuntime().Service<Lighting>()._lights.Remove(*this);
}

}  // namespace Engine
