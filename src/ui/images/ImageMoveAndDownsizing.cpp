/*
 * Zooms an image by pinching and moves it by dragging, without uncovering the frame. OnFrame
 * handles the pinch, the three drag operations the movement, and both place the image through
 * UpdatePosition, which clamps it. `_currentPosition` changes only when a drag ends, so each
 * OnDrag measures the whole way from the drag's start.
 */
#include "ui/images/ImageMoveAndDownsizing.h"

#include "engine/device/Device.h"
#include "engine/input/Fingers.h"
#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

using Engine::Vector2;

ENGINE_COMPONENT(ImageMoveAndDownsizing);

void ImageMoveAndDownsizing::OnFrame() {
    HOTFIX(OnFrame);
    const Engine::FingerList& fingers = Engine::Service<Engine::Fingers>().All();
    if (fingers.size() != 2) return;
    // The image grows while the fingers move apart.
    const float zoom = _currentScaleRatio / Engine::PinchRatio(fingers);
    // The lower limit is applied last, so covering the frame wins over the largest zoom of 1.
    // SetScaleRate also refreshes the limits that UpdatePosition reads.
    _currentScaleRatio = std::max(SetScaleRate(), std::min(zoom, 1.0f));
    GetTransform().SetLocalScale({_currentScaleRatio, _currentScaleRatio, 1});
    // A smaller image has less room to move, so its place is clamped again.
    UpdatePosition({});
}

float ImageMoveAndDownsizing::SetScaleRate() {
    HOTFIX(SetScaleRate);
    _scaleLimit = {ScaleLimit->Width() / Rect().Width(), ScaleLimit->Height() / Rect().Height()};
    // The larger part covers both directions: a frame of 500 by 400 over an image of 1000 by 1000
    // gives 0.5 and 0.4, so 0.5.
    return std::max(_scaleLimit.x, _scaleLimit.y);
}

void ImageMoveAndDownsizing::UpdatePosition(Vector2 move) {
    HOTFIX(UpdatePosition, move);
    const auto within = [this](float position, float limit, float size) {
        // Half of what sticks out of the frame: zoom 0.8, limit 0.5 and size 1000 allow 150 either
        // way. Clamping needs a bound that is not negative.
        const float most = std::max((_currentScaleRatio - limit) * size * 0.5f, 0.0f);
        return std::clamp(position, -most, most);
    };
    const Vector2 position = _currentPosition + move;
    GetTransform().SetLocalPosition(
        {within(position.x, _scaleLimit.x, Rect().Width()), within(position.y, _scaleLimit.y, Rect().Height()), 0});
}

Vector2 ImageMoveAndDownsizing::GetScreenPosition() const {
    HOTFIX(GetScreenPosition);
    const Engine::Screen& screen = Engine::Service<Engine::Device>().screen;
    return Engine::Service<Engine::Input>().MousePosition() - Vector2(float(screen.width), float(screen.height)) * 0.5f;
}

void ImageMoveAndDownsizing::OnBeginDrag() {
    HOTFIX(OnBeginDrag);
    SetScaleRate();
    _screenOffset = GetScreenPosition();
}

void ImageMoveAndDownsizing::OnDrag() {
    HOTFIX(OnDrag);
    UpdatePosition(GetScreenPosition() - _screenOffset);
}

void ImageMoveAndDownsizing::OnEndDrag() {
    HOTFIX(OnEndDrag);
    const Engine::Vector3& position = GetTransform().LocalPosition();
    // Takes the clamped place, so a pull beyond the edge does not carry over into the next drag.
    _currentPosition = {position.x, position.y};
}
