/*
 * Pins a widget to a point of the scene by projecting that point through the main camera and
 * turning the result into a position on the canvas. Enabling looks up the canvas and gives it a
 * camera if it has none; each late frame then reads the canvas's parent as the anchor. Without a
 * canvas or an anchor the widget stays where it is.
 */
#include "base/scene/buildings/ScenePin.h"

#include <cmath>

#include "app/CommonNames.h"
#include "engine/ui/Canvas.h"
#include "render/post/RenderSystem.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(ScenePin);

void ScenePin::ShowWithWindows(Engine::Canvas& canvas) {
    if (canvas.WorldCamera()) return;
    canvas.SetWorldCamera(UIManager::Instance()->UICamera());
    canvas.SetMode(Engine::Canvas::Mode::ScreenCamera);
}

Engine::Vector3 ScenePin::Over(Engine::Canvas& canvas, const Engine::Vector3& scenePoint) {
    constexpr Engine::Vector2 OffScreen{-5000, -5000};
    const Engine::Camera* const camera = RenderSystem::GetTargetCamera();
    const Engine::Vector3 seen = camera ? camera->WorldToScreenPoint(scenePoint) : Engine::Vector3();
    const Engine::RectTransform& sheet = *canvas.GetTransform().AsRect();
    // A point behind the camera still yields x and y, so its depth has to be tested too.
    const bool isInSight = camera && seen.z > 0 && seen.z < camera->farDistance;
    const auto point = Engine::Canvas::ToLocal(sheet, isInSight ? Engine::Vector2{seen.x, seen.y} : OffScreen);
    return sheet.ToWorld(point.value_or(OffScreen));
}

void ScenePin::OnEnabled() {
    _canvas = Engine::Ref<Engine::Canvas>::Lasting(GetObject().GetInParents<Engine::Canvas>());
    if (_canvas) ShowWithWindows(*_canvas);
}

void ScenePin::OnLateFrame() {
    const Engine::Transform* const anchor = _canvas ? _canvas->GetTransform().Parent() : nullptr;
    if (!anchor) return;
    const Engine::Vector3 point = anchor->Position();
    // Neighbours are out of step.
    const float rise = bobbing * float(std::sin(GetRuntime().Time().now * 2.5 + point.x + point.z));
    // The rise is added in the scene, before projecting, so it looks smaller from afar.
    GetTransform().SetPosition(Over(*_canvas, point + Engine::Vector3::Up() * rise));
}
