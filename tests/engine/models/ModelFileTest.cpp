/*
 * Checks the text format for 3D models on its way from file to scene object: shapes, paint, named
 * parts and slots, levels of detail, scattering, and the messages for bad lines. A test writes
 * files into a content folder of its own, loads a model as a template, and measures the mesh or
 * the children of an instance. A failed load gives null and leaves its reason in the world's
 * complaints.
 */
#include "engine/models/ModelFile.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"
#include "engine/device/Files.h"
#include "engine/template/Template.h"
#include "engine/view/DetailGroup.h"
#include "engine/view/MeshRenderer.h"

namespace Engine::Models {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// Content of the test's own, with the game's palette.
class ModelFileTest : public testing::Test {
protected:
    ModelFileTest() {
        Folders& folders = world.Service<Folders>();
        // Reads the palette from the original content folder, so it must come before that folder
        // is exchanged below.
        Write(std::string(Palette::Path), ReadFile(folders.content / Palette::Path));
        Write("Materials/Model.mat", R"({"shader": "Plain"})");
        folders.content = world.folder.path / "content";
    }

    void Write(const std::string& file, const std::string& text) { world.folder.Write("content/" + file, text); }
    std::shared_ptr<Template> Load(const std::string& path) { return world.Service<Assets>().LoadNow<Template>(path); }
    /// All files must be written before.
    SceneObject& Make(const std::string& path) {
        const auto model = Load(path);
        // The method returns a reference and cannot give null, so a failed load throws with the
        // complaints as its text.
        if (!model) throw std::runtime_error(testing::PrintToString(world.complaints));
        return model->Instantiate();
    }
    static const Mesh& MeshOf(const SceneObject& object) { return *object.Get<MeshRenderer>()->mesh.Get(); }

    /// Right only for closed shapes whose faces all look outwards, wherever they stand.
    static float VolumeOf(const Mesh& mesh) {
        // Sums the signed volumes of the tetrahedra between the triangles and one common point.
        // For a closed shape the choice of that point cancels out; with a gap or a face turned
        // inwards the sum is wrong and depends on it.
        float volume = 0;
        const Vector3 anywhere{3, -2, 5};
        for (std::size_t i = 0; i < mesh.triangles[0].size(); i += 3) {
            const auto corner = [&](std::size_t n) {
                return mesh.vertices[std::size_t(mesh.triangles[0][i + n])] - anywhere;
            };
            const Vector3 facing = Cross(corner(1) - corner(0), corner(2) - corner(0));
            // The order of the corners must agree with the stored normal, also after a mirror or a
            // negative scale.
            EXPECT_GE(Dot(facing, mesh.normals[std::size_t(mesh.triangles[0][i])]), 0);
            volume += Dot(corner(0), facing) / 6;
        }
        return volume;
    }

