/*
 * Checks how a layer gives the renderer on its object a sorting layer and order, taken from its
 * own settings or from the canvas above it. Layers do this by themselves in their first step;
 * later changes of the canvas reach them through their group.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/UiWorld.h"
#include "engine/view/SpriteRenderer.h"
#include "ui/effects/UIRenderLayerGroup.h"

namespace {

using testing::ElementsAre;

TEST(UIRenderLayerTest, TakesItsPlaceFromTheCanvasAroundIt) {
    Engine::UiWorld world;
    auto& canvas = *world.canvas.Get<Engine::Canvas>();
    canvas.sortingLayerName = std::string("Window");
    canvas.sortingOrder = 10;
    auto& group = Engine::SceneObject::Create("group", &world.canvas).Add<UIRenderLayerGroup>();
    struct Case {
        bool inherits, adds;
        std::string layer;
        int order;
    };
    // The layer's own order is 2 and the canvas has 10. Without inheritance 2 stands, with it 10
    // replaces it, and with adding as well the result is 10 + 2 = 12.
    for (const Case& c :
         {Case{false, false, "Default", 2}, Case{true, false, "Window", 10}, Case{true, true, "Window", 12}}) {
        auto& layer = Engine::SceneObject::Create("effect", &group.GetObject()).Add<UIRenderLayer>();
        auto& renderer = layer.GetObject().Add<Engine::SpriteRenderer>();
        layer.sortingOrder = 2;
        Engine::WriteField(layer, "_inheritLayer", Engine::Value(c.inherits));
        Engine::WriteField(layer, "_plusOrder", Engine::Value(c.adds));
        // The fields have to be written before this step, in which the layer applies them.
        world.Step();
        EXPECT_EQ(renderer.sortingLayer.Get(), c.layer);
        EXPECT_EQ(renderer.sortingOrder, c.order);
    }
    canvas.sortingOrder = 20;
    const auto orders = [&] {
        std::vector<int> orders;
        for (const auto* renderer : group.GetObject().GetAllInChildren<Engine::Renderer>())
            orders.push_back(renderer->sortingOrder);
        return orders;
    };
    // Goes over the layers the group has already collected, which are none, so the new canvas
    // order has no effect.
    group.RefreshAll(false);
    EXPECT_THAT(orders(), ElementsAre(2, 10, 12)) << "it knows of none yet";
    // Collects the layers first and then refreshes them: 20 and 20 + 2 = 22, while the one that
    // doesn't inherit keeps 2.
    group.GetAndRefreshAllLayers();
    EXPECT_THAT(orders(), ElementsAre(2, 20, 22));
}

}  // namespace
