#pragma once

#include <algorithm>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/input/Finger.h"
#include "engine/loop/Routine.h"
#include "engine/maths/Quaternion.h"
#include "engine/motion/Tween.h"
#include "engine/template/Event.h"
#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"

class KingdomInfoView;
class OnRecvKingdomListEvent;
namespace Engine {
class Camera;
class Canvas;
class SphereCollider;
}  // namespace Engine

/// Shows the kingdoms on planets, a page of them on each. One planet is looked at: near enough to choose a kingdom on
/// it, or from afar among its neighbours.
///
/// There is one place more than planets. Places run from the one where planets leave to the one where they come, and
/// the planet that waits at one of these two ends is the next to enter the row.
class KingdomSelectUIController : public BaseComponent {
public:
    enum class ViewType { Single = 0, OverView = 1 };
    using Info = std::shared_ptr<Wire::SeaArea>;
    using KingdomSelectEvent = Engine::CallbackList<const Info&>;

    Engine::FieldList<Engine::Transform> plantPos{this, "plantPos"};     ///< the places
    Engine::FieldList<Engine::Transform> cameraPos{this, "cameraPos"};   ///< near and far
    Engine::FieldList<Engine::Transform> plants{this, "plants"};         ///< each with a SphereCollider
    Engine::FieldList<Engine::SceneObject> hints{this, "hints"};         ///< one for each planet: it is looked at
    Engine::Field<Engine::Camera> currentCamera{this, "currentCamera"};  ///< its parent is what moves
    Engine::Field<int> currentCameraPos{this, "currentCameraPos"};       ///< where it begins
    Engine::Field<float> cameraMovingDuration{this, "cameraMovingDuration"};
    Engine::Field<int> lookingPlantIndex{this, "lookingPlantIndex"};  ///< the place that is looked at
    Engine::Field<float> swipeThreshold{this, "swipeThreshold"};      ///< in pixels
    Engine::Field<float> scaleThreshold{this, "scaleThreshold"};      ///< in pixels between two fingers
    Engine::Field<KingdomInfoView> infoTemplate{this, "template"};
    Engine::Field<Engine::Canvas> kingdowViewCanvas{this, "kingdowViewCanvas"};  ///< holds the labels
    Engine::Field<float> plantMovingDuration{this, "plantMovingDuration"};
    Engine::Field<Engine::SceneObject> pointTemplate{this, "pointTemplate"};
    // Where the kingdoms of a page lie, in degrees: rows of latitude around `angleOffset`, columns all around.
    Engine::Field<float> angleOffset{this, "angleOffset"};
    Engine::Field<float> angle{this, "angle"};
    Engine::Field<int> column{this, "column"};
    Engine::Field<int> row{this, "row"};                            ///< 2 at least
    Engine::Field<Engine::Vector3> axis{this, "axis"};              ///< about which planets turn
    Engine::Field<float> rotateMultipler{this, "rotateMultipler"};  ///< degrees for a pixel
    Engine::Field<float> visibleRange{this, "visibleRange"};        ///< 180 right before the camera; less is hidden
    Engine::Field<float> centerAngleOffset{this, "centerAngleOffset"};
    Engine::Field<float> smoothlyRotationDuration{this, "smoothlyRotationDuration"};
    Engine::Event<> onCameraMoveStart{this, "onCameraMoveStart"};
    Engine::Event<> onCameraMoveEnd{this, "onCameraMoveEnd"};
    Engine::Event<> onPageChangeStart{this, "onPageChangeStart"};
    Engine::Event<> onPageChangeEnd{this, "onPageChangeEnd"};
    KingdomSelectEvent onKingdomClick;  ///< only from nearby

    /// Begins near the player's kingdom. The list needs a `maxId` of 1 at least.
    void Show(int myKingdomId, const Wire::MSG_GS2CL_LOAD_KINGDOM_LIST_RESPONSE& info);
    void Hide();

