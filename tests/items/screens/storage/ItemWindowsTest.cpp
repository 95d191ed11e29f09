/*
 * Tests the windows in which a player handles items: bag and shop, gifts, resource cards and the
 * panel that composes materials. Most tests set stock with Own, open a window, tap a row and then
 * go through a count dialog, a question or both. Results are checked on the server's stock as well
 * as in the window's texts, so a display that runs ahead of the server is noticed. Some tests
 * change rows of the store table before or between purchases.
 */
#include "engine/ui/Toggle.h"
#include "items/ItemWindowClient.h"
#include "items/ReousrceUseUiData.h"
#include "items/StorageInitData.h"
#include "items/screens/storage/GiftStoreUI.h"
#include "items/screens/storage/MaterialComposeView.h"
#include "items/screens/storage/StorageUI.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/StoreSettings.h"
#include "ui/toggles/CommonToggleView.h"

namespace Standin {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

class ItemWindowsTest : public ItemWindowClient {
protected:
    static constexpr int Hour = 20103, HourGoods = 1022, OilCard = 12301, BigOilCard = 12302, Oil = 23, Crate = 40201;

    // Each call makes a new data object. That matters, because the window chooses its tabs anew
    // for new data and keeps them for data it has seen.
    Engine::SceneObject& OpenStorage(StorageType source, StorageSubType category) {
        const auto data = std::make_shared<StorageInitData>();
        data->storeType = int(source);
        data->subType = int(category);
        return Open(UIName::StorageUI, data);
    }
    Engine::SceneObject& OpenResources(EItemType card, ReousrceUseUiData data = {}) {
        data.targetRecourceId = int(card);
        return Open(UIName::ResourceUseUI, std::make_shared<ReousrceUseUiData>(data));
    }
    static Engine::Toggle& Tab(const Engine::SceneObject& window, std::string_view row, std::size_t index) {
        return *Find<CommonToggleView>(window, row).usedToggles[index];
    }
    // Casts away const to reach the table's own row, so a change is seen by whatever reads that
    // row afterwards. The id must exist, since the result is dereferenced at once.
    static TableManager::StoreSetting& Goods(int id) {
        return const_cast<TableManager::StoreSetting&>(*TableManager::StoreSettings::Get(id));
    }
};

TEST_F(ItemWindowsTest, TheBagUsesTheChosenCountAndDropsWhatHasRunOut) {
    Own(OilCard, 5);
    Own(Oil, 0);
    Engine::SceneObject& window = OpenStorage(StorageType::Storage, StorageSubType::Resources);
    EXPECT_THAT(Listed(window), Not(Contains(BigOilCard)));
    Tap(Row(window, OilCard), "use");
    ConfirmCount(window, 4);
    // Four cards of 1,000 each; the oil was set to 0, so the stock is just what the cards gave.
    EXPECT_EQ(StockOf(OnServer(), Oil), 4000);
    EXPECT_EQ(Text(Row(window, OilCard), "owned"), "1");

    // Of the last one there is no count to choose.
    Tap(Row(window, OilCard), "use");
    // A single card brings a plain question instead of the count dialog, and its row goes once it
    // is used.
    EXPECT_FALSE(DialogIn(window));
    Agree();
    EXPECT_EQ(StockOf(OnServer(), Oil), 5000);
    EXPECT_THAT(Listed(window), Not(Contains(OilCard)));
}

TEST_F(ItemWindowsTest, ACardForAShipCountsTheShips) {
    constexpr int ShipCard = 14101;
    Own(ShipCard, 3);
    Engine::SceneObject& window = OpenStorage(StorageType::Storage, StorageSubType::Special);
    EXPECT_EQ(Text(Row(window, ShipCard), "stamp"), "");
    Tap(Row(window, ShipCard), "use");
    // Three cards are owned, yet the total on opening is one ship.
    EXPECT_EQ(Text(DialogIn(window)->GetObject(), "total"), "1");
}

// The server would refuse them, since the bag names no job.
TEST_F(ItemWindowsTest, TheBagListsSpeedUpsButDoesNotOfferToUseThem) {
    Own(Hour, 2);
    const auto& window = OpenStorage(StorageType::Storage, StorageSubType::SpeedUp);
    // Without this the loop below could pass over an empty list and prove nothing.
    ASSERT_THAT(Listed(window), Contains(Hour));
    for (const auto* const row : Rows(window))
        EXPECT_FALSE(Find<Engine::Button>(row->GetObject(), "use").GetObject().IsActive()) << row->id;
}

TEST_F(ItemWindowsTest, ARefusalOrACutLeavesTheBagUsableAndTrue) {
    Own(OilCard, 9);
    Engine::SceneObject& window = OpenStorage(StorageType::Storage, StorageSubType::Resources);
    // A refused request leaves all 9 cards. With a cut the server has already used 2, so the
    // window has to show 7 after reconnecting rather than the number from before.
    for (const auto& [fault, left] : {std::pair{Fault::Refuse, "9"}, {Fault::Cut, "7"}}) {
        StayAWhile();
        Spoil<Wire::MSG_CL2GS_USE_ITEM_REQUEST>(fault);
        Tap(Row(window, OilCard), "use");
        ConfirmCount(window, 2);
        EXPECT_EQ(Text(Row(window, OilCard), "owned"), left);
    }
    Tap(Row(window, OilCard), "use");
    // Neither fault lasts: the next use goes through and brings the 7 down to 5.
    ConfirmCount(window, 2);
    EXPECT_EQ(StockOf(OnServer(), OilCard), 5);
}

TEST_F(ItemWindowsTest, RenamingAnAllianceTakesTheRightAndARelocationAsksFirst) {
    constexpr int AllianceName = 27503, Relocation = 27302;
    Own(AllianceName, 1);
    Own(Relocation, 1);
    Engine::SceneObject& window = OpenStorage(StorageType::Storage, StorageSubType::Special);
    Tap(Row(window, AllianceName), "use");
    // Without the right to rename, the tap ends in a hint.
    EXPECT_THAT(LastHint(), HasSubstr("position in the alliance"));
    Tap(Row(window, Relocation), "use");
    // The server's stock is unchanged while the question is open; only agreeing spends the item.
    EXPECT_EQ(StockOf(OnServer(), Relocation), 1);
    Agree();
    EXPECT_EQ(StockOf(OnServer(), Relocation), 0);
}

TEST_F(ItemWindowsTest, OpenedChestsShowWhatTheyGave) {
    Own(40101, 2);
    Engine::SceneObject& window = OpenStorage(StorageType::Storage, StorageSubType::Tresure);
    Tap(Row(window, 40101), "use");
    // The dialog opens with the count already at both chests.
    EXPECT_EQ(CountIn(window).value(), 2);
    ConfirmCount(window, 2);
    const Engine::SceneObject& rewards = Await(UIName::ItemHintUI);
    EXPECT_THAT(Listed(rewards), ElementsAre(20102, 21, 22));
    EXPECT_EQ(Text(Row(rewards, 21), "units"), "x 10000");
}

TEST_F(ItemWindowsTest, TheShopAsksForACountOnlyWhenMoreThanOneCanBePaid) {
    Own(Hour, 0);
    Engine::SceneObject& window = OpenStorage(StorageType::Shop, StorageSubType::SpeedUp);
    const auto buyWith = [&](int gold) {
        Own(GoldItem, gold);
        Tap(Row(window, Hour), "buy");
    };
    // An hour costs 60 gold, so 59 buys none, 119 buys one without asking for a count, and 180
    // sets the dialog's maximum to 3.
    buyWith(59);
    EXPECT_THAT(Question(), HasSubstr("not have enough gold"));
    Boxes().Dismiss();
    buyWith(119);
    EXPECT_FALSE(DialogIn(window));
    Agree();
    EXPECT_EQ(StockOf(OnServer(), Hour), 1);
    buyWith(180);
    EXPECT_EQ(CountIn(window).maxValue(), 3);
    ConfirmCount(window, 3);
    Agree();
    EXPECT_EQ(Text(Row(window, Hour), "owned"), "4");
    EXPECT_EQ(StockOf(OnServer(), GoldItem), 0);

    // At a price of 0 gold sets no limit, and dividing by the price would fail. The maximum is
    // then the room left in the stock, with 4 hours already owned.
    Goods(HourGoods).Price = 0;
    const int mostItems = TableManager::ParameterSettings::SingleSetting().MaxItemCount;
    buyWith(0);
    EXPECT_EQ(CountIn(window).maxValue(), mostItems - 4);
    DialogIn(window)->Hide();
    // With the stock full there is no room for even one, so a hint takes the place of the dialog.
    Own(Hour, mostItems);
    buyWith(0);
    EXPECT_FALSE(DialogIn(window));
    EXPECT_NE(LastHint(), "");
}

TEST_F(ItemWindowsTest, OffersWithAPlaceOfTheirOwnLeadEveryTabAndNewDataChoosesTheTabsAnew) {
    // SortBy lifts these goods to the front in ascending order, so 1002 comes before 1001. The
    // rows have to change before the window opens.
    Goods(1001).SortBy = 2;
    Goods(1002).SortBy = 1;
    Goods(1020).IsOpen = false;
    Engine::SceneObject& window = OpenStorage(StorageType::Guild, StorageSubType::SpeedUp);
    EXPECT_THAT(Listed(window), IsEmpty());
    EXPECT_TRUE(Find<Engine::Transform>(window, "guildCheckText").GetObject().IsActive());
    Tab(window, "storageTypeToggles", 1).Press();
    Settle();
    std::vector<int> first = Listed(window);
    // If fewer than three are listed, resize fills up with zeros and the comparison fails instead
    // of reading past the end.
    first.resize(3);
    EXPECT_THAT(first, ElementsAre(10102, 10101, 20102));

    // This data names the guild's store, yet reopening with it brings back the shop's goods, as
    // the tab pressed since then is kept.
    const Engine::DataPtr sameData = AllWindows().GetUI(UIName::StorageUI)->InitData();
    window.Get<StorageUI>()->OnBackButton();
    EXPECT_THAT(Listed(Open(UIName::StorageUI, sameData)), Contains(10102));
    window.Get<StorageUI>()->OnBackButton();
    EXPECT_THAT(Listed(OpenStorage(StorageType::Storage, StorageSubType::Resources)), Contains(OilCard));
    EXPECT_TRUE(Tab(window, "storageTypeToggles", 0).IsOn());
}

TEST_F(ItemWindowsTest, AGiftGoesToTheNamedPlayerAndALargeTotalDoesNotWrap) {
    Player& friendly = server.PlayerOf(Account + 1);
    const std::int64_t before = StockOf(friendly, Hour);
    Own(GoldItem, 60);
    Engine::SceneObject& window = Open(UIName::GiftStoreUI, Engine::MakeData(std::string(ProfileOf(friendly).Name)));
    // A total that wrapped round to 60 or less would look payable, and the question about gold
    // would not appear.
    window.Get<GiftStoreUI>()->OnItemSendGiftClick(Goods(3001), 50'000'000);
    Settle();
    EXPECT_THAT(Question(), HasSubstr("not have enough gold"));
    Boxes().Dismiss();
    Tap(Row(window, Hour), "buy");
    Agree();
    // The sender pays 60 while the hour appears in the other player's stock, not in his own.
    EXPECT_EQ(StockOf(OnServer(), GoldItem), 0);
    EXPECT_EQ(StockOf(friendly, Hour), before + 1);

    window.Get<GiftStoreUI>()->OnBackButton();
    // An empty name leaves nobody to give to, so nothing is offered.
    EXPECT_THAT(Listed(Open(UIName::GiftStoreUI, Engine::MakeData(""))), IsEmpty());
}

TEST_F(ItemWindowsTest, OnlyWhatIsShortHasATabAndItsMarkGoesWithTheNeed) {
    Own(Oil, 500);
    Own(OilCard, 9);
    Own(GoldItem, 180);
    Engine::SceneObject& window = OpenResources(EItemType::eOIL_CARD, {1, 0, 3000, 0});
    // The first amount, 1, is covered by the stock, so its tab is hidden; the 3,000 oil are not
    // covered by 500.
    EXPECT_FALSE(Tab(window, "toggleView", 0).GetObject().IsActive());
    const Engine::SceneObject& mark = Find<Engine::Transform>(Tab(window, "toggleView", 2), "toggleVFX").GetObject();
    EXPECT_TRUE(mark.IsActive());
    EXPECT_THAT(Listed(window), ElementsAre(OilCard, BigOilCard));

    Tap(Row(window, OilCard), "use");
    // 2,500 are missing and a card gives 1,000, so the dialog proposes 3, rounded up.
    EXPECT_EQ(CountIn(window).value(), 3);
    ConfirmCount(window, 3);
    // The stock and the need stand in two separate texts. With 3,500 the need is met and the mark
    // on the tab goes out.
    EXPECT_EQ(Text(window, "curFocusResPrefixText") + Text(window, "curFocusResText"), "3,500/3,000");
    EXPECT_FALSE(mark.IsActive());

    Tap(Row(window, BigOilCard), "buy");
    Agree();
    // The bought card is used at once: its 50,000 join the 3,500.
    EXPECT_EQ(StockOf(OnServer(), Oil), 53500);

    AllWindows().DestroyUI(UIName::ResourceUseUI);
    OpenResources(EItemType::eOIL_CARD);
    // Opened without needs, the window has its first tab again.
    Tab(window, "toggleView", 0).Press();
    Settle();
    EXPECT_THAT(Listed(window), ElementsAre(12101, 12102));
    EXPECT_EQ(Text(window, "curFocusResText"), "/50,000");
}

TEST_F(ItemWindowsTest, TheComposePanelOffersWholeBatchesAndPacesItsRequests) {
    constexpr int Common = 27911, Fine = 27912;
    Own(Common, 9);
    Own(Fine, 3);
    auto& panel = Find<MaterialComposeView>(Make("MaterialCompose name=panel"), "panel");
    std::vector<std::string> asked;
    // The callbacks only write down what was asked and change no stock, so the 9 Common and 3 Fine
    // stay the same throughout.
    panel.onComposeClick = {&panel,
                            [&](int id, int times) { asked.push_back(Core::Format("fuse {0} x{1}", id, times)); }};
    panel.onDeomposeClick = {&panel,
                             [&](int id, int times) { asked.push_back(Core::Format("divide {0} x{1}", id, times)); }};
    TableManager::ManufactureMaterialSetting material;
    material.ItemID = Fine;
    panel.InitView(material);
    // Nine Common hold two whole batches of four, hence "fuse 27911 x2". The two taps that follow
    // add no request.
    for (const char* const step : {"step2", "step1", "step1"}) Tap(panel.GetObject(), step);
    EXPECT_EQ(LastHint(), "You do not have enough materials.");
    Pass(1, 0.25);
    Tab(panel.GetObject(), "typeToggle", 1).Press();
    Tap(panel.GetObject(), "step1");
    // The last tap goes through without another pause, after the panel was hidden and set up
    // again; it still divides, so the chosen tab is kept.
    panel.Hide();
    panel.InitView(material);
    Tap(panel.GetObject(), "step1");
    EXPECT_THAT(asked, ElementsAre("fuse 27911 x2", "divide 27912 x3", "divide 27912 x3"));

    // An hour of speed-up belongs to no group of materials, so the panel hides itself and
    // complains.
    material.ItemID = Hour;
    panel.InitView(material);
    EXPECT_FALSE(panel.GetObject().IsActive());
    EXPECT_THAT(Complaints(), Contains(HasSubstr("no group")));
}

}  // namespace
}  // namespace Standin
