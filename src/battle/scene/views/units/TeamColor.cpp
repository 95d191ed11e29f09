#include "battle/scene/views/units/TeamColor.h"

#include "engine/object/SceneObject.h"
#include "engine/view/Renderer.h"

void PaintForCamp(const Engine::SceneObject& model, GameLogic::CampType camp) {
    constexpr Engine::Color Attacker{0.184f, 0.498f, 0.816f, 1}, Defender{0.80f, 0.19f, 0.15f, 1};
    PaintTeam(model, camp == GameLogic::CampType::Defender ? Defender : Attacker);
}

void PaintTeam(const Engine::SceneObject& model, const Engine::Color& color) {
    static const Engine::NameId TeamColor = "_Color";
    for (Engine::Renderer* const renderer : model.GetAllInChildren<Engine::Renderer>(Engine::Inactive::Include))
        renderer->values.Set(TeamColor, color);
}
