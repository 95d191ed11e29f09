#pragma once

#include <memory>
#include <string_view>

#include "battle/scene/camera/CameraMode.h"
#include "engine/assets/Asset.h"
#include "engine/object/Component.h"

class CameraController;
namespace Engine {
class Camera;
}

/// The camera modes by their names. Battles ask for "PVP", "PVE_Small", "PVE_Medium" and "PVE_Big".
class CameraModeConfig : public Engine::Asset, public Engine::FieldOwner {
public:
    Engine::FieldList<CameraMode> modes{this, "modes"};

    /// Null when there is none.
    const CameraMode* GetMode(std::string_view name) const;
};

/// Sets the rig of the battle's camera up for a battlefield.
class CameraModeController : public Engine::Component {
public:
    /// An unknown name changes nothing.
    void Change(std::string_view modeName);

private:
    Engine::Field<std::shared_ptr<CameraModeConfig>> _config{this, "_config"};
    Engine::Field<Engine::Transform> _root{this, "_root"};
    Engine::Field<Engine::Camera> _mainCam{this, "_mainCam"};
    Engine::Field<CameraController> _controller{this, "_controller"};
    Engine::FieldList<Engine::Camera> _relatedCam{this, "_relatedCam"};  ///< share the field of view
};
