#pragma once

#include <string>
#include <vector>

#include "app/GameApp.h"
#include "core/types/Format.h"
#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "engine/ui/UiWorld.h"
#include "events/bus/EventSystemEntry.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/UISetting.h"

namespace Utility::UI {

/// A window that notes what happens to it.
class NotingWindow : public UIRootHandler {
public:
    void OnShow() override {
        UIRootHandler::OnShow();
        Note("shows");
    }
    void OnHide() override { Note("hides"); }

    /// What all windows of this class noted, such as "ShelterUI shows".
    static std::vector<std::string>& Notes() {
        struct List {
            std::vector<std::string> notes;
        };
        return Engine::Service<List>().notes;
    }

private:
    void Note(std::string_view what) { Notes().push_back(Core::Format("{0} {1}", uiName(), what)); }
};
inline const auto& notingWindowClass = Engine::ComponentClass::Register<NotingWindow>();

/// A started application.
struct StartedWorld : Engine::UiWorld {
    StartedWorld() {
        GameApp::SetInitialized(true);
        EventSystemEntry::Instance();
    }

    /// A window of the game's content, opened with this data.
    template <class T>
    T& OpenFromContent(UIName name, Engine::DataPtr initData = nullptr) {
        const std::string path = Core::Format("UISceneTemplates/{0}.template", name);
        return OpenWith<T>(*Service<Engine::Assets>().LoadNow<Engine::Template>(path), std::move(initData));
    }
    template <class T>
    T& OpenWith(const Engine::Template& file, Engine::DataPtr initData) {
        Engine::SceneObject& stage = Engine::SceneObject::Create("stage");
        stage.SetActive(false);
        auto& window = *file.Instantiate(&stage).template Get<T>();
        window.SetInitData(std::move(initData));
        stage.SetActive(true);
        Step();
        return window;
    }
};

/// A started application with a window manager.
struct WindowWorld : StartedWorld {
    /// A window as it comes from a template; fields are written as there: `"sortingLayer": 1`.
    template <class T = NotingWindow>
    T& Open(UIName name, const std::string& fields = {}) {
        const std::string json =
            Core::Format(R"({{"components": {{"Canvas": {{}}, "{0}": {{"UIKey": "{1}"{2}}}}}}})",
                         Engine::ClassName(typeid(T)), name, (fields.empty() ? "" : ", ") + fields);
        return *Service<Engine::Templates>().Read(json, "test")->Instantiate().Get<T>();
    }

    UIManager& windows = *UIManager::Instance();
};

}  // namespace Utility::UI
