/*
 * Checks how the game id follows from language, platform and beta flag, how a key belongs to an
 * id, and how account types are found by name. Where content matters, a test points the world at
 * its own folder before the first question.
 */
#include "account/sdk/OrvGameId.h"

#include <gtest/gtest.h>

#include "account/sdk/ThirdAccountType.h"
#include "engine/TestWorld.h"
#include "engine/device/Device.h"

namespace OrvSdk {
namespace {

TEST(OrvGameId, TellsLanguageDeviceAndPlatform) {
    struct Case {
        Engine::Platform platform;
        int language;
        bool beta;
        std::uint64_t id;
        bool isKnown;
    };
    using enum Engine::Platform;
    // A language or platform without an id of its own borrows one and causes a complaint: on
    // Android, language 3 gets the id of language 1, or that of language 2 in a beta. Windows gets
    // the Android id.
    for (const Case& c : {Case{Android, 1, false, 1000010202, true}, Case{IOS, 1, false, 1000010303, true},
                          Case{IOS, 24, false, 1000240303, true}, Case{Android, 2, true, 1000020252, true},
                          Case{IOS, 2, true, 1000020353, true}, Case{Android, 3, false, 1000010202, false},
                          Case{Android, 3, true, 1000020252, false}, Case{Windows, 1, false, 1000010202, false}}) {
        // A new world for each case starts without complaints, so one case cannot spoil the next.
        Engine::TestWorld world;
        world.Service<Engine::Device>().facts.platform = c.platform;
        EXPECT_EQ(OrvGameId::GetGameId(c.language, c.beta), c.id);
        EXPECT_EQ(world.complaints.empty(), c.isKnown) << c.id;
        EXPECT_EQ(OrvGameId::GetSecretKey(c.id).size(), 32u);
    }
}

TEST(OrvGameId, TheMainlandBuildHasOneIdForAllLanguages) {
    Engine::TestFolder content;
    content.Write("Config/StaticGameSetting.asset", R"({"_buildVersion": {"_chinaMainLand": true}})");
    content.Write("Config/OrvGameIdSetting.asset", R"({"_chinaMainLandId": 77})");
    Engine::TestWorld world;
    // With the mainland flag in this content, language and beta no longer matter.
    world.Service<Engine::Folders>().content = content.path;
    EXPECT_EQ(OrvGameId::GetGameId(1, false), 77u);
    EXPECT_EQ(OrvGameId::GetGameId(2, true), 77u);
}

TEST(OrvGameId, AnUnknownIdHasNoKey) {
    Engine::TestWorld world;
    EXPECT_EQ(OrvGameId::GetSecretKey(5), "");
    EXPECT_EQ(world.complaints.size(), 1u);
}

TEST(OrvGameId, ABuildWithoutIdsHasNone) {
    Engine::TestWorld world;
    world.Service<Engine::Folders>().content = world.folder.path;
    EXPECT_EQ(OrvGameId::GetGameId(1, false), 0u);
    // This id has a key with the usual content, so the empty result comes from the missing
    // settings.
    EXPECT_EQ(OrvGameId::GetSecretKey(1000010202), "");
}

TEST(ThirdAccountType, IsFoundByItsNameOnThePlatform) {
    Engine::TestWorld world;
    // A reference into the device's facts, so each assignment below changes the platform for the
    // next lookup.
    Engine::Platform& platform = world.Service<Engine::Device>().facts.platform;
    EXPECT_EQ(ThirdAccountType::Parse("GAME_CENTER"), &ThirdAccountType::AppleGameCenter);
    EXPECT_EQ(ThirdAccountType::Parse("APPLEGAMECENTER"), nullptr);
    platform = Engine::Platform::IOS;
    EXPECT_EQ(ThirdAccountType::Parse("APPLEGAMECENTER"), &ThirdAccountType::AppleGameCenter);
    platform = Engine::Platform::Windows;
    EXPECT_EQ(ThirdAccountType::Parse("VK"), nullptr);
}

}  // namespace
}  // namespace OrvSdk
