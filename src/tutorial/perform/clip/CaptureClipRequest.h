#pragma once

#include "core/memory/RefCountedObject.h"
#include "engine/object/Tracked.h"

class ICursorLocator;
namespace Engine {
class Transform;
}

/// What a lesson points at, and which tap it waits for.
class CaptureClipRequest : public Utility::MemoryManagement::RefCountedObject<CaptureClipRequest> {
public:
    using Pointer = Utility::MemoryManagement::Counted<CaptureClipRequest>;

    // The screen stays bright, unless it says clip. "One touch" takes a tap anywhere, the others one on the target.
    static Pointer ClipWithCursor(Engine::Transform& target);
    static Pointer TargetCursor(Engine::Transform& target);
    static Pointer OneTouchCursor(Engine::Transform& target);
    static Pointer OneTouchCursorNoInvoke(Engine::Transform& target);
    static Pointer OneTouchNoCursor();
    static Pointer TargetNoRingNoClip(Engine::Transform& target);

    /// What takes the tap; null when it is gone, or when there is none.
    Engine::Transform* Target() const { return _target; }
    /// What is pointed at; see IClipProvider.
    Engine::Transform* ClipTarget() const { return _clipTarget; }
    /// Says how the hand lies; null when the target doesn't say.
    ICursorLocator* Locator() const { return _locator; }
    /// Whether the target belongs to the interface.
    bool IsRectTransform() const { return _isRectTransform; }

    bool NeedClip = false;      ///< all but the target becomes dark
    bool HasCursor = false;     ///< the hand is shown
    bool HasRing = false;       ///< and light around the target
    bool IsOneClick = false;    ///< a tap anywhere counts
    bool IgnoreInvoke = false;  ///< and stays without effect on what it hits

private:
    static Pointer Make(Engine::Transform* target);

    Engine::Ref<Engine::Transform> _target, _clipTarget;
    Engine::Ref<ICursorLocator> _locator;
    bool _isRectTransform = false;
};
