#pragma once

#include <vector>

#include "core/types/OrderedMap.h"
#include "engine/maths/Quaternion.h"
#include "engine/template/Field.h"

namespace Engine {
class Camera;
}
class FaceCamera;

/// Turns all billboards of a scene (FaceCamera) to the camera on its object, or else to the main one: all of them when
/// the camera has moved, and otherwise only those that ask for it.
class FaceCameraManager : public Engine::Component {
public:
    enum class Axis { Up = 0, Down = 1, Left = 2, Right = 3, Forward = 4, Back = 5 };

    /// Billboards face along the view instead of against it.
    Engine::Field<bool> reverseFace{this, "reverseFace"};
    /// The camera's axis that is up for them.
    Engine::Field<Axis> axis{this, "axis"};

    /// The one that was created last, or null.
    static FaceCameraManager* Instance();
    static Engine::Vector3 GetAxis(Axis refAxis);

    // Both answer whether anything changed.
    bool AddFaceCamera(FaceCamera& faceCamera);
    bool RemoveFaceCamera(FaceCamera& faceCamera);
    /// It is turned in the next frame.
    void AddExtraUpdateFaceCamera(FaceCamera& faceCamera);

    // These pass over billboards that are switched off.
    void UpdateAllFaceCameraObjects();
    void UpdateFaceCameraObject(FaceCamera& faceCamera);

    void OnCreated() override;
    void OnStart() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    Core::OrderedSet<FaceCamera*> _effectFaceCameras;
    std::vector<Engine::Ref<FaceCamera>> _extraUpdateList;
    Engine::Ref<Engine::Camera> _attachedCamera;
    Engine::Quaternion _rotation;  ///< of the camera, when the billboards last followed it
    Engine::Vector3 _forward, _up;
};
