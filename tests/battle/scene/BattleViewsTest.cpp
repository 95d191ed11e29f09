/*
 * Covers two parts of the battle's display: preloading of templates, which must finish although
 * files are missing, and the gauge that shows the remaining time of an effect. The gauge takes its
 * values from a shared EventInfo, its parent and layer from the overlay, its place from the cast
 * and its rotation from the face.
 */
#include <gtest/gtest.h>

#include "battle/scene/ConnectBattleViews.h"
#include "battle/scene/overlays/LifeTermContent.h"
#include "battle/units/settings/SettingFactory.h"
#include "resources/loading/LoadingWorld.h"
#include "tables/TestTables.h"
#include "tables/world/WeaponSettings.h"

namespace GameLogic {
namespace {

using Engine::SceneObject;

TEST(BattleViews, PreloadingEndsAlsoWhenTemplatesAreMissing) {
    Utility::Resource::LoadingWorld world;
    TableManager::TestTables tables;
    // This one template gets a file. The count of 5 further down therefore includes templates that
    // could not be found.
    tables.Load<TableManager::WeaponResourcesSettings>("WeaponResourcesID|Path", {"1|Assets/Shell.template"});
    world.Write("Assets/Shell.template", R"({"name": "Shell"})");
    ConnectBattleViews();

    ClientSettingFactory factory;
    const Engine::RoutineHandle preloading = world.StartRoutine(factory.PreloadTemplates());
    EXPECT_GT(world.StepsUntil([&] { return preloading.IsDone(); }), 0);
    EXPECT_EQ(factory.LoadedCount(), 5);
    EXPECT_TRUE(world.loader->IsTemplatePreloaded("Assets/Shell.template"));
}

TEST(LifeTermContent, ShowsTheTimeThatIsLeftOverItsCast) {
    Engine::TestWorld world;
    const Handle<BattleContext> battle = BattleContext::Create();
    SceneObject &overlay = SceneObject::Create("Overlay"), &cast = SceneObject::Create("Cast"),
                &face = SceneObject::Create("Face"), &object = SceneObject::Create("Gauge");
    overlay.layer = 5;
    cast.GetTransform().SetPosition({3, 0, 4});
    face.GetTransform().SetEulerAngles({0, 90, 0});
    auto& icon = object.Add<Engine::Image>();
    auto& gauge = object.Add<LifeTermContent>();
    gauge.remainingIcon = &icon;
    gauge.offset = Engine::Vector3{0, 2, 0};
    const Engine::Color red{1, 0, 0, 1};
    // Index 1 gets the default colour and index 2 red, so the check for red shows that Init chose
    // by its last argument and not the first entry.
    for (const int index : {1, 2}) {
        auto& entry = gauge.colorInfo.Add();
        entry->index = index;
        entry->color = index == 2 ? red : Engine::Color{};
    }

    const Handle<EventInfo> info = battle->Make<EventInfo>();
    info->RemainingTimeRate = 0.25f;
    gauge.Init(info, overlay.GetTransform(), 2);
    gauge.DoUpdate(0.1f);
    gauge.SyncPosition(cast.GetTransform(), face.GetTransform(), 0);
    // Init has put the gauge under the overlay and on its layer, and DoUpdate has copied the rate
    // of 0.25 to the icon.
    EXPECT_EQ(std::tuple(object.Parent(), object.layer, icon.FillAmount()), std::tuple(&overlay, 5, 0.25f));
    EXPECT_EQ(icon.GetColor(), red);
    // The cast at (3, 0, 4) plus the offset (0, 2, 0).
    EXPECT_EQ(object.GetTransform().Position(), (Engine::Vector3{3, 2, 4}));
    // A turn of 90 degrees about y points forward along x; the tolerance absorbs the rounding of
    // the rotation.
    EXPECT_NEAR(object.GetTransform().Forward().x, 1, 1e-4f);

    // Moving away must survive the next SyncPosition, which would otherwise bring the gauge back
    // to z = 4.
    gauge.MoveToFar();
    gauge.SyncPosition(cast.GetTransform(), face.GetTransform(), 0);
    EXPECT_EQ(object.GetTransform().Position().z, 4 - 10000);

    gauge.Destroy();
    EXPECT_FALSE(object.IsActive());
    // The handle of the test is the last one, so Destroy has let go of the info.
    EXPECT_EQ(info->UseCount(), 1);
}

}  // namespace
}  // namespace GameLogic
