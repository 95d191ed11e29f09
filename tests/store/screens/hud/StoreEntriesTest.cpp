#include "base/screens/hud/PortScreen.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "store/RechargeInfo.h"
#include "store/StoreSystem.h"
#include "store/screens/hud/LimitStoreButton.h"
#include "store/screens/packages/StorePopUI.h"
#include "tools/standin/rules/jobs/Jobs.h"

namespace {

/// What the main HUD shows of the store.
class StoreEntriesTest : public PortScreen {
protected:
    void SetUp() override {
        Enter();
        PlayFor(3);
    }
    static bool IsStoreShining() { return Engine::ObjectNamed(Named(UIName::MainUI, "Store"), "shine").IsActive(); }
    static std::vector<std::string> TimesOfOffers() {
        std::vector<std::string> times;
        for (const auto* const offer : Window(UIName::MainUI).GetAllInChildren<LimitStoreButton>())
            times.push_back(TextOf(offer->GetObject()));
        return times;
    }
    /// Over a part of the port.
    void OpenChat() {
        Tap(Engine::ObjectNamed(Named(UIName::MainUI, "ChatStrip"), "Box"));
        ASSERT_TRUE(IsShown(UIName::ChatUI));
    }
};

TEST_F(StoreEntriesTest, TheStoreShinesWhileARewardWaitsThere) {
    EXPECT_FALSE(IsStoreShining());
    Command("pm buypackage 10006");
    EXPECT_TRUE(IsStoreShining());
    auto& store = Get<StoreSystem>();
    store.SendMonthReward();
    PlayFor(1);
    EXPECT_TRUE(IsStoreShining()) << "the purchase has earned another";
    store.SendTakeRechageReward(store.RechargeInfo->CurrentID);
    PlayFor(1);
    EXPECT_FALSE(IsStoreShining());
}

TEST_F(StoreEntriesTest, AnOpenOfferCountsDownAndGoesWithItsEnd) {
    EXPECT_THAT(TimesOfOffers(), testing::IsEmpty());
    SetLevel(1, 2);
    ASSERT_TRUE(Get<StoreSystem>().CheckWaitingLimitPackage());
    Get<StoreSystem>().SendOpenLimitPackage({});
    ASSERT_TRUE(PlayUntil([] { return TimesOfOffers().size() == 1; }));
    const auto before = TimesOfOffers();
    PlayFor(3);
    EXPECT_THAT(TimesOfOffers(), testing::AllOf(testing::SizeIs(1), testing::Ne(before)));
    Window(UIName::MainUI).GetInChildren<LimitStoreButton>()->OnClick();
    ASSERT_TRUE(PlayUntil([] { return IsShown(UIName::StorePopUI); }));
    EXPECT_THAT(TextsOf(Window(UIName::StorePopUI)), testing::Contains("Growth pack 1"));
    PressBack();
    world.Step(86400);
    EXPECT_TRUE(PlayUntil([] { return TimesOfOffers().empty(); }));
}

TEST_F(StoreEntriesTest, AnOfferPopsUpForWhoeverHasChattedBefore) {
    OpenChat();
    SetLevel(1, 2);
    PressBack();
    EXPECT_TRUE(PlayUntil([] { return IsShown(UIName::StorePopUI); }));
}

TEST_F(StoreEntriesTest, WorkThatEndsUnderTheChatBringsOneOffer) {
    BuildRequestResult result{};
    ASSERT_TRUE(Get<BuildingSystem>().SendUpgradeBuilding(1, result));
    PlayFor(0.5);
    const ScheduleInfoBind& job = *Get<BuildingSystem>().CurrentWorkingInfo().ScheduleInfo;
    Standin::SpeedUpJob(OnServer(), job.UId, job.RemainingTime() - 60);
    PlayFor(0.5);
    OpenChat();
    Get<BuildingSystem>().SendFreeFinish();
    PlayFor(1);
    EXPECT_TRUE(IsShown(UIName::StorePopUI));
    EXPECT_EQ(world.GetScenes().FindAll<StorePopUI>().size(), 1u);
}

}  // namespace
