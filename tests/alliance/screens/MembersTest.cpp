/*
 * Checks the member list, the positions with their rights and the ranking of contributions. The
 * first test sorts rows from plain data without a server; the others share a fixture in which the
 * player leads an alliance of three. They act through the windows and then compare with the
 * positions and members that the server keeps. Messages made by hand and passed to Hear play late
 * answers or the deeds of other officers, and a window must ignore those that concern somebody
 * else. Rows are found by the text they show, and a missing one throws.
 */
#include "alliance/GuildChangeEvents.h"
#include "alliance/GuildInitData.h"
#include "alliance/screens/AllianceWindowsClient.h"
#include "alliance/screens/members/GuildLevelListItem.h"
#include "alliance/screens/members/GuildMemberDonateView.h"
#include "alliance/screens/members/MemberListItem.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/screens/positions/AuthorityEditItems.h"
#include "alliance/screens/positions/EditAuthorityInfoData.h"
#include "alliance/screens/positions/GuildAuthorityListItem.h"
#include "alliance/screens/positions/GuildPositionTitleListItem.h"
#include "alliance/screens/positions/PositionListItem.h"
#include "engine/ui/Readiness.h"
#include "engine/ui/Toggle.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "ui/lists/ListScrollRect.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

TEST(ItemListProducer, SortsMembersByLevelAndByHowManyHoldTheirPosition) {
    // Mate and Cook share level 1, and Cook has the lower id. Position 99 is never loaded, so its
    // holder belongs to no level.
    enum Id { Leader = 1, Mate = 12, Cook = 10, Unknown = 99 };
    GuildMemberInfo members;
    const auto add = [&](std::uint64_t playerId, int positionId) {
        const auto member = std::make_shared<Wire::GuildMemberData>();
        member->u64PlayerId = playerId;
        member->positionId = positionId;
        members.AddMember(member);
    };
    for (const auto& [id, level] : {std::pair(Leader, 5), std::pair(Mate, 1), std::pair(Cook, 1)}) {
        Wire::GuildPosition position;
        position.positionId = id;
        position.level = level;
        members.GuildAuthority.Load(position);
    }
    // The members come in the wrong order on purpose: 8 before 7, and the leader near the end.
    add(8, Mate);
    add(7, Mate);
    add(6, Cook);
    add(1, Leader);
    add(5, Unknown);

    ItemListProducer rows;
    // The set holds the levels that are unfolded. In the text "L1x3" is the heading of level 1
    // with three holders, and a bare number is the id of a member below it.
    const auto sorted = [&](const std::set<int>& expanded) {
        rows.SortItemList(expanded, GuildMemberUIInitData::OpenListType::GuildManage);
        std::string text;
        for (const auto& row : rows.Items())
            text += row.MemberInfo ? " " + std::to_string(row.MemberInfo->u64PlayerId.Value())
                                   : " L" + std::to_string(row.Level) + "x" + std::to_string(row.MemberCount);
        return text;
    };
    rows.ClassifyItemData(members);
    EXPECT_EQ(sorted({}), " L5x1 L4x0 L3x0 L2x0 L1x3");
    // Within level 1 the position with more holders comes first: Mate with 7 and 8, then Cook with
    // 6. Level 4 is unfolded too but has nobody to show. Member 5 is neither listed nor counted.
    EXPECT_EQ(sorted({1, 4}), " L5x1 L4x0 L3x0 L2x0 L1x3 7 8 6");
    add(9, Cook);
    rows.ClassifyItemData(members);
    // Now it is two against two, so position id 10 goes before 12, and the members read 6 9, then
    // 7 8.
    EXPECT_EQ(sorted({1}), " L5x1 L4x0 L3x0 L2x0 L1x4 6 9 7 8") << "of equal numbers the lower position id is first";
    // DeleteMember takes out the row and lowers the count but does not rank the positions again.
    // Cook stays in front with one holder against two; classifying anew would give 7 8 6.
    rows.DeleteMember(9);
    EXPECT_EQ(sorted({1}), " L5x1 L4x0 L3x0 L2x0 L1x3 6 7 8");
}

