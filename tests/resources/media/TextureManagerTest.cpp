#include "resources/media/TextureManager.h"

#include "engine/TestServer.h"
#include "engine/TestWorld.h"
#include "engine/render/Picture.h"

namespace Utility::Resource {
namespace {

using Engine::Pixel;
using Engine::Sprite;
using testing::ElementsAre;

/// A server with pictures of one colour each, and what the manager answers, by its red.
class TextureManagerTest : public testing::Test {
protected:
    TextureManager& Manager() { return *TextureManager::Instance(); }
    TextureManager::Callback Note() {
        return TextureManager::Callback::Unowned([this](const std::shared_ptr<Sprite>& sprite) {
            answers.push_back(sprite ? sprite->texture->pixels.at(0).r : -1);
        });
    }
    void Load(const std::string& path, bool cache = false) { Manager().LoadTexture(server.Url(path), Note(), cache); }
    bool WaitForAnswers(std::size_t count) {
        return world.PumpUntil([&] { return answers.size() == count; });
    }
    static std::string Picture(std::uint8_t red) {
        Engine::Texture texture(1, 1);
        texture.pixels = {Pixel{red, 0, 0}};
        return Engine::EncodePng(texture);
    }
    std::filesystem::path FileOf(const std::string& key) const { return world.folder.path / "data/Texture" / key; }
    void Restart() { Manager().GetObject().DestroyNow(); }

    Engine::TestWorld world;
    std::vector<int> answers;
    std::atomic<int> downloads = 0;
    std::atomic<bool> isDown = false;
    std::string served;  ///< in place of the pictures
    Engine::TestServer server{[this](httplib::Server& http) {
        http.Get("/.*", [this](const httplib::Request& request, httplib::Response& response) {
            ++downloads;
            if (isDown)
                response.status = 500;
            else
                response.set_content(served.empty() ? Picture(std::uint8_t(request.path.size())) : served, "image/png");
        });
    }};
};

TEST_F(TextureManagerTest, FetchesAPictureOnceForAllAndKeepsItOnTheDevice) {
    for (int i = 0; i < 3; ++i) Load("/a/face.png");
    ASSERT_TRUE(WaitForAnswers(3));
    Load("/another/place/face.png");
    EXPECT_THAT(answers, ElementsAre(11, 11, 11, 11)) << "addresses that end alike share a picture";

    Restart();
    Load("/a/face.png");
    EXPECT_EQ(answers.back(), 11);
    EXPECT_EQ(downloads, 1);
}

TEST_F(TextureManagerTest, AnswersEverybodyWhenADownloadFailsAndTriesAgainWhenAsked) {
    isDown = true;
    Load("/face.png", true);
    Load("/face.png");
    ASSERT_TRUE(WaitForAnswers(2));
    isDown = false;
    Load("/face.png");
    ASSERT_TRUE(WaitForAnswers(3));
    Load("/face.png");
    EXPECT_THAT(answers, ElementsAre(-1, -1, 9, 9));
}

TEST_F(TextureManagerTest, TooManyBytesOrPixelsAreAFailedDownload) {
    Engine::Texture vast(2049, 2048);
    vast.pixels.resize(2049 * 2048);
    for (const std::string& picture : {Picture(1) + std::string(9 << 20, '\0'), Engine::EncodePng(vast)}) {
        served = picture;
        answers.clear();
        Load("/face.png");
        ASSERT_TRUE(WaitForAnswers(1));
        EXPECT_THAT(answers, ElementsAre(-1));
    }
}

TEST_F(TextureManagerTest, DropsWhatHasExpiredAtTheStart) {
    Load("/old.png");
    ASSERT_TRUE(WaitForAnswers(1));
    world.GetClock().Advance(std::chrono::hours(24 * 20));
    Load("/newer.png");
    ASSERT_TRUE(WaitForAnswers(2));
    world.GetClock().Advance(std::chrono::hours(24 * 11));
    Restart();
    Load("/newer.png");
    EXPECT_EQ(answers.size(), 3u);
    EXPECT_FALSE(std::filesystem::exists(FileOf("old.png")));
    EXPECT_EQ(Engine::ReadFile(FileOf("temptexture.txt")).find("old.png"), std::string::npos);
}

TEST_F(TextureManagerTest, FetchesAnewWhatWasLostOnTheDevice) {
    Load("/face.png");
    ASSERT_TRUE(WaitForAnswers(1));
    std::filesystem::remove(FileOf("face.png"));
    Load("/face.png");
    ASSERT_TRUE(WaitForAnswers(2));
    EXPECT_THAT(answers, ElementsAre(9, 9));
}

TEST_F(TextureManagerTest, ShowsButDoesNotKeepPicturesWithoutAProperName) {
    for (const char* path : {"/a/", "/a/..", "/temptexture.txt"}) Load(path);
    ASSERT_TRUE(WaitForAnswers(3));
    EXPECT_FALSE(std::filesystem::exists(FileOf("")));
    Manager().LoadTexture("file:///etc/passwd", Note(), false);
    EXPECT_EQ(answers.size(), 3u);

    Load("/a/..", true);
    ASSERT_TRUE(WaitForAnswers(4));
    Load("/a/..");
    EXPECT_EQ(answers.size(), 5u) << "what stays in memory is not fetched again";
}

TEST_F(TextureManagerTest, FetchesAListOfPicturesAndThoseThatFailedAgain) {
    isDown = true;
    const auto fetchUntil = [&](int count) {
        return world.PumpUntil([&] {
            Manager().LoadTextureList({server.Url("/face.png")});
            return downloads >= count;
        });
    };
    ASSERT_TRUE(fetchUntil(1));
    isDown = false;
    EXPECT_TRUE(fetchUntil(2));
    Load("/face.png");
    ASSERT_TRUE(WaitForAnswers(1));
    EXPECT_EQ(answers.back(), 9);
}

}  // namespace
}  // namespace Utility::Resource
