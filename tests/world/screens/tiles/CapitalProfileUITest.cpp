#include "world/screens/tiles/CapitalProfileUI.h"

#include "alliance/system/GuildSystem.h"
#include "protocol/messages/Alliance.h"
#include "social/chat/ChatRelatedContent.h"
#include "social/chat/ChatUIInitData.h"
#include "tools/standin/rules/base/City.h"
#include "world/fleets/FleetSystem.h"
#include "world/map/BookmarkCreateUiInitData.h"
#include "world/screens/rallies/TimeSelectUI.h"
#include "world/screens/tiles/TileWindowsClient.h"
#include "world/screens/troops/ReinforcementAmountUI.h"
#include "world/screens/troops/TransportUI.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class CapitalProfileUITest : public TileWindowsClient {
protected:
    // Puts the port at 498, 704 and answers its tile. The id stays 60 in each call, so a second
    // call changes the same place instead of adding another. A guildId of 0 stands for an owner
    // without an alliance.
    static TileInfo* Port(const std::string& owner, int guildId = 0) {
        auto capital = MapNotices::Capital(60, 498, 704);
        capital.playerName = owner;
        capital.packGuildId = guildId;
        return Map().SetCapitalInfoToMapData(capital, true, 1);
    }
    const Engine::SceneObject& OpenPort(TileInfo* tile) { return OpenTile(UIName::CapitalProfileUI, tile); }
};

TEST_F(CapitalProfileUITest, OffersWhatFitsTheOwner) {
    const Engine::SceneObject& window = OpenPort(Port(SelfName()));
    EXPECT_THAT(Buttons(window), ElementsAre("Profile", "Enter"));
    // The window is not opened again: the new owner reaches it through the map data. Without an
    // own alliance there is neither a rally nor an invitation to offer.
    Port("Ann");
    EXPECT_THAT(Buttons(window), ElementsAre("Profile", "Scout", "Attack"));

    const int own = FoundOwnAlliance(), ally = 901, friends = 902;
    // The relations have to be known before the cases run, since a port carries just the id of its
    // alliance and the window must find out from that id how the two stand.
    for (const auto& [id, relation] :
         {std::pair(ally, EGuildRelation::eAlliance), {friends, EGuildRelation::eFriendly}}) {
        Wire::MSG_GS2CL_GUILD_UPDATE_RELATION_NOTIFY notice;
        notice.guildRelation = std::make_shared<Wire::GuildRelation>();
        notice.guildRelation->packGuildId = id;
        notice.guildRelation->relationType = int(relation);
        Hear(notice);
    }
    struct Case {
        int guildId;
        std::vector<std::string> buttons;
    };
    // From the closest to the most distant: the own alliance gets help, an allied one can't be
    // attacked, a friendly one still can, and an owner without an alliance can also be invited.
    for (const Case& c : {Case{own, {"Profile", "Send goods", "Reinforce"}}, Case{ally, {"Profile"}},
                          Case{friends, {"Profile", "Scout", "Rally", "Attack"}},
                          Case{0, {"Invite", "Profile", "Scout", "Rally", "Attack"}}}) {
        // Buttons steps the world by 0.1 before it reads, which gives the open window the time to
        // follow this change.
        Port("Ann", c.guildId);
        EXPECT_EQ(Buttons(window), c.buttons) << c.guildId;
    }
}

TEST_F(CapitalProfileUITest, LeadsToWindowsAboutThisPort) {
    constexpr int CommandCenter = 10002, Space = 5;
    // This changes the building on the server alone. FoundOwnAlliance reconnects afterwards, so
    // the change has to stay ahead of it for the client to load it.
    BuildingOn(OnServer(), Space)->id = CommandCenter;
    const int own = FoundOwnAlliance();
    const Engine::SceneObject& window = OpenPort(Port("Ann"));
    TapText(window, "Rally");
    Await(UIName::TimeSelectUI);
    const auto& rally =
        Engine::TakeData<TimeSelectUI::TimeInitData>(AllWindows().GetUI(UIName::TimeSelectUI)->InitData());
    EXPECT_EQ(rally.AreaObjID, 60u);
    // The expected place comes from the tile itself, so this also holds the rally to the position
    // that the map keeps for object 60.
    EXPECT_EQ(rally.Coordinate, Map().GetTileInfoByAreaObjId(60)->Position());

    // The same port now belongs to a member of the own alliance, and the window that is still open
    // has to offer goods where it offered a rally.
    Port("Ann", own);
    TapText(window, "Send goods");
    Await(UIName::TransportUI);
    const auto& goods =
        Engine::TakeData<TransportUI::TransportUIInitData>(AllWindows().GetUI(UIName::TransportUI)->InitData());
    EXPECT_EQ(std::tuple(goods.AreaObjID, goods.X, goods.Y, goods.Name), std::tuple(60u, 498, 704, "Ann"));
}

