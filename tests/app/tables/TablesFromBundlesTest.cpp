/*
 * Runs the real system manager against a local content server and breaks the delivery of tables in
 * stages. First the configuration bundle is out of reach, then one of the two table bundles, and
 * finally nothing. The loading routine keeps running throughout, so the test shows that it
 * recovers without a restart, tells the player about a long failure and takes the message away
 * again. All stages share one world, and their order matters.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>

#include "app/subsystems/SystemManager.h"
#include "app/subsystems/TestScreen.h"
#include "app/tables/TableEvents.h"
#include "engine/TestWorld.h"
#include "events/bus/EventSystemEntry.h"
#include "resources/ContentServer.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/patch/PatchManager.h"
#include "tables/ReadFile.h"
#include "tables/Rijndael.h"
#include "tables/SettingsManager.h"
#include "tables/TestTables.h"

namespace {

using Utility::Resource::ContentBundle;

/// The game's tables as they are published: enciphered, in several bundles.
std::vector<ContentBundle> TableBundles(const std::filesystem::path& content) {
    // The order is used below: index 0 is the configuration, 1 and 2 are the table bundles.
    std::vector<ContentBundle> bundles{
        {"config.assetbundle",
         {{"Assets/PublicAssets/Config/EncryptConfig.asset", R"({"enableEncrypt": true})"},
          {"Assets/PublicAssets/Config/MD5Check/DataCheckSum.asset",
           R"({"cachedMapping": [{"key": "checkSum", "value": "a1"}]})"}}},
        {"tables/first.assetbundle"},
        {"tables/second.assetbundle"}};
    for (const auto& file : std::filesystem::directory_iterator(content / "TableSetting")) {
        if (!file.is_regular_file()) continue;
        const std::string name = file.path().filename();
        // Names are split by byte order: "Item.bytes" sorts before "M" and goes to the first
        // bundle, "Skill.bytes" would go to the second. With two bundles, one can fail while the
        // other loads.
        bundles[name < "M" ? 1 : 2].files.emplace_back(
            "Assets/PublicAssets/TableSetting/" + name,
            Utility::Security::Rijndael::EncryptStringToBytes(Tavrin::ReadFile(file.path())));
    }
    return bundles;
}

TEST(TablesFromBundlesTest, TheRunningClientLoadsThemFromItsContentServer) {
    // Atomic because the server may read it on a thread of its own while the test changes it. It
    // is declared before the server, so it outlives the handler that refers to it.
    std::atomic<const char*> outOfReach = "config.assetbundle";
    Engine::TestWorld world;
    const TableManager::TestTables tables;
    Utility::Resource::ContentServer server(world, TableBundles(world.Service<Engine::Folders>().content));
    server.SetTrouble([&](const std::string& file, httplib::Response& response) {
        // The match is on the end of the path. "none" fits no published bundle, so that value lets
        // all of them through.
        if (!file.ends_with(outOfReach)) return false;
        response.status = 503;
        return true;
    });
    EventSystemEntry::Instance();
    int languageStarts = 0;
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<InitLanguageEvent>([&] { ++languageStarts; });
    Utility::Resource::PatchManager::Instance()->SetServerTypeReady(true);
    auto& bundles = *Utility::Resource::AssetBundleManager::Instance();
    bundles.Initialize();
    // The entry that is changed next comes from the manifest, so the manifest must have arrived
    // first.
    ASSERT_TRUE(world.PumpUntil([&] { return bundles.IsManifestDownloaded(); }));
    // It lies on the disk, but cannot be opened: it is broken, or lacks another bundle that it needs.
    bundles.GetAssetBundleInfo("config.assetbundle")->IsDownloaded = true;

    Subsystems::SystemManager& manager = *Subsystems::SystemManager::Instance();
    manager.OnSceneChangeStartSystem({SubsystemType::TableSystem});
    world.StartRoutine(manager.LoadingProcess({}, Utility::Scene::SceneType::LoginScene, nullptr));
    // Searches everything complained about so far. The list is never cleared here, so each stage
    // looks for words that the stages before it do not produce.
    const auto isMissed = [&world](std::string_view words) {
        return std::ranges::any_of(world.complaints,
                                   [words](const auto& line) { return line.find(words) != line.npos; });
    };
    ASSERT_TRUE(world.PumpUntil([&] { return isMissed("EncryptConfig"); }));
    // After ten seconds of the world's time the box may rightly be open, so its absence is
    // demanded only while it is still early.
    const bool isLate = world.Time().now > 10;  // on a busy machine
    EXPECT_TRUE(isLate || !Utility::TakeMessageBox("TablesMissing")) << "the next try may do";
    // The configuration can now be fetched, so loading gets one stage further and fails at the
    // tables.
    outOfReach = "tables/second.assetbundle";
    // The next tries come after a pause. A busy server gets the time that it needs.
    const auto hurry = [&] { world.Step(bundles.BundleDownloading() ? 0.01 : 0.1); };
    // The application's own tables take their place, but they are not enciphered.
    ASSERT_TRUE(world.PumpUntil([&] {
        hurry();
        return isMissed("cannot be deciphered");
    }));
    const auto& boxes = *Utility::MessageBoxManager::Instance();
    ASSERT_TRUE(world.PumpUntil([&] {
        hurry();
        return boxes.IsShowing();
    })) << "he reads why nothing goes on";
    // From here on everything is served. The routine started above is still the same one and must
    // finish by itself.
    outOfReach = "none";
    ASSERT_TRUE(world.PumpUntil([&] {
        hurry();
        return manager.IsAllSystemReady();
    })) << testing::PrintToString(world.complaints);
    // Nobody has pressed a button, so the box must have been closed by the recovery.
    EXPECT_FALSE(boxes.IsShowing());
    for (const TableManager::TableBase* const table : TableManager::SettingsManager::SettingsList())
        EXPECT_TRUE(table->IsLoaded()) << table->FileName();
    // A few more frames would bring out a second announcement, which the failed attempts must not
    // have caused.
    for (int frames = 0; frames < 5; ++frames) world.Step();
    EXPECT_EQ(languageStarts, 1);
}

}  // namespace
