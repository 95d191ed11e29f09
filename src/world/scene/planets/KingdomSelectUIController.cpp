/*
 * Lets the player browse kingdoms on a row of planets, a page to each planet, and pick one. Show
 * resets the state and places planets, markers and labels; then the fingers take over: a drag
 * spins the planet in the near view, a swipe changes the page in the far view, and a pinch
 * switches between the two. One set of markers moves to whichever planet is looked at, and the
 * labels follow the markers. Turns, slides and camera flights share the count _moves, and while
 * IsMoving holds, new drags, swipes and pinches are ignored.
 */
#include "world/scene/planets/KingdomSelectUIController.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/input/Fingers.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Camera.h"
#include "engine/view/Collider.h"
#include "events/catalogue/WorldMapEvents.h"
#include "protocol/messages/Session.h"
#include "world/scene/planets/KingdomInfoView.h"
#include "world/sync/WorldMapSystem.h"

using Engine::Quaternion;
using Engine::Vector3;

ENGINE_COMPONENT(KingdomSelectUIController);

namespace {

float DegreesBetween(const Vector3& a, const Vector3& b) {
    // The clamp matters because rounding can push the product of two unit vectors just past 1,
    // where acos gives NaN. Perpendicular vectors have product 0, which gives 90.
    return std::acos(std::clamp(Dot(Normalized(a), Normalized(b)), -1.0f, 1.0f)) / Engine::RadiansPerDegree;
}

/// The direction as seen along the axis.
Vector3 Flattened(const Vector3& direction, const Vector3& axis) {
    // Needs an axis of length 1. Only the heading around it is left: (1, 2, 0) about (0, 1, 0)
    // becomes (1, 0, 0).
    return Normalized(direction - axis * Dot(direction, axis));
}

}  // namespace

void KingdomSelectUIController::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener(&KingdomSelectUIController::OnRecvKingdomList);
    auto& fingers = Engine::Service<Engine::Fingers>();
    fingers.onHeld.Add(this, &KingdomSelectUIController::OnFingerSet);
    fingers.onSwipe.Add(this, &KingdomSelectUIController::OnFingerSwipe);
    fingers.onGesture.Add(this, &KingdomSelectUIController::OnGesture);
    fingers.onDown.Add(this, &KingdomSelectUIController::OnFingerDown);
    fingers.onUp.Add(this, &KingdomSelectUIController::OnFingerUp);
}

void KingdomSelectUIController::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
    auto& fingers = Engine::Service<Engine::Fingers>();
    for (auto* const notice : {&fingers.onHeld, &fingers.onSwipe, &fingers.onDown, &fingers.onUp})
        notice->RemoveOwnedBy(this);
    fingers.onGesture.RemoveOwnedBy(this);
    EndMoves();
}

void KingdomSelectUIController::Show(int myKingdomId, const Wire::MSG_GS2CL_LOAD_KINGDOM_LIST_RESPONSE& info) {
    HOTFIX(Show, myKingdomId, info);
    GetObject().SetActive(true);
    infoTemplate->GetObject().SetActive(false);
    // An earlier move may still run, and its tweens would pull planets and camera away from the
    // places set below.
    EndMoves();

    const int perPage = MaxCountPerPage();
    _maxKingdomCount = info.maxId;
    // Rounds up: 45 kingdoms at 20 a page need (45 + 19) / 20 = 3 pages. One page remains even
    // without kingdoms, because the page arithmetic divides by this count.
    _maxPage = std::max((_maxKingdomCount + perPage - 1) / perPage, 1);
    _myKingdomId = myKingdomId;
    _currentPageIndex = _myPageIndex = (myKingdomId - 1) / perPage;
    _kingdomIdToInfo.clear();
    TakeKingdoms(info.areas);

    _viewType = ViewType::Single;
    _canOverView = perPage < _maxKingdomCount;
    _currentCameraPos = currentCameraPos;
    kingdowViewCanvas->SetEnabled(true);
    const Engine::Transform& pose = *cameraPos[std::size_t(_currentCameraPos)];
    _cameraTransform = currentCamera->GetTransform().Parent();
    _cameraTransform->SetPosition(pose.Position());
    _cameraTransform->SetRotation(pose.Rotation());

    PlacePlanets();
    CreateView();
    ShowLabels();
}

