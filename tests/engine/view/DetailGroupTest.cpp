/*
 * Checks which renderers of a detail group a camera sees as the model's share of the view's height
 * changes. The camera is moved and Visibility is asked directly, without a Step, so each
 * expectation follows from the distance, scale, bias and projection set just before it.
 */
#include "engine/view/DetailGroup.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "engine/TestWorld.h"
#include "engine/render/Graphics.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/Visibility.h"

namespace Engine {
namespace {

TEST(DetailGroupTest, EachCameraSeesTheLevelForTheModelsSizeInItsView) {
    TestWorld world;
    SceneObject& model = SceneObject::Create("model");
    auto& group = model.Add<DetailGroup>();
    auto& both = SceneObject::Create("both", &model).Add<MeshRenderer>();
    for (const auto& [name, height] : {std::pair("fine", 0.1f), {"coarse", 0.01f}}) {
        DetailLevel& level = *group.levels.Add();
        level.screenHeight = height;
        level.renderers.Add() = SceneObject::Create(name, &model).Add<MeshRenderer>();
        // One renderer may belong to several levels; it must stay seen when the level changes and
        // be reported once.
        level.renderers.Add() = both;
    }
    group.Refresh();
    auto& camera = SceneObject::Create("camera").Add<Camera>();
    camera.fieldOfView = 90;
    const auto seenFrom = [&](float distance) {
        camera.GetTransform().SetPosition({0, 0, -distance});
        std::vector<Renderer*> seen;
        world.Service<Visibility>().FindSeen(camera, seen);
        // Sorted names make the result independent of the order in which renderers are found,
        // while a multiset still reveals one that is found twice.
        std::multiset<std::string> names;
        for (const Renderer* renderer : seen) names.insert(renderer->GetObject().Name());
        return names;
    };
    using testing::ElementsAre, testing::IsEmpty;

    // With 90 degrees the view is twice as high as the distance, so a model of size 1 fills 1 /
    // 9.8 = 0.102 of it, above the 0.1 of the fine level. At 5.1 it is 0.098, and at 51 it is
    // 0.0098, below even the coarse level's 0.01.
    EXPECT_THAT(seenFrom(4.9f), ElementsAre("both", "fine"));
    EXPECT_THAT(seenFrom(5.1f), ElementsAre("both", "coarse"));
    EXPECT_THAT(seenFrom(51), IsEmpty());
    model.GetTransform().SetLocalScale({4, 4, 4});
    world.Service<Graphics>().settings.detailBias = 3;
    // Scale and bias multiply: 4 * 3 / 118 = 0.102.
    EXPECT_THAT(seenFrom(59), ElementsAre("both", "fine"));
    camera.flat = true;
    camera.flatSize = 61;
    // A flat view is 2 * 61 = 122 high at any distance, which gives 12 / 122 = 0.098.
    EXPECT_THAT(seenFrom(10), ElementsAre("both", "coarse"));
    group.SetEnabled(false);
    EXPECT_THAT(seenFrom(10), IsEmpty());
    group.DestroyNow();
    // A disabled group hides its renderers, but a destroyed one releases them, and all three are
    // seen.
    EXPECT_THAT(seenFrom(10), ElementsAre("both", "coarse", "fine"));
}

}  // namespace
}  // namespace Engine
