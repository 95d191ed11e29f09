/*
 * Plays the effect prefabs and two line materials in a small picture studio and judges them by the
 * pixels they change. The fixture is itself the world that the studio draws, so a test starts an
 * effect or builds a line, lets time pass through the studio and compares pictures taken while
 * time stands still. When a test ends, the world must have gathered no complaints.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/motion/ParticleSystem.h"
#include "engine/motion/Tween.h"
#include "engine/view/Camera.h"
#include "engine/view/LineRenderer.h"
#include "render/effects/EffectWorld.h"
#include "tools/pictures/Studio.h"

namespace {

class DrawnEffectsTest : public testing::Test, public EffectWorld {
protected:
    DrawnEffectsTest() {
        studio.Open(EnvionmentSceneType::PVP, GameConfig::QuilityLevel::Beautiful);
        studio.Frame({{0, 2, 0}, {8, 5, 8}});
    }
    ~DrawnEffectsTest() override { EXPECT_THAT(complaints, testing::IsEmpty()); }

    /// How many pixels of one moment are another colour without the object.
    int PixelsOf(Engine::SceneObject& object) {
        // Time stands still for both pictures, so the object is all that differs; otherwise
        // whatever moves in the meantime would count as well.
        SetTimeScale(0);
        const Engine::Texture with = studio.Take();
        // The renderers are not enabled again, so take this measure last.
        for (auto* renderer : object.GetAllInChildren<Engine::Renderer>()) renderer->SetEnabled(false);
        const Engine::Texture without = studio.Take();
        SetTimeScale(1);
        int changed = 0;
        // Red alone is compared: 100 against 120 is taken as equal, 100 against 121 counts.
        for (std::size_t i = 0; i < with.pixels.size(); ++i)
            changed += std::abs(with.pixels[i].r - without.pixels[i].r) > 20;
        return changed;
    }

    Studio studio{*this, 320, 180};  // fine enough for the thread of a shell
};

TEST_F(DrawnEffectsTest, EveryEffectIsSeenAndEndsAfterItsLastParticle) {
    int count = 0;
    for (const std::string& path : Service<Engine::Assets>().Files()) {
        if (!path.starts_with(effects.PrefixPath) || !path.ends_with(effects.PostfixExtension)) continue;
        SCOPED_TRACE(path);
        ++count;
        // These are played as effects, but are widgets and a model, without particles.
        if (path.find("/Badges/") != path.npos || path.ends_with("/Port/Scaffolding.prefab")) continue;
        const int key = effects.PlayEffect({.path = path});
        studio.Wait(0.15);
        ASSERT_EQ(Shown().size(), 1u);
        EffectRoot& root = *Shown()[0];
        const float duration = effects.GetEffectInfos()->Find(effects.GetShortEffectPath(path))->duration;
        EXPECT_EQ(root._renders.Size(), root.GetObject().GetAllInChildren<Engine::Renderer>().size());
        EXPECT_EQ(root.particleSystems.Size() + root.trailRenderer.Size(), root._renders.Size());
        for (const Engine::ParticleSystem* particles : root.particleSystems) {
            // With a delay of 0.5, a duration of 1 and a lifetime of 2, the last particle is born
            // at 1.5 and gone at 3.5, so the listed duration must reach 3.5. Without a rate the
            // last birth is at the delay.
            const float lastBirth = particles->delay + (particles->rate > 0 ? particles->duration.Get() : 0);
            EXPECT_EQ(particles->loops.Get(), duration == 0);
            EXPECT_TRUE(duration == 0 || lastBirth + particles->lifetime <= duration + 0.001f)
                << particles->GetObject().Name();
        }
        // A trail shows only behind something that moves.
        MoveLocallyTo(root.GetTransform(), {2, 0, 0}, 0.3f);
        studio.Wait(0.3);
        EXPECT_GT(PixelsOf(root.GetObject()), 0);
        // A listed duration of 0 means that the effect loops, so it must be recycled by hand; the
        // others have to vanish by themselves during the wait.
        if (duration == 0) effects.RecycleEffect(key, false);
        studio.Wait(5);
        EXPECT_TRUE(Shown().empty());
    }
    // The widgets and the model skipped above are counted too, so files and table must agree in
    // number.
    EXPECT_EQ(count, effects.GetEffectInfos()->effectInfos.Size());
}

TEST_F(DrawnEffectsTest, ArrowheadsRunTowardsTheEndOfTheirLine) {
    for (const char* path : {"Materials/Arrow.mat", "Materials/IndexedArrow.mat"}) {
        SCOPED_TRACE(path);
        auto& line = Engine::SceneObject::Create("march").Add<Engine::LineRenderer>();
        line.points = {{-4, 2, 0}, {4, 2, 0}};
        line.SetMaterial(Service<Engine::Assets>().LoadNow<Engine::Material>(path));
        line.values.Set("_TilingScale", Engine::Vector4{1, 1, 1, 1});
        line.values.Set("_Texture2Index", 3.0f);
        const auto redAfter = [&](float lengths, float x) {
            // Dividing by the clock makes speed times time equal the wanted shift whenever the
            // test runs: at 10 seconds, 0.3 gives a speed of 0.03.
            line.values.Set("Speed2", lengths / float(Time().now));
            SetTimeScale(0);
            const Engine::Texture picture = studio.Take();
            const Engine::Vector3 point = studio.GetCamera().WorldToScreenPoint({x, 2, 0});
            return int(picture.pixels.at(std::size_t(int(point.y) * picture.width + int(point.x))).r);
        };
        EXPECT_GT(redAfter(0, 0), redAfter(0, 3) + 80);
        // The line runs from x = -4 to 4, so a head that was in the middle must now be on the
        // positive side.
        EXPECT_GT(redAfter(0.3f, 2), redAfter(0.3f, -2) + 80);
        line.GetObject().DestroyNow();
    }
}

}  // namespace
