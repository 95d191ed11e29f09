/*
 * Checks how the client's works bureau turns a policy and a number of workers into attribute
 * bonuses, and when it loads that state anew. The tests log in, change something through the
 * bureau, a message, an event or the server's records, let the exchange settle, and read the
 * bureau's data and the player's attributes. Where the server works out the same attribute, the
 * two figures must agree. Records and faults meant for the login have to be set before LogIn.
 */
#include "defences/works/WorksBureauSystem.h"

#include "base/model/BuildingSpaceInfo.h"
#include "defences/works/WorksBureauEvents.h"
#include "events/catalogue/BuildingEvents.h"
#include "jobs/lines/BaseScheduleInfo.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/WorldMap.h"
#include "tools/standin/HomeClient.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/jobs/Jobs.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::FloatNear;

// Each level of the headquarters brings 5 workers, and each worker 0.5 %.
class WorksBureauSystemTest : public HomeClient {
protected:
    static constexpr int LoadRequest = 13301;

    static WorksBureauSystem& Bureau() { return Get<WorksBureauSystem>(); }
    // The pointer is null until the server's answer has come, so call this only after LogIn or
    // HearBureau has delivered one.
    static const WorksBureauData& Data() { return *Bureau().CurrentWorksBureauData(); }
    static float Attribute(int id) { return Get<PlayerSystem>().GetAttributeValue(id); }
    void Choose(WorkingPolicy policy) {
        Bureau().ChangeWorkingPolicy(int(policy));
        Settle();
    }
    void HearBureau(int policy, int workers) {
        Wire::MSG_GS2CL_LOAD_WORKS_BUREAU_RESPONSE answer;
        answer.worksPolicy = policy;
        answer.workerCount = workers;
        Hear(answer);
    }
};

TEST_F(WorksBureauSystemTest, WorkersFormTensOnceThereAreMoreThanTen) {
    struct Case {
        int workers, large, small;
    };
    // More than ten workers are split into tens and ones, so 25 gives two entries of 10 and five
    // of 1, while exactly 10 stays ten single ones. INT_MAX expects 1000 tens and no ones, so the
    // list is cut off there and does not grow with the number.
    for (const Case& c : {Case{-3, 0, 0}, {10, 0, 10}, {11, 1, 1}, {25, 2, 5}, {20, 2, 0}, {INT_MAX, 1000, 0}}) {
        const auto data = WorksBureauData::Alloc(WorkingPolicy::Repair, c.workers);
        EXPECT_EQ(std::ranges::count(data->workers, 10, &WorkerData::WorkerCount), c.large) << c.workers;
        EXPECT_EQ(std::ranges::count(data->workers, 1, &WorkerData::WorkerCount), c.small) << c.workers;
    }
}

TEST_F(WorksBureauSystemTest, TheBonusMovesWithThePolicy) {
    using namespace AttributeType;
    // Level 3 makes 3 * 5 = 15 workers, and 15 * 0.005 = 0.075 is the bonus expected below.
    BuildingOn(OnServer(), 1)->level = 3;
    LogIn();
    EXPECT_EQ(Bureau().CalcuteMaxWorkers(), 15);
    const auto& policies = Record<EventWorkingPolicyChange>([](auto& event) { return int(event.policy); });
    const std::map<WorkingPolicy, std::vector<int>> fields{{WorkingPolicy::CityBuilding, {109236, 109239}},
                                                           {WorkingPolicy::Research, {109237}},
                                                           {WorkingPolicy::Millitary, {109231, 109232}},
                                                           {WorkingPolicy::Repair, {109235}},
                                                           {WorkingPolicy::Economy, {106100, 106200, 106300, 106400}}};
    const Attributes without(OnServer());
    for (const auto& [chosen, raised] : fields) {
        Choose(chosen);
        const Attributes onServer(OnServer());
        // Goes through the attributes of the other policies as well, so a bonus left behind by the
        // previous choice would show.
        for (const auto& [policy, attributes] : fields)
            for (const int id : attributes) {
                EXPECT_NEAR(Attribute(id), without[id] + (policy == chosen ? 0.075 : 0), 1e-6) << id;
                EXPECT_NEAR(Attribute(id), onServer[id], 1e-6) << id;
            }
    }
    // The map is ordered by policy, so the choices run from 1 to 5, with one event expected for
    // each.
    EXPECT_THAT(policies, ElementsAre(1, 2, 3, 4, 5));
}

TEST_F(WorksBureauSystemTest, GeneralBonusesCountOnlyWithAWorker) {
    LogIn();
    Get<PlayerSystem>().AddAttribute(AttributeType::WorkBonus, 0.1f);
    Get<PlayerSystem>().AddAttribute(AttributeType::ResourceRevenueBonus, 0.2f);
    // Two workers bring 2 * 0.005 = 0.01 on top of the general bonus: 0.1 + 0.01 = 0.11 for
    // policies 1 to 4, and 0.2 + 0.01 = 0.21 for Economy at index 5.
    HearBureau(1, 2);
    const auto work = FloatNear(0.11f, 1e-6f);
    EXPECT_THAT(Data().PolicyWorkBonus, ElementsAre(0, work, work, work, work, FloatNear(0.21f, 1e-6f), 0));
    HearBureau(1, 0);
    EXPECT_THAT(Data().PolicyWorkBonus, testing::Each(0));
}

