/*
 * Checks the coloured variants that are made from a base material, one for each quality, and the
 * components that put them on renderers. The fixture creates the variants from five colours; the
 * tests then look them up through the same base material, directly or by way of a ship's
 * component.
 */
#include "services/settings/QualityMaterialManager.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "services/settings/QualityManagerGeneral.h"
#include "services/settings/QualityManagerSY.h"
#include "tables/ships/ShipTypes.h"

namespace {

class QualityMaterialManagerTest : public testing::Test {
protected:
    QualityMaterialManagerTest() {
        base->name = "B";
        // The red value equals the position of the colour counted from 1, so a test can tell from
        // it which colour a variant got: Rare has to show 3.
        for (float red = 1; red <= 5; ++red) colors.QualityColors->push_back({red, 0, 0, 1});
        QualityMaterialManager::CreateQualityMaterialsOnBase(*base, colors);
    }

    const Engine::TestWorld world;
    const std::shared_ptr<Engine::Material> base = std::make_shared<Engine::Material>("hull");
    AvatarQualityColorColorConfig colors;
};

TEST_F(QualityMaterialManagerTest, EachQualityHasItsColour) {
    const auto rare = QualityMaterialManager::GetQulityMaterial(*base, ItemQualityLevel::Rare);
    ASSERT_TRUE(rare);
    EXPECT_EQ(rare->name, "B_Q3");
    EXPECT_EQ(rare->GetColor("_QualityColor").r, 3);
    EXPECT_FALSE(QualityMaterialManager::GetQulityMaterial(*base, ItemQualityLevel::NoQuality));
    // Creating the variants again must keep the existing ones. The same pointer comes back, so
    // renderers that wear a variant still share it with later lookups.
    QualityMaterialManager::CreateQualityMaterialsOnBase(*base, colors);
    EXPECT_EQ(QualityMaterialManager::GetQulityMaterial(*base, ItemQualityLevel::Rare), rare);
}

TEST_F(QualityMaterialManagerTest, ShipModelsWearIt) {
    auto& near = Engine::SceneObject::Create("near").Add<Engine::MeshRenderer>();
    auto& manager = Engine::SceneObject::Create("ship").Add<QualityManagerGeneral>();
    // The fields are filled by name, as there is no asset here to load them from; this has to
    // happen before SetQuality uses them.
    Engine::SetField(manager, "_lod1MatBase", Engine::ToValue(base));
    Engine::SetField(manager, "_rendLOD1", Engine::Refer(near));
    manager.SetQuality(ItemQualityLevel::Epic);
    EXPECT_EQ(near.SharedMaterial(), QualityMaterialManager::GetQulityMaterial(*base, ItemQualityLevel::Epic));

    auto& lender = Engine::SceneObject::Create("lender").Add<QualityManagerSY>();
    Engine::SetField(lender, "_baseSYMat", Engine::ToValue(base));
    Engine::SetField(lender, "_mshRenderer", Engine::Refer(near));
    // The renderer still wears the Epic variant from above. The end of this component has to give
    // it the plain base material back.
    lender.DestroyNow();
    EXPECT_EQ(near.SharedMaterial(), base);
}

}  // namespace
