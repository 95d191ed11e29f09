/*
 * Follows one march time bar as its content changes: a march under way can be speeded up, one that
 * has arrived shows the arrival mark instead, and a gathering rally has no speed-up button. The
 * speed-up window must receive the march's owner, troop id and schedule.
 */
#include "world/screens/rallies/TroopCountdownSlider.h"

#include "items/SpeedUpItemUiInitData.h"
#include "world/screens/rallies/RallyScreen.h"

namespace Standin {
namespace {

using namespace BattleRecords;

class TroopCountdownSliderTest : public RallyScreen {};

TEST_F(TroopCountdownSliderTest, OnlyAnAllysMarchCanBeSpeededUp) {
    auto& bar = Make<TroopCountdownSlider>("MarchTime ally");
    const auto seen = [&](const char* name) { return Find<Engine::Transform>(bar, name).GetObject().IsActive(); };
    const auto state = [&] { return std::tuple(seen("RemainTimeText"), seen("ArrivalItem"), seen("SpeedUpButton")); };

    const auto troop = TroopOf(Bob().Id(), "Bob", 40, {}, 71);
    bar.SetData(troop);
    EXPECT_EQ(state(), std::tuple(true, false, true));
    Find<Engine::Button>(bar, "SpeedUpButton").Press();
    SettleBoth();
    ASSERT_TRUE(AllWindows().IsShow(UIName::SpeedUpItemUseUI));
    const auto& march =
        Engine::TakeData<SpeedUpItemUiInitData>(AllWindows().GetUI(UIName::SpeedUpItemUseUI)->InitData());
    EXPECT_EQ(std::tuple(march.playerID, march.troopID, march.storeNumber), std::tuple(Bob().Id(), 71, 8));
    // The troop carries its start as an offset, so WireTimeStart is added to get the date in the
    // schedule.
    EXPECT_EQ(march.schedule->StartDate, troop->start_time_offset + Utility::Time::WireTimeStart);
    EXPECT_EQ(march.schedule->Duration, 60);

    // One second more than the 40 the troop was made with, so the march is over and all three
    // parts flip.
    Pass(41);
    EXPECT_EQ(state(), std::tuple(false, true, false));
    const Battle battle = Between(PortOf(Bob().Id(), "Bob"), PortOf(Cid().Id(), "Cid"), EGuildBattleType::eRallyAttack,
                                  EGuildRallyStatus::eRALLY_PREPARE, 60);
    bar.SetData(*battle);
    EXPECT_FALSE(seen("SpeedUpButton")) << "a rally that gathers is no march";
}

}  // namespace
}  // namespace Standin
