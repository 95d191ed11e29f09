/*
 * Works the item stores as a player does: it opens the store menu or the window for a missing
 * item, presses rows, tabs and dialogs, and compares the listed goods, the hints and the stock on
 * the server. OpenMenu and OpenSpecialPrice build the data that the window gets on opening. A
 * purchase is a Tap on the row's button, a ConfirmCount where a number is asked for, and then
 * Agree; the stock is read after that. The windows are reused, so a reference from the first
 * opening also shows the second, which is how leftovers of an earlier caller come to light.
 */
#include "items/ItemWindowClient.h"
#include "player/screens/vip/VipWelfareUI.h"
#include "protocol/messages/Store.h"
#include "store/SpecialPriceInitData.h"
#include "store/StoreMenuRequest.h"
#include "store/screens/items/StoreMenuUI.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/StoreSettings.h"
#include "tables/player/TutorialSettings.h"

namespace Standin {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

class ItemStoresTest : public ItemWindowClient {
protected:
    static constexpr int VipStore = 41, VipPoints = 10201, Shields = 14, Shield2 = 27401, Shield8 = 27402,
                         Shield24 = 27403, TailWind = 27101, TailWindGoods = 8001;

    static TableManager::StoreSetting& Goods(int id) {
        // Casts away const to let a test change the row in the table itself, so the code under
        // test sees the new value when it looks the row up.
        return const_cast<TableManager::StoreSetting&>(*TableManager::StoreSettings::Get(id));
    }
    static bool IsOpen(UIName name) { return AllWindows().IsShow(name); }
    Engine::SceneObject& OpenMenu(std::vector<StoreMenuTab> tabs, bool keepAfterBuy,
                                  std::shared_ptr<IStoreMenuHint> hint = nullptr) {
        StoreMenuRequest request;
        request.autoHideTab = request.buyImmediately = true;
        request.keepAfterBuy = keepAfterBuy;
        request.hint = std::move(hint);
        request.tabs = std::move(tabs);
        return Open(UIName::StoreMenuUI, Engine::MakeData(request));
    }
    Engine::SceneObject& OpenSpecialPrice(int itemId, int amount) {
        return Open(UIName::SpecialPriceStoreUI, std::make_shared<SpecialPriceInitData>(itemId, amount));
    }
};

TEST_F(ItemStoresTest, TheMenuShowsTheGoodsOfItsPresentCaller) {
    // Goods with AutoHide are left out while the player owns none of the item, which is why
    // Shield8 is missing from the lists below.
    Goods(14002).AutoHide = true;
    Own(Shield8, 0);
    Engine::SceneObject& menu = OpenMenu({{0, "", Shields}}, true);
    EXPECT_THAT(Listed(menu), ElementsAre(Shield2, Shield24));
    // A single tab needs no bar of tabs, so the bar is hidden; with two tabs it has to come back.
    EXPECT_FALSE(Find<Engine::Transform>(menu, "_tabRootGo").GetObject().IsActive());
    menu.Get<StoreMenuUI>()->OnClickBack();

    OpenMenu({{0, "", VipStore}, {0, "", Shields}}, true);
    EXPECT_THAT(Listed(menu), ElementsAre(VipPoints));
    EXPECT_TRUE(Find<Engine::Transform>(menu, "_tabRootGo").GetObject().IsActive());
    menu.GetAllInChildren<Engine::Toggle>().at(1)->Press();
    Settle();
    EXPECT_THAT(Listed(menu), ElementsAre(Shield2, Shield24));
    menu.Get<StoreMenuUI>()->OnClickBack();
    // The second tab was on when the menu closed. A new caller starts at the first tab again.
    EXPECT_THAT(Listed(OpenMenu({{0, "", VipStore}, {0, "", Shields}}, true)), ElementsAre(VipPoints));
}

TEST_F(ItemStoresTest, ThePictureOfGoodsExplainsThem) {
    Row(OpenMenu({{0, "", Shields}}, true), Shield2).Get<StorageItemBindView>()->OnClick();
    Settle();
    EXPECT_TRUE(IsOpen(UIName::ItemHintUI));
}

TEST_F(ItemStoresTest, APurchaseTakesEnoughGoldAndEndsTheMenu) {
    Own(GoldItem, 60);
    Engine::SceneObject& menu = OpenMenu({{0, "", Shields}}, false);
    // Shield8 costs more than the 60 gold in stock, so a question about gold comes up in place of
    // a purchase.
    Tap(Row(menu, Shield8), "buy");
    EXPECT_THAT(Question(), HasSubstr("not have enough gold"));
    Boxes().Dismiss();

    Tap(Row(menu, Shield2), "buy");
    Agree();
    // Shield2 costs 50, which leaves 10 of the 60. With keepAfterBuy off, a successful purchase
    // also closes the menu.
    EXPECT_EQ(StockOf(OnServer(), GoldItem), 10);
    EXPECT_THAT(LastHint(), HasSubstr("shield used"));
    EXPECT_FALSE(IsOpen(UIName::StoreMenuUI));
}

TEST_F(ItemStoresTest, ARefusedPurchaseKeepsTheMenuOpenAndReportsNoUse) {
    Own(GoldItem, 60);
    Engine::SceneObject& menu = OpenMenu({{0, "", Shields}}, false);
    // The fault hits one request. The same purchase goes through at the second attempt, which
    // shows that the refusal left the menu in working order.
    Spoil<Wire::MSG_CL2GS_BUY_USE_GOODS_REQUEST>(Fault::Refuse);
    Tap(Row(menu, Shield2), "buy");
    Agree();
    EXPECT_EQ(StockOf(OnServer(), GoldItem), 60);
    EXPECT_THAT(LastHint(), Not(HasSubstr("shield used")));
    EXPECT_TRUE(IsOpen(UIName::StoreMenuUI));

    Boxes().Dismiss();  // which tells the error
    Tap(Row(menu, Shield2), "buy");
    Agree();
    EXPECT_EQ(StockOf(OnServer(), GoldItem), 10);
    EXPECT_FALSE(IsOpen(UIName::StoreMenuUI));
}

TEST_F(ItemStoresTest, TheMenuLeadsToTheShopOfTheAllianceAndBackToItsCaller) {
    Open(UIName::VipWelfareUI).Get<VipWelfareUI>()->ShowVipStore();
    Tap(Await(UIName::StoreMenuUI), "guildShop");
    Await(UIName::StorageUI);
    // Both windows have to make way for the shop. They come back one at a time: closing the shop
    // brings the menu with the goods it had, and closing the menu brings the VIP window.
    for (const UIName covering : {UIName::StoreMenuUI, UIName::VipWelfareUI}) EXPECT_FALSE(IsOpen(covering));
    AllWindows().DestroyUI(UIName::StorageUI);
    EXPECT_THAT(Listed(Await(UIName::StoreMenuUI)), ElementsAre(VipPoints));
    AllWindows().DestroyUI(UIName::StoreMenuUI);
    EXPECT_TRUE(IsOpen(UIName::VipWelfareUI));
}

TEST_F(ItemStoresTest, VipPointsMoveOnlyTheBarThatIsShown) {
    Engine::SceneObject& menu = OpenMenu({{0, "", VipStore}}, true, std::make_shared<StoreMenuProgressData>());
    const std::string before = Text(menu, "_progressText");
    Tap(Row(menu, VipPoints), "buy");
    Agree();
    EXPECT_NE(Text(menu, "_progressText"), before);
    menu.Get<StoreMenuUI>()->OnClickBack();

    // The window was just used with a progress bar. With a hint of text alone, a purchase of
    // points must not bring that bar back.
    OpenMenu({{0, "", VipStore}}, true, std::make_shared<StoreMenuTextOnlyData>("{UI_Vip_10010}"));
    Tap(Row(menu, VipPoints), "buy");
    Agree();
    EXPECT_FALSE(Find<Engine::Transform>(menu, "_progressHint").GetObject().IsActive());
}

TEST_F(ItemStoresTest, ASingleItemIsUsedAfterAQuestionAndSeveralByNumber) {
    constexpr int EnergyCard = 11201;
    Own(VipPoints, 1);
    Own(EnergyCard, 1);
    Engine::SceneObject& menu = OpenMenu({{0, "", VipStore}, {0, "", 1}}, true);
    // With one item in stock there is no dialog for a number, just a question. With three, the
    // dialog appears and its maximum is the stock.
    Tap(Row(menu, VipPoints), "use");
    EXPECT_FALSE(DialogIn(menu));
    EXPECT_NE(Question(), "");
    Agree();
    EXPECT_EQ(StockOf(OnServer(), VipPoints), 0);

    Own(VipPoints, 3);
    Tap(Row(menu, VipPoints), "use");
    EXPECT_EQ(CountIn(menu).maxValue(), 3);
    DialogIn(menu)->Hide();

    menu.GetAllInChildren<Engine::Toggle>().at(1)->Press();
    Settle();
    // Calls the handler of the window directly instead of pressing a row. As the use would be
    // wasted, a hint appears and no question follows.
    menu.Get<StoreMenuUI>()->OnItemUseClick(EnergyCard);
    EXPECT_EQ(LastHint(), "This would be wasted: you already have the most.");
    EXPECT_EQ(Question(), "");
}

TEST_F(ItemStoresTest, AMenuMaySellSeveralAtOnceAndBeScrolledByTheTutorial) {
    constexpr int FirstStore = 1, LastOfIt = 21301;
    // buyImmediately is left alone here, unlike in OpenMenu, and the purchase asks for a number.
    // Three at 100 each take 300 of the 1,000 gold.
    StoreMenuRequest request;
    request.keepAfterBuy = true;
    request.tabs = {{0, "", VipStore}, {0, "", FirstStore}};
    Engine::SceneObject& menu = Open(UIName::StoreMenuUI, Engine::MakeData(request));
    Own(GoldItem, 1000);
    Tap(Row(menu, VipPoints), "buy");
    ConfirmCount(menu, 3);
    Agree();
    EXPECT_EQ(StockOf(OnServer(), GoldItem), 700);

    menu.GetAllInChildren<Engine::Toggle>().at(1)->Press();
    Settle();
    // Shows that the last item is out of sight before the tutorial step runs; otherwise finding it
    // afterwards would prove nothing.
    ASSERT_THAT(Listed(menu), Not(Contains(LastOfIt)));
    TableManager::PerformSetting step;
    step.MainValue = LastOfIt;
    auto& hook = *menu.Get<StoreMenuUI>();
    hook.StartRoutine(hook.Execute(step));
    // The scrolling is a routine that goes on over many frames, so time has to pass in small steps
    // before the list is read.
    Pass(11, 0.1);
    EXPECT_THAT(Listed(menu), Contains(LastOfIt));
}

TEST_F(ItemStoresTest, ItemsThatThePlayerLacksAreSoldUpToWhatHeCanPayAndKeep) {
    Own(TailWind, 3);
    Own(GoldItem, 250);
    Engine::SceneObject& window = OpenSpecialPrice(TailWind, 5);
    EXPECT_THAT(Text(window, "progress"), HasSubstr("3</color> / 5"));
    Tap(Row(window, TailWind), "buy");
    // At 100 each, 250 gold pay for two, with 50 left over.
    EXPECT_EQ(CountIn(window).maxValue(), 2);
    ConfirmCount(window, 2);
    EXPECT_THAT(Question(), HasSubstr("200"));
    // The refused purchase must not move the progress from 3, and the window has to allow a second
    // attempt.
    Spoil<Wire::MSG_CL2GS_BUY_GOODS_REQUEST>(Fault::Refuse);
    Agree();
    EXPECT_THAT(Text(window, "progress"), HasSubstr("3</color> / 5"));
    Tap(Row(window, TailWind), "buy");
    ConfirmCount(window, 2);
    Agree();
    // The whole text is compared here: once the amount is reached, the colour markup around the
    // number is gone.
    EXPECT_EQ(Text(window, "progress"), "5 / 5");

    // Without a price, gold sets no limit. What remains is the room in the stock, the greatest
    // count less the 5 already owned; that no more are needed does not matter.
    Goods(TailWindGoods).Price = 0;
    Tap(Row(window, TailWind), "buy");
    EXPECT_EQ(CountIn(window).maxValue(), TableManager::ParameterSettings::SingleSetting().MaxItemCount - 5);
}

TEST_F(ItemStoresTest, AnItemWithoutAStoreOfItsOwnIsNotSold) {
    Own(VipPoints, 1);
    Engine::SceneObject& window = OpenSpecialPrice(TailWind, 5);
    // The window is closed and opened for another item, while `window` still refers to it. The
    // goods of the first item must be gone and the needed amount must be the new one.
    AllWindows().DestroyUI(UIName::SpecialPriceStoreUI);
    OpenSpecialPrice(40201, 2);
    EXPECT_THAT(Listed(window), IsEmpty());
    EXPECT_THAT(Text(window, "progress"), HasSubstr("/ 2"));
}

}  // namespace
}  // namespace Standin
