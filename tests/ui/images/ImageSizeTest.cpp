/*
 * Checks the geometry of images that must cover an area: their parent, the screen, or a frame
 * within which they are dragged and zoomed. The first two are sized when a sprite is set, from the
 * sprite's proportions. The third is driven by simulated mouse and touch input, and each gesture
 * goes on from the position and scale the last one left. A final test cuts a framed part out of
 * the screen and reads the saved picture back.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/Files.h"
#include "engine/input/Input.h"
#include "engine/render/Picture.h"
#include "ui/images/ImageCropper.h"
#include "ui/images/ImageFullParent.h"
#include "ui/images/ImageMoveAndDownsizing.h"
#include "ui/images/ImageResizer.h"
#include "ui/windows/WindowWorld.h"

namespace {

using Engine::Vector2;

std::shared_ptr<Engine::Sprite> SpriteOf(Vector2 size) {
    auto sprite = std::make_shared<Engine::Sprite>();
    sprite->rect.size = size;
    return sprite;
}

TEST(ImageFullParentTest, TheImageCoversItsParent) {
    Engine::UiWorld world;
    auto& parent = world.Make<Engine::Image>("parent", {{0, 0}, {100, 100}});
    auto& image = world.Make<ImageFullParent>("image", {{0, 0}, {10, 10}}, &parent.GetObject());
    // The parent is 100 by 100. A sprite that covers it keeps its size; a smaller one grows by the
    // larger of the two ratios. For 50 by 10 these are 2 and 10, which gives 500 by 100.
    for (const auto& [sprite, expected] : {std::pair{Vector2{200, 100}, Vector2{200, 100}},
                                           {{100, 200}, {100, 200}},
                                           {{50, 10}, {500, 100}},
                                           {{7, 7}, {100, 100}}}) {
        image.SetSprite(SpriteOf(sprite));
        EXPECT_EQ(image.GetTransform().AsRect()->SizeDelta(), expected);
    }
}

TEST(ImageResizerTest, TheImageCoversTheScreen) {
    Engine::UiWorld world;
    auto& image = world.Make<ImageResizer>("image", {{0, 0}, {10, 10}});
    const Engine::RectTransform& rect = *image.GetTransform().AsRect();
    world.Service<Engine::Device>().screen.Resize(1920, 1080);
    image.SetSprite(SpriteOf({1920, 1080}));
    EXPECT_EQ(rect.SizeDelta(), Vector2(10, 10)) << "its proportions are right already";
    image.SetSprite(SpriteOf({1000, 1000}));
    EXPECT_EQ(rect.SizeDelta(), Vector2(1920, 1920));
    world.Service<Engine::Device>().screen.Resize(960, 960);
    // The screen of 960 by 960 counts as 1920 by 1920 units here. A sprite twice as wide as high
    // must be 1920 high to cover it, and so 3840 wide.
    image.SetSprite(SpriteOf({200, 100}));
    EXPECT_EQ(rect.SizeDelta(), Vector2(3840, 1920));
}

TEST(ImageMoveAndDownsizingTest, TheImageCoversItsFrameHoweverItIsZoomedAndDragged) {
    Engine::UiWorld world;
    // Image and frame share their centre. The image is 200 wider and 100 higher, so it can move by
    // 100 and 50 either way before the frame shows an edge.
    auto& frame = world.Make<Engine::Image>("frame", {{400, 200}, {200, 100}});
    auto& image = world.Make<ImageMoveAndDownsizing>("image", {{300, 150}, {400, 200}});
    image.ScaleLimit = frame.GetRect();
    auto& input = world.Service<Engine::Input>();
    const auto place = [&] {
        const Engine::Vector3 position = image.GetTransform().LocalPosition();
        return Vector2(position.x, position.y);
    };
    const auto drag = [&](Vector2 from, Vector2 to) {
        input.MouseMove(from);
        // The step makes the new mouse position known before the drag takes it as its start.
        world.Step();
        image.OnBeginDrag();
        input.MouseMove(to);
        world.Step();
        image.OnDrag();
        image.OnEndDrag();
        return place();
    };
    EXPECT_EQ(drag({500, 250}, {530, 240}), Vector2(30, -10));
    EXPECT_EQ(drag({500, 250}, {530, 240}), Vector2(60, -20));
    // Asks for far more than is left and stops at the limits of 100 and 50.
    EXPECT_EQ(drag({100, 100}, {900, 400}), Vector2(100, 50));

    // Moves two fingers evenly about the centre, so the scale should change by to / from. They are
    // lifted at the end so that the next pinch starts afresh.
    const auto pinch = [&](float from, float to) {
        input.TouchDown(1, {500 - from, 250});
        input.TouchDown(2, {500 + from, 250});
        world.Step();
        input.TouchMove(1, {500 - to, 250});
        input.TouchMove(2, {500 + to, 250});
        world.Step();
        input.TouchUp(1, {500 - to, 250});
        input.TouchUp(2, {500 + to, 250});
        world.Step();
        world.Step();
        return image.GetTransform().LocalScale().x;
    };
    EXPECT_FLOAT_EQ(pinch(100, 80), 0.8f);
    // At a scale of 0.8 the image is 320 wide, which leaves (320 - 200) / 2 = 60 to move, so it is
    // pulled back from 100.
    EXPECT_NEAR(place().x, 60, 0.01);
    // 0.8 times 0.2 would be 0.16, but at 0.5 the image is exactly as large as the frame. It can't
    // shrink further, and only the centre is left as its place.
    EXPECT_FLOAT_EQ(pinch(100, 20), 0.5f);
    EXPECT_EQ(place(), Vector2());
    EXPECT_FLOAT_EQ(pinch(100, 150), 0.75f);
    // 0.75 times 3 would be 2.25; the scale is held at 1.
    EXPECT_FLOAT_EQ(pinch(100, 300), 1);
}

TEST(ImageCropperTest, SavesWhatTheScreenShowsWithinTheFrame) {
    Utility::UI::WindowWorld world;
    world.canvas.Get<Engine::Canvas>()->SetScaleFactor(2);
    auto& cropper = Engine::SceneObject::Create("cropper").Add<ImageCropper>();
    cropper.CropFrameImage = world.Make<Engine::Image>("frame", {{10, 10}, {30.4f, 20}});
    cropper.OnCrop();
    world.Step();
    const auto picture = Engine::DecodePicture(Engine::ReadFile(world.folder.path / "testscreen.png"));
    // At a scale factor of 2 the frame is 60.8 by 40 pixels, and the part of a pixel is dropped.
    EXPECT_EQ(Vector2(float(picture->width), float(picture->height)), Vector2(60, 40));
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