/// The player leads the Gulls, and Cid and Dot have the lowest position.
class Members : public AllianceWindowsClient {
protected:
    // Names and memberships are set on the server first, and the connection at the end lets the
    // client load them all at once.
    void SetUp() override {
        AllianceWindowsClient::SetUp();
        ProfileOf(OnServer()).Name = "Bea";
        gulls = FoundAlliance(OnServer(), "Gulls", "GUL").Id();
        for (Player* const member : {&Cid(), &Dot()}) {
            ProfileOf(*member).Name = member == &Cid() ? "Cid" : "Dot";
            AdmitToAlliance(Gulls(), *member);
        }
        // Far more power than the player has, which later hides the gift button for Dot.
        ProfileOf(Dot()).TotalPower = 1'000'000'000;
        Reconnect();
    }

    Player& Cid() { return server.PlayerOf(80); }
    Player& Dot() { return server.PlayerOf(81); }
    Alliance& Gulls() { return *FindAlliance(server, gulls); }
    int LevelOf(Player& member) { return PositionOf(member)->level; }
    // Returns the first position of that level in the server's list, or 0 if the level has none.
    int IdOfPosition(int level) {
        for (const auto& position : Gulls().Kept<AllianceAffairs::Roster>().guildPosition)
            if (position->level == level) return position->positionId;
        return 0;
    }

    // Opens the list and unfolds each level whose expand button is in view, since folded members
    // have no rows to find.
    Engine::SceneObject& OpenMembers(int guildId) {
        const auto data = std::make_shared<GuildMemberUIInitData>();
        data->guildId = guildId;
        auto& window = Open(UIName::GuildMemberUI, data);
        for (auto* const row : window.GetAllInChildren<GuildLevelListItem>())
            if (IsSeen(row->GetObject(), "expandButton")) Tap(row->GetObject(), "expandButton");
        return window;
    }
    static std::vector<std::string> Listed(const Engine::SceneObject& window) { return Names(window, "MemberName"); }
    static Engine::SceneObject& RowOf(const Engine::SceneObject& window, const std::string& name) {
        for (auto* const row : window.GetAllInChildren<MemberListItem>())
            if (Text(row->GetObject(), "MemberName") == name) return row->GetObject();
        throw std::out_of_range("there is no row of " + name);
    }
    static Engine::SceneObject& Panel(const Engine::SceneObject& window, std::string_view name) {
        return Find<Engine::RectTransform>(window, name).GetObject();
    }
    static Engine::SceneObject& HeadingOf(const Engine::SceneObject& window, const std::string& level) {
        for (auto* const row : window.GetAllInChildren<GuildPositionTitleListItem>())
            if (Text(row->GetObject(), "_level") == level) return row->GetObject();
        throw std::out_of_range("there is no " + level);
    }
    /// One that nobody holds and that can be deleted.
    Engine::SceneObject& UnusedPosition(const Engine::SceneObject& window) {
        // The list makes rows for what is in view, and the lowest level is at its end. Five
        // headings and six positions make item 10 the last; the step lets its row appear.
        Find<ListScrollRect>(window, "list").GoToListItem(10);
        world.Step();
        for (auto* const row : window.GetAllInChildren<GuildAuthorityListItem>())
            if (Text(row->GetObject(), "PositionCount") == "0" && IsSeen(row->GetObject(), "DeleteButton"))
                return row->GetObject();
        throw std::out_of_range("all positions are held");
    }
    static Engine::Toggle& RightIn(const Engine::SceneObject& editor, const std::string& name) {
        for (auto* const row : editor.GetAllInChildren<AuthorityEditToggleWithText>())
            if (Text(row->GetObject(), "Name") == name) return *row->Get<Engine::Toggle>();
        throw std::out_of_range("there is no right " + name);
    }
    /// Presses the toggle for a position of this level.
    void Choose(const Engine::SceneObject& window, int level) {
        // The toggles are ordered by their place on the screen from right to left, which is level
        // 1 to level 4. Level 4 is thus index 3, the leftmost.
        std::vector<PositionListItem*> choices = window.GetAllInChildren<PositionListItem>();
        ASSERT_THAT(choices, SizeIs(4)) << "all but the leader's";
        std::ranges::sort(choices, {}, [](auto* choice) { return -choice->GetTransform().Position().x; });
        choices[std::size_t(level - 1)]->Get<Engine::Toggle>()->Press();
    }
};

