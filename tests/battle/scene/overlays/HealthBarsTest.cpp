/*
 * A real stage is fought for a while, and then bars and units are matched by position. A unit that
 * should have a bar must have one above it, filled to its share of hit points, and equal totals
 * rule out stray bars. A picture is taken at the end.
 */
#include "battle/scene/BattleClient.h"
#include "battle/scene/BattleMapOffsets.h"
#include "battle/scene/overlays/HPValueContent.h"
#include "engine/ui/Image.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "startup/TakePicture.h"

namespace {

using HealthBarsTest = BattleClient;

TEST_F(HealthBarsTest, StandOverEveryUnitThatFights) {
    EnterStage(1);
    PrepareStage();
    PlaceFleets(3);
    FightFor(13);
    const auto bars = world.GetScenes().FindAll<HPValueContent>();
    const auto barOver = [&bars](const Engine::Vector3& place) {
        const auto found = std::ranges::find_if(bars, [&place](const HPValueContent* bar) {
            const Engine::Vector3 way = bar->GetTransform().Position() - place;
            // Near means less than 0.3 away on the ground, with the bar higher than the unit.
            // Height is left out of the distance because the bar floats.
            return std::hypot(way.x, way.z) < 0.3f && way.y > 0;
        });
        return found == bars.end() ? nullptr : *found;
    };
    BattleSceneEntry::Units units;
    Battle().GetAllUnits(units);
    int fighting = 0;
    Engine::Vector3 middle;
    for (const auto& unit : units) {
        // The visible unit is cast to a component to reach its transform. The cast gives null for
        // a unit without a view, and such units are skipped.
        const auto* const view = dynamic_cast<const Engine::Component*>(unit->VisibleUnit());
        const auto* const health = unit->UnitInfo()->HpInfo();
        if (!view || !health || unit->IsDead()) continue;
        // A battle building at full health is not expected to have a bar. If it had one, the count
        // of bars below would be too high.
        if (unit->UnitInfo()->UnitType == GameLogic::UnitType::BattleBuilding && health->NowHp == health->MaxHp)
            continue;
        ++fighting;
        const Engine::Vector3& place = view->GetTransform().Position();
        const HPValueContent* const bar = barOver(place);
        ASSERT_TRUE(bar) << view->GetObject().Name();
        EXPECT_FLOAT_EQ(bar->hpColor->FillAmount(), float(health->NowHp / health->MaxHp));
        // The camera later goes to the last living ship found here.
        if (unit->AsShip()) middle = place;
    }
    EXPECT_GT(fighting, 3) << "fleets on both sides, and the enemy's command";
    EXPECT_EQ(std::ssize(bars), fighting);

    Send(SetCameraPositionEvent::Allocate(middle + BattleMapOffsets::SStageCameraOffset));
    FightFor(0.5);
    TakePicture(world, "health-bars");
}

}  // namespace
