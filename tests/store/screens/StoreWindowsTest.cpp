/*
 * Opens the store's windows on a logged-in client and reads back what a player would see: the
 * tabs, package names, countdowns, buttons and pictures. Offers are changed by commands on the
 * server, by messages or directly in the client's StoreGroup, and an open window has to follow, in
 * some cases just after a little time has passed. Tests of a single package make its view without
 * a window and call Init on it repeatedly, since a view is reused for one package after another.
 * Helpers search the window anew at each call, as its tabs and packages come and go.
 */
#include "engine/ui/Image.h"
#include "engine/ui/Readiness.h"
#include "items/ItemWindowClient.h"
#include "protocol/messages/Store.h"
#include "resources/media/SpriteManager.h"
#include "services/time/TimeManager.h"
#include "store/RechargeInfo.h"
#include "store/StoreGroup.h"
#include "store/StoreSystem.h"
#include "store/screens/packages/StoreDetailUI.h"
#include "store/screens/packages/StorePopUI.h"
#include "store/screens/shop/BuyGoldItem.h"
#include "store/screens/shop/MonthPanel.h"
#include "store/screens/shop/StoreLabelUI.h"
#include "store/screens/shop/StoreRechargeUI.h"
#include "store/screens/shop/StoreUI.h"
#include "tables/items/StoreSettings.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// A player in the store.
class StoreWindowsTest : public ItemWindowClient {
protected:
    static constexpr int Sailor = 10001, Growth1 = 10002, Novice = 10005, MonthPass = 10006;

    static StoreGroup& Content() { return *Get<StoreSystem>().StoreGroupInfo; }
    static void Close(UIName name) { AllWindows().DestroyUI(name); }

    static std::vector<StoreLabelUI*> Tabs(const Engine::SceneObject& window) {
        return window.GetAllInChildren<StoreLabelUI>();
    }
    /// With a mark for a reward that waits there, and in brackets the one that is on.
    static std::vector<std::string> TabTexts(const Engine::SceneObject& window) {
        std::vector<std::string> texts;
        for (const StoreLabelUI* const tab : Tabs(window)) {
            std::string text = Text(tab->GetObject(), "NameText");
            // The mark is added before the brackets, so a tab that is on and marked would read
            // `[Name!]`.
            if (Find<Engine::Transform>(tab->GetObject(), "HintObj").GetObject().IsActive()) text += "!";
            texts.push_back(tab->Get<Engine::Toggle>()->IsOn() ? "[" + text + "]" : text);
        }
        return texts;
    }
    void ChooseTab(const Engine::SceneObject& window, std::size_t index) {
        Tabs(window).at(index)->Get<Engine::Toggle>()->Press();
        Settle();
    }
    /// The names of those in sight.
    static std::vector<std::string> Packages(const Engine::SceneObject& window) {
        std::vector<std::string> names;
        for (const StorePackageUI* const package : window.GetAllInChildren<StorePackageUI>())
            names.push_back(Text(package->GetObject(), "NameText"));
        return names;
    }
};

TEST_F(StoreWindowsTest, APackageIdLeadsToItsPageOnceAndOtherwiseTheTabIsKept) {
    Engine::SceneObject& store = Open(UIName::StoreUI);
    EXPECT_THAT(TabTexts(store), ElementsAre("[Bonus]", "Month pass", "Specials"));
    EXPECT_THAT(Text(store, "CountDownText"), HasSubstr("00:5"));
    ChooseTab(store, 1);
    Close(UIName::StoreUI);
    EXPECT_THAT(TabTexts(Open(UIName::StoreUI)), ElementsAre("Bonus", "[Month pass]", "Specials"));
    Close(UIName::StoreUI);

    // The same data object is used for two openings below. The first one goes to the page of the
    // package and lets the package glow.
    const Engine::DataPtr id = Engine::MakeData(Novice);
    Open(UIName::StoreUI, id);
    EXPECT_THAT(TabTexts(store), ElementsAre("Bonus", "Month pass", "[Specials]"));
    EXPECT_THAT(Packages(store), ElementsAre("Sailor pack", "Newcomer's pack"));
    EXPECT_TRUE(Find<Engine::Transform>(store.GetAllInChildren<StorePackageUI>()[1]->GetObject(), "glow")
                    .GetObject()
                    .IsActive());
    // Leaves the page on purpose: when the same data arrives again, it must not pull the player
    // back to the package.
    ChooseTab(store, 0);
    Close(UIName::StoreUI);
    // As it comes back from behind another window.
    EXPECT_THAT(TabTexts(Open(UIName::StoreUI, id)), ElementsAre("[Bonus]", "Month pass", "Specials"));
    Tap(store, "choose");
    EXPECT_THAT(TabTexts(store), ElementsAre("Bonus", "Month pass", "[Specials]"));
}

