/*
 * Turns the live scene tree into plain text for a client that draws no window. DescribeScenes and
 * ListCanvases both go through WindowsOf, which walks down from the roots of each scene and
 * gathers one entry per visible canvas, so they agree on which windows exist and in what order.
 * DescribePlayer is separate and reads the player's system instead of the scenes.
 */
#include "startup/SceneText.h"

#include <algorithm>
#include <regex>

#include "app/subsystems/SystemManagerExtension.h"
#include "core/singleton/Singleton.h"
#include "core/types/Format.h"
#include "engine/object/Scene.h"
#include "engine/object/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/Utf8.h"
#include "player/system/PlayerSystem.h"
#include "ui/loading/LoadingMask.h"
#include "ui/windows/UIRootHandler.h"

namespace {

/// Services are no part of the picture, nor is the mask that stops taps, and hidden windows wait out of sight.
bool IsOnScreen(const Engine::SceneObject& object) {
    if (!object.IsActive() || object.Get<SingletonBase>() || object.Get<Utility::LoadingMask>()) return false;
    const auto* const window = object.Get<Utility::UI::UIRootHandler>();
    return !window || window->IsVisible();
}

struct Window {
    std::string name;
    std::vector<std::string> words;
};

/// In one line, so that nobody's words pass for other output. Of an emoji only the character stays.
std::string WithoutMarkup(const std::string& text) {
    static const std::regex markup(
        "</?(?:[bius]|(?:color|size|mspace)(?:=[^>]{1,40})?)>|<quad name=([^ >]{1,20})[^>]{0,40}>");
    // Group 1 is set only by the quad form, so other tags vanish: a color tag around Sale, then a
    // quad named gem, leaves "Sale gem".
    std::string words = std::regex_replace(text, markup, "$1");
    std::ranges::replace(words, '\n', ' ');
    return words;
}

/// Words belong to the innermost canvas around them.
void ReadWindows(const Engine::SceneObject& object, std::size_t around, std::vector<Window>& windows) {
    // Returning here drops the whole subtree, so the children of a hidden window are not read
    // either.
    if (!IsOnScreen(object)) return;
    if (object.Get<Engine::Canvas>()) {
        // An index and not a reference, because the recursion appends to the vector and may move
        // its elements.
        around = windows.size();
        windows.push_back({object.Name(), {}});
    }
    const auto* const text = object.Get<Engine::TextGraphic>();
    if (text && around < windows.size() && !text->GetText().empty()) windows[around].words.push_back(text->GetText());
    for (const Engine::Transform* child : object.GetTransform().Children())
        ReadWindows(child->GetObject(), around, windows);
}

std::vector<Window> WindowsOf(const Engine::Scenes& scenes) {
    // Converts to the largest size_t, so the test against windows.size() fails and text outside
    // any canvas is left out.
    constexpr std::size_t None = -1;
    std::vector<Window> windows;
    for (const auto& scene : scenes.All())
        for (const Engine::Transform* root : scene->Roots()) ReadWindows(root->GetObject(), None, windows);
    return windows;
}

}  // namespace

std::string DescribeScenes(const Engine::Scenes& scenes) {
    std::string out;
    for (const Window& window : WindowsOf(scenes)) {
        out += "  " + window.name;
        // The first words follow a colon and later ones a bar, as in "Shop: Buy | Close"; a canvas
        // without words shows its name alone.
        for (std::string_view before = ": "; const std::string& words : window.words)
            out.append(std::exchange(before, " | ")).append(WithoutMarkup(words));
        out += '\n';
    }
    return Engine::Printable(out);
}

// ReportScenes compares this list with its last one, so new words in the same windows count as no
// change.
std::string ListCanvases(const Engine::Scenes& scenes) {
    std::string out;
    for (const Window& window : WindowsOf(scenes)) out += window.name + '\n';
    return out;
}

std::string DescribePlayer() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player || !player->IsReady()) return {};
    return Core::Format("{0}: level {1}, power {2}, gold {3}, food {4}, metal {5}, oil {6}, uranium {7}\n",
                        Engine::Printable(player->PlayerName().Value()), player->Level().Value(),
                        player->TotalPower().Value(), player->Gold().Value(), player->FoodRes().Value(),
                        player->MetalRes().Value(), player->OilRes().Value(), player->UraniumRes().Value());
}
