#pragma once

#include <string_view>

#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

/// Presses the button on the screen that bears this text. False when there is none.
inline bool PressButton(Engine::Runtime& world, std::string_view label) {
    for (Engine::Button* const button : world.GetScenes().FindAll<Engine::Button>()) {
        const auto* const text = button->GetObject().GetInChildren<Engine::Text>();
        if (!text || text->GetText() != label || !button->IsInteractable()) continue;
        button->Press();
        return true;
    }
    return false;
}
