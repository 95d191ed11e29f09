/*
 * Sets the value _Color on the renderers below a model, inactive ones too, so that parts shown
 * later already match.
 */
#include "battle/scene/views/units/TeamColor.h"

#include "engine/object/SceneObject.h"
#include "engine/view/Renderer.h"

void PaintTeam(const Engine::SceneObject& model, const Engine::Color& color) {
    static const Engine::NameId TeamColor = "_Color";
    for (Engine::Renderer* const renderer : model.GetAllInChildren<Engine::Renderer>(Engine::Inactive::Include))
        renderer->values.Set(TeamColor, color);
}
