/*
 * Maps, footprints and XML lists are tested here, each test in a world of its own. Map texts and
 * templates are written to that world's folder and loaded by name through Assets, and the
 * resulting cells and objects are compared with the text. Footprints reach the shared editor
 * through mapEditor() and write into its cells, which are checked by index. Snapping and drawing
 * happen during a frame, so their results are read after world.Step(), while grid writes and XML
 * calls take effect at once.
 */
#include <gmock/gmock.h>

#include "core/types/Format.h"
#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"
#include "engine/render/Graphics.h"
#include "engine/template/Template.h"
#include "engine/view/MeshRenderer.h"
#include "render/grid/GridMapEditor.h"
#include "render/grid/GridMapXml.h"
#include "render/grid/GridObject.h"
#include "render/grid/MapData.h"

namespace GridMap {
namespace {

using Engine::SceneObject;
using Engine::Vector3;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(GridMap, AFileGivesCellsReservedPlacesAndScenery) {
    Engine::TestWorld world;
    // Maps and templates are looked up by name below the content folder, so it has to be set
    // before the first load.
    world.Service<Engine::Folders>().content = world.folder.path;
    world.folder.Write("Near/Reef.template", R"({"name": "Reef", "layer": 1})");
    world.folder.Write("Far/Reef.template", R"({"name": "Reef", "layer": 2})");
    // With 5 columns the unwalkable place is cell 1 * 5 + 2 = 7. The create point repeats every 2
    // columns, but at column 2 its 2 by 2 cells would cover cell 7 and at column 4 they would pass
    // the edge, so one object remains.
    world.folder.Write("Bay.map",
                       "# A bay\nsize 5 2\nUnwalkable 2 1 1 1\nCreatePoint 0 0 2 2 every 2 9\n"
                       "template Near/Reef\ntemplate Far/Reef\nscenery Reef 1.5 2 90 3\n");
    // Bay's cells are inherited, so the repeat from column 2, row 0 finds column 2, row 1 taken
    // and puts nothing there. The scenery repeats every 3 units: 1 and 4 fit on the map, 7 does
    // not.
    world.folder.Write("Sea.map",
                       "like Bay\nUnwalkable 2 0 1 1 every 1 1 as Reef Rock\nscenery Reef 1 1 0 1 every 3 9\n");
    // Columns count from 0, so 5 is just outside a map of 5 columns.
    world.folder.Write("Odd.map", "size 5 2\nUnwalkable 5 0 1 1\n");

    const auto map = world.Service<Engine::Assets>().LoadNow<MapData>("Bay");
    ASSERT_NE(map, nullptr);
    EXPECT_THAT(map->grid, ElementsAre(2, 2, 0, 0, 0, 2, 2, 1, 0, 0));
    ASSERT_EQ(map->dynamicMapObject.size(), 1u);
    EXPECT_EQ(map->dynamicMapObject[0].length, 2);
    EXPECT_EQ(map->staticMapObject.at(0).position, Vector3(1.5f, 0, 2));
    // Both templates are called Reef, and the one listed later wins.
    EXPECT_EQ(map->GetTemplate("Reef"), map->templates.at(1));
    EXPECT_EQ(map->GetTemplate("Rock"), nullptr);

    const auto sea = world.Service<Engine::Assets>().LoadNow<MapData>("Sea");
    ASSERT_NE(sea, nullptr);
    EXPECT_EQ(sea->GetTemplate("Reef"), map->GetTemplate("Reef"));
    std::string scenery;
    for (const MapObject& object : sea->staticMapObject)
        scenery += Core::Format("{0} {1} {2}, ", object.name, object.position.x, object.position.z);
    EXPECT_EQ(scenery,
              "Reef 1.5 2, Reef 2.5 0.5, Rock 3.5 0.5, Reef 4.5 0.5, Rock 3.5 1.5, Reef 4.5 1.5, Reef 1 1, Reef 4 1, ");

    EXPECT_EQ(world.Service<Engine::Assets>().LoadNow<MapData>("Odd"), nullptr);
    // A single complaint also shows that the two good maps raised none, although Rock has no
    // template.
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("line 2: a number from 0 to 4")));
}

