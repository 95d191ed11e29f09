#include "tools/standin/rules/alliance/AllianceLife.h"

#include "alliance/AllianceClient.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Standin {
namespace {

TEST_F(AllianceClient, TheServersPlayersApplyAndThenDoTheirShare) {
    Alliance& gulls = FoundAlliance(OnServer(), "Gulls", "GUL");
    gulls.Data().baseGuildData->needVerify = true;
    const auto natives = Kingdom::Of(server).Natives();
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

}  // namespace
}  // namespace Standin
