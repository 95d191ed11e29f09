/*
 * Takes GuildSystem through the life of an alliance: founding, joining, rights, relations,
 * settings, leaving, and the answers that get lost, delayed or mixed up on the way. Requests go
 * from one or two clients to a server in the same process, and the tests compare what each client
 * believes with what the server holds. Faults are set on the server before the request they are to
 * hit. Much of this turns on one message type that answers both the question for his own alliance
 * and the look-up of another. The last test does without clients and restarts the server on its
 * state file.
 */
#include "alliance/AllianceClient.h"
#include "alliance/GuildAnswerEvents.h"
#include "alliance/GuildChangeEvents.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/flags/FlagManager.h"
#include "alliance/model/BasePlayerInfo.h"
#include "app/GameApp.h"
#include "events/catalogue/GuildEvents.h"
#include "protocol/messages/MessageIds.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "ui/hints/HintItem.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class GuildSystemTest : public AllianceClient {
protected:
    using DataRequest = Wire::MSG_CL2GS_GUILD_GET_DATA_REQUEST;

    static void Create(GuildSystem& guild, const std::string& name, const std::string& shortName) {
        GuildInfo info;
        info.Name = name;
        info.ShortName = shortName;
        guild.RequestCreateGuild(info);
    }
    // Starts from the present values, so that a test can change one field and the rest count as
    // unchanged. The order must follow the fields of GuildSetting.
    static GuildSetting SettingOf(const GuildInfo& info) {
        return {info.Name,     info.ShortName,        info.Bulletin,        info.LanguageId,
                info.IsVerify, info.MinRequiredPower, info.MinRequiredLevel};
    }
    // Settles both sides, so the mate also knows of the change afterwards.
    void ChangeSetting(const std::function<void(GuildSetting&)>& change) {
        GuildSetting setting = SettingOf(*Guild().GuildInfo());
        change(setting);
        Guild().RequestChangeGuildSetting(setting);
        SettleBoth();
    }
    /// The connection breaks, and the game's clock runs until this one is ready, for at most so many seconds.
    void ReconnectWithin(int seconds, const Subsystems::SubsystemBase& subsystem) {
        server.Cut(OnServer());
        // Waits for the old readiness to go first; otherwise the loop below could take it for the
        // new one.
        ASSERT_TRUE(world.PumpUntil([&] { return !subsystem.IsReady(); }));
        // Each call uses up ten of the seconds, so 20 means two waits in a row.
        for (; seconds > 0; seconds -= 10) SecondsUntilReady(subsystem);
        Settle();
    }
    // Hands the client a successful answer that the server never sent. It holds nothing but the
    // id, so the client must judge from its own open questions what the answer belongs to.
    void HearOfAlliance(int id) {
        Wire::MSG_GS2CL_GUILD_GET_DATA_RESPONSE response;
        response.nResult = EErrorCode::eEC_Success;
        response.guildData = std::make_shared<Wire::GuildData>();
        response.guildData->baseGuildData = std::make_shared<Wire::BaseGuildData>();
        response.guildData->baseGuildData->packGuildId = id;
        Hear(response);
        Settle();
    }
    // An answer without an alliance is recorded as 0.
    const std::vector<int>& RecordLookUps() {
        return Record<GuildInfoResponseEvent>(
            [](auto& event) { return event.GuildInfo ? event.GuildInfo->GuildId : 0; });
    }
    // Records the alliances that are announced as his own, which are told by another event than
    // look-ups.
    const std::vector<int>& RecordAnnouncements() {
        return Record<GuildJoinInfoResponseEvent>([](auto& event) { return event.GuildInfo->GuildId; });
    }
};

