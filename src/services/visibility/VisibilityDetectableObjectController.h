#pragma once

#include <vector>

#include "engine/loop/Routine.h"
#include "engine/template/Event.h"
#include "services/visibility/VisibilityDetectableObject.h"

namespace Engine {
class Renderer;
}

/// Tells whether a whole model is on screen, at most once in 0.1 s. The largest renderer stands for the model, or that
/// of each level of detail; authors may choose others.
class VisibilityDetectableObjectController : public Engine::Component {
public:
    Engine::Event<bool> onVisiblityChange{this, "onVisiblityChange"};
    Engine::Field<bool> autoChooseObject{this, "autoChooseObject", true};
    /// What is watched instead.
    Engine::FieldList<VisibilityDetectableObject> manualChosenObjects{this, "manualChosenObjects"};

    bool IsVisible();

    // Tell the listeners.
    void DoBecameVisible();
    /// Does nothing while something that is watched is visible.
    void DoBecameInvisible();

    void OnStart() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void Initialize();
    void ChooseObjects();
    void Watch(const Engine::Renderer* renderer);
    void Watch(VisibilityDetectableObject& object);
    bool IsAnyVisible() const;
    void OnObjectChanged();
    Engine::Routine CheckVisibility();

    std::vector<Engine::Ref<VisibilityDetectableObject>> _visibilityDetectableObjs;
    bool _initialized = false;
    bool _visibleLast = false;  ///< as told to the listeners
    Engine::RoutineHandle _handler;
};
