/*
 * Checks how pictures are fetched from a server, shared among callers, stored on the device and
 * kept in memory. A local server draws a picture whose red is the length of the path asked for, so
 * an answer shows which address it belongs to, and a counter shows whether the network was used at
 * all. The tests tell the stores apart by how an answer comes: inside the call from memory, after
 * some pumping from the device, or with one more download.
 */
#include "resources/media/TextureManager.h"

#include "engine/TestServer.h"
#include "engine/TestWorld.h"
#include "engine/loop/BackgroundQueue.h"
#include "engine/render/Picture.h"

namespace Utility::Resource {
namespace {

using Engine::Pixel;
using Engine::Sprite;
using testing::ElementsAre;

/// A server with pictures of one colour each, and what the manager answers, by its red.
class TextureManagerTest : public testing::Test {
protected:
    // Fetched anew for each use, since Restart() destroys the manager and a reference held across
    // it would dangle.
    TextureManager& Manager() { return *TextureManager::Instance(); }
    TextureManager::Callback Note() {
        return TextureManager::Callback::Unowned([this](const std::shared_ptr<Sprite>& sprite) {
            // A picture that could not be had is noted as -1, which no red can be.
            answers.push_back(sprite ? sprite->texture->pixels.at(0).r : -1);
        });
    }
    void Load(const std::string& path, bool cache = false) { Manager().LoadTexture(server.Url(path), Note(), cache); }
    // Waits for exactly this number, so an answer too many makes the wait fail as well.
    bool WaitForAnswers(std::size_t count) {
        return world.PumpUntil([&] { return answers.size() == count; });
    }
    static std::string Picture(std::uint8_t red) {
        Engine::Texture texture(1, 1);
        texture.pixels = {Pixel{red, 0, 0}};
        return Engine::EncodePng(texture);
    }
    // The file name comes from the whole address, so pictures of the same name in different places
    // have different files.
    std::filesystem::path FileOf(const std::string& path) const {
        return world.folder.path / "data/Texture" / TextureManager::KeyOf(server.Url(path));
    }
    /// After all that has been stored.
    void Restart() {
        bool isStored = false;
        // The empty job is queued behind the writing that is still to be done, so its end tells
        // that the earlier jobs are over. Destroying the manager sooner could lose a picture the
        // test expects to find on the device.
        world.Service<Engine::BackgroundQueue>().Add(
            [] {}, Engine::Callback<void()>::Unowned([&isStored] { isStored = true; }));
        ASSERT_TRUE(world.PumpUntil([&] { return isStored; }));
        Manager().GetObject().DestroyNow();
    }

    Engine::TestWorld world;
    std::vector<int> answers;
    // Atomic because the server handles requests on threads of its own.
    std::atomic<int> downloads = 0;
    std::atomic<bool> isDown = false;
    // A plain string that the server's thread reads, so change it only while no request is under
    // way.
    std::string served;  ///< in place of the pictures
    // Declared last and so destroyed first: the handler uses the members above, which must outlive
    // the server.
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
    // All three are asked for before the first answer, so they have to share one download. The red
    // is 11, the length of "/a/face.png".
    for (int i = 0; i < 3; ++i) Load("/a/face.png");
    ASSERT_TRUE(WaitForAnswers(3));
    Restart();
    Load("/a/face.png");
    ASSERT_TRUE(WaitForAnswers(4));
    EXPECT_THAT(answers, ElementsAre(11, 11, 11, 11));
    // The restarted manager has nothing in memory, so its answer came from the device.
    EXPECT_EQ(downloads, 1);

