/*
 * Copies size and colour from the widget to the mesh in each late frame, so changes to the widget
 * carry over.
 */
#include "world/scene/labels/SeaMark.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/view/MeshRenderer.h"

ENGINE_COMPONENT(SeaMark);

void SeaMark::OnLateFrame() {
    const Engine::RectTransform& area = *widget->GetTransform().AsRect();
    const Engine::Vector2 size = area.Size();
    // A widget 50 wide at scale 2 gives a mesh scale of 100, which fits a mesh one unit wide.
    GetTransform().SetLocalScale({area.LocalScale().x * size.x, area.LocalScale().y * size.y, 1});
    if (auto* const mesh = Get<Engine::MeshRenderer>()) mesh->values.Set("_Color", widget->GetColor());
}
