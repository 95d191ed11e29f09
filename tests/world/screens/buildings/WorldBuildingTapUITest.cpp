/*
 * Taps world buildings and checks what the menu offers by state and owner, where attacks may
 * start, what scouting and extinguishing cost, and how a base is built on. Most tests only tell
 * the client of a building: Build places it with a fixed id on a fixed tile, so each call replaces
 * the one before and the one menu follows. Tests that need the server to answer a request erect
 * the building in its kingdom instead and look the tile up by the id it got there. Prices and
 * sizes come from the tables or formulas where the numbers themselves don't matter.
 */
#include "world/screens/buildings/WorldBuildingTapUI.h"

#include "alliance/buildings/GuildBuildingListInitData.h"
#include "alliance/research/GuildTechSystem.h"
#include "alliance/system/CountSystem.h"
#include "engine/ui/Slider.h"
#include "tables/Formula.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/base/City.h"
#include "ui/time/TimeText.h"
#include "views/abilities/AbilityListItem.h"
#include "world/fleets/FleetBattleInitData.h"
#include "world/screens/TileClient.h"
#include "world/screens/rallies/TimeSelectUI.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class WorldBuildingTapUITest : public TileClient {
protected:
    static constexpr int Stranger = 901, Ally = 902, Base = 200004, Citadel = 100015, Radar = 100011;
    enum State { None = 0, UnderConstruction, OnFire, Completed, Repairing, Broken };  ///< as the server numbers them
    // How many tiles east of home the building stands; the offsets used for claims are counted
    // from home too.
    static constexpr int East = 6;

    void SetUp() override {
        constexpr int CommandCenter = 10002, Space = 5;
        // The city building is changed on the server before the client is set up and loads its
        // city. The notice about the ally comes afterwards, because there has to be a client to
        // hear it.
        BuildingOn(OnServer(), Space)->id = CommandCenter;
        TileClient::SetUp();
        Wire::MSG_GS2CL_GUILD_UPDATE_RELATION_NOTIFY notice;
        notice.guildRelation = std::make_shared<Wire::GuildRelation>();
        notice.guildRelation->packGuildId = Ally;
        notice.guildRelation->relationType = int(EGuildRelation::eAlliance);
        Hear(notice);
    }
    // With the id and the place unchanged, a further call updates the building on the map instead
    // of adding another. The state starts now and lasts 1000 seconds, so timed states don't run
    // out during a test.
    TileInfo& Build(int buildingId, int owner, int state = Completed, int hp = 1000, std::uint64_t id = 950) {
        auto building = MapNotices::Building(id, Home().x + East, Home().y, buildingId, owner);
        building.state = state;
        building.restHp = hp;
        building.level = 1;
        building.stateStartTimeOffset = MapNotices::Now();
        building.stateDuration = 1000;
        return Place(building);
    }
    WorldBuildingTapUI& TapBuilding(int buildingId, int owner, int state = Completed, int hp = 1000) {
        return *Tap(UIName::WorldBuildingTapUI, Build(buildingId, owner, state, hp)).Get<WorldBuildingTapUI>();
    }
    /// A single tile of the player's alliance.
    void Claim(int east, int north, bool isActive) {
        // The 77 identifies the territory, and the same number is needed to clear it again.
        TileAt(east, north).SetGuildTerritoryInfo(alliance, 77, isActive);
    }
    /// What it offers beside what every tile does.
    std::vector<std::string> Offers(const WorldBuildingTapUI& menu) {
        // Buttons without a text and the three that do not depend on the building are dropped, so
        // the tests can compare whole lists.
        auto texts = Buttons(menu.GetObject());
        std::erase_if(texts, [](const std::string& text) {
            return text.empty() || text == "Bookmark" || text == "Share" || text == "Weapons";
        });
        return texts;
    }
};

