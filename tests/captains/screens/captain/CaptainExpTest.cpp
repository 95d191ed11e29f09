#include "captains/CaptainExpItemUiInitData.h"
#include "captains/screens/captain/CaptainClient.h"
#include "captains/screens/training/AddExpBar.h"
#include "captains/screens/training/CaptainEXPItemUI.h"
#include "captains/screens/training/CaptainExpItemUseUI.h"
#include "captains/screens/training/CaptainMultiExpItemUI.h"
#include "captains/screens/training/CaptainWithExpItem.h"
#include "engine/ui/Image.h"

namespace Standin {
namespace {

using testing::ElementsAre;

// Of the first rank nobody passes level 5, which ends at 5500 experience.
class CaptainExpTest : public CaptainClient {
protected:
    // The captains must be on the server before the base class sets up, or the client would not
    // load them. Crane's 900 lie in level 3, which runs from 500 to 1400, so he shows 400 of 900.
    void SetUp() override {
        Enlist(Crane, 1, 1, 3, 900);
        Enlist(Calloway, 1, 1, 5, 5499);
        CaptainClient::SetUp();
        Own(Card, 30);
        Own(BigCard, 0);
    }
    using CaptainClient::Own;
    using ItemWindowClient::Own;

    /// He changes without the windows' doing.
    void Tell(const std::function<void(Wire::CaptainInfo&)>& change) {
        // Only the fields set by the change are sent, and the rest of the captain stays as it was.
        // The server's own record is not touched.
        Wire::MSG_GS2CL_MODIFY_CAPTAIN_NOTIFY notice;
        (notice.captain = std::make_shared<Wire::CaptainInfo>())->id = Crane;
        change(*notice.captain);
        Hear(notice);
        Settle();
    }
};

TEST_F(CaptainExpTest, ACaptainLearnsUntilHeIsFull) {
    const Engine::SceneObject& window =
        Open(UIName::CaptainExpItemUseUI, std::make_shared<CaptainExpItemUiInitData>(Own(Crane)));
    EXPECT_EQ(Text(window, "typeText"), "Level 3");
    EXPECT_EQ(Text(window, "expText"), "400/900");
    Tap(Row(window, Card), "use");
    ConfirmCount(window, 1);
    const int exp = Own(Crane)->Exp;
    EXPECT_GT(exp, 900);
    EXPECT_EQ(Text(window, "expText"), Core::Format("{0:#,0}/{1:#,0}", Own(Crane)->CurExp(), Own(Crane)->MaxExp()));
    EXPECT_EQ(StockOf(OnServer(), Card), 29);

    Tap(Row(window, Card), "use");
    // The player asks for all 29, but the dialog cuts this down to what Crane can still use. The
    // window closes once he is full.
    ConfirmCount(window, 29);
    EXPECT_TRUE(Own(Crane)->IsMaxExp());
    EXPECT_FALSE(IsShown(UIName::CaptainExpItemUseUI));
    EXPECT_GT(StockOf(OnServer(), Card), 0) << "no card more than he can use";
}

TEST_F(CaptainExpTest, ANewConnectionTellsWhatHeHasLearntMeanwhile) {
    const Engine::SceneObject& window =
        Open(UIName::CaptainExpItemUseUI, std::make_shared<CaptainExpItemUiInitData>(Own(Crane)));
    // Changed behind the client's back, so the open window can learn of it only from the load
    // after the reconnect.
    RecordOf(Crane).exp = 1000;
    Reconnect();
    EXPECT_EQ(Text(window, "expText"), "500/900");
}

TEST_F(CaptainExpTest, ThePlayerLearnsFromCardsOfHisOwn) {
    constexpr int PlayerCard = 10101;
    Own(PlayerCard, 2);
    // Without a captain in the data the window serves the player himself, and lists his cards but
    // not the captains' cards that he also owns.
    const Engine::SceneObject& window = Open(UIName::CaptainExpItemUseUI);
    EXPECT_EQ(Text(window, "typeText"), "Level 1");
    EXPECT_THAT(Listed(window), ElementsAre(PlayerCard));
    const int exp = Me().Exp().Value();
    Tap(Row(window, PlayerCard), "use");
    ConfirmCount(window, 1);
    EXPECT_NE(Me().Exp().Value(), exp);
}

TEST_F(CaptainExpTest, TheListFeedsTheCaptainWhomThePlayerTaps) {
    const Engine::SceneObject& window = Open(UIName::CaptainExpUI, Engine::MakeData(Card));
    const auto rows = window.GetAllInChildren<CaptainEXPItemUI>();
    ASSERT_EQ(rows.size(), 2u);
    // 400 of 900 is 44 %. The second row is Calloway, whose tap must not open a dialog.
    EXPECT_EQ(Text(rows[0]->GetObject(), "EXPText"), "44%");
    EXPECT_EQ(Text(rows[1]->GetObject(), "EXPText"), "Full at this rank");
    Tap(rows[1]->GetObject(), "CaptainIcon");
    EXPECT_FALSE(DialogIn(window));
    Tap(rows[0]->GetObject(), "CaptainIcon");
    ConfirmCount(window, 1);
    EXPECT_GT(Own(Crane)->Exp, 900);

    // It closes with the last card.
    Own(Card, 0);
    EXPECT_FALSE(IsShown(UIName::CaptainExpUI));
}

TEST_F(CaptainExpTest, TheDialogKeepsWithinWhatThePlayerOwnsAndTheCaptainNeeds) {
    const auto inItems = [this]() -> Engine::SceneObject& {
        auto& window = Open(UIName::CaptainExpItemUseUI, std::make_shared<CaptainExpItemUiInitData>(Own(Crane)));
        Tap(Row(window, Card), "use");
        return window;
    };
    const auto inCaptains = [this]() -> Engine::SceneObject& {
        auto& window = Open(UIName::CaptainExpUI, Engine::MakeData(Card));
        Tap(window.GetAllInChildren<CaptainEXPItemUI>()[0]->GetObject(), "CaptainIcon");
        return window;
    };
    for (const std::function<Engine::SceneObject&()>& open :
         {std::function<Engine::SceneObject&()>(inItems), std::function<Engine::SceneObject&()>(inCaptains)}) {
        // The round before leaves Crane full with 3 cards, so both must be put back before the
        // next window is tried.
        Own(Card, 30);
        Tell([](auto& captain) { captain.level = 3, captain.exp = 900; });
        const Engine::SceneObject& window = open();
        ASSERT_TRUE(DialogIn(window));
        // The limit has to start above 3, or the drop to 3 below would prove nothing.
        ASSERT_GT(CountIn(window).maxValue(), 3);
        CountIn(window).SetValue(2);
        // A change that has nothing to do with experience must neither close the dialog nor reset
        // the chosen count.
        Tell([](auto& captain) { captain.occupied = int(ECaptainOccupation::Troop); });
        ASSERT_TRUE(DialogIn(window)) << "his fleet sails";
        EXPECT_EQ(CountIn(window).value(), 2);
        Own(Card, 3);
        EXPECT_EQ(CountIn(window).maxValue(), 3);
        // Only 9 points are missing to 5499, so one card is enough although he owns 3. With the
        // last point gained there is nothing left to choose, and the dialog closes by itself.
        Tell([](auto& captain) { captain.level = 5, captain.exp = 5490; });
        EXPECT_EQ(CountIn(window).maxValue(), 1);
        Tell([](auto& captain) { captain.exp = 5499; });
        EXPECT_FALSE(DialogIn(window));
        AllWindows().OnEscape();
    }
}

class CaptainExpWidgetTest : public testing::Test {
protected:
    static std::string Text(const Engine::Component& widget, std::string_view name) {
        return Part<Engine::Text>(widget, name).GetText();
    }

