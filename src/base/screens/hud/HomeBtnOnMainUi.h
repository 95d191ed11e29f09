#pragma once

#include <optional>

#include "engine/maths/Vector.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

namespace Engine {
class RectTransform;
class Text;
}  // namespace Engine
class MainSceneCameraController;
class MainSceneCameraMoveEvent;
class MainSceneReadyEvent;
class PlayerWorldPositionChangedEvent;
class WorldMapCameraMoveEvent;
struct WorldMapPosition;

/// Points from where the player looks to his home, tells how far that is, and leads there. Home is the headquarters in
/// the port and his capital on the world map; right over it the button is gone.
class HomeBtnOnMainUi : public BaseComponent {
public:
    void OnHomeClick();
    // Whether the HUD has room for it.
    void ShowAll();
    void HideAll();
    /// The direction on the ground in which the arrow points when it is not turned.
    Engine::Vector3 TopDir() const;
    /// In thousandths of a unit.
    void SetDistance(int distance);

    void OnCreated() override;

private:
    /// Also while the button has not been seen yet, since the HUD may hide it from the start.
    void ListenToCameras();
    void OnWorldMapCameraMoved(const WorldMapCameraMoveEvent& event);
    void OnPlayerPositionChanged(const PlayerWorldPositionChangedEvent& event);
    void OnMainSceneCameraMoved(const MainSceneCameraMoveEvent& event);
    void OnMainSceneEntryReady(const MainSceneReadyEvent& event);
    void PointAtHeadquarters(const MainSceneCameraController& camera);
    void PointAtCapital(const WorldMapPosition& capital);
    /// Does nothing until a camera has moved.
    void OnCameraMoved(float homeX, float homeZ);
    void ShowAllChild();
    void HideAllChild();
    /// Itself and all its children but the text.
    void ShowObjects(bool show);

    Engine::Field<Engine::RectTransform> arrowImageTransform{this, "arrowImageTransform"};
    Engine::Field<Engine::Text> distanceText{this, "distanceText"};

    bool _selfState = true;  ///< home is far enough away
    bool _active = true;     ///< the HUD allows the button
    bool _isListening = false;
    std::optional<Engine::Vector3> _headquarterPos;
    std::optional<Engine::Vector3> _currentCameraForwardPos;  ///< where the view meets the ground
};
