/*
 * Checks the facts about the device, the calls between the engine and named device methods, and
 * the random numbers. A TestWorld supplies the services, and its content folder is set before the
 * Device service is first asked for, because the facts are expected from Config/Device.json there.
 * DeviceClasses works in both directions: Call runs a defined method at once, while Answer hands a
 * message to a scene object that hears it in the next step. Bad content and answers without a
 * receiver end up in world.complaints instead of being thrown.
 */
#include "engine/device/Device.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "engine/TestWorld.h"
#include "engine/device/DeviceClasses.h"
#include "engine/template/Operations.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST(Device, FactsComeFromTheContentOrAreThoseOfAPhone) {
    TestWorld world;
    world.Service<Folders>().content = world.folder.path;
    world.folder.Write("Config/Device.json",
                       R"({"platform": "Windows", "memory": 512, "screen": [800, 400], "network": "None"})");
    const Device& device = world.Service<Device>();
    EXPECT_EQ(device.facts.platform, Platform::Windows);
    EXPECT_EQ(device.facts.memory, 512);
    // The file says nothing of the shader level, so the default stays.
    EXPECT_EQ(device.facts.shaderLevel, SystemFacts().shaderLevel);
    // Two numbers for the screen give a safe area that covers it whole.
    EXPECT_EQ(device.screen.safeArea, (Rect{{0, 0}, {800, 400}}));
    EXPECT_EQ(device.network, Network::None);
    EXPECT_THAT(world.complaints, IsEmpty());
    // The default differs from the file's platform, so Windows above can only have come from the
    // file.
    EXPECT_EQ(SystemFacts().platform, Platform::Android);
}

TEST(Device, AWrongFactIsNamed) {
    // One case misspells a key, the other gives a known key an impossible value; the complaint
    // must name the key and the file in both.
    for (const auto& [text, complaint] :
         {std::pair{R"({"memroy": 512})", "memroy"}, {R"({"platform": "Amiga"})", "platform"}}) {
        TestWorld world;
        world.Service<Folders>().content = world.folder.path;
        world.folder.Write("Config/Device.json", text);
        world.Service<Device>();
        EXPECT_THAT(world.complaints, ElementsAre(testing::AllOf(HasSubstr("Device.json"), HasSubstr(complaint))));
    }
}

TEST(DeviceClasses, MethodsOfTheActivityAreCalledByName) {
    TestWorld world;
    auto& classes = world.Service<DeviceClasses>();
    std::vector<std::string> calls;
    classes.Define("localNotify", [&calls](int id, std::int64_t time, const std::string& title) {
        calls.push_back(std::to_string(id) + " " + std::to_string(time) + " " + title);
    });
    classes.Define("getVersionCode", [] { return 12; });
    // This number would fit into an int as well; the cast makes the argument 64 bits wide like the
    // parameter.
    classes.Call("localNotify", 7, std::int64_t(1483228800), "Port");
    EXPECT_THAT(calls, ElementsAre("7 1483228800 Port"));
    EXPECT_EQ(classes.Call<int>("getVersionCode"), 12);
    // Names are compared with their case: the small c makes this an unknown method.
    EXPECT_THROW(classes.Call("getVersioncode"), UnknownDeviceMethod);
    // A known method with an argument too many fails differently from an unknown one.
    EXPECT_THROW(classes.Call("getVersionCode", 1), WrongValue);
}

struct Facade : Component {
    void OnLogin(const std::string& session) { heard.push_back(session); }
    void OnClosed() { heard.push_back("closed"); }
    std::vector<std::string> heard;
};
ENGINE_COMPONENT(Facade);
ENGINE_OPERATION(Facade, OnLogin);
ENGINE_OPERATION(Facade, OnClosed);

TEST(DeviceClasses, TheDeviceAnswersAnObjectFromAnyThread) {
    TestWorld world;
    SceneObject& root = SceneObject::Create("services");
    auto& facade = SceneObject::Create("(singleton) Facade", &root).Add<Facade>();
    auto& classes = world.Service<DeviceClasses>();
    // Joining at once means that the four answers are handed in, in this order, before the first
    // check.
    std::thread([&classes] {
        classes.Answer("(singleton) Facade", "OnLogin", "captain");
        classes.Answer("(singleton) Facade", "OnClosed");
        classes.Answer("(singleton) Facade", "OnLogout");
        classes.Answer("nobody", "OnLogin");
    }).join();
    // Nothing is heard on the foreign thread; the answers wait for the step, which the test's own
    // thread runs.
    EXPECT_THAT(facade.heard, IsEmpty());
    world.Step();
    EXPECT_THAT(facade.heard, ElementsAre("captain", "closed"));
    // A failed answer does not keep the next one from being tried.
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("OnLogout"), HasSubstr("nobody")));
}

TEST(Random, DrawsFromTheWholeRangeAndRepeatsAfterASeed) {
    TestWorld world;
    Random& random = world.Service<Random>();
    std::set<int> drawn;
    // The upper bound is left out for whole numbers, so 3 must not occur. With 200 even draws from
    // five values, the chance of missing one is negligible.
    for (int i = 0; i < 200; ++i) drawn.insert(random.Between(-2, 3));
    EXPECT_THAT(drawn, ElementsAre(-2, -1, 0, 1, 2));
    // An empty range gives its lower bound.
    EXPECT_EQ(random.Between(4, 4), 4);
    random.Seed(9);
    const float first = random.Between(1.f, 1.5f);
    EXPECT_TRUE(first >= 1 && first <= 1.5f);
    random.Seed(9);
    EXPECT_EQ(random.Between(1.f, 1.5f), first);
}

}  // namespace
}  // namespace Engine
