/*
 * Runs two line and rectangle tests over the same cases to show where they differ, and checks the
 * side test for a point.
 */
#include "render/camera/LineConverttoRectangleClass.h"

#include <gtest/gtest.h>

namespace {

using Plane = LineConverttoRectangleClass;

TEST(LineConverttoRectangleClass, OnlyTheStrictTestLetsANearMissPass) {
    struct Case {
        const char* name;
        Plane::Line line;
        bool generous, strict;
    };
    for (const Case& c :
         {Case{"inside", {{2, 2}, {3, 3}}, true, true}, Case{"ends on an edge", {{-5, 5}, {0, 5}}, true, true},
          Case{"right through", {{-5, 4}, {15, 6}}, true, true}, Case{"far off", {{11, 11}, {20, 15}}, false, false},
          Case{"past a corner", {{-5, 1}, {1, -5}}, true, false},
          Case{"in line with an edge", {{20, 0}, {30, 0}}, true, true}}) {
        EXPECT_EQ(Plane::IsLineIntersectRect(c.line, {{10, 0}, {0, 10}}), c.generous) << c.name;
        EXPECT_EQ(Plane::LineConverttoRectangle(c.line, {{10, 0}, {0, 10}}), c.strict) << c.name;
    }
    // The point lies to the left of a line towards +x.
    EXPECT_EQ(Plane::PointAtLineLeftRight({0, 1}, {{0, 0}, {1, 0}}), 1);
}

}  // namespace