    TableManager::ContentTables tables;
    Engine::TestWorld world;
};

TEST_F(CaptainExpWidgetTest, ABattleBringsNoMoreThanTheRankAllows) {
    struct Case {
        const char* name;
        int level, exp, rank, plus;
        const char* text;
        bool rises;
    };
    // One cell serves all the cases, so each Set must also take back the effect that the case
    // before it switched on.
    auto& cell = MakeWidget<CaptainWithExpItem>();
    // 900 + 2500 is 3400, which lies in level 5, so the captain rises. From 5400 only 99 of the
    // 1000 fit below the limit.
    for (const Case& c : {Case{"within the level", 3, 900, 1, 100, "+100", false},
                          {"over two levels", 3, 900, 1, 2500, "+2,500", true},
                          {"up to the limit", 5, 5400, 1, 1000, "+99", false},
                          {"at the limit", 5, 5499, 1, 1000, "+0", false}}) {
        Wire::CaptainInfo captain;
        captain.id = 2;
        captain.level = c.level;
        captain.exp = c.exp;
        captain.rank = c.rank;
        cell.Set(captain, c.plus);
        EXPECT_EQ(Text(cell, "ExpText"), c.text) << c.name;
        EXPECT_EQ(Part(cell, "LevelUpEffect").IsActiveSelf(), c.rises) << c.name;
    }
}

TEST_F(CaptainExpWidgetTest, TheBarFillsLevelAfterLevelAndStopsAtTheLast) {
    auto& bar = MakeWidget<AddExpBar>();
    std::vector<int> levels;
    const Engine::Callback<void(int)> onLevel(&bar, [&](int level) {
        if (levels.empty() || levels.back() != level) levels.push_back(level);
    });
    // The 300 is a total: with 1200 more it makes 1500, which is 100 into level 4 with its 1600.
    // The callback may repeat a level, so the list takes only changes.
    bar.Set(2, 300, 1200, onLevel);  // level 3 ends at 1400
    for (int frame = 0; frame < 100; ++frame) world.Step(0.02);
    EXPECT_THAT(levels, ElementsAre(2, 3, 4));
    EXPECT_NEAR(Part<Engine::Image>(bar, "FillAmount").FillAmount(), 100 / 1600.0f, 0.001);
    levels.clear();
    // Far more than the last level can hold; the bar must stop at 20.
    bar.Set(19, 240000, 900000, onLevel);
    for (int frame = 0; frame < 100; ++frame) world.Step(0.02);
    EXPECT_THAT(levels, ElementsAre(19, 20));
}

TEST_F(CaptainExpWidgetTest, TheChooserOffersWhatIsOfUseAndForeseesTheLevel) {
    auto& chooser = MakeWidget<CaptainMultiExpItemUI>();
    int chosen = 0;
    // 1151 are missing to the end of level 3.
    chooser.Init(3, 2, 148, 100, 50, {&chooser, [&](int count) { chosen = count; }});
    // Here the 148 counts within level 2, and 148 of 400 is 37 %. Three cards of 100 later bring
    // the total from 248 to 548, which is 48 of 900 in level 3, or 5 %.
    EXPECT_EQ(Text(chooser, "ExpInformation"), "2 (37) -> 3 (99)");
    chooser.SetCount(3);
    EXPECT_EQ(Text(chooser, "ExpInformation"), "2 (37) -> 3 (5)");
    // 99 is more than the 50 in stock and more than is of use. 1151 missing points need 12 cards
    // of 100, so 12 is what gets confirmed.
    chooser.SetCount(99);
    chooser.OnConfirm();
    EXPECT_EQ(chosen, 12);
}

}  // namespace
}  // namespace Standin
