/*
 * Exports the notification icons three times, with a device that fails, one that works and nothing
 * left to do, and checks that an icon is sent until it succeeds and not again after that.
 */
#include "app/loading/NotificationIcons.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/TestSdk.h"
#include "engine/device/Folders.h"
#include "engine/render/Picture.h"

namespace {

using testing::Each;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

TEST(NotificationIconsTest, TheDeviceGetsNewIconsOnce) {
    Engine::TestWorld world;
    Engine::Folders& folders = world.Service<Engine::Folders>();
    // Read before the content folder is moved, then copied into the new one, which would otherwise
    // lack this configuration.
    const std::string configuration = Engine::ReadFile(folders.content / "Config/LoadConfigSaveData.asset");
    folders.content = world.folder.path / "content";
    world.folder.Write("content/Config/LoadConfigSaveData.asset", configuration);
    Engine::Texture picture(2, 2);
    picture.pixels.resize(4);
    world.folder.Write("content/Ship.png", Engine::EncodePng(picture));
    // Icon 12 has a picture and can be exported. Icon 13 names no texture, so it ends in a
    // complaint and must not keep 12 from being sent.
    world.folder.Write("content/Assets/PublicAssets/Icons/AutoGen/NotificationIconCollection.asset",
                       R"({"list": [{"iconId": 12, "texture": "Ship.png", "updateTime": 5000000000},
                                    {"iconId": 13, "updateTime": 1}]})");
    OrvSdk::TestSdk sdk(world);
    auto& device = world.Service<Engine::DeviceClasses>();
    // The first export fails on the device. It must not be recorded as done, or the second would
    // send nothing.
    device.Define("exportNotificationIcon", [] { throw std::runtime_error("The device is busy"); });
    NotificationIcons::Export();
    world.Skip(0.5);
    sdk.Answers("exportNotificationIcon", {});
    NotificationIcons::Export();
    world.Skip(0.5);
    // One call for two icons, since 13 fails before it reaches the device. Looking at the calls
    // also empties the list for the check at the end.
    EXPECT_THAT(sdk.Calls(), testing::AllOf(SizeIs(1), Each(HasSubstr("icon_12.png"))));
    EXPECT_TRUE(std::filesystem::exists(folders.data / "icon_12.png"));
    EXPECT_THAT(world.complaints, testing::Contains(HasSubstr("export failed iconId: 13")));
    // The updateTime of icon 12 is the same as before, so nothing is sent.
    NotificationIcons::Export();
    world.Skip(0.5);
    EXPECT_THAT(sdk.Calls(), IsEmpty());
}

}  // namespace
