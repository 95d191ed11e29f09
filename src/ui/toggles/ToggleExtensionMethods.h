#pragma once

#include "engine/ui/Toggle.h"

struct ToggleExtensionMethods {
    /// Turns a toggle on or off without a word to its listeners.
    static void SelectWithoutEvent(Engine::Toggle& toggle, bool select);
};
