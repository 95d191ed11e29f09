#include "startup/SceneText.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/singleton/Singleton.h"
#include "core/types/Format.h"
#include "engine/object/Scene.h"
#include "engine/object/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "player/system/PlayerSystem.h"
#include "ui/windows/UIRootHandler.h"

namespace {

/// Services are no part of the picture, and hidden windows wait out of sight.
bool IsOnScreen(const Engine::SceneObject& object) {
    if (!object.IsActive() || object.Get<SingletonBase>()) return false;
    const auto* const window = object.Get<Utility::UI::UIRootHandler>();
    return !window || window->IsVisible();
}

void Describe(const Engine::SceneObject& object, std::size_t depth, std::string& out) {
    if (!IsOnScreen(object)) return;
    const std::size_t start = out.size();
    out.append(depth * 2, ' ') += object.Name();
    for (const Engine::Component* component : object.Components()) {
        if (component == &object.GetTransform()) continue;
        const std::string name = component->GetClass().Name();
        const std::size_t colon = name.rfind(':');
        out += " [" + name.substr(colon == std::string::npos ? 0 : colon + 1) + "]";
        if (const auto* text = dynamic_cast<const Engine::TextGraphic*>(component))
            out += " \"" + text->GetText() + "\"";
    }
    out += '\n';
    const std::size_t end = out.size();
    for (const Engine::Transform* child : object.GetTransform().Children())
        Describe(child->GetObject(), depth + 1, out);
    if (out.size() == end && object.Components().size() == 1) out.resize(start);  // an empty group
}

void ListCanvases(const Engine::SceneObject& object, std::string& out) {
    if (!IsOnScreen(object)) return;
    if (object.Get<Engine::Canvas>()) out += object.Name() + '\n';
    for (const Engine::Transform* child : object.GetTransform().Children()) ListCanvases(child->GetObject(), out);
}

}  // namespace

std::string DescribeScenes(const Engine::Scenes& scenes) {
    std::string out;
    for (const auto& scene : scenes.All())
        for (const Engine::Transform* root : scene->Roots()) Describe(root->GetObject(), 0, out);
    return out;
}

std::string ListCanvases(const Engine::Scenes& scenes) {
    std::string out;
    for (const auto& scene : scenes.All())
        for (const Engine::Transform* root : scene->Roots()) ListCanvases(root->GetObject(), out);
    return out;
}

std::string DescribePlayer() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player || !player->IsReady()) return {};
    return Core::Format("{0}: level {1}, power {2}, gold {3}, food {4}, metal {5}, oil {6}, uranium {7}\n",
                        player->PlayerName().Value(), player->Level().Value(), player->TotalPower().Value(),
                        player->Gold().Value(), player->FoodRes().Value(), player->MetalRes().Value(),
                        player->OilRes().Value(), player->UraniumRes().Value());
}