TEST_F(CapitalProfileUITest, OthersLearnWhereItStands) {
    const int own = FoundOwnAlliance();
    // Plain windows take the place of the three real ones, so that a test can see that they were
    // opened and read what they were given. The references stay in use after DestroyUI, which just
    // hides the window before the next step.
    auto& amount = StandIn(UIName::ReinforcementAmountUI);
    auto& bookmark = StandIn(UIName::BookmarkCreateUI);
    auto& chat = StandIn(UIName::ChatUI);
    TapText(OpenPort(Port("Ann", own)), "Reinforce");
    ASSERT_TRUE(amount.IsVisible());
    EXPECT_EQ(Engine::TakeData<ReinforcementAmountUI::ReinforceInitData>(amount.InitData()).DestinationObjID, 60u);
    amount.DestroyUI();

    // The name holds a character that a text with markup could swallow, and it must reach the
    // bookmark unchanged.
    auto& window = *OpenPort(Port("Ann_<3", own)).Get<CapitalProfileUI>();
    // The handler is called directly, not through TapText, so the Settle that TapText would do has
    // to follow by hand.
    window.OnBookmarkClick();
    Settle();
    ASSERT_TRUE(bookmark.IsVisible());
    const auto& mark = Engine::TakeData<BookmarkCreateUiInitData>(bookmark.InitData());
    EXPECT_EQ(std::tuple(mark.x, mark.y, mark.size, mark.name), std::tuple(498, 704, 2, "Ann_<3"));
    bookmark.DestroyUI();

    OpenPort(Port("Ann", own));
    // The reference is from the opening before. This relies on the port window being the same
    // object each time it is opened.
    window.OnShareClick();
    Settle();
    ASSERT_TRUE(chat.IsVisible());
    const WorldMapPosition link = Engine::TakeData<ChatUIInitData>(chat.InitData()).RelatedContent->ToPosition();
    EXPECT_EQ(std::pair(link.x, link.y), std::pair(498, 704));
}

TEST_F(CapitalProfileUITest, NoScoutFindsAPortThatIsVeiled) {
    auto capital = MapNotices::Capital(60, 498, 704);
    capital.playerName = "Ann";
    capital.state = EPlayerCapitalState::ePLAYER_CAPITAL_STATE_ANTI_SCOUT;
    // The end lies 600 after the present, so the veil is still in force when the scout is asked
    // for. The tap must then end in a message box and never reach the panel with the cost.
    capital.dueTimeOffset = MapNotices::Now() + 600;
    const Engine::SceneObject& window = OpenPort(Map().SetCapitalInfoToMapData(capital, true, 1));
    TapText(window, "Scout");
    EXPECT_TRUE(Boxes().IsShowing());
    EXPECT_FALSE(IsSeen(window, "scoutPanel"));
}

TEST_F(CapitalProfileUITest, OnlyThoseWhoMayInviteDo) {
    FoundOwnAlliance();
    // The founder's right comes first, because the flag is cleared in the second round and not set
    // back.
    for (const bool mayInvite : {true, false}) {
        if (!mayInvite) {
            // The position is changed on the server, and the client learns of it by connecting
            // again. The view port is then set anew, as FoundOwnAlliance does after its own
            // Reconnect.
            const_cast<Wire::GuildPosition*>(PositionOf(OnServer()))->flag = 0;
            Reconnect();
            Map().SetViewPort(500, 700);
        }
        TapText(OpenPort(Port("Ann")), "Invite");
        // Checks both directions: with the right the last hint must be something else, without it
        // exactly this one.
        EXPECT_EQ(LastHint() == "Your position in the alliance does not allow this.", !mayInvite);
    }
}

