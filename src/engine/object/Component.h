#pragma once

#include <string_view>

#include "engine/object/Object.h"
#include "engine/template/FieldOwner.h"

namespace Engine {

struct ComponentClass;
class Routine;
class RoutineHandle;
class Runtime;
class SceneObject;
class Transform;

/// Which per-frame hooks a class overrides; found out when it is attached, so that others cost nothing.
enum class Steps : std::uint8_t { None = 0, Start = 1, Frame = 2, Fixed = 4, Late = 8 };
constexpr Steps operator|(Steps a, Steps b) {
    return Steps(int(a) | int(b));
}
constexpr Steps operator&(Steps a, Steps b) {
    return Steps(int(a) & int(b));
}

/// Behaviour attached to a scene object. Subclasses override the hooks that they need.
///
/// Attaching runs OnCreated and then OnEnabled inside the call; on an inactive object both wait for its first
/// activation. Components of one object are called in the order in which they were attached. What is attached
/// or enabled while a step pass runs joins in the next frame. An exception that leaves a hook is logged.
class Component : public Object, public FieldOwner {
public:
    ~Component() override;

    SceneObject& GetObject() const { return *_object; }
    Transform& GetTransform() const;
    Runtime& GetRuntime() const;
    const ComponentClass& GetClass() const { return *_class; }

    /// The component's own flag; it acts only while the object is active in the hierarchy as well.
    bool IsEnabled() const { return _enabled; }
    /// Runs OnEnabled or OnDisabled inside the call when the component begins or ceases to act.
    void SetEnabled(bool enabled);
    bool IsActiveAndEnabled() const;

    /// Switches the component's own OnFrame, OnFixedFrame and OnLateFrame off and on, independent of the enabled flag.
    void SetStepping(bool stepping);

    void DestroyNow() override;

    /// Runs the routine's first step inside the call. It ends for good when this component is disabled or destroyed
    /// or its object becomes inactive. On a component that does not act nothing is started.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines();

    /// The component of this class on the same object, or null (see SceneObject for more ways to search).
    template <class T>
    T* Get() const;

    // Hooks.
    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    /// Once, before the first OnFrame.
    virtual void OnStart() {}
    virtual void OnFrame() {}
    /// Every 0.02 s of scaled time, none to several times a frame.
    virtual void OnFixedFrame() {}
    /// After routines, tweens and animations.
    virtual void OnLateFrame() {}
    virtual void OnDisabled() {}
    /// The object and all references to this component still serve in here.
    virtual void OnDestroyed() {}
    /// The application goes to the background (true) or comes back.
    virtual void OnPause([[maybe_unused]] bool paused) {}
    virtual void OnQuit() {}
    /// All declared fields were set together, by a template or as a copy of another object; before any other hook.
    virtual void OnFieldsLoaded() {}
    /// A declared field was set by name while the component was alive (developer tools do that).
    virtual void OnFieldSet([[maybe_unused]] std::string_view name) {}

protected:
    Component() = default;

private:
    friend class SceneObject;
    friend class StepLists;

    SceneObject* _object = nullptr;
    const ComponentClass* _class = nullptr;
    Steps _steps = Steps::None;
    Steps _listed = Steps::None;  ///< the lists that hold an entry for this component
    bool _enabled = true;
    bool _stepping = true;
    bool _created = false;
    bool _acting = false;  ///< OnEnabled has run, OnDisabled has not
    bool _started = false;
    bool _ended = false;         ///< its end has begun
    std::uint64_t _joinsAt = 0;  ///< the first frame whose passes include this component
};

}  // namespace Engine
