/*
 * Draws small user interfaces on an offscreen screen and compares the pixels with rows of letters,
 * the top row first. A graphic is placed from the lower left corner of its parent, so the places
 * of nested ones add up. A test builds its canvases, steps the world by a frame and reads the
 * screen. Larger pictures are not spelled but compared with each other, pixel by pixel. No test
 * may leave a complaint behind in the world.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/artwork/Skin.h"
#include "engine/assets/Assets.h"
#include "engine/ui/CanvasBatches.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiEvents.h"
#include "opengl/DrawnWorld.h"

namespace Engine {
namespace {

using testing::ElementsAre;

class CanvasPixelsTest : public testing::Test {
protected:
    static constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1};

    // Runs after the body of each test, while the world still exists. A test that provokes a
    // complaint has to take it out of the list before it ends.
    ~CanvasPixelsTest() override { EXPECT_THAT(world.complaints, testing::IsEmpty()); }

    // A canvas without a camera lies over those that have one, although its mode is the same.
    static Canvas& MakeCanvas(Camera* camera = nullptr) {
        SceneObject& object = SceneObject::Create("Canvas");
        object.Add<GraphicRaycaster>();
        // Adding the raycaster brings a canvas along, so there is one to get.
        Canvas& made = *object.Get<Canvas>();
        made.SetWorldCamera(camera);
        made.SetMode(Canvas::Mode::ScreenCamera);
        return made;
    }
    /// Where the camera of the windows stands.
    static Camera& MakeFarCamera() {
        Camera& camera = SceneObject::Create("Camera").Add<Camera>();
        camera.flat = true;
        // So far out, neighbouring floats are about 0.001 apart, which is enough to upset edges
        // that are not set on whole pixels.
        camera.GetTransform().SetPosition({-10000, -10000, 0});
        return camera;
    }
    // The place may be negative or larger than the parent; only a mask cuts it off.
    template <class T = Image>
    static T& Put(const Component& parent, const Rect& place, const Color& color = Color::White()) {
        T& made = SceneObject::Create("Graphic", &parent.GetObject()).Add<T>();
        made.GetRect().SetEdge(Edge::Left, place.min.x, place.size.x);
        made.GetRect().SetEdge(Edge::Bottom, place.min.y, place.size.y);
        made.SetColor(color);
        return made;
    }
    /// A mask whose left half is open.
    static Image& PutHalfMask(const Component& parent, const Rect& place) {
        const auto sprite = std::make_shared<Sprite>();
        sprite->texture = std::make_shared<Texture>(2, 1);
        // Only the alpha differs: the left pixel is opaque, the right one clear. Point filtering
        // keeps the border between them sharp when the sprite is stretched.
        sprite->texture->pixels = {{255, 255, 255, 255}, {255, 255, 255, 0}};
        sprite->texture->filter = Texture::Filter::Point;
        sprite->rect.size = {2, 1};
        Image& image = Put(parent, place);
        image.SetSprite(sprite);
        image.GetObject().Add<Mask>().showMaskGraphic = false;
        return image;
    }
    /// A bit of everything, at places between pixels.
    void PutPanel(const Canvas& parent) {
        Image& panel = Put(parent, {{10.3f, 5.6f}, {150, 60}});
        panel.SetSprite(std::make_shared<SkinSprite>(Skin{.fill = {Blue, Red}, .edge = {Green}, .radius = 6}));
        Put(panel, {{4.2f, 4.1f}, {24, 24}}).SetSprite(world.Service<Assets>().LoadNow<Sprite>("Symbols/anchor"));
        Put(panel, {{0, 30}, {150, 1}});
        Put<Text>(panel, {{30.4f, 3.3f}, {100, 25}}).SetText("<u>Fleet</u> 港 🚢");
    }
    void Resize(int width, int height) { world.Service<Device>().screen.Resize(width, height); }
    std::vector<std::string> Drawn() {
        world.Step();
        return world.SpellScreen();
    }
    std::vector<Pixel> DrawnPixels() {
        world.Step();
        return world.graphics.ReadScreen().pixels;
    }

    // The world must stay before the canvas: members are made in this order, and the canvas is an
    // object in that world.
    DrawnWorld world{8, 4};
    Canvas& canvas = MakeCanvas();
};

TEST_F(CanvasPixelsTest, ColourTintAndGroupsMultiply) {
    // (1, 1, 0) times the tint (0, 1, 1) leaves (0, 1, 0), which is green.
    Put(canvas, {{0, 0}, {2, 4}}, {1, 1, 0, 1}).SetTint({0, 1, 1, 1});
    Image& faded = Put(canvas, {{2, 0}, {2, 4}}, Red);
    faded.GetObject().Add<CanvasGroup>().SetAlpha(0.5f);
    // The place adds up to column 4. The parent's group halves this blue too, while the next one
    // ignores that group and stays at full strength in columns 6 and 7. The inactive white one
    // would cover everything if it were drawn.
    Put(faded, {{2, 0}, {2, 4}}, Blue);
    Put(faded, {{4, 0}, {2, 4}}, Blue).GetObject().Add<CanvasGroup>().ignoreParentGroups = true;
    Put(canvas, {{0, 0}, {8, 4}}).GetObject().SetActive(false);
    EXPECT_THAT(Drawn(), testing::Each("GGrrbbBB"));
}

TEST_F(CanvasPixelsTest, MasksNest) {
    Image& outer = Put(canvas, {{1, 1}, {6, 2}}, Blue);
    outer.GetObject().Add<Mask>();
    // Starts at (4, 2) on the screen and would reach far beyond, but the outer mask ends at (7,
    // 3), which leaves three green pixels. The red child covers x up to 5, so just the first of
    // them turns red.
    Image& inner = Put(outer, {{3, 1}, {9, 9}}, Green);
    inner.GetObject().Add<Mask>();
    Put(inner, {{-9, -9}, {10, 20}}, Red);
    Put(outer, {{-9, -9}, {10, 10}});
    Put(canvas, {{7, 0}, {1, 1}}, Red);
    EXPECT_THAT(Drawn(), ElementsAre("........", ".BBBRGG.", ".WBBBBB.", ".......R"));
}

TEST_F(CanvasPixelsTest, ShapedMasksNestAndLeaveNothingBehind) {
    // Open in columns 0 to 3 of the upper three rows. The inner mask is open in columns 2 to 5, so
    // its red child is left with columns 2 and 3.
    Image& outer = PutHalfMask(canvas, {{0, 1}, {8, 3}});
    Put(outer, {{0, -1}, {8, 4}}, Blue);
    Put(PutHalfMask(outer, {{2, 1}, {8, 2}}), {{-9, -9}, {20, 20}}, Red);
    // Comes after the inner mask and must again be limited by the outer one alone, hence four
    // green pixels. The second mask on the canvas overlaps the closed half of the first and must
    // find no trace of it.
    Put(outer, {{0, 2}, {8, 1}}, Green);
    Put(PutHalfMask(canvas, {{4, 0}, {4, 2}}), {{-9, -9}, {20, 20}});
    EXPECT_THAT(Drawn(), ElementsAre("GGGG....", "BBRR....", "BBBBWW..", "....WW.."));
}

TEST_F(CanvasPixelsTest, ATurnedMaskCutsAsItIsTurned) {
    Image& mask = Put(canvas, {{2, 1}, {4, 2}});
    mask.GetObject().Add<Mask>();
    // The mask covers x from 2 to 6 and y from 1 to 3. Turned about its centre (4, 2), it covers x
    // from 3 to 5 and the full height.
    mask.GetRect().SetLocalEulerAngles({0, 0, 90});
    Put(mask, {{-9, -9}, {20, 20}}, Red);
    EXPECT_THAT(Drawn(), testing::Each("...RR..."));
}

TEST_F(CanvasPixelsTest, WhatIsSeenOnTopIsWhatIsHit) {
    world.Service<SortingLayers>().names.push_back("Window");
    Camera& camera = MakeFarCamera();
    // From front to back, each one wider than the one before.
    Image& mask = Put(canvas, {{7, 0}, {1, 1}}, Color::Clear());
    mask.raycastTarget = false;
    mask.GetObject().Add<Mask>();
    Image& popUp = Put(mask, {{-7, 0}, {1, 4}}, Red);
    // With its own sorting, the pop-up leaves the mask as well as the order of its parent: it
    // shows in column 0 although the mask is open in column 7 only.
    popUp.GetObject().Add<Canvas>().overrideSorting = true;
    Image& overlay = Put(canvas, {{0, 0}, {2, 4}}, Green);
    Canvas &inLayer = MakeCanvas(&camera), &numbered = MakeCanvas(&camera), &near = MakeCanvas(&camera);
    Canvas &earlier = MakeCanvas(&camera), &later = MakeCanvas(&camera);
    inLayer.sortingLayerName = "Window";
    numbered.sortingOrder = 1;
    near.SetPlaneDistance(50);
    // The braces are evaluated in order, so the graphic of the later canvas is made before that of
    // the earlier one. It still lies on top, which shows that the order of the canvases counts,
    // not that of their graphics.
    const Image* const images[] = {&popUp,
                                   &overlay,
                                   &Put(inLayer, {{0, 0}, {3, 4}}, Blue),
                                   &Put(numbered, {{0, 0}, {4, 4}}),
                                   &Put(near, {{0, 0}, {5, 4}}, Red),
                                   &Put(later, {{0, 0}, {6, 4}}, Green),
                                   &Put(earlier, {{0, 0}, {8, 4}}, Blue)};
    EXPECT_THAT(Drawn(), testing::Each("RGBWRGBB"));
    // Each image sticks out by at least one column from under those before it, so column x belongs
    // to images[x] both in the picture and for the pointer.
    for (std::size_t x = 0; x < std::size(images); ++x)
        EXPECT_EQ(world.Service<UiEvents>().HitsAt({float(x) + 0.5f, 2}).at(0).object.Get(), &images[x]->GetObject())
            << x;
}

TEST_F(CanvasPixelsTest, AHiddenWindowIsSkippedAndFitsTheScreenWhenItComesBack) {
    Canvas& window = MakeCanvas(&MakeFarCamera());
    Image& corner = Put(window, {{0, 0}, {1, 1}}, Red);
    // Ties the corner to the right edge, so that its column tells how wide the window is. The bar
    // goes behind it as the first sibling.
    corner.GetRect().SetEdge(Edge::Right, 0, 1);
    Put(window, {{-1e6f, 0}, {2e6f, 1}}, Blue).GetTransform().SetAsFirstSibling();
    const Vector3 shown = window.GetTransform().Position();
    window.SetMode(Canvas::Mode::World);
    // The bar reaches far beyond both sides of the window, yet it does not keep the window drawn
    // once the window itself has been moved away.
    window.GetTransform().SetPosition(shown + Vector3{20000, 0, 0});
    EXPECT_THAT(Drawn(), testing::Each("........"));
    // The size changes while the window is out of sight, once even to nothing. Back in its place,
    // the corner is in column 3 of 4 instead of column 7 of 8.
    Resize(0, 0);
    world.Step();
    Resize(4, 3);
    world.Step();
    window.GetTransform().SetPosition(shown);
    EXPECT_THAT(Drawn(), ElementsAre("....", "....", "BBBR"));
}

TEST_F(CanvasPixelsTest, ACanvasInTheWorldIsMaskedAndSeenAtItsSize) {
    Camera& camera = SceneObject::Create("Camera").Add<Camera>();
    camera.flat = true;
    // Half the height in units, so 4 units fill 4 rows and a pixel is one unit. The canvas of 8 x
    // 4 at half scale covers columns 2 to 5 of the two middle rows; the red ends at 6 of its 8
    // units, which leaves columns 2 to 4.
    camera.flatSize = 2;
    canvas.SetMode(Canvas::Mode::World);
    canvas.GetTransform().SetPosition({0, 0, 10});
    canvas.GetTransform().SetLocalScale({0.5f, 0.5f, 1});
    canvas.GetObject().Add<Mask>();
    Put(canvas, {{-9, -9}, {15, 20}}, Red);
    EXPECT_THAT(Drawn(), ElementsAre("........", "..RRR...", "..RRR...", "........"));
}

TEST_F(CanvasPixelsTest, PixelsStayTheSameFarFromTheOriginAndBetweenPixels) {
    Resize(301, 121);
    canvas.SetScaleFactor(1.5f);
    PutPanel(canvas);
    const std::vector<Pixel> overlay = DrawnPixels();
    // Makes sure that the panel was drawn at all, since two empty pictures would be equal too.
    EXPECT_GT(std::ranges::count(overlay, Pixel{255, 255, 255, 255}), 500);

    canvas.SetWorldCamera(&MakeFarCamera());
    // At a scale of 1.5 this is a shift of 0.015 pixels, on top of the way to the far camera.
    // Neither may change a single pixel.
    canvas.GetTransform().Child(0)->SetLocalPosition(canvas.GetTransform().Child(0)->LocalPosition() +
                                                     Vector3{0.01f, 0.01f});
    EXPECT_TRUE(DrawnPixels() == overlay);
}

TEST_F(CanvasPixelsTest, PanelsTextsAndIconsAreOneDrawingAlsoAfterTheAtlasWasTidied) {
    Resize(200, 80);
    PutPanel(canvas);
    PutPanel(canvas);
    const std::vector<Pixel> before = DrawnPixels();
    Atlas& atlas = world.Service<Atlas>();
    Texture rubbish(2000, 2000);
    rubbish.pixels.resize(2000 * 2000);
    // So large a picture makes the atlas give up its pages in the next step. The frame after that
    // has to fill it again and look the same.
    atlas.Add(rubbish);
    world.Step();
    EXPECT_EQ(atlas.PageCount(), 0);
    EXPECT_TRUE(DrawnPixels() == before);

    CanvasBatches batches(world);
    batches.Gather(canvas, CanvasBatches::Pixels::OfScreen);
    // An assertion that stops the test, because the next line reads the first batch.
    ASSERT_EQ(batches.All().size(), 1u);
    EXPECT_EQ(batches.All()[0].texture, atlas.FirstPage().get());
}

TEST_F(CanvasPixelsTest, ASkinKeepsItsEdgeAndCornersWhenABarIsShortened) {
    Resize(12, 5);
    // The place is drawn from the whole pixel 0. Three quarters of 12 columns are 9, so the right
    // edge moves to column 8 instead of being cut off.
    Image& bar = Put(canvas, {{0.4f, 0.4f}, {12, 5}});
    bar.SetSprite(std::make_shared<SkinSprite>(Skin{.fill = {Blue}, .edge = {Red}}));
    bar.SetType(Image::Type::Sliced);
    bar.SetFill(Image::FillMethod::Horizontal);
    bar.SetFillAmount(0.75f);
    EXPECT_THAT(Drawn(), ElementsAre("RRRRRRRRR...", "RBBBBBBBR...", "RBBBBBBBR...", "RBBBBBBBR...", "RRRRRRRRR..."));
}

TEST_F(CanvasPixelsTest, PicturesMaterialsAndMissingSprites) {
    const auto glass = std::make_shared<Texture>(1, 1);
    glass->pixels = {{0, 255, 0, 128}};
    Put<RawImage>(canvas, {{0, 0}, {2, 4}}).SetTexture(glass);
    const auto blue = std::make_shared<Material>("Unlit");
    blue->Set("_Color", Blue);
    Put(canvas, {{2, 0}, {2, 4}}).material = blue;
    // A sprite without a texture is drawn in magenta. Two frames are stepped, but a single
    // complaint is expected, and taking it out satisfies the check at the end.
    Put(canvas, {{4, 0}, {4, 4}}).SetSprite(std::make_shared<Sprite>());
    EXPECT_THAT(Drawn(), testing::Each("ggBBMMMM"));
    world.Step();
    EXPECT_THAT(std::exchange(world.complaints, {}), ElementsAre(testing::HasSubstr("no picture")));
}

}  // namespace
}  // namespace Engine