    TestWorld world;
};

MATCHER_P(IsCloseTo, expected, "") {
    *result_listener << arg.x << ' ' << arg.y << ' ' << arg.z;
    return Distance(arg, expected) < 0.02f;
}

TEST_F(ModelFileTest, ShapesAreClosedFaceOutwardsAndStandWhereTheLineSays) {
    // The figures follow from the lines. The repeated box stands at z 0 and 3 and, mirrored, at x
    // 2 and -2: four boxes of volume 1, together 5 wide and 4 deep. The box with top 0 is a
    // pyramid of 2 * 2 * 3 / 3 = 4 whose tip leans 2 along z. Both outlines list the same corners,
    // in opposite directions, and must give the same solid.
    const struct {
        const char* line;
        float volume;
        Vector3 center, size;
    } cases[] = {
        {"box 1 2 3 red", 6, {0, 1, 0}, {1, 2, 3}},
        {"box 1 2 3 red at 4 -.5 0 turn 90 stripe white .2 .4", 6, {4, 0.5f, 0}, {3, 2, 1}},
        {"box 2 3 2 red top 0 lean 2", 4, {0, 1.5f, 0.5f}, {2, 3, 3}},
        {"box 2 1 2 red round .5 rim .25 cap blue", 3.34f, {0, 0.5f, 0}, {2, 1, 2}},
        {"box 1 1 1 red at 2 0 0 repeat 2 0 0 3 mirror", 4, {0, 0.5f, 1.5f}, {5, 1, 4}},
        {"box 1 1 1 red at 0 0 2 ring 4 scale -1 2 1", 8, {0, 1, 0}, {5, 2, 5}},
        {"cyl 1 2 red sides 4 tilt 90", 4, {0, 0, 1}, {1.41f, 1.41f, 2}},
        {"outline 1 0 0 2 0 2 1 1 1 1 2 0 2 red", 3, {1, 0.5f, 1}, {2, 1, 2}},
        {"outline 1 0 2 1 2 1 1 2 1 2 0 0 0 red", 3, {1, 0.5f, 1}, {2, 1, 2}},
        {"lathe 0 -1 1 0 1 1 red sides 64", 4.19f, {0, 0, 0}, {2, 2, 2}},
        {"ball 1 red fine 3", 4.16f, {0, 0, 0}, {2, 2, 2}},
        {"roof 2 1 3 red", 3, {0, 0.5f, 0}, {2, 1, 3}},
        {"beam .5 1 1 0 5 1 0 red", 1, {3, 1, 0}, {4, 0.5f, 0.5f}},
        {"hull 10 2 1 steel cap teak stripe team", 25.4f, {0, 0.4f, 0}, {2, 2.3f, 10}},
    };
    std::string text;
    for (const auto& c : cases) text += "model M" + std::to_string(&c - cases) + "\n" + c.line + "\n";
    Write("Shapes.model", text);
    for (const auto& c : cases) {
        SCOPED_TRACE(c.line);
        const Mesh& mesh = MeshOf(Make("Shapes.model#M" + std::to_string(&c - cases)));
        EXPECT_NEAR(VolumeOf(mesh), c.volume, c.volume * 0.02f);
        EXPECT_THAT(mesh.bounds.center, IsCloseTo(c.center));
        EXPECT_THAT(mesh.bounds.size, IsCloseTo(c.size));
    }
}

TEST_F(ModelFileTest, VerticesCarryThePaintAndDarkenTowardsTheFoot) {
    // The team paint of Post turns red through the use in Red, and Lamp repaints what it takes
    // over from Red, so a replacement also reaches shapes that came from another model.
    Write("Paints.model", R"(
model Post
box 1 1 1 team
model Red
use Post paint red
model Lamp from Red
repaint red lamp
)");
    const auto firstVertexOf = [this](const std::string& model) {
        const Mesh& mesh = MeshOf(Make("Paints.model#" + model));
        EXPECT_LT(mesh.colors.front().r, mesh.colors.back().r);
        return std::tuple(mesh.coordinates[0].x, mesh.coordinates[0].y, mesh.colors[0].r > 2 * mesh.colors[0].b);
    };
    EXPECT_EQ(firstVertexOf("Post"), std::tuple(1.f, 0.f, false));
    EXPECT_EQ(firstVertexOf("Red"), std::tuple(0.f, 0.f, true));
    EXPECT_EQ(firstVertexOf("Lamp"), std::tuple(0.f, 1.f, false));
}

TEST_F(ModelFileTest, NamedLinesAndSlotsBecomeChildrenAndAPrefabAddsToThem) {
    Write("Guns.model", "model Gun\nbox 1 1 2 dark at 1 0 0\nslot attack at 0 0 1\n");
    Write("Ship.model", R"(
import Guns
model Ship
box 1 1 1 steel
use Gun at 3 1 0 turn 90 scale 2 mirror name Turret +MeshRenderer sortingOrder=3 receivesShadows=false
model Other
)");
    Write("Ship.prefab", R"({"from": "Ship.model", "components": {"DetailGroup": {}}})");
    const SceneObject& ship = Make("Ship.prefab");
    EXPECT_TRUE(ship.Get<DetailGroup>());
    // The named line is kept out of the ship's own mesh, which is just the steel box.
    EXPECT_THAT(MeshOf(ship).bounds.size, IsCloseTo(Vector3::One()));
    ASSERT_EQ(ship.GetTransform().ChildCount(), 2);
    for (const auto& [index, side, slot] : {std::tuple(0, 1.f, "Slot_attack"), {1, -1.f, "Slot_attack2"}}) {
        // For the right side, the centre of the gun's box goes from (1, 0.5, 0) to (2, 1, 0) by
        // the scale, to (0, 1, -2) by the turn and to (3, 2, -2) by the place. The slot ends at
        // (5, 1, 0) in the same way, and the volume grows from 2 to 2 * 8 = 16. The mirrored child
        // has x negated.
        const Transform& turret = *ship.GetTransform().Child(index);
        EXPECT_THAT(turret.Forward(), IsCloseTo(Vector3{side, 0, 0}));
        EXPECT_THAT(turret.Get<Renderer>()->WorldBounds().center, IsCloseTo(Vector3{3 * side, 2, -2}));
        EXPECT_NEAR(VolumeOf(MeshOf(turret.GetObject())), 16, 0.2);
        EXPECT_EQ(turret.Get<Renderer>()->sortingOrder, 3);
        EXPECT_THAT(turret.Find(slot)->Position(), IsCloseTo(Vector3{5 * side, 1, 0}));
    }
    EXPECT_EQ(Load("Ship.model#Ship"), Load("Ship.model"));
    EXPECT_EQ(Load("Ship.model#Missing"), nullptr);
}

TEST_F(ModelFileTest, CoarserLevelsDropSmallShapesAndOnlyCloseupsHaveTheSmallest) {
    Write("Tower.model", R"(
model Tower
levels .5 .2 .01
box 10 10 10 white
box .8 .8 .8 red at 0 10 0
box .2 .2 .2 red at 0 11 0
box 5 5 5 red at 0 12 0 closeup
model Close from Tower
closeup
)");
    const auto heightsOf = [this](const std::string& path) {
        std::vector<int> tenths;
        for (const auto& level : Make(path).Get<DetailGroup>()->levels)
            tenths.push_back(int(std::lround(level->renderers[0]->WorldBounds().size.y * 10)));
        return tenths;
    };
    // The tops of the boxes lie at 10, 10.8, 11.2 and 17. Ordinary levels leave out the closeup
    // box even at their finest, then lose the box of 0.2 and at last that of 0.8; in Close all
    // three levels reach 17.
    EXPECT_THAT(heightsOf("Tower.model"), ElementsAre(112, 108, 100));
    EXPECT_THAT(heightsOf("Tower.model#Close"), ElementsAre(170, 170, 170));
}

TEST_F(ModelFileTest, ScatteredThingsStandOnTheIslandBetweenTheirHeightsAndClearOfBuildings) {
    Write("Isle.model", R"(
model Mark
slot tree
model Isle
island 0 0 12 hills 5 0 6 4 at 100 0 0
box 6 1 6 white at 96 1 0 name House
scatter Mark 3000 heights .99 2
)");
    // A path without # means the model named like its file, even where another stands first in it.
    const SceneObject& isle = Make("Isle");
    EXPECT_NEAR(MeshOf(isle).bounds.Min().y, -4, 0.01);
    EXPECT_GT(MeshOf(isle).bounds.Max().y, 3.5);
    EXPECT_GT(isle.GetTransform().ChildCount(), 100);
    // The house has a name and is therefore a child, the first one; the scattered marks follow it.
    for (const Transform* tree : isle.GetTransform().Children().subspan(1)) {
        const Vector3 place = tree->Position();
        EXPECT_TRUE(std::abs(place.x - 96) > 3 || std::abs(place.z) > 3);
        // The vertex nearest on the map stands for the ground. The surface slopes between
        // vertices, hence the wide tolerance below.
        const auto ground = std::ranges::min(MeshOf(isle).vertices, {}, [&](const Vector3& vertex) {
            return std::hypot(vertex.x - place.x, vertex.z - place.z);
        });
        EXPECT_NEAR(place.y, ground.y, 0.8);
        EXPECT_TRUE(place.y >= 0.99f && place.y <= 2) << place.y;
    }
}

TEST_F(ModelFileTest, ABrokenModelIsRefusedWithFileLineAndReason) {
    const std::pair<const char*, const char*> cases[] = {
        {"bax 1 1 1 red", R"(2: unknown word "bax"; the nearest is "box")"},
        {"box 1 1 1 red tunr 3", R"(2: unknown word "tunr"; the nearest is "turn")"},
        {"ball 1 red windows 2", R"(2: unknown word "windows")"},
        {"box 1 1 red", R"(2: "box" takes width height depth colour)"},
        {"box 1 1 1", R"(2: "box" takes)"},
        {"box 1 1 1 red at 1 2", R"(2: "at" takes x y z)"},
        {"box 1 1 1e30 red", "2: 1e30 is too large"},
        {"cyl 1 1 red sides 9999", R"(2: "sides" takes)"},
        {"box 1 1 1 red stripe blue .8 .2", "2: the fractions of a stripe"},
        {"use", R"(2: "use" takes model)"},
        {"use Mast", R"(2: there is no model "Mast")"},
        {"use B\nmodel B\nuse C\nmodel C\nuse B", R"(6: "B" is used in a circle)"},
        {"ball 1 red fine 3 repeat 1000 1 0 0", "2: the model has over a million triangles"},
        {"use B ring 360 repeat 1000 0 0 0\nmodel B", "2: the model has too many shapes"},
        {"island 0 0 9000", "2: the island needs larger cells"},
        {"scatter B 10\nmodel B", R"(2: "scatter" needs an island)"},
        {"root +Renderer2", "2: there is no component class"},
        {"root +DetailGroup size=3", "2: "},
        {"material Missing.mat", "2: there is no "},
        {"import Missing", "2: there is no file of models"},
    };
    // Takes c by reference, since its number comes from its address within the table.
    const auto fileOf = [&](const auto& c) { return "Broken" + std::to_string(&c - cases); };
    for (const auto& c : cases) Write(fileOf(c) + ".model", "model " + fileOf(c) + "\n" + c.first + "\n");
    for (const auto& c : cases) {
        EXPECT_EQ(Load(fileOf(c)), nullptr) << c.first;
        // Emptying the complaints here lets each case demand exactly one of its own.
        EXPECT_THAT(std::exchange(world.complaints, {}), ElementsAre(HasSubstr(fileOf(c) + ".model:" + c.second)));
    }
}

}  // namespace
}  // namespace Engine::Models