    Load("/another/place/face.png");
    ASSERT_TRUE(WaitForAnswers(5));
    EXPECT_EQ(answers.back(), 23) << "a picture does not stand for others of its name";
}

TEST_F(TextureManagerTest, ALargePictureHoldsUpNoFrame) {
    Engine::Gate gate;
    // The job blocks the background queue, so nothing queued after it can run until the gate
    // opens.
    world.Service<Engine::BackgroundQueue>().Add([&gate] { gate.Wait(); }, nullptr);
    Load("/face.png");
    ASSERT_TRUE(world.PumpUntil([&] { return downloads == 1; }));
    // Gives a wrong early answer time to show up. The wait is meant to run out, so its result is
    // not looked at.
    world.PumpUntil([&] { return !answers.empty(); }, 0.2);
    EXPECT_THAT(answers, ElementsAre()) << "it is read in the background alone";
    gate.Open();
    EXPECT_TRUE(WaitForAnswers(1));
}

// Another player names the address, and this one's router may listen there.
TEST_F(TextureManagerTest, AsksNobodyInThePlayersOwnNetworkUnlessTheContentIsThere) {
    world.Service<Engine::Folders>().content = world.folder.path;
    // Names a content server other than the local test server, which now counts as a machine in
    // the player's own network.
    world.folder.Write("Config/StaticGameSetting.asset",
                       R"({"_serverDataList": [{"serverType": 0, "baseUrl": "https://content.example/"}],)"
                       R"( "_buildVersion": {"_serverType": 0}})");
    Load("/face.png");
    ASSERT_TRUE(WaitForAnswers(1));
    Load("/other.png");
    ASSERT_TRUE(WaitForAnswers(2));
    EXPECT_THAT(answers, ElementsAre(-1, -1));
    EXPECT_EQ(downloads, 0);
    // Two pictures were refused, but there is a single complaint, for the first.
    EXPECT_THAT(world.complaints, ElementsAre(testing::HasSubstr("/face.png lies in the player's own network")));
}

TEST_F(TextureManagerTest, AnswersEverybodyWhenADownloadFailsAndTriesAgainWhenAsked) {
    isDown = true;
    // Although this request asks to keep the picture, the failure is not kept: the next request
    // after the server is back gets red 9.
    Load("/face.png", true);
    Load("/face.png");
    ASSERT_TRUE(WaitForAnswers(2));
    isDown = false;
    Load("/face.png");
    ASSERT_TRUE(WaitForAnswers(3));
    Load("/face.png");
    ASSERT_TRUE(WaitForAnswers(4));
    EXPECT_THAT(answers, ElementsAre(-1, -1, 9, 9));
}

TEST_F(TextureManagerTest, AHarmfulOrTooLargePictureIsAFailedDownload) {
    Engine::Texture vast(2049, 2048);
    // One column more than 2048 by 2048. The pixels are all alike, so the picture is vast in its
    // dimensions and not in its file.
    vast.pixels.resize(2049 * 2048);
    // The first is a sound picture followed by 9 MiB of zeros, so it can fail only by its length.
    for (const std::string& picture : {Picture(1) + std::string(9 << 20, '\0'), Engine::EncodePng(vast),
                                       Engine::ReadFile("tests/engine/render/pictures/overfull-table.jpg")}) {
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
    // The first picture is now 20 + 11 = 31 days old and the second 11, so the time allowed must
    // lie between them.
    world.GetClock().Advance(std::chrono::hours(24 * 11));
    Restart();
    Load("/newer.png");
    ASSERT_TRUE(WaitForAnswers(3));
    // The newer picture came from the device, without a third download.
    EXPECT_EQ(downloads, 2);
    EXPECT_FALSE(std::filesystem::exists(FileOf("/old.png")));
    EXPECT_TRUE(std::filesystem::exists(FileOf("/newer.png")));
}

TEST_F(TextureManagerTest, StrangersPicturesDoNotFillTheDevice) {
    Load("/first.png");
    ASSERT_TRUE(WaitForAnswers(1));
    // Sets the first file back by an hour, so that it is clearly the oldest however coarse the
    // file times are.
    std::filesystem::last_write_time(FileOf("/first.png"),
                                     std::filesystem::file_time_type::clock::now() - std::chrono::hours(1));
    // Leaves room for two of these tiny pictures, so storing the third makes the oldest go.
    Manager().mostStoredBytes = 2 * Picture(1).size();
    for (const char* path : {"/second.png", "/third.png"}) Load(path);
    ASSERT_TRUE(WaitForAnswers(3));
    EXPECT_FALSE(std::filesystem::exists(FileOf("/first.png")));
    EXPECT_TRUE(std::filesystem::exists(FileOf("/second.png")));
    EXPECT_TRUE(std::filesystem::exists(FileOf("/third.png")));
}

TEST_F(TextureManagerTest, FetchesAnewWhatWasLostOnTheDevice) {
    Load("/face.png");
    ASSERT_TRUE(WaitForAnswers(1));
    std::filesystem::remove(FileOf("/face.png"));
    // Memory has to be emptied too, or it could answer and the lost file would not be noticed.
    Manager().ClearAllCache();
    Load("/face.png");
    ASSERT_TRUE(WaitForAnswers(2));
    EXPECT_THAT(answers, ElementsAre(9, 9));
}

TEST_F(TextureManagerTest, KeepsInMemoryWhatItIsAskedTo) {
    // With no room for recent pictures, only the wish to keep one can hold it in memory.
    Manager().mostRecentPixels = 0;
    // An address that is a file gets no answer, so the first one to arrive is that of /face.png.
    Manager().LoadTexture("file:///etc/passwd", Note(), false);
    Load("/face.png", true);
    ASSERT_TRUE(WaitForAnswers(1));
    Load("/face.png");
    EXPECT_EQ(answers.size(), 2u) << "at once";
}

TEST_F(TextureManagerTest, TheLastPicturesAreThereAtOnce) {
    // Room for two pictures of one pixel. The second "/1" makes it more recent than "/22", so
    // "/333" pushes "/22" out, and at the end "/333" and "/1" remain.
    Manager().mostRecentPixels = 2;
    for (std::size_t count = 1; const char* path : {"/1", "/22", "/1", "/333", "/1"}) {
        Load(path);
        ASSERT_TRUE(WaitForAnswers(count++));
    }
    Load("/333");
    EXPECT_EQ(answers.size(), 6u);
    Load("/22");
    EXPECT_EQ(answers.size(), 6u) << "it has had to go";
    ASSERT_TRUE(WaitForAnswers(7));
    EXPECT_THAT(answers, ElementsAre(2, 3, 2, 4, 2, 4, 3));
}

TEST_F(TextureManagerTest, FetchesAListOfPicturesAndThoseThatFailedAgain) {
    isDown = true;
    const auto fetchUntil = [&](int count) {
        return world.PumpUntil([&] {
            // Gives no answer of its own, so the count of downloads is the only sign. Asking in
            // each round lets the failed picture be fetched again as soon as its first try is
            // over.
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
