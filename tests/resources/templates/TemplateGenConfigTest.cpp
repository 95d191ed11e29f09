/*
 * Checks the way from an export configuration to a template object and back. UpdateTemplate copies
 * the configured models and nodes under the target, and SyncbackConfiguration carries edits made
 * on the target into the configuration again. The fixture holds both sides, and its helpers fill
 * the configuration with source objects that can be told apart from their copies. The last test
 * covers the correction of level heights on its own.
 */
#include "resources/templates/TemplateGenConfig.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/view/MeshRenderer.h"
#include "resources/templates/TemplateConfigBase.h"

namespace {

using Engine::DetailGroup;
using Engine::MeshRenderer;
using Engine::SceneObject;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using NodeTag = TemplateConfig::NodeTag;

class TemplateGenConfigTest : public testing::Test {
protected:
    static MeshRenderer& Model(const std::string& name) { return SceneObject::Create(name).Add<MeshRenderer>(); }
    // The source object is always called "source", so a test can tell whether the node in the
    // template took the configured name or kept the one of its source.
    static void AddNode(LevelExportConfig& config, const std::string& name, NodeTag tag, Engine::Vector3 position) {
        auto& node = config.nodes.Add().Get();
        node.name = name;
        node.tag = tag;
        node.node = SceneObject::Create("source");
        node.position = position;
    }
    // Takes pointers because one model may stand in several levels, and the tests compare by
    // identity.
    static void AddLevel(LevelExportConfig& config, float height, std::vector<MeshRenderer*> models) {
        auto& level = config.lodGroup->lods.Add().Get();
        level.screenRelativeTransitionHeight = height;
        for (MeshRenderer* model : models) level.renderers.Add() = model;
    }
    static std::vector<float> Heights(const LODGroupConfig& config) {
        std::vector<float> heights;
        for (const auto& level : config.lods) heights.push_back(level->screenRelativeTransitionHeight);
        return heights;
    }

    // Comes first because members are built in the order of their declaration, and the target
    // below creates a scene object that needs the world.
    Engine::TestWorld world;
    TemplateGenConfig tool;
    LevelExportConfig config;
    TemplateConfigBase& target = SceneObject::Create("Dock").Add<TemplateConfigBase>();
};

TEST_F(TemplateGenConfigTest, AssemblesModelsAndNodes) {
    AddNode(config, "boats", NodeTag::WindingNode, {1, 0, 0});
    AddNode(config, "", NodeTag::FocusEffect, {0, 2, 0});
    config.nodes.Add();  // without a node
    MeshRenderer &hull = Model("hull"), &mast = Model("mast");
    AddLevel(config, 0.5f, {&hull, &mast});
    AddLevel(config, 0.2f, {&hull});

    // Both a missing target and an object without a TemplateConfigBase are refused.
    EXPECT_FALSE(tool.UpdateTemplate(nullptr, config));
    EXPECT_FALSE(tool.UpdateTemplate(&SceneObject::Create("other"), config));
    ASSERT_TRUE(tool.UpdateTemplate(&target.GetObject(), config));

    const DetailGroup& group = *target.lodGroup;
    ASSERT_EQ(group.levels.Size(), 2u);
    EXPECT_EQ(group.levels[0]->renderers.Size(), 2u);
    // The hull is in both levels of the configuration but must be copied once; the next check
    // makes sure that it is a copy and not the source itself.
    EXPECT_EQ(group.levels[1]->renderers[0].Get(), group.levels[0]->renderers[0].Get()) << "levels share a model";
    EXPECT_NE(group.levels[0]->renderers[0].Get(), &hull);

    const auto* const winding = target.GetNodes(NodeTag::WindingNode);
    ASSERT_TRUE(winding);
    EXPECT_EQ(winding->front()->node->Name(), "boats");
    EXPECT_EQ(winding->front()->node->Parent(), &target.GetObject());
    EXPECT_EQ(winding->front()->position.Get(), Engine::Vector3(1, 0, 0));
    // This node was configured with an empty name, so it keeps the name of its source.
    EXPECT_EQ(target.GetNodes(NodeTag::FocusEffect)->front()->node->Name(), "source");
    // A tag without nodes gives null, not an empty list, so callers must test the result before
    // using it.
    EXPECT_FALSE(target.GetNodes(NodeTag::Effect));
}

TEST_F(TemplateGenConfigTest, TakesEditsBack) {
    AddNode(config, "boats", NodeTag::WindingNode, {1, 0, 0});
    MeshRenderer &hull = Model("hull"), &mast = Model("mast");
    AddLevel(config, 0.5f, {&hull, &mast});
    ASSERT_TRUE(tool.UpdateTemplate(&target.GetObject(), config));
    // These edits are made on the copies in the template: a node is moved, a height changed, and
    // the mast dropped from the level by shortening its list.
    target.nodes[0]->node->GetTransform().SetLocalPosition({5, 0, 0});
    target.lodGroup->levels[0]->screenHeight = 0.4f;
    target.lodGroup->levels[0]->renderers.Resize(1);
    ASSERT_TRUE(tool.SyncbackConfiguration(config, &target.GetObject()));
    EXPECT_EQ(config.nodes[0]->position.Get(), Engine::Vector3(5, 0, 0));
    EXPECT_THAT(Heights(config.lodGroup.Get()), ElementsAre(0.4f));
    ASSERT_EQ(config.lodGroup->lods[0]->renderers.Size(), 1u);
    // The copy has to be traced back to the source it was made from; storing the copy itself would
    // tie the configuration to the template.
    EXPECT_EQ(config.lodGroup->lods[0]->renderers[0].Get(), &hull);

    // This model was added by hand and has no source in the configuration.
    SceneObject::Create("flag", &target.GetObject()).Add<MeshRenderer>();
    target.lodGroup->levels[0]->screenHeight = 0.3f;
    // The call still succeeds, but the levels are left as they were: the height stays 0.4 although
    // the template now says 0.3, and a complaint names the model.
    ASSERT_TRUE(tool.SyncbackConfiguration(config, &target.GetObject()));
    EXPECT_THAT(Heights(config.lodGroup.Get()), ElementsAre(0.4f)) << "nothing is taken where a model is unknown";
    EXPECT_THAT(world.complaints, Contains(HasSubstr("(dismatched object pair): flag")));
}

TEST_F(TemplateGenConfigTest, HeightsThatDoNotDescendGiveWayToTheDefaults) {
    struct Case {
        std::vector<float> given, expected;
    };
    // A rise from 0.5 to 0.6 brings in the defaults 0.6, 0.3 and 0.1, while equal neighbours such
    // as 0.4 and 0.4 are accepted. A single zero becomes 0.6. There are defaults for three levels
    // only, so the fourth keeps its 0.05.
    for (const Case& c : {Case{{0.5f, 0.6f, 0.2f}, {0.6f, 0.3f, 0.1f}}, Case{{0.7f, 0.4f, 0.4f}, {0.7f, 0.4f, 0.4f}},
                          Case{{0}, {0.6f}}, Case{{0.1f, 0.2f, 0.3f, 0.05f}, {0.6f, 0.3f, 0.1f, 0.05f}}}) {
        LODGroupConfig group;
        for (const float height : c.given) group.lods.Add()->screenRelativeTransitionHeight = height;
        group.CorrectHeights();
        EXPECT_EQ(Heights(group), c.expected);
    }
}

}  // namespace
