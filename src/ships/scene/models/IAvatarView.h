#pragma once

namespace Engine {
class Transform;
}

/// A unit's view that lends a copy of its model to cutscenes, so that the unit itself stays where it is.
class IAvatarView {
public:
    virtual ~IAvatarView() = default;

    virtual void RedirectToOtherTransform(Engine::Transform* newTarget) = 0;
    virtual void ResetToOrigin() = 0;
};
