/*
 * Shows the windows for running an alliance, inviting players, judging applicants and founding.
 * Seven strangers with fixed accounts are put on the server first, and the player then leads an
 * alliance among them or joins one that a stranger leads. What a window cannot reach by data alone
 * is done through its input fields and buttons, as a player would.
 */
#include "alliance/screens/applications/GuildInviteUI.h"
#include "engine/ObjectNamed.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Mail.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/Session.h"
#include "samples/Sample.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/player/Profile.h"

namespace Samples {

namespace {

using Standin::Player;

// The order counts: the name at index i belongs to account 200 + i, here and in the list of
// applicants. Inserting a name moves all that follow to other accounts.
constexpr const char* Strangers[] = {"Marlow", "Ishmael", "Nell Fairwind", "Old Tom", "Saltbeard", "Juno", "Brine"};

/// Players without an alliance, by the names above.
void AddStrangers(Player& player) {
    std::uint64_t account = 200;
    for (const char* const name : Strangers) {
        auto& profile = Standin::ProfileOf(player.GetServer().PlayerOf(account));
        profile.Name = name;
        // Gives each stranger a slightly higher power: account 200 gets 200 * 200 * 31 = 1,240,000
        // and account 206 gets 1,315,516.
        profile.TotalPower = std::int64_t(account * account * 31);
        ++account;
    }
}

void LeadAmongStrangers(Stage& stage, const std::function<void(Standin::Alliance&)>& prepare = {}) {
    stage.LogIn([&prepare](Player& player) {
        // The strangers get their names before the alliance is founded, and `prepare` comes last,
        // so it may rely on both.
        AddStrangers(player);
        Standin::Alliance& alliance = Standin::FoundAlliance(player, "Iron Gulls", "GULL");
        alliance.Data().bulletin =
            "Tonight at 20:00 UTC we take the wonder in the north. Bring battleships, and leave the gate closed.";
        if (prepare) prepare(alliance);
    });
}

}  // namespace

WINDOW_SAMPLE(GuildManageUI, leader) {
    LeadAmongStrangers(stage);
    stage.Open(UIName::GuildManageUI);
}

WINDOW_SAMPLE(GuildManageUI, member) {
    stage.LogIn([](Player& player) {
        AddStrangers(player);
        // Account 200 is Marlow, the first of the strangers. He founds the alliance and the player
        // only joins, so the same window appears without a leader's rights.
        Player& leader = player.GetServer().PlayerOf(200);
        Standin::AdmitToAlliance(Standin::FoundAlliance(leader, "Iron Gulls", "GULL"), player);
    });
    stage.Open(UIName::GuildManageUI);
}

WINDOW_SAMPLE(GuildSettingUI, leader) {
    LeadAmongStrangers(stage);
    stage.Open(UIName::GuildSettingUI);
}

WINDOW_SAMPLE(GuildFlagUI, own) {
    LeadAmongStrangers(stage);
    stage.Open(UIName::GuildFlagUI);
}

WINDOW_SAMPLE(GuildInvitationUI, players) {
    LeadAmongStrangers(stage);
    stage.Open(UIName::GuildInvitationUI);
}

WINDOW_SAMPLE(GuildInvitationUI, nobody) {
    LeadAmongStrangers(stage);
    auto& window = stage.Open(UIName::GuildInvitationUI);
    // Lets the requests made on opening finish, so that their answers cannot come in after the
    // search and fill the list again.
    stage.Settle();
    Engine::ObjectNamed(window, "InputField").Get<Engine::InputField>()->SetText("Nobody");
    // The text must be in the field before the press, which starts the search. None of the
    // strangers is called "Nobody", so no name matches.
    Engine::ObjectNamed(window, "searchButton").Get<Engine::Button>()->Press();
}

WINDOW_SAMPLE(GuildVerifyUI, applicants) {
    LeadAmongStrangers(stage, [](Standin::Alliance& alliance) {
        std::uint64_t account = 200;
        for (const char* const name : Strangers) {
            const auto applicant = std::make_shared<Wire::VerifyPlayerData>();
            // The ids are those of the named strangers on the server, but power and kills are set
            // only for this list: Marlow applies with 200 * 21,391 = 4,278,200 power and 1400
            // ships, although his profile says 1,240,000.
            applicant->u64PlayerId = alliance.GetServer().PlayerOf(account).Id();
            applicant->playerName = name;
            applicant->power = std::int64_t(account * 21'391);
            applicant->killedShipCount = int(account * 7);
            ++account;
            alliance.Kept<Wire::MSG_GS2CL_GUILD_GET_VERIFY_LIST_RESPONSE>().verifyPlayerData.push_back(applicant);
        }
    });
    stage.Open(UIName::GuildVerifyUI);
}

WINDOW_SAMPLE(GuildVerifyUI, nobody) {
    LeadAmongStrangers(stage);
    stage.Open(UIName::GuildVerifyUI);
}

WINDOW_SAMPLE(CreateAndJoinGuildUI, founding) {
    // Another alliance exists, so the window does not open on an empty kingdom. The player himself
    // stays without one, as he is about to found his own.
    stage.LogIn([](Player& player) { Standin::FoundAlliance(player.GetServer().PlayerOf(200), "Terns", "TERN"); });
    auto& window = stage.Open(UIName::CreateAndJoinGuildUI);
    // The press brings up the founding page; the name field is looked up after it.
    Engine::ObjectNamed(window, "foundButton").Get<Engine::Button>()->Press();
    Engine::ObjectNamed(window, "GuildName").Get<Engine::InputField>()->SetText("Iron Gulls");
}

WINDOW_SAMPLE(GuildInviteUI, invitation) {
    LeadAmongStrangers(stage);
    Wire::InviteGuildData invitation;
    invitation.name = "Iron Gulls";
    invitation.shortName = "GULL";
    invitation.leader = "Nell Fairwind";
    invitation.memberCount = 38;
    invitation.maxMemberCount = 50;
    invitation.totalPower = 4'182'600;
    invitation.giftLevel = 4;
    invitation.language = 10001u;
    invitation.positionX = 212;
    invitation.positionY = 87;
    // The flag is held by pointer and must be created before its parts are set.
    invitation.guildFlag = std::make_shared<Wire::GuildFlag>();
    invitation.guildFlag->flagShape = 202;
    invitation.guildFlag->flagPattern = 302;
    invitation.guildFlag->flagColor = 55;
    // The dialog is built from text and filled through Init, so the invitation's values are shown
    // as given here, whatever the server holds.
    stage.OpenLines("Dialog \"{UI_Guild_Invite}\" icon=mail close=none\n  GuildInviteUI")
        .GetInChildren<GuildInviteUI>()
        ->Init(nullptr, invitation, {});
}

}  // namespace Samples