TEST(GridMap, FootprintsSnapOntoTheMapAndTheFirstWins) {
    Engine::TestWorld world;
    auto& footprint = SceneObject::Create("Base").Add<GridObject>();
    GridMapEditor& editor = *footprint.mapEditor();
    EXPECT_EQ(&editor, &GridMapEditor::Find());
    // The editor's grid has 20 columns and 20 rows. Column -3 is held at 0 and row 25 at 19, which
    // gives 19 * 20 + 0 = 380.
    EXPECT_EQ(editor.gridFormula().ToGrid({-3, 0, 25.7f}), 380);
    footprint.width = 3;
    footprint.gridType = GridType::WorldWonder;
    // A footprint 3 wide must start at column 17 or before to end within 20 columns, so 19.5 is
    // pulled back to 17. The height is dropped to 0.
    footprint.GetTransform().SetPosition({19.5f, 4, 1.2f});
    editor.GetTransform().SetPosition({});
    world.Step();
    EXPECT_EQ(footprint.GetTransform().Position(), Vector3(17, 0, 1));
    EXPECT_EQ(editor.GetTransform().Position().x, 9999);

    // Row 1 starts at cell 20, so these are its columns 14 to 19 and then the first cell of row 2,
    // which must stay 0.
    const auto rowEnd = [&] { return std::vector(editor.Cells().begin() + 34, editor.Cells().begin() + 41); };
    EXPECT_FALSE(editor.WriteStaticOccupied({18, 0, 1}, footprint));
    EXPECT_TRUE(editor.WriteStaticOccupied({17, 0, 1}, footprint));
    footprint.onlyPivot = false;
    // From column 15 the footprint would reach column 17, which the first write holds. The refusal
    // leaves columns 15 and 16 free for the next write.
    EXPECT_FALSE(editor.WriteStaticOccupied({15, 0, 1}, footprint));
    EXPECT_TRUE(editor.WriteStaticOccupied({14, 0, 1}, footprint));
    EXPECT_THAT(rowEnd(), ElementsAre(3, 3, 3, 1, 3, 3, 0));
    EXPECT_TRUE(editor.DebugColorOf(GridType::CreatePoint) && !editor.DebugColorOf(GridType::WorldWonder));
    SetField(editor, "_columnCount", Engine::Value(30));
    EXPECT_FALSE(editor.HasOtherData(34, 6, 29));
}

TEST(GridMap, AFootprintShowsItsModelInItsCentre) {
    Engine::TestWorld world;
    SceneObject& model = SceneObject::Create("Model");
    // The model is switched off so that it is not drawn itself and the drawings come from the
    // footprint.
    model.SetActive(false);
    auto& renderer = SceneObject::Create("Mesh", &model).Add<Engine::MeshRenderer>();
    renderer.mesh = std::make_shared<Engine::Mesh>();
    renderer.SetMaterial(std::make_shared<Engine::Material>("Unlit"));
    auto& footprint = SceneObject::Create("Base").Add<GridObject>();
    footprint.width = 3;
    footprint.SetTemplate(std::make_shared<Engine::Template>(model));
    const auto drawn = [&] {
        world.Step();
        footprint.OnFrame();
        return world.Service<Engine::Graphics>().DrawnInFrame();
    };
    ASSERT_FALSE(drawn().empty());
    // The footprint is 3 by 1 and stands at the origin, so its centre is at 1.5 and 0.5.
    EXPECT_EQ(drawn().back().drawing.placement.Point({}), Vector3(1.5f, 0, 0.5f));
    footprint.SetTemplate(nullptr);
    EXPECT_TRUE(drawn().empty());
}

TEST(GridMap, ListsComeBackFromXml) {
    Engine::TestWorld world;
    const auto path = world.folder.path / "List.xml";
    // A file that does not exist gives an empty result, whereas one whose content is no list
    // throws, as the end of the test shows.
    EXPECT_FALSE(GridMapXml::FromXml(path));
    GridMapDebug written, read;
    written.useDebug = false;
    written.gridTypeColor[1]->typeColor = Engine::Color{0.1f, 0.2f, 0.3f, 0.4f};
    GridMapXml::ToXml(path, Engine::Value::List{ReadRecord(written), Engine::Value("<a> & b")});
    const auto list = GridMapXml::FromXml(path).value();
    WriteRecord(read, list.at(0));
    EXPECT_FALSE(read.useDebug);
    EXPECT_EQ(read.gridTypeColor[1]->typeColor.Get(), written.gridTypeColor[1]->typeColor.Get());
    EXPECT_EQ(*list.at(1).As<std::string>(), "<a> & b");

    GridMapXml::ToXml(path, Engine::Value(5));
    EXPECT_THROW(GridMapXml::FromXml(path), std::runtime_error);
}

}  // namespace
}  // namespace GridMap
