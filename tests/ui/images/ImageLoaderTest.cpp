/*
 * Loads sprites from small pictures written for each test and checks what an image shows before,
 * during and after loading. Requests are answered while the world steps, except for sprites the
 * loader already knows, which appear within the call. Some requests record in the fixture whether
 * a sprite was found. Further tests cover icons found through a table row, an icon loader that
 * depends on its object being active, and a collection searched by id.
 */
#include "ui/images/ImageLoader.h"

#include "engine/render/Picture.h"
#include "resources/loading/LoadingWorld.h"
#include "tables/TestTables.h"
#include "tables/base/ResourcePathSettings.h"
#include "ui/images/IconIdToSpriteCollection.h"
#include "ui/images/IconLoader.h"

namespace {

using testing::ElementsAre;

class ImageLoaderTest : public testing::Test {
protected:
    ImageLoaderTest() {
        Engine::Texture texture(4, 2);
        // Matches the size of 4 by 2, so that every pixel exists when the picture is encoded.
        texture.pixels.resize(8);
        for (const char* name : {"item_12", "item_13"})
            world.Write("Assets/" + std::string(name) + ".png", Engine::EncodePng(texture));
    }
    /// What the image shows, by the name of the sprite.
    static std::string Shown(const Engine::Image& shown) {
        // A disabled image counts as showing nothing, even if it still holds a sprite.
        return shown.IsEnabled() && shown.GetSprite() ? shown.GetSprite()->name : "";
    }
    std::string Shown() const { return Shown(image); }
    void Load(const std::string& path) {
        ImageLoader::Load(path, &image, {&image, [this](bool isOk) { answers.push_back(isOk); }});
    }

    Utility::Resource::LoadingWorld world;
    Engine::Image& image = Engine::SceneObject::Create("image").Add<Engine::Image>();
    std::vector<bool> answers;
};

TEST_F(ImageLoaderTest, AnImageIsHiddenWhileItsSpriteLoadsAndKnownSpritesAppearAtOnce) {
    ImageLoader::Load("Assets/item_12.png", &image);
    EXPECT_FALSE(image.IsEnabled());
    ASSERT_GE(world.StepsUntil([&] { return Shown() == "item_12"; }), 0);

    auto& other = Engine::SceneObject::Create("other").Add<Engine::Image>();
    // No step follows before the check, so the sprite must come from what the loader already
    // knows.
    ImageLoader::Load("Assets/item_12.png", &other);
    EXPECT_EQ(Shown(other), "item_12");
    std::shared_ptr<Engine::Sprite> sprite;
    ImageLoader::Load("Assets/item_12.png", {&image, [&](std::shared_ptr<Engine::Sprite> found) { sprite = found; }});
    EXPECT_EQ(sprite, image.GetSprite());

    ImageLoader::Flush();
    EXPECT_FALSE(ImageLoader::HadSprite("Assets/item_12.png"));
    // After the flush the sprite has to be loaded again, and the image is hidden meanwhile
    // although it showed the same picture before.
    ImageLoader::Load("Assets/item_12.png", &other);
    EXPECT_EQ(Shown(other), "");
}

TEST_F(ImageLoaderTest, TellsWhetherThereWasASpriteUnlessItIsShownAlready) {
    Load("Assets/missing.png");
    ASSERT_GE(world.StepsUntil([&] { return answers.size() == 1; }), 0);
    EXPECT_FALSE(image.IsEnabled());
    Load("Assets/item_12.png");
    ASSERT_GE(world.StepsUntil([&] { return answers.size() == 2; }), 0);
    // The image already shows a sprite of this name, so the other folder makes no difference:
    // nothing is loaded and no answer is given. That is why the next load brings the third answer
    // and not the fourth.
    Load("Assets/Elsewhere/item_12.png");
    EXPECT_EQ(Shown(), "item_12");
    Load("Assets/missing.png");
    ASSERT_GE(world.StepsUntil([&] { return answers.size() == 3; }), 0);
    // The failed load only hid the image, which still holds this sprite. Since it wasn't visible,
    // it is shown again and the answer is given.
    Load("Assets/item_12.png");
    EXPECT_EQ(Shown(), "item_12") << "it was hidden";
    EXPECT_THAT(answers, ElementsAre(false, true, false, true));
    Load("");
    world.Skip(1);
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(answers.size(), 4u);
}

TEST_F(ImageLoaderTest, TheSpriteThatArrivesLastStays) {
    ImageLoader::Load("Assets/item_12.png", &image);
    ImageLoader::Load("Assets/item_13.png", &image);
    auto& gone = Engine::SceneObject::Create("gone").Add<Engine::Image>();
    ImageLoader::Load("Assets/item_13.png", &gone);
    // Destroyed while its sprite is on the way; the load has to finish without its image.
    gone.GetObject().DestroyNow();
    world.Skip(1);
    EXPECT_EQ(Shown(), "item_13");
}

TEST_F(ImageLoaderTest, IconsAreFoundByTheirRow) {
    TableManager::TestTables tables;
    tables.Load<TableManager::IconResourcesSettings>("ID|Path", {"7|Assets/item_13.png"});
    // There is no row 8, so the image isn't even hidden.
    ImageLoader::LoadByIconResourceId(8, &image);
    EXPECT_TRUE(image.IsEnabled());
    ImageLoader::LoadByIconResourceId(7, &image);
    ASSERT_GE(world.StepsUntil([&] { return Shown() == "item_13"; }), 0);
}

TEST_F(ImageLoaderTest, AnIconLoaderWaitsUntilItIsActive) {
    auto& loader = image.GetObject().Add<IconLoader>();
    world.Step();
    image.GetObject().SetActive(false);
    // The path is remembered while the object is inactive, and loading begins once it is active
    // again.
    loader.SetIconPath("Assets/item_12.png");
    world.Skip(1);
    EXPECT_FALSE(image.GetSprite());
    image.GetObject().SetActive(true);
    ASSERT_GE(world.StepsUntil([&] { return Shown() == "item_12"; }), 0);

    loader.SetIconPath("Assets/missing.png");
    // A path without a picture leaves the previous icon in place, whereas ImageLoader::Load()
    // hides the image.
    world.Skip(1);
    EXPECT_EQ(Shown(), "item_12");
    loader.SetIconPath("Assets/item_13.png");
    // Called while the sprite is still loading, which must not appear afterwards.
    loader.Clear();
    world.Skip(1);
    EXPECT_EQ(Shown(), "");
}

TEST_F(ImageLoaderTest, TheFirstIconWithAnIdCounts) {
    IconIdToSpriteCollection icons;
    for (const int id : {3, 5, 5}) {
        auto& icon = icons.list.Add().Get();
        icon.iconId = id;
        icon.sprite = std::make_shared<Engine::Sprite>();
    }
    // Two entries have the id 5, and the earlier one at index 1 is returned.
    EXPECT_EQ(icons.GetSprite(5), icons.list[1]->sprite.Get());
    std::vector<std::string> lines;
    world.GetLog().AddListener([&](Engine::LogLevel, std::string_view text) { lines.emplace_back(text); });
    // An unknown id gives no sprite and exactly one line in the log.
    EXPECT_FALSE(icons.GetSprite(6));
    EXPECT_THAT(lines, ElementsAre(testing::HasSubstr("Icon Collect Not Find!!!! 6")));
}

}  // namespace
