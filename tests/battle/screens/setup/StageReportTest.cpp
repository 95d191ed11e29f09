/*
 * Tests how a stage report sorts the defender's units into rows. It reads the row types from the
 * list's content filler, so no row has to be drawn.
 */
#include "battle/screens/setup/StageReport.h"

#include "battle/units/Skirmish.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiWorld.h"
#include "ui/TestWidget.h"
#include "ui/lists/ListScrollRect.h"

namespace {

using namespace GameLogic;

struct StageReports : testing::Test, Skirmish, Engine::UiWorld {};

TEST_F(StageReports, UnitsOfOneKindShareARow) {
    LoadParameters(tables);
    tables.Load<TableManager::ShipGroupSettings>("ShipGroupID|ShipID|Amount", {"1|201|10"});
    const auto escort = Ship(Escort, CampType::Defender), smaller = Ship(Escort, CampType::Defender),
               carrier = Ship(Carrier, CampType::Defender);
    // Another size than the first escort, which must not give it a row of its own.
    smaller->UnitInfo()->FleetSize = 3;
    auto& report = MakeWidget<StageReport>();
    // The two escorts stand first and last, so units are joined even when they are not neighbours.
    report.RefreshView({Handle<IUnit>(escort), Skirmish::Build<IUnit>(Depot, UnitType::TargetableBuilding),
                        Skirmish::Make(Info(), {}), Handle<IUnit>(carrier), Handle<IUnit>(smaller)});

    std::vector<int> types;
    IContentFiller& rows = *report.GetObject().GetInChildren<ListScrollRect>()->ContentFillerInterface();
    for (int index = 0; index < rows.GetItemCount(); ++index) types.push_back(rows.GetItemType(index));
    // Types 0 and 2 are the titles. Under them come two rows of ships, escorts and carrier, and
    // one building.
    EXPECT_THAT(types, testing::ElementsAre(0, 1, 1, 2, 3)) << "a buoy is no building";
    report.RefreshView({});
    EXPECT_EQ(rows.GetItemCount(), 2) << "the titles stay";
}

}  // namespace
