/*
 * Moves a camera by mouse, keys and touch. Each frame looks around, moves by the held keys, counts
 * the time of a touch and plays out a glide, in that order. Touch events from a CollisionManager
 * on the same object drag the camera directly, and a quick release fills _DeltaMovement, which
 * Glide then uses up. Look eases in the same way: input adds to a remainder of which each frame
 * applies a part.
 */
#include "render/camera/FirstPersonCameraControler.h"

#include "core/log/Debug.h"
#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

using Engine::Vector2;
using Engine::Vector3;

ENGINE_COMPONENT(FirstPersonCameraControler);

namespace {

// Ties a key to its slot in _theMoveStates and to a direction in the camera's own axes.
struct MoveKey {
    Engine::Key key;
    FirstPersonCameraControler::MoveState state;
    Vector3 direction;
};
/// Of several that go down or up in one frame only the first counts.
constexpr MoveKey MoveKeys[] = {{Engine::Key::W, FirstPersonCameraControler::MoveState_Forward, Vector3::Forward()},
                                {Engine::Key::A, FirstPersonCameraControler::MoveState_Left, -Vector3::Right()},
                                {Engine::Key::S, FirstPersonCameraControler::MoveState_Back, -Vector3::Forward()},
                                {Engine::Key::D, FirstPersonCameraControler::MoveState_Right, Vector3::Right()}};

// A longer step of the glide is logged instead of applied.
constexpr float LongestGlideStep = 100;

}  // namespace

void FirstPersonCameraControler::OnStart() {
    HOTFIX(OnStart);
    if (_useBornInfo) {
        // The position is in the world, while the angles are relative to the parent.
        GetTransform().SetPosition(_BornPosition);
        GetTransform().SetLocalEulerAngles(_Rotation);
    }
    if (auto* const touches = Get<CollisionManager>()) {
        touches->pressEventHandler.Add(this, &FirstPersonCameraControler::ProcessTouchPress);
        touches->moveEventHandler.Add(this, &FirstPersonCameraControler::ProcessTouchMove);
        touches->releaseEventHandler.Add(this, &FirstPersonCameraControler::ProcessTouchRelease);
    }
}

void FirstPersonCameraControler::OnFrame() {
    HOTFIX(OnFrame);
    Look();
    MoveByKeys();
    // ProcessTouchRelease divides by this time to get a speed.
    if (_Pressed) _PressTime += GetRuntime().Time().delta;
    Glide();
}

void FirstPersonCameraControler::Look() {
    HOTFIX(Look);
    const auto& input = Engine::Service<Engine::Input>();
    if (input.WasPressed(Engine::PointerButton::Right)) {
        // Starting from the present position makes the first movement zero; otherwise the view
        // would jump by all that the mouse has moved since the last look.
        _oldMousePosition = input.MousePosition();
        _mouseRightButtonPress = true;
    }
    if (input.WasReleased(Engine::PointerButton::Right)) _mouseRightButtonPress = false;
    if (_mouseRightButtonPress) {
        const Vector2 movement = input.MousePosition() - std::exchange(_oldMousePosition, input.MousePosition());
        _accYawAngle += movement.x * _RotateSpeed;
        _accPitchAngle += movement.y * _RotateSpeed;
    }
    if (_accYawAngle == 0 && _accPitchAngle == 0) return;
    // With a delta of 0.02 and a scale of 5 the part is 0.1: of 30 degrees, 3 are applied now and
    // 27 remain. The cap at 1 keeps a long frame from turning too far.
    const float part = std::min(GetRuntime().Time().delta * _DestRotationScaleValue, 1.0f);
    const float yaw = part * _accYawAngle, pitch = part * _accPitchAngle;
    GetTransform().SetEulerAngles(GetTransform().EulerAngles() + Vector3(-pitch, yaw, 0));
    // What remains is still played out after the button is released.
    _accYawAngle -= yaw;
    _accPitchAngle -= pitch;
}

