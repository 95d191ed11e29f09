#pragma once

#include <bitset>
#include <span>
#include <string>
#include <vector>

#include "engine/input/Typing.h"
#include "engine/input/WheelPinch.h"
#include "engine/maths/Vector.h"
#include "engine/ui/PointerSource.h"

namespace Engine {

/// A finger on the screen, as the device reports it.
struct Touch {
    enum class Phase { Began, Moved, Stationary, Ended, Cancelled };

    int id = 0;
    Vector2 position;  ///< in pixels from the lower left corner of the screen
    Vector2 delta;     ///< since the frame before
    Phase phase = Phase::Began;

    bool IsDown() const { return phase != Phase::Ended && phase != Phase::Cancelled; }
};

/// Touches, mouse and keys: `runtime.Service<Input>()`.
///
/// In every Stage::Input they move on to what was reported since, then pointer events reach the interface
/// (PointerSource), then the wheel, then what was typed (Typing), then the finger layer gives its notices (Fingers).
class Input {
public:
    explicit Input(Runtime& runtime);

    // The one entrance, for a window and for tests. What is reported counts from the next Stage::Input on, in its
    // order. No press is lost: what follows the beginning or end of a touch in the same frame waits for the next one.
    // So does a press until what was typed before has reached its field.
    void TouchDown(int id, Vector2 position);
    void TouchMove(int id, Vector2 position);
    void TouchUp(int id, Vector2 position);
    /// The device takes the touch away, for a call or a gesture of its own: no click or tap follows.
    void TouchCancel(int id);
    void MouseMove(Vector2 position);
    void MouseDown(PointerButton button);
    void MouseUp(PointerButton button);
    /// The device takes the mouse away: no click follows from the buttons that are held.
    void MouseCancel();
    /// In notches, to the right and away from the player. It scrolls the list under the mouse, or else pinches.
    void TurnWheel(Vector2 notches);
    void KeyDown(Key key);
    void KeyUp(Key key);
    /// Characters from the keyboard, in UTF-8. The keys themselves are reported as well.
    void TypeText(std::string text);

    /// Oldest first. One that ended or was cancelled stays for that frame.
    std::span<const Touch> Touches() const { return _touches; }

    // While a finger is on the screen, the mouse follows the oldest touch with the left button held.
    Vector2 MousePosition() const { return _mousePosition; }
    bool IsHeld(PointerButton button) const;
    bool WasPressed(PointerButton button) const;
    bool WasReleased(PointerButton button) const;

    bool IsHeld(Key key) const { return _heldKeys[std::size_t(key)]; }
    /// In this frame.
    bool WasPressed(Key key) const { return _pressedKeys[std::size_t(key)]; }
    bool WasReleased(Key key) const { return _releasedKeys[std::size_t(key)]; }
    /// The keys of this frame that no text field has taken, in their order. One that is held repeats.
    std::span<const Key> UntakenKeys() const { return _typing.UntakenKeys(); }

private:
    enum class Kind : std::uint8_t {
        TouchDown,
        TouchMove,
        TouchUp,
        TouchCancel,
        MouseMove,
        MouseDown,
        MouseUp,
        MouseCancel,
        Wheel,
        KeyDown,
        KeyUp,
        Text
    };
    struct Report {
        Kind kind;
        int id;            ///< touch, button or key
        Vector2 position;  ///< or notches
        std::string text = {};
    };
    using ButtonPhase = PointerState::Phase;

    void RunFrame();
    void MoveOn();
    static bool EndsOrBeginsPress(Kind kind);
    /// False when the report has to wait for the next frame, and with it all that follow.
    bool Take(const Report& report);
    bool TakeTouch(const Report& report);
    bool TakeMouse(const Report& report);
    void CollectPointers();
    void DeliverWheel();

    Runtime& _runtime;
    std::vector<Report> _reports;
    std::vector<Touch> _touches;
    std::vector<PointerState> _pointers;
    Typing _typing;

    Vector2 _mousePosition;
    bool _hasMouse = false;  ///< a real one was used
    std::array<ButtonPhase, 3> _buttons{ButtonPhase::Hovering, ButtonPhase::Hovering, ButtonPhase::Hovering};
    Vector2 _wheel;  ///< notches of this frame
    WheelPinch _pinch;
    bool _touched = false, _touchedBefore = false;

    std::bitset<KeyCount> _heldKeys, _pressedKeys, _releasedKeys;
};

}  // namespace Engine
