/*
 * Checks that a lesson step aimed at a captain's row keeps waiting until that captain appears in
 * the list, and that the row's name follows the captain's id.
 */
#include "tutorial/screens/focus/FocusCaptainPlugin.h"

#include "captains/screens/captain/CaptainClient.h"
#include "tables/player/TutorialSettings.h"
#include "ui/toggles/CommonToggleView.h"

namespace Standin {
namespace {

TEST_F(CaptainClient, ALessonWaitsForACaptainWhoIsNotListedYet) {
    LogIn();
    Engine::SceneObject& window = OpenHeadquarters();
    window.GetInChildren<CommonToggleView>()->InitToggleData(1);
    auto& hook = Engine::SceneObject::Create("Row", &window).Add<FocusCaptainPlugin>();
    hook.SetCaptainId(Finch);
    // The id is padded to two digits, so 6 becomes "06", while 123 below stays as it is.
    EXPECT_EQ(hook.pluginName(), "Captain_06");
    const TableManager::PerformSetting step;
    const Engine::RoutineHandle scrolling = hook.StartRoutine(hook.Execute(step));
    PlayFor(1);
    EXPECT_TRUE(scrolling.IsRunning());
    // Medals for this captain are what brings him into the list, and the waiting routine then ends
    // by itself.
    Grant({{Medals + Finch, 3}});
    PlayFor(1);
    EXPECT_FALSE(scrolling.IsRunning());
    hook.SetCaptainId(123);
    EXPECT_EQ(hook.pluginName(), "Captain_123");
}

}  // namespace
}  // namespace Standin
