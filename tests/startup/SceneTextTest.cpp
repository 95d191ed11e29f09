#include "startup/SceneText.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"

namespace {

TEST(SceneTextTest, ALineOfTheChatCannotSteerTheTerminal) {
    Engine::TestWorld world;
    auto& window = Engine::SceneObject::Create("ChatUI").Add<Engine::Canvas>().GetObject();
    Engine::SceneObject::Create("line", &window).Add<Engine::Text>().SetText("Ahoy\x1b]0;I was here\a");
    EXPECT_EQ(DescribeScenes(world.GetScenes()), "  ChatUI: Ahoy\uFFFD]0;I was here\uFFFD\n");
}

}  // namespace
