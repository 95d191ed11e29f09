/*
 * Checks how a driven battle takes the player's input: spawning fleets, casting skills, replaying
 * a record, and playing a recorded stage again for the server's check. A test loads a stage
 * through DrivenBattle, which also provides fleets and tactics points, then sends input and steps
 * the battle by frames. Cast takes the whole way of an input, while Use hands a skill straight to
 * the driver. The outcome is read from the module's units, the input record or the captured log.
 */
#include "battle/driver/DrivenBattle.h"
#include "battle/driver/hosting/BattleModuleInterface.h"
#include "battle/units/records/UnitEvents.h"
#include "battle/units/settings/EventInfo.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/SkillSettings.h"

namespace GameLogic {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class DriverInputTest : public DrivenBattle {
protected:
    static constexpr int Barrage = 201, Repair = 203, Smoke = 204, FullAhead = 205, Storm = 206, Flare = 207,
                         Reserves = 402;

    // The step comes even after a refusal, so each cast uses up a frame and two casts in a row
    // cannot meet in one, where the second would be refused.
    bool Cast(int skillId, const Vector3& point = {}, IUnit* target = nullptr) {
        const bool isAccepted = driver->UserInput({UserInputType::UseSkill, skillId, point, target});
        Step();
        return isAccepted;
    }
    // Takes no step, so the effects are looked at in the same frame. The id must be in the skill
    // table.
    void Use(int skillId, const Vector3& point, IUnit* target = nullptr) {
        driver->UseSkill(*TableManager::SkillSettings::Get(skillId), point, target);
    }
    static bool HasEffect(const IUnit& unit, int effectId) {
        return std::ranges::any_of(unit.Effects(),
                                   [&](const auto& effect) { return effect->data->BattleEffectID == effectId; });
    }
    IUnit& UnitWithId(int id) { return *driver->Module().GetTargetableUnitById(id); }
    const EventInfo& LastCast() { return *driver->Module().GetAllEventUnit().back()->GetUnitInfo<EventInfo>(); }
    std::vector<int> RecordedFrames() {
        std::vector<int> frames;
        for (const auto& entry : driver->InputRecord()) frames.push_back(entry->frame);
        return frames;
    }
};

// onLand fails for its place. onWater is a good place and fails only because it comes in the same
// frame; one step later it is accepted and is the only entry recorded, with frame 1. Its height of
// 5 is dropped, so the unit stands at y = 0.
TEST_F(DriverInputTest, AFrameTakesOneInputEvenIfThatIsRefused) {
    LoadStage(1, 1, 2);
    const UserInputData onLand{UserInputType::CreateUnit, 0, {0, 0, 0}},
        onWater{UserInputType::CreateUnit, 0, {12, 5, -28}};
    const std::string log = LoggedBy([&] {
        EXPECT_FALSE(driver->UserInput(onLand));
        EXPECT_FALSE(driver->UserInput(onWater));
    });
    EXPECT_THAT(log, testing::ContainsRegex("Invaild Spawn point .*Same Frame Input Reject"));
    Step();
    EXPECT_TRUE(driver->UserInput(onWater));
    EXPECT_THAT(RecordedFrames(), ElementsAre(1));
    EXPECT_EQ(Ships().back()->PlacementPosition, Vector3(12, 0, -28));
}

TEST_F(DriverInputTest, ThePlayerCanLoseOnlyAfterTheLastSpawn) {
    LoadStage(1, 1, 2);
    const auto sink = [&](IUnit* unit) {
        driver->ModuleUsedEventSystem().SendEvent(IssueKillUnit::Allocate(driver->Module().Context(), unit));
        Step(2);
    };
    EXPECT_FALSE(Spawn(3));
    EXPECT_FALSE(Spawn(-1));
    IUnit* const first = Spawn(0);
    // The three fleets that may come have used up an id each.
    EXPECT_EQ(std::pair(Ships().back()->Id, Ships().back()->SerialIdx), std::pair(1004, 100001));
    EXPECT_EQ(driver->GetPlayerRemainingUnitCount(), 2);
    sink(first);
    // With one of the two spawns left, having no ship afloat is not yet a defeat. Once the second
    // is sunk it is, although the third fleet never came.
    EXPECT_FALSE(driver->Module().IsFinished());

    IUnit* const second = Spawn(1);
    EXPECT_FALSE(Spawn(1));
    sink(second);
    EXPECT_EQ(driver->Module().UpdateResult(), BattleUpdateResult::DefenderWin);
}

TEST_F(DriverInputTest, ASkillCostsMoreEachTime) {
    LoadStage(1, 1, 1);
    driver->SetTacticsPoint(9);
    // The price rises by one with each cast: 9 - 2 = 7, 7 - 3 = 4, 4 - 4 = 0. The next would cost
    // 5, so the 4 points set below are not enough.
    for (const int left : {7, 4, 0}) {
        EXPECT_TRUE(Cast(Repair));
        EXPECT_EQ(driver->TacticsPoint(), left);
    }
    driver->SetTacticsPoint(4);
    EXPECT_FALSE(Cast(Repair));
    // An id outside the table is accepted and recorded but costs nothing. The refused cast took
    // frame 3, so the record jumps from 2 to 4.
    EXPECT_THAT(LoggedBy([&] { EXPECT_TRUE(Cast(12345)); }), HasSubstr("NULL 12345"));
    EXPECT_EQ(driver->TacticsPoint(), 4);
    EXPECT_THAT(RecordedFrames(), ElementsAre(0, 1, 2, 4));
}

// The first 5 is played and the second dropped, since that frame has had its entry. 9 is played
// although its target 555 does not exist, which is only logged. 8 then lies behind the entry
// before it and ends the replay, so 12 is not played either.
TEST_F(DriverInputTest, AReplayTakesOneEntryAFrameAndStopsAtOneThatIsLate) {
    LoadStage(1, 1, 1);
    Wire::AllUserInputData record;
    record.battleTime = 2;
    for (const int frame : {5, 5, 9, 8, 12}) {
        Wire::UserInputData& entry = *record.userInputData.emplace_back(std::make_shared<Wire::UserInputData>());
        entry.frame = frame;
        entry.type = Wire::UserInputData::UserInputType::UseSkill;
        entry.index = FullAhead;
    }
    record.userInputData[2]->targetUnitId = 555;
    driver->InitUserInput(Protocol::Encode(record));
    EXPECT_THAT(LoggedBy([&] { EXPECT_EQ(driver->UpdateToFinish(), BattleUpdateResult::TimeOut); }),
                HasSubstr("Unit Index not Fount 555"));
    EXPECT_THAT(RecordedFrames(), ElementsAre(5, 9));
}

TEST_F(DriverInputTest, TheServersCheckOfAPlayedStageGivesTheSameBytes) {
    const Wire::AllArmy armies = LoadStage(1, 5, 3);
    int frame = 0;
    driver->SetClientBeforeUpdate([&] {
        const std::lock_guard guard(driver->InputLock());
        const Vector3 harbour(0.1234f * float(frame), 0, -28);
        // The frame doubles as the fleet's index, so frames 0, 1 and 2 spawn the three fleets.
        // With the four skills below that makes seven recorded entries.
        if (frame < 3) driver->UserInput({UserInputType::CreateUnit, frame, harbour});
        if (frame == 60) driver->UserInput({UserInputType::UseSkill, Flare, {}, &UnitWithId(1)});
        if (frame == 90) driver->UserInput({UserInputType::UseSkill, Storm, {0.0f, 0.0f, 10.5f}});
        if (frame == 120) driver->UserInput({UserInputType::UseSkill, Barrage, {0, 0, 14}});
        if (frame == 200) driver->UserInput({UserInputType::UseSkill, Repair});
        ++frame;
    });
    BattleUpdateResult end{};
    while ((end = driver->OnBattleUpdate(0.37f)) == BattleUpdateResult::NotFinish) continue;
    ASSERT_EQ(driver->InputRecord().size(), 7u);

    using Server = BattleModuleWrap::BattleModuleInterface;
    Server::SCreateInterface(1);
    int state = 0;
    // Plays the battle again from the encoded armies and input. The 3, 1 and 5 repeat the spawns
    // and the stage given to LoadStage, which armies does not hold.
    const auto checked = Server::SDoCheck(
        1, Protocol::Encode(armies), Protocol::Encode(*driver->CacheBattleUserInput()), std::array{3}, 1, 5, 10, state);
    Server::SReleaseInterface(1);
    EXPECT_EQ(end, BattleUpdateResult::AttackerWin);
    EXPECT_EQ(state, int(end));
    EXPECT_EQ(checked, Result());
}

TEST_F(DriverInputTest, AnArmyWithoutFleetsIsRefused) {
    LoadStage(1, 1, 1);
    Wire::AllArmy armies;
    EXPECT_THROW(driver->SetSpawnUnits(armies), std::invalid_argument);
    armies.army = ArmyOf(CampType::Attacker, 0);
    EXPECT_THAT(LoggedBy([&] { driver->SetSpawnUnits(Protocol::Encode(armies)); }), HasSubstr("Fleets數量 = 0"));
    AddFleet(*armies.army, 10);
    // An army of player 0 throws nothing, but index 0 then spawns nothing, although LoadStage had
    // put a battleship there.
    armies.army->u64PlayerId = 0;
    driver->SetSpawnUnits(armies);
    EXPECT_FALSE(Spawn(0));
}

TEST_F(DriverInputTest, SummonedShipsStandOnARing) {
    for (int battle = 0; battle < 2; ++battle) {
        LoadStage(1, 1, 1);
        Use(Reserves, {10, 3, 20});
        const std::vector<ShipInfo*> ships = Ships();
        ASSERT_EQ(ships.size(), 5u);
        // Both ships lie 1.2 from the cast point: this one at z = 20 + 1.2, the next at an offset
        // of (1.03289, 0.61085), whose squares add up to 1.44. The point's height of 3 is not
        // used.
        EXPECT_EQ(ships[3]->PlacementPosition, Vector3(10.0, 0, 21.2));
        EXPECT_EQ(ships[4]->PlacementPosition, Vector3(11.03289, 0, 20.61085));
        EXPECT_EQ(ships[4]->CampType, CampType::Defender);
    }
}

TEST_F(DriverInputTest, AnAreaIsMeasuredFromTheTouchedPointWithItsEdge) {
    LoadStage(2, 1, 1);
    IUnit &west = UnitWithId(1), &east = UnitWithId(2);
    const auto isHurt = [](IUnit& unit) { return unit.UnitInfo()->HpInfo()->NowHp < unit.UnitInfo()->HpInfo()->MaxHp; };
    // The point is 12 from west, right on the edge, which counts as inside; the height of 50 plays
    // no part. The cast remembers east as its target, but east lies outside the area and is not
    // hurt.
    Use(Barrage, west.unitPosition() + Vector3(-12, 50, 0), &east);
    EXPECT_TRUE(isHurt(west));
    EXPECT_FALSE(isHurt(east));
    EXPECT_EQ(LastCast().FollowTarget.Get(), &east);
}

TEST_F(DriverInputTest, SkillsReachTheirOwnSideWholeOrItsFirstUnit) {
    LoadStage(1, 1, 3);
    // The destroyer is spawned first, yet Smoke reaches the battleship, so the first unit is not
    // the one that came first.
    IUnit *const destroyer = Spawn(1, -8), *const battleship = Spawn(0), *const submarine = Spawn(2, 8);
    Use(Smoke, {});
    Use(FullAhead, {1, 0, 2}, submarine);
    EXPECT_EQ(std::pair(HasEffect(*battleship, 20401), HasEffect(*destroyer, 20401)), std::pair(true, false));
    EXPECT_EQ(std::pair(HasEffect(*destroyer, 20501), HasEffect(UnitWithId(1), 20501)), std::pair(true, false));
    EXPECT_FALSE(LastCast().FollowParent) << "nothing follows a submarine that is not seen";
    EXPECT_EQ(LastCast().PlacementPosition, Vector3(1, 0, 2));

    TableManager::SkillSetting broken;
    broken.SkillID = broken.BattleEffectID = Smoke;
    broken.Target = 9;
    EXPECT_THROW(driver->UseSkill(broken, {}, nullptr), std::invalid_argument);
}

TEST_F(DriverInputTest, AnAuraWorksForAsLongAsItsCastLasts) {
    LoadStage(1, 1, 1);
    Cast(Storm, {-12, 0, 10});
    Step(100);
    EXPECT_EQ(std::pair(HasEffect(UnitWithId(1), 90101), HasEffect(UnitWithId(2), 90101)), std::pair(true, false));
    Step(40);
    EXPECT_FALSE(HasEffect(UnitWithId(1), 90101));
}

TEST_F(DriverInputTest, OnlyTheNewestLureDrawsTheShips) {
    LoadStage(1, 1, 1);
    IUnit* const ship = Spawn(0);
    Step(10);  // until it is under way
    Cast(Flare, {-30, 0, -28});
    Cast(FullAhead);
    Cast(Flare, {30, 0, -28});
    // Three casts leave two event units: the second Flare ends the first, while the FullAhead
    // between them stays.
    EXPECT_EQ(driver->Module().GetAllEventUnit().size(), 2u);
    Step(80);
    EXPECT_GT(ship->unitPosition().x(), 8);
}

TEST_F(DriverInputTest, AUnitAimsASkillByItsKind) {
    LoadStage(2, 1, 1);
    IUnit& caster = UnitWithId(1);
    // The event is handled within SendEvent, so no step is needed before counting. The count
    // covers all event units so far, and a refused skill shows as no increase.
    const auto issue = [&](auto&&... values) {
        driver->ModuleUsedEventSystem().SendEvent(IssueUseSkill::Allocate(driver->Module().Context(), values...), true);
        return driver->Module().GetAllEventUnit().size();
    };
    constexpr int onlyAtATarget = 301;
    EXPECT_EQ(issue(&caster, 12345), 0u);
    EXPECT_EQ(issue(&caster, onlyAtATarget), 0u);
    EXPECT_EQ(issue(Vector3(), onlyAtATarget), 0u);
    EXPECT_EQ(issue(&caster, Smoke), 1u);
    EXPECT_EQ(LastCast().FollowTarget.Get(), &caster);
    EXPECT_EQ(issue(&caster, Flare), 2u);
    EXPECT_FALSE(LastCast().FollowTarget);
}

}  // namespace
}  // namespace GameLogic