TEST_F(WorldBuildingTapUITest, OffersWhatFitsStateAndOwner) {
    using Texts = std::vector<std::string>;
    // A fire adds only Extinguish to what the owner can do. In ruins even the owner is offered
    // nothing.
    const Texts own{"Garrison", "Reinforce", "Demolish"}, burning{"Garrison", "Reinforce", "Extinguish", "Demolish"};
    struct Case {
        const char* name;
        int building, owner, state;
        Texts offers;
    };
    // Extinguish is for the owner alone: the stranger's burning tower offers attack, rally and
    // scout, but not that. An ally's building and a protected one leave just the look at the
    // alliance.
    for (const Case& it :
         {Case{"own", MapNotices::Tower, alliance, Completed, own},
          Case{"own on fire", MapNotices::Tower, alliance, OnFire, burning},
          Case{"own in ruins", MapNotices::Tower, alliance, Broken, {}},
          Case{"own under repair", MapNotices::Tower, alliance, Repairing, own},
          Case{"protected", MapNotices::Wonder, Stranger, Completed, {"Alliance"}},
          Case{"stranger", MapNotices::Tower, Stranger, OnFire, {"Alliance", "Attack", "Rally", "Scout"}},
          Case{"ally", MapNotices::Tower, Ally, Completed, {"Alliance"}}, Case{"distant base", Base, 0, None, {}}})
        EXPECT_EQ(Offers(TapBuilding(it.building, it.owner, it.state)), it.offers) << it.name;
    // The claimed tile touches the base at a corner and is not active, yet that is enough to build
    // there. Attacking a tower asks for more.
    Claim(East + 1, 1, false);
    auto& base = TapBuilding(Base, 0, None);
    EXPECT_THAT(Offers(base), ElementsAre("Build"));
    auto& list = StandIn(UIName::GuildBuildingListUI);
    base.OnBuildClick();
    Settle();
    ASSERT_TRUE(list.IsVisible());
    EXPECT_EQ(Engine::TakeData<GuildBuildingListInitData>(list.InitData()).areaObjectId, 950u);
}

TEST_F(WorldBuildingTapUITest, FollowsItsBuildingAndForgetsTheOneBefore) {
    auto& menu = TapBuilding(MapNotices::Tower, Stranger, Completed, 20000);
    EXPECT_EQ(Text(menu.GetObject(), "hpText"), "20,000/30,000");
    // A bare base has no health, so the bar shown for the tower must go, and the fort after it
    // must bring it back with its own maximum: 20,000 of 50,000 is 0.4.
    TapBuilding(Base, 0, None);
    EXPECT_FALSE(IsSeen(menu.GetObject(), "hpSlider"));
    TapBuilding(MapNotices::Fort, Stranger, Completed, 20000);
    EXPECT_EQ(Text(menu.GetObject(), "hpText"), "20,000/50,000");
    EXPECT_FLOAT_EQ(Find<Engine::Slider>(menu, "hpSlider").Value(), 0.4f);

    auto fire = MapNotices::Building(950, Home().x + East, Home().y, MapNotices::Fort, Stranger);
    fire.state = OnFire;
    fire.restHp = 20000;
    // The menu has to count the health down by itself, since no further notice comes.
    fire.hpSpeed = -10;
    fire.stateStartTimeOffset = MapNotices::Now();
    fire.stateDuration = 1000;
    Place(fire);
    EXPECT_EQ(Text(menu.GetObject(), "stateText"), "Burns for");
    // The fire began just now and lasts 1000, so more than 900 must be left; the margin allows for
    // time spent in the test.
    EXPECT_GT(Find<TimeText>(menu, "timeText").Seconds(), 900);
    Pass(3, 0.25);
    // The prefix accepts 19,900 to 19,999, a loss of 1 to 100, so the test does not hang on the
    // exact moment.
    EXPECT_THAT(Text(menu.GetObject(), "hpText"), testing::StartsWith("19,9"));
    Map().ClearAreaObjId(950, true, MapInfo::ClearType::Normal);
    EXPECT_FALSE(menu.IsVisible());
}

