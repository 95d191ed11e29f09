/*
 * Lets a creator place obstacles from a setting in which one template exists and one does not, and
 * gives it the same setting again while it is still at work. It must place what it can and then
 * remove itself.
 */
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
    // Turns false when the component is destroyed, which is how the test learns that the work is
    // done.
    const Engine::Ref<Engine::Component> work = creator;
    const Engine::Transform* root = nullptr;
    EXPECT_GT(world.StepsUntil([&] {
        for (const auto* const place : world.GetScenes().FindAll<Engine::Transform>())
            if (place->GetObject().Name() == "ObstacleRoot") root = place;
        return root && root->ChildCount() > 0;
    }),
              0);
    // Each pass places the one rock that exists and gets past the missing template, so two passes
    // leave two children and not four.
    creator.InitObstacleSetting(*setting);  // while the first ones are not done
    EXPECT_GT(world.StepsUntil([&] { return !work; }), 0);
    ASSERT_EQ(root->ChildCount(), 2);
    for (const auto* const rock : root->Children()) EXPECT_EQ(rock->Position(), (Engine::Vector3{3, 0, 4}));
}

}  // namespace
