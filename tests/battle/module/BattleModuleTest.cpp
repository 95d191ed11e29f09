/*
 * Drives a battle module by hand and checks its clock, its endings, its obstacles, its lists of
 * units and its patrols. Units built from Info or FleetInfo enter the module through Add or
 * Create, while Make builds one that the module does not list. Step, OnUpdate and the UpdateTo
 * calls advance the frames, and lambdas hung on the units record when they are reached. Begin
 * starts a new battle in the same fixture, so units and patrol paths belong after it.
 */
#include "battle/TestBattle.h"
#include "battle/units/records/UnitEvents.h"

namespace GameLogic {
namespace {

using testing::HasSubstr;

class ModuleFrame : public testing::Test, public TestBattle {};

// At 4 frames a second a frame costs 0.25 s. The first call brings exactly that, which is not
// more, so nothing runs. Then 0.375 gives one frame and leaves 0.125, the next call fills that up
// to 0.25 again without a frame, and 2.25 gives eight more, nine in all.
TEST_F(ModuleFrame, RunsOnlyWhileMoreThanAFrameOfTimeIsInStore) {
    Begin(1000, 4);
    int before = 0;
    module.SetClientBeforeUpdate([&] { EXPECT_EQ(before++, module.ElapsedFrames()); });
    for (const auto& [seconds, frames] : {std::pair{0.25f, 0}, {0.125f, 1}, {0.125f, 1}, {2.0f, 9}}) {
        module.OnUpdate(seconds);
        EXPECT_EQ(module.ElapsedFrames(), frames);
    }
    EXPECT_EQ(before, 9);
    EXPECT_EQ(module.RemainingSeconds(), 997);
    EXPECT_THROW(module.Init(10, 0, 1, 30), std::invalid_argument);
}

TEST_F(ModuleFrame, StepsAllUnitsBeforeAnyLateUpdateAndNewOnesFromTheNextFrame) {
    std::string order;
    const auto add = [&](char name) {
        auto unit = Add(Info());
        unit->onUpdate = [&order, name] { order += name; };
        unit->onLateUpdate = [&order, name] { order += char(name - 'a' + 'A'); };
        return unit;
    };
    const auto maker = Add(Info()), a = add('a'), b = add('b');
    // The maker was added first and is stepped first. The unit c that it adds in frame 1 gets no
    // update and no late update before frame 2, whereas a, destroyed in frame 3 before its turn,
    // is missing from that same frame.
    maker->onUpdate = [&] {
        order += ' ';
        if (maker->updates == 1) add('c');
        if (maker->updates == 3) a->Destroy(false);
    };
    Step(3);
    EXPECT_EQ(order, " abAB abcABC bcBC");
}

TEST_F(ModuleFrame, TheGridIsRefreshedInTheFrameBeforeEachThinkFrame) {
    struct Case {
        int thinkFrames;
        bool usesAI;
        const char *thinks, *refreshes;
    };
    for (const Case& c : {Case{3, true, "1001001", "0010010"}, Case{1, true, "1111111", "1111111"},
                          Case{0, true, "1000000", "1111111"}, Case{1, false, "0000000", "0000000"}}) {
        Begin(1000, 10, c.thinkFrames);
        module.Configuration = {.useAI = c.usesAI};
        const auto unit = Add<TargetBuoy>(Info(), {-40, 0, 0});
        std::string thinks, refreshes;
        for (int frame = 0; frame < 7; ++frame) {
            // The unit jumps 12 units before each step and is then sought within 1 unit of its new
            // place, where an old grid cannot find it. A 1 in refreshes thus marks a frame in
            // which the grid was rebuilt: with 3 think frames these are 2 and 5, just ahead of the
            // thinking in 3 and 6.
            unit->Transform().SetPosition({frame * 12 - 28, 0, 0});
            Step();
            thinks += module.IsAIThinkFrame() ? '1' : '0';
            const auto asker = Make(Info(), unit->unitPosition());
            refreshes += module.GetTargetableUnitsByCampInRange(*asker, 1).empty() ? '0' : '1';
        }
        EXPECT_EQ(thinks, c.thinks);
        EXPECT_EQ(refreshes, c.refreshes);
        EXPECT_FLOAT_EQ(module.cooldownDelay(), 0.1f * float(c.thinkFrames + 1));
    }
}

TEST_F(ModuleFrame, ARoundEndsAfterItsFramesAndIsCountedInTheNext) {
    int before = 0;
    EXPECT_EQ(module.UpdateToNextRound([&] { ++before; }), BattleUpdateResult::NotFinish);
    EXPECT_EQ((std::array{module.ElapsedFrames(), before, module.NowRound()}), (std::array{300, 300, 0}));
    Step();
    EXPECT_EQ(module.NowRound(), 1);
}

// Two seconds at 4 frames a second end at frame 8. The later calls only repeat the result: the
// hook must not run, and the 5 s given to OnUpdate add no frame.
TEST_F(ModuleFrame, TimeRunsOutInADrawOfWhichEveryLaterUpdateTells) {
    Begin(2, 4);
    std::vector<BattleResult> told;
    module.OnFinish.emplace_back([&](BattleResult result) { told.push_back(result); });
    EXPECT_EQ(module.UpdateToFinish({}), BattleUpdateResult::TimeOut);
    EXPECT_EQ(module.UpdateToNextRound([] { FAIL(); }), BattleUpdateResult::TimeOut);
    EXPECT_EQ(module.OnUpdate(5), BattleUpdateResult::TimeOut);
    EXPECT_EQ(module.ElapsedFrames(), 8);
    EXPECT_EQ(told, std::vector(2, BattleResult::Draw));
}

TEST_F(ModuleFrame, OnlyAReplayOfPlayersIsExtendedOnce) {
    for (const bool isPVE : {false, true}) {
        Begin(6000, 1);
        module.SetIsPVE(isPVE);
        module.TimeLimit = 20;
        const std::string logged = LoggedBy([&] { module.UpdateToFinish({}); });
        // At one frame a second the battle against players goes on for 10 s beyond its limit of
        // 20, and then stops for good.
        EXPECT_EQ(module.ElapsedFrames(), isPVE ? 20 : 30);
        EXPECT_EQ(logged.find("ori Need Time : 20") == logged.npos, isPVE);
    }
}

TEST_F(ModuleFrame, TheDefenderWinsThirtySecondsAfterTheLastTargetButNotInAStage) {
    for (const bool isPVE : {false, true}) {
        Begin(100, 1);
        module.SetIsPVE(isPVE);
        const auto unit = Add(Info());
        // The flag is set anew in each update, so the unit holds a target in frame 20 alone.
        // Thirty seconds later is frame 50, and the battle is over once frame 51 has run.
        unit->onUpdate = [&unit] { unit->holdsTarget = unit->updates == 20; };
        EXPECT_EQ(module.UpdateToFinish({}), isPVE ? BattleUpdateResult::TimeOut : BattleUpdateResult::DefenderWin);
        EXPECT_EQ(module.ElapsedFrames(), isPVE ? 100 : 51);
    }
}

TEST_F(ModuleFrame, AnEventEndsTheBattleBeforeAnythingMoves) {
    const auto unit = Add(Info());
    // The first event, with the attacker as loser, decides the battle. The second arrives when the
    // result stands and is only logged.
    for (const CampType loser : {CampType::Attacker, CampType::Defender})
        module.EventSystem().SendEvent(BattleFinishEvent::Allocate(module.Context(), loser));
    EXPECT_THAT(LoggedBy([&] { Step(); }), HasSubstr("OnRecvBattleFinishEvent Already Finish!! Defender"));
    EXPECT_EQ(module.UpdateResult(), BattleUpdateResult::DefenderWin);
    EXPECT_EQ(module.ElapsedFrames() + unit->updates, 0);
}

TEST_F(ModuleFrame, InAStageObstaclesAreAskedAboutEveryShip) {
    struct Reef final : ObstacleChecker {
        // Ids count up from 1001, so only the second ship is near. The stage step therefore brings
        // a removal for the first ship and then an addition for the second, while the buoy, which
        // is no ship, brings nothing.
        bool DistanceCheck(const BaseShip& ship) const override { return ship.UnitInfo()->Id == 1002; }
        void AddCylinderObstacle() override { heard += '+'; }
        void RemoveObstacle() override { heard += '-'; }
        std::string heard;
    } reef;
    Create(FleetInfo(CampType::Attacker));
    Create(FleetInfo(CampType::Attacker));
    Add<TargetBuoy>(Info(CampType::Defender));
    module.AddObstacle(reef);
    Step();
    module.SetIsPVE(true);
    Step();
    module.RemoveObstacle(reef);
    Step();
    EXPECT_EQ(reef.heard, "-+");
}

class ModuleUnits : public ModuleFrame {};

TEST_F(ModuleUnits, AreFoundInEveryViewFromAddUntilRemove) {
    const auto wall = Add<TargetBuoy>(Info(CampType::Defender, UnitType::WallUnit));
    const auto isListed = [&] {
        return std::array{module.GetUnitByIndex(wall->Index()) != nullptr,
                          module.GetTargetableUnitById(1001) != nullptr,
                          !module.GetUnitsByType(UnitType::WallUnit).empty(), wall->Enabled(),
                          module.CurrentForce().DefenderBaseForce == 100};
    };
    EXPECT_THAT(isListed(), testing::Each(true));
    // Had this Add booked the unit a second time, 100 would be left after the single Remove and
    // the last view would still be true.
    EXPECT_THAT(LoggedBy([&] { module.Add(wall.Get()); }), HasSubstr("unit has been added !"));
    EXPECT_TRUE(module.Remove(wall.Get()));
    EXPECT_FALSE(module.Remove(wall.Get()));
    EXPECT_THAT(isListed(), testing::Each(false));
    Step();
    EXPECT_EQ(wall->updates, 0);
}

TEST_F(ModuleUnits, ThatAreRefusedLeaveNoTrace) {
    Add<TargetBuoy>(Info());
    const auto twin = Info();
    twin->Id = 1001;
    EXPECT_THROW(Add<TargetBuoy>(twin), std::invalid_argument);
    EXPECT_THROW(Add<TargetBuoy>(Info(CampType::Defender, UnitType::Worker)), std::out_of_range);
    EXPECT_EQ(module.Container().Count(), 1);
    EXPECT_EQ(module.CurrentForce().AttackerForce, 100);
}

TEST_F(ModuleUnits, ThatSankStayBookedButBuildingsDoNot) {
    for (const CampType camp : {CampType::Attacker, CampType::Defender}) {
        const auto fleet = FleetInfo(camp);
        const auto ship = Create(fleet);
        fleet->NowHp = 0;
        module.Remove(ship.Get());
    }
    const auto info = Info(CampType::Defender);
    const auto building = Add<TargetBuoy>(info);
    // A building is taken off the books with the hit points it has at its removal: 100 less -5
    // makes 105. The ships above keep their 10 although they were removed with none.
    info->NowHp = -5;
    module.Remove(building.Get());
    const auto& force = module.CurrentForce();
    EXPECT_EQ((std::array{force.AttackerForce, force.DefenderForce, force.DefenderBaseForce}),
              (std::array<std::int64_t, 3>{10, 10, 105}));
}

TEST_F(ModuleUnits, AChildThatTheModuleListsTooIsSteppedTwiceAndNeverTakenForANewUnit) {
    const auto addFollower = [this](IUnit& parent) {
        Buoy* const follower = Add(Info()).Get();
        follower->SetEnabled(false);
        parent.Add(follower);
        return follower;
    };
    const auto first = Add(Info()), second = Add(Info());
    addFollower(*first);
    Step();
    first->Destroy(false);
    Step(5);
    // One Step reaches the follower twice, from the module's own list and through its parent. The
    // count must be the same after an earlier parent with such a child has been destroyed.
    const Buoy* const follower = addFollower(*second);
    Step();
    EXPECT_EQ(follower->updates, 2);
}

TEST_F(ModuleUnits, DisposeDestroysThemFromTheLastAlsoThoseThatWereNeverAdded) {
    std::string order;
    // The handle ends with this statement, yet the x at Dispose shows that the battle itself keeps
    // the unit alive until then.
    Make(Info())->onDestroy = [&] { order += 'x'; };
    for (const char name : {'a', 'b', 'c'}) {
        const auto unit = Add<TargetBuoy>(Info());
        unit->onDestroy = [&order, name] { order += name; };
        unit->SetEnabled(name != 'b');
    }
    EXPECT_EQ(LoggedBy([&] { module.Dispose(); }), "");
    EXPECT_EQ(order, "cbax");
}

TEST_F(ModuleUnits, APatrolMovesOnWithItsLastMember) {
    const PatrolPaths paths{{1, {{0, 0, 1}, {0, 0, 2}}}, {2, {{0, 0, 9}}}, {3, {}}};
    module.SetPatrolPath(paths);
    const auto a = Info(), b = Info(), c = Info();
    for (const auto& info : {a, b, c}) module.AddPartolCheck(1, *info);
    const auto target = [this](int slot) {
        Vector3 point{0, 0, -1};
        const bool hasPath = module.TryGetPatrolGroupTarget(slot, point);
        EXPECT_EQ(hasPath, point.z() > 0);
        return point.z();
    };

    // The target moves on when the whole group has reported, and a second report of the same
    // member does not count. Only c completes the three; after b is removed, a and c suffice, and
    // the path of two points starts again at its first.
    for (const auto& info : {a, a, b}) EXPECT_FALSE(module.MoveNextPartolTarget(1, *info));
    EXPECT_TRUE(module.MoveNextPartolTarget(1, *c));
    EXPECT_EQ(target(1), 2);
    module.RemovePartolCheck(1, *b);
    EXPECT_FALSE(module.MoveNextPartolTarget(1, *a));
    EXPECT_TRUE(module.MoveNextPartolTarget(1, *c));
    for (const int slot : {2, 3, 4}) EXPECT_FALSE(module.MoveNextPartolTarget(slot, *a));
    EXPECT_EQ((std::array{target(1), target(2), target(3), target(4)}), (std::array<float, 4>{1, 9, -1, -1}));

    Begin();
    EXPECT_EQ(target(1), -1);
}

}  // namespace
}  // namespace GameLogic
