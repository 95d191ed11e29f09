#pragma once

#include <optional>

#include "engine/object/Transform.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class CameraFocusEvent;

/// The rig of the battle's camera, which the player moves over the sea.
class CameraController : public BaseComponent {
public:
    /// What is moved; the object itself when it is not set.
    Engine::Field<Engine::Transform> moveRoot{this, "moveRoot", Engine::Unset::StaysEmpty};
    bool IgnoreInput = false;  ///< one finger moves nothing

    void OnStart() override;

    /// Whether it is on its way to a point.
    bool HasFocusTarget() const { return _focusTarget.has_value(); }

private:
    void CameraFocus(const CameraFocusEvent& event);

    std::optional<Engine::Vector3> _focusTarget;
};