TEST_F(Members, OnlyThoseOfTheOwnAllianceCanBeManaged) {
    const auto& window = OpenMembers(gulls);
    EXPECT_THAT(Listed(window), ElementsAre("Bea", "Cid", "Dot"));
    EXPECT_TRUE(IsSeen(RowOf(window, "Cid"), "Button"));
    EXPECT_FALSE(IsSeen(RowOf(window, "Bea"), "Button"));
    EXPECT_TRUE(IsSeen(window, "AuthorityInfoButton"));
    ProfileOf(Cid()).TotalPower = 5000;
    // While the window is open, the time that passes here is enough for it to ask for the members
    // once more.
    Pass(31, 0.3);
    EXPECT_EQ(Text(RowOf(window, "Cid"), "Might"), "5,000") << "it is asked for again";
    AllWindows().DestroyUI(UIName::GuildMemberUI);
    ProfileOf(Cid()).TotalPower = 6000;
    Pass(31, 0.3);
    // The same time passes after closing, but the client still has 5000 although the server says
    // 6000.
    EXPECT_EQ(OwnAlliance::Members().GetMemberInfo(Cid().Id())->power, 5000) << "nobody looks";

    // The same window now shows a foreign alliance, so the buttons and texts for managing must
    // disappear. It is still read through the first reference, which relies on the window object
    // being used again.
    OpenMembers(terns);
    EXPECT_THAT(Listed(window), ElementsAre("Ann")) << "the levels stay unfolded";
    EXPECT_FALSE(IsSeen(window, "Button") || IsSeen(window, "OnlineText") || IsSeen(window, "AuthorityInfoButton"));
    // The answer about the Auks reaches a window that shows the Terns and must not fill it.
    Get<GuildSystem>().RequestGuildMember(auks);
    Settle();
    EXPECT_THAT(Listed(window), ElementsAre("Ann")) << "somebody else asked";

    // After a refusal the list must be empty and not go on showing the members of the Terns.
    Spoil<Wire::MSG_CL2GS_GUILD_GET_MEMBER_REQUEST>(Fault::Refuse);
    OpenMembers(auks);
    EXPECT_THAT(Listed(window), IsEmpty());
    AllWindows().DestroyUI(UIName::GuildMemberUI);
    const auto data = std::make_shared<GuildMemberUIInitData>();
    data->guildId = 99;
    // Shown directly and not through OpenMembers, because for an unknown id the window closes
    // itself and there would be nothing to unfold.
    AllWindows().Show(UIName::GuildMemberUI, data);
    world.PumpUntil([this] { return !LastHint().empty(); });
    EXPECT_EQ(LastHint(), "This alliance no longer exists.");
    EXPECT_FALSE(IsShown(UIName::GuildMemberUI));
}

