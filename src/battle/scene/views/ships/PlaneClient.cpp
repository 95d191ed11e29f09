/*
 * Flies one plane of a carrier through a sortie: up from the deck, in an arc to above its target,
 * back in another arc, and down again. Orders are queued as they come and read in OnUpdate, which
 * hands the time of the battle to Fly; Fly moves the plane along the current leg and begins the
 * next one when its time has come. The legs share _fromPosition, _toPosition and _slerpCenter, so
 * each leg sets the ones it uses as it begins. The model is a clone that can hang under another
 * transform for a while.
 */
#include "battle/scene/views/ships/PlaneClient.h"

#include <algorithm>
#include <cmath>

#include "battle/module/IBattleModule.h"
#include "battle/scene/views/ships/AirCraftClient.h"
#include "battle/units/kinds/AirCraftCarrier.h"
#include "core/config/ConstantDefine.h"
#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "render/effects/EffectPlayer.h"
#include "render/grid/SlotProcessor.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "services/time/TimeManager.h"
#include "ships/scene/models/ShipView.h"

ENGINE_COMPONENT(PlaneClient);

using Engine::Vector3;
using GameLogic::Airplane;

namespace {

constexpr Vector3 OutOfSight{0, -1000, 0};

/// A leg without a length is over.
float PartOf(float elapsed, float duration) {
    // The clamp keeps a late frame from overshooting: 3 seconds into a leg of 2 gives 1, not 1.5.
    // A duration of 0 gives 1 too, without dividing by it.
    return duration > 0 ? std::clamp(elapsed / duration, 0.0f, 1.0f) : 1;
}

/// From one way to another: turns and grows evenly.
Vector3 Swing(const Vector3& from, const Vector3& to, float t) {
    const float fromLength = Length(from), toLength = Length(to);
    // Rounding can push the dot product a little past 1, where acos has no answer, hence the
    // clamp.
    const float angle = std::acos(std::clamp(Dot(Normalized(from), Normalized(to)), -1.0f, 1.0f));
    // For ways that are nearly the same or opposite the sine is close to 0 and cannot be divided
    // by, so they are mixed in a straight line.
    if (std::sin(angle) < 0.001f) return Engine::Mix(from, to, t);
    const Vector3 direction = Normalized(from) * std::sin((1 - t) * angle) + Normalized(to) * std::sin(t * angle);
    // Halfway between ways of length 1 and 3 at a right angle, this gives the diagonal with length
    // 2.
    return direction * (Engine::Mix(fromLength, toLength, t) / std::sin(angle));
}

}  // namespace

Airplane* PlaneClient::Plane() const {
    HOTFIX(Plane);
    return Unit() ? GameLogic::As<Airplane>(Unit()) : nullptr;
}

void PlaneClient::OnUnitCreate() {
    HOTFIX(OnUnitCreate);
    BaseVisibleUnit::OnUnitCreate();
    if (!Plane()) return;
    _waiting.Clear();
    SoundEngine(false);
    if (_cloneView) _cloneView->GetObject().Destroy();
    DisableTransformUpdate();
    GetTransform().SetPosition(OutOfSight);
    _nowCommand = PlaneCommand::None;
    if (auto* const time = Utility::Time::TimeManager::Instance())
        _timeGroup = time->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup);
    updateUse().RegisterUpdate(*this);
}

void PlaneClient::OnLogicEvent(GameLogic::LogicEventType evt, const GameLogic::LogicEventParameter& param) {
    HOTFIX(OnLogicEvent, evt, param);
    BaseVisibleUnit::OnLogicEvent(evt, param);
    // Only the event is kept; OnCommand reads the plane's command when the event is shown, and so
    // acts on the newest one.
    if (evt == GameLogic::LogicEventType::AiStateChanged) _waiting.Add(evt);
}

void PlaneClient::OnUnitDestroy(bool isDispose) {
    HOTFIX(OnUnitDestroy, isDispose);
    _waiting.RequestDestroy(isDispose);
}

void PlaneClient::DoRealUnitDestroy(bool isDispose) {
    HOTFIX(DoRealUnitDestroy, isDispose);
    // A parked plane goes without the effect, and so does one that is disposed of.
    if (!isDispose && _nowCommand != PlaneCommand::None && effectPlayer) effectPlayer->PlayEffectById("Destroy");
    RecycleSceneObject(0, 0);
}

void PlaneClient::RecycleSceneObject(int interval, float dt) {
    HOTFIX(RecycleSceneObject, interval, dt);
    _waiting.Clear();
    SoundEngine(false);
    BaseVisibleUnit::RecycleSceneObject(interval, dt);
}

/// A cutscene may have the model.
void PlaneClient::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    // After RedirectToOtherTransform the clone may no longer hang under this object, and would
    // outlive it.
    if (_cloneView) _cloneView->GetObject().Destroy();
    BaseVisibleUnit::OnDestroyFromBase();
}

// The sortie.

