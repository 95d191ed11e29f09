#include "alliance/screens/mines/SuperMineInfoUI.h"
#include "alliance/screens/mines/SuperMineListItem.h"
#include "engine/ui/Toggle.h"
#include "protocol/messages/Records.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "world/fleets/FleetInitData.h"
#include "world/fleets/TwoFleets.h"
#include "world/screens/tiles/TileWindowsClient.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Puts one fort of the player's own alliance on the map before each test. Mines are then written
// or replaced around it, and an open window is expected to follow its tile without being opened
// again.
class LargeMines : public TileWindowsClient {
protected:
    using Names = std::vector<std::string>;
    // Both are x coordinates at y 718. With the fort at x 507, Inside lies 5 tiles from it and
    // Outside 23, which the expectations treat as within and beyond the territory.
    static constexpr int Inside = 512, Outside = 530;

    void SetUp() override {
        TileWindowsClient::SetUp();
        own = FoundOwnAlliance();
        Map().SetGuildBuildingInfoToMap(MapNotices::Building(60, 507, 718, MapNotices::Fort, own), true, 1);
    }
    /// Each of the gatherers puts two a second into his hold.
    static TileInfo* Mine(int x, int holder = 0, const Names& gatherers = {}, int restoring = 0) {
        // The x serves as the tile's id as well, so a second call with the same x replaces the
        // earlier mine instead of adding another.
        auto mine = MapNotices::Field(std::uint64_t(x), x, 718, true);
        mine.amount = 10'000;
        mine.taxRate = 0.125f;
        mine.guildPackId = holder;
        mine.guildName = "ABC";
        // Start and duration belong together: with restoring at 0 both are 0, and the mine counts
        // as usable.
        mine.restoreStartTimeOffset = restoring > 0 ? MapNotices::Now() : 0;
        mine.restoreDuration = restoring;
        // Has to agree with the entries added below, as the tile carries the count and the list
        // separately.
        mine.minerCount = int(gatherers.size());
        for (const std::string& name : gatherers) {
            Wire::MinerInfo& miner = *mine.miners.emplace_back(std::make_shared<Wire::MinerInfo>());
            miner.name = name;
            miner.startTimeOffset = MapNotices::Now();
            miner.speed = 2;
            // At a speed of 2 the hold is full after 2,000 seconds, so the 100 seconds that a test
            // lets pass stay far below the limit.
            miner.maxDuration = miner.max_amount = 4000;
            miner.troopSize = 70;
        }
        return Map().SetResourceTileInfoToMapData(mine, true, 1);
    }
    /// Anew, also when it is shown.
    const Engine::SceneObject& OpenMine(TileInfo* tile) {
        // A window still open is destroyed first, so that the next one starts from the given tile
        // and keeps nothing of its predecessor. Tests hold on to the first reference returned here
        // and read it after later openings, so it must go on standing for the window.
        if (IsShown(UIName::SuperMineInfoUI)) AllWindows().DestroyUI(UIName::SuperMineInfoUI);
        return OpenTile(UIName::SuperMineInfoUI, tile);
    }
    // Joins the names of the visible buttons in the fixed order of the array, each followed by a
    // space, and then the info text if that is seen. A fleet's owner gets "callback troop " with
    // the space at its end, a mine with a notice alone gets just the notice.
    static std::string Offers(const Engine::SceneObject& window) {
        std::string offers;
        for (const char* const name : {"scout", "attack", "callback", "troop", "gather"})
            if (IsSeen(window, std::string(name) + "BtnRoot")) offers += std::string(name) + " ";
        return offers + (IsSeen(window, "infoText") ? Text(window, "infoText") : "");
    }

    int own = 0;
};

