#pragma once

#include "engine/template/Field.h"
#include "engine/ui/RectTransform.h"

/// Lets the player zoom out of an image with two fingers and drag it about, as long as it covers a frame. Data binds
/// the drag's operations to the image.
class ImageMoveAndDownsizing : public Engine::Component {
public:
    using Requires = Engine::Companions<Engine::RectTransform>;

    Engine::Field<Engine::RectTransform> ScaleLimit{this, "ScaleLimit"};  ///< the frame

    void OnBeginDrag();
    void OnDrag();
    void OnEndDrag();

    /// Measures the frame and answers the smallest zoom at which the image covers it.
    float SetScaleRate();
    /// Moves the image from where the last drag left it, as far as the frame allows.
    void UpdatePosition(Engine::Vector2 move);
    /// Where the pointer is, in pixels from the middle of the screen.
    Engine::Vector2 GetScreenPosition() const;

    void OnFrame() override;

private:
    Engine::RectTransform& Rect() const { return *GetTransform().AsRect(); }

    float _currentScaleRatio = 1;
    Engine::Vector2 _scaleLimit;       ///< the frame's size as a part of the image's
    Engine::Vector2 _currentPosition;  ///< where the last drag ended
    Engine::Vector2 _screenOffset;     ///< the pointer when the drag began
};
