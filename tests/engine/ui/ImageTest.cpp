/*
 * Tests the meshes that images and custom graphics produce, by their area, vertices and texture
 * coordinates. The fixture shows part of a texture on an image of 40 by 40, so a full image covers
 * 1600. Each test changes the sprite, the type or the size and then asks for the mesh again.
 */
#include "engine/ui/Image.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"

namespace Engine {
namespace {

/// The area that the triangles cover.
float AreaOf(const UiMesh& mesh) {
    float area = 0;
    for (std::size_t i = 0; i < mesh.triangles.size(); i += 3) {
        const auto at = [&](std::size_t corner) { return mesh.vertices[mesh.triangles[i + corner]].position; };
        // Half the length of the cross product is a triangle's area. Overlapping triangles count
        // twice, so an overlap raises the sum.
        area += Length(Cross(at(1) - at(0), at(2) - at(0))) / 2;
    }
    return area;
}

class ImageTest : public testing::Test {
protected:
    ImageTest() {
        sprite->texture = std::make_shared<Texture>(200, 100);
        // The sprite takes the right half of the texture's width and the half of its height that
        // starts at 0. Its texture coordinates therefore run from 0.5 to 1 and from 0 to 0.5.
        sprite->rect = {{100, 0}, {100, 50}};
        image.GetRect().SetSizeDelta({40, 40});
        image.SetSprite(sprite);
    }

    TestWorld world;
    std::shared_ptr<Sprite> sprite = std::make_shared<Sprite>();
    Image& image = SceneObject::Create("image").Add<Image>();
};

TEST_F(ImageTest, TakesTheSpritesSize) {
    EXPECT_EQ(image.Mesh().vertices[2].uv[0], (Vector2{1, 0.5f}));
    image.SetPreservesAspect(true);
    // The sprite is twice as wide as it is high, so a width of 40 leaves a height of 20.
    EXPECT_FLOAT_EQ(AreaOf(image.Mesh()), 40 * 20);
    image.SetNativeSize();
    EXPECT_EQ(image.GetRect().Size(), (Vector2{100, 50}));
}

TEST_F(ImageTest, ShowsTheFilledPart) {
    image.SetType(Image::Type::Filled);
    using Method = Image::FillMethod;
    struct Case {
        Method method;
        int origin;
        bool clockwise;
        float amount;
        Vector2 inside, outside;  ///< points of the rectangle from -1 to 1
    };
    // The points show where filling starts and which way it turns. Horizontally, a quarter from
    // the left ends at -0.5, so -0.7 is inside and 0 is not. A full circle from origin 2 starts at
    // the top: clockwise, its first quarter is the upper right.
    for (const Case& c : {Case{Method::Horizontal, 0, true, 0.25f, {-0.7f, 0}, {0, 0}},
                          Case{Method::Vertical, 1, true, 0.25f, {0, 0.7f}, {0, 0}},
                          Case{Method::Radial90, 0, true, 0.5f, {0, 0.5f}, {0.5f, 0}},
                          Case{Method::Radial180, 0, false, 0.5f, {0.5f, 0}, {-0.5f, 0}},
                          Case{Method::Radial360, 2, true, 0.25f, {0.5f, 0.5f}, {-0.5f, 0.5f}},
                          Case{Method::Radial360, 2, true, 0.75f, {-0.5f, -0.5f}, {-0.5f, 0.5f}},
                          Case{Method::Radial360, 0, false, 0.25f, {0.5f, -0.5f}, {-0.5f, -0.5f}}}) {
        image.SetFill(c.method, c.origin, c.clockwise);
        image.SetFillAmount(c.amount);
        const UiMesh& mesh = image.Mesh();
        const auto covers = [&mesh](Vector2 point) {
            // Half of the side of 40 is 20, which turns the range from -1 to 1 into the image's
            // own coordinates.
            const Vector3 p = point * 20;
            for (std::size_t i = 0; i < mesh.triangles.size(); i += 3) {
                const auto side = [&](std::size_t a, std::size_t b) {
                    const Vector3 from = mesh.vertices[mesh.triangles[i + a]].position;
                    return Cross(mesh.vertices[mesh.triangles[i + b]].position - from, p - from).z;
                };
                const float sides[] = {side(0, 1), side(1, 2), side(2, 0)};
                // Holds for clockwise triangles, with points on an edge counted as inside.
                // Triangles wound the other way would not be seen to cover anything.
                if (std::ranges::all_of(sides, [](float s) { return s <= 0; })) return true;
            }
            return false;
        };
        const std::string name = std::to_string(int(c.method)) + " at " + std::to_string(c.amount);
        EXPECT_NEAR(AreaOf(mesh), 1600 * c.amount, 0.1f) << name;
        EXPECT_TRUE(covers(c.inside)) << name;
        EXPECT_FALSE(covers(c.outside)) << name;
    }
}

TEST_F(ImageTest, BordersKeepTheirSize) {
    sprite->border = {10, 5, 10, 5};
    image.SetType(Image::Type::Sliced);
    // Nine parts with four vertices each, none of them shared.
    EXPECT_EQ(image.Mesh().vertices.size(), 9u * 4);
    EXPECT_FLOAT_EQ(AreaOf(image.Mesh()), 1600);
    // The inner corner of the first part: -20 + 10 and -20 + 5. In the texture that is (100 + 10)
    // / 200 = 0.55 and 5 / 100 = 0.05.
    EXPECT_EQ(image.Mesh().vertices[2].position, (Vector3{-10, -15, 0}));
    EXPECT_EQ(image.Mesh().vertices[2].uv[0], (Vector2{0.55f, 0.05f}));
}

// Uses three of the rectangle's four corners, so it covers half of it, and counts how often its
// mesh is built.
struct Triangle : Graphic {
    int drawn = 0;

protected:
    void OnPopulateMesh(UiMesh& mesh) override {
        ++drawn;
        const auto corners = GetRect().LocalCorners();
        for (int i = 0; i < 3; ++i) mesh.Add(corners[std::size_t(i)], GetColor());
        mesh.AddTriangle(0, 1, 2);
    }
};
ENGINE_COMPONENT(Triangle);

TEST_F(ImageTest, CustomGraphicsAreDrawnAnewOnlyAfterChanges) {
    auto& triangle = SceneObject::Create("triangle").Add<Triangle>();
    EXPECT_FLOAT_EQ(AreaOf(triangle.Mesh()), 5000);
    // Nothing has changed since the last call, so the mesh is not built again.
    triangle.Mesh();
    EXPECT_EQ(triangle.drawn, 1);
    triangle.GetRect().SetSizeDelta({10, 10});
    triangle.SetColor({1, 0, 0, 1});
    // The new size and the new colour together cost one rebuild, made when the mesh is next asked
    // for. The area is 10 * 10 / 2.
    EXPECT_FLOAT_EQ(AreaOf(triangle.Mesh()), 50);
    EXPECT_EQ(triangle.drawn, 2);
}

}  // namespace
}  // namespace Engine
