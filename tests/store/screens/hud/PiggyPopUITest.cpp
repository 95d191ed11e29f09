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
    ASSERT_TRUE(PlayUntil(isOut));
    EXPECT_TRUE(PlayUntil(shows("100")));
    Fill(50);
    EXPECT_TRUE(PlayUntil(shows("150")));
    ASSERT_TRUE(PlayUntil([] { return !IsShown(UIName::PiggyPopUI); }));
    const float hidden = Height();
    EXPECT_GT(hidden, 0);

    for (int time = 0; time < 2; ++time) {
        Fill(10);
        EXPECT_TRUE(PlayUntil(isOut));
        Windows().DestroyUI(UIName::PiggyPopUI);
        PlayFor(0.1);
        EXPECT_EQ(Height(), hidden);
    }
}

}  // namespace
