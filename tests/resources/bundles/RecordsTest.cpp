/*
 * Checks the records that describe a content build: the file list, the settings, the map from
 * asset paths to bundles, the build time and the list of built-in scenes. The first test reads
 * them from bundles fetched from a content server, so it covers writing and reading together. The
 * others fill records from JSON, in memory or in a file of the test's folder, and look at the
 * differences and look-ups derived from them.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/assets/Bundles.h"
#include "engine/template/AssetFields.h"
#include "resources/ContentServer.h"
#include "resources/bundles/AssetBundleBuildTimeData.h"
#include "resources/bundles/AssetBundleFileDataList.h"
#include "resources/bundles/AssetBundleSettings.h"
#include "resources/bundles/AssetPathToAssetBundleData.h"
#include "resources/bundles/SceneDataInExecutionFile.h"

namespace Utility::Resource {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

TEST(BundleRecordsTest, AContentBuildTellsWhatItHolds) {
    Engine::TestWorld world;
    const ContentServer server{world,
                               {{.name = "ui/main.assetbundle",
                                 .files = {{"Assets/PublicAssets/UI/Main.txt", "main"}},
                                 .setting = {{"keepInScenes", {4, 5}}}},
                                {.name = "sea.assetbundle.hd"},
                                {.name = "sea.assetbundle.sd", .group = "small"}}};
    auto& bundles = world.Service<Engine::Bundles>();
    const auto fetch = [&](const std::string& file) {
        const auto fetched = bundles.Fetch({server.Url(file)});
        EXPECT_TRUE(world.PumpUntil([&] { return fetched->IsDone(); }));
        return fetched->Get();
    };
    const auto first = fetch("firstbundle.assetbundle");
    ASSERT_TRUE(first);
    const auto list = first->LoadNow<AssetBundleFileDataList>("AssetBundleFileDataList");
    ASSERT_TRUE(list);
    // The records follow the order in which the bundles were given, so index 2 is the "sd" file
    // with the group "small".
    ASSERT_EQ(list->datas.Size(), 3u);
    EXPECT_EQ(list->datas[2]->group.Get(), "small");
    EXPECT_GT(list->datas[0]->totalSize, 0);
    const auto settings = first->LoadNow<AssetBundleSettings>("AssetBundleSettings");
    ASSERT_TRUE(settings);
    // The "hd" and "sd" files are variants of one bundle, so three files come to two settings, and
    // the second is marked as having a variant.
    ASSERT_EQ(settings->list.Size(), 2u) << "a pair has one setting";
    // The numbers 4 and 5 of the setting come back as values of the enum.
    EXPECT_THAT(settings->list[0]->keepInScenes.Get(),
                ElementsAre(Scene::SceneType::MainScene, Scene::SceneType::WorldScene));
    EXPECT_TRUE(settings->list[1]->hasVariant);
    const auto paths = first->LoadNow<AssetPathToAssetBundleData>("AssetPathToAssetBundleData");
    ASSERT_TRUE(paths);
    // Asset paths are stored in lower case, whatever the case of the file.
    EXPECT_EQ(paths->assetBundlePairs[0]->assetPath.Get(), "assets/publicassets/ui/main.txt");

    const auto buildTime = fetch("buildtime.assetbundle");
    ASSERT_TRUE(buildTime);
    // The date is kept in a bundle of its own and in the file list, and the two must agree.
    EXPECT_EQ(buildTime->LoadNow<AssetBundleBuildTimeData>("AssetBundleBuildTimeData")->BuildDate(), list->BuildDate());
    EXPECT_THAT(world.complaints, ElementsAre());
}

TEST(BundleRecordsTest, TellsWhatANewBuildChanged) {
    Engine::TestWorld world;
    std::vector<std::string> lines;
    world.GetLog().AddListener([&lines](Engine::LogLevel, std::string_view text) {
        // Other log lines are passed over, and 14 is the length of the marker with its space.
        if (const std::size_t start = text.find("[Bundle Diff] "); start != text.npos)
            lines.emplace_back(text.substr(start + 14));
    });
    AssetBundleFileDataList older, newer;
    // The size does not fit into 32 bits, and the checksum 4294967295 below is the largest
    // unsigned 32-bit number, so narrower or signed fields would spoil the output.
    ReadFields(older, R"({"datas": [{"name": "gone", "totalSize": 5000000000, "crc": 1},
                                    {"name": "same", "totalSize": 10, "crc": 2},
                                    {"name": "other", "totalSize": 20, "crc": 3}]})");
    ReadFields(newer, R"({"datas": [{"name": "same", "totalSize": 10, "crc": 2},
                                    {"name": "other", "totalSize": 15, "crc": 4294967295},
                                    {"name": "new", "totalSize": 7, "crc": 5}]})");
    newer.PrintBundleDiffInfo(older);
    // A bundle that is the same in both gives no line. The total adds up the removal, the change
    // and the addition: -5000000000 - 5 + 7 = -4999999998.
    EXPECT_THAT(lines, ElementsAre("Remove Bundle :gone Total Size:5000000000",
                                   "Change Bundle :other Crc To:4294967295 Size Change:-5",
                                   "Add Bundle :new Total Size:7", "Total Diff Bundle Size:-4999999998"));
    lines.clear();
    // Without any difference the total is still printed.
    newer.PrintBundleDiffInfo(newer);
    EXPECT_THAT(lines, ElementsAre("Total Diff Bundle Size:0"));
}

TEST(BundleRecordsTest, FindsBuiltInScenesByTheirFileNames) {
    Engine::TestWorld world;
    // The folder is set before Instance is asked, since the record is read from there.
    world.Service<Engine::Folders>().content = world.folder.path;
    world.folder.Write("Config/SceneDataInExecutionFile.asset",
                       R"({"sceneNames": ["Scenes/Login.template", "UI/Main.template", "Other/Login.template"]})");
    const auto* const scenes = SceneDataInExecutionFile::Instance();
    ASSERT_TRUE(scenes);
    // The key is the file name without folder and extension. Two of the three paths give "Login",
    // so two entries remain; the later path wins and one complaint is made.
    EXPECT_EQ(scenes->FilenameMap().size(), 2u);
    EXPECT_EQ(scenes->FilenameMap().at("Login")->Path(), "Other/Login.template");
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("Maybe has duplicated filename on SceneDataInExecutionFile")));
}

}  // namespace
}  // namespace Utility::Resource