TEST_F(GuildSystemTest, LoadsAllOfHisAllianceInOrderAndAnnouncesNothing) {
    FoundAlliance(OnServer(), "Gulls", "GUL");
    const std::vector expected{13627, 13635, 13671, 13685, 13609, 13680, 15203, 13710, 13703, 13651};
    std::vector<int> asked;
    server.onResult = [&](const Protocol::Object& request, EErrorCode) {
        // Other requests are ignored, but a listed one that comes twice or out of turn makes the
        // comparison fail.
        if (std::ranges::count(expected, request.Type().messageId) > 0) asked.push_back(request.Type().messageId);
    };
    const auto& announced = RecordAnnouncements();
    LogIn();
    // The handler refers to local variables, so it is removed before the test ends.
    server.onResult = {};
    EXPECT_EQ(asked, expected);
    // Logging in with an alliance he already had is no news, so nothing is announced.
    EXPECT_THAT(announced, IsEmpty());
    EXPECT_EQ(Guild().GuildInfo()->GetShortNameWithGuildName(), "[GUL] Gulls");
    EXPECT_TRUE(Guild().GuildInfo()->MembersInfo().IsLeader(OnServer().Id()));
    EXPECT_TRUE(Guild().HelpInfo() && Guild().WareHouseInfo() && Guild().GuildGiftInfo());
    EXPECT_THAT(Guild().GuildNewsList, SizeIs(1));
    EXPECT_TRUE(FlagManager::Instance()->HasGuildFlag(1));
}

TEST_F(GuildSystemTest, OneFoundsTheOtherJoinsAndBothLeave) {
    LogInBoth();
    const auto& announced = RecordAnnouncements();
    const auto& created = Record<CreateGuildEvent>([](auto& event) { return int(event.Result); });
    const auto& left = Record<LevelGuildResponseEvent>([](auto& event) { return int(event.LevelResult); });
    // One letter is too short for a short name, so this attempt must fail and leave him without an
    // alliance.
    Create(Guild(), "Gulls", "G");
    Settle();
    EXPECT_FALSE(Guild().IsJoinGuild());
    Create(Guild(), "Gulls", "GULL");
    SettleBoth();
    EXPECT_THAT(created, ElementsAre(int(EGuildResultCreate::eGRC_ShortNameLengthError), 1));
    EXPECT_THAT(announced, ElementsAre(1));

    const auto& refused = RecordOfMate<CreateGuildEvent>([](auto& event) { return int(event.Result); });
    const auto& found = RecordOfMate<SearchGuildEvent>([](auto& event) { return int(event.GuildList.size()); });
    const auto& suggested =
        RecordOfMate<RandomGuildResponseEvent>([](auto& event) { return event.GuildList.at(0)->MemberCount; });
    std::vector<int> tags;
    for (const int tag : {1, 2})
        mate.bus->RegisterListenerWithTag<JoinGuildEvent>([&tags, tag] { tags.push_back(tag); }, tag);
    // The short name is free, so the refusal is due to the name alone.
    Create(MateGuild(), "Gulls", "TWOS");
    // The search also finds parts of a name: "ull" matches Gulls, while no alliance is called
    // Terns.
    for (const char* keyword : {"ull", "Terns"}) MateGuild().RequestSearchGuilds(keyword, 10002);
    MateGuild().RequestRandomGuild();
    MateGuild().RequestJoinGuild(1);
    SettleBoth();
    EXPECT_THAT(refused, ElementsAre(int(EGuildResultCreate::eGRC_NameDuplicate)));
    EXPECT_THAT(found, ElementsAre(1, 0));
    EXPECT_THAT(suggested, ElementsAre(1));
    // Both listeners wait for the same event, but a join reaches only the one with tag 1.
    EXPECT_THAT(tags, ElementsAre(1));
    for (const GuildSystem* const guild : {&Guild(), &MateGuild()}) {
        EXPECT_EQ(guild->GuildInfo()->MemberCount, 2);
        EXPECT_THAT(guild->GuildInfo()->MembersInfo().MemberList, SizeIs(2));
        EXPECT_EQ(guild->RankingInfo.Count(), 2);
        // Only the founder may kick; the mate who has just joined may not.
        EXPECT_EQ(guild->CheckPermission(EGuildAuthority::eGA_KickMember), guild == &Guild());
    }

    // Loading the same alliance again after a break must not announce it a second time.
    Reconnect();
    EXPECT_THAT(announced, SizeIs(1));
    // A leader cannot leave while there are other members. The same request succeeds below once
    // the mate has gone, and it ends the alliance.
    Guild().RequestLevelGuild();
    Settle();
    MateGuild().RequestLevelGuild();
    SettleBoth();
    EXPECT_FALSE(MateGuild().IsJoinGuild() || MateGuild().HelpInfo() || MateGuild().GuildGiftInfo());
    EXPECT_EQ(Guild().GuildInfo()->MemberCount, 1);
    Guild().RequestLevelGuild();
    SettleBoth();
    EXPECT_THAT(left, ElementsAre(int(EGuildResultLeave::eGRL_HasMember), 1));
    // An update that was still under way when he left must not make him a member again.
    Wire::MSG_GS2CL_GUILD_UPDATE_DATA_NOTIFY late;
    late.guildData = std::make_shared<Wire::GuildData>();
    Hear(late);
    Settle();
    EXPECT_FALSE(Guild().IsJoinGuild());
    EXPECT_THAT(AllAlliances(server), IsEmpty());
}

