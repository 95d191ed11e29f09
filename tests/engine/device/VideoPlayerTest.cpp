/*
 * Checks the course of a film from its preparation to its end, a failure or a stop. The films are
 * small JSON texts with length, size and frame rate, and the fixture gathers the notices in the
 * order in which they come. Prepare returns before the film is ready; the outcome is told in a
 * later step.
 */
#include "engine/device/VideoPlayer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class VideoTest : public testing::Test {
protected:
    VideoTest() {
        player.onPrepared.Add(&player, [this](VideoPlayer&) { heard.push_back("prepared"); });
        player.onEnd.Add(&player, [this](VideoPlayer&) { heard.push_back("end"); });
        player.onFailed.Add(&player, [this](VideoPlayer&, const std::string& message) { heard.push_back(message); });
    }

    TestWorld world;
    VideoPlayer& player = SceneObject::Create("player").Add<VideoPlayer>();
    std::vector<std::string> heard;
};

TEST_F(VideoTest, AFilmIsPreparedPlaysAndIsOver) {
    player.file =
        world.folder.Write("intro.mp4", R"({"seconds": 2, "width": 640, "height": 360, "frameRate": 10})").string();
    int frames = 0;
    player.sendFrames = true;
    player.onFrame.Add(&player, [&](VideoPlayer&, std::int64_t) { ++frames; });
    player.Prepare();
    EXPECT_FALSE(player.IsPrepared());
    world.Step();
    ASSERT_THAT(heard, ElementsAre("prepared"));
    EXPECT_EQ(player.CurrentTexture()->width, 640);
    player.Play();
    world.Skip(1);
    EXPECT_TRUE(player.IsPlaying());
    EXPECT_NEAR(player.Time(), 1, 0.01);
    player.Pause();
    world.Skip(5);
    player.Play();
    // The 5 seconds of pause do not count: 1 + 1.1 seconds played pass the film's length of 2.
    world.Skip(1.1);
    EXPECT_THAT(heard, ElementsAre("prepared", "end"));
    EXPECT_FALSE(player.IsPlaying());
    // 2 seconds at 10 frames each make 20, with one to spare either way.
    EXPECT_NEAR(frames, 20, 1);
}

TEST_F(VideoTest, AMissingFilmFailsAndAStoppedPreparationIsSilent) {
    player.file = "/nowhere.mp4";
    // Play without Prepare begins the preparation itself, so it is told of the missing file.
    player.Play();
    world.Step();
    ASSERT_THAT(heard, ElementsAre(HasSubstr("/nowhere.mp4")));
    EXPECT_FALSE(player.IsPlaying());
    heard.clear();
    player.Prepare();
    // Stopped before the next step, the preparation reports neither success nor the missing file.
    player.Stop();
    world.Skip(1);
    EXPECT_THAT(heard, IsEmpty());
}

}  // namespace
}  // namespace Engine