TEST_F(LargeMines, OfferWhatFitsTheAlliance) {
    const std::string notice = "You can gather here once this field lies in the territory of your alliance.";
    struct Case {
        const char* name;
        int x, holder;
        Names gatherers;
        std::string offers;
    };
    const Engine::SceneObject& window = OpenMine(Mine(Inside));
    // Each row changes place, holder or gatherers. Outside the territory a mine held by the own
    // alliance offers nothing but the notice when only a mate is there, yet the player's own fleet
    // can still be called back. A mine of alliance 99 can be scouted and attacked in either place.
    for (const Case& c : {Case{"free", Inside, 0, {}, "gather "},
                          {"of mates", Inside, own, {"Ann"}, "gather "},
                          {"his own fleet", Inside, own, {"Ann", SelfName()}, "callback troop "},
                          {"of others", Inside, 99, {"Ann"}, "scout attack "},
                          {"held by others", Inside, 99, {}, "scout attack "},
                          {"far away", Outside, 0, {}, notice},
                          {"far away with others", Outside, 99, {"Ann"}, "scout attack "},
                          {"territory lost under his fleet", Outside, own, {SelfName()}, "callback troop "},
                          {"territory lost under a mate", Outside, own, {"Ann"}, notice}})
        EXPECT_EQ(Offers(OpenMine(Mine(c.x, c.holder, c.gatherers))), c.offers) << c.name;

    // The same holder, 99, offered "scout attack " above. Once the relation is an alliance, both
    // buttons must give way to a text.
    Wire::MSG_GS2CL_GUILD_UPDATE_RELATION_NOTIFY allied;
    allied.guildRelation = std::make_shared<Wire::GuildRelation>();
    allied.guildRelation->packGuildId = 99;
    allied.guildRelation->relationType = EGuildRelation::eAlliance;
    Hear(allied);
    Settle();
    EXPECT_EQ(Offers(OpenMine(Mine(Inside, 99, {"Ann"}))), "Allies hold this field.");

    // While the mine is being restored there is neither a button nor a notice, only the remaining
    // time.
    OpenMine(Mine(Inside, own, {}, 100));
    EXPECT_EQ(Offers(window), "");
    EXPECT_TRUE(IsSeen(window, "restoringTimeTextRoot"));
    // Replaces the tile under the open window. OpenMine would hide a window that fails to follow
    // its mine.
    Mine(Inside);
    EXPECT_EQ(Offers(window), "gather ") << "it follows its mine";
    EXPECT_FALSE(IsSeen(window, "restoringTimeTextRoot"));
    EXPECT_EQ(Text(window, "taxRateText"), "12.5 %");
    // The same id and place, but without the flag that Mine passes to make the field a large one.
    Map().SetResourceTileInfoToMapData(MapNotices::Field(Inside, Inside, 718), true, 2);
    EXPECT_FALSE(IsShown(UIName::SuperMineInfoUI)) << "it is an ordinary field now";

    // The tile still names the former alliance as holder and the player as gatherer. His fleet
    // must stay within reach although he has no alliance any more.
    Hear(Wire::MSG_GS2CL_GUILD_KICK_NOTIFY());
    Settle();
    EXPECT_EQ(Offers(OpenMine(Mine(Inside, own, {SelfName()}))), "callback troop ") << "he was expelled meanwhile";
}

TEST_F(LargeMines, TellOnlyMatesWhatIsGathered) {
    const Engine::SceneObject& window = OpenMine(Mine(Inside, own));
    Mine(Inside, own, {"Ann", SelfName()});  // only now, so that no second passes before the texts are read
    EXPECT_EQ(Text(window, "weightText"), "/4,000");
    // Two gatherers take 2 a second for 100 seconds: 10,000 - 2 * 200 = 9,600 are left, and the
    // player's own hold has 200. The troop text stays at his own 70 and is not the sum of 140.
    world.Step(100);
    EXPECT_EQ(Text(window, "rssAmountText"), "9,600");
    EXPECT_EQ(Text(window, "weightText"), "200/4,000");
    EXPECT_EQ(Text(window, "troopAmountText"), "70");
    EXPECT_EQ(Text(window, "gathterTitleText"), "GATHERING FLEETS 2/5");

    // Without the player among the gatherers of another alliance, the size of the troops is masked
    // and the load is not shown at all.
    OpenMine(Mine(Inside, 99, {"Ann"}));
    EXPECT_EQ(Text(window, "troopAmountText"), "???");
    EXPECT_FALSE(IsSeen(window, "weightRoot"));
}