void KingdomSelectUIController::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}

void KingdomSelectUIController::EndMoves() {
    HOTFIX(EndMoves);
    _movePlantRoutine.Stop();
    _moveCompletions.clear();
    for (std::size_t i = 0; i < plants.Size(); ++i) StopTweens(*plants[i]);
    if (_cameraTransform) StopTweens(*_cameraTransform);
    // The stopped routine can no longer lower the count itself, and a count left above zero would
    // block further moves.
    _moves = 0;
    _isControllingPlant = false;
}

// Kingdoms.

void KingdomSelectUIController::OnRecvKingdomList(const OnRecvKingdomListEvent& event) {
    HOTFIX(OnRecvKingdomList, event);
    TakeKingdoms(event.Info->areas);
    // The markers of kingdoms that were not known are hidden, too.
    if (_viewType == ViewType::Single && !_allInfoViews.empty()) ShowLabels();
}

void KingdomSelectUIController::TakeKingdoms(const std::vector<Info>& areas) {
    for (const Info& area : areas)
        if (area) _kingdomIdToInfo[area->kingdomId] = area;
}

void KingdomSelectUIController::OnKingdomClick(const Info& info) {
    HOTFIX(OnKingdomClick, info);
    if (_viewType == ViewType::Single) onKingdomClick.Raise(info);
}

// Planets and markers.

void KingdomSelectUIController::PlacePlanets() {
    HOTFIX(PlacePlanets);
    const std::size_t looked = std::size_t(lookingPlantIndex.Get());
    _usingPlant.clear();
    for (std::size_t i = 0; i < plants.Size(); ++i) {
        Engine::Transform& plant = *plants[i];
        plant.SetPosition(plantPos[i]->Position());
        plant.SetRotation({});
        // The first planet is the spare, waiting outside the row at place 0; the others stand at
        // places 1 and up, and _usingPlant keeps that order.
        if (i == 0)
            _unusedPlant = &plant;
        else
            _usingPlant.push_back(&plant);
    }
    // LayOutMarkers needs the planet and collider that LookAt sets, and the loop below needs the
    // directions LayOutMarkers stores. Those are taken from an unturned planet, so the rotations
    // are reset first.
    LookAt(*plants[looked]);
    LayOutMarkers();
    for (std::size_t i = 0; i < plants.Size(); ++i) {
        const int marker = i == looked ? FirstMarkerOf(_myPageIndex) : 0;
        RotateTargetToCenter(*plants[i], _positionDirCacheList[std::size_t(marker)], false, {}, {});
    }
}

void KingdomSelectUIController::LookAt(Engine::Transform& plant) {
    HOTFIX(LookAt, plant);
    _currentPlantTransform = &plant;
    _currentCollider = plant.GetObject().Get<Engine::SphereCollider>();
    for (std::size_t i = 0; i < plants.Size() && i < hints.Size(); ++i) hints[i]->SetActive(plants[i] == &plant);
}

