/*
 * Checks the rotations of the battle maths and the transform that uses them. Components are
 * compared bit by bit where the rounding of stored values matters, angles within a tolerance, and
 * whole rotations by what they do to a point, with the engine's own quaternions as the reference.
 * Stored components are rounded to four decimals, which explains the odd expected angles and the
 * width of the tolerances. The last test attaches a throwing view to a transform, then moves and
 * turns it.
 */
#include <gtest/gtest.h>

#include "battle/maths/Transform.h"
#include "battle/maths/UtilityConvertor.h"
#include "battle/units/base/IVisibleUnit.h"

namespace GameLogic {
namespace {

// Compares the bits of the floats, since == takes -0.0f and 0.0f for equal and would not show
// whether a zero went through the rounding.
void ExpectComponents(const Quaternion& q, float x, float y, float z, float w) {
    const std::array bits{Reinterpreter::Cast(x), Reinterpreter::Cast(y), Reinterpreter::Cast(z),
                          Reinterpreter::Cast(w)};
    EXPECT_EQ(BattleField::Utility::UtilityConvertor::IntRepresent(q), bits) << q.ToString("F6");
}

TEST(BattleQuaternion, RoundsWhatItStoresButNotWhatComesFromAVector) {
    ExpectComponents(Quaternion(0, 0, 0, 1), -0.0f, -0.0f, -0.0f, 1);
    ExpectComponents(Quaternion::identity(), -0.0f, -0.0f, -0.0f, 1);
    ExpectComponents(Quaternion::Euler(0, 90, 0), -0.0f, 0.7071f, -0.0f, 0.7071f);
    ExpectComponents(Quaternion(Vector3(0.123456f, 0, 0), 0.654321f), 0.123456f, 0, 0, 0.654321f);
    ExpectComponents(Quaternion::AngleAxis(0, Vector3::up()), 0, 0, 0, 1);
    ExpectComponents(Quaternion::AngleAxis(30, {}), -0.0f, -0.0f, -0.0f, 1);
    ExpectComponents(Quaternion::LookRotation(Vector3::back()), -0.0f, 1, -0.0f, -0.0f);
    ExpectComponents(Quaternion::LookRotation({}), 0.5f, -0.0f, -0.0f, -0.0f);
    ExpectComponents(Quaternion::Inverse({}), 0, 0, 0, 0);
    EXPECT_THROW(Quaternion()[4], std::out_of_range);
}

TEST(BattleQuaternion, ReadsEulerAnglesBack) {
    EXPECT_TRUE(Quaternion::identity().eulerAngles().Equals({}));
    EXPECT_NEAR(Quaternion::Euler(0, 90, 0).eulerAngles().y(), 89.9989f, 1e-4);
    // Half of -0.02 degrees is -0.000175 radians, which is stored as -0.0002. Twice that is
    // -0.0229 degrees, so 359.977 is read back.
    EXPECT_NEAR(Quaternion::Euler(0, -0.02, 0).eulerAngles().y(), 359.977f, 1e-3);
    for (const auto& [given, read] : {std::pair<Vector3, Vector3>{{20, 130, 300}, {20, 130, 300}},
                                      {{0, 180, 0}, {0, 180, 0}},
                                      {{-40, -10, 5}, {320, 350, 5}},
                                      {{90, 30, 0}, {90, 30, 0}},
                                      {{-90, 0, 0}, {270, 0, 0}}})
        EXPECT_LT(Vector3::Distance(Quaternion::Euler(given).eulerAngles(), read), 0.03f) << given.ToString();
    // -725 plus three turns is 355. At 1e30 a float does not change when 360 is subtracted, so a
    // plain loop of subtractions would never end there.
    EXPECT_NEAR(Quaternion::NormalizeAngle(-725), 355, 1e-4);
    EXPECT_LE(Quaternion::NormalizeAngle(1e30f), 360);
}

TEST(BattleQuaternion, AgreesWithTheRotationsOfTheEngine) {
    const Engine::Vector3 point(1, -2, 3);
    // Rotates a point instead of comparing components, because q and -q are the same rotation. The
    // coordinates differ in size and sign, so a swapped or mirrored axis shows.
    const auto expectSame = [&](const Quaternion& ours, const Engine::Quaternion& theirs) {
        EXPECT_LT(Vector3::Distance(ours * Vector3(point), Vector3(theirs * point)), 0.003f) << ours.ToString("F4");
    };
    const Quaternion first = Quaternion::Euler(10, 20, 30);
    const Engine::Quaternion engineFirst = Engine::Quaternion::Euler({10, 20, 30});
    // These take every branch of LookRotation, and near, far and opposite ends for Slerp.
    for (const Engine::Vector3& angles :
         {Engine::Vector3(12, 22, 30), {170, 10, 5}, {5, 200, 10}, {10, 5, 175}, {40, 330, 70}}) {
        const Quaternion ours = Quaternion::Euler(Vector3(angles));
        const Engine::Quaternion theirs = Engine::Quaternion::Euler(angles);
        expectSame(ours, theirs);
        expectSame(first * ours, engineFirst * theirs);
        expectSame(Quaternion::Inverse(ours), theirs.Inverse());
        expectSame(Quaternion::LookRotation(ours * Vector3::forward(), ours * Vector3::up()), theirs);
        expectSame(Quaternion::Slerp(first, ours, 0.3f), Engine::Slerp(engineFirst, theirs, 0.3f));
        // A factor of 2 must end at the second rotation itself, unlike LerpUnclamped of the
        // vectors, which goes on beyond its target.
        expectSame(Quaternion::LerpUnclamped(first, ours, 2), theirs);
        float angle = 0;
        Vector3 axis;
        ours.ToAngleAxis(angle, axis);
        expectSame(Quaternion::AngleAxis(angle, axis), theirs);
    }
    EXPECT_NEAR(Quaternion::RotateTowards(Quaternion::identity(), Quaternion::Euler(0, 90, 0), 30).eulerAngles().y(),
                30, 0.02);
}

TEST(BattleQuaternion, EqualityIsNearnessOfTheSameSign) {
    const Quaternion q(0, 1, 0, 0), broken(NAN, 0, 0, 0);
    EXPECT_TRUE(q == q);
    EXPECT_TRUE(q != Quaternion(0, -1, 0, 0));
    // With a NaN inside, both == and != are false, so neither may be replaced by the negation of
    // the other. Equals does take a NaN for equal to itself.
    EXPECT_FALSE(broken == q || broken != q);
    EXPECT_TRUE(broken.Equals(broken));
}

TEST(BattleTransform, TellsItsViewEveryTimeAndIgnoresWhatThatThrows) {
    EmptyVisibleUnitImpl view;
    int calls = 0;
    // Counts first and throws afterwards, so the total shows that the second SetPosition notifies
    // too, although the position is unchanged and the first call threw.
    view.onSyncPosition = [&](const Vector3&) { throw ++calls; };
    Transform transform;
    transform.VisibleUnit = &view;
    transform.SetForward(Vector3::forward());
    transform.SetPosition({1, 0, 2});
    transform.SetPosition({1, 0, 2});
    EXPECT_EQ(calls, 2);

    // The offset from the pivot is (0, 0, 2). A quarter turn about up makes it (2, 0, 0), hence
    // (3, 0, 0), and the forward direction turns along with it.
    transform.RotateAround({1, 0, 0}, Vector3::up(), 90);
    EXPECT_LT(Vector3::Distance(transform.position(), {3, 0, 0}), 1e-4f);
    EXPECT_LT(Vector3::Distance(transform.forward(), Vector3::right()), 1e-4f);
}

}  // namespace
}  // namespace GameLogic
