/*
 * Drives the client's building system through whole jobs, from construction to demolition, against
 * a server that the test holds. A test sets levels by command, sends a request through Port(),
 * settles so that the answer comes in, and jumps the server's clock to let a job fall due. It then
 * compares places that have to agree: the space itself, the announced changes, the food revenue,
 * the building power and the list of schedules. Some tests spoil the exchange or make up the
 * server's messages by hand, to show that a level is neither lost nor counted twice.
 */
#include "base/model/AreaEvents.h"
#include "base/model/PortClient.h"
#include "events/catalogue/BuildingEvents.h"
#include "tables/GameSources.h"
#include "tables/base/BuildingSettings.h"

namespace Standin {
namespace {

using State = Wire::PlayerCityWorkingType;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

// Revenue serves as an independent witness of levels: the space may show the right level while its
// effect was applied twice or not taken back, and FarmLevelsInEffect would tell.
class BuildingSystemTest : public PortClient {
protected:
    void SetUp() override {
        LogIn();
        // Read after the login and before a test touches a farm, since FarmLevelsInEffect measures
        // from here. With a base of 1,000, a revenue of 2,800 means (2,800 - 1,000) / 600 = 3
        // levels.
        baseRevenue = Me().FoodRevenueAdd().Value();
        Bus().RegisterListenerWithObject<OnSpaceInfoChanged>(
            [this](const OnSpaceInfoChanged& event) { changes.emplace_back(event.SpaceInfo->SpaceId, event.Action); },
            &Port());
    }

    // The system writes its verdict into the result by reference. Settle comes before the return,
    // so the caller may look at the space at once.
    BuildRequestResult Construct(int spaceId, int buildingId) {
        BuildRequestResult result{};
        Port().SendConstructBuilding(spaceId, buildingId, result);
        Settle();
        return result;
    }
    BuildRequestResult Upgrade(int spaceId) {
        BuildRequestResult result{};
        Port().SendUpgradeBuilding(spaceId, result);
        Settle();
        return result;
    }
    BuildRequestResult UpgradeAtOnce(int spaceId, bool isVipFree = false) {
        BuildRequestResult result{};
        Port().SendLevelUpBuildingFinishAtOnce(spaceId, isVipFree, result);
        Settle();
        return result;
    }
    /// Leaves a farm of level 3 where it may be torn down.
    void FarmOnRemovableSpace() {
        SetLevel(HeadquartersSpace, 4);
        Port().SendUnlockArea(4);
        // The farm is written straight into the server's record, so no construction has to run;
        // the level command after it works on that farm. The area has to be unlocked first.
        BuildingOn(OnServer(), Removable)->id = Farm;
        SetLevel(Removable, 3);
        // Forgets what the preparation announced, so that a test can compare the complete list of
        // changes that follow.
        changes.clear();
    }
    // Gives building id, level and state; an empty space reads as 0, 0 and NONE. The building is
    // dereferenced unchecked, so the space must be one that the client holds.
    static std::tuple<int, int, State> On(int spaceId) {
        const auto building = Port().GetBuildingInfo(spaceId);
        return {building->TableId, building->AdditionalInfo, building->State};
    }
    /// Each gives 600 food an hour.
    int FarmLevelsInEffect() const { return (Me().FoodRevenueAdd().Value() - baseRevenue) / 600; }
    // Hands the list over and empties it, so each call gives only what came since the one before.
    auto Changes() { return std::exchange(changes, {}); }