    /// Turns the planet until the kingdom is in front. False, and nothing happens, for one on another page.
    bool GoToKingdomPosition(int targetKingdomId);
    // To the next page and the one before. Nothing happens while something moves.
    void MovePlantRight();
    void MovePlantLeft();
    // Nothing happens while something moves, nor from afar when all kingdoms lie on one planet.
    void MoveCameraToFocus();
    void MoveCameraToOverView();
    /// To the other one of the two.
    void MoveCamera();

    void OnKingdomClick(const Info& info);

    int MyKingdomId() const { return _myKingdomId; }
    int MyPageIndex() const { return _myPageIndex; }
    int MaxCountPerPage() const { return column * row; }
    int CurrentPageIndex() const { return _currentPageIndex; }
    ViewType CurrentViewType() const { return _viewType; }
    int MaxPageCount() const { return _maxPage; }
    // The first and the last kingdom of the page.
    int CurrentPageStart() const { return MaxCountPerPage() * _currentPageIndex + 1; }
    int CurrentPageEnd() const { return std::min(_maxKingdomCount, MaxCountPerPage() * (_currentPageIndex + 1)); }
    /// The camera, the row of planets or a planet by itself.
    bool IsMoving() const { return _moves > 0; }

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    using Action = Engine::Callback<void()>;

    void OnRecvKingdomList(const OnRecvKingdomListEvent& event);
    void TakeKingdoms(const std::vector<Info>& areas);
    void PlacePlanets();
    void LookAt(Engine::Transform& plant);
    void LayOutMarkers();
    void EndMoves();

    // Turns.
    /// Of the marker that a page shows first: the player's own kingdom, or its first one.
    int FirstMarkerOf(int page) const;
    void RotateTargetToCenter(Engine::Transform& plant, Engine::Vector3 targetDir, bool smoothly,
                              const Action& onUpdate, const Action& onComplente);
    void CurrentPlantRotateTargetToCenter(Engine::Vector3 targetPos, bool smoothly);

    // Pages.
    /// 1 for the next page, -1 for the one before.
    void MovePlants(int step);
    Engine::Routine WaitForPlants(int step);

    void MoveCameraTo(ViewType view);
    void OnCameraArrived();
    /// The markers and labels go to the planet that is looked at now, whose kingdoms are asked for.
    void TakeUpPage();

    // Labels.
    void CreateView();
    void RefreshView();
    void RefreshViewPosition();
    void ShowLabels();

    // Fingers.
    bool IsForPlanet(const Engine::Finger& finger) const;
    void OnFingerDown(const Engine::FingerPtr& finger);
    void OnFingerSet(const Engine::FingerPtr& finger);
    void OnFingerUp();
    void OnFingerSwipe(const Engine::FingerPtr& finger);
    void OnGesture(const Engine::FingerList& fingers);

    bool _canOverView = false;
    ViewType _viewType = ViewType::Single;
    int _currentCameraPos = 0;
    std::vector<Engine::Tween> _moveCompletions;  ///< of the planets that change their places
    std::vector<Engine::Transform*> _usingPlant;  ///< in the order of their places, from the second one on
    Engine::Transform* _unusedPlant = nullptr;    ///< waits at an end
    Engine::RoutineHandle _movePlantRoutine;
    Engine::SphereCollider* _currentCollider = nullptr;
    Engine::Transform* _currentPlantTransform = nullptr;
    Engine::Transform* _cameraTransform = nullptr;
    bool _isControllingPlant = false;  ///< a finger turns it
    Engine::Transform* _viewPosRoot = nullptr;
    std::vector<Engine::SceneObject*> _positionList;     ///< the markers, in the order of the kingdoms
    std::vector<Engine::Vector3> _positionDirCacheList;  ///< their directions on a planet that is not turned
    std::vector<KingdomInfoView*> _allInfoViews;         ///< a label for each marker
    int _maxKingdomCount = 0, _maxPage = 0, _currentPageIndex = 0, _myPageIndex = 0, _myKingdomId = 0;
    std::unordered_map<int, Info> _kingdomIdToInfo;
    Engine::Tween _spin;
    int _moves = 0;  ///< under way
};
