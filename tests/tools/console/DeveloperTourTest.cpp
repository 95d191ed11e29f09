// The developers' tools as they are used, with a finger. BOWSPRIT_TOUR names a folder for pictures.

#include "base/screens/hud/PortScreen.h"
#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "engine/ui/InputField.h"
#include "ships/ShipSystem.h"
#include "startup/TakePicture.h"

namespace {

class DeveloperTourTest : public PortScreen {
protected:
    // Reads the texts under one named list of a window, in the order they stand there.
    static std::vector<std::string> Lines(UIName window, std::string_view list) { return TextsOf(Named(window, list)); }
};

TEST_F(DeveloperTourTest, ACommandBringsShipsAndBothSidesAgree) {
    Enter();
    world.Service<Engine::Assets>().LoadNow<Engine::Template>("CommonTemplates/DeveloperTools")->Instantiate();
    PlayFor(1);
    auto& input = world.Service<Engine::Input>();
    // The panel opens at a long press near the right edge. The finger has to stay down through the
    // whole wait: 5.5 seconds are enough, while DebugUITest finds 4.5 too short.
    input.TouchDown(0, {1250, 560});
    PlayFor(5.5);
    input.TouchUp(0, {1250, 560});
    PlayFor(1.5);
    ASSERT_TRUE(IsShown(UIName::DebugUI)) << ShownWindows();
    TakePicture(world, "developer-panel");

    Tap("Actions");
    TakePicture(world, "developer-actions");
    Tap("Console");
    ASSERT_TRUE(IsShown(UIName::PMUI));
    // Taken before the command, so the check holds whatever ships the player starts with.
    const std::int64_t before = Get<ShipSystem>().ShipPower();
    Named(UIName::PMUI, "input").Get<Engine::InputField>()->SetText("pm addship 201 100");
    Tap(UIName::PMUI, "send");
    EXPECT_GT(Get<ShipSystem>().ShipPower(), before);
    // The echo comes back without the leading "pm", and the space at the end belongs to the line.
    // The start of the line is left out of the comparison.
    EXPECT_THAT(Lines(UIName::PMUI, "msgFiller"),
                testing::Contains(testing::EndsWith("Result: 1, echo: addship 201 100, callback: addship 201 100 ")));
    TakePicture(world, "developer-console");
    Windows().DestroyUI(UIName::PMUI);

    Tap("Power");
    Tap("Compare");
    TakePicture(world, "developer-power");
    // One line for each source of power, numbered 0 to 7. The client's column must have the same
    // texts in the same order.
    const std::vector<std::string> server = Lines(UIName::DebugUI, "messages");
    EXPECT_EQ(server.size(), 8u);
    EXPECT_EQ(Lines(UIName::DebugUI, "messagesClient"), server);
}

}  // namespace
