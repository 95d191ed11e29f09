/*
 * Feeds troop lists to the alert system and checks which alert state it reports, if any, and how
 * much detail it reveals. Lists come either as written packets through HearOf or from an order
 * that Bob's fleet gives on the server. The outcome also depends on the level of Ann's information
 * center and on the settings that the server has accepted. A list from HearOf counts at once,
 * while changes that go through the server or the event bus need a Settle before the checks.
 */
#include "base/model/BuildingInfo.h"
#include "base/model/BuildingSpaceInfo.h"
#include "base/model/BuildingSystem.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/WorldMapEvents.h"
#include "tools/standin/rules/player/Profile.h"
#include "world/alerts/AlertSystem.h"
#include "world/fleets/TwoFleets.h"

namespace Standin {
namespace {

class AlertSystemTest : public TwoFleets {
protected:
    static AlertSystem& Alerts() { return Get<AlertSystem>(); }

    /// Nothing while nobody is coming.
    static std::optional<AlertState> State() {
        // An empty optional means no alert, which differs from an AlertState::None that the system
        // does report.
        AlertState state{};
        return Alerts().HasAlertState(state) ? std::optional(state) : std::nullopt;
    }
    void HearOf(const std::string& packets) { Hear(*Parsed<Wire::MSG_GS2CL_INFORMATION_CENTER_TROOP_NOTIFY>(packets)); }
};

TEST_F(AlertSystemTest, TheTypesAreJudgedInTheOrderInWhichTheyCome) {
    const std::string scout = "packet { troopType: 8 } ", building = "packet { troopType: 9 } ",
                      attack = "packet { troopType: 7 } ", stranger = "packet { troopType: 3 target { type: 2 } } ",
                      rival = "packet { troopType: 3 target { type: 7 } } ",
                      member = Core::Format("packet {{ troopType: 3 senderGuildId: {0} }} ", Ally());
    const auto& refreshed = Record<OnAlertNotifyEvent>();
    // A building between two scouts gives GuildAttack, yet a building before a single scout gives
    // Scout. Stranger and rival share type 3 and differ in target type, 2 or 7; together they give
    // Conflict, and the attack after them does not change that.
    const std::vector<std::pair<std::string, std::optional<AlertState>>> cases{
        {scout + building + scout, AlertState::GuildAttack},
        {building + scout, AlertState::Scout},
        {scout + attack + rival, AlertState::Attack},
        {stranger + rival + attack, AlertState::Conflict},
        {stranger + scout, AlertState::Attack},
        {scout + member, AlertState::Scout},
        {"packet { troopType: 5 } " + member, AlertState::None},
        {"", std::nullopt}};
    // Nothing is reset between cases: a list replaces the one before it, and the empty one ends
    // the alert.
    for (const auto& [packets, expected] : cases) {
        HearOf(packets);
        EXPECT_EQ(State(), expected) << packets;
    }
    Settle();
    EXPECT_EQ(refreshed.size(), cases.size());
}

TEST_F(AlertSystemTest, TheCentersLevelDecidesWhatIsSeen) {
    EXPECT_EQ(Alerts().GetAlertMode(eAlertType::Level), eAlertValueMode::Complete);
    EXPECT_EQ(Alerts().GetAlertMode(eAlertType::FleetCount), eAlertValueMode::Ballpark);
    EXPECT_THAT(Alerts().GetAlertValue(eAlertType::FleetCount, 12345), testing::StartsWith("{"));
    EXPECT_EQ(Alerts().GetAlertValue(eAlertType::FleetCount, "Bob"), "Bob");
    EXPECT_EQ(Alerts().GetAlertValue(eAlertType::FleetCaptainQuality, 3), "??");
    const auto center = Port().GetMaxBuildingLevelSapce(InformationCenter);
    // The level is set on the client's record and the event announces it; from then on 12345 is
    // shown exactly, as "12,345".
    center->BuildingInfo->SetLevel(4);
    Bus().SendEvent(OnSpaceInfoChanged::Allocate(center, BuildingAction::Upgraded));
    Settle();
    EXPECT_EQ(Alerts().GetAlertValue(eAlertType::FleetCount, 12345), "12,345");

    HearOf("packet { troopType: 1 }");
    // The building is emptied on the server, and the query lets the client learn of it. The list
    // heard before still counts as an attack; the next one does not.
    BuildingOn(Ann(), CenterSpace)->id = BuildingOn(Ann(), CenterSpace)->level = 0;
    Port().SendQuerySpaceInfo(CenterSpace);
    Settle();
    EXPECT_EQ(Alerts().GetAlertValue(eAlertType::Name, "Bob"), "??");
    EXPECT_EQ(State(), AlertState::Attack);
    HearOf("packet { troopType: 1 }");
    EXPECT_EQ(State(), std::nullopt) << "an old list must not warn for ever";
}

TEST_F(AlertSystemTest, TheFirstListIsNotLostWhenTheBuildingsLoadLate) {
    StayAWhile();
    server.Cut(Ann());
    Order(bob.Get<FleetSystem>(), ETroopType::eATTACK_PLAYER, CapitalOf(Ann()), FleetOf({{Carrier, 1}}));
    HearOf("");
    StayAWhile();
    // The unanswered request keeps the buildings from loading after the next cut, while other
    // subsystems become ready.
    Spoil<Wire::MSG_CL2GS_LOAD_SPACE_REQUEST>(Fault::Silent);
    server.Cut(Ann());
    ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
    ASSERT_TRUE(world.PumpUntil([] { return Get<RallySystem>().IsReady() && Get<ShipSystem>().IsReady(); }));
    // Twenty rounds of 20 ms let about 400 ms pass on the server while the alerts are still not
    // ready.
    for (int frame = 0; frame < 20; ++frame) {
        server.Wait(std::chrono::milliseconds(20));
        world.Step(0);
    }
    EXPECT_FALSE(Alerts().IsReady());
    Send(std::make_shared<Wire::MSG_CL2GS_LOAD_SPACE_REQUEST>());
    Settle();
    EXPECT_EQ(State(), AlertState::Attack);
}

TEST_F(AlertSystemTest, TheSettingChangesOnlyWhenTheServerHasTakenIt) {
    Spoil<Wire::MSG_CL2GS_INFORMATION_CENTER_SET_SETTING_REQUEST>(Fault::Refuse);
    // The first request is refused and scoutNotify stays 1; the second is taken, and its false
    // turns the value to 0.
    for (const int expected : {1, 0}) {
        Alerts().RequestSetSetting(true, false, true, 4, 5, 6);
        Settle();
        EXPECT_EQ(Alerts().Setting()->scoutNotify, expected);
    }
    EXPECT_EQ(Alerts().Setting()->defenceLevelFilter, 6);
}

TEST_F(AlertSystemTest, OnlyThoseAreAnnouncedWhomThePlayerChose) {
    Order(bob.Get<FleetSystem>(), ETroopType::eATTACK_PLAYER, CapitalOf(Ann()), FleetOf({{Carrier, 1}}));
    const int level = ProfileOf(Bob()).Level;
    struct Case {
        bool attacks;
        int fromLevel;
        std::optional<AlertState> expected;
    };
    // The level filter is inclusive: Bob's own level still raises the alert, one above it does
    // not. With attacks off even a filter of 1 stays silent.
    for (const auto& [attacks, fromLevel, expected] : {Case{false, 1, {}},
                                                       {true, level, AlertState::Attack},
                                                       {true, level + 1, {}},
                                                       {true, 1, AlertState::Attack}}) {
        Alerts().RequestSetSetting(attacks, true, true, fromLevel, 1, 1);
        Settle();
        EXPECT_EQ(State(), expected) << attacks << fromLevel;
    }
}

}  // namespace
}  // namespace Standin
