/*
 * Turns changes of a component's state into work for its scene object and for the runtime's step
 * lists and routines. Flags are set before the calls that act on them. A component must be
 * attached before use, since the runtime and the transform are both reached through its object.
 */
#include "engine/object/Component.h"

#include <stdexcept>

#include "engine/loop/Routines.h"
#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/object/StepLists.h"
#include "engine/object/Transform.h"

namespace Engine {

ENGINE_COMPONENT(Component);

Component::~Component() = default;

Transform& Component::GetTransform() const {
    return _object->GetTransform();
}
Runtime& Component::GetRuntime() const {
    return _object->GetRuntime();
}

void Component::SetEnabled(bool enabled) {
    _enabled = enabled;
    _object->UpdateActing(*this);
}

bool Component::IsActiveAndEnabled() const {
    return _enabled && !_ended && _object->IsActive();
}

void Component::SetStepping(bool stepping) {
    if (_stepping == stepping) return;
    _stepping = stepping;
    // Switching off needs no call here, and a component that does not act is not joined now.
    if (stepping && _acting) GetRuntime()._stepLists->Join(*this);
}

void Component::DestroyNow() {
    if (_ended) return;
    if (this == &GetTransform()) throw std::logic_error("The transform ends only with its scene object");
    // Set before the hook runs, so that a DestroyNow from inside it returns at the first check and
    // StartRoutine refuses.
    _ending = _ended = true;
    _object->RunDestroyedHook(*this);
    if (!IsAlive()) return;  // a hook ended the whole object
    std::erase(_object->_components, this);
    EndLife();
    GetRuntime().Bury(*this);
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (!IsActiveAndEnabled()) {
        GetRuntime().GetLog().Write(LogLevel::Error, "A routine was not started: its component " + _class->Name() +
                                                         " on \"" + _object->Name() + "\" is not active");
        return {};
    }
    return GetRuntime()._routines->Start(std::move(routine), this);
}

void Component::StopRoutines() {
    GetRuntime()._routines->StopOwnedBy(*this);
}

}  // namespace Engine
