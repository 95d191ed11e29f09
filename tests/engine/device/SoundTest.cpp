/*
 * Checks the sound engine against a small project file that the fixture writes. Events are posted
 * by number for a scene object and give a PlayingId, under which they can be followed until their
 * end. Ends and bank results reach their callbacks in a later step of the world, not inside the
 * call that caused them, so the tests step before they look at what was heard.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/device/SoundComponents.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Checked while compiling, so SoundIdOf must stay constexpr, and a changed hash breaks the build.
static_assert(SoundIdOf("INIT") == 1355168291 && SoundIdOf("bgm_off") == 2042995151);

struct Hearer : Component {
    std::vector<PlayingId> ended;
    void Hear(const SoundEnd& end) { ended.push_back(end.playing); }
};
ENGINE_COMPONENT(Hearer);

class SoundTest : public testing::Test {
protected:
    SoundTest() {
        world.Service<Folders>().content = world.folder.path;
        // The outer second is the length of events that are not listed, such as CLICK. BM and
        // SILENCE share a group, in which one takes the place of the other.
        world.folder.Write("Config/SoundProject.json", R"({"seconds": 1, "banks": ["Music"], "events":
            {"HORN": {"seconds": 3}, "BM": {"loops": true, "group": "music"}, "SILENCE": {"seconds": 0, "group": "music"}}})");
    }

    // Members are made in this order, so the world is there before the objects.
    TestWorld world;
    SceneObject& ship = SceneObject::Create("ship");
    Hearer& hearer = SceneObject::Create("hearer").Add<Hearer>();
};

TEST_F(SoundTest, EventsEndAfterTheirLengthAndTellTheirOwner) {
    auto& sound = world.Service<SoundEngine>();
    ship.GetTransform().SetPosition({1, 2, 3});
    const auto post = [&](std::string_view name) {
        return sound.Post(SoundIdOf(name), ship, {&hearer, &Hearer::Hear});
    };
    const PlayingId horn = post("HORN"), click = post("CLICK"), music = post("BM");
    // Event 0 plays nothing and gives 0, which is also what an emitter reports when it is silent.
    EXPECT_EQ(sound.Post(0, ship), 0u);
    EXPECT_EQ(sound.Journal().front().position, (Vector3{1, 2, 3}));
    // CLICK lasts 1 second and HORN 3: after 1.5 seconds only the click is over, after 3.5 both
    // are.
    world.Skip(1.5);
    EXPECT_THAT(hearer.ended, ElementsAre(click));
    world.Skip(2);
    EXPECT_THAT(hearer.ended, ElementsAre(click, horn));
    world.Skip(1000, 10);
    EXPECT_TRUE(sound.IsPlaying(music));
    // The music stops at once, but its owner hears of it only in the next step.
    post("SILENCE");
    EXPECT_FALSE(sound.IsPlaying(music));
    world.Step();
    // Only the third entry is checked, which leaves open whether SILENCE has ended in this step
    // too.
    EXPECT_EQ(hearer.ended[2], music);
}

TEST_F(SoundTest, BanksAndPackagesReportWhatIsMissing) {
    auto& sound = world.Service<SoundEngine>();
    std::vector<std::string> results;
    // Each callback holds its own copy of the bank's name, because it runs after the loop is over.
    for (const std::string bank : {"Music", "Voices"})
        sound.LoadBank(bank, {&hearer, [&, bank](SoundResult result, std::uint32_t id) {
                                  EXPECT_EQ(id, SoundIdOf(bank));
                                  results.push_back(bank + " " + NameOf(result));
                              }});
    EXPECT_THAT(results, IsEmpty());
    world.Step();
    EXPECT_THAT(results, ElementsAre("Music Success", "Voices UnknownBank"));

    std::uint32_t package = 0;
    EXPECT_EQ(sound.LoadPackage("Ships.pck", package), SoundResult::FileNotFound);
    world.folder.Write("sounds/Ships.pck", "");
    // The name alone is enough once its folder is a base path; an empty file counts as found.
    sound.AddBasePath(world.folder.path / "sounds");
    EXPECT_EQ(sound.LoadPackage("Ships.pck", package), SoundResult::Success);
    EXPECT_NE(package, 0u);
}

TEST_F(SoundTest, AnEmitterStopsItsOwnSoundsAndHearsTheirEnd) {
    auto& emitter = ship.Add<SoundEmitter>();
    emitter.eventId = SoundIdOf("BM");
    emitter.onEndOfEvent.Add(&hearer, &Hearer::Hear);
    // Posted on the same object but not through the emitter, so the emitter's Stop must leave it
    // playing.
    const PlayingId other = world.Service<SoundEngine>().Post(SoundIdOf("HORN"), ship);
    const PlayingId own = emitter.Post();
    EXPECT_EQ(emitter.Playing(), own);
    emitter.Stop();
    EXPECT_THAT(hearer.ended, IsEmpty());
    world.Step();
    EXPECT_THAT(hearer.ended, ElementsAre(own));
    EXPECT_EQ(emitter.Playing(), 0u);
    EXPECT_TRUE(world.Service<SoundEngine>().IsPlaying(other));
}

TEST_F(SoundTest, SoundsEndWithTheirObject) {
    auto& sound = world.Service<SoundEngine>();
    const PlayingId music = sound.Post(SoundIdOf("BM"), ship, {&hearer, &Hearer::Hear});
    // Even a looping event ends with its object. The hearer sits on another object and so is still
    // there to be told.
    ship.DestroyNow();
    world.Step();
    EXPECT_THAT(hearer.ended, ElementsAre(music));
}

}  // namespace
}  // namespace Engine
