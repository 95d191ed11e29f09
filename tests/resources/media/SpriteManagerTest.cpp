/*
 * Checks that requests for the same sprite share one result and that a failed request does not
 * block a later one. Answers are gathered in the order in which they come, so their number tells
 * whether a call was answered at once or has to wait for frames.
 */
#include "resources/media/SpriteManager.h"

#include "engine/render/Picture.h"
#include "resources/loading/LoadingWorld.h"

namespace Utility::Resource {
namespace {

class SpriteManagerTest : public testing::Test {
protected:
    void Load(const std::string& path, bool cache = false) {
        SpriteManager::Instance()->LoadSprite(
            path, SpriteManager::Callback::Unowned([this](const auto& sprite) { answers.push_back(sprite); }), cache);
    }
    void WritePicture(const std::string& path) {
        Engine::Texture texture(1, 1);
        texture.pixels.resize(1);
        world.Write(path, Engine::EncodePng(texture));
    }

    LoadingWorld world;
    std::vector<std::shared_ptr<Engine::Sprite>> answers;
};

TEST_F(SpriteManagerTest, LoadsASpriteOnceForAllAndKeepsItOnRequest) {
    WritePicture("Assets/icon.png");
    Load("Assets/icon.png", true);
    Load("Assets/icon.png");
    ASSERT_GE(world.StepsUntil([&] { return answers.size() == 2; }), 0);
    // The first request asked to keep the sprite, so this one is answered before the call returns.
    // Once the cache is cleared, the same call has to wait again.
    Load("Assets/icon.png");
    ASSERT_EQ(answers.size(), 3u) << "inside the call";
    EXPECT_TRUE(answers[0] && answers[0] == answers[1] && answers[1] == answers[2]);
    SpriteManager::Instance()->ClearAllCache();
    Load("Assets/icon.png");
    EXPECT_EQ(answers.size(), 3u);
}

TEST_F(SpriteManagerTest, ASpriteThatWasMissingCanBeAskedForAgain) {
    Load("Assets/new.png");
    world.Skip(1);
    // A missing picture brings no answer at all, not even an empty one.
    EXPECT_TRUE(answers.empty());
    Load("Assets/new.png");
    EXPECT_EQ(world.loader->LoadedAssetCount(), 1);
}

}  // namespace
}  // namespace Utility::Resource
