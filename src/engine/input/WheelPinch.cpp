/*
 * Turn only notes how far apart the fingers should be, and AddFingers, once a frame, eases them
 * there and emits the pair. A pinch lasts until 0.4 seconds pass without a notch or another
 * pointer is down.
 */
#include "engine/input/WheelPinch.h"

namespace Engine {

namespace {

constexpr int RightPinchFinger = -4, LeftPinchFinger = -5;
constexpr float FirstReach = 80, LeastReach = 2, MostReach = 4000;
constexpr float SpreadOfNotch = 1.2f;
/// Cameras pay no heed to fingers that are younger than a tenth of a second.
constexpr float PinchRestSeconds = 0.11f;
constexpr float PinchEaseSeconds = 0.05f, PinchIdleSeconds = 0.4f;

}  // namespace

void WheelPinch::Turn(Vector2 mouse, float notches) {
    if (!_isDown) {
        _isDown = _isNew = true;
        _center = mouse;
        _age = 0;
        _reach = _wanted = FirstReach;
    }
    _idle = 0;
    // Notches multiply, so equal turns back and forth cancel out unless a bound cuts in: two
    // notches from 80 give 80 * 1.44 = 115.2.
    _wanted = std::clamp(_wanted * std::pow(SpreadOfNotch, notches), LeastReach, MostReach);
}

void WheelPinch::AddFingers(std::vector<PointerState>& pointers, float seconds) {
    using Phase = PointerState::Phase;
    if (!_isDown) return;
    const bool isNew = std::exchange(_isNew, false);
    const bool isDisturbed =
        std::ranges::any_of(pointers, [](const PointerState& pointer) { return pointer.phase != Phase::Hovering; });
    // The frame that ends the pinch still adds both fingers, as Cancelled; the next call returns
    // early.
    _isDown = !isDisturbed && _idle < PinchIdleSeconds;
    if (!isNew) {
        _age += seconds;
        _idle += seconds;
    }
    if (_age > PinchRestSeconds) _reach = Mix(_wanted, _reach, std::exp(-seconds / PinchEaseSeconds));
    const Phase phase = !_isDown ? Phase::Cancelled : isNew ? Phase::Pressed : Phase::Held;
    pointers.push_back({RightPinchFinger, _center + Vector2{_reach, 0}, phase});
    pointers.push_back({LeftPinchFinger, _center - Vector2{_reach, 0}, phase});
}

}  // namespace Engine
