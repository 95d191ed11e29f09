/*
 * Checks the orders that reach the graphics device, the lending of textures, the reading of
 * pixels, and what materials and meshes work out for themselves. The fixture turns recording on at
 * construction. A drawing test then sets up a scene, steps the world, and has the recorded orders
 * turned into short words to compare with a whole frame. Reading the orders starts the record
 * afresh, so two frames can be compared one after the other in the same test.
 */
#include "engine/render/Graphics.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/render/GraphicsRecorder.h"
#include "engine/view/Camera.h"
#include "engine/view/Layers.h"
#include "engine/view/MeshRenderer.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class GraphicsTest : public testing::Test {
protected:
    GraphicsTest() { recorder.SetRecording(true); }

    static std::string NameOf(const std::shared_ptr<Texture>& texture) { return texture ? texture->name : "screen"; }

    /// What was ordered since the last call, in short.
    std::vector<std::string> Orders() {
        // A visitor with an overload for every kind of order: std::visit does not compile if a
        // kind has none, so a new one must be added here too. An empty string keeps an order out
        // of the list, as for UseView.
        struct {
            std::string operator()(const RenderTargets& targets) const { return "to " + NameOf(targets.colors[0]); }
            std::string operator()(const ClearTargets&) const { return "clear"; }
            std::string operator()(const UseView&) const { return ""; }
            std::string operator()(const UseClip&) const { return "clip"; }
            std::string operator()(const DrawBatch&) const { return "batch"; }
            std::string operator()(const DrawMesh& draw) const { return draw.material->name; }
            std::string operator()(const DrawRenderer& draw) const { return draw.renderer->GetObject().Name(); }
            std::string operator()(const FullScreenPass& pass) const {
                return NameOf(pass.source) + " > " + NameOf(pass.target);
            }
        } const describe;
        std::vector<std::string> names;
        for (const GraphicsOrder& order : recorder.Orders())
            if (std::string name = std::visit(describe, order); !name.empty()) names.push_back(std::move(name));
        // Starts the record anew, so the next call does not see these orders again. The names are
        // copies and stay valid.
        recorder.SetRecording(true);
        return names;
    }

    // Gives the object a material of its own, so the queue set here does not reach other objects.
    // The camera stays where it was created, so the distance along z alone decides what is near
    // and far.
    MeshRenderer& Put(const char* name, float distance, int queue) {
        SceneObject& object = SceneObject::Create(name);
        object.GetTransform().SetPosition({0, 0, distance});
        auto& renderer = object.Add<MeshRenderer>();
        const auto material = std::make_shared<Material>("Lit");
        material->queue = queue;
        renderer.SetMaterial(material);
        return renderer;
    }

    // Must stay the first member: the references below are taken from it, and members are
    // initialised in the order of declaration.
    TestWorld world;
    Graphics& graphics = world.Service<Graphics>();
    // The cast of a reference throws std::bad_cast if the world uses another device, so a wrong
    // set-up fails at once.
    GraphicsRecorder& recorder = dynamic_cast<GraphicsRecorder&>(graphics.Device());
};

// Opaque things come nearest first, 20 before 40, and transparent ones farthest first, 50 before
// 10. Sorting layer and sorting order go before distance. The objects are created in another order
// than expected, so the result cannot come from the order of creation.
TEST_F(GraphicsTest, ACameraDrawsInOrderWithCommandListsInBetween) {
    Camera& camera = SceneObject::Create("camera").Add<Camera>();
    Put("far smoke", 50, Shader::Transparent);
    Put("near smoke", 10, Shader::Transparent);
    Put("far ship", 40, Shader::Opaque);
    Put("near ship", 20, Shader::Opaque);
    // At distance 5 the flag would be drawn last of the transparent things; the order -1 brings it
    // before both clouds of smoke.
    Put("flag", 5, Shader::Transparent).sortingOrder = -1;
    // Sky stands before Default, so the cloud with order 9 still precedes the flag with order -1:
    // the layer is compared first.
    world.Service<SortingLayers>().names = {"Sky", "Default"};
    auto& cloud = Put("cloud", 5, Shader::Transparent);
    cloud.sortingLayer = "Sky";
    cloud.sortingOrder = 9;
    const auto main = graphics.Borrow(64, 64, 32);
    main->name = "main";
    camera.targetTexture = main;

    const auto list = std::make_shared<CommandList>();
    // The missing target means the screen, hence "main > screen" in the expected list.
    list->Add(FullScreenPass{main, nullptr});
    camera.commands.push_back({CameraCommands::At::AfterTransparent, list});
    const auto marker = std::make_shared<Material>("Marker");
    graphics.DrawInFrame({.material = marker});
    world.Step();
    EXPECT_THAT(Orders(), ElementsAre("to main", "clear", "Marker", "near ship", "far ship", "cloud", "flag",
                                      "far smoke", "near smoke", "main > screen", "to screen"));
    // The second frame lacks the clearing and the pass because both are switched off here.
    // "Marker" is missing too, since DrawInFrame counts for one frame.
    camera.commands.clear();
    camera.clearMode = ClearMode::Nothing;
    world.Step();
    EXPECT_THAT(Orders(), ElementsAre("to main", "near ship", "far ship", "cloud", "flag", "far smoke", "near smoke",
                                      "to screen"));
}