TEST_F(GuildSystemTest, TheServerPlaysAlliancesThatAnybodyMayJoin) {
    LogIn();
    Player& native = *Kingdom::Of(OnServer()).Natives().front();
    Guild().RequestJoinGuild(AllianceIdOf(native));
    Settle();
    // The test has founded none of these; they belong to the server's own players.
    EXPECT_THAT(AllAlliances(server), SizeIs(2));
    EXPECT_EQ(Guild().GuildInfo()->MemberCount, 4);
    EXPECT_EQ(Guild().GuildInfo()->Leader, ProfileOf(native).Name);
}

TEST_F(GuildSystemTest, AnApplicantMustMeetTheLimitsAndWaitsForHisAnswer) {
    FoundAlliance(OnServer(), "Gulls", "GUL");
    LogInBoth();
    std::vector<EGuildResultJoin> results;
    // Tag 1 brings the results of applying. The leader's decisions add no entry, so four
    // applications give four results.
    mate.bus->RegisterListenerWithTag<JoinGuildEvent>(
        [&](JoinGuildEvent& event) { results.push_back(event.JoinResult); }, 1);
    const auto apply = [&] {
        MateGuild().RequestJoinGuild(1);
        SettleBoth();
    };
    const auto decide = [&](bool isAccepted) {
        ASSERT_EQ(Guild().GuildInfo()->ApplicationList().Count(), 1);
        Guild().RequestPlayerVerify(MateOnServer().Id(), isAccepted);
        // The leader's request has to reach the server before the mate can hear of the decision.
        Settle();
        SettleBoth();
        EXPECT_EQ(Guild().GuildInfo()->ApplicationList().Count(), 0);
        EXPECT_EQ(MateGuild().IsJoinGuild(), isAccepted);
    };
    ChangeSetting([](GuildSetting& setting) { setting.MinRequiredLevel = 9; });
    apply();
    ChangeSetting([](GuildSetting& setting) { setting.MinRequiredLevel = 0, setting.IsVerify = true; });
    // The first of these two is accepted as an application; the second finds it still open and
    // gets eGRJ_AlreadyAskJoin.
    apply();
    apply();
    decide(false);
    // A refusal closes the application, so he may apply again.
    apply();
    decide(true);
    using enum EGuildResultJoin;
    EXPECT_THAT(results, ElementsAre(eGRJ_JoinLevelNotEnough, eGRJ_AskSuccess, eGRJ_AlreadyAskJoin, eGRJ_AskSuccess));
}

TEST_F(GuildSystemTest, OnlyAnInvitedPlayerGetsInByAnInvitation) {
    FoundAlliance(OnServer(), "Gulls", "GUL");
    LogInBoth();
    // Nobody has invited him yet, so accepting must have no effect.
    MateGuild().RequestReplyInvitation(1, true);
    SettleBoth();
    EXPECT_FALSE(MateGuild().IsJoinGuild());

    const auto& invited = Record<InvitePlayerResponseEvent>([](auto& event) { return int(event.InviteResult); });
    // Every player found is invited at once. The list and "sailor" both find the mate, which gives
    // one success and one eGRI_Invited; "Nobody" finds no one.
    Bus().RegisterListener<SearchNoGuildPlayerEvent>([](SearchNoGuildPlayerEvent& event) {
        for (const auto& player : event.PlayerList) Guild().RequestInvitePlayer(player->Name);
    });
    Guild().RequestNoGuildPlayerList(0);
    for (const char* keyword : {"sailor", "Nobody"}) Guild().RequestSearchNoGuildPlayerList(keyword, "", 0);
    Settle();
    EXPECT_THAT(invited, ElementsAre(1, int(EGuildResultInvite::eGRI_Invited)));
    // Declining must remove the invitation, or the next one would be refused as a repeat.
    MateGuild().RequestReplyInvitation(1, false);
    SettleBoth();
    Guild().RequestInvitePlayer(ProfileOf(MateOnServer()).Name);
    SettleBoth();
    EXPECT_EQ(invited.back(), 1) << "an answer ends the invitation";
    MateGuild().RequestReplyInvitation(1, true);
    SettleBoth();
    EXPECT_TRUE(MateGuild().IsJoinGuild());
}