// Five gatherers fill a mine. The button is still there then, but a tap gives only a hint.
TEST_F(LargeMines, TakeFiveFleets) {
    const Engine::SceneObject& window = OpenMine(Mine(Inside, own, {"A", "B", "C", "D", "E"}));
    Tap(window, "gatherBtnRoot");
    EXPECT_EQ(LastHint(), "No more fleets can gather here.");
    EXPECT_FALSE(IsShown(UIName::FleetUI));
    // One place becomes free while the window stays open, so the next tap has to count the
    // gatherers afresh.
    Mine(Inside, own, {"A", "B", "C", "D"});
    Tap(window, "gatherBtnRoot");
    Await(UIName::FleetUI);
    const auto* order =
        Engine::DataAs<Utility::UI::FleetGatheringInitData>(AllWindows().GetUI(UIName::FleetUI)->InitData());
    ASSERT_TRUE(order);
    // Mine uses the x as the tile's id, hence the comparison with Inside.
    EXPECT_EQ(order->DestinationID, std::uint64_t(Inside));
    EXPECT_TRUE(order->NeedGuild);
    // Otherwise the wait below would be satisfied by this window, and the order read would be the
    // old one. The pointer is fetched again for the same reason.
    AllWindows().DestroyUI(UIName::FleetUI);
    OpenMine(Mine(Inside, 99, {"A"})).Get<SuperMineInfoUI>()->OnAttackDirectlyClick();
    Await(UIName::FleetUI);
    order = Engine::DataAs<Utility::UI::FleetGatheringInitData>(AllWindows().GetUI(UIName::FleetUI)->InitData());
    ASSERT_TRUE(order);
    EXPECT_FALSE(order->NeedGuild) << "anybody may attack";
}

