// Alliances as a player uses them: all ways lead through the widgets, and the server must agree after each step.
// `scripts/tour` takes a picture at each stop.

#include "alliance/screens/members/GuildLevelListItem.h"
#include "alliance/screens/positions/AuthorityEditItems.h"
#include "alliance/screens/positions/GuildAuthorityListItem.h"
#include "alliance/screens/positions/PositionListItem.h"
#include "base/screens/hud/PortScreen.h"
#include "engine/ui/Button.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "startup/TakePicture.h"
#include "tools/loadtest/Agreement.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/alliance/AllianceLife.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/jobs/Jobs.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Standin {
namespace {

using testing::Contains;
using testing::IsEmpty;
using testing::Not;

// A test acts through taps and typed text, then looks at the server's own objects, such as Own()
// or PositionOf(), to see what has come of it. Steps that belong to other players are done on the
// server directly or by letting the natives live on.
class AllianceTourTest : public PortScreen {
protected:
    static constexpr int Food = 21;

    void SetUp() override {
        ASSERT_NO_FATAL_FAILURE(Enter());
        natives = Kingdom::Of(server).Natives();
        // Pays for what the tests buy with gold; a new flag alone takes 200.
        Give(OnServer(), {{GoldItem, 2000}});
        PlayFor(1);
    }

    /// The player leads the Gulls, in which there is one more.
    void LeadGulls() {
        // The last native is the mate in each test that calls this, and OpenMate relies on his
        // being the only other member.
        Player& mate = *natives.back();
        FoundAlliance(OnServer(), "Gulls", "GULL");
        AdmitToAlliance(Own(), mate);
        // The alliance was founded on the server and not through a window, so the client loads its
        // state anew before it opens one.
        Reconnect();
        OpenAlliance();
    }
    // Needs a player who is in an alliance; tests that let him leave or join check AllianceOf
    // first.
    Alliance& Own() { return *AllianceOf(OnServer()); }
    void OpenAlliance() {
        LeaveWindows();
        Tap("Alliance");
        PlayFor(1);
    }
    void OpenOffice(const char* button) {
        OpenAlliance();
        Tap("Manage");
        // The button is given by its object's name and not by its label, and is looked for in the
        // manage window alone.
        Tap(UIName::GuildManageUI, button);
        PlayFor(0.5);
    }
    /// After which the client knows the server's time and all that it has brought.
    void Reconnect() {
        // The base is named because this method hides the one it calls; without the name it would
        // call itself.
        WholeClient::Reconnect();
        PlayFor(1);
    }
    /// The players whom the server plays act until this has happened.
    void LiveUntil(const std::function<bool()>& hasHappened) {
        // The condition is tested before each turn, so nothing moves if it already holds. At most
        // 100 turns of 41 seconds pass, a little over 68 minutes of the server's time. The client
        // has not lived through these jumps, which is why it reconnects at the end.
        for (int turn = 0; turn < 100 && !hasHappened(); ++turn) {
            LiveInAlliances(server);
            server.Jump(std::chrono::seconds(41));
        }
        ASSERT_TRUE(hasHappened());
        PlayFor(1);
        Reconnect();
    }
    /// Opens the panel of the only member besides the leader.
    void OpenMate() {
        OpenAlliance();
        Tap("Members");
        PlayFor(0.5);
        // Members are grouped by level, and a mate in a folded group could not be tapped. Groups
        // whose button is inactive are left as they are.
        for (auto* const level : Window(UIName::GuildMemberUI).GetAllInChildren<GuildLevelListItem>())
            if (auto& button = Engine::ObjectNamed(level->GetObject(), "expandButton"); button.IsActive()) Tap(button);
        // The window is given because the alliance's own window has a "Manage" too.
        Tap("Manage", &Window(UIName::GuildMemberUI));
    }
    template <class Row>
    static const Engine::SceneObject& Nth(UIName window, std::size_t place) {
        // Places count from zero among the active rows, and at() throws if there are too few, so a
        // missing row fails the test instead of going unnoticed.
        return Window(window).GetAllInChildren<Row>().at(place)->GetObject();
    }
    void Stop(const std::string& name) {
        // The comparison comes before the picture and covers the whole state of client and server,
        // not just what the step was about. An empty list of differences means that they agree.
        EXPECT_THAT(LoadTest::Differences(Manager(), OnServer()), IsEmpty()) << name;
        TakePicture(world, "alliance-" + name);
    }

