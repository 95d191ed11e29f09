#include "world/scene/labels/SeaMark.h"

#include "engine/ui/Graphic.h"
#include "engine/view/MeshRenderer.h"

ENGINE_COMPONENT(SeaMark);

void SeaMark::OnLateFrame() {
    if (auto* const mesh = Get<Engine::MeshRenderer>()) mesh->values.Set("_Color", widget->GetColor());
}
