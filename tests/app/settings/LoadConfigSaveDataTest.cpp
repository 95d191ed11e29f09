#include "app/settings/LoadConfigSaveData.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <stdexcept>

#include "app/settings/StaticGameSetting.h"
#include "engine/TestWorld.h"
#include "engine/device/Device.h"

namespace Utility::Resource {
namespace {

/// An application with settings of the test's own.
struct Application : Engine::TestWorld {
    Application(const std::string& configs, const std::string& servers) {
        Service<Engine::Folders>().content = folder.path;
        folder.Write("Config/LoadConfigSaveData.asset", "{" + configs + "}");
        folder.Write("Config/StaticGameSetting.asset",
                     R"({"_buildVersion": {"_serverType": 1}, "_serverDataList": [)" + servers + "]}");
        Service<Engine::Device>().facts.applicationVersion = "1.2.3";
    }
};

TEST(LoadConfigTest, TheAddressNamesPlatformEnvironmentAndVersion) {
    struct Case {
        const char *prefix, *server, *expected;
    };
    for (const Case& c : {
             Case{"game", R"("baseUrl": "http://a/")", "http://a/game/"},
             Case{"game/", R"("baseUrl": "http://a")", "http://a/game/"},
             Case{"http://a/game", R"("baseUrl": "http://a/")", "http://a/game/"},
             Case{"game", R"("baseUrl": "http://a/", "platforms": [{"platform": 11, "baseUrl": "http://b/"}])",
                  "http://b/game/"},
             Case{"game", R"("baseUrl": "http://a/", "platforms": [{"platform": 8, "baseUrl": "http://b/"}])",
                  "http://a/game/"},
             Case{"http://c", R"("baseUrl": "http://a/", "platforms": [{"platform": 11}])", "http://c/"},
         }) {
        const Application application(
            R"("_androidConfigList": [{"_updateFromServer": true, "_categories": [0], "_prefixUrl": ")" +
                std::string(c.prefix) + "\"}]",
            R"({"serverType": 0, "baseUrl": "http://other/"}, {"serverType": 1, )" + std::string(c.server) + "}");
        EXPECT_EQ(LoadConfigSaveData::ActiveConfigData().FinalPrefixUrl(),
                  c.expected + std::string("Android/Inner/1.2.3/"));
    }
}

TEST(LoadConfigTest, TheAddressFollowsTheEnvironment) {
    Application application(R"("_androidConfigList": [{"_updateFromServer": true, "_categories": [0]}])",
                            R"({"serverType": 1, "baseUrl": "http://a"}, {"serverType": 3, "baseUrl": "http://b"})");
    LoadConfigData& config = LoadConfigSaveData::ActiveConfigData();
    for (int times = 0; times < 2; ++times) EXPECT_THAT(config.FinalPrefixUrl(), testing::StartsWith("http://a/"));
    EXPECT_THAT(application.complaints, testing::ElementsAre(testing::HasSubstr("it needs https"))) << "it is far";
    BuildVersion& build = StaticGameSetting::Instance()->BuildVersion();
    build.SetServerType(RemoteServerType::QATest);
    EXPECT_THAT(config.FinalPrefixUrl(), testing::EndsWith("/QATest/1.2.3/"));
    build.SetServerType(RemoteServerType::Custom);
    EXPECT_THROW(config.FinalPrefixUrl(), std::out_of_range);
}

TEST(LoadConfigTest, EachPlatformHasItsOwnActiveConfiguration) {
    Application application(R"("_activePlatformIndex": [0, 1, 0],
        "_androidConfigList": [{"_name": "one", "_categories": [2]}, {"_name": "two"}],
        "_windowsConfigList": [{"_name": "three", "_categories": [0]}])",
                            "");
    using enum LoadConfigData::Category;
    LoadConfigSaveData& configs = *LoadConfigSaveData::Instance();
    EXPECT_EQ(configs.ActiveConfigData().Name(), "two");
    EXPECT_THAT(configs.ActiveConfigData().Categories(),
                testing::ElementsAre(AssetBundle, EditorDatabase, BuiltinAssets));
    EXPECT_EQ(application.complaints.size(), 1u);  // about the missing categories, once
    EXPECT_FALSE(configs.SwitchActiveConfig(2));
    EXPECT_EQ(configs.GetCurrentPlatformActiveIndex(), 1);
    EXPECT_TRUE(configs.SwitchActiveConfig(0));
    EXPECT_EQ(configs.ActiveConfigData().Name(), "one");
    EXPECT_FALSE(configs.ActiveConfigData().UseAssetBundle());

    Engine::Platform& platform = application.Service<Engine::Device>().facts.platform;
    platform = Engine::Platform::Windows;
    EXPECT_EQ(configs.ActiveConfigData().Name(), "three");
    EXPECT_THAT(configs.ActiveConfigData().FinalPrefixUrl(), testing::EndsWith("/Shipped/Windows/"));
    platform = Engine::Platform::MacEditor;
    EXPECT_FALSE(configs.SwitchActiveConfig(0));
    EXPECT_EQ(configs.GetCurrentPlatformActiveIndex(), 0);
    EXPECT_THROW(configs.ActiveConfigData(), std::out_of_range);
}

TEST(LoadConfigTest, TheBuiltInOneNeedsNoContentServer) {
    Engine::TestWorld world;
    for (const auto platform : {Engine::Platform::Android, Engine::Platform::IOS, Engine::Platform::Windows}) {
        world.Service<Engine::Device>().facts.platform = platform;
        EXPECT_FALSE(LoadConfigSaveData::ActiveConfigData().UseAssetBundle());
        EXPECT_TRUE(LoadConfigSaveData::Instance()->SwitchActiveConfig(1));
        EXPECT_TRUE(LoadConfigSaveData::ActiveConfigData().UseAssetBundle());
        EXPECT_THAT(LoadConfigSaveData::ActiveConfigData().FinalPrefixUrl(), testing::StartsWith("http://127.0.0.1"));
    }
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
}  // namespace Utility::Resource
