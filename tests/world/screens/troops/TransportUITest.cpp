#include "world/screens/troops/TransportUI.h"

#include "tables/items/ItemTypes.h"
#include "tools/standin/rules/world/Troops.h"
#include "ui/input/UIKeyboard.h"
#include "world/fleets/FleetSystem.h"
#include "world/screens/tiles/TileWindowsClient.h"
#include "world/screens/troops/TransportSlider.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class TransportUITest : public TileWindowsClient {
protected:
    const Engine::SceneObject& OpenForAnn() {
        const Target port = *Target::CapitalOf(Ann());
        return Open(UIName::TransportUI,
                    std::make_shared<TransportUI::TransportUIInitData>(port.id, port.place.x, port.place.y, "Ann"));
    }
    // Overwrites the limit in the client's PlayerSystem through a const_cast, since the getter
    // hands it out as const. The two steps let an open window take in the new value before a test
    // reads it.
    void Allow(int most) {
        const_cast<PlayerSystem::Amount&>(Get<PlayerSystem>().MaxTransport()).SetValue(most);
        world.Step(0.1);
        world.Step(0.1);
    }
    void Tax(float rate) {
        const_cast<PlayerSystem::Fraction&>(Get<PlayerSystem>().TransportTaxRate()).SetValue(rate);
        world.Step(0.1);
        world.Step(0.1);
    }
    static TransportSlider& Cargo(const Engine::SceneObject& window, std::string_view name) {
        return Find<TransportSlider>(window, name);
    }
    static bool CanSend(const Engine::SceneObject& window) {
        return Find<Engine::Button>(window, "_doTransport").IsInteractable();
    }
};

TEST_F(TransportUITest, TheLoadFillsWhatMayArriveAfterTheTax) {
    struct Case {
        float tax;
        int leaving;
        const char* arriving;
    };
    const Engine::SceneObject& window = OpenForAnn();
    Allow(1000);
    // The limit counts what arrives, so more may leave: 1250 less 20% is exactly 1000. With 25%,
    // 1333 leave and 999.75 is shown as 999; one more would still arrive as no more than 1000 only
    // after rounding down. At a tax of 1 nothing would arrive, so nothing can be loaded or sent.
    for (const Case& c : {Case{0.2f, 1250, "1,000 / 1,000"}, {0.25f, 1333, "999 / 1,000"}, {1, 0, "0 / 1,000"}}) {
        Tax(c.tax);
        const auto& more = Find<Engine::Button>(Cargo(window, "food"), "more");
        EXPECT_EQ(more.IsInteractable(), c.leaving != 0);
        Cargo(window, "food").Set(9000);
        EXPECT_FALSE(more.IsInteractable());
        EXPECT_EQ(Cargo(window, "food").Amount(), c.leaving) << c.tax;
        EXPECT_EQ(Text(window, "_transportAmountText"), c.arriving);
        EXPECT_EQ(CanSend(window), c.leaving != 0);
    }
}

TEST_F(TransportUITest, FoodGivesWayFirstWhenLessFitsOrLessIsTaxed) {
    const Engine::SceneObject& window = OpenForAnn();
    const auto load = [&] { return std::pair(Cargo(window, "food").Amount(), Cargo(window, "uranium").Amount()); };
    Allow(1000);
    Tax(0.5f);
    Cargo(window, "food").Set(1500);
    Cargo(window, "uranium").Set(900);
    // Half is lost, so 2000 may leave. Food already takes 1500 of that, and the 900 asked of
    // uranium are cut to the 500 left.
    EXPECT_EQ(load(), std::pair(1500, 500));
    Tax(0);
    // Without tax only 1000 may leave. Food gives up the whole excess of 1000 and uranium keeps
    // its 500.
    EXPECT_EQ(load(), std::pair(500, 500));
    Allow(300);
    // Food falls to 0 first, and only then does uranium shrink, from 500 to 300.
    EXPECT_EQ(load(), std::pair(0, 300));
    Cargo(window, "uranium").AddValue(-100);
    Cargo(window, "food").Set(150);
    // A slider being raised takes only free room and pushes nothing out: 300 less 200 uranium
    // leaves 100 of the 150 asked.
    EXPECT_EQ(load(), std::pair(100, 200));
}

