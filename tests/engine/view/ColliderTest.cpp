/*
 * Casts rays at box and sphere colliders and compares distance, normal, point and order of the
 * hits with values worked out by hand. Most tests go through the Colliders service directly; one
 * goes through PointerSource, where a screen position becomes a ray only if there is a main
 * camera. Layers, which filter the hits as bits of a mask, are tested on their own at the end.
 */
#include "engine/view/Collider.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/ui/PointerSource.h"
#include "engine/view/Cameras.h"
#include "engine/view/Colliders.h"

namespace Engine {
namespace {

using testing::ElementsAre;

class ColliderTest : public testing::Test {
protected:
    template <class T>
    T& Make(const std::string& name, const Vector3& position) {
        T& collider = SceneObject::Create(name).Add<T>();
        collider.GetTransform().SetPosition(position);
        return collider;
    }
    static std::vector<std::string> Names(const std::vector<RayHit>& hits) {
        std::vector<std::string> names;
        for (const RayHit& hit : hits) names.push_back(hit.collider->GetObject().Name());
        return names;
    }

    // Members are initialised in the order of declaration, so the world has to stand before the
    // service that is taken from it.
    TestWorld world;
    Colliders& colliders = world.Service<Colliders>();
    // Starts at z = -10 and runs along +z, so an object at the origin has its centre at distance
    // 10.
    const Ray ahead{{0, 0, -10}, Vector3::Forward()};
};

TEST_F(ColliderTest, ABoxIsHitWhereItsObjectPutsIt) {
    // A square plate, 4 wide and 1 thick, turned by 45 degrees, inside a parent that is scaled unevenly.
    SceneObject& parent = SceneObject::Create("parent");
    parent.GetTransform().SetLocalScale({1, 1, 2});
    BoxCollider& box = SceneObject::Create("box", &parent).Add<BoxCollider>();
    box.center = Vector3(0, 3, 0);
    // The plate spans y from 2.5 to 3.5. Turned by 45 degrees, its corners lie sqrt(8) = 2.83 from
    // the middle along x and z, and the parent's scale then stretches those along z to 5.66. The
    // result is a rhombus that no rotation and scale of the box alone would give.
    box.size = Vector3(4, 1, 4);
    box.GetTransform().SetLocalEulerAngles({0, 45, 0});

    struct Case {
        const char* name;
        Vector3 from, towards;
        std::optional<float> distance;
        Vector3 normal;
    };
    const float corner = std::sqrt(8.0f);
    // At z = corner the slanted side is at x = corner / 2, hence the distance 10 - 1.41 = 8.59.
    // Its direction in x and z is (-1, 2), so the normal is (2, 1) / sqrt(5). Stretching the local
    // normal like a direction would give (1, 2) / sqrt(5) instead, which is why this case has
    // unequal scales. A ray that starts inside the box counts as a miss.
    for (const auto& [name, from, towards, distance, normal] :
         {Case{"from above", {0, 10, 0}, {0, -1, 0}, 6.5f, {0, 1, 0}},
          Case{"from below", {0, 0, 0}, {0, 1, 0}, 2.5f, {0, -1, 0}},
          Case{"above the stretched corner", {0, 10, 2 * corner - 0.1f}, {0, -1, 0}, 6.5f, {0, 1, 0}},
          Case{"beside the stretched corner", {0, 10, 2 * corner + 0.1f}, {0, -1, 0}, {}, {}},
          Case{"beside the other corner", {corner + 0.1f, 10, 0}, {0, -1, 0}, {}, {}},
          // The side runs from (corner, 0) to (0, 2 corner) as seen from above.
          Case{"against a slanted side",
               {10, 3, corner},
               {-1, 0, 0},
               10 - corner / 2,
               {2 / std::sqrt(5.0f), 0, 1 / std::sqrt(5.0f)}},
          Case{"from inside", {0, 3, 0}, {0, 1, 0}, {}, {}}, Case{"away from it", {0, 10, 0}, {0, 1, 0}, {}, {}},
          Case{"along it", {0, 10, 0}, {1, 0, 0}, {}, {}}}) {
        const auto hit = colliders.RayCast({from, towards});
        // Has to be an ASSERT: past the next line both optionals are dereferenced.
        ASSERT_EQ(hit.has_value(), distance.has_value()) << name;
        if (!hit) continue;
        EXPECT_NEAR(hit->distance, *distance, 1e-4f) << name;
        EXPECT_LT(Distance(hit->normal, normal), 1e-4f) << name;
        EXPECT_LT(Distance(hit->point, from + towards * *distance), 1e-3f) << name;
    }
}

TEST_F(ColliderTest, ASphereGrowsWithTheLargestScale) {
    SphereCollider& sphere = Make<SphereCollider>("sphere", {0, 2, 0});
    // The largest scale, 6, applies in all directions and makes the radius 3. The ray passes 2
    // below the centre, so it enters sqrt(9 - 4) = sqrt(5) before the middle. With the centre at
    // 3.01 it passes just outside.
    sphere.GetTransform().SetLocalScale({1, 1, 6});
    auto hit = colliders.RayCast(ahead);
    ASSERT_TRUE(hit);
    EXPECT_NEAR(hit->distance, 10 - std::sqrt(5.0f), 1e-4f);
    EXPECT_LT(Distance(hit->normal, Vector3(0, -2, -std::sqrt(5.0f)) / 3), 1e-4f);
    sphere.GetTransform().SetPosition({0, 3.01f, 0});
    EXPECT_FALSE(colliders.RayCast(ahead));
}

TEST_F(ColliderTest, HitsComeByLayerNearestFirst) {
    Make<BoxCollider>("far", {0, 0, 5});
    Make<SphereCollider>("near", {0, 0, -5});
    BoxCollider& between = Make<BoxCollider>("between", {0, 0, 0});
    Make<BoxCollider>("ignored", {0, 0, -8}).GetObject().layer = 2;
    Make<BoxCollider>("off", {0, 0, -7}).SetEnabled(false);

    // The hits are at distances 4.5, 9.5 and 14.5, although the objects were made in another
    // order. A limit of 10 drops the last and a limit of 4 drops them all. The object in layer 2
    // is nearer still, but the default mask leaves it out; only EveryLayer brings it back.
    EXPECT_THAT(Names(colliders.RayCastAll(ahead)), ElementsAre("near", "between", "far"));
    EXPECT_THAT(Names(colliders.RayCastAll(ahead, 10)), ElementsAre("near", "between"));
    between.GetObject().layer = 7;
    EXPECT_THAT(Names(colliders.RayCastAll(ahead, Unlimited, 1 << 7)), ElementsAre("between"));
    EXPECT_EQ(colliders.RayCast(ahead, Unlimited, EveryLayer)->collider->GetObject().Name(), "ignored");
    EXPECT_FALSE(colliders.RayCast(ahead, 4));

    // A copy of the hit is kept beyond the life of its collider. The reference in it must turn
    // null rather than dangle.
    const RayHit hit = *colliders.RayCast(ahead);
    hit.collider->GetObject().DestroyNow();
    EXPECT_FALSE(hit.collider) << "a hit may be kept";
    EXPECT_THAT(Names(colliders.RayCastAll(ahead)), ElementsAre("between", "far"));
}

TEST_F(ColliderTest, ThePointerFindsCollidersThroughTheMainCamera) {
    PointerSource& pointers = world.Service<PointerSource>();
    world.Service<Device>().screen.Resize(100, 100);
    Camera& camera = SceneObject::Create("camera").Add<Camera>();
    camera.GetTransform().SetPosition({0, 0, -10});
    Make<BoxCollider>("behind", {0, 0, 4});
    Make<BoxCollider>("front", {0, 0, 0});

    std::vector<SceneHit> hits;
    pointers.findSceneHits({50, 50}, hits);
    EXPECT_TRUE(hits.empty()) << "without a main camera nothing is seen";
    camera.GetObject().tag = Camera::MainTag;
    pointers.findSceneHits({50, 50}, hits);
    ASSERT_EQ(hits.size(), 2u);
    EXPECT_EQ(hits[0].object->Name(), "front");
    // The front face of a box of size 1 at the origin, seen from z = -10.
    EXPECT_NEAR(hits[0].point.z, -0.5f, 1e-3f);
    hits.clear();
    pointers.findSceneHits({5, 50}, hits);
    EXPECT_TRUE(hits.empty());
}

TEST(Layers, AreFoundByName) {
    Layers layers;
    // Asking for an unknown name assigns it a number, and asking again returns the same one.
    const int invisible = layers.Number("Invisible");
    EXPECT_EQ(layers.Number("Invisible"), invisible);
    EXPECT_EQ(layers.Name(invisible), "Invisible");
    EXPECT_EQ(layers.Mask({"Default", "Invisible"}), 1 | 1 << invisible);
    // "Default" and "Invisible" already hold numbers, so LayerCount further names cannot all fit
    // and one of the calls must throw.
    EXPECT_THROW(for (int i = 0; i < LayerCount; ++i) layers.Number("more " + std::to_string(i)), std::length_error);
}

}  // namespace
}  // namespace Engine
