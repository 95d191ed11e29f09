/*
 * Queues what the window reports and turns it into one steady state for each frame. RunFrame ends
 * what lasted for one frame, takes the reports in order until one has to wait, and passes the
 * result to the fingers, the interface and the text fields. A report waits when taking it would
 * hide a change that this frame has yet to show, or would overtake typed text. Those behind it
 * wait too, which keeps touches, mouse and keys in order.
 */
#include "engine/input/Input.h"

#include <algorithm>

#include "engine/input/Fingers.h"
#include "engine/loop/Runtime.h"

namespace Engine {

namespace {

/// Since this frame.
bool IsUp(PointerState::Phase phase) {
    return phase == PointerState::Phase::Released || phase == PointerState::Phase::Cancelled;
}

}  // namespace

Input::Input(Runtime& runtime) : _runtime(runtime), _typing(runtime) {
    // The step holds a pointer to this object, which must therefore stay where it is while the
    // step can run.
    runtime.AddStep(Stage::Input, [this] { RunFrame(); });
}

void Input::TouchDown(int id, Vector2 position) {
    _reports.push_back({Kind::TouchDown, id, position});
}
void Input::TouchMove(int id, Vector2 position) {
    _reports.push_back({Kind::TouchMove, id, position});
}
void Input::TouchUp(int id, Vector2 position) {
    _reports.push_back({Kind::TouchUp, id, position});
}
void Input::TouchCancel(int id) {
    _reports.push_back({Kind::TouchCancel, id, {}});
}
void Input::MouseMove(Vector2 position) {
    _reports.push_back({Kind::MouseMove, 0, position});
}
void Input::MouseDown(PointerButton button) {
    _reports.push_back({Kind::MouseDown, int(button), {}});
}
void Input::MouseUp(PointerButton button) {
    _reports.push_back({Kind::MouseUp, int(button), {}});
}
void Input::MouseCancel() {
    _reports.push_back({Kind::MouseCancel, 0, {}});
}
void Input::TurnWheel(Vector2 notches) {
    _reports.push_back({Kind::Wheel, 0, notches});
}
void Input::KeyDown(Key key) {
    _reports.push_back({Kind::KeyDown, int(key), {}});
}
void Input::KeyUp(Key key) {
    _reports.push_back({Kind::KeyUp, int(key), {}});
}

void Input::TypeText(std::string text) {
    _reports.push_back({Kind::Text, 0, {}, std::move(text)});
}

void Input::RunFrame() {
    MoveOn();
    // Take changes the state as the search goes along. The first report that must wait ends it and
    // stays at the front of the queue.
    const auto waiting = std::ranges::find_if_not(_reports, [this](const Report& report) { return Take(report); });
    _reports.erase(_reports.begin(), waiting);
    // The old value moves on to _touchedBefore, so a press or release shows as a difference
    // between the two.
    _touchedBefore = std::exchange(_touched, std::ranges::any_of(_touches, &Touch::IsDown));
    // A touch that ended in this frame is still listed, so the release happens where the finger
    // left.
    if (!_touches.empty()) _mousePosition = _touches.front().position;
    CollectPointers();

    const std::size_t realPointers = _pointers.size();
    // What is appended here counts as fingers for the finger layer alone: the resize below cuts it
    // off before the interface gets the pointers.
    _pinch.AddFingers(_pointers, _runtime.Time().realDelta);

    Fingers& fingers = _runtime.Service<Fingers>();
    fingers.Follow(_pointers);
    _pointers.resize(realPointers);
    _runtime.Guard("pointer events", [this] { _runtime.Service<PointerSource>().Deliver(_pointers); });
    DeliverWheel();
    _runtime.Guard("typed text", [this] { _typing.Deliver(); });
    fingers.Report();
}

// The interface is asked first; a turn it does not take goes to the pinch, which gets the vertical
// part alone. The pinch has added its fingers for this frame by then, so the turn can show in the
// next one at the earliest.
void Input::DeliverWheel() {
    if (_wheel == Vector2() || _runtime.Service<PointerSource>().TurnWheel(_mousePosition, _wheel)) return;
    if (_wheel.y != 0) _pinch.Turn(_mousePosition, _wheel.y);
}

void Input::MoveOn() {
    // Ended touches go at the start of the next frame, so that they could be seen for the whole of
    // their last one.
    std::erase_if(_touches, [](const Touch& touch) { return !touch.IsDown(); });
    for (Touch& touch : _touches) {
        touch.phase = Touch::Phase::Stationary;
        touch.delta = {};
    }
    for (ButtonPhase& button : _buttons) {
        // Without these steps TakeMouse would see a changed button for good and keep all later
        // reports waiting.
        if (button == ButtonPhase::Pressed) button = ButtonPhase::Held;
        if (IsUp(button)) button = ButtonPhase::Hovering;
    }
    _pressedKeys.reset();
    _releasedKeys.reset();
    _wheel = {};
}

// Relies on the order of Kind, where touches and mouse stand before Wheel. A new kind has to go on
// the proper side.
bool Input::EndsOrBeginsPress(Kind kind) {
    return kind < Kind::Wheel && kind != Kind::TouchMove && kind != Kind::MouseMove;
}

bool Input::Take(const Report& report) {
    // A press may move the focus, so the text typed before it has to reach its field first. Moves,
    // wheel and keys need not wait for that.
    if (_typing.HasStrokes() && EndsOrBeginsPress(report.kind)) return false;
    switch (report.kind) {
        case Kind::Wheel:
            _wheel += report.position;
            return true;
        case Kind::KeyDown:
            // A keyboard repeats the report of a key that is held.
            if (!_heldKeys[std::size_t(report.id)]) _pressedKeys.set(std::size_t(report.id));
            _heldKeys.set(std::size_t(report.id));
            // The modifiers are read now, since they may be up by the time of delivery. Control
            // with Alt is not taken as control, because some keyboard layouts type characters that
            // way. Repeats are added too, so a held key goes on moving the caret.
            _typing.Add({{}, Key(report.id), IsHeld(Key::Shift), IsHeld(Key::Control) && !IsHeld(Key::Alt)});
            return true;
        case Kind::KeyUp:
            // A key pressed and lifted within one frame is in both sets, as keys do not wait for
            // each other like presses.
            if (_heldKeys[std::size_t(report.id)]) _releasedKeys.set(std::size_t(report.id));
            _heldKeys.reset(std::size_t(report.id));
            return true;
        case Kind::Text: {
            // These come as keys.
            std::string characters = report.text;
            std::erase_if(characters, [](char c) { return c == '\b' || c == '\n' || c == '\r'; });
            // A stroke with nothing in it would hold back the next press for no reason.
            if (!characters.empty()) _typing.Add({std::move(characters)});
            return true;
        }
        case Kind::MouseMove:
        case Kind::MouseDown:
        case Kind::MouseUp:
        case Kind::MouseCancel:
            return TakeMouse(report);
        default:
            return TakeTouch(report);
    }
}

bool Input::TakeTouch(const Report& report) {
    const auto touch = std::ranges::find(_touches, report.id, &Touch::id);
    if (touch == _touches.end()) {
        // An unknown touch can only begin; other reports about it are dropped, not kept waiting.
        if (report.kind == Kind::TouchDown) _touches.push_back({report.id, report.position});
        return true;
    }
    // A touch that goes down and up within a frame begins in this one and ends in the next.
    if (touch->phase == Touch::Phase::Began || !touch->IsDown()) return false;
    if (report.kind == Kind::TouchDown || report.kind == Kind::TouchCancel) {
        // The end of a touch that begins anew was never reported.
        touch->phase = Touch::Phase::Cancelled;
        // A repeated beginning waits: the next frame removes the cancelled touch, and the report
        // then finds no such id and starts a new one.
        return report.kind == Kind::TouchCancel;
    }
    // Several moves in a frame add up: from 10 to 15 and on to 18 is a delta of 8.
    touch->delta += report.position - touch->position;
    touch->position = report.position;
    if (report.kind == Kind::TouchUp)
        touch->phase = Touch::Phase::Ended;
    else if (touch->delta != Vector2())
        touch->phase = Touch::Phase::Moved;
    return true;
}

bool Input::TakeMouse(const Report& report) {
    const auto hasChanged = [](ButtonPhase phase) { return phase == ButtonPhase::Pressed || IsUp(phase); };
    // Even a move waits behind a changed button, so the mouse stays where that happened. Down and
    // up reported together give Pressed in one frame, Released in the next and Hovering in the
    // third.
    if (std::ranges::any_of(_buttons, hasChanged)) return false;
    _hasMouse = true;
    if (report.kind == Kind::MouseMove) {
        _mousePosition = report.position;
        return true;
    }
    if (report.kind == Kind::MouseCancel) {
        // No button can be Pressed here, since the check above would have made this report wait.
        std::ranges::replace(_buttons, ButtonPhase::Held, ButtonPhase::Cancelled);
        return true;
    }
    ButtonPhase& button = _buttons[std::size_t(report.id)];
    const bool isDown = button == ButtonPhase::Held;
    // A second down or an up without a down changes nothing, so a release follows only a press.
    if (report.kind == Kind::MouseDown && !isDown) button = ButtonPhase::Pressed;
    if (report.kind == Kind::MouseUp && isDown) button = ButtonPhase::Released;
    return true;
}

void Input::CollectPointers() {
    _pointers.clear();
    for (const Touch& touch : _touches) {
        const auto phase = touch.phase == Touch::Phase::Began       ? PointerState::Phase::Pressed
                           : touch.phase == Touch::Phase::Ended     ? PointerState::Phase::Released
                           : touch.phase == Touch::Phase::Cancelled ? PointerState::Phase::Cancelled
                                                                    : PointerState::Phase::Held;
        _pointers.push_back({touch.id, touch.position, phase, PointerButton::Left});
    }
    // Until the mouse has been used there is no pointer for it, so nothing hovers on a mere touch
    // screen.
    if (!_hasMouse) return;
    // Looked up by the button's value, so the order has to match PointerButton.
    constexpr int ids[] = {PointerState::LeftMouseButton, PointerState::RightMouseButton,
                           PointerState::MiddleMouseButton};
    for (const auto button : {PointerButton::Left, PointerButton::Right, PointerButton::Middle}) {
        // With touches listed a hovering mouse is left out, as _mousePosition then belongs to the
        // oldest touch.
        const ButtonPhase phase = _buttons[std::size_t(button)];
        // The left one also stands for the mouse itself.
        if (phase == ButtonPhase::Hovering && (button != PointerButton::Left || !_touches.empty())) continue;
        _pointers.push_back({ids[std::size_t(button)], _mousePosition, phase, button});
    }
}

bool Input::IsHeld(PointerButton button) const {
    const ButtonPhase phase = _buttons[std::size_t(button)];
    return phase == ButtonPhase::Pressed || phase == ButtonPhase::Held || (button == PointerButton::Left && _touched);
}

// All touches together act as one left button: a second finger is no new press, and the release
// comes when none is left down.
bool Input::WasPressed(PointerButton button) const {
    return _buttons[std::size_t(button)] == ButtonPhase::Pressed ||
           (button == PointerButton::Left && _touched && !_touchedBefore);
}

bool Input::WasReleased(PointerButton button) const {
    return IsUp(_buttons[std::size_t(button)]) || (button == PointerButton::Left && !_touched && _touchedBefore);
}

}  // namespace Engine
