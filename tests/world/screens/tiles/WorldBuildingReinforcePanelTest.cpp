/*
 * Checks the panel that lists who reinforces an alliance building, above all that an answer about
 * a building shown earlier does not reach it. The test silences the panel's requests and plays the
 * answers itself through Answer, which lets it choose their order. Players and Amount then read
 * the rows and the sums from the panel.
 */
#include "world/screens/tiles/WorldBuildingReinforcePanel.h"

#include "protocol/messages/Alliance.h"
#include "ui/numbers/AmountText.h"
#include "world/screens/tiles/TileWindowsClient.h"
#include "world/screens/tiles/WorldBuildingReinforcePlayerItem.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ReinforcePanelTest : public TileWindowsClient {
protected:
    static constexpr int Battleship = 403, Destroyer = 201;

    // The id must match the one given to Answer later, because that is how an answer finds its
    // building.
    static TileInfo* Building(std::uint64_t id, int x) {
        return Map().SetGuildBuildingInfoToMap(MapNotices::Building(id, x, 700), true, 1);
    }
    /// The server's answer; the test plays it.
    void Answer(std::uint64_t id, std::initializer_list<std::pair<std::string, int>> players) {
        Wire::MSG_GS2CL_LOAD_GUILD_BUILDING_REINFORCEMENTS_RESPONSE response;
        response.areaObjectId = id;
        response.nResult = int(EErrorCode::eEC_Success);
        for (const auto& [name, ships] : players) {
            auto& player = *response.reinforcements.emplace_back(std::make_shared<Wire::ReinforcementPacket>());
            player.playerName = name;
            player.army = std::make_shared<Wire::Army>();
            // Every player gets the same number of both kinds, so the two sums come out equal.
            for (const int shipId : {Battleship, Destroyer}) {
                auto& fleet = *player.army->fleets.emplace_back(std::make_shared<Wire::Fleet>());
                fleet.shipId = shipId;
                fleet.fleetSize = ships;
            }
        }
        Hear(response);
        world.Step(0.1);
    }
    /// From the top.
    std::vector<std::string> Players() const {
        auto rows = panel.GetAllInChildren<WorldBuildingReinforcePlayerItem>();
        // Sorts by height, the highest row first, because the order in which the children are
        // found need not be the order on the screen.
        std::ranges::sort(rows, {}, [](const auto* row) { return -row->GetTransform().Position().y; });
        std::vector<std::string> names;
        for (const auto* const row : rows) names.push_back(Text(row->GetObject(), "playerNameText"));
        return names;
    }
    std::int64_t Amount(std::size_t index) const {
        std::vector<AmountText*> texts;
        // Hidden texts are included so that an index means the same text whatever is shown. An
        // index beyond the last one throws and fails the test.
        for (auto* const text : panel.GetAllInChildren<AmountText>(Engine::Inactive::Include))
            if (text->GetObject().Name() == "allShipAmountTexts") texts.push_back(text);
        return texts.at(index)->Amount();
    }

    // Made while the fixture is constructed, and so before SetUp runs.
    Engine::SceneObject& panel = Make("ReinforcePanel");
};

TEST_F(ReinforcePanelTest, ShowsOnlyTheBuildingThatItWasGivenLast) {
    auto& reinforcements = *panel.GetInChildren<WorldBuildingReinforcePanel>(Engine::Inactive::Include);
    for (const auto& [id, x] : {std::pair(1, 490), {2, 505}}) {
        // Silenced once before each Show, so that both requests stay without an answer from the
        // server.
        server.Spoil(Wire::MSG_CL2GS_LOAD_GUILD_BUILDING_REINFORCEMENTS_REQUEST::Schema.messageId, Fault::Silent);
        reinforcements.SetAreaObjectId(Building(id, x));
        reinforcements.Show();
        world.Step(0.1);
    }
    Find<Engine::Toggle>(panel, "listToggle").SetOn(true);
    // The panel has moved on to building 2. Ann must not be listed, and the button must still be
    // the one for a player without ships there.
    Answer(1, {{"Ann", 5}});
    EXPECT_THAT(Players(), IsEmpty());
    EXPECT_TRUE(IsSeen(panel, "reinforceButton"));

    // The answer names Bob first, yet the player's own row has to come out on top. Having ships
    // there also turns the button from reinforcing into calling back.
    Answer(2, {{"Bob", 7}, {SelfName(), 3}, {"Ann", 1}});
    EXPECT_THAT(Players(), ElementsAre(SelfName(), "Ann", "Bob"));
    EXPECT_TRUE(IsSeen(panel, "callbackButton"));
    EXPECT_FALSE(IsSeen(panel, "reinforceButton"));
    // 7 + 3 + 1 ships of this kind from the three players.
    EXPECT_EQ(Amount(2), 11) << "battleships of level 3";
    EXPECT_EQ(Amount(5), 11) << "destroyers of level 1";
    EXPECT_THAT(
        OrdersTo(ETroopType::eREINFORCE, *Map().GetTileInfoByAreaObjId(2), [this] { Tap(panel, "callbackButton"); }),
        ElementsAre(EMsgType(Wire::MSG_CL2GS_RECALL_TROOP_REQUEST::Schema.messageId)));
}

}  // namespace
}  // namespace Standin
