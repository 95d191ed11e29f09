/*
 * Checks the VIP windows: one compares two neighbouring levels in two panels, the other announces
 * daily points or a new level. The tests open a window, call its methods directly and read the
 * texts or the visible parts.
 */
#include "player/ProfileClient.h"
#include "player/screens/vip/VipDailyBonusUI.h"
#include "player/screens/vip/VipLevelWelfare.h"
#include "player/screens/vip/VipWelfareUI.h"

namespace Standin {
namespace {

using testing::HasSubstr;
using testing::Not;

class VipTest : public ProfileClient {
protected:
    static std::string OfPanel(const Engine::SceneObject& window, std::size_t panel, std::string_view name) {
        return Text(window.GetAllInChildren<VipLevelWelfare>().at(panel)->GetObject(), name);
    }
};

TEST_F(VipTest, AHigherLevelMarksOnlyWhatChanges) {
    auto& window = Open(UIName::VipWelfareUI);
    EXPECT_EQ(OfPanel(window, 0, "state"), "Your level");
    EXPECT_THAT(OfPanel(window, 0, "lines"), Not(HasSubstr("<color")));
    EXPECT_THAT(OfPanel(window, 1, "lines"), HasSubstr(">10</color> minutes"));
    EXPECT_THAT(OfPanel(window, 1, "lines"), HasSubstr("\nStamina items a day: 1\n"));
    EXPECT_THAT(OfPanel(window, 1, "lines"), HasSubstr(">Another frame for your portrait</color>"));
}

TEST_F(VipTest, LeafingEndsWithTheTableAndTheTopLevelHasAFullBar) {
    auto& window = Open(UIName::VipWelfareUI);
    // Steps beyond either end of the table must change nothing and must not be saved up. The last
    // step back therefore counts at once and leaves rank 3 in the first panel.
    for (const int step : {-1, 1, 1, 1, 1, 1, -1}) window.Get<VipWelfareUI>()->AddVipLevel(step);
    EXPECT_EQ(OfPanel(window, 0, "rank"), "3");

    EXPECT_TRUE(Me().EnableShowVIP);
    GainVipExp(OnServer(), 1'000'000);
    Settle();
    EXPECT_EQ(Text(window, "points"), "15,000/15,000");
    EXPECT_EQ(OfPanel(window, 1, "state"), "Your level");
    AllWindows().DestroyUI(UIName::VipWelfareUI);
    EXPECT_FALSE(Me().EnableShowVIP);
}

TEST_F(VipTest, TheFirstLevelIsAnnouncedAsPointsAndAnOldEndClosesNothing) {
    auto& window = Open(UIName::VipDailyBonusUI,
                        Engine::MakeData(VipDailyBonusInfo{.gainPoint = 20, .level = 1, .isLevelUp = true}));
    EXPECT_TRUE(IsShown(window, "daily"));
    window.Get<VipDailyBonusUI>()->OnConfirmClick();

    // The window opens again while its first closing is still under way. The earlier end must not
    // close the new announcement, whose last part appears only within the next second. After that
    // a fresh confirmation does close it.
    Open(UIName::VipDailyBonusUI, Engine::MakeData(VipDailyBonusInfo{.level = 2, .isLevelUp = true}));
    EXPECT_FALSE(IsShown(window, "after"));
    Pass(1, 0.1);
    EXPECT_TRUE(IsShown(window, "after"));
    EXPECT_TRUE(AllWindows().IsShow(UIName::VipDailyBonusUI));
    window.Get<VipDailyBonusUI>()->OnConfirmClick();
    Pass(1, 0.1);
    EXPECT_FALSE(AllWindows().IsShow(UIName::VipDailyBonusUI));
}

}  // namespace
}  // namespace Standin
