#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/object/Data.h"

namespace Engine {

class Camera;

/// Where a finger was while it moved.
struct FingerSnapshot {
    float age;  ///< of the finger, in seconds
    Vector2 position;

    Vector3 WorldPosition(float depth, const Camera* camera = nullptr) const;
};

/// One finger on the screen, from going down to being lifted, or the mouse with its left button held. A record that is
/// kept stays as it was in the finger's last frame.
///
/// Positions are pixels from the lower left corner of the screen. Conversions to the world go through the main camera
/// unless they are given one; without any they give zero. Depths are distances in front of the camera.
class Finger final : public Data {
public:
    Finger(int index, int pointer, Vector2 position);

    /// 0 for the first finger on the screen, then the smallest number that is free.
    int Index() const { return _index; }
    /// Seconds since it went down, whatever the time scale.
    float Age() const { return _age; }
    bool IsDown() const { return _phase == Phase::Down; }
    /// Lifted in this frame.
    bool IsUp() const { return !IsDown(); }

    Vector2 StartPosition() const { return _start; }
    Vector2 LastPosition() const { return _lastPosition; }  ///< in the frame before
    Vector2 Position() const { return _position; }
    Vector2 Movement() const { return _position - _lastPosition; }  ///< in this frame
    Vector2 MovementSinceStart() const { return _position - _start; }
    /// The movement that a swipe is judged by: that of the last moments.
    Vector2 SwipeMovement() const { return _swipe; }

    /// Both as it was before the pointer events of the frame, which may take the widget away.
    bool StartedOverInterface() const { return _startedOverInterface; }
    bool IsOverInterface() const { return _overInterface; }

    /// The first is where it went down, then one for each frame in which it moved; old ones are dropped in the end.
    std::span<const FingerSnapshot> Snapshots() const { return _snapshots; }

    Ray GetRay(const Camera* camera = nullptr) const;
    Vector3 WorldMovement(float depth, const Camera* camera = nullptr) const;  ///< in this frame

private:
    friend class Fingers;
    enum class Phase { Down, Lifted, Cancelled };

    void Move(Vector2 position, float age);

    int _index, _pointer;
    Phase _phase = Phase::Down;
    float _age = 0;
    Vector2 _start, _lastPosition, _position, _swipe;
    float _farthest = 0;  ///< from the start
    bool _startedOverInterface = false, _overInterface = false;
    bool _isNew = true;
    bool _dropped = false;
    std::vector<FingerSnapshot> _snapshots;
};

using FingerPtr = std::shared_ptr<Finger>;
using FingerList = std::vector<FingerPtr>;

/// How far the fingers were spread in the frame before over how far they are now: above 1 while they move together,
/// below 1 while they move apart, 1 for fewer than two.
float PinchRatio(std::span<const FingerPtr> fingers);
/// By how many degrees the fingers turned about their centre in this frame; counter-clockwise counts up.
float Twist(std::span<const FingerPtr> fingers);

}  // namespace Engine
