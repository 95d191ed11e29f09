/*
 * Checks two tools that sort ship models by the names of their objects: ShipTemplateGenSetting,
 * which derives paths, kinds and detail levels, and the older ShipTemplateSetting, which files
 * children under body and parts. Sources are declared without any shape, since only their names
 * count here. The tests feed in good and odd names and look at the paths, entries and complaints
 * that result.
 */
#include "ships/scene/models/authoring/ShipTemplateSetting.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "ships/scene/models/authoring/ShipTemplateGenSetting.h"

namespace {

class ShipTemplateSettingTest : public testing::Test {
protected:
    using Generator = ShipTemplateGenSetting;

    ModelTemplate Source(const std::string& name, std::initializer_list<const char*> children = {}) {
        const auto source = world.Service<Engine::Templates>().Declare(name, {});
        for (const char* child : children) Engine::SceneObject::Create(child, &source->Prototype());
        return source;
    }

    Engine::TestWorld world;
};

TEST_F(ShipTemplateSettingTest, NamesTellFoldersAndKinds) {
    // The prefix picks the folder: bt gives BattleShip and sub gives Submarine. An unknown prefix
    // such as xx gives an empty folder name, so the path has two slashes in a row.
    for (const auto& [name, folder] :
         {std::pair("bt001_Lv1", "BattleShip"), {"sub002_Lv5", "Submarine"}, {"xx001_Lv1", ""}})
        EXPECT_EQ(Generator::ParseShipBodyModelNameToTemplatePath(Source(name)->Prototype()),
                  std::string("Assets/PublicAssets/Prefabs/Ships/") + folder + "/" + name + "/");
    // Lv0021 becomes Lv002, as three digits are kept, and the W turns into a lower-case folder.
    EXPECT_EQ(Generator::ParseAvatarModelNameToTemplatePath(Source("ac001_W_Lv0021_lod0")->Prototype()),
              "Assets/PublicAssets/Prefabs/Props/AircraftCarrier/ac001/Lv002/w/");
    for (const auto& [name, kind] :
         {std::pair("bt001_W_001_lod0", 3), {"ds001_e05", 1}, {"bt001_x_001", -1}, {"bt001", -1}})
        EXPECT_EQ(Generator::GetPropsTypeIDByPropName(name), kind) << name;
    EXPECT_TRUE(Generator::IsAvatarPropsFBXNamingOK(Source("", {"ds001_a_001_lod2 copy"})->Prototype()));
    EXPECT_FALSE(
        Generator::IsAvatarPropsFBXNamingOK(Source("", {"ds001_a_001_lod0", "ds001_a_001_lod3"})->Prototype()));
}

TEST_F(ShipTemplateSettingTest, TheGeneratorFilesTemplatesAndSetsUpLevelsByKind) {
    Generator generator;
    generator.InitializeSetting(Source("bt001_Lv1"));
    ASSERT_EQ(generator.props.Size(), 5u);
    ShipPropSetting& setting = *generator.props[0];
    // The two sources differ in kind, o and W. Entry 2 of the shipyard list is filled, while entry
    // 3 of the battle list must stay empty.
    Generator::UpdatePropsTemplateInfoSetting(setting, Source("bt001_o_001"), Source("bt001_W_001"));
    EXPECT_TRUE(setting.shipyardUsedTemplate[2].Get());
    EXPECT_FALSE(setting.battleUsedTemplate[3].Get());

    LOD_Data& second = *setting.equipLODData[3]->lod2;
    second.screenRelativeTransitionHeight = 0.25f;
    second.anotherrenderers.Add() = Engine::SceneObject::Create("Glow").Add<Engine::MeshRenderer>();
    Engine::SceneObject& model = Engine::SceneObject::Create("Part");
    auto& group = model.Add<Engine::DetailGroup>();
    auto& renderer = model.Add<Engine::MeshRenderer>();
    group.levels.Resize(3);
    // Only level 1 of kind 3 had its data set above. It gets the model's own renderer and that of
    // Glow, which makes two; the other two calls must leave their levels without renderers.
    for (const auto& [level, kind] : {std::pair(1, 3), {2, 3}, {0, 4}})
        Generator::ApplyPropsLODsData(group, level, kind, setting, renderer, model);
    EXPECT_EQ(group.levels[1]->screenHeight, 0.25f);
    EXPECT_EQ(group.levels[1]->renderers.Size(), 2u);
    EXPECT_TRUE(group.levels[0]->renderers.Empty() && group.levels[2]->renderers.Empty());
    EXPECT_TRUE(model.GetTransform().Find("Glow"));
    EXPECT_EQ(world.complaints, std::vector<std::string>{"無效partType"});
}

TEST_F(ShipTemplateSettingTest, TheOlderToolSortsTheChildrenOfItsSources) {
    ShipTemplateSetting setting;
    // b_lod1 comes after a_lod1 and takes its place. The number in w05 is the index of the weapon,
    // and both spellings meet in the same entry: w05 brings LOD0 and W05 brings LOD1.
    setting.Init(Source("bt001_Lv2", {"a_lod0", "a_lod1", "a_lod2", "b_lod1"}),
                 Source("", {"bt001_w05_lod0", "bt001_W05_lod1", "bt001_x01_lod0", "bt001_a20_lod0", "camera"}));
    EXPECT_TRUE(setting.shipBody->hasData);
    EXPECT_EQ(setting.shipBody->model_LOD1->Name(), "b_lod1");
    const ShipPropPart& weapon = *setting.weapon_Parts[5];
    EXPECT_EQ(std::tuple(weapon.partName.Get(), weapon.partNum.Get(), weapon.partType.Get()),
              std::tuple("bt001_w05", 5, ShipAvatarType::ShipAvatarType_Weapon));
    EXPECT_TRUE(weapon.model_LOD0 && weapon.model_LOD1 && !weapon.model_LOD2);
    EXPECT_EQ(world.complaints.size(), 1u);
}

}  // namespace
