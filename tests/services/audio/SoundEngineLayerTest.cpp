/*
 * Checks the layer that plays sounds at a place and loads banks and packages. The fixture plays on
 * a ship at x = 10 and reads the x of the playing sources, so their places and their number show
 * in one list. Lengths come from two tables in SoundWorld: PVP ends after 3 s but is missing in
 * the layer's table, while PVP_BOMBER loops and has 8 s and a stop event there. The later tests
 * load packages from a folder and from asset bundles, where a failing one must not hold up the
 * next.
 */
#include "services/audio/SoundEngineLayer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/template/AssetFields.h"
#include "resources/bundles/BundleWorld.h"
#include "resources/loading/LoadManager.h"
#include "services/audio/AudioSourceRecordSoundEngine.h"
#include "services/audio/SoundIds.h"
#include "services/audio/SoundWorld.h"

namespace Utility::Audio {
namespace {

using SoundIds::EVENTS;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class SoundsAtAPlaceTest : public testing::Test {
protected:
    SoundsAtAPlaceTest() {
        world.StartSound();
        ship.GetTransform().SetPosition({10, 0, 0});
    }
    /// Recycled when it is over.
    std::int32_t Play(std::uint32_t event, float duration = 0, bool stopOnEnd = false) {
        // A duration of 0 leaves the length to the layer's table, or to 5 s for an event that is
        // not in it.
        return layer().Play3DSound(event, &ship, duration, true, stopOnEnd);
    }
    SoundEngineAbstractLayer& layer() { return *world.Manager().SoundEngine(); }
    /// Of the sources that play.
    std::vector<float> Places() {
        std::vector<float> places;
        // Sources hang below the manager's object and not below the ship, so a source moves with
        // the ship only when the layer lets it follow.
        for (const auto* source : world.Manager().GetObject().GetAllInChildren<AudioSourceRecordSoundEngine>())
            places.push_back(source->GetTransform().Position().x);
        return places;
    }

    SoundWorld world;
    Engine::SceneObject& ship = Engine::SceneObject::Create("ship");
};

TEST_F(SoundsAtAPlaceTest, OnlyLongSoundsFollowTheirTarget) {
    EXPECT_EQ(Play(EVENTS::PVP), 1);  // 5 s, since nothing is known about it
    EXPECT_EQ(Play(EVENTS::PVP_BOMBER), 2);
    EXPECT_THAT(Places(), ElementsAre(10, 10));
    // With 5 s PVP counts as short and stays at 10, while PVP_BOMBER with its 8 s goes along to
    // 20.
    ship.GetTransform().SetPosition({20, 0, 0});
    world.Step();
    EXPECT_THAT(Places(), ElementsAre(10, 20));
}

TEST_F(SoundsAtAPlaceTest, SeveralSoundsCanFollowOneTarget) {
    Play(EVENTS::PVP_BOMBER);
    Play(EVENTS::PVP_BOMBER);
    ship.GetTransform().SetPosition({20, 0, 0});
    world.Step();
    EXPECT_THAT(Places(), ElementsAre(20, 20));
}

TEST_F(SoundsAtAPlaceTest, ASourceForgetsTheEventOfItsTemplate) {
    Play(EVENTS::PVP);
    auto& emitter = *world.Manager().GetObject().GetInChildren<Engine::SoundEmitter>();
    // Puts another event into the emitter, as a template could bring one along. When the source is
    // lent again, CITY must not sound beside PVP.
    emitter.eventObject = std::make_shared<Engine::SoundProjectObject>();
    emitter.eventObject.Get()->id = EVENTS::CITY;
    layer().Stop3DSound(1, true);
    world.Step();
    world.Heard();
    Play(EVENTS::PVP);
    EXPECT_THAT(world.Heard(), ElementsAre("PVP on AudioSource"));
}

TEST_F(SoundsAtAPlaceTest, AForcedStopEndsTheSoundAtOnce) {
    const std::int32_t bomber = Play(EVENTS::PVP_BOMBER);
    const std::int32_t brief = Play(EVENTS::PVP_BOMBER, 2);
    EXPECT_EQ(layer().Stop3DSound(brief, true), brief);
    EXPECT_EQ(layer().Stop3DSound(brief, true), -1);
    EXPECT_THAT(world.Heard(),
                ElementsAre("PVP_BOMBER on AudioSource", "PVP_BOMBER on AudioSource", "stop PVP_BOMBER on AudioSource"))
        << "a duration of the caller's own needs no stop event";
    // Played with the length from the table, the bomber gets its stop event posted at its source
    // before it is stopped.
    layer().Stop3DSound(bomber, true);
    EXPECT_THAT(world.Heard(), ElementsAre("PVP_BOMBER_STOP on AudioSource", "stop PVP_BOMBER on AudioSource"));
    world.Step();
    EXPECT_THAT(Places(), IsEmpty());
    EXPECT_EQ(Play(EVENTS::PVP), 3) << "ids are not used again, sources are";
}

/// The end of the earlier sound is reported when the source is lent anew.
TEST_F(SoundsAtAPlaceTest, ASourceThatIsUsedAgainPlaysItsNewSoundToTheEnd) {
    layer().Stop3DSound(Play(EVENTS::PVP), true);
    // The routine reaches this through the lambda object, so playAgain has to live as long as the
    // routine runs; here it lives to the end of the test.
    const auto playAgain = [this]() -> Engine::Routine {
        co_await Engine::EndOfFrame();
        Play(EVENTS::PVP);
    };
    world.StartRoutine(playAgain());
    world.Step();
    // PVP is 2.5 s into its 3 s and still plays. At 3.5 s its source is free, earlier than the 5 s
    // that the layer assumes, so the reported end counts.
    world.Skip(2.5);
    EXPECT_THAT(Places(), ElementsAre(10));
    world.Skip(1);
    EXPECT_THAT(Places(), IsEmpty());
}

TEST_F(SoundsAtAPlaceTest, ASoundThatIsLetGoPlaysToItsEnd) {
    const std::int32_t bomber = Play(EVENTS::PVP_BOMBER, 3);
    world.Skip(1);
    EXPECT_EQ(layer().Stop3DSound(bomber, false), bomber);
    // 2.5 of the 3 s have passed, so there is no stop yet; at 4.5 s it has come. PVP_BOMBER loops
    // and would not end by itself.
    world.Skip(1.5);
    EXPECT_THAT(world.Heard(), ElementsAre("PVP_BOMBER on AudioSource"));
    world.Skip(2);
    EXPECT_THAT(world.Heard(), ElementsAre("stop PVP_BOMBER on AudioSource"));
    EXPECT_THAT(Places(), IsEmpty());
}

TEST_F(SoundsAtAPlaceTest, AnEndlessSoundIsGivenUpSomeTimeAfterItsEnd) {
    Play(EVENTS::PVP_BOMBER, 2);
    // The loop has no end of its own, and nothing lets it go: 4.5 s after its 2 s the source is
    // still there, 6.5 s after them it is gone.
    world.Skip(6.5);
    EXPECT_THAT(Places(), ElementsAre(10));
    world.Skip(2);
    EXPECT_THAT(Places(), IsEmpty());
}

TEST_F(SoundsAtAPlaceTest, AllSoundsCanBeStopped) {
    Play(EVENTS::PVP);
    world.Manager().PlayUISound(EVENTS::CITY);
    world.Heard();
    layer().StopAllSounds();
    EXPECT_THAT(world.Heard(), ElementsAre("stop PVP on AudioSource", "stop CITY"));
    // The key is forgotten as well, so a later stop finds nothing and answers -1.
    EXPECT_EQ(layer().Stop3DSound(1, true), -1);
}

// Broken is not among the banks of the sound project and Missing.pck is not written by the test,
// so both lists hold a failure. ID 5 is there twice.
constexpr std::string_view Packages = R"({
    "InitBanks": ["Init", "Broken"],
    "PckList": [{"FileName": "Missing.pck", "Banks": ["Music"]}, {"FileName": "General.pck", "Banks": ["General"]}],
    "soundbankevents": [{"name": "OLD", "ID": 5}, {"name": "NEW", "ID": 5}]})";

