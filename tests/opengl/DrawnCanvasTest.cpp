/*
 * Follows canvases, masks and cameras through whole frames down to the letters of the pixels. A
 * test sets up its objects, and Frame steps the world once and spells the screen from the top row.
 * Places count upwards from the lower left corner, so the last expected row is y = 0. What is
 * drawn into a texture by a camera can be shown by a canvas in the same frame.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/render/ShaderSource.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/view/Camera.h"
#include "engine/view/MeshRenderer.h"
#include "opengl/DrawnWorld.h"

namespace Engine {
namespace {

using testing::ElementsAre;

/// From canvases to the pixels of a screen of 12 x 8.
class DrawnCanvasTest : public testing::Test {
protected:
    static constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1};

    // The world is still alive here, so complaints from any frame of the test are caught.
    ~DrawnCanvasTest() override { EXPECT_THAT(world.complaints, testing::IsEmpty()); }

    // Left in its first mode, the canvas is an overlay on the screen and needs no camera.
    static Canvas& AddCanvas(int order = 0) {
        auto& canvas = SceneObject::Create("canvas").Add<Canvas>();
        canvas.sortingOrder = order;
        return canvas;
    }

    /// The place counts from the parent's lower left corner.
    template <class Kind = Image>
    static Kind& Add(Component& parent, const Rect& place, const Color& color) {
        auto& graphic = SceneObject::Create("graphic", &parent.GetObject()).Add<Kind>();
        graphic.GetRect().SetEdge(Edge::Left, place.min.x, place.size.x);
        graphic.GetRect().SetEdge(Edge::Bottom, place.min.y, place.size.y);
        graphic.SetColor(color);
        return graphic;
    }

    /// Two rows of two pixels, from the top.
    static std::shared_ptr<Texture> FourPixels(const std::array<Color, 4>& colors) {
        const auto texture = std::make_shared<Texture>(2, 2);
        // A texture keeps its bottom row first, so the lower two colours go in front.
        texture->pixels = {ToPixel(colors[2]), ToPixel(colors[3]), ToPixel(colors[0]), ToPixel(colors[1])};
        texture->filter = Texture::Filter::Point;
        return texture;
    }

    /// A mask that is open but for its upper right quarter.
    static Image& AddShapedMask(Component& parent, const Rect& place, const Color& color) {
        Image& image = Add(parent, place, color);
        const auto sprite = std::make_shared<Sprite>();
        // The second colour is the upper right pixel. Stretched over the place without smoothing,
        // it closes exactly that quarter.
        sprite->texture = FourPixels({Color::White(), Color::Clear(), Color::White(), Color::White()});
        sprite->rect = {{}, {2, 2}};
        image.SetSprite(sprite);
        image.GetObject().Add<Mask>();
        return image;
    }

    std::vector<std::string> Frame() {
        world.Step();
        return world.SpellScreen();
    }

    DrawnWorld world{12, 8};
};

TEST_F(DrawnCanvasTest, WhatEndsWithTheFrameHasMadeRoomForItsSuccessor) {
    // Destroyed before the first step, the graphic must already be missing from the frame in which
    // it ends.
    Add(AddCanvas(), {{0, 0}, {12, 8}}, Red).GetObject().Destroy();
    EXPECT_THAT(Frame(), testing::Each("............"));
}

TEST_F(DrawnCanvasTest, MasksInsideEachOtherLeaveWhatAllOfThemLetThrough) {
    Canvas& canvas = AddCanvas();
    // Open everywhere except x and y from 4 to 8. This hole also cuts the square, which would
    // cover x from 1 to 11 and y from 1 to 7.
    Image& outer = AddShapedMask(canvas, {{0, 0}, {8, 8}}, Blue);
    Image& square = Add(outer, {{1, 1}, {10, 6}}, Green);
    square.GetObject().Add<Mask>();
    // Lies at (2, 0) on the screen with its hole at x from 4 to 6 and y from 2 to 4. The red
    // inside fills the rest of it but for the row y = 0, which the square cuts off. The mask's own
    // white stays hidden.
    Image& inner = AddShapedMask(square, {{1, -1}, {4, 4}}, Color::White());
    inner.GetObject().Get<Mask>()->showMaskGraphic = false;
    Add(inner, {{-20, -20}, {50, 50}}, Red);
    // Belongs to the outer mask again: of its 12 columns, 4 are left at y = 5, and it lies over
    // the green square. The last red one is outside all masks and keeps its 3 columns.
    Add(outer, {{0, 5}, {12, 1}}, Color::White());
    Add(canvas, {{7, 0}, {3, 1}}, Red);
    EXPECT_THAT(Frame(), ElementsAre("BBBB........",  //
                                     "BGGG........",  //
                                     "WWWW........",  //
                                     "BGGG........",  //
                                     "BGRRGGGG....",  //
                                     "BGRRGGGG....",  //
                                     "BGRRRRGG....",  //
                                     "BBBBBBBRRR.."));
}

TEST_F(DrawnCanvasTest, WindowsLieInTheirOrderAndOverlaysOverCameras) {
    Camera& camera = SceneObject::Create("camera").Add<Camera>();
    const auto inView = [&](int order) -> Canvas& {
        Canvas& canvas = AddCanvas(order);
        canvas.SetMode(Canvas::Mode::ScreenCamera);
        canvas.SetWorldCamera(&camera);
        return canvas;
    };
    Add(AddCanvas(1), {{0, 0}, {2, 8}}, Red);
    Canvas& low = AddCanvas(0);
    Add(low, {{0, 0}, {4, 8}}, Green);
    // An order of 9 does not lift a canvas with a camera over an overlay of order 0; it counts
    // only among those with the same camera, where blue covers white.
    Add(inView(9), {{0, 0}, {6, 8}}, Blue);
    Add(inView(8), {{0, 0}, {8, 8}}, Color::White());
    // Half black over white gives 'w' in column 7; over the empty column 8 it stays black.
    Add(AddCanvas(2), {{7, 0}, {2, 8}}, {0, 0, 0, 0.5f});
    EXPECT_EQ(Frame()[0], "RRGGBBWw....");
    // The order is read anew for each frame: green now lies over the red canvas of order 1.
    low.sortingOrder = 5;
    EXPECT_EQ(Frame()[0], "GGGGBBWw....");
}

TEST_F(DrawnCanvasTest, AMeshGoesThroughARenderTextureAndAShaderFileIntoARawImage) {
    const auto mesh = std::make_shared<Mesh>();
    // Clockwise as the camera sees it, which makes this the front.
    mesh->vertices = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
    mesh->coordinates = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    mesh->triangles = {{0, 1, 2, 2, 3, 0}};
    mesh->FitBounds();
    auto& flag = SceneObject::Create("flag").Add<MeshRenderer>();
    flag.mesh = mesh;
    flag.SetMaterial(std::make_shared<Material>("Unlit"));
    flag.values.Set("_MainTex", FourPixels({Red, Green, Blue, Color::White()}));

    const auto seen = world.graphics.Borrow(8, 4, 24), inverted = world.graphics.Borrow(8, 4);
    Camera& camera = SceneObject::Create("camera").Add<Camera>();
    camera.GetTransform().SetPosition({0, 0, -1});
    // From a distance of 1 the camera sees 1 unit up and down and, at 8 x 4, 2 units to each side.
    // The flag fills the full height and the 4 middle columns of 8.
    camera.fieldOfView = 90.0f;
    camera.targetTexture = seen;

    world.folder.Write("Invert.glsl", R"(varying vec2 place;
        #ifdef VERTEX
        void main() { place = coordinate; gl_Position = vec4(position, 1); }
        #else
        uniform sampler2D _MainTex;
        out vec4 result;
        void main() { result = vec4(1 - texture(_MainTex, place).rgb, 1); }
        #endif)");
    const auto invert = std::make_shared<Shader>();
    invert->name = "Invert";
    ShaderSource::Read(world.folder.path, *invert);
    const auto effect = std::make_shared<CommandList>();
    effect->Add(FullScreenPass{seen, inverted, std::make_shared<Material>(invert)});
    // At this point the flag is already in the texture, so the pass can invert it before the
    // canvas shows the result. Red becomes cyan, green magenta, blue yellow, white black, and the
    // empty surroundings white.
    camera.commands.push_back({CameraCommands::At::AfterTransparent, effect});

    // The image is as large as the texture, so each pixel is shown once, moved 1 to the right and
    // 3 up.
    Add<RawImage>(AddCanvas(), {{1, 3}, {8, 4}}, Color::White()).SetTexture(inverted);
    EXPECT_THAT(Frame(), ElementsAre("............",  //
                                     ".WWCCMMWW...",  //
                                     ".WWCCMMWW...",  //
                                     ".WWYY..WW...",  //
                                     ".WWYY..WW...",  //
                                     "............",  //
                                     "............",  //
                                     "............"));
}

}  // namespace
}  // namespace Engine