void PlaneClient::OnUpdate(float dt) {
    HOTFIX(OnUpdate, dt);
    // This stands before the check for a stopped battle, so a plane can be taken away even while
    // time stands still.
    if (const auto isDispose = _waiting.TakeDestruction()) return DoRealUnitDestroy(*isDispose);
    const float timeScale = _timeGroup ? _timeGroup->TimeScale() : 1;
    // While time stands still the plane hangs in place in silence, and its waiting orders stay
    // queued.
    if (timeScale == 0) return SoundEngine(false);
    _waiting.ShowAll([this](const auto&) { OnCommand(); });
    if (_nowCommand != PlaneCommand::None) Fly(dt * timeScale);
}

void PlaneClient::OnCommand() {
    HOTFIX(OnCommand);
    _nowCommand = Plane()->Command;
    _nowCommand == PlaneCommand::None ? Park() : TakeOff();
}

void PlaneClient::TakeOff() {
    HOTFIX(TakeOff);
    _elapseTime = 0;
    // Drawn once for each sortie; the later legs reuse this height, so that they join up above the
    // deck.
    _height = GetRuntime().Service<Engine::Random>().Between(1.0f, 1.5f);
    _fromPosition = ApronPoint();
    _toPosition = _fromPosition + Vector3{0, _height, 0};
    GetTransform().SetPosition(_fromPosition);
    TurnLikeCarrier();
    SetApronState(true);
}

void PlaneClient::Park() {
    HOTFIX(Park);
    GetTransform().SetPosition(OutOfSight);
    SoundEngine(false);
    SetApronState(false);
}

void PlaneClient::Fly(float dt) {
    HOTFIX(Fly, dt);
    // The battle stands still while a close-up plays, and leaps ahead before it. Once it is over, the view flies home.
    constexpr float SecondsApart = 0.5f;
    const Airplane& plane = *Plane();
    // Seconds of the sortie by the clock of the battle. With startLandingTime at 8, landTime at 1
    // and 5 seconds remaining this is 4, and the view's own clock is held between 3.5 and 4.5.
    const float flown = plane.startLandingTime + Airplane::landTime - plane.remainingTime;
    _elapseTime += dt;
    if (!plane.BattleModule()->IsFinished())
        _elapseTime = std::clamp(_elapseTime, flown - SecondsApart, flown + SecondsApart);
    switch (_nowCommand) {
        case PlaneCommand::TakingOff:
            MoveStraight(PartOf(_elapseTime, Airplane::takeOffTime));
            if (_elapseTime > Airplane::moveToTime) BeginApproach();
            break;
        case PlaneCommand::Approach:
            AimAtTarget();
            MoveInArc(PartOf(_elapseTime - Airplane::moveToTime, plane.initDuration), dt);
            if (_elapseTime >= plane.comeBackTime) BeginComeback();
            break;
        case PlaneCommand::Comeback:
            // The carrier may move meanwhile, so the end of the arc is set anew in each frame.
            _toPosition = ApronPoint() + Vector3{0, _height, 0};
            MoveInArc(PartOf(_elapseTime - plane.comeBackTime, plane.initDuration), dt);
            if (_elapseTime >= plane.startLandingTime) BeginLanding();
            break;
        case PlaneCommand::Landing: {
            const float progress = PartOf(_elapseTime - plane.startLandingTime, Airplane::landTime);
            MoveStraight(progress);
            // PartOf clamps to exactly 1 at the end, so the comparison holds; the plane has
            // reached the deck and vanishes.
            if (progress == 1) GetTransform().SetPosition(OutOfSight);
            break;
        }
        case PlaneCommand::None:
            break;
    }
    const bool isOnItsWay = _nowCommand == PlaneCommand::Approach || _nowCommand == PlaneCommand::Comeback;
    SoundEngine(isOnItsWay && !plane.ParkInCarrier);
}

void PlaneClient::BeginApproach() {
    HOTFIX(BeginApproach);
    _nowCommand = PlaneCommand::Approach;
    _fromPosition = ApronPoint() + Vector3{0, _height, 0};
    AimAtTarget();
    _slerpCenter = Engine::Mix(_fromPosition, _toPosition, 0.5f);
    // Shifting the centre sideways bends the way: from (0, 0, 0) to (0, 0, 10) the centre is
    // (-0.5, 0, 5), and halfway the plane is near (4.5, 0, 5). An unshifted centre would lie on
    // the line between, and Swing would go straight.
    _slerpCenter.x = _fromPosition.x - 0.5f;
    SetApronState(false);
}

void PlaneClient::BeginComeback() {
    HOTFIX(BeginComeback);
    _nowCommand = PlaneCommand::Comeback;
    _fromPosition = std::exchange(_toPosition, ApronPoint());
    _slerpCenter = Engine::Mix(_fromPosition, _toPosition, 0.5f);
    // The shift is opposite to that of the approach, so on the same line the plane comes home
    // along the other side, near (-4.5, 0, 5).
    _slerpCenter.x = _fromPosition.x + 0.5f;
}

