/*
 * Translates SDL events into calls on Input. Key events go through KeyOf, which looks in a table
 * of key ranges and then at the key's place on the keyboard; mouse positions go through
 * ScreenPointOf, which turns them into pixels counted from the bottom. MayPaste uses the same
 * KeyOf, so the window fetches the clipboard for just the keys that Input will see as V or Insert.
 */
#include "opengl/WindowInput.h"

#include <SDL2/SDL.h>

#include "engine/input/Input.h"

namespace Engine {

namespace {

// A run of `count` SDL codes that maps onto equally many consecutive Key values, so the order of
// Key's letters, digits and function keys must match SDL's.
struct KeyRange {
    SDL_Keycode code;
    Key key;
    int count = 1;
};
// SDL numbers the keypad from 1 to 9 and then 0, so its zero needs an entry of its own.
constexpr KeyRange KeyRanges[] = {
    {SDLK_a, Key::A, 26},        {SDLK_0, Key::Digit0, 10},  {SDLK_F1, Key::F1, 12},
    {SDLK_KP_1, Key::Digit1, 9}, {SDLK_KP_0, Key::Digit0},   {SDLK_ESCAPE, Key::Back},
    {SDLK_AC_BACK, Key::Back},   {SDLK_RETURN, Key::Enter},  {SDLK_KP_ENTER, Key::Enter},
    {SDLK_SPACE, Key::Space},    {SDLK_TAB, Key::Tab},       {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_DELETE, Key::Delete},  {SDLK_INSERT, Key::Insert}, {SDLK_HOME, Key::Home},
    {SDLK_END, Key::End},        {SDLK_PAGEUP, Key::PageUp}, {SDLK_PAGEDOWN, Key::PageDown},
    {SDLK_LEFT, Key::Left},      {SDLK_RIGHT, Key::Right},   {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},      {SDLK_LSHIFT, Key::Shift},  {SDLK_RSHIFT, Key::Shift},
    {SDLK_LCTRL, Key::Control},  {SDLK_RCTRL, Key::Control}, {SDLK_LALT, Key::Alt},
    {SDLK_RALT, Key::Alt}};

std::optional<Key> KeyOf(const SDL_Keysym& key) {
    // The distance from the start of the run carries over: SDLK_c is 2 after SDLK_a and gives the
    // Key 2 after Key::A.
    for (const auto& [code, first, count] : KeyRanges)
        if (key.sym >= code && key.sym < code + count) return Key(int(first) + key.sym - code);
    // Keyboards of other scripts have their shortcuts where the Latin letters would be.
    const bool isLetterPlace = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    // On a Russian layout the key at the place of C has the code 0x441 and becomes Key::C. Codes
    // with the mask bit stand for keys without a character and are left out.
    if (isLetterPlace && key.sym > 0xFF && !(key.sym & SDLK_SCANCODE_MASK))
        return Key(int(Key::A) + key.scancode - SDL_SCANCODE_A);
    return std::nullopt;
}

std::optional<PointerButton> ButtonOf(Uint8 button) {
    if (button == SDL_BUTTON_LEFT) return PointerButton::Left;
    if (button == SDL_BUTTON_RIGHT) return PointerButton::Right;
    if (button == SDL_BUTTON_MIDDLE) return PointerButton::Middle;
    return std::nullopt;
}

/// SDL counts from the top, and in points that may be several pixels.
Vector2 ScreenPointOf(SDL_Window& window, int x, int y) {
    int width = 0, height = 0, pixelsAcross = 0;
    SDL_GetWindowSize(&window, &width, &height);
    SDL_GL_GetDrawableSize(&window, &pixelsAcross, nullptr);
    // A window without width would divide by zero.
    const float scale = width > 0 ? float(pixelsAcross) / float(width) : 1;
    // The halves aim at the middle of a point. In a window of 800 by 600 points with 1600 pixels
    // across, (10, 0) becomes (10.5, 599.5) and then (21, 1199).
    return Vector2{float(x) + 0.5f, float(height - y) - 0.5f} * scale;
}

}  // namespace

void ReportToInput(const SDL_Event& event, SDL_Window& window, Input& input) {
    switch (event.type) {
        case SDL_MOUSEMOTION:
            input.MouseMove(ScreenPointOf(window, event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (const auto button = ButtonOf(event.button.button)) {
                // The position goes first, so that the button acts where it was clicked and not
                // where the last motion ended.
                input.MouseMove(ScreenPointOf(window, event.button.x, event.button.y));
                // SDL misses the end of a press during which the window was minimised. So it takes the next one for a
                // part of that, and only reports its end.
                const bool isMinimized = SDL_GetWindowFlags(&window) & SDL_WINDOW_MINIMIZED;
                // An ordinary release passes here too, so Input is told of the button being down a
                // second time before it goes up.
                if (event.type == SDL_MOUSEBUTTONDOWN || !isMinimized) input.MouseDown(*button);
                if (event.type == SDL_MOUSEBUTTONUP) input.MouseUp(*button);
            }
            break;
        case SDL_WINDOWEVENT:
            // With a button still held, leaving changes nothing and the pointer keeps its last
            // place. Otherwise it goes to (-1, -1), which lies off the screen.
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) input.MouseCancel();
            // Nothing stays lit under a mouse that has left.
            if (event.window.event == SDL_WINDOWEVENT_LEAVE && SDL_GetMouseState(nullptr, nullptr) == 0)
                input.MouseMove({-1, -1});
            break;
        case SDL_MOUSEWHEEL:
            input.TurnWheel({event.wheel.preciseX, event.wheel.preciseY});
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            if (const auto key = KeyOf(event.key.keysym))
                event.type == SDL_KEYDOWN ? input.KeyDown(*key) : input.KeyUp(*key);
            break;
        case SDL_TEXTINPUT:
            input.TypeText(event.text.text);
            break;
    }
}

bool MayPaste(const SDL_Event& event) {
    if (event.type != SDL_KEYDOWN) return false;
    const std::optional<Key> key = KeyOf(event.key.keysym);
    // V needs Control, while Insert counts with or without modifiers.
    return (key == Key::V && (event.key.keysym.mod & KMOD_CTRL)) || key == Key::Insert;
}

}  // namespace Engine