TEST_F(WorldBuildingTapUITest, AttacksTowersOnlyFromTheGroundBesideTheirs) {
    auto& fleet = StandIn(UIName::FleetUI);
    // Closes the fleet window first, so that a success before does not count for this try, and
    // taps the building anew to have the menu judge the present claims.
    const auto attacks = [&](int building = MapNotices::Tower) {
        fleet.DestroyUI();
        TapBuilding(building, Stranger).OnAttackClick();
        Settle();
        return fleet.IsVisible();
    };
    // The territory reaches from 4 to 10; so the tiles beside it are 3 and 11, from -3 to 5 in the other direction.
    EXPECT_FALSE(attacks());
    EXPECT_THAT(LastHint(), HasSubstr("territory to this building"));
    Claim(3, -3, true);
    EXPECT_FALSE(attacks()) << "a corner";
    // This tile does lie beside the territory, so only its being inactive can be the reason for
    // the refusal.
    Claim(3, -2, false);
    EXPECT_FALSE(attacks()) << "an unfinished territory";
    Claim(3, -1, true);
    EXPECT_TRUE(attacks());
    // Takes back the one claim that counted. The corner and the inactive tile are still there and
    // do not suffice, neither for the tower nor for the fort.
    TileAt(3, -1).ClearGuildTerritoryInfo(77);
    EXPECT_FALSE(attacks());
    EXPECT_FALSE(attacks(MapNotices::Fort));
    EXPECT_TRUE(attacks(Citadel)) << "facilities stand on strategic bases";
    EXPECT_EQ(Engine::TakeData<Utility::UI::FleetBattleInitData>(fleet.InitData()).DestinationID, 950u);

    auto& owner = StandIn(UIName::GuildUI);
    TapBuilding(Citadel, Stranger).OnGuildInfoClick();
    Settle();
    ASSERT_TRUE(owner.IsVisible());
    EXPECT_EQ(Engine::TakeData<int>(owner.InitData()), Stranger);
    owner.DestroyUI();

    auto& times = StandIn(UIName::TimeSelectUI);
    // A rally asks for its time first, so the building is handed on to that window.
    TapBuilding(Citadel, Stranger).OnRallyAttackClick();
    Settle();
    ASSERT_TRUE(times.IsVisible());
    EXPECT_EQ(Engine::TakeData<TimeSelectUI::TimeInitData>(times.InitData()).AreaObjID, 950u);
}

TEST_F(WorldBuildingTapUITest, TellsWhatAScoutCosts) {
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    // The first pair gives the list its type, so the others can be written with bare braces. Each
    // kind of building has a price of its own.
    for (const auto& [building, cost] : {std::pair(MapNotices::Tower, constants.DetectRequirement_other_1),
                                         {MapNotices::Fort, constants.DetectRequirement_other_2},
                                         {Citadel, constants.DetectRequirement_other_3},
                                         {MapNotices::Wonder, constants.DetectRequirement_other_4}}) {
        auto& menu = TapBuilding(building, Stranger);
        // The same menu was left with its panel open by the round before; a tap on another
        // building has to close it.
        EXPECT_FALSE(IsSeen(menu.GetObject(), "scoutPanel"));
        menu.ShowScoutPanel();
        EXPECT_EQ(Text(menu.GetObject(), "scoutGoldText"), Core::Format("{0:#,0}", cost)) << building;
    }
}

