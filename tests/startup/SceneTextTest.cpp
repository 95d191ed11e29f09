/*
 * Pins the text that DescribeScenes makes of a world's windows. Two tests hang Text objects under
 * a bare canvas and compare the whole result; the last looks for what must be missing.
 */
#include "startup/SceneText.h"

#include <gmock/gmock.h>

#include "engine/TestWorld.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "ui/loading/LoadingMaskManager.h"
#include "ui/windows/WindowWorld.h"

namespace {

TEST(SceneTextTest, ALineOfTheChatCannotSteerTheTerminalNorPassForOutput) {
    Engine::TestWorld world;
    auto& window = Engine::SceneObject::Create("ChatUI").Add<Engine::Canvas>().GetObject();
    // The escape and the bell each become U+FFFD and the line break a space, so the chat cannot
    // open an output line of its own.
    Engine::SceneObject::Create("line", &window).Add<Engine::Text>().SetText("Ahoy\x1b]0;I was here\a\nMainScene:");
    EXPECT_EQ(DescribeScenes(world.GetScenes()), "  ChatUI: Ahoy\uFFFD]0;I was here\uFFFD MainScene:\n");
}

TEST(SceneTextTest, MarkupIsNoPartOfTheWords) {
    Engine::TestWorld world;
    auto& window = Engine::SceneObject::Create("HUD").Add<Engine::Canvas>().GetObject();
    // Tags vanish, but a lone bracket and the bracketed 3 stay. The quad leaves its name.
    for (const char* const text : {"UTC <mspace=2.75em>8:05</mspace>", "<b><color=#FF8000>1 < 2</color></b> <3>",
                                   "Ahoy <quad name=\U0001F6A2 size=25 width=1 />"})
        Engine::SceneObject::Create("line", &window).Add<Engine::Text>().SetText(text);
    EXPECT_EQ(DescribeScenes(world.GetScenes()), "  HUD: UTC 8:05 | 1 < 2 <3> | Ahoy \U0001F6A2\n");
}

TEST(SceneTextTest, TheMaskThatStopsTapsIsNoWindow) {
    Utility::UI::WindowWorld world;
    const auto start = world.StartRoutine(Utility::LoadingMaskManager::Instance()->Initialize());
    // Before the start is done, a missing mask would prove nothing.
    ASSERT_TRUE(world.PumpUntil([&] { return start.IsDone(); }));
    EXPECT_THAT(DescribeScenes(world.GetScenes()), testing::Not(testing::HasSubstr("LoadingMask")));
}

}  // namespace
