/*
 * Checks that NearestView places the eye so that all points lie within the margins and beyond the
 * least depth, and that no nearer place would do. Instead of comparing positions, it measures the
 * slack left at each limit.
 */
#include "engine/view/NearestView.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <vector>

namespace Engine {
namespace {

TEST(NearestView, ShowsAllPointsAndComesNoCloserThanTheyAllow) {
    // Each margin is the reach to that side per unit of depth: at depth 10 a point may be 2 to the
    // right but 5 to the left.
    constexpr ViewMargins margins{.left = 0.5f, .right = 0.2f, .up = 0.25f, .down = 0.15f};
    constexpr float Least = 10, Leeway = 1e-3f;
    struct Case {
        const char* name;
        std::vector<Vector3> points;
    };
    for (const Case& c : {Case{"one", {{3, 0, 4}}}, Case{"a row", {{-20, 0, 5}, {0, 0, 5}, {20, 0, 5}}},
                          Case{"a column", {{0, 0, -30}, {1, 0, 30}}},
                          Case{"a field", {{-12, 0, -33}, {12, 0, -33}, {12, 0, -23}, {-12, 0, -23}, {4, 0, 10}}}})
        for (const Vector3& turn : {Vector3(23, 0, 0), Vector3(40, 130, 0)}) {
            const Quaternion rotation = Quaternion::Euler(turn);
            const Vector3 eye = NearestView(c.points, rotation, margins, Least);
            // How far each limit is from being reached, in camera space.
            float right = 1e9f, left = 1e9f, up = 1e9f, down = 1e9f, depth = 1e9f;
            for (const Vector3& point : c.points) {
                // In this space z is the depth along the view.
                const Vector3 seen = rotation.Inverse() * (point - eye);
                right = std::min(right, margins.right * seen.z - seen.x);
                left = std::min(left, margins.left * seen.z + seen.x);
                up = std::min(up, margins.up * seen.z - seen.y);
                down = std::min(down, margins.down * seen.z + seen.y);
                depth = std::min(depth, seen.z - Least);
            }
            EXPECT_GE(std::min({right, left, up, down, depth}), -Leeway) << c.name;
            // One tight side is not enough, since the eye could slide sideways and then move
            // closer. Only when two opposite sides are both tight, or the least depth is reached,
            // is there no way forward. For the row at the first turn, a width of 40 needs a depth
            // of 40 / (0.5 + 0.2) = 57.1; the single point is held by the least depth of 10.
            EXPECT_LE(std::min({right + left, up + down, depth}), Leeway) << c.name << " could be nearer";
        }
}

}  // namespace
}  // namespace Engine