TEST_F(Members, AMemberGetsThePositionThatIsChosenForHim) {
    AllianceAffairs::MoveToPosition(Gulls(), Dot(), IdOfPosition(2));
    Settle();
    const auto& window = OpenMembers(gulls);
    const auto& manager = Panel(window, "ManagerView");
    const auto& positions = Panel(window, "PositionView");
    Tap(RowOf(window, "Cid"), "Button");
    EXPECT_EQ(Text(manager, "NameText"), "Cid");
    EXPECT_TRUE(IsSeen(manager, "GiftButton"));
    Tap(manager, "ThansferButton");
    // Choosing marks the level; the member is moved when the choice is confirmed, and then the
    // view returns to the manager's panel.
    Choose(positions, 4);
    Tap(positions, "ConfirmButton");
    EXPECT_EQ(LevelOf(Cid()), 4);
    EXPECT_EQ(LastHint(), "The member has a new position.");
    EXPECT_TRUE(manager.IsActive() && !positions.IsActive());

    Tap(manager, "CloseButton");
    // A success that names no player, arriving after the panel is closed.
    Wire::MSG_GS2CL_GUILD_CHANGE_MEMBER_POSITION_RESPONSE late;
    late.nResult = EErrorCode::eEC_Success;
    late.nSetMemberResult = EGuildResultSetMember::eGRSM_Success;
    Hear(late);
    Settle();
    EXPECT_FALSE(manager.IsActive()) << "a late answer opens nothing";

    Tap(RowOf(window, "Dot"), "Button");
    EXPECT_FALSE(IsSeen(manager, "GiftButton")) << "he is stronger";
    // The panel is open for Dot while the answer reports that Cid was expelled, so it must not
    // close.
    Wire::MSG_GS2CL_GUILD_KICK_MEMBER_RESPONSE expelled;
    expelled.nResult = EErrorCode::eEC_Success;
    expelled.u64PlayerId = Cid().Id();
    Hear(expelled);
    Settle();
    EXPECT_TRUE(manager.IsActive()) << "it was about somebody else";
    Tap(manager, "ThansferButton");
    // The answer from before, now with the id of Cid, while the positions are open for Dot.
    late.u64PlayerId = Cid().Id();
    Hear(late);
    Settle();
    EXPECT_TRUE(positions.IsActive()) << "it was about somebody else";
    // Confirming without a choice must not send some default or the choice made earlier for Cid:
    // Dot stays at level 2.
    Tap(positions, "ConfirmButton");
    EXPECT_EQ(LevelOf(Dot()), 2) << "nothing was chosen for him";

    Tap(manager, "ThansferButton");
    // He leaves while his positions are on the screen. Confirming must then give a hint and close
    // everything, including the mask behind the panel.
    AllianceAffairs::Dismiss(Gulls(), Dot());
    Settle();
    Tap(positions, "ConfirmButton");
    EXPECT_EQ(LastHint(), "This player is no longer in the alliance.");
    EXPECT_FALSE(IsSeen(window, "mask") || positions.IsActive());
}

TEST_F(Members, AnExpelledMemberGoesAndAnHeirTakesTheLead) {
    // With his position come the rights to promote and to expel, but not over the leader.
    AllianceAffairs::MoveToPosition(Gulls(), Dot(), IdOfPosition(4));
    Settle();
    const auto& window = OpenMembers(gulls);
    const auto& manager = Panel(window, "ManagerView");
    Tap(RowOf(window, "Cid"), "Button");
    // The first attempt is refused, and Cid must stay in the list; he goes when the server agrees
    // to the second.
    Spoil<Wire::MSG_CL2GS_GUILD_KICK_MEMBER_REQUEST>(Fault::Refuse);
    Tap(manager, "KickButton");
    EXPECT_EQ(Question(), "Do you really want to expel Cid?");
    Agree();
    EXPECT_THAT(Listed(window), ElementsAre("Bea", "Cid", "Dot"));
    Boxes().Dismiss();  // that the server has refused it
    Tap(RowOf(window, "Cid"), "Button");
    Tap(manager, "KickButton");
    Agree();
    EXPECT_THAT(Listed(window), ElementsAre("Bea", "Dot"));
    EXPECT_EQ(LastHint(), "The member is expelled.");

    Tap(RowOf(window, "Dot"), "Button");
    // Readiness is about the look of a button. One that does not look ready can still be tapped
    // and then explains itself with a hint, as the end of this test shows.
    const auto looksReady = [&](const char* button) { return Find<Engine::Readiness>(manager, button).IsReady(); };
    EXPECT_TRUE(looksReady("ThansferButton") && looksReady("KickButton"));
    Tap(manager, "AbdicateButton");
    Agree();
    // The addresses are compared, so this is the same player on the server and not just one with
    // the same name.
    EXPECT_EQ(&Gulls().Leader(), &Dot());
    EXPECT_TRUE(manager.IsActive());
    EXPECT_FALSE(IsSeen(manager, "AbdicateButton"));
    // The lead went to Dot while his panel was open, so the panel must judge the rights anew
    // without being reopened.
    EXPECT_FALSE(looksReady("ThansferButton") || looksReady("KickButton")) << "the leader stands above him";
    Tap(manager, "ThansferButton");
    EXPECT_FALSE(Panel(window, "PositionView").IsActive());
    Tap(manager, "KickButton");
    EXPECT_EQ(LastHint(), "Your position in the alliance does not allow this.");
    EXPECT_EQ(Question(), "");
}