    // Pointers to players whom the server owns. The last is the mate and the one before him the
    // guest.
    std::vector<Player*> natives;
};

TEST_F(AllianceTourTest, ANewPlayerAppliesJoinsLeavesAndFoundsHisOwn) {
    constexpr auto Search = UIName::CreateAndJoinGuildUI;
    Tap("Alliance");
    PlayFor(1);
    EXPECT_THAT(TextsOf(Window(Search)), Contains("[SALT] Salt Wardens"));
    Stop("list");
    Type(Search, "keywordInput", "Iron");
    Tap(Search, "confirmButton");
    EXPECT_THAT(TextsOf(Window(Search)), Not(Contains("[SALT] Salt Wardens")));
    Tap("[IRON] Iron Tide");
    PlayFor(1);
    Tap("Apply");
    EXPECT_THAT(TextsOf(Window(UIName::GuildUI)), Contains("Applied"));
    Stop("applied");
    Tap("Leader");
    EXPECT_THAT(TextsOf(Window(UIName::ChatUI)), Contains("Messages: Dex Capstan"));
    PressBack();
    // The application is answered only when the natives act, so time has to pass on the server
    // before the player is a member.
    LiveUntil([this] { return AllianceOf(OnServer()) != nullptr; });
    EXPECT_EQ(Own().Name(), "Iron Tide");
    Stop("admitted");

    OpenAlliance();
    Tap("Manage");
    Tap("Leave the alliance");
    Agree();
    EXPECT_FALSE(AllianceOf(OnServer()));
    Stop("left");

    Tap("Alliance");
    PlayFor(1);
    EXPECT_THAT(TextsOf(Window(Search)), Contains("[SALT] Salt Wardens")) << "no longer what was searched for";
    Tap(Search, "foundButton");
    Type(Search, "GuildName", "Gulls");
    Type(Search, "AbbreGuildName", "GULL");
    Stop("founding");
    Tap(Search, "ConfirmButton");
    Agree();
    ASSERT_TRUE(AllianceOf(OnServer()));
    EXPECT_EQ(Own().Name(), "Gulls");
    Agree();  // to the good wishes

    // Read after the founding, so that the difference of 200 further down is the price of the flag
    // alone.
    const std::int64_t gold = StockOf(OnServer(), GoldItem);
    const int shape = Own().Flag()->flagShape;
    OpenOffice("GuildFlagsButton");
    // The last shape on offer has to differ from the present one, or the check for a change would
    // fail.
    Tap(Named(UIName::GuildFlagUI, "shapeBuilder").GetAllInChildren<Engine::Button>().back()->GetObject());
    Tap(UIName::GuildFlagUI, "saveButton");
    Agree();
    EXPECT_NE(Own().Flag()->flagShape, shape);
    EXPECT_EQ(StockOf(OnServer(), GoldItem), gold - 200);
    Stop("flag");
}

TEST_F(AllianceTourTest, TheLeaderFindsMembersAndRulesThem) {
    ASSERT_NO_FATAL_FAILURE(LeadGulls());
    Player &mate = *natives.back(), &guest = *natives[natives.size() - 2];

    OpenOffice("GuildSettingButton");
    // From here on an applicant has to wait for the leader. The list of applications below fills
    // up only because of this setting.
    Tap("On application");
    Tap("Save");
    EXPECT_TRUE(Own().Data().baseGuildData->needVerify);
    Stop("settings");

    OpenOffice("InviteButton");
    Tap("Invite", &Window(UIName::GuildInvitationUI));
    EXPECT_TRUE(AllianceAffairs::InvitationMark(Own(), guest));
    Stop("invited");
    LiveUntil([&] { return AllianceOf(guest) == &Own(); });
    // The guest came in by invitation and is sent away so that he can come again by the other way,
    // as an applicant.
    AllianceAffairs::Dismiss(Own(), guest);
    LiveUntil([&] { return !Own().Kept<AllianceAffairs::Applications>().verifyPlayerData.empty(); });
    OpenOffice("VerifyApplicationButton");
    Stop("applicant");
    Tap("Admit");
    EXPECT_EQ(AllianceOf(guest), &Own());
    // Leaves the mate as the only member besides the leader, as OpenMate needs; the second that
    // follows lets the client hear of it.
    AllianceAffairs::Dismiss(Own(), guest);
    PlayFor(1);

    OpenMate();
    Tap("Position");
    Stop("position");
    // Place 2 in this list is level 2. The list of rights below counts differently: its place 3 is
    // the row whose change reaches the mate's position.
    Tap(Nth<PositionListItem>(UIName::GuildMemberUI, 2));
    Tap("Confirm");
    EXPECT_EQ(PositionOf(mate)->level, 2);

    OpenOffice("AuthoritySettingButton");
    // A copy of the value, since the position itself is changed by the save and could not be
    // compared with itself.
    const auto rights = PositionOf(mate)->flag.Value();
    Tap(Engine::ObjectNamed(Nth<GuildAuthorityListItem>(UIName::GuildAuthorityUI, 3), "EditButton"));
    PlayFor(0.5);
    Tap(Nth<AuthorityEditToggleWithText>(UIName::GuildEditAuthorityUI, 0));
    Stop("rights");
    Tap(UIName::GuildEditAuthorityUI, "save");
    EXPECT_NE(PositionOf(mate)->flag, rights);

    OpenMate();
    Tap("Expel");
    Agree();
    EXPECT_FALSE(AllianceOf(mate));
    Stop("expelled");
}

TEST_F(AllianceTourTest, AMemberHelpsGivesAndWrites) {
    ASSERT_NO_FATAL_FAILURE(LeadGulls());
    // Refers to the alliance's own record, so the later checks see what the help has changed
    // without fetching it again.
    const auto& requests = Own().Kept<Wire::MSG_GS2CL_GUILD_GET_HELP_RESPONSE>().otherHelp;
    LiveUntil([&] { return !requests.empty(); });
    const int helps = requests.front()->count;
    OpenAlliance();
    Tap("Help");
    Stop("help");
    Tap("Help everybody");
    // Help either completes the request, which then leaves the list, or raises its count.
    EXPECT_TRUE(requests.empty() || requests.front()->count > helps);

    GiveAllianceGift(Own(), AllianceAffairs::UsualGift);
    PlayFor(1);
    OpenAlliance();
    Tap(UIName::GuildUI, "GiftToggle");
    const auto unopened = [this] { return std::ranges::count(TextsOf(Window(UIName::GuildUI)), "Open"); };
    // Counted before the tap, since other gifts may lie there as well; exactly one fewer must be
    // left.
    const auto gifts = unopened();
    Tap("Open");
    PlayFor(2);
    EXPECT_EQ(unopened(), gifts - 1);
    Stop("gift");

    // Puts food into the warehouse. It has to come before the first call of stock(), which reads
    // the entry for food and needs one to be there.
    TaxForAlliance(Own(), *natives.back(), Food, 100'000);
    PlayFor(1);
    const auto stock = [this] {
        const auto& content = Own().Kept<Wire::MSG_GS2CL_LOAD_GUILD_WAREHOUSE_RESPONSE>().content;
        return AllianceAffairs::FindBy(content, &Wire::ItemInfo::id, Food)->amount.Value();
    };
    const int taxes = stock();
    OpenOffice("GuildWarehouseButton");
    Tap("Exchange");
    EXPECT_LT(stock(), taxes);
    Stop("warehouse");

    OpenAlliance();
    Tap("Research");
    Tap("Lv. 0 Shared fields");
    Tap("All that are left");
    Stop("donation");
    Tap(UIName::GuildUI, "_donateGold");
    Agree();
    // One donation of all that is left lifts the research from level 0 to 1.
    EXPECT_EQ(Own().Kept<Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE>().technologies.front()->level, 1);
    PlayFor(2);
    Stop("donated");

    const auto& posts = Own().Kept<Wire::MSG_GS2CL_GUILD_GET_BOARD_RESPONSE>().diplomacyBoard;
    OpenAlliance();
    Tap("Board");
    Type(UIName::GuildBoardUI, "MessageInput", "Ahoy");
    Tap("Send");
    ASSERT_FALSE(posts.empty());
    EXPECT_EQ(posts.back()->text, "Ahoy");
    Stop("board");
    Tap(UIName::GuildBoardUI, "DeleteButton");
    Agree();
    // The deleted message leaves a notice in its place.
    EXPECT_THAT(TextsOf(Window(UIName::GuildBoardUI)), Contains("This message was deleted."));
    Stop("deleted");
}

TEST_F(AllianceTourTest, AllWaysLeadSomewhereAndBack) {
    ASSERT_NO_FATAL_FAILURE(LeadGulls());
    // The caller has tapped the way already. Going back must show the window it started from,
    // since the next way is tapped in that same window.
    const auto walk = [this](UIName from, const char* way, UIName to) {
        PlayFor(0.5);
        EXPECT_TRUE(IsShown(to)) << way << " leads to" << ShownWindows();
        Stop(std::string("way-") + way);
        PressBack();
        EXPECT_TRUE(IsShown(from)) << "back from " << way << " are" << ShownWindows();
    };
    for (const auto& [way, window] :
         {std::pair("Help", UIName::GuildHelpUI), std::pair("Members", UIName::GuildMemberUI),
          std::pair("Buildings", UIName::GuildBuildingUI), std::pair("Shop", UIName::StorageUI),
          std::pair("Board", UIName::GuildBoardUI), std::pair("Mail", UIName::ChatUI),
          std::pair("Search", UIName::SearchUI), std::pair("Manage", UIName::GuildManageUI)}) {
        Tap(way, &Window(UIName::GuildUI));
        walk(UIName::GuildUI, way, window);
    }
    // The first round ended in the alliance's window, from which the second starts one level
    // deeper.
    Tap("Manage");
    for (const auto& [way, window] :
         {std::pair("Merit", UIName::GuildRankingUI), std::pair("Relations", UIName::GuildRelationManageUI),
          std::pair("News", UIName::GuildTrendUI), std::pair("Invite", UIName::GuildInvitationUI),
          std::pair("Applications", UIName::GuildVerifyUI), std::pair("Positions", UIName::GuildAuthorityUI),
          std::pair("Settings", UIName::GuildSettingUI), std::pair("Flag", UIName::GuildFlagUI),
          std::pair("Warehouse", UIName::GuildWarehouseUI)}) {
        Tap(way, &Window(UIName::GuildManageUI));
        walk(UIName::GuildManageUI, way, window);
    }
    // The last way led back to the manage window. A leader with a member under him is refused, so
    // he gets a hint and no question to agree to.
    Tap("Leave the alliance");
    EXPECT_EQ(LastHint(), "Name another leader before you leave.");
}

}  // namespace
}  // namespace Standin
