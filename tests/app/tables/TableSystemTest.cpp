/*
 * Loads the game's tables through a TableSystem, from enciphered copies written into a temporary
 * content folder. The tests step the initialisation frame by frame until it is done or gives up,
 * then look at readiness, complaints and how often the follow-up steps ran. The last test leaves
 * loading aside and compares two checksum mappings directly.
 */
#include "app/tables/TableSystem.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "app/tables/TableEvents.h"
#include "events/bus/EventSystemEntry.h"
#include "resources/OwnContent.h"
#include "tables/ReadFile.h"
#include "tables/Rijndael.h"
#include "tables/TestTables.h"
#include "tables/items/ItemSettings.h"
#include "ui/text/StringMapping.h"

namespace {

using CommonUtility::EventSystem::EventSystem;
using testing::Contains;
using testing::HasSubstr;
using Utility::Security::Rijndael;

/// An application that takes its tables from the built-in content.
class TableSystemTest : public testing::Test {
protected:
    // The two counters hang on what follows a complete load, so they show both that it happened
    // and that it was not repeated.
    TableSystemTest() {
        Engine::UseOwnContent(world, "content");
        EventSystemEntry::Instance();
        EventSystem::Instance().RegisterListener<InitLanguageEvent>([this] { ++languageStarts; });
        world.Service<TablesLoadedSteps>().initForbiddenWords = [this] { ++wordFilters; };
    }

    void Write(const std::string& path, const std::string& text) { world.folder.Write("content/" + path, text); }
    // Writes the switch that turns enciphering on, then an enciphered copy of every regular file
    // in the table folder; subfolders are passed over. It must run before the system is
    // initialised.
    void WriteEncipheredTables() {
        Write("Assets/PublicAssets/Config/EncryptConfig.asset", R"({"enableEncrypt": true})");
        for (const auto& file : std::filesystem::directory_iterator(content / "TableSetting"))
            if (file.is_regular_file())
                Write(TableFolder + file.path().filename().string(),
                      Rijndael::EncryptStringToBytes(Tavrin::ReadFile(file.path())));
    }
    // Gives the system at most 200 frames, so a table that never loads ends in false rather than
    // in an endless loop. The extra step lets events queued by the last frame reach their
    // listeners before the test counts them.
    bool BecomesReady(TableSystem& tableSystem) {
        for (int frames = 0; frames < 200 && !tableSystem.InitProcess(); ++frames) world.Step();
        world.Step();
        return tableSystem.IsReady();
    }

    const std::string TableFolder = "Assets/PublicAssets/TableSetting/";
    Engine::TestWorld world;
    // Copied before the constructor's body runs, so it keeps the folder that was set before
    // UseOwnContent is called.
    const std::filesystem::path content = world.Service<Engine::Folders>().content;
    TableManager::TestTables tables;
    TableSystem system;
    int languageStarts = 0;
    int wordFilters = 0;
};

TEST_F(TableSystemTest, LoadsAllTablesAndAnnouncesThemOnce) {
    WriteEncipheredTables();
    ASSERT_TRUE(BecomesReady(system));
    EXPECT_GT(TableManager::ItemSettings::GetInstance().Count(), 0);
    // The system is ready already, and each round calls InitProcess on it again. Neither counter
    // may move.
    for (int frames = 0; frames < 5; ++frames) BecomesReady(system);
    EXPECT_EQ(languageStarts, 1);
    EXPECT_EQ(wordFilters, 1);

    bool isLoadedAlone = false;
    TableManager::ItemSettings::GetInstance().ReloadAll([&] { isLoadedAlone = true; });
    EXPECT_TRUE(world.PumpUntil([&] { return isLoadedAlone; })) << "later reloads come from the same place";
}

TEST_F(TableSystemTest, NamesTheOneTableThatCannotBeLoaded) {
    WriteEncipheredTables();
    const std::string item = TableFolder + "Item.bytes";
    // The cases damage the same file in different ways: plain text where cipher is expected,
    // proper cipher around something that is no table, and no file at all. Each replaces the
    // damage of the one before.
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"not enciphered", [&] { Write(item, "ID\tName"); }},
        {"no table", [&] { Write(item, Rijndael::EncryptStringToBytes("one line")); }},
        {"missing", [&] { std::filesystem::remove(world.folder.path / "content" / item); }},
    };
    for (const auto& [name, spoil] : cases) {
        spoil();
        world.complaints.clear();
        // A new system per case starts loading from the beginning, and the complaints were
        // cleared, so a match belongs to this case.
        TableSystem late;
        EXPECT_FALSE(BecomesReady(late)) << name;
        EXPECT_THAT(world.complaints, Contains(HasSubstr("Item.bytes"))) << name;
    }
    // One bad table out of all is enough to hold back the language start.
    EXPECT_EQ(languageStarts, 0);
}

TEST_F(TableSystemTest, ComparesTheChecksumsOfBothSides) {
    struct Case {
        const char* client;
        const char* server;
        bool isEqual;
    };
    std::vector<bool> told;
    EventSystem::Instance().RegisterListener<EventDataChecksumUpdate>(
        [&](const EventDataChecksumUpdate& event) { told.push_back(event.CheckPass); });
    // With neither mapping set the answer is false and no event is raised, which is why just three
    // results are expected below.
    EXPECT_FALSE(system.CheckTableDataCheckSum());
    for (const Case& c : {Case{"a1", "a1", true}, Case{"a1", "b2", false}, Case{"", "", true}}) {
        const auto client = std::make_shared<StringMapping>(), server = std::make_shared<StringMapping>();
        // An entry is added only when the text has a first character, so a mapping can also exist
        // without a "checkSum" entry.
        if (*c.client) client->AddOrSet("checkSum", c.client);
        if (*c.server) server->AddOrSet("checkSum", c.server);
        system.ClientDataCheckSum = client;
        system.ServerDataCheckSum = server;
        EXPECT_EQ(system.CheckTableDataCheckSum(), c.isEqual) << c.client << " and " << c.server;
    }
    world.Step();
    EXPECT_THAT(told, testing::ElementsAre(true, false, true));
}

}  // namespace
