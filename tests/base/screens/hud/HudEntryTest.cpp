/*
 * Checks that an entry whose key names no window switches itself off, while one with an existing
 * window stays.
 */
#include "base/screens/hud/HudEntry.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/object/SceneObject.h"

namespace {

TEST(HudEntry, IsGoneWhileTheGameHasNoSuchWindow) {
    Engine::TestWorld world;
    for (const auto& [window, isThere] : {std::pair("MainUI", true), {"NoSuchUI", false}}) {
        Engine::SceneObject& entry = Engine::SceneObject::Create("entry");
        // Inactive until the key is set, so that the component wakes with it.
        entry.SetActive(false);
        entry.Add<HudEntry>().UIKey = std::string(window);
        entry.SetActive(true);
        world.Step();
        EXPECT_EQ(entry.IsActiveSelf(), isThere) << window;
    }
}

}  // namespace