TEST_F(StoreWindowsTest, TheGoldLeadsToTheItemShopAndFromThereBack) {
    Engine::SceneObject& store = Open(UIName::StoreUI);
    ChooseTab(store, 1);
    store.Get<StoreUI>()->OnClickGold();
    Await(UIName::StorageUI);
    EXPECT_FALSE(AllWindows().IsShow(UIName::StoreUI)) << "it would lie over the shop";
    // The menu of the store was hidden and not ended, so the tab chosen before has to be on again.
    Close(UIName::StorageUI);
    EXPECT_THAT(TabTexts(Await(UIName::StoreUI)), ElementsAre("Bonus", "[Month pass]", "Specials"));
}

TEST_F(StoreWindowsTest, APackageThatGoesTakesItsPageAndTheFirstTabIsShown) {
    Engine::SceneObject& store = Open(UIName::StoreUI, Engine::MakeData(Sailor));
    Command("pm buypackage 10005");
    EXPECT_THAT(Packages(store), ElementsAre("Sailor pack"));
    // Takes the last package of the page out of the client's data alone. The answer to SendInfo
    // then causes the refresh after which the window is read.
    Content().RemoveCirclePackage({Sailor});
    Get<StoreSystem>().SendInfo();
    Settle();
    // A purchase was made, so the first tab now reads Milestones in place of Bonus.
    EXPECT_THAT(TabTexts(store), ElementsAre("[Milestones]", "Month pass"));
    Tap(store, "collect");
    // Asks the server, because a changed window alone would not prove that the reward was booked.
    EXPECT_EQ(OnServer().Number("recharge step 1"), 1);

    JumpBy(3600);
    Pass(2, 0.1);
    EXPECT_THAT(TabTexts(store), ElementsAre("[Milestones]", "Month pass", "Specials"))
        << "each hour brings new offers";
    // Sets the end to the present moment in the client's data. The front package of the first page
    // is the one on show here, and as the page holds no other, its tab goes too.
    Content().PackageDict.begin()->second.front()->EndTime = Utility::Time::TimeManager::Instance()->ServerDateTime();
    Pass(2, 0.1);
    EXPECT_THAT(TabTexts(store), ElementsAre("[Milestones]", "Month pass")) << "it has ended";
}

TEST_F(StoreWindowsTest, TodaysRewardOfTheMonthPassIsTakenOnceTheServerAgrees) {
    Engine::SceneObject& store = Open(UIName::StoreUI);
    Command("pm buypackage 10006");
    ChooseTab(store, 0);
    // The tab that is on carries no mark. The reward of the ladder shows up as `Milestones!` only
    // after the other tab is chosen, although nothing else changed in between.
    EXPECT_THAT(TabTexts(store), ElementsAre("[Milestones]", "Month pass!", "Specials"));
    ChooseTab(store, 1);
    EXPECT_THAT(TabTexts(store), ElementsAre("Milestones!", "[Month pass]", "Specials"));
    EXPECT_EQ(Text(store, "CountDownText"), "Days left: 30");

    // One request is refused, after which the pass still has to offer its reward. The second tap
    // succeeds, and the button goes.
    Spoil<Wire::MSG_CL2GS_CASH_MONTH_REWARD_REQUEST>(Fault::Refuse);
    Tap(store, "claim");
    EXPECT_EQ(Text(store, "CountDownText"), "Days left: 30");
    Tap(store, "claim");
    EXPECT_FALSE(Find<Engine::Transform>(store, "claim").GetObject().IsActive());

    Get<StoreSystem>().SendTakeRechageReward(Get<StoreSystem>().RechargeInfo->CurrentID);
    Settle();
    // With the step's reward taken, the mark on Milestones is gone even though the other tab is
    // on.
    EXPECT_THAT(TabTexts(store), ElementsAre("Milestones", "[Month pass]", "Specials"));
    ChooseTab(store, 0);
    EXPECT_EQ(Text(store.GetInChildren<StoreRechargeUI>()->GetObject(), "HintText"), "500 gold to go");
    Tap(store, "more");
    EXPECT_THAT(TabTexts(store), ElementsAre("Milestones", "Month pass", "[Specials]"));
}

