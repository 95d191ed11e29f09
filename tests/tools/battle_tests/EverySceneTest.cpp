/*
 * Runs each listed scene through a rough life in one process and checks that nothing survives it.
 * TryScene opens the scene, waits for its battle, flips its boolean fields, restarts it up to
 * twenty times and leaves; then it looks for remaining unit views, dead event listeners, extra
 * threads and complaints. The test around it fights the same seeded stage before the first scene
 * and after the last, so shared state that a scene has changed shows up as a different outcome.
 */
#include <filesystem>
#include <thread>

#include "battle/samples/SampleBattle.h"
#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "events/bus/EventSystem.h"
#include "ships/scene/models/ShipView.h"
#include "startup/TakePicture.h"
#include "tools/battle_tests/display/BattleTester.h"
#include "tools/workshop/DeveloperScene.h"
#include "tools/workshop/FieldPanel.h"

namespace {

using Engine::Value;

/// All scenes of the battle tests, by their names in content/Scenes.
constexpr std::array Scenes{"FullBattleTester",          "PVPEnvironmentView",   "PVEBattleTester",
                            "BattleSimpleDisplay",       "WeaponDisplayTester",  "WeaponSimpleTester",
                            "BattlePositionOrderTester", "MonsterAnimatorTester"};

/// As in the panel. A component without this field is left alone.
void Set(Engine::Component& component, std::string_view field, const Value& value) {
    if (component.FindField(field)) Engine::SetField(component, field, value);
}

void AwaitBattle(DeveloperScene& world, const BattleTester* tester) {
    // A scene whose target is no BattleTester has no state to wait for, so it just gets some time.
    if (!tester) return world.Pass(2);
    EXPECT_TRUE(world.Until([&] { return tester->State() == Tool_BattleState::update; }))
        << testing::PrintToString(world.complaints);
}

void WorkSwitches(DeveloperScene& world, Engine::Component& tester) {
    for (Engine::FieldBase* field = tester.FirstField(); field; field = field->Next()) {
        const Value before = field->Read();
        // As gives null for a field that holds no bool, and such fields are skipped.
        if (!before.As<bool>()) continue;
        for (const bool isOn : {true, false}) {
            Engine::SetField(tester, field->Name(), Value(isOn));
            world.Pass(1);
        }
        // The old value goes back before the next field's turn, so the switches are tried one at a
        // time and do not add up.
        Engine::SetField(tester, field->Name(), before);
    }
}

std::ptrdiff_t CountThreads() {
    // Linux keeps one entry in this folder for each thread of the process.
    const std::filesystem::directory_iterator tasks("/proc/self/task");
    return std::distance(begin(tasks), end(tasks));
}

/// Opens it, works its switches, restarts it again and again, and leaves.
void TryScene(const std::string& scene) {
    DeveloperScene world(scene);
    // Counted with the world already open, so the threads it has by then belong to the number
    // expected at the end.
    const std::ptrdiff_t threads = CountThreads();
    Engine::Component& subject = *world.The<FieldPanel>().target;
    // Null for scenes with another kind of target; AwaitBattle copes with that.
    auto* const tester = dynamic_cast<BattleTester*>(&subject);
    for (const char* const side : {"attackerCount", "defenderCount"}) Set(subject, side, Value(8));
    AwaitBattle(world, tester);
    world.Pass(10);
    TakePicture(world, scene);
    WorkSwitches(world, subject);
    // The switches may have included resetBattle, so a battle has to be running again before the
    // restarts begin.
    AwaitBattle(world, tester);
    for (int restart = 0; subject.FindField("resetBattle") && restart < 20; ++restart) {
        Set(subject, "resetBattle", Value(true));
        // Without this pause the old battle would still report update, and AwaitBattle would
        // return before the restart had begun.
        world.Pass(0.1);
        AwaitBattle(world, tester);
    }
    world.Leave();
    EXPECT_THAT(world.GetScenes().FindAll<BaseVisibleUnit>(), testing::IsEmpty());
    std::vector<Utility::MemoryManagement::Counted<CommonUtility::EventSystem::EventListener>> forgotten;
    CommonUtility::EventSystem::EventSystem::Instance().DumpInvalidListener(forgotten);
    EXPECT_THAT(forgotten, testing::IsEmpty());
    const bool hasDrawn = std::getenv("BOWSPRIT_TOUR");  // which brings threads of its own
    // The system lists a thread for a moment after its end.
    const auto hang = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    // Polls until the count is back where it began, for at most a minute, and not at all when
    // pictures are drawn.
    while (!hasDrawn && CountThreads() != threads && std::chrono::steady_clock::now() < hang)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_TRUE(hasDrawn || CountThreads() == threads) << threads << " before, now " << CountThreads();
    // The times of the start are no complaints, but developers look for them among the errors.
    std::erase_if(world.complaints, [](const std::string& text) { return std::isdigit(text.back()); });
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST(EveryScene, LeavesNothingBehind) {
    const auto fightStage = [] {
        GameLogic::LoadBattleData(GameLogic::ContentBattleData());
        // Seed and stage are fixed, so two fights can differ only through state left in the
        // process.
        return GameLogic::SampleBattle{.seed = 1, .stageID = 1}.Fight().output;
    };
    const auto before = fightStage();
    for (const std::string scene : Scenes) {
        SCOPED_TRACE(scene);
        TryScene(scene);
    }
    EXPECT_TRUE(ShipView::NEED_CLONE);
    EXPECT_EQ(fightStage(), before) << "a stage takes its usual course";
}

}  // namespace
