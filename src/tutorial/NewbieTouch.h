#pragma once

#include "engine/object/Component.h"
#include "engine/ui/PointerEvents.h"

namespace Engine {
class Camera;
}

enum class NewbieTouchType { Target = 0, OneClick = 1 };

/// Lies over the screen while a lesson waits for a tap, and hands the right one on to what lies under it. Input runs
/// only from the beginning of a wait until its tap.
class NewbieTouch : public Engine::Component, public Engine::PointerClickHandler {
public:
    /// Waits for a tap on this widget or object of the scene; others raise OnNewbieTouchMiss. Throws
    /// std::invalid_argument when nothing in it takes clicks.
    void SetTarget(Engine::SceneObject& target);
    /// Waits for any tap.
    void OnTouch(bool ignoreInvoke);
    /// Through which objects of the scene are hit; the main camera unless one is set.
    void SetCamera(Engine::Camera* cam);
    bool HasClick() const { return _hasClick; }
    /// Pauses the input again when no tap has come.
    void StopWaiting();

    void OnCreated() override;
    void OnPointerClick(Engine::PointerEvent& event) override;

private:
    void Wait(NewbieTouchType type, Engine::SceneObject* target);
    bool CheckClick(const Engine::PointerEvent& event);
    void TryClick(Engine::PointerEvent& event);
    // What lies under the pointer, from front to back.
    std::vector<Engine::Ref<Engine::SceneObject>> WidgetsAt(Engine::Vector2 position);
    std::vector<Engine::Ref<Engine::SceneObject>> CollidersAt(Engine::Vector2 position);

    Engine::Ref<Engine::SceneObject> _target;
    NewbieTouchType _touchType = NewbieTouchType::Target;
    Engine::Ref<Engine::Camera> _bindedCam;
    bool _ignoreInvoke = false;
    bool _hasClick = false;
    bool _isWaiting = false;
};
