/*
 * Checks how assets are found by path and class, shared and loaded, with two asset classes
 * registered for these tests alone. Both read files ending in .ship: ReadShip parses the content
 * and may load a second ship on the way, while the reader for Sketch ignores it. The fixture
 * writes the files before each test. LoadNow answers at once, whereas Load is finished by the
 * world's next Step.
 */
#include "engine/assets/Assets.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/assets/TextAsset.h"
#include "engine/loop/Routine.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// Reads "weight other-ship": a ship that refers to the one that tows it.
struct Ship : Asset {
    int weight = 0;
    // Shared ownership keeps the towing ship loaded for as long as this one lives.
    std::shared_ptr<Ship> tug;
};
struct Sketch : Asset {};

std::shared_ptr<Asset> ReadShip(const AssetFile& file) {
    const auto ship = std::make_shared<Ship>();
    const std::string text(file.content);
    // std::stoi stops at the space, so "12 Ships/tug" gives 12 and the path starts at index 3.
    // Text without a leading number makes it throw, which the test of broken assets relies on.
    ship->weight = std::stoi(text);
    if (const std::size_t space = text.find(' '); space != text.npos)
        ship->tug = file.Load<Ship>(text.substr(space + 1));
    return ship;
}
// The variable exists only so that its initialisation registers the reader before the tests run.
[[maybe_unused]] const bool ships = AssetReaders::Add<Ship>({".ship"}, &ReadShip);
[[maybe_unused]] const bool sketches = AssetReaders::Add<Sketch>(
    {".ship"}, [](const AssetFile&) -> std::shared_ptr<Asset> { return std::make_shared<Sketch>(); });

class AssetsTest : public testing::Test {
protected:
    AssetsTest() {
        world.Service<Folders>().content = world.folder.path;
        world.folder.Write("Ships/Cutter.ship", "12 Ships/tug");
        world.folder.Write("Ships/Tug.ship", "30");
        // The first three bytes are a UTF-8 byte order mark, which Text() is expected to leave
        // out.
        world.folder.Write("Ships/Tug.txt", "\xEF\xBB\xBFstrong");
        world.folder.Write("Ships/Broken.ship", "heavy");
        world.folder.Write("Ships/Ring.ship", "1 Ships/Ring");
    }

    TestWorld world;
    Assets& assets = world.Service<Assets>();
};

TEST_F(AssetsTest, ALoadEndsInTheNextFrame) {
    const AssetLoad<Ship> load = assets.Load<Ship>("Ships/Cutter");
    bool resumed = false;
    // Load and flag are parameters because a coroutine keeps those in its frame. Captures would be
    // lost with the lambda, which is gone after this statement.
    world.StartRoutine([](AssetLoad<Ship> awaited, bool& flag) -> Routine {
        co_await awaited;
        flag = true;
    }(load, resumed));
    EXPECT_FALSE(load.IsDone());
    world.Step();
    ASSERT_TRUE(load.IsDone());
    EXPECT_TRUE(resumed);
    EXPECT_EQ(load.Get()->name, "Cutter");
    EXPECT_EQ(load.Get()->tug->weight, 30);
}

TEST_F(AssetsTest, ThePathAndTheClassDecide) {
    EXPECT_EQ(assets.LoadNow<Ship>("ships/TUG.ship")->weight, 30);
    EXPECT_EQ(assets.LoadNow<TextAsset>("Ships/Tug.txt")->Text(), "strong");
    EXPECT_EQ(assets.LoadNow<TextAsset>("Ships/Cutter")->Text(), "12 Ships/tug") << "any file can be read as bytes";
    EXPECT_TRUE(assets.LoadNow<Sketch>("Ships/Tug"));
    // Two readers claim .ship; asked for a plain Asset, the one registered first is used.
    EXPECT_TRUE(std::dynamic_pointer_cast<Ship>(assets.LoadNow<Asset>("Ships/Tug")));
    // Neither a bare file name nor a file of the wrong type is found, and neither counts as a
    // complaint.
    EXPECT_FALSE(assets.LoadNow<Ship>("Tug"));
    EXPECT_FALSE(assets.LoadNow<Ship>("Ships/Tug.txt"));
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(AssetsTest, AnAssetIsSharedWhileSomebodyHoldsIt) {
    auto tug = assets.LoadNow<Ship>("Ships/Tug");
    EXPECT_EQ(assets.LoadNow<Ship>("Ships/Cutter")->tug, tug);
    // The Cutter from the line above is already gone, and its hold on the tug with it. If the
    // pointer expires now, Assets itself keeps nothing alive.
    const std::weak_ptr<Ship> gone = tug;
    tug = nullptr;
    EXPECT_TRUE(gone.expired());
}

TEST_F(AssetsTest, ABrokenAssetIsNamedAndEndsItsLoad) {
    // One fails in std::stoi, the other asks for itself while it is still being read. Both loads
    // must end, with null and an error.
    for (const std::string path : {"Ships/Broken.ship", "Ships/Ring.ship"}) {
        const auto load = assets.Load<Ship>(path);
        world.Step();
        EXPECT_TRUE(load.IsDone());
        EXPECT_FALSE(load.Get());
        EXPECT_THAT(load.Error(), HasSubstr(path));
    }
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("Broken"), HasSubstr("refers to itself")));
}

}  // namespace
}  // namespace Engine