void PlaneClient::BeginLanding() {
    HOTFIX(BeginLanding);
    _nowCommand = PlaneCommand::Landing;
    _toPosition = ApronPoint();
    _fromPosition = _toPosition + Vector3{0, _height, 0};
    TurnLikeCarrier();
    SetApronState(true);
}

/// Once the plane has fired, the battle forgets its target, and the view keeps the last place.
void PlaneClient::AimAtTarget() {
    HOTFIX(AimAtTarget);
    constexpr float MoreHeight = 1.2f;
    if (const auto* const target = Plane()->Target())
        _toPosition = Vector3(target->unitPosition()) + Vector3{0, _height * MoreHeight, 0};
}

void PlaneClient::MoveStraight(float progress) {
    HOTFIX(MoveStraight, progress);
    GetTransform().SetPosition(Engine::Mix(_fromPosition, _toPosition, progress));
}

void PlaneClient::MoveInArc(float progress, float lookAhead) {
    HOTFIX(MoveInArc, progress, lookAhead);
    const auto at = [this](float t) {
        return _slerpCenter + Swing(_fromPosition - _slerpCenter, _toPosition - _slerpCenter, t);
    };
    const Vector3 place = at(progress);
    GetTransform().SetPosition(place);
    // The look ahead is a share of the leg: at progress 0.5 with 0.02 the nose points to where the
    // plane will be at 0.52. Close to the end nothing lies ahead, and the plane keeps its last
    // turn.
    if (progress + lookAhead >= 1) return;
    const Vector3 way = at(progress + lookAhead) - place;
    if (way != Vector3()) GetTransform().SetRotation(Engine::Quaternion::LookRotation(way));
}

Vector3 PlaneClient::ApronPoint() const {
    HOTFIX(ApronPoint);
    const GameLogic::IUnit* const carrier = Plane()->Parent();
    return carrier ? Vector3(Plane()->GetRelatedPosition(*carrier)) : _fromPosition;
}

void PlaneClient::TurnLikeCarrier() {
    HOTFIX(TurnLikeCarrier);
    if (const GameLogic::IUnit* const carrier = Plane()->Parent())
        GetTransform().SetRotation(Engine::Quaternion(carrier->Transform().rotation()));
}

void PlaneClient::SetApronState(bool isOpen) const {
    HOTFIX(SetApronState, isOpen);
    const GameLogic::IUnit* const carrier = Plane()->Parent();
    if (auto* const view = carrier ? dynamic_cast<AirCraftClient*>(carrier->VisibleUnit()) : nullptr)
        view->SetApronState(isOpen);
}

void PlaneClient::SoundEngine(bool isOn) {
    HOTFIX(SoundEngine, isOn);
    if (!audioPlayer || isOn == (flySoundIdKey != -1)) return;
    if (isOn)
        flySoundIdKey = audioPlayer->PlayAudioByIndex(0);
    else
        audioPlayer->StopEffectSoundByKey(std::exchange(flySoundIdKey, -1));
}

// The model.

void PlaneClient::InitView(const Engine::SceneObject& source) {
    HOTFIX(InitView, source);
    if (_cloneView) _cloneView->GetObject().Destroy();
    _cloneView = Engine::Ref<Engine::Transform>::Lasting(&source.Clone(&placeRoot->GetObject()).GetTransform());
    ResetToOrigin();
    PaintForSide(_cloneView->GetObject());
    const auto* const slots = _cloneView->GetObject().GetInChildren<SlotProcessor>();
    // Looked up anew with each clone, as the former slot went with the former model; null makes
    // GetNextFireTransform answer the plane itself.
    _firePointTransform = slots ? slots->GetFirstSlotTransformByKey("attack") : nullptr;
}

void PlaneClient::CollectEffectPath(std::vector<std::string>& paths) const {
    HOTFIX(CollectEffectPath, paths);
    if (!effectPlayer) return;
    for (const auto& effect : effectPlayer->effectDatas) paths.push_back(effect->_path);
}

void PlaneClient::RedirectToOtherTransform(Engine::Transform* newTarget) {
    HOTFIX(RedirectToOtherTransform, newTarget);
    if (!newTarget || !_cloneView) return;
    _cloneView->SetParent(newTarget);
    ShipView::SetLayerRecursively(*_cloneView, newTarget->GetObject().layer);
    // Reset after the change of parent, since these values are relative to it.
    _cloneView->SetLocalPosition({});
    _cloneView->SetLocalRotation({});
    _cloneView->SetLocalScale(Vector3::One());
}

void PlaneClient::ResetToOrigin() {
    HOTFIX(ResetToOrigin);
    RedirectToOtherTransform(placeRoot);
}

Engine::Transform* PlaneClient::GetNextFireTransform(const Vector3& target) {
    HOTFIX(GetNextFireTransform, target);
    return _firePointTransform ? _firePointTransform.Get() : &GetTransform();
}
