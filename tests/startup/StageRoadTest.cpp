// From the home port to the stages and back, by taps.

#include "base/hud/PortScreen.h"
#include "battle/stage/StageUtility.h"

namespace Standin {
namespace {

constexpr int StagesSpace = 3;

class StageRoadTest : public PortScreen {};

TEST_F(StageRoadTest, LeadsFromThePortIntoABattleAndHome) {
    Enter();
    Command("pm setcitybuildinglevel 3 1");
    PlayFor(3);
    LeaveWindows();
    TapSpace(StagesSpace);
    ASSERT_TRUE(PlayUntil([&] { return IsShown(UIName::StageMenuUI); })) << ShownWindows();
    PlayFor(3);
    Tap("Set sail");
    ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::BattleScene); }, 60)) << testing::PrintToString(world.complaints);

    // Whoever leaves a battle comes to the map, and from there into the port.
    PlayFor(3);
    StageUtility::SelectStage(1, false);
    ASSERT_TRUE(PlayUntil([&] { return IsShown(UIName::StageMenuUI); })) << ShownWindows();
    PlayFor(3);
    PressBack();
    EXPECT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); }, 60)) << ShownWindows();
}

}  // namespace
}  // namespace Standin
