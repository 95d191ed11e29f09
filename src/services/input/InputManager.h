#pragma once

#include <array>

#include "app/scenes/ChangeScene.h"
#include "core/singleton/Singleton.h"
#include "engine/ui/GraphicRaycaster.h"

class LocalPmCmdEvent;
namespace Engine {
class Camera;
}

namespace Utility::Input {

/// Pauses and resumes touches, which reach the game along two roads: the pointer events of the interface, and the
/// gestures (taps, drags and pinches) in the scene.
///
/// Pauses are counted for each road, so that a step that pauses may run inside another one that does.
class InputManager : public Singleton<InputManager> {
public:
    enum class Control { EventSystem = 0, Gesture = 1, All = 2 };

    /// Makes the objects for both roads. Doing so again does nothing.
    void Initialize();

    /// A stackable pause counts on top of those that are there; any other makes it a single one.
    void Pause(Control controls, bool stackable);
    /// A stackable one takes back one pause; any other takes back all.
    void Resume(Control controls, bool stackable);
    /// From now on pauses spare the interface that this camera shows over the sorting layer.
    void BlockOnlyUpTo(const std::string& sortingLayer, Engine::Camera& camera);

protected:
    void OnAwake() override;
    void OnSingletonDestroy() override;

private:
    void Change(Control controls, int (*change)(int pauses));
    void OnSceneChanged(bool isSuccess);
    void UpdateGestureState();
    void UpdateEventSystemState();
    /// The command "setdragthreshold", with a number of pixels.
    void HandlePmCmd(const LocalPmCmdEvent& command);

    bool _isInitialized = false;
    Engine::Ref<Engine::SceneObject> _gestureWrap;
    /// While it is enabled, a canvas over all others takes the pointer events.
    Engine::Ref<Engine::GraphicRaycaster> _eventBlocker;
    Scene::ChangeSceneListener _changeSceneListener;
    std::array<int, 2> _pauseSystems{};  ///< how often each Control is paused
};

}  // namespace Utility::Input
