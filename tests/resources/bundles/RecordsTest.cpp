#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/assets/Bundles.h"
#include "resources/ContentServer.h"
#include "resources/bundles/AssetBundleBuildTimeData.h"
#include "resources/bundles/AssetBundleFileDataList.h"
#include "resources/bundles/AssetBundleSettings.h"
#include "resources/bundles/AssetPathToAssetBundleData.h"

namespace Utility::Resource {
namespace {

using testing::ElementsAre;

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
    ASSERT_EQ(list->datas.Size(), 3u);
    EXPECT_EQ(list->datas[2]->group.Get(), "small");
    EXPECT_GT(list->datas[0]->totalSize, 0);
    const auto settings = first->LoadNow<AssetBundleSettings>("AssetBundleSettings");
    ASSERT_TRUE(settings);
    ASSERT_EQ(settings->list.Size(), 2u) << "a pair has one setting";
    EXPECT_THAT(settings->list[0]->keepInScenes.Get(),
                ElementsAre(Scene::SceneType::MainScene, Scene::SceneType::WorldScene));
    EXPECT_TRUE(settings->list[1]->hasVariant);
    const auto paths = first->LoadNow<AssetPathToAssetBundleData>("AssetPathToAssetBundleData");
    ASSERT_TRUE(paths);
    EXPECT_EQ(paths->assetBundlePairs[0]->assetPath.Get(), "assets/publicassets/ui/main.txt");

    const auto buildTime = fetch("buildtime.assetbundle");
    ASSERT_TRUE(buildTime);
    EXPECT_EQ(buildTime->LoadNow<AssetBundleBuildTimeData>("AssetBundleBuildTimeData")->BuildDate(), list->BuildDate());
    EXPECT_THAT(world.complaints, ElementsAre());
}

}  // namespace
}  // namespace Utility::Resource
