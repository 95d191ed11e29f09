/*
 * Follows the button in a battle report to the building for damaged ships, first while that
 * building cannot be built yet and then when it can. The report is sent by the server as mail and
 * opened by taps, so the whole way from the mailbox to the port is covered.
 */
#include "base/screens/hud/PortScreen.h"
#include "social/screens/reports/SampleReports.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/social/Mail.h"

namespace Standin {
namespace {

using WayToRepairTest = PortScreen;

TEST_F(WayToRepairTest, TheReportOfABattleLeadsToThePlaceForTheDamagedShips) {
    constexpr int HeadquartersSpace = 1, ShipyardSpace = 21, SecondArea = 2;
    Enter();
    LeaveWindows();
    std::string report = Social::AttackOnPort(GameLogic::CampType::Attacker);
    // The first "Tern" in the text is the name of the reader's entry, so the player himself
    // becomes one of the attackers.
    report.replace(report.find("Tern"), 4, ProfileOf(OnServer()).Name);
    SendReport(OnServer(), *Social::Parsed<Wire::BattleReport>(report));
    PlayFor(1);
    const auto read = [this] {
        Tap("Mail");
        Tap("Battle reports");
        Tap("Victory");
        PlayFor(1);
    };
    read();
    Tap("Maintenance Plant");
    EXPECT_THAT(LastHint(), testing::HasSubstr("Shipyard")) << "what the plant waits for";
    EXPECT_TRUE(IsShown(UIName::SystemMailUI));

    LeaveWindows();
    // Meets what the hint asked for; without these steps the second tap would end in the hint
    // again.
    SetLevel(ShipyardSpace, 2);
    SetLevel(HeadquartersSpace, 2);
    Get<BuildingSystem>().SendUnlockArea(SecondArea);
    PlayFor(3);
    LeaveWindows();
    read();
    Tap("Maintenance Plant");
    ASSERT_TRUE(PlayUntil([] { return IsShown(UIName::BuildingFocusUI); })) << ShownWindows();
    PlayFor(1);
    EXPECT_FALSE(IsShown(UIName::SystemMailUI) || IsShown(UIName::SystemMailBoxUI));
    Tap("Maintenance Plant");
    EXPECT_TRUE(IsShown(UIName::CommonBuildingUI)) << "he can build it at once";
}

}  // namespace
}  // namespace Standin
