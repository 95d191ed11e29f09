/*
 * Checks which characters of a text a finished font lacks, how the map of them is written, and how
 * large a picture the font gets for its characters.
 */
#include "services/localisation/LocalizedFontMapSync.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"

namespace {

TEST(LocalizedFontMapSyncTest, ItTellsWhichCharactersTheFontNeeds) {
    Engine::TestWorld world;
    const auto map = world.folder.path / "map.txt";
    LocalizedFontMapSync sync;
    sync.execludeASCII = true;
    sync.font = std::make_shared<Engine::Font>();
    sync.font.Get()->characters = "海船砲";
    sync.fontAsset = std::make_shared<Engine::SdfFont>();
    sync.fontAsset.Get()->characters = "海";

    // ASCII is left out, 船 counts once though it occurs twice, and the map is sorted by code
    // point, while the missing characters keep the order of the text.
    EXPECT_TRUE(sync.WriteFontMapData("砲船 and 海船\n鯨", "", map));
    EXPECT_EQ(Engine::ReadFile(map), "6D77 海\n7832 砲\n8239 船\n9BE8 鯨\n");
    EXPECT_EQ(sync.missingCharacters.Get(), "砲船鯨");
    EXPECT_EQ(sync.updateCharactersInFont.Get(), "砲船") << "the source lacks the last one as well";

    // The old file has to go first, or its presence would hide whether the second call wrote
    // anything.
    std::filesystem::remove(map);
    sync.fontAsset.Get()->characters = "海船砲";
    EXPECT_FALSE(sync.WriteFontMapData("船", "8239 船\n", map));
    EXPECT_FALSE(std::filesystem::exists(map)) << "nothing has changed";
    EXPECT_EQ(sync.missingCharacters.Get(), "");
}

TEST(LocalizedFontMapSyncTest, ThePictureHasRoomForAllCharacters) {
    Engine::TestWorld world;
    LocalizedFontMapSync sync;
    for (const auto& [count, side] : {std::pair{0, 2}, std::pair{100, 512}, std::pair{5000, 4096}}) {
        // The same letter repeated still asks for more room, so the length counts, not the number
        // of different characters.
        sync.characterSequence = std::string(std::size_t(count), 'a');
        sync.ResizeFontAtlas();
        EXPECT_EQ(sync.createSetting->atlasWidth, side);
        EXPECT_EQ(sync.createSetting->atlasHeight, side);
    }
}

}  // namespace