TEST_F(WorksBureauSystemTest, ItIsLoadedAfterThePowerTowersWhoseBonusItPassesOn) {
    constexpr int EconomyTower = 301, RaisesAllRevenues = 5;
    auto& towers = OnServer().Kept<Wire::MSG_GS2CL_GET_POWER_TOWER_LIST_RESPONSE>().powerTower;
    Wire::PowerTowerInfo& tower = *towers.emplace_back(std::make_shared<Wire::PowerTowerInfo>());
    tower.id = OnServer().NewId();
    tower.powerTowerId = EconomyTower;
    tower.effectIndex = RaisesAllRevenues;
    tower.effectValue = 0.1f;
    tower.status = EPowerTowerStatus::ePLACED;
    LogIn();
    Choose(WorkingPolicy::Economy);
    const float bonus = Attribute(AttributeType::FoodRevenueBonus);
    EXPECT_NEAR(bonus, Attributes(OnServer())[AttributeType::FoodRevenueBonus], 1e-6);
    // The tower list is refused during the reconnect, and the bonus must still come out as before,
    // neither without the tower's 0.1 nor with it twice.
    server.Spoil(Wire::MSG_CL2GS_GET_POWER_TOWER_LIST_REQUEST::Schema.messageId, Fault::Refuse);
    Reconnect();
    EXPECT_NEAR(Attribute(AttributeType::FoodRevenueBonus), bonus, 1e-6);
}

TEST_F(WorksBureauSystemTest, AnUnknownPolicyCountsAsNone) {
    LogIn();
    const float without = Attribute(AttributeType::WorkBonusRearching);
    // The lists by policy have seven entries, 0 to 6, so these are the nearest numbers outside.
    // Research is set first in each round so that there is a bonus to take away.
    for (const int policy : {-1, 7}) {
        HearBureau(int(WorkingPolicy::Research), 10);
        HearBureau(policy, 10);
        EXPECT_EQ(Data().Policy(), WorkingPolicy::None);
        EXPECT_NEAR(Attribute(AttributeType::WorkBonusRearching), without, 1e-6);
    }
}

TEST_F(WorksBureauSystemTest, ARefusedLoadIsRepeatedAndKeepsTheRecord) {
    // The first load is refused, so data can be there after the login only if the request was
    // repeated.
    server.Spoil(LoadRequest, Fault::Refuse);
    LogIn();
    EXPECT_EQ(Data().WorkerCount(), 5);
    Choose(WorkingPolicy::Research);
    const float bonus = Attribute(AttributeType::WorkBonusRearching);
    server.Spoil(LoadRequest, Fault::Refuse);
    Bureau().AskWorkerState();
    Settle();
    EXPECT_EQ(Data().WorkerCount(), 5);
    EXPECT_EQ(Attribute(AttributeType::WorkBonusRearching), bonus);
    // The reconnect applies the same state again; a bonus added on top of the old one would differ
    // here.
    Reconnect();
    EXPECT_EQ(Attribute(AttributeType::WorkBonusRearching), bonus);
}

TEST_F(WorksBureauSystemTest, LoadsAgainWhenABuildingWithWorkersChangesOrAnyIsDestroyed) {
    LogIn();
    struct Case {
        int building;
        BuildingAction action;
        std::size_t loads;
    };
    // Policy change events serve as the measure of loads. Destroying 10002 brings one; destroying
    // 10019 brings two, which fits both reasons in the test's name applying at once.
    for (const Case& c : {Case{10001, BuildingAction::Upgraded, 1},
                          {10002, BuildingAction::Upgraded, 0},
                          {10002, BuildingAction::Destroyed, 1},
                          {10019, BuildingAction::Destroyed, 2}}) {
        const auto& loads = Record<EventWorkingPolicyChange>();
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(
            OnSpaceInfoChanged::Allocate(std::make_shared<BuildingSpaceInfo>(43, c.building), c.action));
        Settle();
        EXPECT_EQ(loads.size(), c.loads) << c.building;
    }
}

TEST_F(WorksBureauSystemTest, JobsAreListedUnderThePolicyThatSpeedsThemUp) {
    LogIn();
    for (const auto type : {EScheduleType::eGateHp, EScheduleType::ePowerTower_Building, EScheduleType::eResearch})
        NotifyJob(OnServer(), *StartJob(OnServer(), type, 100, {10020201}));
    Settle();
    std::vector<std::size_t> lines;
    for (const auto& list : Data().scheduleTracker) lines.push_back(list.size());
    // The three jobs fall into separate lists, while Economy at index 5 has four lines without a
    // job. A failure has to end the test here, as the next line indexes into that list.
    ASSERT_THAT(lines, ElementsAre(1, 1, 1, 0, 0, 4, 0));
    const BaseScheduleInfo& oil = *Data().scheduleTracker[std::size_t(WorkingPolicy::Economy)][2];
    EXPECT_EQ(oil.NameKey, "{Resource_Detail_Content10}");
    EXPECT_EQ(oil.IconIndex, BaseScheduleInfo::IconType::Oil);
}

}  // namespace
}  // namespace Standin
