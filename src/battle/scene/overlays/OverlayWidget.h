#pragma once

#include "battle/scene/IPositionSync.h"
#include "events/component/BaseComponent.h"

/// Base of the widgets that stay over a unit. They are made below the sheet of the battle's overlay.
class OverlayWidget : public BaseComponent, public IPositionSync {
public:
    void SyncPosition(const Engine::Transform& targetTransform, const Engine::Transform& faceTransform,
                      int distanceFromTargetHeight) override;
    void MoveToFar() override;
    void MoveToOrigin() override;

protected:
    /// Puts it below the parent, into that one's layer.
    void JoinOverlay(Engine::Transform& placeParent);

private:
    float _toFarPosition = 0;
};
