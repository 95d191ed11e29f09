/*
 * Lays out stages with markers, as a designer would, and checks what the editor makes of them.
 * Markers are numbered, kept on the sea and dragged by touch; then they go through three kinds of
 * file: an XML list of units, a saved layout and an exported battlefield with its sea chart. A
 * round trip must give back the same stage, and a broken file, a bad name, an unknown unit or a
 * single press on another stage must leave things as they are. The tests share a fixture that
 * builds the editor and a parent object for the markers.
 */
#include "battle/scene/authoring/StageEditor.h"

#include <gmock/gmock.h>

#include "battle/BattleData.h"
#include "battle/navigation/SeaChart.h"
#include "battle/navigation/StageDescription.h"
#include "battle/samples/PVEBattleArmyCreater.h"
#include "battle/scene/authoring/MappingUnitBase.h"
#include "battle/scene/authoring/StageBattleInfo.h"
#include "battle/scene/authoring/StageSpotLight.h"
#include "battle/scene/authoring/StageTerrainScript.h"
#include "battle/scene/authoring/StageUnitInfo.h"
#include "engine/LogLines.h"
#include "engine/TestFolder.h"
#include "engine/TestWorld.h"
#include "engine/device/Folders.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/template/Template.h"
#include "engine/ui/Text.h"
#include "engine/view/Camera.h"

namespace {

using GameLogic::CampType;
using testing::HasSubstr;

/// An editor whose files go into a folder of the test's own.
struct StageEditorTest : testing::Test, Engine::TestWorld {
    // The members are built before this body runs, so the editor's template is fetched while the
    // folders still point elsewhere. From here on, files are read and written below the test's
    // folder.
    StageEditorTest() {
        Service<Engine::Folders>().data = folder.path / "data";
        Service<Engine::Folders>().content = folder.path;
    }

    template <class Marker>
    Marker& Place(const char* name, Engine::Vector3 position, float degrees = 0, CampType camp = CampType::Defender) {
        auto& marker = Engine::SceneObject::Create(name, &units).Add<Marker>();
        marker.GetTransform().SetPosition(position);
        marker.GetTransform().SetEulerAngles({0, degrees, 0});
        marker.ownerForce = camp;
        return marker;
    }
    // Ships get a slot and a group. The slot must be one for ships: 100, which PlaceBuilding uses,
    // is refused with an exception.
    MappingUnitBase& PlaceShips(int slot, int group, Engine::Vector3 position, CampType camp = CampType::Defender) {
        auto& marker = Place<MappingShip>("Ships", position, 180, camp);
        marker.SetSlotId(slot);
        marker.GetObject().Add<StageShipInfo>().shipGroupId = group;
        return marker;
    }
    MappingUnitBase& PlaceBuilding(int tower, Engine::Vector3 position, float degrees = 180) {
        auto& marker = Place<MappingBuilding>("Building", position, degrees);
        marker.SetSlotId(100);
        marker.GetObject().Add<StageBuildingInfo>().towerId = tower;
        return marker;
    }
    // The value is a plain number whose meaning depends on the event; for OnUnitKilled the tests
    // pass the sequenceId of the unit that is watched.
    static void AddTrigger(MappingUnitBase& unit, GameLogic::InvokeEvent event, int value,
                           GameLogic::EventAction action) {
        auto& trigger = unit.GetObject().Add<StageEventListenInfo>();
        trigger.InvokeEvent = event;
        trigger.InvokeEventValue = float(value);
        trigger.EventAction = action;
    }
    // The numbers come in the order of FindUnits, so tests can check the numbering and the sorting
    // at once.
    std::vector<int> Numbers() const {
        std::vector<int> numbers;
        for (const MappingUnitBase* const unit : StageBattleInfo::FindUnits()) numbers.push_back(unit->sequenceId);
        return numbers;
    }