TEST_F(WorldBuildingTapUITest, ExtinguishesForExactlyItsPrice) {
    const auto fire = Build(MapNotices::Tower, alliance, OnFire).GuildBuildingTileInfo();
    const int gold = Formula::WorldBuildingBurnExtinguishGoldRequirement(fire);
    const int points = Formula::WorldBuildingBurnExtinguishGuildPointRequirement(fire);
    // One short of the price leaves the panel open, and exactly the price closes it. Gold is tried
    // first, then the alliance's points, each with the same shortage.
    for (const int missing : {1, 0}) {
        Own(GoldItem, gold - missing);
        auto& menu = TapBuilding(MapNotices::Tower, alliance, OnFire);
        menu.OnOpenExtinguishPanelClick();
        menu.OnExtinguishByGoldClick();
        EXPECT_EQ(IsSeen(menu.GetObject(), "extinguishPanel"), missing == 1);
        world.Step(0.6);
        // Too little gold brings up a question, which has to be gone before the second way of
        // paying is tried.
        if (missing == 1) Decline();

        // The funds are changed by a difference, so the present points are taken off. With a price
        // of 100 and 40 points in hand, one missing makes 100 - 1 - 40 = 59, which leads to 99.
        ChangeAllianceFunds(*AllianceOf(OnServer()), points - missing - Get<CountSystem>().GuildPoint().Value());
        Settle();
        menu.OnOpenExtinguishPanelClick();
        menu.OnExtinguishClick();
        EXPECT_EQ(IsSeen(menu.GetObject(), "extinguishPanel"), missing == 1);
    }
}

TEST_F(WorldBuildingTapUITest, CanBeAskedAgainAfterARefusal) {
    const auto& row = *TableManager::WorldBuildingSettings::Get(MapNotices::Tower);
    const Square place = Kingdom::Of(server).FreePlaceNear({Home().x + East, Home().y, row.Size});
    // The server has to know this tower, as it is going to answer the requests. It is mended to
    // full health first and then defeated, which sets it on fire.
    MapBuilding& tower = Territory::Erect(*AllianceOf(OnServer()), row, place.x, place.y);
    Territory::Mend(server, tower, row.HP);
    Territory::Defeat(tower, *AllianceOf(OnServer()));
    Settle();
    Own(GoldItem, 5000);

    auto& menu =
        *Tap(UIName::WorldBuildingTapUI, *Map().GetTileInfoByAreaObjId(tower.areaObjId)).Get<WorldBuildingTapUI>();
    // Only the first request is refused, so the button stays after the first round and is gone
    // after the second. The menu must not go on waiting for the refused one.
    Spoil<Wire::MSG_CL2GS_EXTINGUISH_GUILD_BUILDING_REQUEST>(Fault::Refuse);
    for (const bool isBurning : {true, false}) {
        menu.OnExtinguishByGoldClick();
        Settle();
        EXPECT_EQ(IsSeen(menu.GetObject(), "extinguishBtn"), isBurning);
        // A box left by the refusal would stand in the way of the next click.
        if (Boxes().IsShowing()) Boxes().Dismiss();
    }

    Territory::Defeat(tower, *AllianceOf(OnServer()));
    // With no gold left, only the points of the alliance can put out the second fire.
    Own(GoldItem, 0);
    ChangeAllianceFunds(*AllianceOf(OnServer()), 1'000'000);
    Settle();
    EXPECT_TRUE(IsSeen(menu.GetObject(), "extinguishBtn"));
    menu.OnExtinguishClick();
    Settle();
    EXPECT_FALSE(IsSeen(menu.GetObject(), "extinguishBtn")) << "the alliance can pay, too";
}

TEST_F(WorldBuildingTapUITest, AsksBeforeItDemolishesAndNotInABattle) {
    auto& menu = TapBuilding(Radar, alliance);
    menu.OnDemolishClick();
    Settle();
    EXPECT_THAT(Question(), HasSubstr("gets back"));
    // The battle begins while the question is still open, so agreeing has to check again and ends
    // in a hint. After that the click is turned down before anything is asked.
    Place(MapNotices::Building(950, Home().x + East, Home().y, Radar, alliance));
    Map().SetBattleInfoToMap(Home().x + East, Home().y,
                             WorldMapBattleInfo(MapNotices::Battle(Home().x + East, Home().y)));
    Agree();
    EXPECT_THAT(LastHint(), HasSubstr("Can't Remove"));
    menu.OnDemolishClick();
    Settle();
    EXPECT_THAT(Question(), IsEmpty());
}