void FirstPersonCameraControler::MoveByKeys() {
    HOTFIX(MoveByKeys);
    const auto& input = Engine::Service<Engine::Input>();
    // Presses come first, so a key that alone goes down and up within one frame ends as released.
    for (const bool isHeld : {true, false}) {
        const auto* const changed = std::ranges::find_if(MoveKeys, [&](const MoveKey& move) {
            return isHeld ? input.WasPressed(move.key) : input.WasReleased(move.key);
        });
        if (changed != std::end(MoveKeys)) _theMoveStates[changed->state] = isHeld;
    }
    Vector3 way;
    // Directions add up: opposite keys cancel out, and W with D goes about 1.41 times as far as W
    // alone.
    for (const MoveKey& move : MoveKeys)
        if (_theMoveStates[move.state]) way += move.direction * _MoveSpeed;
    // The way is turned by the whole rotation of the camera, so W also descends when the view
    // points down; drags and glides stay level.
    if (way != Vector3()) GetTransform().SetPosition(GetTransform().Position() + GetTransform().DirectionToWorld(way));
}

void FirstPersonCameraControler::Glide() {
    HOTFIX(Glide);
    // Taking a part of the rest in each frame would never quite reach zero, so a small rest is
    // dropped. The limit is compared with the squared length.
    if (Dot(_DeltaMovement, _DeltaMovement) <= c_fMinDeltaSquareMagnitude) {
        _DeltaMovement = {};
        return;
    }
    const Vector2 step = _DeltaMovement * std::min(GetRuntime().Time().delta * c_fDeltaMoveScaleRatio, 1.0f);
    if (const Vector3 way = OverGround(step); Length(way) <= LongestGlideStep)
        GetTransform().SetPosition(GetTransform().Position() - way);
    else
        CommonUtility::Debug::LogFormat("Happen Huge Distance: {0}", Length(way));
    // This happens even when the step was too long to apply, so a huge rest shrinks until its
    // steps fit.
    _DeltaMovement -= step;
}

void FirstPersonCameraControler::GetMoveDirection(Vector3& FaceDirection, Vector3& RightDirection) const {
    HOTFIX(GetMoveDirection, FaceDirection, RightDirection);
    // Without its height the view direction is shorter, hence the normalizing: (0.6, -0.8, 0)
    // becomes (0.6, 0, 0) and then (1, 0, 0).
    FaceDirection = Normalized(GetTransform().Forward() * Vector3(1, 0, 1));
    RightDirection = Cross(Vector3::Up(), FaceDirection);
}

Vector3 FirstPersonCameraControler::OverGround(Vector2 way) const {
    HOTFIX(OverGround, way);
    Vector3 ahead, right;
    GetMoveDirection(ahead, right);
    // Vertical movement on the screen goes along the flattened view, horizontal movement across
    // it.
    return ahead * way.y + right * way.x;
}

void FirstPersonCameraControler::Drag(const TouchInformation& touch) {
    HOTFIX(Drag, touch);
    GetTransform().SetPosition(GetTransform().Position() - OverGround(touch._TouchDelta * _Speed));
}

void FirstPersonCameraControler::ProcessTouchPress(const TouchInformation& touch, bool isOverInterface,
                                                   Engine::SceneObject* touched) {
    HOTFIX(ProcessTouchPress, touch, isOverInterface, touched);
    // _Pressed is not set here, so a touch that begins on the interface does not by itself drag or
    // start a glide.
    if (isOverInterface) return;
    Drag(touch);
    _TouchPressPosition = touch._TouchPosition;
    _PressTime = 0;
    // A new touch ends a glide that is still under way.
    _DeltaMovement = {};
    _Pressed = true;
}

void FirstPersonCameraControler::ProcessTouchMove(const TouchInformation& touch, bool isOverInterface,
                                                  Engine::SceneObject* touched) {
    HOTFIX(ProcessTouchMove, touch, isOverInterface, touched);
    if (_Pressed) Drag(touch);
}

void FirstPersonCameraControler::ProcessTouchRelease(const TouchInformation& touch, bool isOverInterface,
                                                     Engine::SceneObject* touched) {
    HOTFIX(ProcessTouchRelease, touch, isOverInterface, touched);
    const Vector2 way = _TouchPressPosition - touch._TouchPosition;
    // The time must be above zero, as it is the divisor; it stays zero if no frame passed since
    // the press. A way of 200 in 0.25 seconds gives 800 per second before the two factors.
    // c_fMoveCheckRange is compared with the squared way, so a value of 100 would ask for a length
    // of 10.
    if (_Pressed && _PressTime > 0 && _PressTime < c_fMaxPressTime && Dot(way, way) >= c_fMoveCheckRange)
        _DeltaMovement += way / _PressTime * c_fReleaseMoveTime * _AccumulateMoveRatio;
    _Pressed = false;
    _PressTime = 0;
}
