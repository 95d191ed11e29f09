#include "defences/towers/PowerTowerSystem.h"

#include "base/model/BuildingSystem.h"
#include "defences/screens/towers/PowerTowerTypeColorSetting.h"
#include "defences/towers/PowerTowerUtility.h"
#include "engine/assets/Assets.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "events/properties/PropertyManager.h"
#include "items/ItemSystem.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "protocol/messages/WorldMap.h"
#include "tables/base/PowerTowerSettings.h"
#include "tools/standin/HomeClient.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class PowerTowerSystemTest : public HomeClient {
protected:
    static constexpr int FightTower = 101, DefenceTower = 201, Space = 9;
    static constexpr int Stone = 28101, FineStone = 28102, Essence = 104;
    static constexpr int LoadRequest = 14601, Hour = 3600;

    // Stocks the server before any log in, so the first load already brings the gold and the
    // essence.
    PowerTowerSystemTest() { Give(OnServer(), {{GoldItem, 100'000}, {Essence, 1000}}); }

    static PowerTowerSystem& Towers() { return Get<PowerTowerSystem>(); }
    static int Stones(int item = Stone) { return Get<ItemSystem>().GetItemAmount(item); }
    // Reads the count that is published as a property, which has to keep up with the towers by
    // itself.
    static int NewCount() {
        using CommonUtility::EventSystem::PropertyManager;
        return PropertyManager::Instance().GetProperty<int>(PropertyObserve::PropertyKey::PowerTowerNewCount)->Value();
    }
    PowerTowerSystem::Tower Buy(int tableId) {
        Towers().RequestProduceTowerInstant(tableId);
        Settle();
        return Towers().GetAllPowerTower().at(Towers().TotalTowerCount() - 1);
    }
    // Grants the stones first so that the order can be paid for; the result is null if no
    // production began.
    PowerTowerSystem::Tower Order() {
        Grant({{Stone, 5}});
        EXPECT_TRUE(Towers().RequestProduceTower(FightTower));
        Settle();
        return Towers().ProducingPowerTower();
    }
    /// The attribute that the tower raises; the client must agree with the server on it.
    float AttributeOf(const PowerTowerInfo& tower) {
        Settle();
        const int id = AttributeType::Of(tower.EffectSetting()->Type, tower.EffectSetting()->TargetType);
        const float value = Get<PlayerSystem>().GetAttributeValue(id);
        EXPECT_NEAR(value, Attributes(OnServer())[id], 1e-6);
        return value;
    }
};

// Each row once searched all rows before it, which took minutes for so many.
TEST_F(PowerTowerSystemTest, ALongListIsTakenInOneFrame) {
    constexpr int Count = 500'000;
    LogIn();
    Wire::MSG_GS2CL_GET_POWER_TOWER_LIST_RESPONSE list;
    list.nResult = EErrorCode::eEC_Success;
    for (int id = 1; id <= Count; ++id) {
        auto& tower = *list.powerTower.emplace_back(std::make_shared<Wire::PowerTowerInfo>());
        tower.id = id;
        tower.powerTowerId = FightTower;
    }
    // A generous limit: comparing each row with all rows before it would take about 125 billion
    // steps for 500,000 rows.
    const auto hang = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    Hear(list);
    // The same list again has to replace the first one; the count would double if its rows were
    // added.
    Hear(list);
    EXPECT_LT(std::chrono::steady_clock::now(), hang);
    EXPECT_EQ(Towers().TotalTowerCount(), Count);
    EXPECT_EQ(Towers().GetPowerTowerInfo(Count)->TableId(), FightTower);
    // The server has no towers, so the list and the lookup by id both have to be emptied.
    Reconnect();
    EXPECT_EQ(Towers().TotalTowerCount(), 0);
    EXPECT_EQ(Towers().GetPowerTowerInfo(Count), nullptr);
}

TEST_F(PowerTowerSystemTest, OneTowerIsInProductionUntilItsJobEnds) {
    LogIn();
    const std::int64_t power = Get<PlayerSystem>().TotalPower().Value();
    ASSERT_NE(Order(), nullptr);
    EXPECT_EQ(Get<PlayerSystem>().TotalPower().Value(), power + Towers().PowerTowerPower());
    Reconnect();
    const auto tower = Towers().ProducingPowerTower();
    ASSERT_NE(tower, nullptr);
    EXPECT_NE(Get<ScheduleSystem>().TryGetScheduleByUId(Towers().ProducingScheduleId()), nullptr);
    EXPECT_EQ(Towers().TowerCountWithoutProducing(), 0);
    EXPECT_EQ(NewCount(), 0);

    const std::uint64_t requests = server.RequestCount();
    // Each call has to return false for the next to run, as || stops at the first true. The
    // request count then shows that nothing was sent.
    EXPECT_FALSE(Towers().RequestProduceTower(FightTower) || Towers().RequestPlaceTower(*tower, Space) ||
                 Towers().RequestChargeTower(*tower) || Towers().RequestDecomposeTower(*tower) ||
                 Towers().RequestRemoveFromArea(*tower) || Towers().RequestModifyNewFlag(*tower));
    EXPECT_EQ(server.RequestCount(), requests);

    // Production takes an hour; one second more passes its end, and the same tower object becomes
    // a finished one that counts as new.
    Pass(Hour + 1, 25);
    EXPECT_EQ(tower->Status(), EPowerTowerStatus::eNONE);
    EXPECT_EQ(Towers().ProducingPowerTower(), nullptr);
    EXPECT_EQ(NewCount(), 1);
    Towers().RequestModifyNewFlag(Towers().GetAllPowerTower());
    Settle();
    EXPECT_EQ(NewCount(), 0);
}

TEST_F(PowerTowerSystemTest, ProductionIsCancelledOrFinishedForGoldAndATowerIsBrokenDown) {
    LogIn();
    const int stones = Stones();
    // Order has already paid with its 5 granted stones when the cancel is sent, so having more
    // stones than before means that some came back.
    EXPECT_TRUE(Towers().RequestCancelProduceTower(*Order()));
    Settle();
    EXPECT_EQ(Towers().TotalTowerCount(), 0);
    EXPECT_THAT(Get<ScheduleSystem>().GetAllSchedule(), IsEmpty());
    EXPECT_GT(Stones(), stones);

    const auto tower = Order();
    const auto& updates = Record<OnPowerTowerListUpdateEvent>();
    Towers().RequestFinishProducingPowertwerByGold();
    Settle();
    EXPECT_THAT(updates, SizeIs(1));
    EXPECT_THAT(Get<ScheduleSystem>().GetAllSchedule(), IsEmpty());
    EXPECT_EQ(NewCount(), 1);

    const int before = Stones();
    EXPECT_TRUE(Towers().RequestDecomposeTower(*tower));
    Settle();
    EXPECT_EQ(Towers().TotalTowerCount(), 0);
    EXPECT_EQ(Stones(), before + 2);
}

TEST_F(PowerTowerSystemTest, OnlyThePlacedTowerRaisesItsAttribute) {
    LogIn();
    const auto first = Buy(FightTower), second = Buy(DefenceTower);
    const float firstBase = AttributeOf(*first), secondBase = AttributeOf(*second);
    // Doubles the placing; the attribute must rise by a single EffectValue all the same.
    server.Spoil(Wire::MSG_CL2GS_PLACE_POWER_TOWER_REQUEST::Schema.messageId, Fault::Twice);
    EXPECT_TRUE(Towers().RequestPlaceTower(*first, Space));
    EXPECT_NEAR(AttributeOf(*first), firstBase + first->EffectValue(), 1e-6);
    EXPECT_EQ(Get<BuildingSystem>().GetBuildingInfo(Space)->TableId, FightTower);
    EXPECT_FALSE(Towers().RequestDecomposeTower(*first));

    const auto& updates = Record<OnPowerTowerListUpdateEvent>();
    // The second tower takes the space of the first, which stays in the list but loses its effect,
    // all within one update event.
    Towers().RequestPlaceTower(*second, Space);
    EXPECT_NEAR(AttributeOf(*first), firstBase, 1e-6);
    EXPECT_NEAR(AttributeOf(*second), secondBase + second->EffectValue(), 1e-6);
    EXPECT_THAT(updates, SizeIs(1));
    EXPECT_EQ(Towers().GetPlacedPowerTower(Space), second);
    // Starts with a null entry to show that the getter clears the list before it fills it.
    PowerTowerSystem::Towers list{nullptr};
    Towers().GetPlacedPowerTower(list);
    EXPECT_THAT(list, ElementsAre(second));
    Towers().GetProducedPowerTower(list);
    EXPECT_THAT(list, ElementsAre(first, second));
    Towers().GetPowerTowerByType(int(PowerTowerType::Fight), list);
    EXPECT_THAT(list, ElementsAre(first));

    EXPECT_TRUE(Towers().RequestRemoveFromArea(*second));
    EXPECT_NEAR(AttributeOf(*second), secondBase, 1e-6);
    EXPECT_EQ(Get<BuildingSystem>().GetBuildingInfo(Space)->TableId, 0);
}

TEST_F(PowerTowerSystemTest, AChargeCountsWhileItLastsAndTheTowerIsPlaced) {
    constexpr int Charge = 8 * Hour;
    LogIn();
    const auto stored = Buy(FightTower);
    // Both are read before the charge, so that the charged effect can be measured against them as
    // 1.5 * plain.
    const float base = AttributeOf(*stored), plain = stored->EffectValue();
    const int plainPower = stored->Power();
    // A stored tower may be charged: its power grows and the 8 hours begin, but the attribute
    // waits until the tower has a space.
    EXPECT_TRUE(Towers().RequestChargeTower(*stored));
    EXPECT_NEAR(AttributeOf(*stored), base, 1e-6);
    EXPECT_GT(stored->Power(), plainPower);
    EXPECT_NEAR(stored->RestBuffUpTime(), Charge, 1);

    Towers().RequestPlaceTower(*stored, Space);
    EXPECT_NEAR(AttributeOf(*stored), base + 1.5 * plain, 1e-6);
    // The load is doubled and must still leave one tower, which keeps its place and its charge.
    server.Spoil(LoadRequest, Fault::Twice);
    Reconnect();
    ASSERT_EQ(Towers().TotalTowerCount(), 1);
    const auto tower = Towers().GetPlacedPowerTower(Space);
    // A second charge neither raises the effect again nor adds 8 hours to the first, as the rest
    // is 0 after 8 hours and 2 seconds.
    Towers().RequestChargeTower(*tower);
    EXPECT_NEAR(AttributeOf(*tower), base + 1.5 * plain, 1e-6);

    const auto& updates = Record<OnPowerTowerListUpdateEvent>();
    Pass(Charge + 2, 200);
    EXPECT_NEAR(AttributeOf(*tower), base + plain, 1e-6);
    EXPECT_EQ(tower->RestBuffUpTime(), 0);
    EXPECT_THAT(updates, SizeIs(1));
}

TEST_F(PowerTowerSystemTest, AChargeEndsOnItsSecondAndOnlyAnUnforcedCheckSaysSo) {
    LogIn();
    Wire::PowerTowerInfo record;
    // Starts in 5 seconds and, with the duration set below, lasts 5 more, so it ends 10 seconds
    // from now.
    record.startTimeOffset = OnServer().Now() + 5;
    PowerTowerInfo tower(record);
    EXPECT_FALSE(tower.IsBuffUp());
    record.duration = 5;
    tower.Update(record);
    EXPECT_TRUE(tower.IsBuffUp()) << "although it has not begun";
    EXPECT_FALSE(tower.CheckBuffUpState(false));

    world.Step(tower.RestBuffUpTime() - 1);
    EXPECT_FALSE(tower.CheckBuffUpState(false));
    PowerTowerInfo forced = tower;
    world.Step(1);
    EXPECT_TRUE(tower.CheckBuffUpState(false));
    EXPECT_TRUE(tower.CheckBuffUpState(false)) << "in the same frame";
    // The charge is over for this copy as well, yet the forced check returns false.
    EXPECT_FALSE(forced.CheckBuffUpState(true));
    EXPECT_FALSE(tower.IsBuffUp() || forced.IsBuffUp());
}

TEST_F(PowerTowerSystemTest, StonesAreCombinedAndSplit) {
    using enum EPowerStoneTransType;
    LogIn();
    Grant({{Stone, 8}});
    const int stones = Stones(), fine = Stones(FineStone);
    EXPECT_FALSE(Towers().RequestTranformPowerStone(eCOMPOSE, Stone, stones + 1));
    EXPECT_FALSE(Towers().RequestTranformPowerStone(eDECOMPOSE, FineStone + 2, 1));
    EXPECT_TRUE(Towers().RequestTranformPowerStone(eCOMPOSE, Stone, 8));
    Settle();
    EXPECT_TRUE(Towers().RequestTranformPowerStone(eDECOMPOSE, FineStone, 1));
    EXPECT_TRUE(Towers().RequestTranformPowerStone(eDECOMPOSE, FineStone, 1000)) << "the server refuses it";
    Settle();
    // Four stones make one: 8 become 2, and splitting one of those returns 4, so 4 stones are gone
    // and 1 fine stone is gained. The refused request changes neither number.
    EXPECT_EQ(Stones(), stones - 4);
    EXPECT_EQ(Stones(FineStone), fine + 1);
}

TEST_F(PowerTowerSystemTest, ARefusedLoadIsAskedForAgainAfterThreeSeconds) {
    server.Spoil(LoadRequest, Fault::Refuse);
    const Core::Stopwatch watch;
    StartLogIn();
    ASSERT_TRUE(world.PumpUntil([] { return Get<BuildingSystem>().IsReady(); }));
    SecondsUntilReady(Towers());
    EXPECT_TRUE(Towers().IsReady());
    EXPECT_GE(watch.Elapsed(), std::chrono::seconds(3));
}

TEST_F(PowerTowerSystemTest, SuccessesWithoutTheirRecordsChangeNothing) {
    LogIn();
    // Takes the answers by value, marks each as a success and hears them from left to right, with
    // their records still unset.
    const auto hearEmpty = [this](auto... answers) {
        ((answers.nResult = EErrorCode::eEC_Success, Hear(answers)), ...);
    };
    const auto& updates = Record<OnPowerTowerListUpdateEvent>();
    hearEmpty(Wire::MSG_GS2CL_BUILD_POWER_TOWER_RESPONSE(), Wire::MSG_GS2CL_INSTANT_BUILD_POWER_TOWER_RESPONSE(),
              Wire::MSG_GS2CL_PLACE_POWER_TOWER_RESPONSE(), Wire::MSG_GS2CL_REMOVE_POWER_TOWER_RESPONSE(),
              Wire::MSG_GS2CL_CHARGE_POWER_TOWER_RESPONSE(), Wire::MSG_GS2CL_DECOMPOSE_POWER_TOWER_RESPONSE(),
              Wire::MSG_GS2CL_CANCEL_BUILD_POWER_TOWER_RESPONSE(), Wire::MSG_GS2CL_TRANSFORM_POWER_STONE_RESPONSE());
    Settle();
    EXPECT_EQ(Towers().TotalTowerCount(), 0);
    EXPECT_THAT(updates, IsEmpty());
}

TEST_F(PowerTowerSystemTest, LevelsHaveNumeralsAndTypesColours) {
    // Levels 0 and 5 have no numeral of their own here and fall back to "I".
    for (const auto& [level, numeral] : {std::pair(0, "I"), {2, "II"}, {4, "IV"}, {5, "I"}})
        EXPECT_EQ(PowerTowerUtility::LevelToString(level), numeral);
    const auto colours =
        world.Service<Engine::Assets>().LoadNow<PowerTowerTypeColorSetting>("Config/PowerTowerTypeColorSetting");
    ASSERT_NE(colours, nullptr);
    EXPECT_GT(colours->GetColor(PowerTowerType::Defence).b, colours->GetColor(PowerTowerType::Defence).r);
    EXPECT_EQ(colours->GetColor(PowerTowerType::Max), Engine::Color::White());
}

}  // namespace
}  // namespace Standin
