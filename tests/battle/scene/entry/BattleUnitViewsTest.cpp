/*
 * Lets one BattleUnitViews listen to three battle drivers in turn and counts the views made, so a
 * listener left over from an earlier battle would show up as an extra view.
 */
#include "battle/scene/entry/BattleUnitViews.h"

#include "battle/scene/views/ViewedSkirmish.h"
#include "battle/units/factories/ClientUnitCreateEvent.h"
#include "events/bus/EventSystemEntry.h"

namespace {

using GameLogic::ClientUnitCreateEvent;

TEST_F(ViewedSkirmish, AUnitGetsOneViewHoweverManyBattlesThereWereBefore) {
    EventSystemEntry::Instance()->Initialize();
    BattleUnitViews views;
    int made = 0;
    for (int battle = 1; battle <= 3; ++battle) {
        const auto driver = GameLogic::BattleModuleClientDriver::AllocateSelf();
        driver->InitBattleModule(30, 600, 30, 10);
        views.Listen(*driver);
        const auto unit = Make(Fleet(Sub, GameLogic::CampType::Attacker));
        auto& target = dynamic_cast<GameLogic::BaseUnit&>(*unit);
        driver->ModuleUsedEventSystem().SendEvent(
            ClientUnitCreateEvent::Allocate(driver->Module().Context(), &target, [&](GameLogic::BaseUnit&) { ++made; }),
            true);
        // The count still stands at the number of earlier battles: in the second battle it is 1
        // here and becomes 2 during the engine steps below.
        EXPECT_EQ(made, battle - 1) << "not inside the battle's own step";
        StepEngine(3);
        EXPECT_EQ(made, battle);
    }
}

}  // namespace
