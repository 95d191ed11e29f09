/*
 * Drives the ranking window against the test server and reads its rows back as lines of place,
 * name and amount. The kind of board and the region are chosen separately, and changing one keeps
 * the other. A change sends a new request, and an answer that belongs to an earlier choice must
 * not fill the rows. The choice is kept in the window's init data, which is how it survives a
 * visit to a profile.
 */
#include "world/screens/rankings/RankingUI.h"

#include "alliance/GuildInitData.h"
#include "engine/ui/Toggle.h"
#include "items/ItemWindowClient.h"
#include "player/screens/profile/PlayerInfoUI.h"
#include "protocol/messages/Store.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "ui/switches/ColorSwitcher.h"
#include "world/screens/rankings/RankTitleListItem.h"
#include "world/screens/rankings/RankingListItem.h"

namespace Standin {
namespace {

class RankingUITest : public ItemWindowClient {
protected:
    void Choose(std::string_view toggle) {
        Find<Engine::Toggle>(Window(), toggle).SetOn(true);
        Settle();
        world.Step(0.1);
    }
    static Engine::SceneObject& Window() { return AllWindows().GetUI(UIName::RankingUI)->GetObject(); }
    static RankingListItem& OwnRow() { return Find<RankingListItem>(Window(), "selfItem"); }
    /// "1 Ada 300" for each, from the top, without the player's own.
    static std::vector<std::string> Places() {
        auto rows = Window().GetAllInChildren<RankingListItem>();
        // The own row is a RankingListItem in the same window and would count as one more place.
        // If it is not among the rows, the erase does nothing.
        std::erase(rows, &OwnRow());
        // A higher y is nearer the top, so descending order gives the order on the screen,
        // whatever the order of the children.
        std::ranges::sort(rows, std::greater(), [](auto* row) { return row->GetTransform().Position().y; });
        std::vector<std::string> places;
        for (const auto* const row : rows) places.push_back(Written(*row));
        return places;
    }
    static std::string Written(const RankingListItem& row) {
        return Text(row.GetObject(), "ranking") + " " + Text(row.GetObject(), "nameText") + " " +
               Text(row.GetObject(), "amountText");
    }
    static Wire::MSG_GS2CL_LOAD_PLAYER_RANK_BOARD_RESPONSE Board(ENormalRankBoardType type, const std::string& best) {
        Wire::MSG_GS2CL_LOAD_PLAYER_RANK_BOARD_RESPONSE board;
        board.nResult = int(EErrorCode::eEC_Success);
        board.type = type;
        const auto row =
            board.rankBoard.emplace_back(std::make_shared<Wire::MSG_GS2CL_LOAD_PLAYER_RANK_BOARD_RESPONSE::RankInfo>());
        row->playerName = best;
        row->kingdomId = 4;
        row->score = 1500;
        return board;
    }
};

TEST_F(RankingUITest, ShowsEachBoardAndThePlayersPlace) {
    Kingdom::Of(OnServer()).Natives();
    Open(UIName::RankingUI);
    world.Step(0.1);
    ASSERT_GE(Places().size(), 5u);
    EXPECT_THAT(Places(), testing::Contains(testing::HasSubstr(" [IRON]"))) << "the server's players";
    EXPECT_THAT(Places(), testing::Each(testing::Not(testing::HasSubstr("#")))) << "they live in the own kingdom";
    EXPECT_THAT(Written(OwnRow()), testing::HasSubstr(Get<PlayerSystem>().PlayerName().Value()));

    Choose("guildToggle");
    EXPECT_THAT(Places(), testing::SizeIs(2));
    EXPECT_FALSE(OwnRow().GetObject().IsActive());
    EXPECT_EQ(Text(Window(), "column1Text"), "Alliance");
    // The alliance is founded on the server alone, so the client has to connect again to learn
    // that it belongs to one. The board then grows from two alliances to three, and the own row
    // comes back with place 3.
    FoundAlliance(OnServer(), "Gulls", "GUL");
    Reconnect();
    Choose("worldToggle");
    EXPECT_THAT(Places(), testing::SizeIs(3));
    EXPECT_THAT(Written(OwnRow()), testing::StartsWith("3 [GUL]Gulls"));
    EXPECT_TRUE(OwnRow().GetObject().IsActive());
    EXPECT_THAT(Places(), testing::Each(testing::Not(testing::HasSubstr("#"))));

    // The own row also bears place 3, so it is left out and the click goes to the row in the list.
    for (RankingListItem* const row : Window().GetAllInChildren<RankingListItem>())
        if (row != &OwnRow() && Text(row->GetObject(), "ranking") == "3") row->OnDetailClick();
    Await(UIName::GuildUI);
    EXPECT_EQ(Engine::TakeData<GuildUIInitData>(AllWindows().GetUI(UIName::GuildUI)->InitData()).GuildId,
              AllianceIdOf(OnServer()));
}

TEST_F(RankingUITest, EachRegionHasItsBoard) {
    std::vector<int> kingdoms;
    // Players and alliances are ranked by different messages, so both are watched, and their
    // kingdoms go into one list in the order of the requests.
    server.onResult = [&kingdoms](const Protocol::Object& request, EErrorCode) {
        if (const auto* const players = dynamic_cast<const Wire::MSG_CL2GS_LOAD_PLAYER_RANK_BOARD_REQUEST*>(&request))
            kingdoms.push_back(players->kingdomId);
        if (const auto* const alliances = dynamic_cast<const Wire::MSG_CL2GS_LOAD_GUILD_RANK_BOARD_REQUEST*>(&request))
            kingdoms.push_back(alliances->kingdomId);
    };
    const int home = Get<PlayerSystem>().PlayerPosition().Value().k;
    Open(UIName::RankingUI);
    for (const char* const toggle : {"worldToggle", "guildToggle", "areaToggle"}) Choose(toggle);
    // Opening asks for the home kingdom and the world toggle for 0, which is no single kingdom.
    // The alliance toggle keeps that 0, and the area toggle goes back to home.
    EXPECT_THAT(kingdoms, testing::ElementsAre(home, 0, 0, home));
}

TEST_F(RankingUITest, OnlyTheBoardAskedForLastIsShown) {
    using enum ENormalRankBoardType;
    const int request = Wire::MSG_CL2GS_LOAD_PLAYER_RANK_BOARD_REQUEST::Schema.messageId;
    // Two requests go unanswered, the one on opening and the one from OnShow below, so that the
    // test can send the answers itself in the order it needs.
    server.Spoil(request, Fault::Silent, 2);
    AllWindows().Show(UIName::RankingUI);
    ASSERT_TRUE(world.PumpUntil([] { return AllWindows().IsShow(UIName::RankingUI); }));
    EXPECT_THAT(Places(), testing::IsEmpty());
    EXPECT_THAT(Written(OwnRow()), testing::StartsWith("2500+ "));
    auto* const window = Window().Get<RankingUI>();
    const auto data = std::make_shared<RankingUI::TempInitData>();
    data->typeIndex = 1;
    window->SetInitData(data);
    window->OnShow();

    Hear(Board(eNORMAL_RNAK_BOARD_TYPE_PLAYER_KILLED_SHIP, "Bo"));
    world.Step(0.1);
    // This answer belongs to the board shown before the type index was changed. It comes last and
    // must not replace Bo's row.
    Hear(Board(eNORMAL_RNAK_BOARD_TYPE_PLAYER_POWER, "Ann"));
    world.Step(0.1);
    EXPECT_THAT(Places(), testing::ElementsAre("1 #4 Bo 1,500"));
}

TEST_F(RankingUITest, ComesBackOnTheSameBoardAfterAProfile) {
    Kingdom::Of(OnServer()).Natives();
    const auto self = std::make_shared<PlayerMiniInfo>();
    self->name = Get<PlayerSystem>().PlayerName().Value();
    Open(UIName::PlayerInfoUI, std::make_shared<PlayerInfoUI::PlayerInfoInitData>(self, true, true))
        .Get<PlayerInfoUI>()
        ->OnClickRanking();
    Await(UIName::RankingUI);
    Choose("worldToggle");
    Window().GetAllInChildren<RankingListItem>().front()->OnDetailClick();
    const Engine::SceneObject& profile = Await(UIName::PlayerInfoUI);
    EXPECT_THAT(Places().front(), testing::HasSubstr(Text(profile, "PlayerName")));
    EXPECT_EQ(Text(profile, "CapitalLevel"), "Lv. 3");
    AllWindows().DestroyUI(UIName::PlayerInfoUI);
    EXPECT_TRUE(AllWindows().IsShow(UIName::RankingUI));
    // The region in the init data is 1 after the world toggle. Opened with this data the window
    // comes back on the world board; opened without any it starts on the area board, so the choice
    // is not remembered elsewhere.
    const auto kept = std::dynamic_pointer_cast<RankingUI::TempInitData>(Window().Get<RankingUI>()->InitData());
    ASSERT_TRUE(kept);
    EXPECT_EQ(kept->region, 1);
    AllWindows().DestroyUI(UIName::RankingUI);
    Open(UIName::RankingUI, kept);
    EXPECT_TRUE(Find<Engine::Toggle>(Window(), "worldToggle").IsOn());
    AllWindows().DestroyUI(UIName::RankingUI);
    Open(UIName::RankingUI);
    EXPECT_TRUE(Find<Engine::Toggle>(Window(), "areaToggle").IsOn());
}

TEST_F(RankingUITest, ATitleNamesTheRanksOfItsBracket) {
    auto& title = MakeWidget<RankTitleListItem>(
        R"("RankText": "@text", "Foreground": "@text",
           "RankRangeSetting": [{"StartRank": 1, "EndRank": 1}, {"StartRank": 2, "EndRank": 10}])",
        R"({"name": "text", "components": {"Text": {}, "LanguageSwitcher": {}, "ColorSwitcher":
            {"Colors": {"ColorSettings": [{"Key": 0, "Color": "#ff0000"}, {"Key": 1, "Color": "#00ff00"}]}}}})");
    auto& text = Part<Engine::Text>(title, "text");
    title.SetData({1, 1});
    EXPECT_EQ(text.GetText(), "Rank 1");
    EXPECT_EQ(text.GetColor().r, 1);
    // Of two different numbers the first is left out, so {3, 10} reads as 4 to 10, while {1, 1}
    // names that one rank. The colour follows the range they fall in: key 0 for rank 1, key 1 for
    // 2 to 10.
    title.SetData({3, 10});
    EXPECT_EQ(text.GetText(), "Ranks 4 to 10");
    EXPECT_EQ(text.GetColor().g, 1);
}

}  // namespace
}  // namespace Standin
