/*
 * Loads the template of the world scene and the prefabs and templates of its folder, and fails for
 * those that do not load or whose tree keeps an object called Missing.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/assets/Assets.h"
#include "engine/device/Folders.h"
#include "engine/template/Template.h"
#include "ui/windows/WindowWorld.h"
#include "world/scene/entry/WorldMapPreloadData.h"

namespace {

TEST(WorldScene, ItsTemplatesLoadWithAllThatTheirFieldsNeed) {
    Utility::UI::WindowWorld world;
    auto& assets = world.Service<Engine::Assets>();
    const std::filesystem::path content = world.Service<Engine::Folders>().content;
    std::vector<std::string> paths{"Scenes/WorldScene.template"};
    // The iterator does not enter subfolders, and it throws if the folder is absent.
    for (const auto& file : std::filesystem::directory_iterator(content / "Assets/PublicAssets/Templates/WorldScene"))
        if (const auto type = file.path().extension(); type == ".prefab" || type == ".template")
            paths.push_back(file.path().lexically_relative(content).generic_string());
    for (const std::string& path : paths) {
        const auto file = assets.LoadNow<Engine::Template>(path);
        ASSERT_NE(file, nullptr) << path;
        // This failure does not end the loop, so one run reports such files together. A null file
        // ends the test above, since it would be dereferenced here.
        if (const auto* const missing = file->Prototype().GetTransform().Find("Missing"))
            ADD_FAILURE() << path << " has nothing for " << missing->Child(0)->GetObject().Name();
    }
    EXPECT_NE(assets.LoadNow<WorldMapPreloadData>(WorldMapPreloadData::Path), nullptr);
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
