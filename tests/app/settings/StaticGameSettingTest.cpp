/*
 * Checks the built-in game setting and the two uses of its server list: finding the address of a
 * newer application, and being replaced by the list of a patch configuration. Settings made on the
 * spot are filled by Engine::ReadFields from JSON that uses the field names. The last test runs
 * the file name patterns of UtilSetting over sample names.
 */
#include "app/settings/StaticGameSetting.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <regex>

#include "app/settings/UtilSetting.h"
#include "engine/TestWorld.h"
#include "engine/template/AssetFields.h"

namespace Utility {
namespace {

using ORVUtility::RuntimePlatform;
using Url = PatchServerData::PatchUrl;

TEST(StaticGameSettingTest, TheBuiltInOneIsWhole) {
    const Engine::TestWorld world;
    const StaticGameSetting* const setting = StaticGameSetting::Instance();
    ASSERT_TRUE(setting);
    EXPECT_TRUE(setting->CurrentServer());
    EXPECT_GE(setting->AssetBundleManagerSetting().MaxDownloadingTask(), 1);
    EXPECT_GE(setting->AssetBundleManagerSetting().BundleWorkerCount(), 1);
    EXPECT_TRUE(setting->KeepScreenOn());
    EXPECT_FALSE(setting->FatigueSystemOn());
}

TEST(StaticGameSettingTest, KnowsWhereANewerApplicationIs) {
    const Engine::TestWorld world;
    StaticGameSetting setting;
    EXPECT_EQ(setting.GetApkUrl(), "");
    // Server type and platform must both match: "inner" has the right platform on the wrong
    // server, "ios" the right server but the wrong platform.
    Engine::ReadFields(setting, R"({"_buildVersion": {"_serverType": 3}, "_serverDataList": [
        {"serverType": 1, "platforms": [{"platform": 11, "apkUrl": "inner"}]},
        {"serverType": 3, "platforms": [{"platform": 8, "apkUrl": "ios"}, {"platform": 11, "apkUrl": "android"}]}]})");
    EXPECT_EQ(setting.GetApkUrl(), "android");
    Engine::ReadFields(setting, R"({"_serverDataList": [{"serverType": 3}]})");
    EXPECT_EQ(setting.GetApkUrl(), "");
}

TEST(StaticGameSettingTest, TakesOverServersThatChanged) {
    const Engine::TestWorld world;
    StaticGameSetting setting;
    Engine::ReadFields(setting, R"({"_serverDataList": [{"serverType": 1, "baseUrl": "a", "configUrl": "c"}]})");
    PatchConfiguration patch;
    patch.patchServerList = {{{"", RemoteServerType::Inner, "a"}, "c", {}}};
    EXPECT_EQ(setting.UpdatePatchServer(nullptr), 0);
    // The patch describes the same server as the fields read above, so nothing counts as changed;
    // a null patch gives 0 as well.
    EXPECT_EQ(setting.UpdatePatchServer(&patch), 0);
    patch.patchServerList[0].platforms = {Url{RuntimePlatform::Android, "b", "", ""}};
    patch.patchServerList.push_back({{"", RemoteServerType::Public, "p"}, "", {}});
    // One server gained a platform and one is new, which makes 2. Afterwards the list equals that
    // of the patch, so the same call then returns 0.
    EXPECT_EQ(setting.UpdatePatchServer(&patch), 2);
    EXPECT_THAT(setting.ServerDataList(), testing::ElementsAreArray(patch.patchServerList));
    EXPECT_EQ(setting.UpdatePatchServer(&patch), 0);
}

TEST(UtilSettingTest, KnowsTheNamesOfModelFiles) {
    struct Case {
        const char *pattern, *name;
        bool matches;
    };
    // regex_search accepts a match anywhere in the name, so each pattern has to rule out the wrong
    // level or lod number itself.
    for (const Case& c : {Case{UtilSetting::shipAvatarFileMatch, "bt001_Lv3", true},
                          Case{UtilSetting::shipAvatarFileMatch, "bt001_Lv6", false},
                          Case{UtilSetting::avatarMatch, "sub012_w_004_lod2", true},
                          Case{UtilSetting::avatarMatch, "sub012_w_004_lod3", false}})
        EXPECT_EQ(std::regex_search(c.name, std::regex(c.pattern)), c.matches) << c.name;
}

}  // namespace
}  // namespace Utility