TEST_F(Members, APositionIsMadeEditedAndDeleted) {
    // A reference to the server's own list, so it follows each position that is made or deleted
    // below.
    const auto& kept = Gulls().Kept<AllianceAffairs::Roster>().guildPosition;
    const auto& window = Open(UIName::GuildAuthorityUI);
    EXPECT_THAT(window.GetAllInChildren<GuildAuthorityListItem>(), SizeIs(5));
    EXPECT_FALSE(IsSeen(window, "DeleteButton")) << "each is the only one of its level";
    // There is one leader, so level 5 offers no second position.
    EXPECT_FALSE(IsSeen(HeadingOf(window, "Level 5"), "_createButton"));

    Tap(HeadingOf(window, "Level 1"), "_createButton");
    const auto& editor = Await(UIName::GuildEditAuthorityUI);
    EXPECT_EQ(Text(editor, "UITitle"), "New position");
    // "Promote and demote" is pressed twice and is off again, so expelling is the one right that
    // is added: 4 for gifts and 32 for this make 36.
    for (const char* const right : {"Expel members", "Promote and demote", "Promote and demote"})
        RightIn(editor, right).Press();
    Tap(editor, "save");
    EXPECT_FALSE(IsShown(UIName::GuildEditAuthorityUI));
    ASSERT_THAT(kept, SizeIs(6));
    const auto made = kept.back();
    EXPECT_EQ(made->level, 1);
    EXPECT_EQ(made->iconId, 1) << "the first that is free";
    EXPECT_EQ(made->flag, 4u | 32u) << "gifts, as usual, and what was added";
    Tap(HeadingOf(window, "Level 1"), "_createButton");
    // The icon with index 1 went to the position just made and is locked, while index 3 is still
    // free.
    const auto icons = Await(UIName::GuildEditAuthorityUI).GetAllInChildren<AuthoritySetIconToggle>();
    EXPECT_FALSE(icons.at(1)->Get<Engine::Toggle>()->IsInteractable()) << "the new position has it";
    EXPECT_TRUE(icons.at(3)->Get<Engine::Toggle>()->IsInteractable());
    Tap(editor, "backButton");

    // The row is looked up anew each time, because the list may have been rebuilt or scrolled
    // since.
    Tap(UnusedPosition(window), "EditButton");
    Await(UIName::GuildEditAuthorityUI);
    EXPECT_EQ(Text(editor, "UITitle"), "Edit position");
    Tap(editor, "backButton");
    EXPECT_FALSE(IsShown(UIName::GuildEditAuthorityUI)) << "nothing was changed";

    Tap(UnusedPosition(window), "EditButton");
    // The right was given when the position was made, so this press takes it away: 36 becomes 4
    // once the change is saved.
    RightIn(Await(UIName::GuildEditAuthorityUI), "Expel members").Press();
    Wire::MSG_GS2CL_GUILD_UPDATE_POSITION_RESPONSE answer;
    // The request as such succeeded, and the refusal sits in the second result. A window that
    // looked at nResult alone would close.
    answer.nResult = EErrorCode::eEC_Success;
    answer.nPositionResult = EGuildResultPosition::eGRP_AtLeastOne;
    Hear(answer);
    Settle();
    EXPECT_EQ(LastHint(), "Each level must keep one position.");
    EXPECT_TRUE(IsShown(UIName::GuildEditAuthorityUI));
    answer.nPositionResult = EGuildResultPosition::eGRP_Success;
    // This success is about the first position in the list, not the one being edited, so the
    // editor must stay open.
    answer.guildPosition = kept.front();
    Hear(answer);
    Settle();
    EXPECT_TRUE(IsShown(UIName::GuildEditAuthorityUI)) << "another position was saved";
    // With a change pending, going back asks first, and declining keeps the editor as it is.
    // Without a change it closed at once above.
    Tap(editor, "backButton");
    EXPECT_EQ(Question(), "Leave without saving your changes?");
    Decline();
    Tap(editor, "save");
    EXPECT_FALSE(IsShown(UIName::GuildEditAuthorityUI));
    // The server updates the object it made earlier, so the pointer taken back then shows the new
    // rights.
    EXPECT_EQ(made->flag, 4u);

    Tap(UnusedPosition(window), "DeleteButton");
    Agree();
    EXPECT_THAT(kept, SizeIs(5));
    EXPECT_THAT(window.GetAllInChildren<GuildAuthorityListItem>(), SizeIs(5));
    // The client alone hears of this deletion. The server still has five positions while the
    // window must go down to four.
    Wire::MSG_GS2CL_GUILD_DELETE_POSITION_NOTIFY deleted;
    deleted.positionId = IdOfPosition(2);
    Hear(deleted);
    Settle();
    EXPECT_THAT(window.GetAllInChildren<GuildAuthorityListItem>(), SizeIs(4)) << "another officer did that";
}

