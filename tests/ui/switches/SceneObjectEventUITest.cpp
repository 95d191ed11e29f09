/*
 * Switches an object off and on through one component and checks that another reports each change.
 */
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "ui/switches/SceneObjectEventUI.h"
#include "ui/switches/SceneObjectReverse.h"

namespace {

TEST(SceneObjectEventUITest, TellsWhenItsObjectIsSwitched) {
    Engine::TestWorld world;
    Engine::SceneObject& object = Engine::SceneObject::Create("object");
    auto& events = object.Add<SceneObjectEventUI>();
    std::string heard;
    events.onEnable.Add(&events, [&] { heard += "on "; });
    events.onDisable.Add(&events, [&] { heard += "off "; });
    auto& reverse = object.Add<SceneObjectReverse>();
    reverse.OnClick();
    reverse.OnClick();
    // SetActiveReverse(true) switches the object off; the repetition changes nothing, so no second
    // "off" is heard.
    reverse.SetActiveReverse(true);
    reverse.SetActiveReverse(true);
    EXPECT_EQ(heard, "off on off ");
}

}  // namespace
