// Ten clients with managers of their own play beside the process-wide one, and each knows only his own player.

#include "app/commands/PmCmdEvent.h"
#include "base/model/PortClient.h"
#include "items/ItemSystem.h"
#include "research/talents/TalentSystem.h"
#include "ships/ShipSystem.h"
#include "tools/standin/OwnClient.h"
#include "tools/standin/rules/jobs/Jobs.h"
#include "tutorial/NewbieSystem.h"

namespace Standin {
namespace {

// Sets ten clients with subsystems of their own beside the process-wide client, all on one server.
// Player n logs in as account 200 + n, and the checks use number 0 for the process-wide one.
// Orders and echoes are kept by number, so an echo that reaches the wrong client shows as a
// difference between the two lists.
class TenPlayersTest : public PortClient {
protected:
    static constexpr int Count = 10, FirstAccount = 200, SpeedUp = 20102, Frigate = 201, ShipyardSpace = 21,
                         FirstFlag = 300;

    TenPlayersTest() {
        for (int number = 1; number <= Count; ++number) {
            // A map's entries stay where they are, so the reference remains good as more clients
            // are added. The listener is registered before the login so that it misses no echo.
            OwnClient& client = clients.try_emplace(number, MakeSubsystems()).first->second;
            client.bus->RegisterListener<PmCmdEvent>(
                [this, number](const PmCmdEvent& event) { echoes[number].push_back(event.strEcho); });
            client.Login(LoginOf(FirstAccount + number));
        }
        // Goes through the map anew in each frame, so a client that was erased is simply no longer
        // updated.
        world.AddStep(Engine::Stage::Clocks, [this] {
            for (auto& [number, client] : clients) client.Update();
        });
    }

    Player& OnServerAs(int number) { return server.PlayerOf(FirstAccount + number); }
    void Order(int number, const std::string& line) {
        // Noted without the "pm " in front, because the echo brings back the line alone.
        orders[number].push_back(line);
        clients.at(number).Get<PmSystem>().ProcessCommand("pm " + line);
    }
    /// Answers come in order, so each client has heard all once he has the echo of one more order.
    void SettleAll() {
        const auto forAll = [this](auto holds) {
            return world.PumpUntil([&] { return std::ranges::all_of(clients, holds); });
        };
        // What arrives in one round can make a client ask for more, so the exchange is repeated.
        // The order adds the same diamond to everyone, and the checks below don't compare
        // diamonds.
        for (int round = 0; round < 3; ++round) {
            ASSERT_TRUE(forAll([](const auto& client) { return client.second.IsAllSystemReady(); }));
            for (const auto& [number, client] : clients) Order(number, "addattr diamond 1");
            ASSERT_TRUE(forAll([this](const auto& client) { return echoes[client.first] == orders[client.first]; }));
        }
        // The loop covers the ten, and this settles the process-wide client.
        Settle();
    }

    // Holds what one client believes against what the server keeps for the same player. Floats may
    // differ by 1e-4, while whole numbers must match exactly.
    void ExpectOwnState(const Subsystems::ISystemManager& manager, Player& there, int number) {
        using Extension = Subsystems::SystemManagerExtension;
        SCOPED_TRACE(number);
        const PlayerSystem& player = *Extension::GetSubsystem<PlayerSystem>(&manager);
        const Wire::PlayerBaseAttribute& profile = ProfileOf(there);
        EXPECT_EQ(player.PlayerId().Value(), there.Id());
        EXPECT_EQ(player.Level().Value(), profile.Level);
        EXPECT_EQ(player.Vip().Value(), profile.VipLevel);
        EXPECT_EQ(player.TotalPower().Value(), profile.TotalPower);
        const Attributes summed(there);
        for (const auto& [id, field] : player.AttrValue().AttibuteIdToFloatValueDic)
            EXPECT_NEAR(field->Value(), summed[id], 1e-4) << "attribute " << id;
        for (const auto& [id, field] : player.AttrValue().AttibuteIdToIntValueDic)
            EXPECT_EQ(field->Value(), summed[id]) << "attribute " << id;

        for (const int item : {GoldItem, SpeedUp})
            EXPECT_EQ(Extension::GetSubsystem<ItemSystem>(&manager)->GetItemAmount(item), StockOf(there, item));
        // The client says -1 for a building that doesn't exist, where the server says 0, so
        // negative levels are raised to 0.
        for (const int building : {Headquarters, Laboratory})
            EXPECT_EQ(std::max(0, Extension::GetSubsystem<BuildingSystem>(&manager)->GetMaxBuildingLevel(building)),
                      BuildingLevel(there, building));
        EXPECT_EQ(Extension::GetSubsystem<ScheduleSystem>(&manager)->GetAllSchedule().size(), JobsOf(there).size());
        // Player 3 must have flag 303 and none of the other nine. Number 0 matches no flag, so the
        // process-wide player must have none of the ten.
        for (int other = 1; other <= Count; ++other)
            EXPECT_EQ(Extension::GetSubsystem<NewbieSystem>(&manager)->GetNewbieFlagState(FirstFlag + other),
                      other == number);
    }
    void ExpectAllApart() {
        ASSERT_NO_FATAL_FAILURE(SettleAll());
        ExpectOwnState(Manager(), OnServer(), 0);
        for (const auto& [number, client] : clients) {
            ExpectOwnState(client, OnServerAs(number), number);
            // Each of the ten has a property store of its own, which must show his gold and nobody
            // else's.
            EXPECT_EQ(
                client.properties->GetProperty<std::int64_t>(PropertyObserve::PropertyKey::PlayerHasGold)->Value(),
                ProfileOf(OnServerAs(number)).Gold);
        }
    }