TEST_F(GuildSystemTest, PositionsGiveRightsAndOnlyHigherOnesHaveASay) {
    LogInAsAlliance();
    const std::uint64_t me = OnServer().Id(), him = MateOnServer().Id();
    const auto& added = Record<AddPositionResponseEvent>([](auto& event) { return event.PositionId; });
    const auto& deleted = Record<DeletePositionResponseEvent>([](auto& event) { return int(event.Result); });
    const auto& kicks = RecordOfMate<KickMemberResponseEvent>([](auto& event) { return int(event.KickResult); });
    const auto mateKicks = [&] {
        MateGuild().RequestKickMember(me);
        SettleBoth();
    };
    // Without a right to kick, the first attempt fails with eGRSM_NoAuthority.
    mateKicks();
    GuildAuthorityInfo bouncer;
    bouncer.SetLevel(2);
    Guild().RequestAddGuildPosition(bouncer);
    Settle();
    // The server chooses the id, so it is known only from the answer.
    bouncer.PositionId = added.at(0);
    bouncer.AuthorityFlag =
        std::uint32_t(EGuildAuthority::eGA_KickMember) | std::uint32_t(EGuildAuthority::eGA_SetLeader);
    Guild().RequestModifyAuthority(bouncer);
    // Sent after the rights were changed, so the mate moves into a position that may already kick.
    Guild().RequestChangeMemberPosition(him, bouncer.PositionId);
    Settle();
    // He has the right now, but his position is lower than the leader's, so the attempt fails for
    // another reason.
    mateKicks();
    // Two rights were asked for and one was granted: 32 is the flag for kicking, and the one for
    // naming a leader is dropped.
    EXPECT_EQ(MateGuild().GuildInfo()->GetSelfAuthority(&mate)->AuthorityFlag, 32u) << "only a leader names a leader";

    // The new position can go. Position 2 is refused with eGRP_AtLeastOne, and 5 is the leader's.
    for (const int position : {bouncer.PositionId, 2, 5}) Guild().RequestDeleteGuildPosition(position);
    Settle();
    SettleBoth();
    EXPECT_THAT(deleted, ElementsAre(1, int(EGuildResultPosition::eGRP_AtLeastOne),
                                     int(EGuildResultPosition::eGRP_LeaderPosition)));
    // Deleting a position does not remove its holder; he falls back to position 2.
    EXPECT_EQ(MateGuild().GetMemberInfo(him)->positionId, 2);
    EXPECT_THAT(MateGuild().GuildInfo()->MembersInfo().GuildAuthority.GetAuthorityList(), SizeIs(5));

    // With the roles exchanged, the kick that failed twice succeeds.
    Guild().RequestAbdicate(him);
    Settle();
    EXPECT_EQ(Guild().GuildInfo()->Leader, ProfileOf(MateOnServer()).Name);
    std::vector<std::string> heard;
    Bus().RegisterListener<KickByGuildNotifyEvent>(
        [&](KickByGuildNotifyEvent& event) { heard.push_back(event.KickerName); });
    Bus().RegisterListener<LevelGuildEvent>([&] { heard.push_back("left"); });
    mateKicks();
    using enum EGuildResultSetMember;
    EXPECT_THAT(kicks, ElementsAre(int(eGRSM_NoAuthority), int(eGRSM_PositionLevelNotEnough), 1));
    // The name of the one who kicked comes first and the news that he is out second; the order is
    // part of the check.
    EXPECT_THAT(heard, ElementsAre(ProfileOf(MateOnServer()).Name, "left"));
    EXPECT_FALSE(Guild().IsJoinGuild());
}

