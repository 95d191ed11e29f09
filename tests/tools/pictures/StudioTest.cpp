/*
 * Checks the studio through single pixels of its pictures. A place in the world is projected
 * through the studio's camera, and the colour found there is compared with that of another place
 * or of a second picture. The margins are wide, so that a test asks for grass, water, mirror image
 * or shadow and not for exact colours. The last test counts textures instead.
 */
#include "tools/pictures/Studio.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/render/Graphics.h"
#include "engine/view/Camera.h"

namespace {

using Level = GameConfig::QuilityLevel;

class StudioTest : public testing::Test {
protected:
    ~StudioTest() override { EXPECT_THAT(world.complaints, testing::IsEmpty()); }

    // Pixels lie row by row: in a picture 320 wide, the point (10, 2) is pixel 2 * 320 + 10 = 650.
    Engine::Pixel At(const Engine::Texture& picture, const Engine::Vector3& place) const {
        const Engine::Vector3 point = studio.GetCamera().WorldToScreenPoint(place);
        return picture.pixels.at(std::size_t(int(point.y) * picture.width + int(point.x)));
    }
    static int Brightness(Engine::Pixel pixel) { return pixel.r + pixel.g + pixel.b; }

    Engine::TestWorld world;
    // Declared after the world it is given, so it is destroyed first.
    Studio studio{world, 320, 180};
};

TEST_F(StudioTest, ThePortHasLandShallowsAndDeepWaterAtEveryLevelAndSize) {
    studio.Add("Assets/PublicAssets/Show/Port.prefab");
    int width = 320;
    for (const Level level : {Level::Fastest, Level::Fast, Level::Simple, Level::Good, Level::Beautiful}) {
        SCOPED_TRACE(int(level));
        studio.Open(EnvionmentSceneType::MainScene, level);
        // This picture is thrown away; it makes the resize meet a studio that has already drawn at
        // the old size.
        studio.Take();
        studio.Resize(width += 16, 180);
        const Engine::Texture picture = studio.Take();
        const Engine::Pixel grass = At(picture, {-22, 1, -10}), shallow = At(picture, {-17, 0, -15}),
                            deep = At(picture, {4, 0, -26});
        EXPECT_GT(grass.g, grass.b + 30);
        EXPECT_GT(deep.b, deep.r + 60);
        EXPECT_GT(Brightness(shallow), Brightness(deep) + 40);
        // A few dark specks are allowed, a black patch is not.
        EXPECT_LT(std::ranges::count_if(picture.pixels, [](auto pixel) { return Brightness(pixel) < 20; }), 20);
    }
}

TEST_F(StudioTest, ALighthouseIsMirroredBelowItselfAndCastsItsShadowAwayFromTheSun) {
    studio.Open(EnvionmentSceneType::MainScene, Level::Beautiful);
    Engine::SceneObject& tower = studio.Add("Models/Harbour.model#Lighthouse");
    studio.Frame({{}, {12, 10, 12}}, {0, 0.5f, -1});
    world.SetTimeScale(0);
    const Engine::Texture with = studio.Take();
    tower.SetActive(false);
    const Engine::Texture without = studio.Take();
    // Negative where the tower darkens a place, positive where it brightens it.
    const auto gain = [&](const Engine::Vector3& place) {
        return Brightness(At(with, place)) - Brightness(At(without, place));
    };
    EXPECT_GT(At(with, {0, -2.7f, 0}).r, At(without, {0, -2.7f, 0}).r + 10);
    EXPECT_LT(gain({3.2f, 0, 1.6f}), -15);
    // The opposite side must stay as it was, or the tower would merely have dimmed everything.
    EXPECT_NEAR(gain({-3.2f, 0, -1.6f}), 0, 6);
}

TEST_F(StudioTest, AHundredChangesOfSceneAndLevelLeaveNoTextureLent) {
    studio.Resize(16, 1);
    const auto lentAfter = [&](int change) {
        // As 7 and 5 share no factor, 35 changes in a row meet each pairing of scene and level
        // once, and 105 meet it three times.
        studio.Open(EnvionmentSceneType(change % 7), Level(change % 5));
        studio.Take();
        return world.Service<Engine::Graphics>().LentTextures();
    };
    // Brings in every level once before the count, so that what is made at first use is not taken
    // for a leak.
    for (int change = 0; change < 5; ++change) lentAfter(change);
    const int before = lentAfter(0);
    for (int change = 1; change < 105; ++change) lentAfter(change);
    // Change 0 is repeated because counts can be compared only for the same scene and level.
    EXPECT_EQ(lentAfter(0), before);
}

}  // namespace
