/*
 * Tests shipbuilding, upgrading, hiding, repairing and the fitting of parts from the client's
 * side, against a simulated server. Most tests send requests through Ships(), let Settle() bring
 * the answers or Jump() the end of a job, and then compare the sets of ships by state, the
 * schedules, the power and the hint shown to the player. The expected counts start from the 20
 * submarines and carry on from step to step, so the order within a test matters. Where a request
 * cannot produce the case, a message made by hand goes in through Hear(), or Spoil() disturbs an
 * exchange.
 */
#include "ships/ShipSystem.h"

#include "events/catalogue/ShipEvents.h"
#include "items/PromptedClient.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Session.h"
#include "ships/ShipLockReason.h"
#include "ships/ShipProgressInfo.h"
#include "ships/parts/MilitarySystem.h"
#include "ships/parts/PartInfoBind.h"
#include "tables/GameSources.h"
#include "tables/ships/ShipSettings.h"

namespace Standin {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// He begins with 20 submarines, among 60 ships.
class ShipSystemTest : public PromptedClient {
protected:
    static constexpr int Yard = 21, Submarine = 101, BetterSubmarine = 102;
    static constexpr int Maintenance = 10008, Shelter = 10012;

    static ShipSystem& Ships() { return Get<ShipSystem>(); }
    // A ship the set does not hold has no info object, so null is read as 0. Without that, a check
    // after the last ship has gone would dereference null.
    static int In(const ShipSet& set, int shipId = Submarine) {
        return set.GetShipSetInfo(shipId) ? set.GetShipSetInfo(shipId)->Count() : 0;
    }
    static int Idle(int shipId = Submarine) { return In(Ships().ShipSet(), shipId); }
    // Changes the server's copy of space 5, so the client learns of the building through the
    // reconnection. The complaints up to then are fetched and dropped, to keep them out of a
    // test's later check that there are none.
    void Build(int buildingId) {
        BuildingOn(OnServer(), 5)->id = buildingId;
        BuildingOn(OnServer(), 5)->level = 1;
        Reconnect();
        Complaints();
    }
    void AllowUpgrades() {
        SetLevel(Yard, 2);
        OnServer().Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId.push_back(100411'01);
    }
    void Produce(int count, bool immediately = false) {
        Ships().RequestProduceShip(Yard, Submarine, count, immediately, 0);
        Settle();
    }
    void Upgrade(int count, bool immediately = false) {
        Ships().RequestUpgradeShip(Yard, Submarine, count, immediately, 0);
        Settle();
    }
    // An idle yard leaves the schedule null. Throwing then fails the test with a clear message,
    // before work is dereferenced.
    static ShipProgressInfo Progress() {
        std::shared_ptr<ScheduleInfoBind> schedule;
        ShipSystem::Work work;
        Ships().GetShipYardWorkQueue(Yard, schedule, work);
        if (!schedule) throw std::logic_error("The shipyard is idle");
        return {work->ShipInfo, schedule};
    }
    // Asks three places that could disagree once a job ends: the ships' own jobs, the lookup by
    // space, where 0 means no job, and the common list of schedules.
    void ExpectNoWork() {
        EXPECT_THAT(Ships().GetAllShipSchedule(), IsEmpty());
        EXPECT_EQ(Ships().GetScheduleIdFromSpaceId(Yard), 0);
        EXPECT_THAT(Schedules().GetAllSchedule(), IsEmpty());
    }
};

TEST_F(ShipSystemTest, ShipsComeWhenTheirJobFallsDueAlsoAfterAReconnection) {
    const auto& answers = Record<RequestProduceShipEvent>();
    const std::int64_t power = Me().TotalPower().Value() - Ships().ShipPower();
    Produce(5);
    Produce(5);  // it is busy
    EXPECT_EQ(answers.size(), 1u);
    Reconnect();
    EXPECT_EQ(Idle(), 20);
    EXPECT_EQ(Progress().Amount(), 5);
    EXPECT_EQ(Progress().ManufactureType, ShipManufactureType::Produce);
    EXPECT_THAT(Progress().State(), testing::AllOf(HasSubstr("MainUI_Production"), HasSubstr("5")));
    EXPECT_EQ(Ships().GetSpaceIdFromScheduleId(Progress().ScheduleId()), Yard);

    Jump(150);
    EXPECT_EQ(Idle(), 25);
    // The digit is not the count: 5 ships give this hint here, and 3 ships give it in the test of
    // work at once.
    EXPECT_THAT(LastHint(), HasSubstr("1 Submarine"));
    EXPECT_EQ(Me().TotalPower().Value(), power + Ships().ShipPower());
    ExpectNoWork();
}

TEST_F(ShipSystemTest, AnUpgradeHoldsItsShipsUntilItIsCancelledOrFinished) {
    AllowUpgrades();
    const int power = Ships().ShipPower();
    Upgrade(8);
    EXPECT_EQ(Idle(), 12);
    EXPECT_EQ(In(Ships().ShipInUpgradeSet()), 8);
    // Ships in upgrade still count: 12 idle and 8 held have the power of 20 idle ones.
    EXPECT_EQ(Ships().ShipPower(), power);
    EXPECT_EQ(Progress().ManufactureType, ShipManufactureType::Upgrade);
    Ships().RequestCancelSchedule(Yard);
    Settle();
    EXPECT_EQ(Idle(), 20);
    ExpectNoWork();

    Upgrade(8);
    Ships().RequestInstanceFinish(Yard);
    Settle();
    EXPECT_THAT(LastHint(), HasSubstr("2 Submarine"));
    Upgrade(2, true);
    EXPECT_THAT(LastHint(), HasSubstr("2 Submarine"));
    // 20 - 8 - 2 leaves 10 submarines. Scrapping exactly these removes their entry, so
    // GetShipSetInfo gives null and not an info with count 0.
    Ships().RequestDestroyShip(Yard, Submarine, 10);
    Settle();
    EXPECT_EQ(Idle(BetterSubmarine), 10);
    EXPECT_EQ(Ships().ShipSet().GetShipSetInfo(Submarine), nullptr);
    EXPECT_EQ(Ships().ShipPower(), power - 20 * 5 + 10 * 10);
    ExpectNoWork();
    EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(ShipSystemTest, WorkAtOnceNeedsGoldAndNoSchedule) {
    Produce(3, true);
    EXPECT_EQ(Idle(), 23);
    EXPECT_THAT(LastHint(), HasSubstr("1 Submarine"));
    ExpectNoWork();
    Command("pm addattr gold -2000");
    Produce(3, true);
    EXPECT_THAT(Question(), HasSubstr("not have enough gold"));
    EXPECT_EQ(Idle(), 23);
}

TEST_F(ShipSystemTest, ASecondJobForASpaceReplacesTheFirstAndKeepsItsSchedule) {
    Produce(5);
    const int first = Progress().ScheduleId();
    Wire::MSG_GS2CL_SHIP_PRODUCE_RESPONSE answer;
    answer.nResult = EErrorCode::eEC_Success;
    Hear(answer);
    EXPECT_THAT(Complaints(), testing::SizeIs(1));
    auto& work = *(answer.scheduleInfo = std::make_shared<Wire::ShipScheduleInfo>());
    work.nSpaceId = Yard;
    work.nShipId = Submarine;
    work.nCount = 9;
    (work.scheduleInfo = std::make_shared<Wire::ScheduleInfo>())->uId = 900;
    // The same answer, now with a job of 9 ships under schedule 900 for the busy yard. The reverse
    // lookup has to forget the first schedule as well, or its id would still lead to the yard.
    Hear(answer);
    EXPECT_EQ(Progress().ScheduleId(), 900);
    EXPECT_EQ(Progress().Amount(), 9);
    EXPECT_EQ(Ships().GetSpaceIdFromScheduleId(first), std::nullopt);
}

TEST_F(ShipSystemTest, NoticesNameEveryStateAndARefusedListKeepsTheShips) {
    // Notes whether a refresh names the destroyed state and leaves out the idle one. The single
    // true expected below also shows that neither the empty notice nor the refused list raises
    // this event.
    const auto& changes = Record<NotifyShipRefreshEvent>([](auto& event) {
        return event.IsArmyChanged(EArmyState::eDestroy) && !event.IsArmyChanged(EArmyState::eIdle);
    });
    Wire::MSG_GS2CL_SHIP_UPDATE_NOTIFY notice;
    Hear(notice);
    for (const int state : {-1, 1, 2, 3, 4, 5, 6, 8}) {
        auto& army = *notice.shipVariation.emplace_back(std::make_shared<Wire::ShipArmyInfo>());
        auto& ships = *army.shipData.emplace_back(std::make_shared<Wire::ShipInfo>());
        ships.nShipId = Submarine;
        // Count and state share one number, so a set that reads the wrong state betrays itself by
        // its count.
        ships.nCount = army.state = state;
    }
    Hear(notice);
    Spoil<Wire::MSG_CL2GS_SHIP_INFO_REQUEST>(Fault::Refuse);
    Reconnect();
    EXPECT_THAT(changes, ElementsAre(true));
    EXPECT_THAT(
        (std::array{In(Ships().ShipInUpgradeSet()), In(Ships().ShipDamagedSet()), In(Ships().ShipRepairingSet()),
                    In(Ships().ShipInShelter()), In(Ships().ShipOutside()), In(Ships().ShipBattlingSet())}),
        ElementsAre(1, 2, 3, 4, 5, 6));
    // Of the ships in the notice, the 1 in upgrade, the 4 in the shelter and the 6 in battle count
    // for power; those damaged, in repair or outside do not. That makes 71 ships at 5 each, or
    // 355.
    EXPECT_EQ(Ships().ShipPower(), (60 + 1 + 4 + 6) * 5);
    Reconnect();
    EXPECT_EQ(Ships().ShipPower(), 60 * 5);
}

TEST_F(ShipSystemTest, ShipsLeaveTheShelterOnRequestOrWithAHint) {
    Build(Shelter);
    const auto army = std::make_shared<Wire::ShipInfo>();
    army->nShipId = Submarine;
    army->nCount = 7;
    const auto& cancels = Record<RequestCancelHideShipEvent>();
    Ships().RequestHideShip({army}, 3600);
    // No Settle() stands between the two requests, so the cancelling is asked for while the hiding
    // is still unanswered. No job may be left behind.
    Ships().RequestCancelHideShip();
    Settle();
    EXPECT_EQ(cancels.size(), 1u);
    ExpectNoWork();

    Ships().RequestHideShip({army}, 3600);
    Settle();
    EXPECT_EQ(In(Ships().ShipInShelter()), 7);
    Jump(3600);
    EXPECT_EQ(Idle(), 20);
    EXPECT_EQ(LastHint(), "Your ships have left the shelter.");
    EXPECT_THAT(Complaints(), IsEmpty());

    const auto fewerThanNone = std::make_shared<Wire::ShipInfo>(*army);
    // 7 and -3 add up to 4, which the stock could cover, so a check of the sum alone would let
    // this through. Here no ship moves and no job starts.
    fewerThanNone->nCount = -3;
    Ships().RequestHideShip({army, fewerThanNone}, 3600);
    Settle();
    EXPECT_EQ(Idle(), 20);
    ExpectNoWork();
}

TEST_F(ShipSystemTest, OnlyDamagedShipsAreRepairedOrScrapped) {
    Build(Maintenance);
    Command("pm damageship 101 15");
    // With 15 submarines damaged, these lists fail for different reasons: nothing named, a count
    // of 0, a negative one, one more than are damaged, and a good entry beside a bad one, which
    // spoils the whole list.
    for (const ShipSystem::Counts& ships : std::vector<ShipSystem::Counts>{
             {}, {{Submarine, 0}}, {{Submarine, -1}}, {{Submarine, 16}}, {{Submarine, 1}, {201, 1}}})
        EXPECT_FALSE(Ships().RequestRepairShip(ships)) << testing::PrintToString(ships);
    EXPECT_FALSE(Ships().RequestCancelRepairingShip());
    EXPECT_FALSE(Ships().RequestFinishRepairShipInstantly());

    const auto repair = [this](int count) {
        EXPECT_TRUE(Ships().RequestRepairShip({{Submarine, count}}));
        Settle();
        EXPECT_EQ(In(Ships().ShipRepairingSet()), count);
    };
    repair(10);
    // 5 damaged ships are not in repair, yet scrapping one is refused while the other 10 are being
    // repaired.
    EXPECT_FALSE(Ships().RequestDestroyRepairShip({{Submarine, 1}}));
    EXPECT_TRUE(Ships().RequestCancelRepairingShip());
    Settle();
    ExpectNoWork();
    repair(8);
    EXPECT_TRUE(Ships().RequestFinishRepairShipInstantly());
    Settle();
    ExpectNoWork();
    repair(4);
    Jump(100);
    EXPECT_THAT(LastHint(), HasSubstr("repaired"));
    EXPECT_TRUE(Ships().RequestRepairShipFinishAtOnce({{Submarine, 2}}, 1));
    EXPECT_TRUE(Ships().RequestDestroyRepairShip({{Submarine, 1}}));
    Settle();
    EXPECT_EQ(Idle(), 19);
    // Finished repairs are counted, 8 + 4 + 2 = 14, and the 10 cancelled ones are not. With the 5
    // ships that were never damaged this gives the 19 idle ones.
    EXPECT_EQ(OnServer().Kept<Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE>().repairShipCount, 8u + 4 + 2);
    EXPECT_FALSE(Ships().ShipDamagedSet().IsAnyShip());
    EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(ShipSystemTest, EachAnswerFitsThePartOfItsOwnRequest) {
    using enum EShipType;
    Grant({{30211, 1}, {30214, 1}, {30222, 1}});  // the parts 11, 14 and 22
    const auto& fitted = Record<RefreshEquipPartEvent>([](auto& event) { return event.EquipInfo.UniqueId; });
    Ships().RequestEquipmentEquip(ESubmarine, 0, 11);
    Ships().RequestEquipmentEquip(ESubmarine, 1, 12);  // he lacks it
    Ships().RequestEquipmentEquip(EDestroyer, 1, 22);
    Settle();
    // Three requests were under way together and the middle one failed. It raises no event, and
    // the answer for 22 is still matched to 22.
    EXPECT_THAT(fitted, ElementsAre(11, 22));
    EXPECT_FALSE(Ships().IsPartInUse(12));

    // One whose answer is lost does not take that of the next.
    Spoil<Wire::MSG_CL2GS_EQUIPMENT_EQUIP_REQUEST>(Fault::Cut);
    Ships().RequestEquipmentEquip(ESubmarine, 2, 14);
    Settle();
    EShipType type{};
    int slot = 0;
    Ships().ShipEquipment().GetPartUseData(14, type, slot);
    EXPECT_EQ(std::pair(type, slot), std::pair(ESubmarine, 2));
    Spoil<Wire::MSG_CL2GS_EQUIPMENT_EQUIP_REQUEST>(Fault::Twice);
    Ships().RequestUnEquipment(22);
    Settle();
    // The doubled answer raises one event, with id 0 for the emptied slot. The request whose
    // answer was lost raised none, though its part did reach slot 2.
    EXPECT_THAT(fitted, ElementsAre(11, 22, 0));
    EXPECT_EQ(Ships().GetPartUseInShipType(22), EAll);

    const int ofOne = Get<MilitarySystem>().GetPart(11)->Power();
    // Owned parts count here, fitted or not: 11, 14 and 22. The figures by ship type count fitted
    // parts, so the destroyer has 0 now that 22 is off.
    EXPECT_EQ(Ships().AllPartPower(), 3 * ofOne);
    EXPECT_EQ(
        Ships().GetShipPartPowerDict(),
        (std::map<EShipType, int>{{ESubmarine, 2 * ofOne}, {EDestroyer, 0}, {EAircraftCarrier, 0}, {EBattleShip, 0}}));
    Ships().RemoveAllEquipPart();
    EXPECT_FALSE(Ships().ShipEquipment().IsSlotInUse(ESubmarine, 0));
    EXPECT_NE(Ships().ShipEquipment().GetShipEquipmentInfo(ESubmarine), nullptr);
    EXPECT_EQ(Ships().ShipEquipment().GetShipEquipmentInfo(EWorker), nullptr);
    EXPECT_THAT(Complaints(), Contains(HasSubstr("Fail Ship:EWorker can not be found")));
}

TEST_F(ShipSystemTest, TheLockReasonIsTheFirstConditionThatFails) {
    auto& game = world.Service<TableManager::GameSources>();
    game.checkCondition = [](int, int, int level, int&, auto*) { return level < 2; };
    game.requirementText = [](int, int id, int level) { return std::to_string(id) + "/" + std::to_string(level); };
    EXPECT_EQ(ShipLockReason::GetReason(Submarine), "");
    EXPECT_EQ(ShipLockReason::GetReason(103), "10006/3");
    // This is static state that holds for the GetReason calls after it: the submarine may be
    // produced, but its upgrade wants 10006 at level 2, which the replaced check refuses.
    ShipLockReason::SetShipManufactureType(ShipManufactureType::Upgrade);
    EXPECT_EQ(ShipLockReason::GetReason(Submarine), "10006/2");
    EXPECT_EQ(ShipLockReason::GetReason(105), "");
}

}  // namespace
}  // namespace Standin