TEST_F(GuildSystemTest, MembersSeeEachOtherChangeAndGo) {
    LogInAsAlliance();
    // Looked up anew at each use, so the checks see the present record and not one from before an
    // update.
    const auto him = [&] { return Guild().GetMemberInfo(MateOnServer().Id()); };
    Pass(1);
    EXPECT_TRUE(him()->isOnline);
    // Changed on the server without a message. The mate's going offline then brings the new name
    // along.
    ProfileOf(MateOnServer()).Name = "Bosun";
    mate.Disconnect(true);
    ASSERT_TRUE(world.PumpUntil([&] { return !MateOnServer().IsConnected(); }));
    Pass(1);
    EXPECT_EQ(him()->playerName, "Bosun");
    EXPECT_FALSE(him()->isOnline);

    ProfileOf(MateOnServer()).TotalPower = 777;
    // Power is asked for here before it is compared; the alliance's power must then be the sum of
    // both members, 777 and his own.
    Guild().RequestGuildMemberVariation();
    Settle();
    EXPECT_EQ(him()->power, 777);
    EXPECT_EQ(Guild().GuildInfo()->Power, 777 + ProfileOf(OnServer()).TotalPower);
}

TEST_F(GuildSystemTest, AlliesNeedTheWordOfBothAndEndTogether) {
    using enum EGuildRelation;
    FoundAlliance(OnServer(), "Gulls", "GUL");
    FoundAlliance(MateOnServer(), "Terns", "TRN");
    LogInBoth();
    // Settles both sides and then puts both views in one line, the Gulls' view of the Terns first.
    // An open request reads "asks" on one side and "asked" on the other.
    const auto stances = [&] {
        Settle();
        SettleBoth();
        const auto word = [](const GuilRelation::Relation& relation) -> std::string {
            if (!relation) return "none";
            return Core::EnumText(relation->relationType.As<EGuildRelation>()) + (relation->inviting ? " asks" : "") +
                   (relation->beInvited ? " asked" : "");
        };
        return word(Guild().GuildInfo()->GetRelation(2)) + ", " + word(MateGuild().GuildInfo()->GetRelation(1));
    };
    Guild().RequestModifyRelation(2, eHostile);
    // Hostility needs no consent and stays one-sided; the other alliance has no entry at all.
    EXPECT_EQ(stances(), "eHostile, none");
    Guild().RequestModifyRelation(2, eAlliance);
    // Asking leaves the old stance in force until the answer, and gives the other side a neutral
    // entry to hold the request.
    EXPECT_EQ(stances(), "eHostile asks, eNeutral asked");
    Guild().RequestCancelAlliesApplication(2);
    // Cancelling takes the request back from both and removes the neutral entry with it.
    EXPECT_EQ(stances(), "eHostile, none");
    // The request is gone, so accepting it must change nothing.
    MateGuild().RequestReplyAlliesApplication(1, true);
    EXPECT_EQ(stances(), "eHostile, none");
    MateGuild().RequestModifyRelation(1, eAlliance);
    EXPECT_EQ(stances(), "eHostile asked, eNeutral asks");
    Guild().RequestReplyAlliesApplication(2, true);
    Settle();
    // Makes the client load its relations again, so the check covers what the server kept.
    Reconnect();
    EXPECT_EQ(stances(), "eAlliance, eAlliance");
    EXPECT_EQ(Guild().GuildInfo()->GetRelation(2)->name, "Terns");
    Guild().RequestModifyRelation(2, eFriendly);
    // Breaking the alliance ends it for both, but the new friendly stance belongs only to the one
    // who chose it.
    EXPECT_EQ(stances(), "eFriendly, none");
    // He is the only member, so his leaving ends the Terns, and the Gulls must lose their entry
    // for them.
    MateGuild().RequestLevelGuild();
    SettleBoth();
    EXPECT_EQ(Guild().GuildInfo()->GetRelation(2), nullptr);
}