    // The folder does not exist on disk until something is written; the last test relies on that.
    Engine::TestFolder folder;
    StageEditor& editor = *Engine::AssetAt<Engine::Template>("Editors/StageEditor")->Instantiate().Get<StageEditor>();
    Engine::SceneObject& units = Engine::SceneObject::Create("Units");
};

TEST_F(StageEditorTest, WritesAStageInTheFormThatBattlesRead) {
    PlaceBuilding(5001, {10, 0, -4.5f}, 90);
    // The whole text is compared, so a renamed, missing or reordered field shows up. The
    // building's settings hang on its sequence, 1001, and not on its slot, 100, which several
    // buildings may share.
    EXPECT_EQ(
        StageBattleInfo::Serialize(true),
        R"({"isPve":true,"mapSize":50,"lightMode":0,"unitMapping":[{"sequence":1001,"force":1,"slotId":100,"position":{"x":10.0,"y":0.0,"z":-4.5},"rotation":{"x":0.0,"y":90.0,"z":0.0},"unitName":null}],"dicShipConfig":{},"dicBuildConfig":{"1001":{"towerId":5001}},"dicEventListenerConfig":{},"dicEventHandlerConfig":{},"dicSlotPath":{},"spawnRegions":[],"campSupportPoints":{},"spotlightBundle":{"startPoint":{"position":{"x":0.0,"y":0.0,"z":0.0},"duration":0.0},"endPoint":{"position":{"x":0.0,"y":0.0,"z":0.0},"duration":0.0},"points":null}})");
}

TEST_F(StageEditorTest, EveryMarkerHasANumberOfItsOwn) {
    MappingUnitBase& first = PlaceShips(1, 2011, {});
    MappingUnitBase& second = PlaceShips(1, 2011, {});
    EXPECT_EQ(PlaceShips(2, 2011, {}).sequenceId, 1003);
    // Two markers are left now, 1002 and 1003. Numbering by count would hand out 1003 a second
    // time, so the next number has to follow the highest one in use.
    first.GetObject().DestroyNow();
    EXPECT_EQ(PlaceShips(3, 2011, {}).sequenceId, 1004) << "1003 is taken, although one marker has gone";
    // The copy starts out with the number 1002 of its original and must receive 1005.
    second.GetObject().Clone(&units);
    EXPECT_THAT(Numbers(), testing::UnorderedElementsAre(1002, 1003, 1004, 1005)) << "a copy gets its own";
    EXPECT_NO_THROW(StageBattleInfo::Serialize(true));
}

TEST_F(StageEditorTest, MarkersKeepToTheSeaAndToTheirSlots) {
    MappingUnitBase& ships = PlaceShips(1, 0, {3, 5, 4});
    auto& region = Engine::SceneObject::Create("Region").Add<StageSpawnRegion>();
    region.GetTransform().SetPosition({1, -2, 3});
    // Heights of 5 and -2 both become 0 within two frames, while x and z stay as they were.
    Step(2);
    EXPECT_EQ(ships.GetTransform().Position(), Engine::Vector3(3, 0, 4));
    EXPECT_EQ(region.GetTransform().Position(), Engine::Vector3(1, 0, 3));

    EXPECT_THROW(ships.SetSlotId(100), std::out_of_range);
    // This building was given no slot, and asking for it throws instead of returning a number that
    // looks valid.
    EXPECT_THROW(Place<MappingBuilding>("Nowhere", {}).SlotId(), std::out_of_range);
}

TEST_F(StageEditorTest, AFingerDragsUnitsOverTheSea) {
    auto& camera = Engine::SceneObject::Create("Camera").Add<Engine::Camera>();
    camera.GetObject().tag = Engine::Camera::MainTag;
    // The camera hangs 10 above the origin and looks straight down, so the ships at the origin
    // appear in the middle of the screen, at (640, 360).
    camera.GetTransform().SetPosition({0, 10, 0});
    camera.GetTransform().SetEulerAngles({90, 0, 0});
    const MappingUnitBase& ships = PlaceShips(1, 0, {});
    auto& input = Service<Engine::Input>();
    const Engine::Vector2 middle(640, 360), goal(800, 360);
    // Touching, moving and lifting get a frame of their own, so that the editor sees them one
    // after the other.
    input.TouchDown(0, middle);
    Step();
    input.TouchMove(0, goal);
    Step();
    input.TouchUp(0, goal);
    Step(2);
    // The ships' new place is projected back to the screen and must lie within a pixel of the
    // finger, which spares the test from working out the distance on the sea.
    const Engine::Vector3 seen = camera.WorldToScreenPoint(ships.GetTransform().Position());
    EXPECT_NEAR(seen.x, goal.x, 1);
    EXPECT_NEAR(seen.y, goal.y, 1);
}

TEST_F(StageEditorTest, UnitsComeBackFromTheirFileAndTriggersStillNameTheSameUnit) {
    // The tower is placed first and becomes 1001, the flagship 1002 and the attacker 1003. Sorted,
    // the attacker leads, then come the defenders with slot 7 and slot 100, which gives 1003,
    // 1002, 1001.
    MappingUnitBase& tower = PlaceBuilding(1502, {1.1f, 0, 2});
    MappingUnitBase& flagship = PlaceShips(7, 4012, {3, 0, 4});
    PlaceShips(2, 2011, {5, 0, 6}, CampType::Attacker).GetObject().Add<StageEventHandlerInfo>().UnitAction =
        GameLogic::UnitAction::UnitAppear;
    AddTrigger(tower, GameLogic::InvokeEvent::OnUnitKilled, flagship.sequenceId, GameLogic::EventAction::KillSelf);
    ASSERT_THAT(Numbers(), testing::ElementsAre(1003, 1002, 1001)) << "attackers first, then by slot";

    editor.ExportUnitInfoXML();
    const std::string xml = Engine::ReadFile(folder.path / "data/StageUnitDetail.xml");
    EXPECT_THAT(xml, HasSubstr("<ownerForce>Attacker</ownerForce>"));
    // The float nearest to 1.1 is about 1.10000002; the file must hold the short form, and reading
    // it must give the same float again.
    EXPECT_THAT(xml, HasSubstr("<x>1.1</x>"));
    editor.ImportUnitInfoXML();
    const auto found = StageBattleInfo::FindUnits();
    // Import numbers the units afresh in their sorted order: the attacker changes from 1003 to
    // 1001 and the tower from 1001 to 1003. The flagship stands in the middle and is 1002 both
    // times, which is what the tower's trigger must name.
    ASSERT_THAT(Numbers(), testing::ElementsAre(1001, 1002, 1003));
    EXPECT_EQ(found[0]->Get<StageEventHandlerInfo>()->UnitAction, GameLogic::UnitAction::UnitAppear);
    EXPECT_EQ(found[1]->Get<StageShipInfo>()->shipGroupId, 4012);
    EXPECT_EQ(found[1]->GetObject().Parent(), &units);
    EXPECT_EQ(found[2]->Get<StageBuildingInfo>()->towerId, 1502);
    EXPECT_EQ(found[2]->Get<StageEventListenInfo>()->InvokeEventValue, 1002);

    std::string nowhere = xml;
    // Both strings have six characters, so the XML stays well formed and just the coordinate is no
    // number.
    nowhere.replace(nowhere.find("<x>1.1"), 6, "<x>nan");
    // An empty file, a wrong root element, a position that is no number, and a unit without
    // content. Import has to find the fault before it removes the markers that are there.
    for (const std::string& bad :
         {std::string(), std::string("<Units/>"), nowhere,
          std::string("<UnitSaveCollection><UnitSaveArray><UnitSave/></UnitSaveArray></UnitSaveCollection>")}) {
        folder.Write("data/StageUnitDetail.xml", bad);
        editor.ImportUnitInfoXML();
        EXPECT_EQ(StageBattleInfo::FindUnits().size(), 3u) << "a broken file takes nothing away: " << bad;
        EXPECT_EQ(StageBattleInfo::FindUnits()[2]->GetTransform().Position().x, 1.1f);
    }
}

TEST_F(StageEditorTest, UnitsComeBackToTheirParentsAndHiddenOnesStay) {
    MappingUnitBase& flagship = PlaceShips(1, 4012, {});
    // Without this name, parent and child would both be called Ships.
    flagship.GetObject().SetName("Flagship");
    // The parent is turned by 180 degrees, so mixing up local and world positions on the way
    // through the file would bring the child back at (-3, 0, -4).
    PlaceShips(2, 2011, {3, 0, 4}).GetTransform().SetParent(&flagship.GetTransform());
    PlaceShips(3, 2011, {}).GetObject().SetActive(false);
    editor.ExportUnitInfoXML();
    editor.ImportUnitInfoXML();
    const auto found = StageBattleInfo::FindUnits();
    // FindUnits passes over the hidden ship. The last check counts it again: two units that came
    // back and one that import left alone.
    ASSERT_EQ(found.size(), 2u);
    EXPECT_EQ(found[0]->GetObject().Parent(), &units);
    EXPECT_EQ(found[1]->GetObject().Parent(), &found[0]->GetObject());
    EXPECT_EQ(found[1]->GetTransform().Position(), Engine::Vector3(3, 0, 4));
    EXPECT_EQ(units.GetAllInChildren<MappingUnitBase>(Engine::Inactive::Include).size(), 3u);
}

TEST_F(StageEditorTest, TheSeaIsAsWideAsTheStageAndKeepsItsIslands) {
    const std::string sea = "Assets/PublicAssets/Config/BattleUseData/Pve009_001.bytes";
    // Land lies in one quarter of the picture, so a chart that is mirrored or shifted while it is
    // resized fails the checks below.
    SeaChart small = SeaChart::FromPicture("square 25\n.#\n..");
    folder.Write(sea, small.ToBytes());
    editor.stageName = "009_001";
    // The file is written once, before the loop. The second pass therefore starts from the chart
    // that the first export left behind, and the island must survive that too.
    for (const MapSizeEnum size : {MapSizeEnum::Small, MapSizeEnum::Big}) {
        editor.mapSize = size;
        editor.ExportServerData();
        const SeaChart chart = SeaChart::FromBytes(Engine::ReadFile(folder.path / sea));
        // Cell i begins at i / 2 - size / 2. With a size of 50 the chart has 100 cells and starts
        // at -25; cell 60, which is middle + 10, lies at 5, and cell 40 at -5, whatever the size.
        const int middle = int(size);  // two cells a unit
        EXPECT_EQ(chart.Width(), 2 * int(size));
        EXPECT_EQ(chart.OriginX(), float(size) / -2);
        EXPECT_FALSE(chart.IsWater(middle + 10, middle + 10)) << "the island";
        EXPECT_TRUE(chart.IsWater(middle - 10, middle + 10));
        EXPECT_TRUE(chart.IsWater(1, 1));
    }
}

/// What a designer does, and then a player.
TEST_F(StageEditorTest, AStageThatWasLaidOutIsKeptExportedAndPlayed) {
    const GameLogic::BattleData data;
    editor.stageName = "001_001";
    editor.mapSize = MapSizeEnum::Medium;
    PlaceShips(1, 2011, {0, 0, 10});
    // Destroying this building ends the battle, which gives the player's ships a way to win.
    AddTrigger(PlaceBuilding(1601, {0, 0, 25}), GameLogic::InvokeEvent::UnitDestroy, 0,
               GameLogic::EventAction::BattleFinish);
    auto& region = Engine::SceneObject::Create("Region").Add<StageSpawnRegion>();
    region.GetTransform().SetPosition({0, 0, -28});  // where the player of the tests puts the ships
    region.GetTransform().SetLocalScale({20, 1, 10});
    auto& path = Engine::SceneObject::Create("Path").Add<StagePatrolPath>();
    path.slotId = 1;
    path.nodes = {{0, 0, 10}, {5, 0, 10}};
    auto& arrival = Engine::SceneObject::Create("Arrival").Add<StageSupportPoint>();
    arrival.campType = CampType::Defender;
    arrival.GetTransform().SetPosition({7, 0, 30});
    Engine::SceneObject& spotlight = Engine::SceneObject::Create("Spotlight");
    Engine::SceneObject::Create("Eye", &spotlight).Add<Engine::Camera>();
    spotlight.Add<StageSpotLight>().bundle->points.Add()->position = Engine::Vector3{2, 0, 3};
    const std::string laidOut = StageBattleInfo::Serialize(true);
    // These two make sure that the support point and the spotlight are in the text; if they were
    // missing from it, the comparisons after reopening would not notice their loss.
    EXPECT_THAT(laidOut, HasSubstr(R"("campSupportPoints":{"Defender":[{"position":{"x":7.0)"));
    EXPECT_THAT(laidOut, HasSubstr(R"("points":[{"position":{"x":2.0)"));

    editor.WriteSave();
    // An empty list clears the units, and the region is removed by hand, so what the next
    // comparison finds must have come from the saved file.
    editor.CreateUnitsByData({});
    region.GetObject().DestroyNow();
    editor.OpenStage("001_001");
    EXPECT_EQ(StageBattleInfo::Serialize(true), laidOut);

    editor.ExportServerData();
    const std::string battlefields = "Assets/PublicAssets/Config/BattleUseData/";
    // Without the saved layout, OpenStage has to rebuild the stage from the exported battlefield.
    std::filesystem::remove(folder.path / "Assets/PublicAssets/StageData/001_001.asset");
    editor.CreateUnitsByData({});
    editor.OpenStage("001_001");
    EXPECT_EQ(StageBattleInfo::Serialize(true), laidOut) << "the battlefield tells all that battles need";

    const PVEBattleArmyCreater player(1, 1);
    // The battle receives the exported text and chart as they are on disk, so this also proves
    // that the battle code can read what the editor writes.
    const BattleOutcome outcome = BattleRunner(true).RunPVE(
        player.result, player.inputResult, Engine::ReadFile(folder.path / (battlefields + "001_001.txt")),
        Engine::ReadFile(folder.path / (battlefields + "Pve001_001.bytes")), 100, 4);
    EXPECT_EQ(GameLogic::BattleUpdateResult(outcome.battleResult), GameLogic::BattleUpdateResult::AttackerWin);
}

TEST_F(StageEditorTest, AnotherStageIsReplacedOnlyByASecondPress) {
    const GameLogic::BattleData data;
    editor.OpenStage("001_001");
    // Afterwards both stages have a layout and a battlefield, so there is something to overwrite
    // in each case below.
    for (const char* const name : {"001_001", "001_002"}) {
        editor.stageName = name;
        editor.WriteSave();
        editor.ExportServerData();
    }
    const std::string layout = "Assets/PublicAssets/StageData/001_001.asset",
                      battlefield = "Assets/PublicAssets/Config/BattleUseData/001_001.txt";
    using Press = void (StageEditor::*)();
    for (const auto& [file, press] : {std::pair<std::string, Press>(layout, &StageEditor::WriteSave),
                                      {battlefield, &StageEditor::ExportServerData}}) {
        // The editor holds 001_002 but is given the name of 001_001, as if the designer had
        // mistyped it. The extra ships make the new content differ from the file, so a write
        // cannot go unnoticed.
        editor.OpenStage("001_002");
        editor.stageName = "001_001";
        const std::string before = Engine::ReadFile(folder.path / file);
        PlaceShips(1, 2011, {0, 0, 10});
        (editor.*press)();
        EXPECT_EQ(Engine::ReadFile(folder.path / file), before);
        (editor.*press)();
        EXPECT_NE(Engine::ReadFile(folder.path / file), before);
        // That was the answer for this file alone.
        const std::string& other = file == layout ? battlefield : layout;
        const std::string untouched = Engine::ReadFile(folder.path / other);
        // The second press above confirmed one file. The other button, pressed for the first time,
        // must still refuse, and again the added ships would reveal a write.
        PlaceShips(1, 2011, {0, 0, 15});
        (editor.*(file == layout ? &StageEditor::ExportServerData : &StageEditor::WriteSave))();
        EXPECT_EQ(Engine::ReadFile(folder.path / other), untouched);
    }
    // Another button is no answer.
    editor.OpenStage("001_002");
    editor.stageName = "001_001";
    const std::string exported = Engine::ReadFile(folder.path / battlefield);
    PlaceShips(1, 2011, {0, 0, 20});
    // Both buttons are pressed once. The export must not take the press on save for its
    // confirmation.
    editor.WriteSave();
    editor.ExportServerData();
    EXPECT_EQ(Engine::ReadFile(folder.path / battlefield), exported);

    // Nor is one of which only the other file is there.
    for (const auto& [file, press] : {std::pair<std::string, Press>(layout, &StageEditor::WriteSave),
                                      {battlefield, &StageEditor::ExportServerData}}) {
        // The remaining file still shows that the stage exists. The first press must therefore
        // refuse although the target itself is gone, and the second creates it.
        std::filesystem::remove(folder.path / file);
        editor.OpenStage("001_002");
        editor.stageName = "001_001";
        (editor.*press)();
        EXPECT_FALSE(std::filesystem::exists(folder.path / file));
        (editor.*press)();
        EXPECT_TRUE(std::filesystem::exists(folder.path / file));
    }
}

TEST_F(StageEditorTest, NoStageIsExportedWhoseUnitsNoTableKnows) {
    const GameLogic::BattleData data;
    editor.stageName = "009_001";
    // Neither the ship group 99999 nor the tower 77777 is known to the tables, and one such unit
    // is enough to stop the export.
    for (const bool isShip : {true, false}) {
        MappingUnitBase& unit = isShip ? PlaceShips(1, 99999, {}) : PlaceBuilding(77777, {});
        editor.ExportServerData();
        EXPECT_FALSE(StageEditor::IsKept("009_001")) << isShip;
        unit.GetObject().DestroyNow();
    }
    // The same name goes through once the unknown units are gone, so it was they that stopped the
    // export.
    editor.ExportServerData();
    EXPECT_TRUE(StageEditor::IsKept("009_001"));
}

TEST_F(StageEditorTest, ANameThatIsNoneForAFileChangesNothing) {
    const Engine::LogLines log(GetLog());
    // Joined to a folder, this name would lead out of it and into the folder above.
    editor.stageName = "../001_001";
    editor.WriteSave();
    editor.ExportServerData();
    EXPECT_THAT(log.Text(), HasSubstr("\"../001_001\" is no name for a file"));
    // Both calls have to refuse before they create even a directory.
    EXPECT_FALSE(std::filesystem::exists(folder.path));
}

}  // namespace
