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

TEST_F(PiggyPopUITest, ItCountsUpAndGoesBackToItsPlaceHoweverItIsClosed) {
    Enter();
    PlayFor(3);
    Fill(100);
    ASSERT_TRUE(IsShown(UIName::PiggyPopUI));
    PlayFor(1);
    const float out = Height();
    PlayFor(0.5);
    EXPECT_EQ(TextOf(Named(UIName::PiggyPopUI, "AccumulateGold")), "100");
    Fill(50);
    PlayFor(1.5);
    EXPECT_EQ(TextOf(Named(UIName::PiggyPopUI, "AccumulateGold")), "150");
    ASSERT_TRUE(PlayUntil([] { return !IsShown(UIName::PiggyPopUI); }, 20));
    const float hidden = Height();
    EXPECT_GT(hidden, out);

    for (int time = 0; time < 2; ++time) {
        Fill(10);
        PlayFor(1);
        EXPECT_EQ(Height(), out);
        Windows().DestroyUI(UIName::PiggyPopUI);
        PlayFor(0.1);
        EXPECT_EQ(Height(), hidden);
    }
}

}  // namespace
