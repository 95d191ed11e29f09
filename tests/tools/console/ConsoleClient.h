/*
 * Prepares a logged-in client with the developers' windows loaded but not shown, as a base for
 * tests of those tools. SetUp logs in through ItemWindowClient, loads the tools and waits until
 * both windows are registered. OpenPage then switches the panel to a tab, and Lines turns a list
 * into texts that can be compared.
 */
#pragma once

#include "engine/ObjectNamed.h"
#include "engine/assets/Assets.h"
#include "engine/input/Input.h"
#include "engine/ui/Toggle.h"
#include "items/ItemWindowClient.h"
#include "tools/console/DeveloperTools.h"

namespace Standin {

/// A developer who is logged in. The windows of his tools are loaded, hidden.
class ConsoleClient : public ItemWindowClient {
protected:
    void SetUp() override {
        ItemWindowClient::SetUp();
        world.Service<Engine::Input>();
        LoadTools();
        // The windows register some time after the template is instantiated. A failure here keeps
        // the test body from running.
        ASSERT_TRUE(world.PumpUntil(
            [] { return AllWindows().IsSettingExist(UIName::DebugUI) && AllWindows().IsSettingExist(UIName::PMUI); }));
        world.Step();
    }
    void LoadTools() {
        world.Service<Engine::Assets>().LoadNow<Engine::Template>("CommonTemplates/DeveloperTools")->Instantiate();
    }

    /// Of the panel, by its tab.
    Engine::SceneObject& OpenPage(std::string_view tab, std::string_view name) {
        // The label sits inside its toggle, so the toggle is found among the parents. SetOn leaves
        // a tab that is already on as it is.
        Engine::SceneObject& panel = Open(UIName::DebugUI);
        for (auto* const text : panel.GetAllInChildren<Engine::TextGraphic>())
            if (text->GetText() == tab) text->GetObject().GetInParents<Engine::Toggle>()->SetOn(true);
        world.Skip(0.2);
        return Engine::ObjectNamed(panel, name);
    }

    static bool IsShown(UIName name) { return AllWindows().IsShow(name); }
    /// From the top.
    static std::vector<std::string> Lines(const Engine::SceneObject& list) {
        std::vector<const Engine::Text*> rows;
        for (const auto* const text : list.GetAllInChildren<Engine::Text>()) rows.push_back(text);
        // Negated heights put the highest row first: 30 and 10 sort as -30 and -10. Rows of equal
        // height keep the order in which they were found.
        std::ranges::stable_sort(rows, {}, [](auto* row) { return -row->GetTransform().Position().y; });
        std::vector<std::string> lines;
        for (const auto* const row : rows) lines.push_back(row->GetText());
        return lines;
    }
};

}  // namespace Standin
