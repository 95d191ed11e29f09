#pragma once

#include "engine/template/Field.h"

namespace Engine {
class Canvas;
}

/// Keeps a widget over the object of the scene that holds its canvas, sharp and in its own size whatever the camera
/// does.
class ScenePin : public Engine::Component {
public:
    Engine::Field<float> bobbing{this, "bobbing"};  ///< how far the point rises and falls

    /// Gives a canvas without a camera that of the windows; it then lies below them.
    static void ShowWithWindows(Engine::Canvas& canvas);
    /// Where on the canvas the main camera shows the point; far outside for one that it cannot see.
    static Engine::Vector3 Over(Engine::Canvas& canvas, const Engine::Vector3& scenePoint);

    void OnEnabled() override;
    void OnLateFrame() override;

private:
    Engine::Ref<Engine::Canvas> _canvas;
};
