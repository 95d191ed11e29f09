#include "opengl/Window.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "startup/window/TestDisplay.h"

namespace {

TEST(WindowTest, OpensWithinTheDisplay) {
    struct Case {
        int width, height, expectedWidth, expectedHeight;
    };
    for (const auto& [width, height, expectedWidth, expectedHeight] :
         {Case{1280, 800, 1280, 720}, Case{1024, 768, 1024, 720}, Case{800, 480, 800, 480}}) {
        const TestDisplay display(width, height);
        Engine::TestWorld world;
        world.Service<Engine::Window>();
        world.Skip(0.1, 0.01);
        const Engine::Screen& screen = world.Service<Engine::Device>().screen;
        EXPECT_EQ(screen.width, expectedWidth);
        EXPECT_EQ(screen.height, expectedHeight);
    }
}

}  // namespace
