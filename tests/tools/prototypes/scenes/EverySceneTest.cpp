// Opens each scene again and again, works its controls, and looks at what it leaves behind. With BOWSPRIT_TOUR it draws
// them too.

#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "events/bus/EventSystem.h"
#include "startup/TakePicture.h"
#include "tools/console/panel/DisplayPerformanceInfo.h"
#include "tools/workshop/DeveloperScene.h"

namespace {

constexpr const char* ShowScenes[]{"BattleSceneProcessor",
                                   "FloatingSimulator",
                                   "Weapon_Laser",
                                   "Weapon_Missile",
                                   "TestSetParentPerformance_Missile",
                                   "ShipsSpawner",
                                   "TestMain",
                                   "TestRotateShip",
                                   "BuildingTest",
                                   "OverDrawEffectTest",
                                   "NoneLoopPerformanceObserver"};
// Twenty visits give one to warm up, one to set the mark and eighteen to compare with it, so even
// a single object left per visit is noticed.
constexpr int Visits = 20;

class EveryShowScene : public testing::TestWithParam<const char*> {};

int CountObjects(DeveloperScene& world) {
    return int(world.GetScenes().FindAll<Engine::Transform>().size());
}

TEST_P(EveryShowScene, LeavesNothingBehind) {
    DeveloperScene world(GetParam());
    int left = 0;
    for (int visit = 0; visit < Visits; ++visit) {
        // The constructor has already opened the scene for visit 0, so only the later visits open
        // it here.
        if (visit > 0) world.Open(GetParam());
        // A fatal failure inside a helper only returns from that helper, so it has to be asked for
        // here before the scene is used.
        if (HasFatalFailure()) return;
        world.Pass(0.5);
        for (auto* const button : world.GetScenes().FindAll<Engine::Button>()) button->Press();
        if (visit == 0) {
            world.Pass(8.5);
            TakePicture(world, GetParam());
        }
        // Two rounds, so that a toggle that flips on each press is worked both ways.
        for (int press = 0; press < 2; ++press) {
            for (auto* const toggle : world.GetScenes().FindAll<Engine::Toggle>()) toggle->Press();
            world.Pass(0.5);
        }
        world.Leave();
        EXPECT_THAT(DisplayPerformanceInfo::_getOverDrawEffectDelegates(), testing::IsEmpty());
        const int count = CountObjects(world);
        // Counted after leaving. Visit 1 sets the mark, and visits 2 to 19 must match it exactly,
        // so fewer objects fail as well as more.
        if (visit == 1) left = count;  // the first visit makes what all scenes share
        if (visit > 1) {
            ASSERT_EQ(count, left) << "visit " << visit;
        }
    }
    std::vector<Utility::MemoryManagement::Counted<CommonUtility::EventSystem::EventListener>> forgotten;
    CommonUtility::EventSystem::EventSystem::Instance().DumpInvalidListener(forgotten);
    EXPECT_THAT(forgotten, testing::IsEmpty());
    std::erase_if(world.complaints, [](const std::string& text) { return std::isdigit(text.back()); });  // load times
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

// Each scene becomes a test of its own, named after it. GoogleTest takes only letters, digits and
// underscores there and no name twice, which binds the entries of ShowScenes.
INSTANTIATE_TEST_SUITE_P(Show, EveryShowScene, testing::ValuesIn(ShowScenes),
                         [](const auto& test) { return std::string(test.param); });

}  // namespace
