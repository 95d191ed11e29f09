/*
 * The custom part of the app configuration arrives as JSON text inside `rawString`, and these
 * tests check how it turns into typed records. Values are read leniently, but text of the wrong
 * shape gives an empty result and one complaint.
 */
#include "account/sdk/OrvSdkRecords.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"

namespace OrvSdk {
namespace {

class OrvSdkRecordsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    ORVAppConfig config;
};

TEST_F(OrvSdkRecordsTest, TheCustomPartOfTheConfigurationIsRead) {
    config.rawString = R"({
        "update": {"isMaintain": {"state": "1"}, "whiteIdList": "a,b,,c"},
        "LoginBox": {"VERIFIED": 1, "version": null, "unknown": []},
        "LoginServer": [{"host": "one.example", "port": 7000}, {"host": "two.example", "port": "7001"}],
        "Messages": {"content": {"maintain": "Back at {1}"}}})";
    CustomConfig custom = config.CustomConfig();
    EXPECT_EQ(custom.Update.isMaintain.state, "1");
    EXPECT_EQ(custom.LoginBox.verified, "1") << "services write numbers as they like";
    EXPECT_EQ(custom.LoginBox.version, "");
    ASSERT_EQ(custom.LoginServer.size(), 2u);
    EXPECT_EQ(custom.LoginServer[0].port, "7000");
    EXPECT_EQ(custom.Messages.content.maintain, "Back at {1}");

    // The empty entry between two commas is kept, so "a,b,,c" gives four.
    EXPECT_THAT(custom.Update.WhiteList(), testing::ElementsAre("a", "b", "", "c"));
    custom.Update.whiteIdList = "d";
    // The list is split once and then remembered: a later change of the text to "d" still gives
    // the four old entries.
    EXPECT_EQ(custom.Update.WhiteList().size(), 4u);
    EXPECT_THAT(MaintainInfo().WhiteList(), testing::IsEmpty());
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(OrvSdkRecordsTest, ABrokenCustomPartIsLoggedAndEmpty) {
    // Having no custom text is normal and must not be logged.
    EXPECT_EQ(config.CustomConfig().LoginBox.verified, "");
    EXPECT_THAT(world.complaints, testing::IsEmpty());
    // Plain text, a list in place of the object, and an object where the servers should be a list.
    // In the second case "verified" is readable, yet it is dropped too: the part is taken as a
    // whole or not at all.
    for (const char* broken : {"down for today", R"({"LoginBox": {"verified": "1"}, "LoginServer": {}})", "[]"}) {
        config.rawString = broken;
        EXPECT_EQ(config.CustomConfig().LoginBox.verified, "") << broken;
        EXPECT_EQ(std::exchange(world.complaints, {}).size(), 1u) << broken;
    }
}

}  // namespace
}  // namespace OrvSdk
