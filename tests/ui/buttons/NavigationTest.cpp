// Buttons that open, close and leave windows.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/scenes/TestScenes.h"
#include "engine/template/Operations.h"
#include "ui/buttons/UIHomeButton.h"
#include "ui/buttons/UiSwitch.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/WindowWorld.h"

namespace Utility::UI {

// Notes the call to close without hiding itself, so a test can tell that the window's own
// operation was used.
class TestBuildingFocus : public NotingWindow {
public:
    void OnCloseUiClick() { Notes().push_back("closes"); }
};
ENGINE_COMPONENT(TestBuildingFocus);
ENGINE_OPERATION(TestBuildingFocus, OnCloseUiClick);

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class NavigationTest : public testing::Test {
protected:
    // The key is set before the step, so the switch already has its name when the world first runs
    // it.
    UiSwitch& MakeSwitch(const std::string& name) {
        auto& made = Engine::SceneObject::Create("button").Add<UiSwitch>();
        made.UIKey = name;
        world.Step();
        return made;
    }

    WindowWorld world;
};

TEST_F(NavigationTest, ASwitchOpensAndClosesItsWindow) {
    auto& window = world.Open(UIName::ShelterUI);
    UiSwitch& button = MakeSwitch("ShelterUI");
    button.HideUi();
    EXPECT_FALSE(window.IsVisible());
    // Repeated calls must have no effect: hiding or destroying a hidden window and showing a
    // visible one add no notes, so seven calls leave just four.
    button.HideUi();
    button.DestroyUi();
    button.ShowUi();
    button.ShowUi();
    EXPECT_TRUE(window.IsVisible());
    button.DestroyUi();
    EXPECT_FALSE(window.IsVisible());
    EXPECT_TRUE(world.windows.IsSettingExist(UIName::ShelterUI)) << "it stays loaded";
    EXPECT_THAT(NotingWindow::Notes(),
                ElementsAre("ShelterUI shows", "ShelterUI hides", "ShelterUI shows", "ShelterUI hides"));
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(NavigationTest, ASwitchTellsWhenItsWindowIsMissing) {
    MakeSwitch("PiggyDetailUI").ShowUi();  // a part of another window
    // The message need not be up when ShowUi returns, so the world is pumped until it is.
    EXPECT_TRUE(world.PumpUntil([] { return MessageBoxManager::Instance()->IsShowing(); }));
}

// Three kinds of window are open: one with its own close operation, one marked "backtrack" and a
// plain one. The button runs the operation of the first, hides the second and leaves the third
// alone.
TEST_F(NavigationTest, TheHomeButtonClosesWhatComesBack) {
    auto& button = Engine::SceneObject::Create("home").Add<UIHomeButton>();
    auto& building = world.Open<TestBuildingFocus>(UIName::BuildingFocusUI);
    auto& fleet = world.Open(UIName::FleetUI, R"("backtrack": true)");
    auto& chat = world.Open(UIName::ChatUI);
    // Opening the windows left notes as well, and these would precede the ones that the click
    // makes.
    NotingWindow::Notes().clear();
    button.OnClick();
    EXPECT_THAT(NotingWindow::Notes(), ElementsAre("closes", "FleetUI hides"));
    // The building window is still visible because its operation here merely takes a note.
    EXPECT_TRUE(building.IsVisible() && chat.IsVisible());
    EXPECT_FALSE(fleet.IsVisible());
}

TEST(UIHomeButton, LeavesABattle) {
    Scene::TestScenes world;
    world.manager->StartFromSceneType(Scene::SceneType::BattleScene);
    Engine::SceneObject::Create("home").Add<UIHomeButton>().OnClick();
    // Only the scene that is being headed for is checked, not the arrival there.
    EXPECT_EQ(world.manager->GoingToSceneType(), Scene::SceneType::MainScene);
}

}  // namespace
}  // namespace Utility::UI