TEST_F(GuildSystemTest, SettingsNamesAndFlagsReachAllAndNeedTheirRights) {
    Alliance& alliance = LogInAsAlliance();
    const int gold = Me().Gold().Value();
    ChangeSetting([](GuildSetting& setting) { setting.Bulletin = "Ahoy"; });
    EXPECT_EQ(Me().Gold().Value(), gold) << "the name was not sent";
    ChangeSetting([](GuildSetting& setting) { setting.Name = "Terns"; });
    EXPECT_EQ(Me().Gold().Value(), gold - 500);
    const int before = int(server.RequestCount());
    // Nothing differs from the present setting, so no request may go out; the two counted come
    // from settling.
    Guild().RequestChangeGuildSetting(SettingOf(*Guild().GuildInfo()));
    Settle();
    EXPECT_EQ(int(server.RequestCount()), before + 2) << "only those of the settling";
    EXPECT_EQ(RenameAlliance(OnServer(), AllianceName::Short, "TERN"), EErrorCode::eEC_Success);

    // A copy, so the alliance's own flag changes only if the request succeeds.
    const auto flag = std::make_shared<Wire::GuildFlag>(*alliance.Flag());
    flag->flagColor = 81;
    Guild().RequestSetFlag(flag);
    Settle();
    // 500 of this went for the name; the short name and the flag account for the other 200.
    EXPECT_EQ(Me().Gold().Value(), gold - 700);
    // The mate holds neither right, so his bulletin and his flag must leave the values below as
    // they were.
    GuildSetting mutiny = SettingOf(*MateGuild().GuildInfo());
    mutiny.Bulletin = "Mutiny";
    MateGuild().RequestChangeGuildSetting(mutiny);
    MateGuild().RequestSetFlag(std::make_shared<Wire::GuildFlag>());
    SettleBoth();
    for (const GuildSystem* const guild : {&Guild(), &MateGuild()}) {
        EXPECT_EQ(guild->GuildInfo()->GetShortNameWithGuildName(), "[TERN] Terns");
        EXPECT_EQ(guild->GuildInfo()->Bulletin, "Ahoy");
        EXPECT_EQ(guild->GuildInfo()->Flag->flagColor, 81);
    }
}

TEST_F(GuildSystemTest, ALookUpNeverBecomesHisOwnAlliance) {
    LogIn();
    const auto& lookedUp = RecordLookUps();
    // Both requests go unanswered, so the two questions stay open and the test can supply the
    // answers itself.
    server.Spoil(DataRequest::Schema.messageId, Fault::Silent, 2);
    Guild().RequestGuildInfoByGuildId(7);
    Guild().RequestGuildInfo();
    HearOfAlliance(7);
    EXPECT_FALSE(Guild().IsJoinGuild());
    // The look-up of 7 is settled, so 8 answers the question for his own alliance. After that no
    // such question is open, and 9 counts as a look-up again.
    HearOfAlliance(8);
    HearOfAlliance(9);
    EXPECT_EQ(Guild().GuildInfo()->GuildId, 8);
    EXPECT_THAT(lookedUp, ElementsAre(7, 9));
}

TEST_F(GuildSystemTest, ALostLookUpDoesNotSwallowTheAllianceThatHeJoins) {
    FoundAlliance(MateOnServer(), "Terns", "TRN");
    LogIn();
    Spoil<DataRequest>(Fault::Silent);
    // Looks up the very alliance he is about to join, so the id alone cannot tell the two answers
    // apart.
    Guild().RequestGuildInfoByGuildId(1);
    Guild().RequestJoinGuild(1);
    Settle();
    EXPECT_TRUE(Guild().IsJoinGuild());
}

TEST_F(GuildSystemTest, AFruitlessLookUpDoesNotAnswerALostQuestionForHisOwn) {
    FoundAlliance(OnServer(), "Gulls", "GUL");
    LogIn();
    Spoil<DataRequest>(Fault::Silent);
    Guild().RequestGuildInfo();
    // There is no alliance 7, so the answer is empty. It must not be taken to mean that he himself
    // has none, since that question was lost.
    Guild().RequestGuildInfoByGuildId(7);
    Settle();
    EXPECT_TRUE(Guild().IsJoinGuild());
}

