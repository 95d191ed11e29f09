#include "engine/input/Hand.h"
#include "items/ItemWindowClient.h"
#include "items/MarketSystem.h"
#include "items/screens/market/PortItemView.h"
#include "protocol/messages/Store.h"
#include "tools/standin/Rules.h"

namespace Standin {
namespace {

class PortUITest : public ItemWindowClient {
protected:
    // Food is an item id, while the other three are ids of goods and belong in goodsId.
    static constexpr int Food = 21, SpeedUpsForFood = 100001, OilForFood = 100004, CrateForGold = 100008;

    // The building and the list are put in place before the window opens. The countdown's end is
    // an absolute time in the server's seconds, not a duration.
    Engine::SceneObject& OpenWith(const std::vector<int>& goods, int secondsLeft = 600) {
        BuildingOn(OnServer(), 5)->id = 10011;
        BuildingOn(OnServer(), 5)->level = 1;
        auto& market = OnServer().Kept<Wire::MSG_GS2CL_PORT_ITEM_LIST_RESPONSE>();
        market.portItem.clear();
        for (const int id : goods) AddTo(market.portItem).goodsId = id;
        market.refreshTimeOffset = OnServer().Now() + secondsLeft;
        return Open(UIName::PortUI);
    }
    static Engine::SceneObject& Offer(const Engine::SceneObject& window, std::size_t place) {
        return window.GetAllInChildren<PortItemView>().at(place)->GetObject();
    }
    static bool Shows(const Engine::SceneObject& offer, std::string_view name) {
        return Find<Engine::Transform>(offer, name).GetObject().IsActive();
    }
};

TEST_F(PortUITest, AnOfferIsTakenOnceByItsPlaceInTheServersList) {
    Own(GoldItem, 30);
    // Goods 7 gets no row, so row 0 shows the oil and row 1 is the third entry on the server. A
    // purchase that sent the row's index would take the oil instead of the crate.
    Engine::SceneObject& window = OpenWith({7, OilForFood, CrateForGold});
    EXPECT_EQ(Text(Offer(window, 0), "_itemName"), "Oil+4,000");
    EXPECT_FALSE(Shows(Offer(window, 0), "_detailButton"));

    const std::int64_t crates = StockOf(OnServer(), 40201);
    // Only the first request is refused, so the second tap must still work, and one crate arrives
    // in total.
    Spoil<Wire::MSG_CL2GS_PORT_EXCHANGE_REQUEST>(Fault::Refuse);
    Tap(Offer(window, 1), "_purchaseBtn");
    Tap(Offer(window, 1), "_purchaseBtn");
    EXPECT_EQ(StockOf(OnServer(), 40201), crates + 1);
    EXPECT_TRUE(Shows(Offer(window, 1), "_purchasedMark"));
    EXPECT_FALSE(Shows(Offer(window, 1), "_purchaseBtn") || Shows(Offer(window, 1), "_refreshBtn"));

    Tap(Offer(window, 1), "_detailButton");
    EXPECT_THAT(Listed(Await(UIName::ItemHintUI)), testing::ElementsAre(GoldItem, 20103, 27912));
}

TEST_F(PortUITest, AnOfferThatIsRenewedUnderThePressedMouseIsNotTaken) {
    Own(GoldItem, 30);
    Engine::SceneObject& window = OpenWith({OilForFood, CrateForGold});
    const std::string before = Text(Offer(window, 1), "_itemName");
    const Engine::Vector2 point = Engine::MiddleOf(Find<Engine::Button>(Offer(window, 1), "_purchaseBtn").GetObject());
    Engine::Hand mouse;
    mouse.Press(point);
    // The press has to be taken in before the list changes; otherwise nothing would be held down
    // during the renewal.
    world.Step();
    auto& market = OnServer().Kept<Wire::MSG_GS2CL_PORT_ITEM_LIST_RESPONSE>();
    market.portItem[1]->goodsId = SpeedUpsForFood;
    Get<MarketSystem>().RequestPortList();
    Settle();
    // The row keeps its old offer while the button is held. Lifting buys nothing, and only then
    // does the new offer appear.
    EXPECT_EQ(Text(Offer(window, 1), "_itemName"), before);
    mouse.Lift(point);
    Pass(1, 0.1);
    EXPECT_EQ(market.portItem[1]->exchangeState, 0);
    EXPECT_NE(Text(Offer(window, 1), "_itemName"), before);
}

TEST_F(PortUITest, AClosedWindowRenewsNothing) {
    OpenWith({OilForFood}, 60);
    AllWindows().DestroyUI(UIName::PortUI);
    // The jump passes the end of the 60 seconds, when an open window would ask for a new list.
    JumpBy(120);
    EXPECT_THAT(world.complaints, testing::Not(testing::Contains(testing::HasSubstr("PortUI"))));
}

TEST_F(PortUITest, WhoLacksThePriceIsLedToTheCardsWithAllOfIt) {
    Own(Food, 100);
    Tap(Offer(OpenWith({SpeedUpsForFood}), 0), "_purchaseBtn");
    EXPECT_THAT(Question(), testing::HasSubstr("enough Food"));
    Agree();
    // The target is the whole price of 3,000, not the 2,900 still missing.
    EXPECT_EQ(Text(Await(UIName::ResourceUseUI), "curFocusResText"), "/3,000");
}

TEST_F(PortUITest, WhoLacksGoldIsLedToTheStore) {
    Own(GoldItem, 0);
    Tap(Offer(OpenWith({CrateForGold}), 0), "_purchaseBtn");
    Agree();
    EXPECT_TRUE(AllWindows().IsShow(UIName::StoreUI));
}

TEST_F(PortUITest, OneOfferIsReplacedAndAllAreRenewedAtTheEndOfTheCountdown) {
    Engine::SceneObject& window = OpenWith({SpeedUpsForFood, OilForFood}, 20);
    Tap(Offer(window, 1), "_refreshBtn");
    EXPECT_NE(Text(Offer(window, 1), "_itemName"), "Oil+4,000");
    EXPECT_FALSE(Shows(Offer(window, 0), "_refreshBtn"));
    Pass(25);
    // Place 3 exists only if the renewed list has at least four offers, twice as many as the
    // window opened with.
    EXPECT_TRUE(Shows(Offer(window, 3), "_refreshBtn"));

    AllWindows().DestroyUI(UIName::PortUI);
    OpenWith({});
    Pass(2);
    EXPECT_THAT(window.GetAllInChildren<PortItemView>(), testing::IsEmpty());
    EXPECT_EQ(Text(window, "_countdown"), "--:--:--");
}

}  // namespace
}  // namespace Standin
