#pragma once

#include <string>

#include "engine/object/SceneObject.h"
#include "engine/render/Texture.h"
#include "render/environment/EnvionmentSceneType.h"
#include "render/post/IPostEffectData.h"
#include "services/settings/GameConfig.h"

namespace Engine {
class Camera;
}

/// Draws scenery as the game does, through its environment and its passes, but without a display and without the rest
/// of the game. What cannot be loaded throws std::runtime_error.
class Studio {
public:
    using QuilityLevel = GameConfig::QuilityLevel;

    /// The runtime must be a new one with a stepped clock. Throws NoGraphics.
    Studio(Engine::Runtime& runtime, int width, int height);

    void Resize(int width, int height);
    /// Applies the level, and waits for the water and the light of the scene.
    void Open(EnvionmentSceneType scene, QuilityLevel level);
    /// Switches all other passes off.
    void UseOnlyPass(PostEffectType pass);

    /// Puts a copy of the template on the stage. If it brings a camera, pictures are taken through that one.
    Engine::SceneObject& Add(const std::string& path);
    void Clear();
    Engine::Camera& GetCamera() const { return *_camera; }
    /// Turns the studio's own camera so that the box fills the view.
    void Frame(const Engine::Bounds& box, Engine::Vector3 towardsEye = {0.75f, 0.55f, -0.6f});
    /// Around everything on the stage that is drawn.
    Engine::Bounds StageBounds() const;

    /// Lets time pass without drawing.
    void Wait(double seconds);
    /// Draws one frame.
    Engine::Texture Take();

private:
    void LookThrough(Engine::Camera& camera);
    void FitTargets();

    Engine::Runtime& _runtime;
    Engine::SceneObject& _stage;
    Engine::Camera& _ownCamera;
    Engine::Camera* _camera = nullptr;
    QuilityLevel _level = QuilityLevel::Beautiful;
};
