/*
 * Lets the server's own players live in alliances for many rounds and checks what they leave
 * behind in the messages an alliance keeps. Both tests change the server's state directly and
 * alternate LiveInAlliances with jumps of its clock, so neither needs a request from a client.
 */
#include "tools/standin/rules/alliance/AllianceLife.h"

#include "alliance/AllianceClient.h"
#include "tables/growth/GuildTechSettings.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Standin {
namespace {

TEST_F(AllianceClient, TheServersPlayersApplyAndThenDoTheirShare) {
    Alliance& gulls = FoundAlliance(OnServer(), "Gulls", "GUL");
    gulls.Data().baseGuildData->needVerify = true;
    const auto natives = Kingdom::Of(server).Natives();
    // The condition is <=, so liveOn(n) plays n + 1 rounds, each followed by 41 seconds.
    const auto liveOn = [&](std::size_t turns) {
        for (std::size_t turn = 0; turn <= turns; ++turn) {
            LiveInAlliances(server);
            server.Jump(std::chrono::seconds(41));
        }
    };
    liveOn(natives.size());
    const auto& applicants = gulls.Kept<AllianceAffairs::Applications>().verifyPlayerData;
    ASSERT_FALSE(applicants.empty());
    Player& applicant = *server.FindPlayer(applicants.front()->u64PlayerId);
    AdmitToAlliance(gulls, applicant);
    liveOn(5 * natives.size());
    EXPECT_FALSE(gulls.Kept<Wire::MSG_GS2CL_LOAD_GUILD_WAREHOUSE_RESPONSE>().content.empty());
    EXPECT_FALSE(gulls.Kept<Wire::MSG_GS2CL_GUILD_GET_BOARD_RESPONSE>().diplomacyBoard.empty());
    EXPECT_FALSE(gulls.Kept<Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE>().technologies.empty());
    EXPECT_FALSE(gulls.Kept<Wire::MSG_GS2CL_GUILD_GET_HELP_RESPONSE>().otherHelp.empty());
}

TEST_F(AllianceClient, TheServersPlayersAreStillOfUseAfterMonths) {
    constexpr int ExchangedGift = 40204, HighestLevel = 5;
    Player& leader = *Kingdom::Of(server).Natives().front();
    Alliance& wardens = *AllianceOf(leader);
    AdmitToAlliance(wardens, OnServer());
    for (const int resource : {21, 22, 23, 24}) TaxForAlliance(wardens, leader, resource, 1'000'000);
    Change(leader, Currency::Food, 100'000'000);
    auto& research = wardens.Kept<Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE>().technologies;
    // This technology starts at the highest level, so finding more than one in the end shows that
    // research went on to another.
    AddTo(research).techId = TableManager::GuildTechSettings::GetAll().begin()->GuildTechID;
    research.back()->level = HighestLevel;
    // Thirty days pass at once, then come 200 rounds of 41 seconds, together 8200 seconds.
    const auto liveOn = [&] {
        server.Jump(std::chrono::days(30));
        for (int turn = 0; turn < 200; ++turn) {
            LiveInAlliances(server);
            server.Jump(std::chrono::seconds(41));
        }
    };
    liveOn();
    const auto power = ProfileOf(leader).TotalPower.Value();
    // The second stretch is measured against the first: total power must not have moved, while the
    // 100 million food given above must be down to 200,000 or less.
    liveOn();
    EXPECT_FALSE(wardens.Kept<Wire::MSG_GS2CL_GUILD_GET_HELP_RESPONSE>().otherHelp.empty());
    EXPECT_EQ(ProfileOf(leader).TotalPower, power);
    EXPECT_LE(AmountOf(leader, Currency::Food), 200'000);
    EXPECT_GT(research.size(), 1);
    const auto& gifts = OnServer().Kept<Wire::MSG_GS2CL_GUILD_GIFT_LIST_RESPONSE>().gift;
    EXPECT_TRUE(AllianceAffairs::FindBy(gifts, &Wire::GuildGift::giftItem, ExchangedGift));
}

}  // namespace
}  // namespace Standin