TEST_F(Members, APositionThatIsEditedHasTheRightsThatAnotherOfficerGaveMeanwhile) {
    const int id = IdOfPosition(1);
    // The editor gets the client's own copy of the position, as it was before the other officer's
    // change.
    const auto position = OwnAlliance::Members().GuildAuthority.GetAuthorityInfo(id);
    const auto& editor = Open(UIName::GuildEditAuthorityUI,
                              std::make_shared<EditAuthorityInfoData>(AuthorityEditAction::Edit, position));
    EXPECT_FALSE(RightIn(editor, "Expel members").IsOn());
    // The bit for expelling is added on the server without a notice, so it is the new connection
    // that brings it into the open editor.
    for (const auto& kept : Gulls().Kept<AllianceAffairs::Roster>().guildPosition)
        if (kept->positionId == id) kept->flag = kept->flag | 32u;
    Reconnect();
    EXPECT_TRUE(RightIn(editor, "Expel members").IsOn());
}

TEST_F(Members, AnotherLevelTakesBackTheIconAndTheRights) {
    const auto position = OwnAlliance::Members().GuildAuthority.GetAuthorityInfo(IdOfPosition(1));
    const auto& editor = Open(UIName::GuildEditAuthorityUI,
                              std::make_shared<EditAuthorityInfoData>(AuthorityEditAction::Create, position));
    // Joins the texts of all levels that are on, so a second one left on would show up in the
    // comparison.
    const auto levels = [&] {
        std::string on;
        for (auto* const level : editor.GetAllInChildren<AuthoritySetLevelToggle>())
            if (level->IsOn()) on += Text(level->GetObject(), "LevelText");
        return on;
    };
    RightIn(editor, "Expel members").Press();
    EXPECT_EQ(levels(), "Level 1");
    // Level 4 brings its own usual rights, which replace those set for level 1: promoting is on
    // although it was never pressed.
    for (auto* const level : editor.GetAllInChildren<AuthoritySetLevelToggle>())
        if (Text(level->GetObject(), "LevelText") == "Level 4") level->Get<Engine::Toggle>()->Press();
    EXPECT_EQ(levels(), "Level 4");
    EXPECT_TRUE(RightIn(editor, "Expel members").IsOn() && RightIn(editor, "Promote and demote").IsOn());
    RightIn(editor, "Promote and demote").Press();
    // Pressing the chosen level again must neither switch it off nor load its usual rights once
    // more, or promoting would be back on.
    for (auto* const level : editor.GetAllInChildren<AuthoritySetLevelToggle>())
        if (level->IsOn()) level->Get<Engine::Toggle>()->Press();
    EXPECT_EQ(levels(), "Level 4") << "one is always chosen";
    EXPECT_FALSE(RightIn(editor, "Promote and demote").IsOn());
    // The right to dissolve is far down the list and has no row until it is scrolled into view.
    Find<ListScrollRect>(editor, "ScrollRect").GoToListItem(29);
    world.Step();
    EXPECT_FALSE(RightIn(editor, "Dissolve the alliance").IsInteractable()) << "that takes level 5";
}