TEST_F(WorldBuildingTapUITest, ABareBaseIsBuiltOnAndItsFacilityTakenDownBeforeItIsComplete) {
    Alliance& own = *AllianceOf(OnServer());
    Kingdom& kingdom = Kingdom::Of(server);
    const auto& fort = *TableManager::WorldBuildingSettings::AllianceFortSetting();
    const Square place = kingdom.FreePlaceNear({Home().x + East, Home().y, 2});
    // A strategic base with nothing on it: building id 0, and the kind of ground tells what it is.
    // Its id stays the same through building and demolishing, so it serves to find the place
    // throughout the test.
    MapBuilding free;
    free.buildingId = 0;
    free.spaceType = EAreaSpaceType::eSTRATEGIC_BASE_MEDIUM_GRASS_RESERVED;
    free.positionX = place.x;
    free.positionY = place.y;
    const std::uint64_t id = kingdom.Add(free).areaObjId;
    const Square ground = kingdom.FreePlaceNear({place.x, place.y, fort.Size});
    // The fort stands as near to the base as there is room, so that its territory allows building
    // there.
    Territory::Mend(server, Territory::Erect(own, fort, ground.x, ground.y), fort.HP);
    AddTo(own.Kept<Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE>().technologies).techId = 300005;
    own.Kept<Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE>().technologies.back()->level = 2;
    // The technology was put straight into the server's kept answer, so the client has to ask for
    // it again to know of it.
    Get<GuildTechSystem>().RequestGuildTech();
    ChangeAllianceFunds(own, 0, 10);
    Settle();
    // Taken after the funds were raised, so the checks below count from here.
    const int plans = own.Data().diagram;

    // Looks the tile up at each call, because its contents change between calls. The return type
    // is written out since a lambda would otherwise return a copy, not a reference.
    const auto open = [&]() -> const Engine::SceneObject& {
        return Tap(UIName::WorldBuildingTapUI, *Map().GetTileInfoByAreaObjId(id));
    };
    const auto build = [&] {
        TapText(open(), "Build");
        ItemWindowClient::Tap(Await(UIName::GuildBuildingListUI), "diagramBtn");
        EXPECT_EQ(kingdom.Find<MapBuilding>(id)->buildingId, Radar);
    };
    build();
    EXPECT_EQ(own.Data().diagram, plans - 5);
    TapText(open(), "Demolish");
    // Building took 5 plans and taking it down gives back 3, so one round costs 2. The facility
    // was only just begun, which does not prevent its being demolished.
    EXPECT_THAT(Question(), HasSubstr("gets back: 3."));
    Agree();
    EXPECT_NE(kingdom.Find<MapBuilding>(id)->buildingId, Radar);
    EXPECT_EQ(own.Data().diagram, plans - 5 + 3);

    // Now another alliance takes the base without building on it. The player can still build
    // there, and the base then belongs to the player's alliance.
    Territory::Defeat(*kingdom.Find<MapBuilding>(id), FoundAlliance(Ann(), "Terns", "TRN"));
    Get<WorldMapSystem>().RequestWorldMapData({Kingdom::Id, Home().x + 1, Home().y});
    Settle();
    build();
    EXPECT_EQ(kingdom.Find<MapBuilding>(id)->packGuildId, alliance) << "others held it, but left it bare";
}

TEST_F(WorldBuildingTapUITest, AddsUpTheAbilitiesOfTheBuilding) {
    auto& menu = TapBuilding(Citadel, Stranger);
    world.Step(0.1);
    EXPECT_EQ(menu.GetObject().GetAllInChildren<AbilityListItem>().size(), 3u);
    // The same menu turns from three abilities to none, so the rows of the Citadel have to be
    // removed.
    TapBuilding(MapNotices::Fort, Stranger);
    world.Step(0.1);
    EXPECT_THAT(menu.GetObject().GetAllInChildren<AbilityListItem>(), IsEmpty());
}

}  // namespace
}  // namespace Standin
