#pragma once

namespace Engine {
class Transform;
}

/// A target of a lesson that is seen elsewhere than where it takes taps.
class IClipProvider {
public:
    /// Where the hole in the lesson's veil and its pointing hand belong.
    virtual Engine::Transform& GetTargetTransform() const = 0;

protected:
    ~IClipProvider() = default;
};
