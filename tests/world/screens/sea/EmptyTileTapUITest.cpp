/*
 * Taps a tile of open sea and checks what its menu offers: moving the port there, building there
 * for the alliance, or closing again. Relocation runs from a click that opens a view with the
 * fitting item, through the purchase, to a TeleportCapitalEvent, with a question in between when
 * gold is short or a threat was reported. The tests change the state of the server or the client
 * first and then tap or click, so the menu has to judge the situation as it is at that time.
 */
#include "world/screens/sea/EmptyTileTapUI.h"

#include "alliance/buildings/GuildBuildingListInitData.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "social/Records.h"
#include "tables/items/ItemSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "views/items/ItemUseOrBuyView.h"
#include "world/screens/TileClient.h"
#include "world/sync/WorldMapSystemEvents.h"

namespace Standin {
namespace {

using Social::Parsed;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class EmptyTileTapUITest : public TileClient {
protected:
    static constexpr int Relocation = 27301, ToTerritory = 27304, ForNewcomers = 27305;
    static constexpr int East = 9;  ///< where he taps

    /// With an Information Centre, which alone can warn him.
    void SetUp() override {
        constexpr int InformationCenter = 10004, Space = 5;
        // Placed before the base set-up runs, so that the client has the building from the start.
        BuildingOn(OnServer(), Space)->id = InformationCenter;
        BuildingOn(OnServer(), Space)->level = 3;
        TileClient::SetUp();
    }
    const Engine::SceneObject& TapSea() { return Tap(UIName::EmptyTileTapUI, TileAt(East, 0)); }
    /// A tower of the alliance makes the ground around it its own.
    void ClaimGround(std::uint64_t id, int east) {
        Place(MapNotices::Building(id, Home().x + east, Home().y + 2, MapNotices::Tower, alliance));
    }
    /// What the panel offers.
    static int OfferIn(const Engine::SceneObject& menu) {
        // The offer can only be read from the view that this click opens. Where the click is
        // refused, as with a fleet out, there is no view and this must not be called.
        menu.Get<EmptyTileTapUI>()->OnRelocateClick();
        return menu.GetInChildren<ItemUseOrBuyView>()->id;
    }
    void Accept(const Engine::SceneObject& menu) {
        menu.GetInChildren<ItemUseOrBuyView>()->OnBuyClick();
        Settle();
    }
};

TEST_F(EmptyTileTapUITest, OffersTheRelocationThatSuits) {
    const Engine::SceneObject& menu = TapSea();
    Own(ToTerritory, 1);
    EXPECT_EQ(OfferIn(menu), Relocation) << "nobody's sea";
    // The towers add up. The first, 9 to the east, covers the tapped tile but not the port; the
    // second, 2 to the east, takes in the port as well, and only then does the territory item
    // suit.
    ClaimGround(901, East);
    EXPECT_EQ(OfferIn(menu), Relocation) << "the port stands outside the territory";
    ClaimGround(902, 2);
    EXPECT_EQ(OfferIn(menu), ToTerritory);
    Own(ToTerritory, 0);
    EXPECT_EQ(OfferIn(menu), Relocation);
    Own(ForNewcomers, 1);
    EXPECT_EQ(OfferIn(menu), ForNewcomers);

    // Hidden beforehand, so that finding no view at the end shows that the last click opened none.
    menu.GetInChildren<ItemUseOrBuyView>()->Hide();
    Wire::TroopInfo troop;
    troop.status = int(ETroopStatus::eAPPROACHING);
    Get<FleetSystem>().TroopGroupInst().UpdateTroop(1, troop);
    menu.Get<EmptyTileTapUI>()->OnRelocateClick();
    EXPECT_TRUE(Boxes().IsShowing()) << "a fleet would not find home";
    EXPECT_EQ(menu.GetInChildren<ItemUseOrBuyView>(), nullptr);
}

TEST_F(EmptyTileTapUITest, MovesThePortForAnItemOrItsPrice) {
    std::vector<std::string> moves;
    Bus().RegisterListener<TeleportCapitalEvent>([&](const TeleportCapitalEvent& move) {
        // Notes the distance from home, the item and whether gold paid: "9 27301 True" is a
        // purchase for gold, "9 27301 False" a move with an owned item.
        moves.push_back(Core::Format("{0} {1} {2}", move.TargetX - Home().x, move.ItemSetting->ItemID, move.UseGold));
    });
    const auto buy = [&](int gold) {
        Own(GoldItem, gold);
        const Engine::SceneObject& menu = TapSea();
        EXPECT_EQ(OfferIn(menu), Relocation);
        Accept(menu);
    };
    // The price is 1000, so 999 falls one short. That gives a question instead of a move, and it
    // is declined before the next try.
    buy(999);
    EXPECT_THAT(moves, IsEmpty());
    EXPECT_TRUE(IsShown(UIName::EmptyTileTapUI));
    EXPECT_THAT(Question(), HasSubstr("not have enough gold"));
    Decline();
    buy(1000);
    Own(Relocation, 1);
    buy(0);
    EXPECT_THAT(moves, ElementsAre("9 27301 True", "9 27301 False"));
    EXPECT_FALSE(IsShown(UIName::EmptyTileTapUI));
}

TEST_F(EmptyTileTapUITest, AsksBeforeThePortMovesAwayFromAnEnemy) {
    const auto& moves = Record<TeleportCapitalEvent>();
    Own(Relocation, 1);
    for (const auto& [troop, isAsked] : {std::pair("troopType: 9", false), {"troopType: 8", true}}) {
        Hear(*Parsed<Wire::MSG_GS2CL_INFORMATION_CENTER_TROOP_NOTIFY>(Core::Format("packet {{ {0} }}", troop)));
        const Engine::SceneObject& menu = TapSea();
        OfferIn(menu);
        Accept(menu);
        EXPECT_EQ(Boxes().IsShowing(), isAsked) << troop;
    }
    // Only the round with type 9 moved the port at once; the other still waits for the player's
    // answer.
    EXPECT_EQ(moves.size(), 1u);
    Agree();
    EXPECT_EQ(moves.size(), 2u);
}

TEST_F(EmptyTileTapUITest, ListsWhatTheAllianceCanBuildThere) {
    auto& list = StandIn(UIName::GuildBuildingListUI);
    auto& menu = *TapSea().Get<EmptyTileTapUI>();
    EXPECT_TRUE(IsSeen(menu.GetObject(), "towerBuildingBtn"));
    EXPECT_TRUE(IsSeen(menu.GetObject(), "spacialBuildingBtn")) << "an event is on";
    menu.OnGuildTowerClick();
    Settle();
    EXPECT_THAT(LastHint(), HasSubstr("needs a fort"));
    menu.OnSpecialClick();
    Settle();
    EXPECT_FALSE(list.IsVisible());
    menu.OnGuildBuildingClick();
    Settle();
    ASSERT_TRUE(list.IsVisible());
    const auto& data = Engine::TakeData<GuildBuildingListInitData>(list.InitData());
    EXPECT_EQ(data.buildingType, EWorldBuildingType::eBASIC);
    EXPECT_EQ(data.position, TileAt(East, 0).Position());

    // The tower list needs a fort that works. It is erected on the server and mended by its full
    // HP, and settling brings it to the client, whose own record is then switched between broken
    // and idle.
    const auto& row = *TableManager::WorldBuildingSettings::Get(MapNotices::Fort);
    const Square place = Kingdom::Of(server).FreePlaceNear({Home().x - 8, Home().y, row.Size});
    Territory::Mend(server, Territory::Erect(*AllianceOf(OnServer()), row, place.x, place.y), row.HP);
    Settle();
    auto& fort = *Get<GuildBuildingSystem>().GetGuildBuildingInfo(MapNotices::Fort);
    for (const auto state : {GuildBuildingState::Broken, GuildBuildingState::Idle}) {
        // Removes the list opened before, so that a visible one can only come from the click in
        // this round.
        list.DestroyUI();
        fort.State = state;
        TapSea().Get<EmptyTileTapUI>()->OnGuildTowerClick();
        Settle();
        EXPECT_EQ(list.IsVisible(), state == GuildBuildingState::Idle);
    }
}

TEST_F(EmptyTileTapUITest, OffersBuildingsOnlyToThoseWhoMayBuild) {
    // Takes every right from the player's position on the server; the client learns of it by
    // connecting again.
    const_cast<Wire::GuildPosition*>(PositionOf(OnServer()))->flag = 0;
    Reconnect();
    const Engine::SceneObject& menu = TapSea();
    for (const char* const button : {"guildBuildingBtn", "towerBuildingBtn", "spacialBuildingBtn"})
        EXPECT_FALSE(IsSeen(menu, button)) << button;
}

TEST_F(EmptyTileTapUITest, ClosesWhenSomethingComesToStandThere) {
    TapSea();
    Place(MapNotices::Alien(903, Home().x + East, Home().y));
    EXPECT_FALSE(IsShown(UIName::EmptyTileTapUI));
}

TEST_F(EmptyTileTapUITest, WhoeverOpensItWithoutATileHearsOfItsEnd) {
    int ends = 0;
    const auto tapped = std::make_shared<TileTapInitData>();
    tapped->onUiHideCallback = Engine::Callback<void()>::Unowned([&ends] { ++ends; });
    // Without a tile the menu closes by itself, and even then the callback has to run exactly
    // once.
    AllWindows().Show(UIName::EmptyTileTapUI, tapped);
    Settle();
    EXPECT_FALSE(IsShown(UIName::EmptyTileTapUI));
    EXPECT_EQ(ends, 1) << "so that the ripple on the sea goes";
}

}  // namespace
}  // namespace Standin