TEST_F(StoreWindowsTest, AMonthPassThatRunsOutInSightIsOnSaleAgain) {
    constexpr int Length = 600;
    Wire::MonthPass pass;
    pass.rewardEndTime = server.WireTime() + Length;
    Content().RefreshMonthPackage(&pass);
    Engine::SceneObject& store = Open(UIName::StoreUI);
    ChooseTab(store, 1);
    // Looks the panel up at each call, so the answer is that of the present moment and not of an
    // earlier state of the window.
    const auto offers = [&store](std::string_view button) {
        return Find<Engine::Transform>(store.GetInChildren<MonthPanel>()->GetObject(), button).GetObject().IsActive();
    };
    EXPECT_TRUE(offers("claim"));
    EXPECT_FALSE(offers("BuyButton"));
    // Goes two seconds past the end of the pass with no message from the server: the panel has to
    // notice the end by itself.
    Pass(Length + 2);
    EXPECT_FALSE(offers("claim"));
    EXPECT_TRUE(offers("BuyButton"));

    // This one has an end for the discount but none for a running pass, which turns the offer into
    // the continued pass.
    Wire::MonthPass offer;
    offer.discountEndTime = server.WireTime() + Length;
    Content().RefreshMonthPackage(&offer);
    Pass(2, 0.1);
    EXPECT_EQ(Text(store.GetInChildren<MonthPanel>()->GetObject(), "NameText"), "Month pass, continued");
}

TEST_F(StoreWindowsTest, GoldThatWasBoughtBeforeBringsNoBonus) {
    Command("pm buypackage 10010");
    Engine::SceneObject& store = Open(UIName::StoreUI);
    ChooseTab(store, 1);
    std::vector<std::string> packs;
    for (const BuyGoldItem* const pack : store.GetAllInChildren<BuyGoldItem>()) {
        const auto& bonus = Find<Engine::Text>(pack->GetObject(), "BonusGold");
        // The bonus counts only while its text is active, so a pack bought before reads `100` and
        // the others `600+60` or `3,000+300`.
        packs.push_back(Text(pack->GetObject(), "GetGold") + (bonus.GetObject().IsActive() ? bonus.GetText() : ""));
    }
    EXPECT_THAT(packs, ElementsAre("3,000+300", "600+60", "100"));
    Engine::SceneObject& pack = store.GetInChildren<BuyGoldItem>()->GetObject();
    // The button looks disabled but still takes a tap, which answers with a hint instead of doing
    // nothing.
    EXPECT_FALSE(Find<Engine::Readiness>(pack, "BuyButton").IsReady()) << "it looks as if it would be refused";
    Tap(pack, "BuyButton");
    EXPECT_EQ(LastHint(), "Nothing can be bought for money here.");
}

TEST_F(StoreWindowsTest, ThePurchaseOfAPackageClosesItsDetails) {
    Engine::SceneObject& store = Open(UIName::StoreUI, Engine::MakeData(Sailor));
    store.GetInChildren<StorePackageUI>()->OnClickMore();
    // Searched anew each time, since the details are gone after the tap on the button and a kept
    // pointer would no longer be valid.
    const auto details = [&store] { return store.GetInChildren<StoreDetailUI>(); };
    ASSERT_TRUE(details());
    EXPECT_EQ(Text(details()->GetObject(), "NameText"), "Sailor pack");
    Tap(details()->GetObject(), "BuyButton");
    EXPECT_FALSE(details());
    Close(UIName::StoreUI);

    // The package is still recommended here, so the details closed without waiting for it to
    // disappear.
    Engine::SceneObject& offer = Open(UIName::StoreRecommandUI);
    EXPECT_THAT(Packages(offer), ElementsAre("Sailor pack"));
    Tap(offer, "BuyButton");
    EXPECT_FALSE(AllWindows().IsShow(UIName::StoreRecommandUI));
}

TEST_F(StoreWindowsTest, APackageTellsOnWhatTermsItIsSoldAndForHowLong) {
    using enum StoreInfo::StoreState;
    auto& view = *Make("PackageCard").GetInChildren<StorePackageUI>();
    const auto package = std::make_shared<StoreInfo>("", "", 0);
    package->CountDown = true;
    package->EndTime = Utility::Time::TimeManager::Instance()->ServerDateTime().AddSeconds(600);
    // One package object is changed and shown again. The text has to follow its state at each
    // Init, even though the pointer stays the same.
    for (const auto& [state, terms] : {std::pair(Missed, "A second chance"), std::pair(Once, "Only once"),
                                       std::pair(Continue, "For those who stay on")}) {
        package->State = state;
        view.Init(package, false, false, {});
        EXPECT_EQ(Text(view.GetObject(), "HintText"), terms);
    }
    const std::string before = Text(view.GetObject(), "CountDownText");
    // Init is not called again, so the view itself has to keep the countdown running.
    Pass(3, 0.1);
    EXPECT_NE(Text(view.GetObject(), "CountDownText"), before);
}