    std::map<int, std::vector<std::string>> orders, echoes;  ///< by the players' numbers
    std::map<int, OwnClient> clients;
};

TEST_F(TenPlayersTest, NeverMixWhileTheyPlayReconnectAndLeave) {
    // Collects what reaches the process-wide client, which gives no orders in this test and so
    // must hear no echo.
    const std::vector<int>& strayEchoes = Record<PmCmdEvent>();
    LogIn();
    ASSERT_NO_FATAL_FAILURE(SettleAll());
    const int shipsAtFirst = Get<ShipSystem>().ShipSet().GetAllTypeShipCount();

    // Each gets his own amount of everything.
    for (auto& [number, client] : clients) {
        // All amounts grow with the number, so any mix-up changes a sum. Player 4 gets 4,000 gold,
        // 20,000 exp, 8,000 vipexp, 4 speed-ups and a headquarters of level 5.
        Order(number, Core::Format("addattr gold {0}", 1000 * number));
        Order(number, Core::Format("addattr exp {0}", 5000 * number));
        Order(number, Core::Format("addattr vipexp {0}", 2000 * number));
        Order(number, Core::Format("additem {0} {1}", SpeedUp, number));
        Order(number, Core::Format("setcitybuildinglevel {0} {1}", HeadquartersSpace, 1 + number));
        client.Get<NewbieSystem>().RequestFinishNewbie(FirstFlag + number);
    }
    ExpectAllApart();

    // Player n orders n ships, the even ones raise a talent, and 3, 6 and 9 build a laboratory, so
    // the jobs differ as well.
    for (auto& [number, client] : clients) {
        client.Get<ShipSystem>().RequestProduceShip(ShipyardSpace, Frigate, number, false, 0);
        if (number % 2 == 0) client.Get<TalentSystem>().RequestLevelUpTalent(102);
        BuildRequestResult result{};
        if (number % 3 == 0) {
            EXPECT_TRUE(client.Get<BuildingSystem>().SendConstructBuilding(LaboratorySpace, Laboratory, result));
        }
    }
    ExpectAllApart();

    // While the jobs run, one loses his connection and one leaves for good.
    server.Cut(OnServerAs(6));
    // From here on the loops over the clients pass him by, and his old orders and echoes are no
    // longer compared.
    clients.erase(3);
    // The second connection shows that he came back by himself after the cut.
    ASSERT_TRUE(world.PumpUntil([this] { return clients.at(6).connectionCount == 2; }));
    ExpectAllApart();

    // Long enough for all the jobs to end, so the results can be counted.
    server.Jump(std::chrono::hours(10));
    ExpectAllApart();
    for (const auto& [number, client] : clients) {
        // Every player starts with as many ships as the process-wide one, so player 7 must have 7
        // more than that.
        EXPECT_EQ(client.Get<ShipSystem>().ShipSet().GetAllTypeShipCount(), shipsAtFirst + number);
        // Player 3 has left, so 6 and 9 have a laboratory of level 1, and the others get -1 for
        // none.
        EXPECT_EQ(client.Get<BuildingSystem>().GetMaxBuildingLevel(Laboratory), number % 3 == 0 ? 1 : -1);
        EXPECT_EQ(client.connectionCount, number == 6 ? 2 : 1);
    }
    EXPECT_EQ(Get<ShipSystem>().ShipSet().GetAllTypeShipCount(), shipsAtFirst);
    EXPECT_THAT(strayEchoes, testing::IsEmpty());
}

}  // namespace
}  // namespace Standin
