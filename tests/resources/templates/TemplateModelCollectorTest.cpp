/*
 * Tests three tools that work on templates: a scan for transparent meshes that can switch off
 * their shadows, a collector that pairs models and materials with replacements, and an action
 * chosen by name. Small templates with one mesh each are built in memory, differing in name,
 * render queue and number of vertices, which is what the scan decides by. Results are read from
 * the prototype of the template, so changes made by a tool show there.
 */
#include "resources/templates/TemplateModelCollector.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/view/MeshRenderer.h"
#include "resources/templates/TemplateMeshScanAndFix.h"

namespace {

using Engine::Material;
using Engine::SceneObject;
using Engine::Template;
using testing::ElementsAre;
using testing::IsEmpty;

/// A template with a single mesh.
std::shared_ptr<Template> Model(const std::string& name, int queue, std::size_t vertices = 3) {
    SceneObject& object = SceneObject::Create(name);
    auto& renderer = object.Add<Engine::MeshRenderer>();
    // Each template gets a material of its own, so a queue set for one does not reach another and
    // the collector finds two distinct materials.
    const auto material = std::make_shared<Material>("plain");
    material->queue = queue;
    renderer.SetMaterial(material);
    const auto mesh = std::make_shared<Engine::Mesh>();
    mesh->name = name;
    mesh->vertices.resize(vertices);
    renderer.mesh = mesh;
    return std::make_shared<Template>(object);
}

// Reads the renderer of the prototype itself and dereferences it unchecked, so the template must
// have one on its root, as those from Model do.
const Engine::MeshRenderer& RendererOf(const std::shared_ptr<Template>& model) {
    return *model->Prototype().Get<Engine::MeshRenderer>();
}

TEST(TemplateMeshScanAndFixTest, FindsTransparentMeshesAndPutsTheChosenOnesRight) {
    Engine::TestWorld world;
    // The queues 2499 and 2500 lie on either side of the border: the first is opaque, the second
    // already counts as transparent.
    const auto opaque = Model("hull", 2499), large = Model("sail", 2500, 100), small = Model("flag", 3000),
               named = Model("glass", 3000, 100);
    auto& tool = SceneObject::Create("tool").Add<TemplateMeshScanAndFix>();
    // The empty entry must be passed over without ending the scan.
    tool.templates = {opaque, large, nullptr, small, named};
    tool.meshKeyword = "glas";
    // A mesh is chosen if it has few vertices or a matching name. The flag has 3 vertices, under
    // 50; the glass has 100 but contains "glas"; the sail meets neither condition.
    tool.verticeCount = 50;
    tool.ScanTemplates();
    // A plain scan lists all transparent meshes, chosen or not, and changes nothing.
    EXPECT_THAT(tool.filtered.Get(), ElementsAre(large, small, named));
    EXPECT_TRUE(RendererOf(small).receivesShadows);

    tool.ScanTemplatesAndFix();
    EXPECT_FALSE(RendererOf(small).receivesShadows);
    EXPECT_FALSE(RendererOf(named).receivesShadows);
    EXPECT_TRUE(RendererOf(large).receivesShadows);
    tool.ScanTemplates();
    // The two that were put right no longer receive shadows and so drop out of the list.
    EXPECT_THAT(tool.filtered.Get(), ElementsAre(large));
}

TEST(TemplateModelCollectorTest, PairsEachModelAndMaterialOnce) {
    Engine::TestWorld world;
    const auto hull = Model("hull", 2000), sail = Model("sail", 2000);
    TemplateModelCollector collector;
    const auto known = std::make_shared<FBXModelPair>();
    known->FBXModel = sail;
    known->TemplateName = "Sail";
    // Starts with an empty pair, which has to go, and one already filled in, which has to stay.
    // With the hull listed twice in the source, two pairs remain.
    collector.FBXModelTemplateList = {std::make_shared<FBXModelPair>(), known};
    collector.FBXModelTemplateSource = {hull, sail, hull};
    collector.CollectTemplateList();
    ASSERT_EQ(collector.FBXModelTemplateList->size(), 2u);
    EXPECT_EQ(collector.ModelTemplateMap.at(sail), known) << "what was set for a model stays";

    collector.CollectReplacableMaterials();
    // The second run must not add the same materials again.
    collector.CollectReplacableMaterials();
    EXPECT_THAT(collector.FBXMaterialReplaceSource.Get(),
                ElementsAre(RendererOf(hull).SharedMaterial(), RendererOf(sail).SharedMaterial()));
    EXPECT_EQ(collector.FBXMaterialReplaceList->size(), 2u);
    collector.ClearMaterialReplacement();
    EXPECT_THAT(collector.FBXMaterialReplaceList.Get(), IsEmpty());
}

TEST(PostActionTest, ActsByName) {
    Engine::TestWorld world;
    SceneObject& object = SceneObject::Create("old");
    PostAction action;
    action.value = "new";
    action.actionName = "Paint";
    // An action name that is not known leaves the object alone.
    action.DoPostAction(object);
    EXPECT_EQ(object.Name(), "old");
    action.actionName = "Rename";
    action.DoPostAction(object);
    EXPECT_EQ(object.Name(), "new");
    // The name is still "Rename" with the value "new", yet the object ends up as "own", so a
    // function that is set decides the outcome.
    action.invokeAction = [](SceneObject& target) { target.SetName("own"); };
    action.DoPostAction(object);
    EXPECT_EQ(object.Name(), "own");
}

}  // namespace
