#include "resources/loading/LoadManager.h"

#include "engine/TestWorld.h"
#include "engine/assets/TextAsset.h"

namespace Utility::Resource {
namespace {

TEST(LoadManagerTest, Smoke) {
    Engine::TestWorld world;
    world.Service<Engine::Folders>().content = world.folder.path / "content";
    world.folder.Write("content/Assets/a.txt", "one");
    const auto request = LoadManager::Instance()->LoadResource<Engine::TextAsset>("Assets/a.txt");
    while (!request->IsDone()) world.Step();
    ASSERT_TRUE(request->LoadedAsset());
    EXPECT_EQ(request->LoadedAsset()->Text(), "one");
}

}  // namespace
}  // namespace Utility::Resource
