#pragma once

#include <optional>

#include "engine/loop/Routine.h"
#include "engine/template/Field.h"

class FaceCameraManager;

/// A billboard that the scene's FaceCameraManager turns. It switches itself off while no camera sees the renderer on
/// its object.
class FaceCamera : public Engine::Component {
public:
    /// When this moves, the billboard is turned again; its own unless another is set.
    Engine::Field<Engine::Transform> trackingTransfom{this, "trackingTransfom", Engine::Unset::StaysEmpty};

    /// Only the first call in a frame acts.
    void UpdateCameraFace(Engine::Vector3 forward, Engine::Vector3 up);

    void OnCreated() override;
    void OnStart() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    Engine::Routine Register();
    void OnVisibleChanged(bool isVisible);

    Engine::Ref<FaceCameraManager> _manager;
    Engine::RoutineHandle _registering;
    std::optional<std::uint64_t> _updatedFrame;
};