TEST_F(GraphicsTest, LendsTexturesAgainOnceTheyAreBack) {
    auto first = graphics.Borrow(128, 128, 24);
    first->name = "flag";
    const RenderTexture* const memory = first.get();
    // GiveBack empties the pointer it is handed, so a second owner is needed to return the same
    // texture twice.
    const auto stale = first;
    auto other = graphics.Borrow(128, 128, 24);
    EXPECT_NE(other.get(), memory);
    graphics.GiveBack(first);
    EXPECT_EQ(first, nullptr);
    // The pointer is null by now. That is accepted without a complaint, and the count stays at
    // one, for the other texture.
    graphics.GiveBack(first);
    EXPECT_EQ(graphics.LentTextures(), 1);
    auto twice = stale;
    graphics.GiveBack(twice);
    // A single complaint, about the second return. It can quote the name because that is still
    // there; lending the texture again clears it, as seen below.
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("\"flag\"")));

    const auto again = graphics.Borrow(128, 128, 24);
    EXPECT_EQ(again.get(), memory);
    EXPECT_EQ(again->name, "");
    EXPECT_NE(graphics.Borrow(128, 64, 24).get(), memory);
}

TEST_F(GraphicsTest, PixelsCanBeReadWhereTheyAreKnown) {
    auto target = graphics.Borrow(2, 2);
    // Kept so that the targets can be put back before the copy at the end.
    const RenderTargets before = graphics.Targets();
    graphics.Run(RenderTargets{{target}});
    graphics.Run(ClearTargets{.color = {1, 1, 1, 0}});
    Texture picture(2, 1);
    // The size of the area comes from the picture, 2 by 1, so this reads the row at y = 0.
    graphics.ReadPixels(0, 0, picture);
    EXPECT_THAT(picture.pixels, ElementsAre(Pixel{255, 255, 255, 0}, Pixel{255, 255, 255, 0}));

    const auto emblem = std::make_shared<Material>("Emblem");
    emblem->Set("_Color", Color{1, 0, 0, 1});
    // Does in memory what the shader would draw. In a target 2 pixels wide, index 3 is x = 1, y =
    // 1, so the next read, of row 1, finds white and then red.
    emblem->GetShader()->paint = [](const Material& material, const Texture*, Texture& into) {
        into.pixels[3] = {std::uint8_t(material.GetColor("_Color").r * 255), 0, 0, 255};
    };
    graphics.Run(FullScreenPass{nullptr, target, emblem});
    graphics.ReadPixels(0, 1, picture);
    EXPECT_THAT(picture.pixels, ElementsAre(Pixel{255, 255, 255, 0}, Pixel{255, 0, 0, 255}));

    graphics.Run(before);
    const auto copy = graphics.Borrow(4, 4);
    // Without a material the source is copied and stretched, here from 2 by 2 to 4 by 4. The last
    // pixel therefore comes from the red corner.
    graphics.Run(FullScreenPass{target, copy});
    EXPECT_EQ(copy->pixels.size(), 16u);
    EXPECT_EQ(copy->pixels.back(), (Pixel{255, 0, 0, 255}));
}

TEST_F(GraphicsTest, AMaterialStartsFromItsShaderAndIsCopiedWhole) {
    // The shader must be prepared before the material is made, because the constructor takes
    // defaults and queue from it.
    const auto& shader = world.Service<Shaders>().Find("Water");
    shader->defaults.Set("_DeepWaterColor", Color{0, 0, 1, 1});
    shader->queue = Shader::Transparent;
    Material water("Water");
    EXPECT_TRUE(water.Has("_DeepWaterColor"));
    EXPECT_EQ(water.queue, Shader::Transparent);
    EXPECT_EQ(water.Number("_DeepWaterColor"), 0) << "a colour is no number";

    water.SetArea("_MainTex", {0.125f, 0.125f}, {0.5f, 0});
    // Set after the area on purpose: a new texture must leave the offset of its name as it was.
    water.Set("_MainTex", std::make_shared<Texture>(8, 8));
    water.SetKeyword("FOAM", true);
    // Changes to the copy must not reach the first material, neither its keywords nor its values.
    Material copy = water;
    copy.SetKeyword("FOAM", false);
    copy.Set("_DeepWaterColor", Color{1, 0, 0, 1});
    EXPECT_EQ(copy.AreaOffset("_MainTex"), (Vector2{0.5f, 0}));
    EXPECT_TRUE(water.HasKeyword("FOAM"));
    EXPECT_EQ(water.GetColor("_DeepWaterColor").b, 1);
}

TEST(MeshTest, FindsNormalsAndBounds) {
    Mesh quad;
    quad.vertices = {{0, 0, 0}, {0, 2, 0}, {2, 2, 0}, {2, 0, 0}};
    // Two triangles that share the edge from corner 0 to corner 2. For the first, (0, 2, 0) × (2,
    // 2, 0) is (0, 0, -4), which gives the normal (0, 0, -1).
    quad.triangles = {{0, 1, 2, 2, 3, 0}};
    quad.FindNormals();
    quad.FitBounds();
    EXPECT_THAT(quad.normals, testing::Each(Vector3(0, 0, -1)));
    // Centre and full size, not half of it: the corners run from 0 to 2, so the centre is 1 and
    // the size 2.
    EXPECT_EQ(quad.bounds, (Bounds{{1, 1, 0}, {2, 2, 0}}));
}

}  // namespace
}  // namespace Engine