TEST_F(TransportUITest, NobodySendsMoreThanHeHas) {
    constexpr int Food = int(EItemType::eFOOD);
    TransportSlider& food = Cargo(OpenForAnn(), "food");
    // With the limit this high and no tax, the stock alone bounds the slider.
    Allow(1'000'000'000);
    Tax(0);
    food.Set(1'000'000'000);
    const int all = Items().GetItemAmount(Food);
    EXPECT_EQ(food.Amount(), all);
    EXPECT_EQ(Pay(OnServer(), {{Food, 1000}}), EErrorCode::eEC_Success);
    Settle();
    EXPECT_LT(food.Amount(), all) << "he has spent some in the meantime";
    EXPECT_EQ(food.Amount(), Items().GetItemAmount(Food));
}

TEST_F(TransportUITest, TheKeypadTakesWhatArrives) {
    const Engine::SceneObject& window = OpenForAnn();
    Tax(0.25f);
    TransportSlider& food = Cargo(window, "food");
    // In this mode the typed number is what arrives: 75 / (1 - 0.25) = 100 must leave, while the
    // text goes on showing 75.
    food.SetIncludeTax(true);
    food.ShowKeyboard();
    auto& keypad = *window.GetInChildren<UIKeyboard>();
    for (const char* const key : {"7", "5"}) keypad.OnInputNumber(key);
    keypad.OnConfirm();
    EXPECT_EQ(food.Amount(), 100);
    EXPECT_EQ(Text(food.GetObject(), "amount"), "75");
}

TEST_F(TransportUITest, ARefusedTransportLeavesNothingBehindAndTheNextOneSails) {
    // This load is abandoned with its window; the next window must start at 0 and not at 300.
    Cargo(OpenForAnn(), "metal").Set(300);
    AllWindows().DestroyUI(UIName::TransportUI);
    FoundOwnAlliance();
    AdmitToAlliance(*AllianceOf(OnServer()), Ann());
    Settle();
    // The refusal meets the first request alone, so the second round of the loop goes through.
    server.Spoil(Wire::MSG_CL2GS_CREATE_TROOP_REQUEST::Schema.messageId, Fault::Refuse);
    for (const bool sails : {false, true}) {
        const Engine::SceneObject& window = OpenForAnn();
        EXPECT_EQ(Cargo(window, "metal").Amount(), 0);
        EXPECT_FALSE(CanSend(window));
        Cargo(window, "metal").Set(500);
        Cargo(window, "oil").Set(20);
        // Read before the tap, because sending closes the window.
        const std::string time = Text(window, "_durationText");
        Tap(window, "_doTransport");
        EXPECT_FALSE(IsShown(UIName::TransportUI));
        const auto troops = TroopsOf(OnServer());
        ASSERT_EQ(troops.size(), std::size_t(sails));
        if (!sails) continue;
        std::map<EItemType, int> load;
        for (const auto& cargo : troops[0]->cargos) load[EItemType(cargo->id.Value())] = int(cargo->amount);
        EXPECT_THAT(load, ElementsAre(std::pair(EItemType::eMETAL, 500), std::pair(EItemType::eOIL, 20)))
            << "what stays behind is no cargo";
        EXPECT_EQ(time, ORVUtility::SecondsToRemainingTimeString(troops[0].Leg()->duration));
    }
}

TEST_F(TransportUITest, WhileAllFleetsAreAtSeaTheLoadWaits) {
    FoundOwnAlliance();
    // With no travel slot at all, the send has to fail on the client's side of the fleets, and the
    // load must survive for a later try.
    const_cast<PlayerSystem::Count&>(Get<PlayerSystem>().TravelQueueCount()).SetValue(0);
    const Engine::SceneObject& window = OpenForAnn();
    Cargo(window, "food").Set(500);
    Tap(window, "_doTransport");
    EXPECT_TRUE(IsShown(UIName::TransportUI));
    EXPECT_EQ(Cargo(window, "food").Amount(), 500);
    EXPECT_THAT(TroopsOf(OnServer()), IsEmpty());
}

TEST_F(TransportUITest, WhoHasLeftTheAllianceIsTold) {
    const Engine::SceneObject& window = OpenForAnn();
    Cargo(window, "food").Set(500);
    Tap(window, "_doTransport");
    EXPECT_EQ(LastHint(), "You are no longer in an alliance.");
    EXPECT_FALSE(IsShown(UIName::TransportUI));
    EXPECT_THAT(TroopsOf(OnServer()), IsEmpty());
}

}  // namespace
}  // namespace Standin
