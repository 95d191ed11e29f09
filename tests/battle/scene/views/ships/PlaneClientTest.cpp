/*
 * Checks the view of a carrier's plane against the battle that drives it: through a whole attack,
 * with battle time stopped, when the battle ends in mid-air, and over several loans from a pool.
 * Battle and engine are stepped separately, so a test can let one run while the other stands
 * still. A plane that is not flying is kept at a height of -1000, which is how the tests tell that
 * it is back.
 */
#include "battle/scene/views/ships/PlaneClient.h"

#include "battle/scene/views/ships/AirCraftClient.h"
#include "battle/scene/views/ships/ShipViews.h"
#include "core/config/ConstantDefine.h"
#include "engine/motion/Animator.h"
#include "services/time/TimeManager.h"

namespace {

using namespace GameLogic;

TEST_F(ShipViews, APlaneFliesFromTheDeckToTheTargetAndBack) {
    const auto carrier = Launch(Carrier, CampType::Attacker), enemy = Launch(Escort, CampType::Defender, {0, 0, 15});
    auto& plane = *As<Airplane>(carrier->Container()[0].AsAttacker());
    auto& view = ShowAs<PlaneClient>("Weapon/Bomber", plane);
    ShowAs<AirCraftClient>("Ship/ac_Battle", *carrier);
    StepEngine(10);
    EXPECT_FALSE(view.GetObject().GetAllInChildren<Engine::Renderer>().empty());
    EXPECT_EQ(view.GetTransform().Position().y, -1000);

    const auto group =
        Utility::Time::TimeManager::Instance()->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup);
    const auto apron = GetScenes().FindFirst<AirCraftClient>()->GetObject().GetTransform().Find("Avatar/Place");
    // The deck counts as open as soon as one animator below the apron has its flag set.
    const auto isDeckOpen = [&] {
        for (const auto* const animator : apron->GetObject().GetAllInChildren<Engine::Animator>())
            if (animator->Flag("apron_state")) return true;
        return false;
    };
    plane.SetStartAttack(*enemy->AsTarget(), 0);
    EXPECT_FALSE(isDeckOpen());
    // The start values lie on the wrong side of the limits checked later, so a plane that never
    // moves fails both.
    float highest = 0, nearest = 100;
    bool wasOpen = false;
    const auto fly = [&](float seconds) {
        for (float time = 0; time < seconds; time += 0.1f) {
            // The battle gets its step only while its time group runs, but the engine goes on in
            // any case. A stopped scale therefore looks to the view like a pause of the battle
            // alone.
            if (group->TimeScale() > 0) plane.OnUpdate(0.1f);
            Skip(0.1);
            const Engine::Vector3& place = view.GetTransform().Position();
            highest = std::max(highest, place.y);
            // The target point takes the height of the plane, so only the distance over ground
            // counts.
            nearest = std::min(nearest, Distance(place, Engine::Vector3{0, place.y, 15}));
            wasOpen |= isDeckOpen();
        }
    };
    fly(plane.initDuration);
    EXPECT_TRUE(wasOpen);
    group->SetTimeScale(0);
    const Engine::Vector3 before = view.GetTransform().Position();
    fly(1);
    // Compares exactly, as a stopped plane may not drift at all.
    EXPECT_EQ(view.GetTransform().Position(), before);
    group->SetTimeScale(1);
    Skip(20);  // as in a close-up: only the battle stands still
    // These 20 seconds of engine time pass without an update of the plane, so they must not bring
    // it home.
    EXPECT_GT(view.GetTransform().Position().y, 0);
    fly(plane.initDuration + 2);
    EXPECT_LT(nearest, 2);
    EXPECT_GT(highest, 1);
    EXPECT_EQ(view.GetTransform().Position().y, -1000);
    EXPECT_FALSE(isDeckOpen());

    plane.SetStartAttack(*enemy->AsTarget(), 0);
    fly(plane.initDuration);
    EXPECT_GT(view.GetTransform().Position().y, 0);
    // With no time left, the next frame ends the battle while the plane is out.
    module.TimeLimit = 0;
    module.UpdateOneFrame();
    ASSERT_TRUE(module.IsFinished());
    // The plane gets no more updates from here on, so the view has to find its way back by engine
    // time alone.
    Skip(2 * plane.initDuration + 2);
    EXPECT_EQ(view.GetTransform().Position().y, -1000) << "the battle ends while it is in the air";
}

// A model is made while its view is lent, and references to it end with that.
TEST_F(ShipViews, AViewFromThePoolShowsOneModel) {
    // Each loan adds its numbers to these sets, so a set with one entry means that all three loans
    // were alike.
    std::set<std::size_t> shipSizes, planeSizes;
    std::set<const IVisibleUnit*> ships;
    for (int loan = 0; loan < 3; ++loan) {
        const auto carrier = Launch(Carrier, CampType::Attacker);
        ShowFromPool<PlaneClient>("Weapon/Bomber", carrier->Container()[0]);
        shipSizes.insert(ShowFromPool<AirCraftClient>("Ship/ac_Battle", *carrier));
        const auto& plane = dynamic_cast<PlaneClient&>(*carrier->Container()[0].VisibleUnit()).GetObject();
        // Inactive renderers count too, so a model left over from an earlier loan shows up as a
        // higher number even if it is hidden.
        planeSizes.insert(plane.GetAllInChildren<Engine::Renderer>(Engine::Inactive::Include).size());
        ships.insert(carrier->VisibleUnit());
        carrier->OnLogicEvent(LogicEventType::IsDead);
        carrier->Destroy(false);
        // The view must be back in the pool before the next pass, or that pass would get another
        // one and `ships` would grow.
        Skip(6);  // until it has sunk
    }
    EXPECT_EQ(ships.size(), 1u);
    EXPECT_EQ(shipSizes.size(), 1u) << testing::PrintToString(shipSizes);
    EXPECT_EQ(planeSizes.size(), 1u) << testing::PrintToString(planeSizes);
    // Three loans without any model would also agree with each other, so zero is ruled out.
    EXPECT_FALSE(planeSizes.contains(0));
}

}  // namespace