    static constexpr int Removable = 51;
    int baseRevenue = 0;
    std::vector<std::pair<int, BuildingAction>> changes;
};

TEST_F(BuildingSystemTest, AConstructionRunsItsTimeAndThenGivesItsFirstLevel) {
    const int power = Port().BuildingPower();
    ASSERT_EQ(Construct(FarmSpace, Farm), BuildRequestResult::Success);
    EXPECT_EQ(On(FarmSpace), std::tuple(Farm, 0, State::CONSTRUCT));
    EXPECT_EQ(Port().CurrentWorkingInfo().ScheduleInfo,
              Schedules().TryGetScheduleByType(EScheduleType::eCity_Building_Work));
    // A site under construction counts as level 0, whereas a kind that is not there at all gives
    // -1. It adds no power until it is finished.
    EXPECT_EQ(Port().GetMaxBuildingLevel(Farm), 0);
    EXPECT_EQ(Port().BuildingPower(), power);
    EXPECT_EQ(Construct(LaboratorySpace, 0), BuildRequestResult::QueueNotEmpty);

    // The unfinished job has to come back from the server after a new connection.
    Reconnect();
    EXPECT_EQ(On(FarmSpace), std::tuple(Farm, 0, State::CONSTRUCT));
    Jump(30);
    EXPECT_EQ(On(FarmSpace), std::tuple(Farm, 1, State::NONE));
    // Two changes for the whole run: the start is announced as None, the end as Constructed, and
    // the reconnection between them adds nothing.
    EXPECT_THAT(Changes(),
                ElementsAre(Pair(FarmSpace, BuildingAction::None), Pair(FarmSpace, BuildingAction::Constructed)));
    EXPECT_EQ(Port().CurrentWorkingInfo().SpaceId, -1);
    EXPECT_EQ(FarmLevelsInEffect(), 1);
    EXPECT_EQ(Port().BuildingPower(), power + 200);
}

TEST_F(BuildingSystemTest, RequestsAreCheckedBeforeTheyGoOut) {
    constexpr int StorageSpace = 37;
    EXPECT_EQ(Construct(FarmSpace, 99), BuildRequestResult::TableSettingError);
    EXPECT_EQ(Upgrade(41), BuildRequestResult::DataError) << "its area is locked";
    EXPECT_EQ(Upgrade(GateSpace), BuildRequestResult::ConditionCheckFailed);
    EXPECT_EQ(UpgradeAtOnce(GateSpace), BuildRequestResult::ConditionCheckFailed);
    EXPECT_FALSE(Port().SendDemolishBuilding(GateSpace));
    EXPECT_FALSE(Port().SendFreeFinish());

    // From here each step removes one obstacle so that the next check is the one that refuses:
    // first the missing level, then material, gold and at last the item.
    SetLevel(GateSpace, 5);
    EXPECT_EQ(Upgrade(GateSpace), BuildRequestResult::DataError) << "there is no higher level";
    SetLevel(HeadquartersSpace, 4);
    SetLevel(StorageSpace, 4);
    EXPECT_EQ(Upgrade(HeadquartersSpace), BuildRequestResult::MaterialNotEnough);
    // Buying at once is refused for gold while materials are still short as well, so it does not
    // stop at MaterialNotEnough as the plain upgrade does.
    Command("pm addattr gold -1000");
    EXPECT_EQ(UpgradeAtOnce(HeadquartersSpace), BuildRequestResult::GoldNotEnough);
    for (const std::string resource : {"food", "metal", "oil", "uranium"})
        Command("pm addattr " + resource + " 900000");
    EXPECT_EQ(Upgrade(HeadquartersSpace), BuildRequestResult::ItemNotEnough);
    // None of the refused requests may have started a job.
    EXPECT_TRUE(Schedules().GetAllSchedule().empty());
    // HandleResult throws for DataError, so a caller must deal with that result itself.
    EXPECT_THROW(HandleBuildRequestResult::HandleResult(BuildRequestResult::DataError), std::out_of_range);
}

TEST_F(BuildingSystemTest, AnEarlyFinishRaisesTheLevelOnceThoughTheJobIsAlsoReportedDue) {
    SetLevel(HeadquartersSpace, 3);
    SetLevel(FarmSpace, 1);
    Upgrade(FarmSpace);
    const auto job = Port().CurrentWorkingInfo().ScheduleInfo;
    // Leaves the client's copy of the job with one second more than the free time. With 300 free
    // and 500 remaining, the duration changes by 300 + 1 - 500 = -199, and 301 seconds are left.
    job->Duration += Me().FreeSpeedUpTime().Value() + 1 - job->RemainingTime();
    EXPECT_FALSE(Port().SendFreeFinish());
    // One second less makes the remaining time equal to the free time, which shows that the limit
    // is inclusive.
    job->Duration -= 1;
    EXPECT_TRUE(Port().SendFreeFinish()) << "exactly the free time is left";
    Settle();
    EXPECT_EQ(On(FarmSpace), std::tuple(Farm, 2, State::NONE));

    Upgrade(FarmSpace);
    const auto gold = Me().Gold().Value();
    // The finish is doubled on its way, yet the farm must go from level 2 to 3 and not to 4.
    Spoil<Wire::MSG_CL2GS_INSTANT_FINISH_BUILDING_REQUEST>(Fault::Twice);
    Port().SendFinishInstantly();
    Settle();
    EXPECT_EQ(On(FarmSpace), std::tuple(Farm, 3, State::NONE));
    EXPECT_EQ(FarmLevelsInEffect(), 3);
    EXPECT_LT(Me().Gold().Value(), gold);
    EXPECT_TRUE(Schedules().GetAllSchedule().empty());
}

TEST_F(BuildingSystemTest, OnlyItsOwnScheduleEndsTheJobButAnyAnswerToAFinishDoes) {
    Construct(FarmSpace, Farm);
    // A schedule that has nothing to do with the farm comes and goes; its removal must not be
    // taken for the end of the construction.
    const auto other = std::make_shared<Wire::ScheduleInfo>();
    other->uId = 999;
    Schedules().AddOrUpdateSchedule(other);
    Schedules().RemoveSchedule(999);
    Settle();
    EXPECT_EQ(On(FarmSpace), std::tuple(Farm, 0, State::CONSTRUCT));

    Wire::MSG_GS2CL_INSTANT_FINISH_BUILDING_RESPONSE answer;
    answer.nResult = EErrorCode::eEC_Success;
    // The id does not belong to the running job. The client logs the mismatch but still completes
    // the work, because the answer reports success.
    answer.scheduleId = 999;
    Hear(answer);
    EXPECT_EQ(On(FarmSpace), std::tuple(Farm, 1, State::NONE));
    EXPECT_THAT(Complaints(), Contains(HasSubstr("scheduleId not match")));
}

TEST_F(BuildingSystemTest, ACancelLeavesWhatWasThereBefore) {
    Construct(FarmSpace, Farm);
    Port().SendCancelWork();
    Settle();
    EXPECT_EQ(On(FarmSpace), std::tuple(0, 0, State::NONE));
    Upgrade(HeadquartersSpace);
    Port().SendCancelWork();
    Settle();
    // Goes beyond the time at which the upgrade would have been due, so a cancelled job that still
    // ran somewhere would show up as level 2.
    Jump(2000);
    EXPECT_EQ(On(HeadquartersSpace), std::tuple(Headquarters, 1, State::NONE));
    EXPECT_EQ(Changes().back(), std::pair(HeadquartersSpace, BuildingAction::Cancel));
    EXPECT_TRUE(Schedules().GetAllSchedule().empty());
}

TEST_F(BuildingSystemTest, ADemolitionTakesBackEveryLevel) {
    FarmOnRemovableSpace();
    ASSERT_EQ(FarmLevelsInEffect(), 3);
    ASSERT_TRUE(Port().SendDemolishBuilding(Removable));
    Settle();
    EXPECT_EQ(Port().CurrentWorkingInfo().ScheduleInfo->Type, EScheduleType::eCity_Building_Work_Remove);
    Jump(9000);
    EXPECT_EQ(On(Removable), std::tuple(0, 0, State::NONE));
    EXPECT_EQ(Changes().back(), std::pair(Removable, BuildingAction::Destroyed));
    // All three levels must be taken back, which is 1,800 food an hour, and not just the last one.
    EXPECT_EQ(FarmLevelsInEffect(), 0);

    FarmOnRemovableSpace();
    Port().SendRemoveBuildingFinishAtOnce(Removable, false);
    Settle();
    // Demolition at once announces only its end, as no job is started for it.
    EXPECT_THAT(Changes(), ElementsAre(Pair(Removable, BuildingAction::Destroyed)));
    EXPECT_EQ(FarmLevelsInEffect(), 0);
}

TEST_F(BuildingSystemTest, WorkBoughtAtOnceLeavesTheBuildersAlone) {
    SetLevel(HeadquartersSpace, 2);
    // Keeps the one work queue busy for the rest of the test; an ordinary construction would now
    // be refused with QueueNotEmpty.
    Construct(LaboratorySpace, Laboratory);
    BuildRequestResult result{};
    const auto gold = Me().Gold().Value();
    // With the VIP flag set the building costs no gold, so the balance must be untouched; the
    // upgrade after it goes without the flag and has to be paid.
    EXPECT_TRUE(Port().SendConstructBuildingFinishAtOnce(FarmSpace, Farm, true, result));
    Settle();
    EXPECT_EQ(Me().Gold().Value(), gold);
    EXPECT_EQ(UpgradeAtOnce(FarmSpace), BuildRequestResult::Success);
    EXPECT_LT(Me().Gold().Value(), gold);
    EXPECT_EQ(FarmLevelsInEffect(), 2);
    EXPECT_EQ(Changes().back(), std::pair(FarmSpace, BuildingAction::Upgraded));
    EXPECT_EQ(Port().CurrentWorkingInfo().SpaceId, LaboratorySpace);
}

TEST_F(BuildingSystemTest, AnAnswerThatComesTwiceCountsOnce) {
    FarmOnRemovableSpace();
    // The farm stands at level 3, so counting the doubled exchange twice would give 5 levels in
    // effect instead of 4.
    Spoil<Wire::MSG_CL2GS_LEVEL_UP_BUILDING_FINISH_AT_ONCE_REQUEST>(Fault::Twice);
    EXPECT_EQ(UpgradeAtOnce(Removable), BuildRequestResult::Success);
    EXPECT_EQ(FarmLevelsInEffect(), 4);
    Spoil<Wire::MSG_CL2GS_REMOVE_BUILDING_FINISH_AT_ONCE_REQUEST>(Fault::Twice);
    Port().SendRemoveBuildingFinishAtOnce(Removable, false);
    Settle();
    EXPECT_THAT(Changes(),
                ElementsAre(Pair(Removable, BuildingAction::Upgraded), Pair(Removable, BuildingAction::Destroyed)));
}

TEST_F(BuildingSystemTest, ABusyServerIsAskedAgainForANewShipyard) {
    Upgrade(HeadquartersSpace);
    // The finished headquarters makes the client query the space of the new shipyard, and that
    // query meets a busy server. The passes after the jump give the client time to ask again.
    Spoil<Wire::MSG_CL2GS_QUERY_SPACE_REQUEST>(Fault::Busy);
    Jump(1500);
    Pass(4);
    EXPECT_EQ(On(22), std::tuple(Shipyard, 1, State::NONE));
}

TEST_F(BuildingSystemTest, AHigherHeadquartersBringsAShipyardAndAnArea) {
    SetLevel(FarmSpace, 2);
    EXPECT_EQ(Port().GetSpaceInfo(22), nullptr);
    Upgrade(HeadquartersSpace);
    Jump(1500);
    EXPECT_EQ(On(22), std::tuple(Shipyard, 1, State::NONE));
    EXPECT_THAT(Port().UnlockableAreaIds(), ElementsAre(2));
    // Space 22 already counts as part of area 2 although the area is still locked; this matters
    // when the area is locked again below.
    EXPECT_TRUE(Port().HasAnyBuildingInArea(2));
    EXPECT_FALSE(Port().IsSpaceUnlocked(41));

    int unlocked = 0;
    Bus().RegisterListenerWithObject<UnlockAreaEvent>([&](const UnlockAreaEvent& event) { unlocked = event.AreaId; },
                                                      &Port());
    Port().SendUnlockArea(2);
    Settle();
    EXPECT_EQ(unlocked, 2);
    EXPECT_THAT(Port().UnlockedAreaIds(), ElementsAre(1, 2));
    EXPECT_NE(Port().GetSpaceInfo(41), nullptr);
    // Unlocking loads the port again. If the farm's two levels were added to those already in
    // effect, this would give 4.
    EXPECT_EQ(FarmLevelsInEffect(), 2) << "after a second load";
    Reconnect();
    EXPECT_EQ(FarmLevelsInEffect(), 2) << "after a new connection";

    Changes();
    Wire::MSG_GS2CL_CITY_LOCK_AREA_NOTIFY lock;
    lock.cityAreaId = 2;
    Hear(lock);
    Settle();
    // Locking the area clears seven spaces but spares 22, whose shipyard was there before the area
    // was unlocked.
    EXPECT_THAT(Changes(),
                testing::AllOf(testing::SizeIs(7), testing::Each(Pair(testing::Ne(22), BuildingAction::Clear))));
    EXPECT_EQ(Port().GetSpaceInfo(41), nullptr);
    EXPECT_NE(Port().GetSpaceInfo(22), nullptr);
}

TEST_F(BuildingSystemTest, AJobOnAQueriedSpaceThatWasNotHeldEndsWithItsLevel) {
    // The client does not hold this space yet, so building, level and running job all reach it
    // through this one answer.
    Wire::MSG_GS2CL_QUERY_SPACE_RESPONSE answer;
    answer.space = std::make_shared<Wire::PlayerCitySpace>();
    answer.space->spaceId = Removable;
    answer.space->building = std::make_shared<Wire::PlayerCityBuilding>();
    answer.space->building->id = Farm;
    answer.space->building->level = 1;
    answer.type = State::LEVEL_UP;
    answer.schedule = std::make_shared<Wire::PlayerCityWorkingSchedule>();
    answer.schedule->scheduleId = 999;
    Hear(answer);
    Schedules().RemoveSchedule(999);
    Settle();
    EXPECT_EQ(On(Removable), std::tuple(Farm, 2, State::NONE));
    // Both levels count: the one that the building arrived with and the one that its job added.
    EXPECT_EQ(FarmLevelsInEffect(), 2);
}

TEST_F(BuildingSystemTest, AQueryThatFindsTheSpaceIdleEndsItsJobWithoutCompletingIt) {
    SetLevel(HeadquartersSpace, 2);
    SetLevel(FarmSpace, 1);
    Upgrade(FarmSpace);
    // The command changes the farm in the middle of its upgrade, and the client learns that the
    // space is idle at level 4. Completing the old job on top of that would raise it to 5.
    SetLevel(FarmSpace, 4);
    EXPECT_EQ(On(FarmSpace), std::tuple(Farm, 4, State::NONE));
    EXPECT_EQ(FarmLevelsInEffect(), 4);
    EXPECT_EQ(Port().CurrentWorkingInfo().Type, State::NONE);
    EXPECT_TRUE(Schedules().GetAllSchedule().empty());
}

TEST_F(BuildingSystemTest, SettingTheLevelOfAHeadquartersAtWorkLeavesNoScheduleBehind) {
    ASSERT_EQ(Upgrade(HeadquartersSpace), BuildRequestResult::Success);
    SetLevel(HeadquartersSpace, 3);
    EXPECT_EQ(On(HeadquartersSpace), std::tuple(Headquarters, 3, State::NONE));
    EXPECT_TRUE(Schedules().GetAllSchedule().empty());
}

TEST_F(BuildingSystemTest, ASpaceWhoseConditionComesTrueIsAnnouncedOnce) {
    bool holds = false;
    // Replaces the check of conditions for the whole game by a switch that the test can turn.
    Engine::Service<TableManager::GameSources>().checkCondition = [&](auto&&...) { return holds; };
    // Lets the system see the condition fail first and drops what was announced so far, so the
    // list below holds only what the switch brings about.
    Pass(1);
    Changes();
    EXPECT_TRUE(Port().GetSpaceInfo(26)->IsLocked());
    holds = true;
    // Several passes with the condition true must still announce the space a single time.
    Pass(3);
    EXPECT_THAT(Changes(), ElementsAre(Pair(26, BuildingAction::None)));
}

TEST_F(BuildingSystemTest, QueriesChooseAmongSeveralBuildingsOfAKind) {
    EXPECT_EQ(Port().GetMaxBuildingLevel(Workshop), -1);
    EXPECT_EQ(Port().GetMainSpaceId(99), 0);
    // Spaces 24 and 22 tie at level 3, and 22 is chosen although 24 was raised before it.
    for (const auto& [spaceId, level] : {std::pair(24, 3), {22, 3}, {23, 2}}) SetLevel(spaceId, level);
    EXPECT_EQ(Port().GetMaxBuildingLevelSapce(Shipyard)->SpaceId, 22);
    EXPECT_EQ(Port().GetMainSpaceId(Shipyard), 22);
    std::vector<BuildingSystem::Space> spaces;
    Construct(FarmSpace, Farm);
    Port().GetSpaceInfoByBuildingId(Farm, spaces, true);
    // With the last argument true, a farm still under construction is left out.
    EXPECT_TRUE(spaces.empty());
    Port().GetSpaceInfoByBuildingId(Shipyard, spaces, true);
    EXPECT_EQ(spaces.size(), 4u);
    EXPECT_TRUE(Port().IsBuildingAllConditionPassed(Headquarters));
    EXPECT_FALSE(Port().IsBuildingConditionPassed(Gate));
}

TEST_F(BuildingSystemTest, APowerTowerIsNoBuilding) {
    const int power = Port().BuildingPower();
    Wire::PlayerCityBuilding tower;
    // The id is that of a farm on purpose: as a building, its first level would add 200 power. On
    // a tower's space it must get no building setting and add nothing.
    tower.id = Farm;
    tower.level = 1;
    Port().UpdateBuildingInfo(TowerSpace, tower);
    EXPECT_TRUE(Port().GetSpaceInfo(TowerSpace)->IsPowerTowerSpace());
    EXPECT_EQ(Port().GetBuildingInfo(TowerSpace)->BuildingSetting, nullptr);
    EXPECT_EQ(Port().BuildingPower(), power);
    Port().UpdateBuildingInfo(11, tower);
    EXPECT_THAT(Complaints(), Contains(HasSubstr("should not update unlock space !!! spaceId: 11")));
}

}  // namespace
}  // namespace Standin