TEST_F(GuildSystemTest, ALookUpThatBreaksEachConnectionDoesNotAnswerForHisOwn) {
    Alliance& terns = FoundAlliance(MateOnServer(), "Terns", "TRN");
    AdmitToAlliance(terns, OnServer());
    LogIn();
    StayAWhile();
    constexpr int Cuts = 4;
    int lookUps = 0;
    // Four requests for alliance data in a row break the connection.
    server.Spoil(DataRequest::Schema.messageId, Fault::Cut, Cuts);
    server.onResult = [&](const Protocol::Object& request, EErrorCode) {
        // He is dismissed with the fourth, so his client still counts him as a member when the
        // connection breaks.
        if (request.Type().messageId == DataRequest::Schema.messageId && ++lookUps == Cuts)
            AllianceAffairs::Dismiss(terns, OnServer());
    };
    Guild().RequestGuildInfoByGuildId(7);
    ASSERT_TRUE(world.PumpUntil([&] { return lookUps == Cuts && !Manager().IsGameConnected(); }));
    // From here on requests are no longer counted, and the next connection has to find out about
    // his own membership.
    server.onResult = nullptr;
    Settle();
    EXPECT_FALSE(Guild().IsJoinGuild());
}

TEST_F(GuildSystemTest, ATimeOutCountsOnceAndTheLateAnswerIsAnnounced) {
    const auto& closed = Record<CloseGuildRelatedUIEvent>();
    const auto& lookedUp = RecordLookUps();
    const auto& announced = RecordAnnouncements();
    // More silence than the test can use up, so no request of this kind gets an answer and the one
    // below has to be made by hand.
    server.Spoil(DataRequest::Schema.messageId, Fault::Silent, 1000);
    StartLogIn();
    // The client must become ready without the answer; the limit of five keeps a failure from
    // looping for ever.
    for (int tries = 0; tries < 5 && !Guild().IsReady(); ++tries) SecondsUntilReady(Guild());
    Pass(5);
    EXPECT_TRUE(Guild().IsReady());
    // Several requests may time out, but the windows are closed only once, also after the five
    // further seconds.
    EXPECT_THAT(closed, SizeIs(1));
    EXPECT_THAT(lookedUp, IsEmpty());

    HearOfAlliance(FoundAlliance(OnServer(), "Gulls", "GUL").Id());
    EXPECT_THAT(announced, ElementsAre(1));
    // The answer made by hand holds no members, so this record must have come with a later
    // message.
    EXPECT_TRUE(Guild().GetMemberInfo(OnServer().Id()));
}

TEST_F(GuildSystemTest, ABusyServerNeitherKeepsHimOutNorCostsHimHisAlliance) {
    FoundAlliance(OnServer(), "Gulls", "GUL");
    const auto& announced = RecordAnnouncements();
    server.Spoil(DataRequest::Schema.messageId, Fault::Busy, 5);
    StartLogIn();
    SecondsUntilReady(Guild());
    Settle();
    // Ready, but still without his alliance, as the server was too busy to say.
    EXPECT_FALSE(Guild().IsJoinGuild());
    Pass(30);
    EXPECT_TRUE(Guild().IsJoinGuild());
    // The question is asked again later without his doing, and success is announced once.
    EXPECT_THAT(announced, ElementsAre(1));

    // Meanwhile he looks for an alliance that is gone.
    server.Spoil(DataRequest::Schema.messageId, Fault::Busy, 4);
    ReconnectWithin(10, Guild());
    const auto& lookedUp = RecordLookUps();
    Guild().RequestGuildInfoByGuildId(7);
    Settle();
    // The empty result belongs to the look-up alone; he keeps his alliance while his own question
    // waits for an answer.
    EXPECT_THAT(lookedUp, ElementsAre(0));
    EXPECT_TRUE(Guild().IsJoinGuild());
    Pass(10);
    EXPECT_EQ(Guild().GuildInfo()->Name, "Gulls");
}

TEST_F(GuildSystemTest, AMemberPlaysWithoutWhatTheServerRefuses) {
    FoundAlliance(OnServer(), "Gulls", "GUL");
    LogIn();
    StayAWhile();
    for (const EMsgType request :
         {EMsgType::MSG_CL2GS_LOAD_GUILD_BUILDING_REQUEST, EMsgType::MSG_CL2GS_LOAD_STRATEGIC_BASE_REQUEST,
          EMsgType::MSG_CL2GS_QUEST_INFO_REQUEST, EMsgType::MSG_CL2GS_ACTIVITY_LOAD_ACTIVITY_LIST_REQUEST,
          EMsgType::MSG_CL2GS_LOAD_CAPTAINS_REQUEST, EMsgType::MSG_CL2GS_GET_POWER_TOWER_LIST_REQUEST})
        server.Spoil(int(request), Fault::Refuse, 1000);
    ReconnectWithin(20, Get<GuildBuildingSystem>());  // it asks for two lists, one after the other
    EXPECT_TRUE(Manager().IsAllSystemReady());
}