void KingdomSelectUIController::LayOutMarkers() {
    HOTFIX(LayOutMarkers);
    if (!_viewPosRoot) _viewPosRoot = &Engine::SceneObject::Create("viewPosRoot", &GetObject()).GetTransform();
    _viewPosRoot->GetObject().SetActive(true);
    _viewPosRoot->SetParent(_currentPlantTransform, Engine::Keep::LocalPlacement);
    _viewPosRoot->SetLocalPosition({});
    _viewPosRoot->SetRotation({});

    const Vector3 centre = _viewPosRoot->Position();
    // The rows are centred on angleOffset: with angle 60, offset 10 and 3 rows the latitudes are
    // 40, 10 and -20. The lower bound of 1 avoids a division by zero for a single row, which then
    // sits at the top.
    const float top = angleOffset + angle / 2, step = angle / float(std::max(row - 1, 1));
    for (int i = 0; i < column; ++i)
        for (int j = 0; j < row; ++j) {
            const auto index = std::size_t(i * row + j);
            const float longitude = 360 / float(column) * float(i) * Engine::RadiansPerDegree;
            const float latitude = (top - step * float(j)) * Engine::RadiansPerDegree;
            const Vector3 direction(std::cos(latitude) * std::cos(longitude), std::sin(latitude),
                                    -std::cos(latitude) * std::sin(longitude));
            // Markers are cloned on the first call and reused later, when RefreshViewPosition may
            // have switched some of them off.
            if (index == _positionList.size()) {
                Engine::SceneObject& marker = pointTemplate->Clone(&_viewPosRoot->GetObject());
                marker.SetName(Core::Format("pos{0}", index));
                marker.GetTransform().SetRotation({});
                _positionList.push_back(&marker);
            }
            _positionList[index]->SetActive(true);
            _positionList[index]->GetTransform().SetPosition(centre + direction * _currentCollider->radius.Get());
        }
    // The grid is tilted only now, because the positions above assume an upright pole. The
    // directions stored next include the tilt.
    _viewPosRoot->SetRotation(Quaternion::FromTo(Vector3::Up(), axis));
    _positionDirCacheList.clear();
    for (const auto* const marker : _positionList)
        _positionDirCacheList.push_back(marker->GetTransform().Position() - centre);
}

// Turns.

int KingdomSelectUIController::FirstMarkerOf(int page) const {
    // On the player's own page this is his kingdom: id 25 at 20 a page gives 24 % 20 = 4.
    return page == _myPageIndex ? std::max(_myKingdomId - 1, 0) % MaxCountPerPage() : 0;
}

// Turns the planet about the axis until the target direction faces the camera, shifted by
// centerAngleOffset. Height is ignored, so markers of one column need the same turn. The direction
// must be the one that holds at the planet's present rotation. onComplente is called at once if
// the turn is under a degree or not smooth, otherwise when the tween ends.
void KingdomSelectUIController::RotateTargetToCenter(Engine::Transform& plant, Vector3 targetDir, bool smoothly,
                                                     const Action& onUpdate, const Action& onComplente) {
    HOTFIX(RotateTargetToCenter, plant, targetDir, smoothly, onUpdate, onComplente);
    const Vector3 pole = Normalized(axis.Get());
    // Measured from the near camera pose to the place that is looked at, not to where this planet
    // stands, so a planet turned at the edge is right once it slides in.
    const Vector3 toCamera = cameraPos[0]->Position() - plantPos[std::size_t(lookingPlantIndex.Get())]->Position();
    const Vector3 from = Flattened(targetDir, pole);
    const Vector3 to = Quaternion::AngleAxis(centerAngleOffset, pole) * Flattened(toCamera, pole);
    const float degrees = DegreesBetween(from, to);
    if (degrees < 1) return onComplente();
    // Opposite directions leave the axis of FromTo open, and the planet could tip over; half a
    // turn about the pole prevents that and is at most a degree off.
    const Quaternion turn = degrees > 179 ? Quaternion::AngleAxis(180, pole) : Quaternion::FromTo(from, to);
    const Quaternion target = Normalized(plant.Rotation() * turn);
    if (!smoothly) {
        plant.SetRotation(target);
        return onComplente();
    }
    ++_moves;
    const auto onEnd = [this, onComplente] {
        onComplente();
        --_moves;
    };
    _spin = RotateTo(plant, target, smoothlyRotationDuration).OnStep(onUpdate).OnEnd(this, onEnd);
}

void KingdomSelectUIController::CurrentPlantRotateTargetToCenter(Vector3 targetPos, bool smoothly) {
    HOTFIX(CurrentPlantRotateTargetToCenter, targetPos, smoothly);
    // Markers hang on the planet but labels on the canvas, so the labels must be placed anew at
    // each step of the turn.
    const Action refresh(this, &KingdomSelectUIController::RefreshViewPosition);
    RotateTargetToCenter(*_currentPlantTransform, targetPos - _currentPlantTransform->Position(), smoothly, refresh,
                         refresh);
}

