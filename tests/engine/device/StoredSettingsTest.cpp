/*
 * Checks that settings outlast a crash, a damaged file and a folder that cannot be written. Values
 * are set by key in StoredSettings, reach Settings.json in the data folder while the world runs,
 * and are read back by a second world. The data folder has to be set before the service is first
 * asked for.
 */
#include "engine/device/StoredSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <limits>

#include "engine/TestWorld.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

/// What another run of the application finds, without an orderly end of this one.
template <class Function>
void InAnotherRun(const std::filesystem::path& folder, const Function& look) {
    // The second run works on a copy, so nothing that it writes changes the folder of the first.
    const TestFolder copy;
    if (std::filesystem::exists(folder))
        std::filesystem::copy(folder, copy.path, std::filesystem::copy_options::recursive);
    TestWorld world;
    world.Service<Folders>().data = copy.path;
    look(world, world.Service<StoredSettings>());
}

TEST(StoredSettings, WhatWasSetInAFrameIsThereAfterACrash) {
    // The optional lets the test end this world before the other one is made.
    std::optional<TestWorld> world(std::in_place);
    const TestFolder data;
    world->Service<Folders>().data = data.path;
    auto& settings = world->Service<StoredSettings>();
    settings.Set("quality", 3);
    settings.Set("volume", 0.1f);
    // JSON has no number for infinity, yet it must come back, just as 0.1f must come back as
    // exactly the same float.
    settings.Set("endless", std::numeric_limits<float>::infinity());
    settings.Set("fleet", "{\"name\": \"Ærø\"}\n");
    // This byte is not valid UTF-8, which JSON text has to be. It must not keep the other settings
    // from being stored.
    settings.Set("broken", "\xFF");
    settings.Set("gone", 1);
    settings.Remove("gone");
    world->Step();

    // A crash in the middle of writing leaves half a file beside the whole one.
    data.Write("Settings.json.new", "{\"integers\": {\"qua");
    world.reset();
    InAnotherRun(data.path, [](TestWorld& other, StoredSettings& found) {
        EXPECT_EQ(found.Integer("quality", 1), 3);
        EXPECT_EQ(found.Float("volume"), 0.1f);
        EXPECT_EQ(found.Float("endless"), std::numeric_limits<float>::infinity());
        EXPECT_EQ(found.Text("fleet"), "{\"name\": \"Ærø\"}\n");
        EXPECT_FALSE(found.Has("gone"));
        EXPECT_EQ(found.Text("quality", "none"), "none") << "a value of another kind is not taken";
        EXPECT_THAT(other.complaints, testing::IsEmpty());
    });
}

TEST(StoredSettings, AFileThatCannotBeReadIsKeptForPeople) {
    const TestFolder data;
    data.Write("Settings.json", "{\"integers\": {\"qua");
    InAnotherRun(data.path, [](TestWorld& world, StoredSettings& settings) {
        // With an unreadable file the settings start empty, so the caller's default is given.
        EXPECT_EQ(settings.Integer("quality", 2), 2);
        EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("Settings.json.broken")));
        // The damaged text is kept unchanged under another name, where the next Settings.json does
        // not replace it.
        EXPECT_EQ(ReadFile(world.Service<Folders>().data / "Settings.json.broken"), "{\"integers\": {\"qua");
    });
}

TEST(StoredSettings, AFailureToWriteIsReportedOnceAndTriedAgain) {
    TestWorld world;
    // A file stands where the folder should be made.
    world.folder.Write("data", "");
    auto& settings = world.Service<StoredSettings>();
    settings.Set("quality", 3);
    world.Skip(3);
    // The second change fails like the first but must not add a second complaint.
    settings.Set("quality", 4);
    world.Skip(3);
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("storing the settings")));
    std::filesystem::remove(world.folder.path / "data");
    // No setting changes after the obstacle is gone, so the passing of time alone must bring the
    // new attempt.
    world.Skip(2);
    EXPECT_TRUE(std::filesystem::exists(world.folder.path / "data/Settings.json"));
}

}  // namespace
}  // namespace Engine
