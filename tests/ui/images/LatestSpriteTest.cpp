/*
 * Checks that of two loads begun through one LatestSprite only the later may deliver its sprite,
 * even if the earlier picture arrives after it.
 */
#include "ui/images/LatestSprite.h"

#include "engine/render/Picture.h"
#include "resources/loading/LoadingWorld.h"

namespace {

// Rows of lists are used again while the pictures of earlier rows are still on their way.
TEST(LatestSprite, AnEarlierLoadThatEndsLaterIsDropped) {
    Utility::Resource::LoadingWorld world;
    Engine::Texture texture(4, 2);
    texture.pixels.resize(8);
    for (const char* const name : {"known", "slow"})
        world.Write("Assets/" + std::string(name) + ".png", Engine::EncodePng(texture));
    // Brings a sprite into the loader's store by way of an image of its own. A failed assertion
    // leaves only this lambda, not the test.
    const auto load = [&](const std::string& path) {
        ImageLoader::Load(path, &Engine::SceneObject::Create("other").Add<Engine::Image>());
        ASSERT_GE(world.StepsUntil([&] { return ImageLoader::HadSprite(path) != nullptr; }), 0);
    };
    load("Assets/known.png");
    const auto known = ImageLoader::HadSprite("Assets/known.png");

    LatestSprite latest;
    // Starts with a sprite, so that the null seen next can only come from the callback, which
    // clears the picture while loading.
    std::shared_ptr<Engine::Sprite> shown = known;
    const auto show = ImageLoader::SpriteCallback::Unowned(
        [&](std::shared_ptr<Engine::Sprite> sprite) { shown = std::move(sprite); });
    latest.Load("Assets/slow.png", show);
    EXPECT_EQ(shown, nullptr);
    latest.Load("Assets/known.png", show);
    // Waits until the slow picture has arrived; without this the check below would pass before the
    // old load could do any harm.
    load("Assets/slow.png");
    EXPECT_EQ(shown, known);
}

}  // namespace
