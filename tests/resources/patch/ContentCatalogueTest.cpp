/*
 * Checks how the catalogue finds the bundle of an asset and which bundle names it makes from the
 * settings. Both tests fill it from JSON, as pairs of path and bundle or as a list of settings,
 * and then compare what it answers. Paths of assets and of scenes follow different rules, which
 * the table of cases sets side by side.
 */
#include "resources/patch/ContentCatalogue.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/template/AssetFields.h"
#include "resources/bundles/AssetBundleSettings.h"
#include "resources/bundles/AssetPathToAssetBundleData.h"

namespace Utility::Resource {
namespace {

using testing::ElementsAre;

TEST(ContentCatalogueTest, FindsAssetsWithAndWithoutTheRootFolder) {
    const Engine::TestWorld world;
    AssetPathToAssetBundleData data;
    // The entries differ on purpose: with and without the root folder, one with capitals, and one
    // path named twice, where the first bundle counts.
    Engine::ReadFields(data, R"({"assetBundlePairs": [
        {"assetPath": "assets/ui/main.png", "assetBundleName": "ui"},
        {"assetPath": "fonts/sea.ttf", "assetBundleName": "fonts"},
        {"assetPath": "Assets/Scenes/Port.unit", "assetBundleName": "scenes"},
        {"assetPath": "assets/ui/main.png", "assetBundleName": "twice"}]})");
    ContentCatalogue catalogue;
    catalogue.FetchAssetPathToAssetBundleData(data);
    struct Case {
        const char* path;
        bool isScene;
        const char* expected;
    };
    // Assets are found whatever their capitals, with or without the root folder on either side.
    // Scenes must match letter for letter, so the lower-case scene path finds nothing, and neither
    // does the scene when asked for as an asset. An empty path gives an empty name.
    for (const Case& c :
         {Case{"Assets/UI/Main.png", false, "ui"}, Case{"UI/Main.png", false, "ui"},
          Case{"Assets/Fonts/Sea.ttf", false, "fonts"}, Case{"Assets/Scenes/Port.unit", true, "scenes"},
          Case{"Assets/Scenes/Port.unit", false, ""}, Case{"assets/scenes/port.unit", true, ""}, Case{"", false, ""}})
        EXPECT_EQ(catalogue.GetAssetBundleName(c.path, c.isScene), c.expected) << c.path;
}

TEST(ContentCatalogueTest, VariantsStandOnlyUnderTheirOwnNames) {
    const Engine::TestWorld world;
    const auto settings = std::make_shared<AssetBundleSettings>();
    Engine::ReadFields(*settings, R"({"list": [
        {"name": "base/shadercollection"}, {"name": "shadercollection2", "hasVariant": true}, {"name": "sea"}]})");
    ContentCatalogue catalogue;
    catalogue.FetchAssetBundleSettingData(settings);
    std::vector<std::string> names;
    for (const auto& [name, setting] : catalogue.Settings()) names.push_back(name);
    // A bundle with variants appears as .hd and .sd and not under its plain name. The order is
    // that of the list, as sea would otherwise stand before the shaders.
    EXPECT_THAT(names, ElementsAre("base/shadercollection.assetbundle", "shadercollection2.assetbundle.hd",
                                   "shadercollection2.assetbundle.sd", "sea.assetbundle"));
    // The name shadercollection2 only begins like a shader collection and is not taken for one.
    EXPECT_THAT(catalogue.ShaderCollectionBundles(), ElementsAre("base/shadercollection.assetbundle"));
}

}  // namespace
}  // namespace Utility::Resource
