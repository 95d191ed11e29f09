#pragma once

#include <map>
#include <vector>

#include "engine/input/Finger.h"
#include "engine/object/Callback.h"

namespace Engine {
class Transform;
}
class BuildingSpotControl;

/// Knows the living spots by their ids, gives one of them the focus and takes the camera there and back. A tap into the
/// scene that no spot has taken releases the focus.
class BuildingSpotControlManager : public Engine::Tracked {
public:
    BuildingSpotControlManager();
    static BuildingSpotControlManager& Instance();

    Engine::CallbackList<BuildingSpotControl&> OnBuildingStateChange;
    float cameraMoveDuration = 0.7f;  ///< in seconds

    /// One whose id is taken is logged and stays out.
    void RegisterControl(BuildingSpotControl& control);
    BuildingSpotControl* GetBuildingControl(int id) const;
    void NotifyBuildingStateChange(BuildingSpotControl& control);

    /// Null releases the focus. False when another spot had it: that one is released and nothing more. The action runs
    /// when the camera has arrived.
    bool FocusControl(BuildingSpotControl* control, Engine::Callback<void()> action = {});
    /// Taps do nothing meanwhile.
    bool IsZooming() const;
    void StartZoom();
    void EndZoom();

private:
    void OnFingerTap(const Engine::FingerPtr& finger);
    /// The top of the main camera's tree, which is looked for again once it is gone; may be null.
    Engine::Transform* CameraRoot();
    void Zoom(Engine::Vector3 position, Engine::Callback<void()> action);

    Engine::Ref<BuildingSpotControl> currentFocusControl;
    std::map<int, Engine::Ref<BuildingSpotControl>> buildingMap;
    std::vector<Engine::Ref<BuildingSpotControl>> buildingList;
    Engine::Ref<Engine::Transform> cameraRoot;
    Engine::Vector3 _cameraPosition;  ///< before the focus
    bool _isZooming = false;
    bool _isFocusTakeControl = false;  ///< a spot has taken the tap that is under way
};
