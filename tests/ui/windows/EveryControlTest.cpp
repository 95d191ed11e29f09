// Shows the window of every sample twice, presses each of its controls and closes it.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManager.h"
#include "engine/input/Fingers.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "samples/Sample.h"
#include "services/input/InputManager.h"
#include "ui/loading/MaskHolders.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

namespace Utility::UI {
namespace {

/// Presses the buttons and toggles of a window, also those that only another one brings out.
class Presser {
public:
    Presser(Samples::Stage& stage, const UIRootHandler& window)
        : _stage(stage), _name(window.uiName()), _data(window.InitData()) {}

    void PressAll() {
        _controls.clear();
        Reopen();
        Discover(None);
        // Lists may make new rows for ever.
        constexpr std::size_t MostControls = 150;
        for (std::size_t index = 0; index < std::min(_controls.size(), MostControls); ++index) {
            Reopen();
            if (Press(index)) Discover(index);
        }
        CloseOthers();
        _windows.DestroyUI(_name);
        Rest();
    }

private:
    static constexpr std::size_t None = ~std::size_t(0);
    struct Control {
        Engine::Ref<Engine::Selectable> widget;
        std::size_t opener;  ///< the one after whose press it was first seen
    };

    static bool IsUsable(const Engine::Selectable* widget) {
        return widget && widget->GetObject().IsActive() && widget->IsEnabled() && widget->IsInteractable();
    }

    void Discover(std::size_t opener) {
        if (!_windows.IsShow(_name)) return;
        for (auto* const widget : _windows.GetUI(_name)->GetObject().GetAllInChildren<Engine::Selectable>()) {
            const auto isSame = [widget](const Control& known) { return known.widget == widget; };
            if (IsUsable(widget) && std::ranges::none_of(_controls, isSame)) _controls.push_back({widget, opener});
        }
    }

    bool Press(std::size_t index) {
        const Control control = _controls[index];
        if (!IsUsable(control.widget) && control.opener != None) Press(control.opener);
        if (!IsUsable(control.widget) || !_windows.IsShow(_name)) return false;
        if (auto* const button = dynamic_cast<Engine::Button*>(control.widget.Get())) button->Press();
        if (auto* const toggle = dynamic_cast<Engine::Toggle*>(control.widget.Get())) toggle->Press();
        Rest();
        return true;
    }

    void Reopen() {
        CloseOthers();
        if (!_windows.IsShow(_name)) _windows.Show(_name, _data);
        Rest();
    }

    void CloseOthers() {
        auto& boxes = *MessageBoxManager::Instance();
        if (boxes.IsShowing()) boxes.Dismiss();
        for (const Core::EnumEntry& entry : Core::EnumEntries<UIName>()) {
            const auto other = UIName(entry.value);
            if (other != _name && !UIRootHandler::IsIgnored(other) && _windows.IsShow(other)) _windows.DestroyUI(other);
        }
    }

    void Rest() {
        for (int frame = 0; frame < 3; ++frame) _stage.Step(0.1);
        // A developers' control leaves the game.
        if (_stage.server && Subsystems::SystemManager::Instance()->IsGameConnected()) _stage.Settle();
    }

    Samples::Stage& _stage;
    UIManager& _windows = *UIManager::Instance();
    const UIName _name;
    const Engine::DataPtr _data;
    std::vector<Control> _controls;
};

/// A change of scenes would take the sample's objects away.
struct SceneKeeper : Engine::Tracked, Scene::IChangeSceneProcessor {
    using Type = Scene::SceneType;
    Scene::PrepareState PrepareProcess(Type, Type, const Scene::SceneBundle&) override {
        return Scene::PrepareState::Fail;
    }
    Engine::Routine LoadingProcess(Type, Type, Scene::SceneBundle) override { co_return; }
    float InitProcess(Type, Type, const Scene::SceneBundle&) override { return 1; }
};

bool IsDueToTheStage(std::string_view error) {
    constexpr std::string_view signs[]{
        "UI Template Loading Failed",     // a window that the game does not have yet
        "Handler is null",                // a stage has nothing that helps with a change of scenes
        "No login server is configured",  // a stage has no list of servers
        "GameApp not ready",              // nor has it an application that starts
        "asset bundle manager is not ready",
        "eEC_General_FailToFindTheKey",  // the server does not know what a sample has made up
        "eEC_Guild_RallyNotExist",
        "eEC_Mail_InvalidReceiver",
        "eEC_Mini_NoSuchPlayer",
        "eEC_Reinforcement_NotFound",
        "eEC_Troop_InvalidDestAreaObj",
        "eEC_Weapon_InvalidAreaObject",
        "eEC_Troop_InvalidTargetType",
        "eEC_Troop_InvalidAreaObjectId",
        "Close SpeedUpItemUseUI",  // an earlier press has finished the job
    };
    return std::ranges::any_of(signs, [error](std::string_view sign) { return error.find(sign) != error.npos; });
}

class EveryControl : public testing::TestWithParam<std::size_t> {};

TEST_P(EveryControl, LeavesNoErrorNoMaskAndNoPause) {
    std::vector<std::string> errors;
    SceneKeeper sceneKeeper;
    Samples::Stage stage(Samples::All()[GetParam()]);
    const auto* const window = stage.Window().Get<UIRootHandler>();
    if (!window || !window->IsVisible()) return;  // the kit's own samples
    Input::InputManager::Instance()->Initialize();
    Scene::SceneManager::Instance()->AddChangeSceneProcessor(sceneKeeper);
    stage.GetLog().AddListener([&](Engine::LogLevel level, std::string_view text) {
        if (level >= Engine::LogLevel::Error && !IsDueToTheStage(text)) errors.emplace_back(text);
    });

    Presser presser(stage, *window);
    presser.PressAll();
    presser.PressAll();
    EXPECT_THAT(errors, testing::IsEmpty());
    EXPECT_THAT(WhoHoldsTheMask(), testing::IsEmpty());
    EXPECT_TRUE(stage.Service<Engine::Fingers>().IsEnabled());
}

INSTANTIATE_TEST_SUITE_P(EveryWindow, EveryControl, testing::Range(std::size_t(0), Samples::All().size()),
                         [](const auto& test) {
                             return Samples::All()[test.param].window + "_" + Samples::All()[test.param].mode;
                         });

}  // namespace
}  // namespace Utility::UI
