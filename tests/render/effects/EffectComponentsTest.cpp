/*
 * Tests components that show, place, scroll, time, sort and blow up effects, each in a small scene
 * read from JSON or built by hand. Fields are set before the first Skip where a component needs
 * them at its start, and the checks then read the state of child objects and renderers. The
 * fixture serves as both test and world, and at its end it requires that the world collected no
 * complaints.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/motion/ParticleSystem.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/RigidBody.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/WindowEvents.h"
#include "render/effects/BuildingEffectControler.h"
#include "render/effects/EffectLayerController.h"
#include "render/effects/EffectSequencePlayer.h"
#include "render/effects/EffectSharedUVController.h"
#include "render/effects/EffectSharedUVOffset.h"
#include "render/effects/EffectTemplateHolder.h"
#include "render/effects/EffectWorld.h"
#include "render/effects/ExplosionController.h"
#include "services/settings/QualitySettingDB.h"

namespace {

using Engine::SceneObject;

class EffectComponentsTest : public testing::Test, public EffectWorld {
protected:
    // Runs after the test body and before the world is taken down, so complaints from any step of
    // the test count.
    ~EffectComponentsTest() override { EXPECT_THAT(complaints, testing::IsEmpty()); }

    SceneObject& Make(std::string_view json) { return Read(json)->Instantiate(); }
    // The path must exist, as the result of Find is used unchecked.
    static SceneObject& Child(const SceneObject& parent, std::string_view path) {
        return parent.GetTransform().Find(path)->GetObject();
    }
};

TEST_F(EffectComponentsTest, BuildingEffectsObeyWindowsPowerSavingAndQuality) {
    const SceneObject& effect = Make(R"({"components": {"BuildingEffectControler": {}},
        "children": [{"name": "smoke", "components": {"ParticleSystem": {}}}, {"name": "high"}]})");
    const auto smokesAfter = [&](bool isFullScreen, bool with3D) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(FullScreenEvent::Allocate(isFullScreen, with3D),
                                                                      true);
        return Child(effect, "smoke").IsActive();
    };
    Skip(0.1);
    // Only a full-screen window without a 3D view hides the smoke. Other windows, and the end of
    // full screen, show it.
    EXPECT_FALSE(smokesAfter(true, false));
    EXPECT_TRUE(smokesAfter(true, true));
    EXPECT_TRUE(smokesAfter(false, false));

    QualitySettingDB& qualities = *QualitySettingDB::Instance();
    for (const bool saves : {true, false}) {
        qualities.ApplyPowerSavingMode(saves);
        // Power saving hides the child named high and brings it back when it ends.
        EXPECT_NE(Child(effect, "high").IsActive(), saves);
    }
    // The current quality is changed in place, and then the smoke stays off even when no window
    // covers the scene.
    const_cast<QualitySettingData*>(qualities.GetNowQualitySettingData())->_buildEffectDisable = true;
    EXPECT_FALSE(smokesAfter(false, false));
}

TEST_F(EffectComponentsTest, AHolderAttachesItsEffectWhosePartsFollowTheBuilding) {
    const auto steam = Service<Engine::Assets>().LoadNow<Engine::Template>("Assets/PublicAssets/Effects/Port/Steam");
    // The effect gives up this offset when it is attached. Otherwise the unmatched part would end
    // at height 5 instead of 0.
    steam->Prototype().GetTransform().SetLocalPosition({5, 5, 5});
    auto& pairs = steam->Prototype().Add<BuildingEffectControler>().SyncTransformList;
    for (const int index : {0, 1}) {
        // The index points into the building's recordSyncTransforms. That list has one entry, the
        // crane, so 0 finds it and 1 finds nothing, and the second part stays where it is.
        pairs.Add()->matchIndex = index;
        pairs[index]->SyncTarget =
            SceneObject::Create(index == 0 ? "lamp" : "loose", &steam->Prototype()).GetTransform();
    }
    SceneObject& vent = SceneObject::Create("vent", &steam->Prototype());
    vent.GetTransform().SetLocalPosition({0, 2, 0});
    // This pair names its source directly and needs no entry from the building.
    auto& ownSource = *pairs.Add();
    ownSource.SyncSource = vent.GetTransform();
    ownSource.SyncTarget = SceneObject::Create("puff", &steam->Prototype()).GetTransform();
    const SceneObject& building = Make(R"({"children": [{"name": "crane", "position": [0, 3, 0]}], "components": {
        "EffectTemplateHolder": {"template": "Assets/PublicAssets/Effects/Port/Steam.prefab",
                                 "recordSyncTransforms": ["@crane"]}}})");
    auto& holder = *building.Get<EffectTemplateHolder>();
    Skip(0.3);
    ASSERT_TRUE(holder.GetBindObject());
    EXPECT_EQ(Child(building, "Steam/lamp").GetTransform().Position().y, 3);
    EXPECT_EQ(Child(building, "Steam/loose").GetTransform().Position().y, 0);
    EXPECT_EQ(Child(building, "Steam/puff").GetTransform().Position().y, 2) << "whose source the designer chose";
    for (const bool isIdle : {false, true}) {
        holder.isIdleObject = isIdle;
        // Only an idle object is switched off. With isIdle false the same call leaves it active.
        holder.SetBindObjectState(false);
        EXPECT_NE(holder.GetBindObject()->IsActive(), isIdle);
    }
}

TEST_F(EffectComponentsTest, RenderersThatScrollAlikeShareOneCopyOfTheirMaterial) {
    const auto material = std::make_shared<Engine::Material>("Sprite");
    material->SetArea("_MainTex", {2, 2}, {});
    // Sharing depends on the curve object, so the two infos make two groups even with one
    // material.
    const auto fast = std::make_shared<EffectSharedUVOffetInfos>(),
               still = std::make_shared<EffectSharedUVOffetInfos>();
    fast->_usingUVx = true;
    const auto scroll = [&](const std::shared_ptr<EffectSharedUVOffetInfos>& curve, const char* second = "_Absent") {
        SceneObject& object = SceneObject::Create("belt");
        auto& renderer = object.Add<Engine::MeshRenderer>();
        renderer.SetMaterial(material);
        auto& pack = *object.Add<EffectSharedUVController>().list.Add();
        pack.targetRenderer = renderer;
        for (const char* property : {"_MainTex", second}) {
            auto& entry = *pack.propertyAndCurves.Add();
            entry.property = Engine::NameId(property);
            entry.curve = curve;
        }
        return &renderer;
    };
    Engine::Renderer *const first = scroll(fast), *const twin = scroll(fast), *const other = scroll(still),
                            *const doubled = scroll(fast, "_MainTex");
    Skip(0.5);
    const auto copy = first->SharedMaterial();
    EXPECT_EQ(twin->SharedMaterial(), copy);
    EXPECT_NE(other->SharedMaterial(), copy);
    // A renderer that lists the same property twice keeps the material it was given.
    EXPECT_EQ(doubled->SharedMaterial(), material);
    EXPECT_NEAR(copy->AreaOffset("_MainTex").x, -3, 0.5);
    // The copy takes over the scale of the original, and a property that the original lacks is not
    // added to it.
    EXPECT_EQ(copy->AreaScale("_MainTex").x, 2);
    EXPECT_FALSE(copy->Has("_Absent"));

    twin->OwnMaterial();  // which matches the group no longer
    // Both must go before the group can end. The twin has to be counted out although its material
    // has changed.
    for (Engine::Renderer* renderer : {first, twin}) renderer->GetObject().DestroyNow();
    const Engine::Renderer* const later = scroll(fast);
    Skip(0.1);
    EXPECT_NE(later->SharedMaterial(), copy) << "the group ended with its last member";
}

// The curve runs from 0 to 9 in 9 seconds, so the offset equals the clock. The second belt arrives
// after 2 seconds and sets the clock back, and one second later the first belt's offset is 1,
// where an undisturbed clock would give 3.
TEST_F(EffectComponentsTest, SingleScrollersShareAClockThatEachNewcomerRestarts) {
    const auto belt = [&] {
        return Make(R"({"components": {"MeshRenderer": {"materials": ["Materials/Sprite.mat"]},
            "EffectSharedUVOffset": {"_sharedUVInfo": {"_usingUVx": true,
                "_xAnimationCurve": {"keys": [[0, 0], [9, 9]], "before": "Repeat"},
                "_yAnimationCurve": {"keys": [], "before": "Repeat"}}}}})")
            .Get<Engine::Renderer>()
            ->SharedMaterial();
    };
    const auto material = belt();
    Skip(2);
    belt();
    Skip(1);
    EXPECT_NEAR(material->AreaOffset("_MainTex").x, 1, 0.1);
}

TEST_F(EffectComponentsTest, ASequenceShowsItsShotsInTimeAndTakesThemBackAtTheNextCheck) {
    SceneObject& scene = Make(R"({"children": [{"name": "a"}, {"name": "b"}], "components": {"EffectSequencePlayer": {
        "vfxPlayGroup": [{"playList": [{"playTime": 1.5, "vfxRoots": ["@b"]}, {"vfxRoots": ["@a", "@b"]}]}]}}})");
    auto& group = *scene.Get<EffectSequencePlayer>()->vfxPlayGroup[0];
    // The template is set after the scene is made but before its first frame. The inactive system
    // of 9 seconds neither counts nor keeps a shot alive.
    group.templateVFX = Read(R"({"name": "Spark", "children": [{"components": {"ParticleSystem": {"duration": 2.3}}},
        {"active": false, "components": {"ParticleSystem": {"duration": 9}}}]})");
    std::vector<std::size_t> shown;
    // The checks come at 1, 2, 2.8, 3.3 and 4.4 seconds. The second entry plays at once on both
    // roots, and the first adds one at 1.5. The early pair is over at 2.3 but is still there at
    // 2.8 and gone by 3.3. The late one ends at 3.8 and is gone at 4.4.
    for (const double pause : {1.0, 1.0, 0.8, 0.5, 1.1}) {
        Skip(pause);
        shown.push_back(scene.GetAllInChildren<Engine::ParticleSystem>().size());
    }
    EXPECT_THAT(shown, testing::ElementsAre(2, 3, 3, 1, 0));
    scene.DestroyNow();
    // The template was preloaded under this name, and destroying the player releases it.
    EXPECT_FALSE(loader.IsTemplatePreloaded("LocalVFX_Spark"));
}

TEST_F(EffectComponentsTest, ParticlesKeepTheirDistanceFromTheWindowsOrder) {
    auto& layers = SceneObject::Create("effect").Add<EffectLayerController>();
    auto &low = SceneObject::Create("low").Add<Engine::ParticleRenderer>(),
         &high = SceneObject::Create("high").Add<Engine::ParticleRenderer>();
    high.sortingOrder = 5;
    for (auto* renderer : {&low, &high}) layers.AddParticleSystemRenderer(*renderer);
    high.sortingOrder = 0;
    low.sortingOrder = 2;
    // Adding a renderer again replaces its recorded distance: 2 for low and 0 for high, no longer
    // 5.
    for (auto* renderer : {&low, &high}) layers.AddParticleSystemRenderer(*renderer);
    // The second order replaces the first. The distance is added to the order itself, 200 + 2, and
    // not to the earlier result of 102.
    for (const int order : {100, 200}) layers.AddLayer(order);
    EXPECT_EQ(low.sortingOrder.Get(), 202);
    EXPECT_EQ(high.sortingOrder.Get(), 200);
}

// The near piece lies within the radius of 4 and the far one, at 5, outside it. The empty entry in
// the list must be skipped.
TEST_F(EffectComponentsTest, PiecesFlyApartFreezeAndEnd) {
    const SceneObject& wreck = Make(R"({"components": {"ExplosionController": {"_minForce": 400, "_maxForce": 400,
            "_radius": 4, "_destroyDelay": 5, "_explosionRigidbodys": ["@near", null, "@far"]}},
        "children": [{"name": "near", "position": [2, 0, 0], "components": {"RigidBody": {"usesGravity": false}}},
                     {"name": "far", "position": [-5, 0, 0], "components": {"RigidBody": {"usesGravity": false}}}]})");
    Skip(1);
    wreck.Get<ExplosionController>()->Explode();
    Skip(4);
    const Engine::Transform &near = Child(wreck, "near").GetTransform(), &far = Child(wreck, "far").GetTransform();
    // The piece flies at 4 a second and freezes after 3 seconds, one before this check. Its fall
    // is that of the same 3 seconds, g * 3 * 3 / 2, so the explosion turns on the gravity that the
    // scene had turned off.
    EXPECT_NEAR(near.Position().x, 2 + 4 * 3, 0.3);
    EXPECT_NEAR(near.Position().y, -Engine::RigidBody::Gravity * 4.5, 2);
    EXPECT_NE(near.Rotation(), Engine::Quaternion());
    EXPECT_EQ(far.Position().x, -5);
    // That makes 5.2 seconds since the explosion, past the delay of 5. The far piece is removed as
    // well, though it never moved, and the wreck itself remains.
    Skip(1.2);
    EXPECT_EQ(wreck.GetTransform().ChildCount(), 0);
}

// With no list given, the bodies among the children are used instead.
TEST_F(EffectComponentsTest, WithoutAListAllLoosePiecesFly) {
    const SceneObject& wreck = Make(R"({"components": {"ExplosionController": {"_minForce": 400, "_maxForce": 400}},
        "children": [{"name": "gun", "position": [2, 0, 0], "components": {"RigidBody": {"usesGravity": false}}}]})");
    wreck.Get<ExplosionController>()->Explode();
    Skip(0.5);
    EXPECT_GT(Child(wreck, "gun").GetTransform().Position().x, 5);
}

}  // namespace
