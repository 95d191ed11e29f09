#pragma once

#include "engine/input/Finger.h"
#include "engine/object/Callback.h"
#include "engine/ui/PointerSource.h"

namespace Engine {

/// The finger layer: `runtime.Service<Fingers>()`. Follows the fingers on the screen and gives notices about them once
/// the pointer events of the frame are over. It works without a FingerLayer, which switches it and wires it to data.
class Fingers {
public:
    using Notice = CallbackList<const FingerPtr&>;

    explicit Fingers(Runtime& runtime) : _runtime(runtime) {}

    // In this order for each finger.
    Notice onDown;
    Notice onHeld;  ///< in every frame in which it touches the screen, the first included
    Notice onUp;
    Notice onTap;    ///< lifted soon after it went down and close to where that was
    Notice onSwipe;  ///< lifted while it moved fast
    /// In every frame with fingers, after the notices above, with all of them.
    CallbackList<const FingerList&> onGesture;

    /// The fingers on the screen and those lifted in this frame, in the order in which they went down.
    const FingerList& All() const { return _fingers; }
    /// Whether a finger is over the interface or started there.
    bool IsInterfaceInUse() const;

    /// Forgets the fingers that are down: no more notices come from them. A finger counts again when it next goes down.
    void Clear();
    /// Switched off, the layer is silent and has no fingers.
    void SetEnabled(bool enabled);
    bool IsEnabled() const { return _enabled; }

    float tapSeconds = 0.5f;   ///< the longest touch that is a tap, and the time in which a swipe covers its distance
    float tapDistance = 20;    ///< in pixels: how far a tap may stray
    float swipeDistance = 50;  ///< in pixels: the least for a swipe

private:
    friend class Input;

    void Follow(std::span<const PointerState> pointers);
    void Report();

    void Follow(Finger& finger, const PointerState& pointer);
    void Tell(const Notice& notice, const FingerPtr& finger);
    int FreeIndex() const;

    Runtime& _runtime;
    FingerList _fingers;
    FingerList _reported;  ///< what a round of notices is about, whatever they do to the list
    bool _enabled = true;
};

}  // namespace Engine
