/*
 * Checks the stored settings and the synced transform record against the values they hand out.
 * MakeSetting reads a GameSetting from inline JSON, so the update and language tests start from
 * one known Inner server and two policy addresses without loading the asset. The tests that reach
 * an engine service or a scene object keep a TestWorld alive around them.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/config/BattleSetting.h"
#include "core/config/GameSetting.h"
#include "core/config/SyncTransformData.h"
#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"
#include "engine/template/AssetFields.h"

namespace Utility {
namespace {

GameSetting MakeSetting() {
    GameSetting setting;
    Engine::ReadFields(setting, R"({
        "_serverData": [{"serverName": "old", "serverType": 1, "host": "a", "port": 80, "serverId": "s1"}],
        "_privacyPolicyUrl1": "one",
        "_privacyPolicyUrl2": "two"})");
    return setting;
}

TEST(GameSettingTest, TheBuiltInOneIsWhole) {
    Engine::TestWorld world;
    const auto setting = world.Service<Engine::Assets>().LoadNow<GameSetting>(GameSetting::ResourceFileName);
    ASSERT_TRUE(setting);
    EXPECT_FALSE(setting->ServerDataList().empty());
    for (const char* language : {"en", "zh-TW", "zh-CN"})
        EXPECT_TRUE(setting->GetPrivacyPolicyUrl(language).starts_with("https://"));
}

TEST(GameSettingTest, AnUpdateChangesServersThatLeadElsewhere) {
    GameSetting setting = MakeSetting();
    // Type, host and port equal those of the entry "old"; only the name and id differ. Such a
    // server leads to the same place, so the update counts 0 and the old name stays.
    const ServerHost inner{"new", RemoteServerType::Inner, "a", 80, "s2"};
    EXPECT_EQ(setting.UpdateServerList({}), 0);
    EXPECT_EQ(setting.UpdateServerList({{inner}}), 0);
    EXPECT_EQ(setting.GetServerData(RemoteServerType::Inner)->serverName, "old");

    ServerHost moved = inner, added = inner;
    moved.port = 81;
    added.serverType = RemoteServerType::Public;
    // The new port counts once and the new type counts once. The second copy of added finds its
    // equal already in the list, which makes 2 and not 3.
    EXPECT_EQ(setting.UpdateServerList(std::vector{moved, added, added}), 2);
    const ServerHost& changed = *setting.GetServerData(RemoteServerType::Inner);
    // The parts are "new", "s1" and "81": name and port come from the update, while the entry
    // keeps its own id.
    EXPECT_EQ(changed.serverName + changed.serverId + std::to_string(changed.port), "news181");
    EXPECT_NE(setting.GetServerData(RemoteServerType::Public), nullptr);
    EXPECT_EQ(setting.GetServerData(RemoteServerType::Custom), nullptr);
    EXPECT_EQ(setting.ServerDataList().size(), 2u);
}

TEST(GameSettingTest, ThePrivacyPolicyDependsOnTheExactLanguage) {
    const GameSetting setting = MakeSetting();
    EXPECT_EQ(setting.GetPrivacyPolicyUrl("zh-TW"), "one?lang=tw");
    EXPECT_EQ(setting.GetPrivacyPolicyUrl("zh-CN"), "two?lang=cn");
    // The comparison minds upper and lower case, so "zh-tw" gets the first address without a
    // language query.
    EXPECT_EQ(setting.GetPrivacyPolicyUrl("zh-tw"), "one");
}

TEST(BattleSettingTest, CutscenesNeedGoodGraphics) {
    const Engine::TestWorld world;
    BattleField::BattleSetting setting;
    setting.SetEnableCutScene(true);
    EXPECT_FALSE(setting.EnableCutScene());
    for (const int level : {2, 3, 4}) {
        Engine::Service<BattleField::GraphicsQuality>().getNowQualityLevel = [level] { return level; };
        // Level 2 gives false, 3 and 4 give true.
        EXPECT_EQ(setting.EnableCutScene(), level >= 3);
    }
    // The loop leaves level 4 behind, so only the switch can make this false.
    setting.SetEnableCutScene(false);
    EXPECT_FALSE(setting.EnableCutScene());
}

TEST(SyncTransformDataTest, AnEndThatNobodySetsStaysEmpty) {
    const Engine::TestWorld world;
    SyncTransformData data;
    Engine::SupplyRecord(data, Engine::SceneObject::Create("effect"));
    EXPECT_EQ(data.SyncSource.Get(), nullptr);
    EXPECT_EQ(data.SyncTarget.Get(), nullptr);
}

}  // namespace
}  // namespace Utility
