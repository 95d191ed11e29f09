#pragma once

#include <string>
#include <vector>

#include "app/GameApp.h"
#include "core/types/Format.h"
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

/// A started application with a window manager.
struct WindowWorld : Engine::UiWorld {
    WindowWorld() {
        GameApp::SetInitialized(true);
        EventSystemEntry::Instance();
    }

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
