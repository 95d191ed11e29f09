// The small widgets that stand outside the shipyard's screen.

#include "base/model/PortClient.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "protocol/messages/Battles.h"
#include "ships/ShipSystem.h"
#include "ships/screens/shipyard/ShipFactoryFunc.h"
#include "ships/screens/shipyard/ShipFactoryProcess.h"
#include "ships/screens/shipyard/ShipUpgradeCompare.h"
#include "ships/screens/shipyard/ShipUpgradeTip.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tools/standin/rules/ships/Ships.h"
#include "ui/TestWidget.h"

namespace Standin {
namespace {

// Both tests work in yard 21 at level 1 with ship 201, which takes 25 seconds apiece: two need
// 00:00:50, and four need 100 seconds.
class ShipWidgetsTest : public PortClient {
protected:
    static constexpr int YardSpace = 21, Frigate = 201;

    void SetUp() override {
        LogIn();
        SetLevel(YardSpace, 1);
    }
    static std::string TextOf(const Engine::Component& widget, std::string_view name) {
        return Find<Engine::TextGraphic>(widget, name).GetText();
    }
    // Counts on the server's side, so a changed number proves that the request got there and not
    // only that a widget changed.
    std::int64_t Owned() { return ShipsIn(OnServer(), EArmyState::eIdle)[Frigate]; }
};

TEST_F(ShipWidgetsTest, AFactoryCountsWithoutBonusesAndSendsEachAmountOnce) {
    auto& figures = MakeWidget<ShipFactoryFunc>();
    figures.SetShipId(Frigate);
    // The amount arrives as a float and its fraction is cut off: 2.9 counts as 2, where rounding
    // would give 3 and a longer time.
    figures.SetAmount(2.9f);
    EXPECT_EQ(TextOf(figures, "_manufactureAmount"), "2");
    EXPECT_EQ(TextOf(figures, "_requireTime"), "00:00:50");

    auto& factory = Engine::SceneObject::Create("Factory").Add<ShipFactoryProcess>();
    factory.UpdateShipyardId(YardSpace);
    factory.UpdateShipId(Frigate);
    factory.UpdateProduceAmount(3);
    const auto before = Owned();
    // The second press adds nothing, because the first uses up the amount and it is not set again:
    // the total grows by 3, not by 6. The first Settle lets the schedule come into being before it
    // is completed.
    for (int press = 0; press < 2; ++press) {
        factory.ProduceShip();
        Settle();
        factory.CompleteScheduleInstantly();
        Settle();
    }
    EXPECT_EQ(Owned(), before + 3);
    factory.UpdateDismissAmount(2);
    factory.DismissShip();
    Settle();
    EXPECT_EQ(Owned(), before + 1);
}

TEST_F(ShipWidgetsTest, AnUpgradeIsComparedAndFollowed) {
    auto& comparison = MakeWidget<ShipUpgradeCompare>();
    const auto* const carrier = TableManager::ShipSettings::Get(301);
    comparison.RefreshView(*carrier, *TableManager::ShipSettings::Get(302));
    EXPECT_EQ(TextOf(comparison, "_otherOrgin"), "600");
    EXPECT_EQ(TextOf(comparison, "_otherBonus"), "+ 210");
    EXPECT_EQ(TextOf(comparison, "_speedOrgin"), "2");

    Get<ShipSystem>().RequestProduceShip(YardSpace, Frigate, 4, false, 0);
    Settle();
    std::shared_ptr<ScheduleInfoBind> schedule;
    ShipSystem::Work work;
    Get<ShipSystem>().GetShipYardWorkQueue(YardSpace, schedule, work);
    ASSERT_TRUE(schedule);
    auto& tip = MakeWidget<ShipUpgradeTip>();
    tip.RefreshView(work, schedule);
    Pass(25);
    EXPECT_EQ(TextOf(tip, "_amount"), "x 4");
    // 25 of 100 seconds are over, which is 0.25; the tolerance of 0.05 leaves 5 seconds for the
    // time that settling takes.
    EXPECT_NEAR(Part<Engine::Slider>(tip, "_processBar").Value(), 0.25f, 0.05f);
    // Without a schedule there is no work to follow, and the tip switches itself off.
    tip.RefreshView(work, nullptr);
    Pass(1);
    EXPECT_FALSE(tip.IsEnabled());
}

}  // namespace
}  // namespace Standin
