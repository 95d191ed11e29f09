/*
 * Checks the offers of the port: when the client asks for them, and how they are exchanged,
 * replaced and renewed. A recording listener copies the latest offers and the refresh flag out of
 * each event, and the tests compare these with the market's own answers. The port must exist on
 * the server before the client connects, because the offers are asked for at login.
 */
#include "items/MarketSystem.h"

#include "app/commands/PmCmdEvent.h"
#include "base/model/PortClient.h"
#include "items/ItemSystem.h"
#include "items/PortEvent.h"
#include "protocol/messages/Store.h"
#include "tables/items/StoreSettings.h"

namespace Standin {
namespace {

class MarketSystemTest : public PortClient {
protected:
    static MarketSystem& Market() { return Get<MarketSystem>(); }
    void BuildPort() {
        BuildingOn(OnServer(), 5)->id = 10011;
        BuildingOn(OnServer(), 5)->level = 1;
    }

    std::vector<std::shared_ptr<Wire::PortItem>> offers;
    bool hasRefreshed = false;
    // Stands after the two fields its listener writes to, as members are initialised in the order
    // of their declaration.
    const std::vector<int>& kinds = Record<PortEvent>([this](PortEvent& event) {
        offers = event.PortItems;
        hasRefreshed = event.HasRefreshed;
        return int(event.EventKind);
    });
};

TEST_F(MarketSystemTest, AsksOnlyWithAPortAndABusyServerKeepsNobodyOut) {
    LogIn();
    EXPECT_FALSE(Market().AnyItemCanExchange());
    EXPECT_THAT(kinds, testing::IsEmpty());

    BuildPort();
    // Four busy answers outlast the login: the market becomes ready without offers, and they
    // arrive within the ten seconds below.
    server.Spoil(Wire::MSG_CL2GS_PORT_ITEM_LIST_REQUEST::Schema.messageId, Fault::Busy, 4);
    server.Cut(OnServer());
    ASSERT_TRUE(world.PumpUntil([] { return !Market().IsReady(); }));
    SecondsUntilReady(Market());
    Settle();
    EXPECT_FALSE(Market().AnyItemCanExchange());
    Pass(10);
    EXPECT_TRUE(Market().AnyItemCanExchange());
}

TEST_F(MarketSystemTest, EachOfferIsExchangedOnceAndOneIsReplaced) {
    BuildPort();
    LogIn();
    ASSERT_EQ(offers.size(), 4u);
    const int replaced = offers[1]->goodsId;
    for (int tries = 0; tries < 2; ++tries) Market().RequestPortRefresh(1);
    Settle();
    EXPECT_NE(offers[1]->goodsId, replaced);
    EXPECT_TRUE(hasRefreshed);

    const auto& goods = *TableManager::StoreSettings::Get(offers[0]->goodsId);
    const int before = Get<ItemSystem>().GetItemAmount(goods.ItemIndex);
    for (const int index : {0, 0, 4, -1, 1, 2, 3}) Market().RequestPortExchange(index);
    Settle();
    // One list, one refresh although it was requested twice, and four exchanges from seven calls:
    // the repeated 0 and the indices 4 and -1 yield no event.
    EXPECT_THAT(kinds, testing::ElementsAre(0, 1, 2, 2, 2, 2));
    EXPECT_EQ(Get<ItemSystem>().GetItemAmount(goods.ItemIndex), before + goods.Amount);
    EXPECT_FALSE(Market().AnyItemCanExchange());

    Command("pm refreshallgoods");
    EXPECT_TRUE(Market().AnyItemCanExchange());
    EXPECT_FALSE(hasRefreshed);

    std::string listed;
    Bus().RegisterListener<PmCmdEvent>([&listed](const PmCmdEvent& event) { listed = event.strCallback; });
    Command("showallgoods");
    // The list counts from 1, so entry 4 is offers[3].
    EXPECT_THAT(listed, testing::HasSubstr("\n[4]GoodsId: " + std::to_string(offers[3]->goodsId) + " SortBy: "));
}

}  // namespace
}  // namespace Standin
