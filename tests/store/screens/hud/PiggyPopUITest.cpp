#include "store/screens/hud/PiggyPopUI.h"

#include "base/screens/hud/PortScreen.h"
#include "tools/standin/rules/store/Offers.h"

namespace {

class PiggyPopUITest : public PortScreen {
protected:
    static float Height() { return Named(UIName::PiggyPopUI, "PopItem").GetTransform().AsRect()->AnchoredPosition().y; }
    void Fill(int gold) {
        Standin::FillPiggyBank(OnServer(), gold);
        PlayFor(0.1);
    }
    /// Only the client's frames: those that wait for the server would count towards the panel's stay.
    bool StepUntil(const std::function<bool()>& isOver) {
        for (int frame = 0; frame < 400 && !isOver(); ++frame) world.Step(0.05);
        return isOver();
    }
};

// It stays for a number of frames, so this waits for places and not for times.
TEST_F(PiggyPopUITest, ItCountsUpAndGoesBackToItsPlaceHoweverItIsClosed) {
    Enter();
    PlayFor(3);
    const auto isOut = [] { return IsShown(UIName::PiggyPopUI) && Height() == 0; };
    const auto shows = [](const char* amount) {
        return [amount] { return TextOf(Named(UIName::PiggyPopUI, "AccumulateGold")) == amount; };
    };
    Fill(100);
    ASSERT_TRUE(world.PumpUntil([] { return IsShown(UIName::PiggyPopUI); }));
    ASSERT_TRUE(StepUntil(isOut));
    EXPECT_TRUE(StepUntil(shows("100")));
    EXPECT_FALSE(Named(UIName::PiggyPopUI, "EffectItem").IsActive());
    Fill(50);
    EXPECT_TRUE(StepUntil(shows("150")));
    ASSERT_TRUE(StepUntil([] { return !IsShown(UIName::PiggyPopUI); }));
    const float hidden = Height();
    EXPECT_GT(hidden, 0);

    for (int time = 0; time < 2; ++time) {
        Fill(10);
        EXPECT_TRUE(StepUntil(isOut));
        Windows().DestroyUI(UIName::PiggyPopUI);
        PlayFor(0.1);
        EXPECT_EQ(Height(), hidden);
    }
}

}  // namespace