bool KingdomSelectUIController::GoToKingdomPosition(int targetKingdomId) {
    HOTFIX(GoToKingdomPosition, targetKingdomId);
    const int perPage = MaxCountPerPage();
    // Ids below 1 need their own check: the division rounds toward zero, so id 0 would pass as
    // page 0 and give marker -1.
    if (targetKingdomId < 1 || (targetKingdomId - 1) / perPage != _currentPageIndex) return false;
    // The last turn is finished first because the marker's position, read below, depends on the
    // planet's rotation.
    _spin.Complete();
    const auto marker = std::size_t((targetKingdomId - 1) % perPage);
    CurrentPlantRotateTargetToCenter(_positionList[marker]->GetTransform().Position(), true);
    return true;
}

// Pages.

void KingdomSelectUIController::MovePlantRight() {
    HOTFIX(MovePlantRight);
    MovePlants(1);
}

void KingdomSelectUIController::MovePlantLeft() {
    HOTFIX(MovePlantLeft);
    MovePlants(-1);
}

// Slides the row by one place. Places 0 and last lie outside it: the spare planet enters from one
// of them, and the planet that leaves into the other becomes the spare in WaitForPlants. Calls
// during another move are dropped.
void KingdomSelectUIController::MovePlants(int step) {
    HOTFIX(MovePlants, step);
    if (IsMoving() || _movePlantRoutine.IsRunning()) return;
    const bool isNext = step > 0;
    const std::size_t last = plants.Size();  // of the places
    const auto slide = [this](Engine::Transform& plant, std::size_t place) {
        _moveCompletions.push_back(MoveTo(plant, plantPos[place]->Position(), plantMovingDuration));
    };

    // The one that enters shows a page as far away as its place.
    const int entering = (_currentPageIndex + (isNext ? 3 : _maxPage * 2 - 2)) % _maxPage;
    // The stored directions hold for an unturned planet, so the rotation is cleared before the
    // turn to the marker.
    _unusedPlant->SetRotation({});
    _unusedPlant->SetPosition(plantPos[isNext ? last : 0]->Position());
    RotateTargetToCenter(*_unusedPlant, _positionDirCacheList[std::size_t(FirstMarkerOf(entering))], false, {}, {});
    slide(*_unusedPlant, isNext ? last - 1 : 1);
    for (std::size_t i = 0; i < _usingPlant.size(); ++i) {
        // Planet i stands at place i + 1, so it goes to i for the next page and to i + 2 for the
        // previous one.
        const std::size_t place = isNext ? i : i + 2;
        slide(*_usingPlant[i], place);
        // The new planet is current from here on, but the markers stay on the old one until
        // TakeUpPage.
        if (place == std::size_t(lookingPlantIndex.Get())) LookAt(*_usingPlant[i]);
    }

    // Adding _maxPage keeps the sum from going negative: one step back from page 0 of 3 gives (0 -
    // 1 + 3) % 3 = 2.
    _currentPageIndex = (_currentPageIndex + step + _maxPage) % _maxPage;
    if (_viewType == ViewType::Single) kingdowViewCanvas->SetEnabled(false);
    ++_moves;
    onPageChangeStart.Raise();
    _movePlantRoutine = StartTask(WaitForPlants(step));
}

Engine::Routine KingdomSelectUIController::WaitForPlants(int step) {
    HOTFIX_ROUTINE(WaitForPlants, step);
    // The list is taken out before the first wait, so clearing or refilling the member cannot
    // disturb this loop.
    for (const Engine::Tween& move : std::exchange(_moveCompletions, {})) co_await move;
    if (step > 0) {
        _usingPlant.push_back(_unusedPlant);
        _unusedPlant = _usingPlant.front();
        _usingPlant.erase(_usingPlant.begin());
    } else {
        _usingPlant.insert(_usingPlant.begin(), _unusedPlant);
        _unusedPlant = _usingPlant.back();
        _usingPlant.pop_back();
    }
    // The move is closed before onPageChangeEnd is raised, so a listener may ask for the next page
    // at once.
    --_moves;
    _movePlantRoutine = {};
    if (_viewType == ViewType::Single) {
        TakeUpPage();
        kingdowViewCanvas->SetEnabled(true);
        ShowLabels();
    }
    onPageChangeEnd.Raise();
}

