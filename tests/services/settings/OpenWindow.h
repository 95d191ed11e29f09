#pragma once

#include <string>

#include "app/GameApp.h"
#include "core/types/Format.h"
#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "engine/ui/UiWorld.h"
#include "events/bus/EventSystemEntry.h"
#include "ui/windows/UIRootHandler.h"

/// A started application whose windows come from the game's content.
struct WindowTestWorld : Engine::UiWorld {
    WindowTestWorld() {
        GameApp::SetInitialized(true);
        EventSystemEntry::Instance();
    }

    /// A window of the game's content, opened with this data.
    template <class Window>
    Window& Open(UIName name, Engine::DataPtr initData = nullptr) {
        const std::string path = Core::Format("UISceneTemplates/{0}.template", name);
        return Open<Window>(*Service<Engine::Assets>().LoadNow<Engine::Template>(path), std::move(initData));
    }
    template <class Window>
    Window& Open(const Engine::Template& file, Engine::DataPtr initData) {
        Engine::SceneObject& stage = Engine::SceneObject::Create("stage");
        stage.SetActive(false);
        auto& window = *file.Instantiate(&stage).Get<Window>();
        window.SetInitData(std::move(initData));
        stage.SetActive(true);
        Step();
        return window;
    }
};

/// The component on the object of this name below another one.
template <class T>
T& Find(const Engine::Component& root, const std::string& name) {
    for (T* const found : root.GetObject().GetAllInChildren<T>(Engine::Inactive::Include))
        if (found->GetObject().Name() == name) return *found;
    throw std::logic_error("There is no " + name);
}
