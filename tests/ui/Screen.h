#pragma once

#include <algorithm>
#include <string_view>

#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

// What a player can do without knowing what the windows are made of.

/// Whether exactly this text stands somewhere on the screen.
inline bool ShowsText(Engine::Runtime& world, std::string_view text) {
    return std::ranges::count(world.GetScenes().FindAll<Engine::Text>(), text, &Engine::Text::GetText) > 0;
}

/// The button on the screen that bears this text and can be used, or null.
inline Engine::Button* FindButton(Engine::Runtime& world, std::string_view label) {
    for (Engine::Button* const button : world.GetScenes().FindAll<Engine::Button>()) {
        const auto* const text = button->GetObject().GetInChildren<Engine::Text>();
        if (text && text->GetText() == label && button->IsInteractable()) return button;
    }
    return nullptr;
}

/// False when there is no such button.
inline bool PressButton(Engine::Runtime& world, std::string_view label) {
    Engine::Button* const button = FindButton(world, label);
    if (button) button->Press();
    return button != nullptr;
}