void KingdomSelectUIController::TakeUpPage() {
    HOTFIX(TakeUpPage);
    // With the same local placement on the new planet, the markers take over its rotation.
    _viewPosRoot->SetParent(_currentPlantTransform, Engine::Keep::LocalPlacement);
    if (auto* const map = GetSubsystem<WorldMapSystem>())
        map->RequestKingdomList(CurrentPageStart(), MaxCountPerPage(), false);
}

// The camera.

void KingdomSelectUIController::MoveCamera() {
    HOTFIX(MoveCamera);
    _currentCameraPos != 0 ? MoveCameraToFocus() : MoveCameraToOverView();
}

void KingdomSelectUIController::MoveCameraToFocus() {
    HOTFIX(MoveCameraToFocus);
    if (IsMoving() || _viewType != ViewType::OverView) return;
    TakeUpPage();
    MoveCameraTo(ViewType::Single);
}

void KingdomSelectUIController::MoveCameraToOverView() {
    HOTFIX(MoveCameraToOverView);
    if (IsMoving() || !_canOverView || _viewType == ViewType::OverView) return;
    const auto marker = std::size_t(FirstMarkerOf(_currentPageIndex));
    // This turn and the camera flight overlap, which a count of moves can track and a flag could
    // not.
    CurrentPlantRotateTargetToCenter(_positionList[marker]->GetTransform().Position(), true);
    kingdowViewCanvas->SetEnabled(false);
    MoveCameraTo(ViewType::OverView);
}

void KingdomSelectUIController::MoveCameraTo(ViewType view) {
    HOTFIX(MoveCameraTo, view);
    _viewType = view;
    _currentCameraPos = int(view);
    const Engine::Transform& pose = *cameraPos[std::size_t(_currentCameraPos)];
    ++_moves;
    MoveTo(*_cameraTransform, pose.Position(), cameraMovingDuration);
    // Position and rotation take the same time and count as one move, so only the rotation reports
    // the end.
    RotateTo(*_cameraTransform, pose.Rotation(), cameraMovingDuration)
        .OnEnd(this, &KingdomSelectUIController::OnCameraArrived);
    onCameraMoveStart.Raise();
}

void KingdomSelectUIController::OnCameraArrived() {
    HOTFIX(OnCameraArrived);
    _spin.Complete();  // so that whoever hears of the end may go on at once
    --_moves;
    if (_viewType == ViewType::Single) {
        kingdowViewCanvas->SetEnabled(true);
        ShowLabels();
    }
    onCameraMoveEnd.Raise();
}

// Labels.

void KingdomSelectUIController::CreateView() {
    HOTFIX(CreateView);
    while (_allInfoViews.size() < _positionList.size()) {
        const std::size_t index = _allInfoViews.size();
        auto& view = *infoTemplate->GetObject().Clone(&kingdowViewCanvas->GetObject()).Get<KingdomInfoView>();
        view.GetTransform().SetPosition(_positionList[index]->GetTransform().Position());
        view.GetTransform().SetRotation({});
        view.controller = this;
        // The controller is set first because SetNumber asks it for the player's kingdom. The
        // index is just a start value; RefreshView puts in the real number for a known kingdom and
        // hides the other labels.
        view.SetNumber(int(index));
        _allInfoViews.push_back(&view);
    }
}

void KingdomSelectUIController::ShowLabels() {
    HOTFIX(ShowLabels);
    RefreshView();
    RefreshViewPosition();
}

void KingdomSelectUIController::RefreshView() {
    HOTFIX(RefreshView);
    for (std::size_t i = 0; i < _allInfoViews.size(); ++i) {
        KingdomInfoView& view = *_allInfoViews[i];
        const auto known = _kingdomIdToInfo.find(CurrentPageStart() + int(i));
        if (known != _kingdomIdToInfo.end())
            view.SetKingdomInfo(known->second);
        else
            view.Clear();
        view.GetObject().SetActive(view.IsUsing() && _positionList[i]->IsActiveSelf());
    }
}