// Mines are placed on the server in an order unlike the expected one, so the list has to sort them
// itself. It stays empty until the alliance has territory.
TEST_F(LargeMines, AreListedWithThoseFirstThatCanBeUsed) {
    Alliance& gulls = *AllianceOf(OnServer());
    Kingdom& kingdom = Kingdom::Of(server);
    std::vector<WorldMapPosition> places;
    // Each mine is added before the next place is sought, so that all four get places of their own
    // although the search starts from the same point.
    const auto place = [&](int kind, int holder, bool isRestoring) -> MapField& {
        MapField mine;
        mine.isSuper = 1;
        mine.tileId = kind;
        mine.amount = 5000;
        mine.guildPackId = holder;
        if (isRestoring) mine.restoreStartTimeOffset = OnServer().Now(), mine.restoreDuration = 1000;
        const Square square = kingdom.FreePlaceNear({215, 200, 3});
        mine.positionX = square.x;
        mine.positionY = square.y;
        places.emplace_back(Kingdom::Id, square.x, square.y);
        return kingdom.Add(mine);
    };
    place(2101, 0, true);
    place(2201, 99, false);
    place(2401, 0, false);
    place(2301, own, false);
    // Opens the building window and turns to the list of mines. It does not settle, so the caller
    // decides whether to look before or after the answer.
    const auto list = [this] {
        const Engine::SceneObject& window = Open(UIName::GuildBuildingUI);
        Find<Engine::Toggle>(window, "superMineListToggle").SetOn(true);
        return &window;
    };
    const Engine::SceneObject& window = *list();
    Settle();
    const auto states = [&] {
        std::vector<std::string> texts;
        for (const auto* const mine : window.GetAllInChildren<SuperMineListItem>())
            texts.push_back(Text(mine->GetObject(), "title"));
        return texts;
    };
    EXPECT_THAT(states(), IsEmpty()) << "the alliance has no territory";

    const auto& fort = *TableManager::WorldBuildingSettings::AllianceFortSetting();
    const Square site = kingdom.FreePlaceNear({215, 200, fort.Size});
    Territory::Erect(gulls, fort, site.x, site.y);
    Settle();
    AllWindows().DestroyUI(UIName::GuildBuildingUI);
    // The fault strikes one request only: the list opened after the next DestroyUI is answered
    // normally without any reset.
    server.Spoil(int(Wire::MSG_CL2GS_RESOURCE_TILE_QUERY_TILE_LIST_REQUEST::Schema.messageId), Fault::Refuse);
    list();
    Settle();
    EXPECT_THAT(states(), IsEmpty()) << "a refusal brings none";
    EXPECT_EQ(LastHint(), "The rich fields could not be listed. Please try again.");
    AllWindows().DestroyUI(UIName::GuildBuildingUI);
    list();
    Settle();
    EXPECT_THAT(states(), ElementsAre("Open to you", "Open to you", "Held by others", "Being restored"));
    // The mine being restored is counted in both numbers: four are listed, one of them recovering.
    EXPECT_EQ(Text(window, "occupyAmount"), "4");
    EXPECT_EQ(Text(window, "recoverAmount"), "1");
    AllWindows().DestroyUI(UIName::GuildBuildingUI);
    list();
    // Read before Settle on purpose, as afterwards the new answer would hide whether the earlier
    // list had been kept.
    EXPECT_EQ(states().size(), 4) << "what was known, before the answer";
    Settle();
    window.GetInChildren<SuperMineListItem>()->OnGoToClick();
    EXPECT_FALSE(IsShown(UIName::GuildBuildingUI));
}

// Here a fleet really travels, whereas LargeMines only describes gatherers in the tile's data.
class FleetAtALargeMine : public TwoFleets {};

TEST_F(FleetAtALargeMine, IsShownAndCalledBack) {
    Ally();
    MapField rich;
    rich.isSuper = 1;
    rich.tileId = MapNotices::FoodField;
    rich.amount = 1'000'000;
    const Target mine = Place(rich);
    Order(Fleets(), ETroopType::eGATHER_RESOURCE, mine, FleetOf({{Destroyer, 5}}));
    FinishLeg();

    MapInfo& map = Get<WorldMapSystem>().WorldMapInfo();
    map.SetViewPort(mine.place.x, mine.place.y);
    const auto tapped = std::make_shared<TileTapInitData>();
    // The tile is built from the field as the server has it after the arrival, so the window sees
    // the fleet that is gathering there.
    tapped->tappedTileInfo = map.SetResourceTileInfoToMapData(*mine.field, true, 1);
    auto& windows = *Utility::UI::UIManager::Instance();
    windows.Show(UIName::SuperMineInfoUI, tapped);
    // Showing takes several steps of the world. The assertion stops the test before GetUI would be
    // used without a window.
    ASSERT_TRUE(world.PumpUntil([&] { return windows.IsShow(UIName::SuperMineInfoUI); }));
    const Engine::SceneObject& window = windows.GetUI(UIName::SuperMineInfoUI)->GetObject();
    // The troop panel is opened first so that the end of the test can tell that calling the fleet
    // back closes it.
    Find<Engine::Button>(window, "troopBtnRoot").Press();
    EXPECT_TRUE(Find<Engine::Transform>(window, "troopInfoPanel").GetObject().IsActive());
    Find<Engine::Button>(window, "callbackBtnRoot").Press();
    SettleBoth();
    EXPECT_EQ(FirstTroop()->Status, ETroopStatus::eRETURNING);
    EXPECT_FALSE(Find<Engine::Transform>(window, "troopInfoPanel").GetObject().IsActive());
}

}  // namespace
}  // namespace Standin