// The first picture is still loading when the view gets another package, whose picture is there.
TEST_F(StoreWindowsTest, APictureThatArrivesLateDoesNotReplaceThatOfTheNextPackage) {
    const auto packageOf = [](int id) {
        // Makes a new object at each call, so a view cannot recognise a package by its pointer
        // here.
        return std::make_shared<StoreInfo>(*TableManager::CashFlowSettings::GetByCashFlowID(id), 1);
    };
    auto& view = *Make("PackageSheet name=sheet").GetInChildren<StorePackageUI>();
    auto& picture = Find<Engine::Image>(view, "picture");
    const auto show = [&](int id) { view.Init(packageOf(id), false, false, {}); };
    show(Novice);
    Settle();
    // Taken after Settle, when the picture of Novice has arrived. It is then at hand when Novice
    // is shown for the second time.
    const auto expected = picture.GetSprite();
    Utility::Resource::SpriteManager::Instance()->ClearCache(packageOf(Sailor)->BackgroundPath);
    show(Growth1);
    // Follows at once, without a Settle, so that the load begun for Growth1 can end after the view
    // has moved on. The extra second afterwards gives a late picture the time to do harm.
    show(Novice);
    Settle();
    world.Skip(1);
    EXPECT_EQ(picture.GetSprite(), expected);
    // Growth1 alone must show another picture. Otherwise the equality above would hold even if the
    // late one had won.
    show(Growth1);
    Settle();
    world.Skip(1);
    EXPECT_NE(picture.GetSprite(), expected);
}

TEST_F(StoreWindowsTest, APackageWithoutAPictureDoesNotKeepThatOfTheOneBefore) {
    auto& view = *Make("PackageCard").GetInChildren<StorePackageUI>();
    const auto& picture = Find<Engine::Image>(view, "picture");
    // The picture that the view has before its first package. It is what a package without a
    // picture has to bring back.
    const auto plain = picture.GetSprite();
    const auto package = std::make_shared<StoreInfo>(*TableManager::CashFlowSettings::GetByCashFlowID(Novice), 1);
    view.Init(package, false, false, {});
    Settle();
    ASSERT_NE(picture.GetSprite(), plain);
    const auto bare = std::make_shared<StoreInfo>(*package);
    bare->BackgroundPath.clear();
    view.Init(bare, false, false, {});
    // No Settle comes before this: with an empty path there is nothing to load, and the old
    // picture has to go at once.
    EXPECT_EQ(picture.GetSprite(), plain);

    view.Init(package, false, false, {});
    ASSERT_NE(picture.GetSprite(), plain);
    // A path that leads nowhere is found out only by trying to load it, so the plain picture is
    // checked after Settle.
    bare->BackgroundPath = "Packages/missing";
    view.Init(bare, false, false, {});
    Settle();
    EXPECT_EQ(picture.GetSprite(), plain);
}

TEST_F(StoreWindowsTest, ThePopUpShowsTheNextPackageAlsoWhenItWasClosedMeanwhile) {
    SetLevel(HeadquartersSpace, 2);
    // Has to come before the pop-up is shown, since this check is what finds the package for the
    // new level.
    ASSERT_TRUE(Get<StoreSystem>().CheckWaitingLimitPackage());
    AllWindows().Show(UIName::StorePopUI);
    // Waits just until the window is there and does not settle, so it can be closed while its
    // package is still being opened.
    ASSERT_TRUE(world.PumpUntil([] { return AllWindows().IsShow(UIName::StorePopUI); }));
    Close(UIName::StorePopUI);
    Engine::SceneObject& popUp = Open(UIName::StorePopUI);
    EXPECT_THAT(Packages(popUp), ElementsAre("Growth pack 1"));
    Grant({{33, 1234}});
    EXPECT_EQ(Text(popUp, "DiamondText"), "1,234");

    // It stays open as long as its package is on offer.
    Get<StoreSystem>().SendLoadPopRequest();
    Settle();
    EXPECT_TRUE(AllWindows().IsShow(UIName::StorePopUI));
    Command("pm buypackage 10002");
    Get<StoreSystem>().SendLoadPopRequest();
    Get<StoreSystem>().SendInfo();
    Settle();
    EXPECT_FALSE(AllWindows().IsShow(UIName::StorePopUI));
}

TEST_F(StoreWindowsTest, ThePopUpClosesWhenItsPackageIsRefused) {
    SetLevel(HeadquartersSpace, 2);
    ASSERT_TRUE(Get<StoreSystem>().CheckWaitingLimitPackage());
    Spoil<Wire::MSG_CL2GS_CASH_FLOW_POPUP_SAVE_REQUEST>(Fault::Refuse);
    AllWindows().Show(UIName::StorePopUI);
    Settle();
    // A window that was not yet shown is not open either, so the test also asks for its setting
    // before it takes the window for closed.
    EXPECT_TRUE(world.PumpUntil(
        [] { return AllWindows().IsSettingExist(UIName::StorePopUI) && !AllWindows().IsShow(UIName::StorePopUI); }));
}

}  // namespace
}  // namespace Standin
