#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/CommonNames.h"
#include "engine/ObjectNamed.h"
#include "engine/ui/Button.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/Image.h"
#include "events/bus/EventSystem.h"
#include "services/input/InputManager.h"
#include "tables/TestTables.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/hooks/FocusGuiPlugin.h"
#include "tutorial/hooks/PluginManager.h"
#include "tutorial/perform/PerformController.h"
#include "tutorial/perform/clip/CaptureClipController.h"
#include "ui/windows/WindowWorld.h"

/// Plays lessons that a test writes, with the content's windows and a finger.
///
///     Play({"101|1|0|0|{Newbie_Talk_1}", "102|10|0|0|Farm"});  // id, type, main value, sub value, content
///     world.Tap(Middle);
class LessonWorld : public testing::Test {
protected:
    static constexpr Engine::Vector2 Middle{500, 250};

    LessonWorld() {
        input.Initialize();
        window.GetObject().Add<Engine::GraphicRaycaster>();
        world.StartRoutine(NewbieManager::Instance()->Initialize());
        world.PumpUntil([] { return NewbieManager::Instance()->ClipController() != nullptr; });
    }

    void Play(std::initializer_list<std::string_view> steps) {
        tables.Load<TableManager::PerformSettings>("ID|Type|MainValue|SubValue|Content", steps);
        tables.Load<TableManager::TeachSettings>("TeachID|SourceType|MainValue|SubValue|PerformId|NextTeach",
                                                 {"1|8|1|0|1|0"});
        ended = false;
        ASSERT_TRUE(NewbieManager::Instance()->RunTeach(1, {{&owner, [this] { ended = true; }}}));
    }
    /// Lets templates load in real time.
    bool Until(const std::function<bool()>& condition) { return world.PumpUntil(condition); }
    bool Shows(UIName window) {
        return Until([this, window] { return world.windows.IsShow(window); });
    }
    /// The lesson has ended, has given back all that it had paused, and points at nothing.
    bool IsOver() {
        return Until([this] { return ended; }) && !NewbieManager::Instance()->PerformController().IsBusy() &&
               !IsPaused() && !world.windows.IsShow(UIName::NewbieMaskUI) && !Hand().IsActive();
    }
    /// With which lessons point.
    static Engine::SceneObject& Hand() {
        return ObjectNamed(NewbieManager::Instance()->ClipController()->GetObject(), "_cursor");
    }
    bool IsPaused() {
        return input.GetObject().GetInChildren<Engine::GraphicRaycaster>(Engine::Inactive::Include)->IsEnabled();
    }

    /// In a window, with a hook of this name. It notes its clicks.
    Engine::SceneObject& MakeButton(const std::string& name, Engine::Rect place) {
        auto& button = world.Make<Engine::Image>(name, place, &window.GetObject()).GetObject().Add<Engine::Button>();
        button.onClick.Add(&owner, [this] { ++clicks; });
        button.GetObject().Add<FocusGuiPlugin>().SetPluginName(name);
        return button.GetObject();
    }

    TableManager::TestTables tables;
    Utility::UI::WindowWorld world;
    Utility::Input::InputManager& input = *Utility::Input::InputManager::Instance();
    Utility::UI::NotingWindow& window = world.Open(UIName::ShelterUI, R"("sortingLayer": 2)");
    Engine::Tracked owner;
    bool ended = false;
    int clicks = 0;
};