TEST(SoundEngineLayerTest, PackagesLoadOneAfterTheOtherAndMayFail) {
    SoundWorld world(Packages);
    world.folder.Write("content/Assets/PublicAssets/Sounds/Android/General.pck", "sounds");
    const auto start = world.Manager().StartRoutine(world.Manager().InitSoundEngine());
    while (start.IsRunning()) world.Step();
    const auto layer = std::dynamic_pointer_cast<SoundEngineLayer>(world.Manager().SoundEngine());
    ASSERT_TRUE(layer);
    EXPECT_EQ(layer->GetEventData(5), nullptr);
    world.Skip(0.5);
    EXPECT_THAT(world.Heard(), ElementsAre("load bank Init", "load package General.pck", "load bank General"));
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("Async Load Bank Failed! Error:UnknownBank"),
                                              HasSubstr("Load local pck file fail!!!! fileNamePck: ")));
    // Of two entries with one ID the later gives the name; an ID outside the table is written as a
    // bare number.
    EXPECT_EQ(layer->GetAudioIDName(5), "NEW(5)");
    EXPECT_EQ(layer->GetAudioIDName(6), "6");
}

using SoundPackagesInBundlesTest = Resource::BundleWorld;

TEST_F(SoundPackagesInBundlesTest, PackagesAreCopiedWhenTheyAreNewOrHaveChanged) {
    const auto content = [](const std::string& music) {
        return std::vector<Resource::ContentBundle>{
            {"music.assetbundle", {{"Assets/PublicAssets/Sounds/Android/Music.bytes", music}}}};
    };
    Start(content("waves"));
    SoundEngineLayer layer;
    // Notes.txt fails by its ending and Lost.pck is in no bundle; Music.pck comes after them, so
    // its copy shows that loading goes on.
    Engine::ReadFields(layer, R"({"PckList": [{"FileName": "Notes.txt"}, {"FileName": "Lost.pck"},
                                              {"FileName": "Music.pck", "Banks": ["Music"]}]})");
    const auto copy = world.Service<Engine::Folders>().data / "Music.pck";
    Finish(layer.LoadPck());
    EXPECT_EQ(Engine::ReadFile(copy), "waves");
    EXPECT_TRUE(world.Service<Engine::SoundEngine>().IsBankLoaded("Music"));
    EXPECT_THAT(world.complaints,
                ElementsAre(HasSubstr("not pck file !!!! fileNamePck: Assets/PublicAssets/Sounds/Android/Notes.txt"),
                            HasSubstr("pck file in unkown assetbundle, fileNamePck: ")));

    // Marks the copy to show whether it is written again: an unchanged package leaves an existing
    // copy alone, while a missing copy is made anew.
    Engine::ReplaceFile(copy, "as it was");
    Finish(layer.LoadPck());
    EXPECT_EQ(Engine::ReadFile(copy), "as it was");
    std::filesystem::remove(copy);
    Finish(layer.LoadPck());
    EXPECT_EQ(Engine::ReadFile(copy), "waves");

    // New content needs all these steps in order: it is published, the patch list and the manifest
    // are updated, and what was loaded before is dropped, so that LoadPck meets the changed
    // package.
    server->Publish(content("gulls"));
    Finish(Resource::PatchManager::Instance()->UpdateFirstBundle());
    Finish(Manager().UpdateManifest());
    Resource::LoadManager::Instance()->UnloadAllPreload();
    Finish(layer.LoadPck());
    EXPECT_EQ(Engine::ReadFile(copy), "gulls");
}

}  // namespace
}  // namespace Utility::Audio