void KingdomSelectUIController::RefreshViewPosition() {
    HOTFIX(RefreshViewPosition);
    const Vector3 eye = _cameraTransform->Position(), centre = _currentPlantTransform->Position();
    for (std::size_t i = 0; i < _allInfoViews.size(); ++i) {
        KingdomInfoView& view = *_allInfoViews[i];
        const Vector3 place = _positionList[i]->GetTransform().Position();
        // The angle at the marker between the planet's centre and the camera is 180 for a marker
        // straight in front and falls to 0 at the back. With radius 1 and the camera 5 from the
        // centre, a marker at the side has about 79. A larger visibleRange thus hides more of the
        // rim.
        const bool isSeen = view.IsUsing() && DegreesBetween(centre - place, eye - place) >= visibleRange;
        _positionList[i]->SetActive(isSeen);
        view.GetObject().SetActive(isSeen);
        if (isSeen) view.GetTransform().SetPosition(place);
    }
}

// Fingers.

bool KingdomSelectUIController::IsForPlanet(const Engine::Finger& finger) const {
    HOTFIX(IsForPlanet, finger);
    return !finger.StartedOverInterface() && !IsMoving() && _viewType == ViewType::Single &&
           Engine::Service<Engine::Fingers>().All().size() == 1;
}

void KingdomSelectUIController::OnFingerDown(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerDown, finger);
    if (!IsForPlanet(*finger) || !_currentCollider) return;
    // The visible surface lies closer than the centre, so a ray of this length reaches it wherever
    // the finger is on the planet.
    const float longest = Distance(_cameraTransform->Position(), _currentPlantTransform->Position());
    _isControllingPlant =
        _currentCollider->RayCast(currentCamera->ScreenPointToRay(finger->Position()), longest).has_value();
}

void KingdomSelectUIController::OnFingerSet(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerSet, finger);
    if (!IsForPlanet(*finger) || !_currentPlantTransform) return;
    if (_isControllingPlant) {
        // The sum -x + y makes one angle of both directions: a movement of (10, 4) gives -6, which
        // rotateMultipler scales to degrees.
        const float way = Dot(finger->Movement(), {-1, 1});
        const Quaternion turn = Quaternion::AngleAxis(way * rotateMultipler, Normalized(axis.Get()));
        _currentPlantTransform->SetRotation(Normalized(_currentPlantTransform->Rotation() * turn));
    }
    RefreshViewPosition();
}

void KingdomSelectUIController::OnFingerUp() {
    HOTFIX(OnFingerUp);
    _isControllingPlant = false;
}

void KingdomSelectUIController::OnFingerSwipe(const Engine::FingerPtr& finger) {
    HOTFIX(OnFingerSwipe, finger);
    if (finger->StartedOverInterface() || IsMoving() || _viewType == ViewType::Single ||
        Engine::Service<Engine::Fingers>().All().size() != 1)
        return;
    const float way = finger->SwipeMovement().x;
    if (way > swipeThreshold) MovePlantRight();
    if (way < -swipeThreshold) MovePlantLeft();
}

void KingdomSelectUIController::OnGesture(const Engine::FingerList& fingers) {
    HOTFIX(OnGesture, fingers);
    if (fingers.size() != 2) return;
    _isControllingPlant = false;
    if (IsMoving() || Engine::Service<Engine::Fingers>().IsInterfaceInUse()) return;
    const Engine::Finger &one = *fingers[0], &other = *fingers[1];
    // Compared with where the fingers began, so a slow pinch adds up: from 300 apart to 180 gives
    // -120, which opens the far view if scaleThreshold is below 120.
    const float spread =
        Distance(one.Position(), other.Position()) - Distance(one.StartPosition(), other.StartPosition());
    if (spread < -scaleThreshold) MoveCameraToOverView();
    if (spread > scaleThreshold) MoveCameraToFocus();
}
