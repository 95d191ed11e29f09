#pragma once

#include "engine/template/Field.h"
#include "engine/ui/PointerEvents.h"

/// A picture of the interface that two fingers enlarge and one drags about, as far as it has grown. Beyond a certain
/// size its image fades out.
class ScreenMove : public Engine::Component,
                   public Engine::BeginDragHandler,
                   public Engine::DragHandler,
                   public Engine::EndDragHandler {
public:
    Engine::Field<Engine::SceneObject> scaleTarget{this, "scaleTarget"};
    Engine::Field<float> minScaleFactor{this, "minScaleFactor", 1};  ///< at which it cannot be dragged
    Engine::Field<float> maxScaleFactor{this, "maxScaleFactor", 4};
    Engine::Field<float> bgFadeoutThreshold{this, "bgFadeoutThreshold", 2.5f};

    /// From where the last drag left it.
    void UpdatePosition(Engine::Vector2 movePosition);
    /// Of the pointer, from the middle of the screen.
    Engine::Vector2 GetScreenPosition() const;

    void OnFrame() override;
    void OnBeginDrag(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent& event) override;

private:
    float _scaleRatio = 1;
    Engine::Vector2 _currentPosition;
    Engine::Vector2 _screenOffset;  ///< where the drag began
};
