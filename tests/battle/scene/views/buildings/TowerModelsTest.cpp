// The models and templates of battlefields, as the tables name them and as the game loads them.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/scene/views/buildings/BattleBuildingUnitClient.h"
#include "battle/scene/views/buildings/GunMount.h"
#include "battle/units/Skirmish.h"
#include "battle/units/settings/BattleBuildingSetting.h"
#include "engine/template/Template.h"
#include "render/effects/EffectWorld.h"
#include "render/grid/SlotProcessor.h"
#include "tables/ContentTables.h"
#include "tables/base/ResourcePathSettings.h"

namespace {

using Engine::SceneObject;
using Utility::Resource::LoadManager;

// Walks through the whole tower table, so a new row is covered without a change here. Each row
// must link to a building resource that exists, as the result of that lookup is used without a
// check.
TEST(TowerModels, EveryTowerHasOneAndThoseThatShootHaveAGunThatTurns) {
    const TableManager::ContentTables tables;
    EffectWorld world;
    for (const auto& row : TableManager::TowerSettings::GetAll()) {
        const std::string& path = TableManager::BuildingResourcesSettings::Get(row.ResourceLink)->Path;
        const auto model = LoadManager::LoadResourceDirectly<Engine::Template>(path);
        ASSERT_TRUE(model) << path;
        const SceneObject& tower = model->Instantiate();
        auto* const gun = tower.GetInChildren<GunMount>();
        // Compares both ways: a tower with a weapon but no gun fails, and so does a gun on a tower
        // whose weapon index is 0.
        EXPECT_EQ(gun != nullptr, row.WeaponIndex != 0) << path;
        if (!gun) continue;
        const Engine::Transform* const muzzle = tower.Get<SlotProcessor>()->GetFirstSlotTransformByKey("attack");
        ASSERT_TRUE(muzzle) << path;
        gun->FaceTarget(Engine::Vector3(50, 0, 0));
        // The target lies far along x, so the muzzle must end up more than 0.3 further along x
        // than the pivot of the gun. No frame is stepped, so FaceTarget has to turn the gun at
        // once.
        EXPECT_GT((muzzle->Position() - gun->GetTransform().Position()).x, 0.3f) << path;
    }
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

/// The template of a view with a model, both lent as the battle scene lends them.
BaseVisibleUnit& Lend(EffectWorld& world, const std::string& viewPath, GameLogic::IUnit& unit) {
    const std::string modelPath = "Models/Battle/Towers#CannonTower2";
    // Both templates must be known to the loader before it can instantiate them by path.
    for (const std::string& path : {viewPath, modelPath})
        world.loader.AddPreloadedTemplate(path, LoadManager::LoadResourceDirectly<Engine::Template>(path),
                                          Utility::Resource::KeepUntil::SceneChange);
    SceneObject& object = *world.loader.InstantiateFromPreloadTemplate(viewPath);
    SceneObject& model = *world.loader.InstantiateFromPreloadTemplate(modelPath);
    // Keeps the local placement of the model, so it sits on the view wherever the view stands.
    model.GetTransform().SetParent(&object.GetTransform(), Engine::Keep::LocalPlacement);
    auto& view = *object.Get<BaseVisibleUnit>();
    // View and unit must know each other, and the model must hang in its place, before the
    // refresh.
    unit.SetVisibleUnit(&view);
    view.SetUnit(&unit);
    unit.RefreshVisibleUnitProcess();
    return view;
}

TEST(TowerModels, AFallenTowerIsBlownApartSinksAndMakesRoomForAWholeOne) {
    GameLogic::Skirmish battle;
    EffectWorld world;
    const std::string path(GameLogic::rootObjPath::BattleBuilding);
    const auto build = [&] {
        return battle.Build<GameLogic::IUnit>(GameLogic::Skirmish::Fort, GameLogic::UnitType::BattleBuilding);
    };
    auto fort = build();
    const Engine::Ref<BaseVisibleUnit> first = Lend(world, path, *fort);
    // This plain reference is read again after the view has ended. That works because the loader
    // keeps the object for the next loan, which the comparison of addresses below confirms.
    const Engine::Transform& place = first->GetTransform();
    const Engine::Ref<Engine::Transform> gun = first->GetObject().GetInChildren<GunMount>()->GetTransform();
    const float height = gun->Position().y;
    world.Step();
    fort->SetIsDead(true);
    fort->Destroy(false);
    // Gives up the test's handle, so the view has to play the rest of the fall without it.
    fort = nullptr;
    // The times add up: at 0.4 seconds the gun is in the air, at 4.4 the tower has sunk, and at
    // 7.4 view and gun are both gone.
    world.Skip(0.4);
    EXPECT_GT(gun->Position().y, height + 0.5f);
    world.Skip(4);
    EXPECT_LT(place.Position().y, -0.5f);
    world.Skip(3);
    EXPECT_FALSE(first);
    EXPECT_FALSE(gun);

    fort = build();
    const BaseVisibleUnit& next = Lend(world, path, *fort);
    // The second loan gets the same object, so whatever the fall changed must be undone: the
    // height is 0 again, the old model no longer hangs beside the new one, and the gun is back at
    // its first height.
    EXPECT_EQ(&next.GetTransform(), &place);
    EXPECT_EQ(place.Position().y, 0);
    EXPECT_EQ(place.ChildCount(), 1);
    EXPECT_EQ(next.GetObject().GetInChildren<GunMount>()->GetTransform().Position().y, height);
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
