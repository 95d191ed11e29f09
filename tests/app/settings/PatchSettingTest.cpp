/*
 * Checks how a JSON text becomes the bundles of a PatchSetting, how one is found by version and
 * platform, and how they are written out and fetched over HTTP. The fixture's tests share one
 * constant text; ReadSettingFromJsonText returns what it read and also leaves it in bundleData, so
 * a test may look at either. The web test serves that text itself and pumps the world until the
 * reply has shown its effect. The comparison of PatchServerData at the end works on plain values
 * and needs no fixture.
 */
#include "app/settings/PatchSetting.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestServer.h"
#include "engine/TestWorld.h"

namespace Utility {
namespace {

using ORVUtility::RuntimePlatform;

// Bundles 1 and 2 both answer to version 1.0 on platform 11, so a search has to choose between
// them; only bundle 1 lists servers.
constexpr const char* Text = R"({"comment": "later servers may tell more", "Bundles": [
    {"version": "1.0", "platform": 8},
    {"platform": 11, "version": "1.0", "weather": {"wind": 3},
     "remoteServerList": [{"serverName": "sea", "serverType": 1, "host": "h", "port": 7000, "serverId": "s"}],
     "patchServerList": [{"serverType": 2, "baseUrl": "http://a/",
                          "platforms": [{"platform": 11, "apkUrl": "http://apk"}]}]},
    {"version": "1.0", "platform": 11}]})";

class PatchSettingTest : public testing::Test {
protected:
    Engine::TestWorld world;
    const std::shared_ptr<PatchSetting> setting = std::make_shared<PatchSetting>();
};

TEST_F(PatchSettingTest, FindsTheConfigurationOfAVersionAndPlatform) {
    ASSERT_TRUE(setting->ReadSettingFromJsonText(Text));
    const PatchConfiguration* const found = setting->bundleData->GetPatchConfig("1.0", RuntimePlatform::Android);
    ASSERT_EQ(found, &setting->bundleData->Bundles[1]);  // the first of two
    // The text names this server "sea" with the id "s", yet it equals one with neither: name and
    // id do not count in the comparison.
    EXPECT_EQ(found->remoteServerList.front(), (ServerHost{"", RemoteServerType::Inner, "h", 7000, ""}));
    const PatchServerData& server = found->patchServerList.front();
    EXPECT_EQ(server.serverType, RemoteServerType::Program);
    EXPECT_EQ(server.configUrl, "");
    EXPECT_EQ(server.RunningPlatform()->apkUrl, "http://apk");
    // Versions are compared as whole strings, so neither a longer nor a shorter form of "1.0"
    // finds the bundle.
    for (const char* version : {"1.0.0", "1", ""})
        EXPECT_FALSE(setting->bundleData->GetPatchConfig(version, RuntimePlatform::Android)) << version;
}

TEST_F(PatchSettingTest, WhatItWritesItReadsAgainInTheSameOrder) {
    const auto written = setting->ReadSettingFromJsonText(Text);
    const std::filesystem::path file = world.folder.path / "setting.json";
    setting->WriteSettingToJsonFile(file);
    const std::string text = Engine::ReadFile(file);
    // Each find gives the first occurrence of the key, quotes included, so these two lines compare
    // the order in which fields are written.
    EXPECT_LT(text.find("\"baseUrl\""), text.find("\"configUrl\""));
    EXPECT_LT(text.find("\"version\""), text.find("\"platform\""));
    const auto read = setting->ReadSettingFromJsonText(text);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->Bundles[1].patchServerList, written->Bundles[1].patchServerList);
}

TEST_F(PatchSettingTest, ATextThatIsNoneChangesNothing) {
    const auto before = setting->ReadSettingFromJsonText(Text);
    // In turn: nothing at all, an object cut short, an array in place of the object, and a version
    // that is a number instead of a string.
    for (const char* text : {"", "{", "[]", R"({"Bundles": [{"version": 3}]})"}) {
        // Emptied for each text, so that ElementsAre below proves exactly one complaint per
        // failure.
        world.complaints.clear();
        EXPECT_FALSE(setting->ReadSettingFromJsonText(text)) << text;
        EXPECT_EQ(setting->bundleData, before);
        EXPECT_THAT(world.complaints, testing::ElementsAre(testing::HasSubstr("JSON Passing Fail on PatchBundle")));
    }
}

TEST_F(PatchSettingTest, TellsWhatTheServerAnswers) {
    const Engine::TestServer server([](httplib::Server& http) {
        http.Get("/setting",
                 [](const httplib::Request&, httplib::Response& answer) { answer.set_content(Text, "text"); });
        http.Get("/broken",
                 [](const httplib::Request&, httplib::Response& answer) { answer.set_content("{", "text"); });
    });
    std::vector<std::shared_ptr<PatchSetting>> answers;
    const auto ask = [&](const char* path) {
        // The callback is unowned and the lambda writes to a local vector, so both have to be
        // alive when the reply comes; the pump after each request sees to that.
        setting->UpdatePatchSettingFromWeb(
            server.Url(path), Engine::Callback<void(const std::shared_ptr<PatchSetting>&)>::Unowned(
                                  [&](const std::shared_ptr<PatchSetting>& answer) { answers.push_back(answer); }));
    };
    ask("/setting");
    EXPECT_TRUE(world.PumpUntil([&] { return answers.size() == 1; }));
    // No handler is registered for this path, so the server replies with an error and the callback
    // receives a null pointer.
    ask("/missing");
    EXPECT_TRUE(world.PumpUntil([&] { return answers.size() == 2; }));
    ask("/broken");
    // A reply that cannot be parsed does not reach the callback; the complaint is the only sign to
    // wait for, and answers stays at two entries.
    EXPECT_TRUE(world.PumpUntil([&] { return !world.complaints.empty(); }));
    EXPECT_THAT(answers, testing::ElementsAre(setting, nullptr));
    EXPECT_EQ(setting->bundleData->Bundles.size(), 3u);
}

TEST(PatchServerDataTest, IsComparedByWhereItLeads) {
    using Url = PatchServerData::PatchUrl;
    PatchServerData server;
    server.baseUrl = "http://a/";
    server.platforms = {Url{RuntimePlatform::Android, "http://b/", "", "apk"}};
    PatchServerData other = server;
    other.serverName = "another name";
    EXPECT_EQ(server, other);
    other.platforms[0].apkUrl = "newer";
    EXPECT_NE(server, other);
    // Starts again from an equal copy, so that the server type is the only difference.
    other = server;
    other.serverType = RemoteServerType::Custom;
    EXPECT_NE(server, other);
}

}  // namespace
}  // namespace Utility