TEST_F(GuildSystemTest, AMemberWhoWasExpelledWhileAwayComesBackWithNothing) {
    LogInAsAlliance();
    mate.Disconnect(true);
    ASSERT_TRUE(world.PumpUntil([&] { return !MateOnServer().IsConnected(); }));
    Guild().RequestKickMember(MateOnServer().Id());
    Settle();
    // His client was away and still believes in the old membership; only the new log-in corrects
    // it.
    EXPECT_TRUE(MateGuild().IsJoinGuild());
    mate.Login(LoginOf(MateAccount));
    SettleBoth();
    // The gifts have to go together with the alliance.
    EXPECT_FALSE(MateGuild().IsJoinGuild() || MateGuild().GuildGiftInfo());
}

TEST_F(GuildSystemTest, HintsSayWhoHelpedAndWhyAnInvitationFailed) {
    LogInAsAlliance();
    GameApp::SetInitialized(true);
    HintManager::Instance()->lockShow = false;
    ASSERT_TRUE(
        world.PumpUntil([run = world.StartRoutine(HintManager::Instance()->Initialize())] { return run.IsDone(); }));
    world.Step();
    Wire::MSG_GS2CL_GUILD_HELP_OWN_UPDATE_NOTIFY help;
    // The helper 5 is no member, so his help must show no hint and only the mate's appears.
    for (const std::uint64_t helper : {MateOnServer().Id(), std::uint64_t(5)}) {
        help.u64HelperId = helper;
        Hear(help);
    }
    // There is no alliance 9, which gives the second hint.
    Guild().RequestReplyInvitation(9, true);
    Settle();
    std::vector<std::string> hints;
    for (const HintItem* const hint : world.GetScenes().FindAll<HintItem>()) hints.push_back(hint->HintText().Text());
    EXPECT_THAT(hints, ElementsAre(ProfileOf(MateOnServer()).Name + " helped you.", "This alliance no longer exists."));
}

TEST(AllianceFile, KeepsAlliancesOverARestartAndForgetsThoseThatEnded) {
    TableManager::ContentTables tables;
    Engine::TestWorld world;
    const Server::Options options{.stateFile = world.folder.path / "state"};
    {
        // The block ends this server before the next one opens the same state file.
        Server server(options);
        AdmitToAlliance(FoundAlliance(server.PlayerOf(1), "Gulls", "GUL"), server.PlayerOf(2));
        FoundAlliance(server.PlayerOf(3), "Terns", "TRN");
        server.Step();
        ChangeAllianceFunds(*FindAlliance(server, 1), 40);
        Wire::MSG_GS2CL_GUILD_LEAVE_RESPONSE response;
        const Wire::MSG_CL2GS_GUILD_LEAVE_REQUEST leave;
        // There is no client here, so the rule for leaving is applied directly. The Terns have one
        // member, and his leaving ends them.
        Rules::All().requests.at(&leave.Type()).apply(server.PlayerOf(3), leave, &response);
        // Lets the server take a step after the last changes, before it is shut down.
        server.Step();
    }
    Server server(options);
    ASSERT_THAT(AllAlliances(server), SizeIs(1));
    // Members come back in the order in which they joined.
    EXPECT_THAT(FindAlliance(server, 1)->Members(), ElementsAre(&server.PlayerOf(1), &server.PlayerOf(2)));
    EXPECT_EQ(FindAlliance(server, 1)->Data().guildPoint, 40);
    // The ended alliance must leave no records behind in the file.
    EXPECT_EQ(server.Shared("alliance 2").State().records.size(), 0u);
    // The ids 1 and 2 have been used, and the 2 of the ended alliance is not given out again even
    // after a restart.
    EXPECT_EQ(FoundAlliance(server.PlayerOf(3), "Terns", "TRN").Id(), 3);
}

}  // namespace
}  // namespace Standin