TEST_F(Members, TheBoardsOfContributionsAreAskedForAgainButNotWithoutEnd) {
    Contribute(Cid(), 1500);
    Contribute(Dot(), 20);
    Get<GuildSystem>().RequestGuildDonateList();
    Settle();
    const auto& window = Open(UIName::GuildRankingUI);
    // Gives the amount in the row with place 1, or an empty text if there is no such row.
    const auto first = [&] {
        for (auto* const row : window.GetAllInChildren<GuildMemberDonateView>())
            if (Text(row->GetObject(), "_rankPlace") == "1") return Text(row->GetObject(), "_donateAmount");
        return std::string();
    };
    EXPECT_EQ(first(), "1,500");
    EXPECT_TRUE(IsSeen(window, "_countdown"));
    // Dot had 20 and now has 3,020, which passes the 1,500 of Cid. The open window must ask again
    // to notice.
    Contribute(Dot(), 3000);
    Settle();
    EXPECT_EQ(first(), "3,020");

    // An answer with a reset for the week and none for the day: the board shown first loses its
    // countdown, and the second toggle brings up the one that has it.
    Wire::MSG_GS2CL_GUILD_DONATE_LIST_RESPONSE weekly;
    weekly.nResult = EErrorCode::eEC_Success;
    weekly.weeklyUpdateTime = OnServer().Now() + 100'000;
    Hear(weekly);
    Settle();
    EXPECT_FALSE(IsSeen(window, "_countdown"));
    window.GetAllInChildren<Engine::Toggle>()[1]->Press();
    EXPECT_TRUE(IsSeen(window, "_countdown")) << "only the week has a reset";

    // The server's next reset is over already.
    Wire::MSG_GS2CL_GUILD_DONATE_LIST_RESPONSE stale;
    stale.nResult = EErrorCode::eEC_Success;
    // A moment long past, so a countdown towards it is finished as soon as it begins and makes the
    // window ask again.
    stale.dailyUpdateTime = 1;
    window.GetAllInChildren<Engine::Toggle>()[0]->Press();
    const auto& answers = Record<GuildRankingEvent>();
    // Five such answers in quick succession. If each led to a new request, many more than six
    // events would be recorded: the five heard here and one real answer.
    for (int time = 0; time < 5; ++time) {
        Hear(stale);
        world.Step(0.1);
    }
    Settle();
    EXPECT_THAT(answers, SizeIs(5 + 1)) << "it was asked for once";
}

}  // namespace
}  // namespace Standin
