/*
 * Builds DebugController components from template JSON and checks, by the lines a log listener
 * collects, how their data steers the output of Debug. Load makes a new scene object at each call,
 * and Lines empties the collection, so each expectation sees only what was logged since the one
 * before.
 */
#include "core/debug/DebugController.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/template/Template.h"

namespace Utility::Log {
namespace {

using CommonUtility::Debug;
using CommonUtility::LogTag;
using testing::ElementsAre;

class DebugControllerTest : public testing::Test {
protected:
    DebugControllerTest() {
        world.GetLog().AddListener([this](Engine::LogLevel, std::string_view text) { lines.emplace_back(text); });
    }
    // Takes the inside of the component's JSON object without its braces; the text around it opens
    // and closes three levels. The component belongs to the world, so the reference must not
    // outlive it.
    DebugController& Load(const std::string& fields) {
        const auto made = world.Service<Engine::Templates>().Read(
            R"({"name": "Log", "components": {"DebugController": {)" + fields + "}}}", "the test");
        return *made->Instantiate().Get<DebugController>();
    }
    std::vector<std::string> Lines() { return std::exchange(lines, {}); }

    Engine::TestWorld world;
    std::vector<std::string> lines;
};

TEST_F(DebugControllerTest, SceneDataShapesTheLog) {
    DebugController& controller = Load(R"("_isShowTagString": false, "_list": [
        {"tagName": "Network", "visible": {"Info": false}},
        {"tagName": "System", "tagColor": true, "color": "#0A80FFFF"}])");
    Debug::Log("a", LogTag::Network);
    Debug::LogWarning("b", LogTag::Network);
    Debug::Log("c", LogTag::System);
    // "a" falls to the Info flag of Network, "b" is a warning and passes, and "c" gets the colour
    // of its tag.
    EXPECT_THAT(Lines(), ElementsAre("b", "<color=#0A80FFFF>c</color>"));
    // The log holds the same pack as the controller, so a changed flag works without another call
    // to a setter.
    controller.TagList()[0]->visible->Info = true;
    Debug::Log("d", LogTag::Network);
    EXPECT_THAT(Lines(), ElementsAre("d")) << "the log shares the packs";

    Load(R"("_isShowTagString": false)");
    Debug::Log("e", LogTag::System);
    EXPECT_THAT(Lines(), ElementsAre("<color=#0A80FFFF>e</color>")) << "an empty list leaves the tags alone";
}

TEST_F(DebugControllerTest, ItSaysWhenInfoLinesGoOffAndOn) {
    DebugController& controller = Load(R"("_isShowTagString": false)");
    controller.SetShowLogs(std::make_shared<VisiblePack>(false, true, true, true));
    Debug::Log("hidden");
    Debug::LogWarning("shown");
    controller.SetShowLogs(VisiblePack::All());
    // The OFF notice comes through although it announces that info lines stop, and only the
    // warning follows until they are back.
    EXPECT_THAT(Lines(), ElementsAre("Show Log OFF", "shown", "Show Log ON"));
}

TEST_F(DebugControllerTest, ATagWithTwoSettingsIsRefused) {
    DebugController& controller = Load(R"("enabled": false, "_list": [{"tagName": "UI"}, {"tagName": "UI"}])");
    EXPECT_THROW(controller.SetVisibility(), std::invalid_argument);
    // With tagColor off in both entries no colour is claimed twice, so this passes; the loop below
    // turns both on and the same call throws.
    controller.SetTagColor();
    for (auto& setting : controller.TagList()) setting->tagColor = true;
    EXPECT_THROW(controller.SetTagColor(), std::invalid_argument);
}

}  // namespace
}  // namespace Utility::Log