TEST_F(CapitalProfileUITest, ALateAnswerAboutTheOwnerBeforeIsDropped) {
    const Engine::SceneObject& window = OpenPort(Port(SelfName()));
    for (const char* const owner : {"Ann", "Bob"}) {
        // The request has to be silenced before the owner changes, since the change makes the
        // window ask about him. Both questions thus stay open, and the test can answer them itself
        // in the order it wants.
        server.Spoil(Wire::MSG_CL2GS_QUERY_PLAYER_MINI_REQUEST::Schema.messageId, Fault::Silent);
        Port(owner);
        world.Step(0.1);
    }
    EXPECT_EQ(Text(window, "mightText"), "0") << "nothing is known of him yet";
    // Bob is the owner now, and his answer comes first. Ann's comes after it, and if the window
    // took any answer without comparing the name, it would end with 111 and "Ann's friends".
    for (const auto& [owner, power] : {std::pair("Bob", 222), {"Ann", 111}}) {
        Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE answer;
        answer.nResult = int(EErrorCode::eEC_Success);
        answer.playerName = owner;
        answer.totalPower = power;
        answer.guildName = std::string(owner) + "'s friends";
        Hear(answer);
        world.Step(0.1);
    }
    EXPECT_EQ(Text(window, "titleText"), "Bob");
    EXPECT_EQ(Text(window, "mightText"), "222");
    EXPECT_EQ(Text(window, "guildText"), "Bob's friends");

    // Something else with id 61 now stands on the same square. No step follows before the check,
    // so the window has to close within this call.
    Map().SetAlienInfoToMap(MapNotices::Alien(61, 498, 704), true, 2);
    EXPECT_FALSE(IsShown(UIName::CapitalProfileUI)) << "the port has left";
}

TEST_F(CapitalProfileUITest, ShowsTheOwnFleetForAsLongAsItIsThere) {
    // The alliance is founded before the body of Port runs, so the reconnect can't wipe out the
    // port that is placed afterwards.
    TileInfo* const port = Port("Ann", FoundOwnAlliance());
    const Engine::SceneObject& window = OpenPort(port);
    EXPECT_THAT(Buttons(window), ElementsAre("Profile", "Send goods", "Reinforce"));
    const auto hear = [&](ETroopStatus status, int ships) {
        Wire::MSG_GS2CL_MODIFY_TROOP_NOTIFY notice;
        // TroopAt gives each troop the id 5, so these notices change one troop instead of adding
        // more.
        notice.troop = TroopAt(*port, ETroopType::eREINFORCE, status, ships);
        Hear(notice);
        world.Step(0.1);
    };
    hear(ETroopStatus::eARRIVED, 20);
    TapText(window, "Your fleet");
    EXPECT_EQ(Text(window, "totalAmountText"), "20");
    // The panel is open already and must go from 20 to 14 without another tap.
    hear(ETroopStatus::eARRIVED, 14);
    EXPECT_EQ(Text(window, "totalAmountText"), "14");
    // A fleet on its way home no longer counts as being there: its panel closes, and the buttons
    // are those from before it came.
    hear(ETroopStatus::eRETURNING, 14);
    EXPECT_FALSE(IsSeen(window, "troopInfoPanel"));
    EXPECT_THAT(Buttons(window), ElementsAre("Profile", "Send goods", "Reinforce"));
}

TEST_F(CapitalProfileUITest, AScoutLeavesAtTheCostThatIsShown) {
    const Square place = Target::CapitalOf(Ann())->place;
    // The port is loaded from the server here, because the scout is sent to a place that the
    // server must know. The tile can be looked up by its id after Settle.
    Get<WorldMapSystem>().RequestWorldMapData({Kingdom::Id, place.x, place.y});
    Settle();
    TileInfo* const port = Map().GetTileInfoByAreaObjId(Target::CapitalOf(Ann())->id);
    server.Spoil(Wire::MSG_CL2GS_CREATE_TROOP_REQUEST::Schema.messageId, Fault::Refuse);
    // The refusal meets the first order, which leaves 0 troops. The second order goes through and
    // leaves 1. The window closes in both rounds, and the scout panel must be hidden again when it
    // is opened anew.
    for (const std::size_t troops : {0u, 1u}) {
        const Engine::SceneObject& window = OpenPort(port);
        EXPECT_FALSE(IsSeen(window, "scoutPanel"));
        TapText(window, "Scout");
        EXPECT_TRUE(IsSeen(window, "scoutPanel"));
        TapText(window, "Send");
        EXPECT_FALSE(IsShown(UIName::CapitalProfileUI));
        EXPECT_EQ(Get<FleetSystem>().TroopGroupInst().TroopDict.size(), troops);
    }
}

}  // namespace
}  // namespace Standin
