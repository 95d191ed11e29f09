#include "battle/scene/camera/ObstacleCreator.h"

#include "engine/object/Transform.h"
#include "resources/loading/LoadingWorld.h"

namespace {

TEST(ObstacleCreator, PlacesWhatThereIsAndGoes) {
    Utility::Resource::LoadingWorld world;
    world.Write("Rock.template", R"({"name": "Rock"})");
    const auto setting = std::make_shared<ObstacleSetting>();
    for (const char* const path : {"Rock.template", "Missing.template"}) {
        auto& obstacle = setting->cachedObstacleDatas.Add();
        obstacle->templateFullPath = path;
        obstacle->localPosition = Engine::Vector3{3, 0, 4};
    }
    auto& creator = Engine::SceneObject::Create("Creator").Add<BattleField::ObstacleCreator>();
    creator.demoUseSetting = setting;
    const Engine::Ref<Engine::Component> work = creator;
    EXPECT_GT(world.StepsUntil([&] { return !work; }), 0);

    const Engine::Transform* root = nullptr;
    for (const auto* const place : world.GetScenes().FindAll<Engine::Transform>())
        if (place->GetObject().Name() == "ObstacleRoot") root = place;
    ASSERT_TRUE(root);
    ASSERT_EQ(root->ChildCount(), 1);
    EXPECT_EQ(root->Child(0)->Position(), (Engine::Vector3{3, 0, 4}));
}

}  // namespace
