#pragma once

struct SDL_Window;
union SDL_Event;

namespace Engine {

class Input;

/// Passes on what the event tells of mouse, keys and text.
void ReportToInput(const SDL_Event& event, SDL_Window& window, Input& input);
/// Whether it is a key with which text fields take the clipboard.
bool MayPaste(const SDL_Event& event);

}  // namespace Engine
