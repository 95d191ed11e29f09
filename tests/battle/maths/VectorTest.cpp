/*
 * Pins the number types under the battle maths: the fixed-point Fixed, the vectors, the Mathf
 * helpers and the portable versions of the library functions. Many checks ask for exact results,
 * including how a value is cut, which way a tie goes and where a sum saturates, so a change of
 * rounding or of the order of operations makes them fail. Tolerances appear where a result is
 * compared with a formula or with the standard library.
 */
#include "battle/TestBattle.h"
#include "battle/maths/PointValue.h"
#include "battle/maths/UtilityConvertor.h"

namespace GameLogic {
namespace {

using BattleField::Utility::Fixed;

TEST(Fixed, RoundsProductsDownCutsQuotientsAndSaturates) {
    // Raw counts steps of 2^-32. 0.0001 is about 429496.7 of them, and the fraction is cut toward
    // zero for both signs.
    EXPECT_EQ(Fixed(0.0001f).Raw(), 429496);
    EXPECT_EQ(Fixed(-0.0001f).Raw(), -429496);
    // Both exact results are -1.5 raw steps: the product goes down to -2, the quotient toward zero
    // to -1.
    EXPECT_EQ((Fixed::FromRaw(-3) * Fixed(0.5)).Raw(), -2);
    EXPECT_EQ((Fixed::FromRaw(-3) / Fixed(2)).Raw(), -1);
    // The result fits, but the product of the two raw values is about 3e28, so the multiplication
    // needs more than 64 bits on the way.
    EXPECT_EQ(Fixed(40000) * Fixed(-40000), Fixed(-1'600'000'000));

    // The whole part ends just below 2^31, about 2.147 billion, so big + big is out of range.
    // INT64_MAX becomes 2^63 as a double, one step too many, and must saturate on the way back.
    const Fixed most = Fixed::FromRaw(INT64_MAX), least = Fixed::FromRaw(INT64_MIN), big(2'000'000'000);
    for (const Fixed result :
         {big + big, big - -big, big * big, -least, big / Fixed(0.5), Fixed(1e30f), most.ThroughDouble()})
        EXPECT_EQ(result, most);
    for (const Fixed result : {-big - big, -big + -big, big * -big, Fixed(-INFINITY)}) EXPECT_EQ(result, least);
    EXPECT_EQ(Fixed(NAN), Fixed());
    EXPECT_THROW(big / Fixed(), std::domain_error);
}

TEST(BattleVector, KeepsOrdinaryFloatsAndLosesTheBitsOfTinyOnes) {
    const Vector3 v(0.1f, 0.0001f, 1e-10f);
    EXPECT_EQ(v[0], 0.1f);
    // 429496 steps of 2^-32 are 9.99998301e-05, while 1e-10 is less than half a step and becomes
    // 0. 0.1f fits without loss.
    EXPECT_EQ(v[1], 9.99998301e-05f);
    EXPECT_EQ(v[2], 0);
    EXPECT_THROW(v[3], std::out_of_range);
    EXPECT_TRUE(PointValue(v).Vector().Equals(v));
    EXPECT_EQ(Vector3(1.5, -2, 0).ToString(), "(1.50000000, -2.00000000, 0.00000000)");
}

TEST(BattleVector, OperatorsPassThroughDoubleButProductsAndBlendsDoNot) {
    // A double has 53 bits of precision, so 2^54 + 1 comes back from it as 2^54. The lost last bit
    // tells which operations take that detour.
    const Fixed odd = Fixed::FromRaw((std::int64_t(1) << 54) + 1), even = Fixed::FromRaw(std::int64_t(1) << 54);
    const Vector3 v(odd, 0, 0);
    for (const Vector3& result : {v + Vector3::zero(), v - Vector3::zero(), v * 1, v / 1, -(-v)})
        EXPECT_EQ(result.FixedX(), even);
    for (const Vector3& result :
         {Vector3::Scale(v, Vector3::one()), Vector3::Lerp({}, v, 2), Vector3::Cross(Vector3::up(), {0, 0, odd})})
        EXPECT_EQ(result.FixedX(), odd);
}

TEST(BattleVector, MeasuresLengthsAndAngles) {
    const Vector3 v(3, 4, 0);
    EXPECT_EQ(v.magnitude(), 5);
    EXPECT_TRUE(v.normalized().Equals({Fixed(3) / Fixed(5), Fixed(4) / Fixed(5), 0}));
    EXPECT_TRUE(Vector3(1e-5f, 0, 0).normalized().Equals({}));
    EXPECT_EQ(Vector3::Distance(v, {3, 1, 4}), 5);
    EXPECT_EQ(Vector3::HorizontalDistanceSqr({0, 100, 0}, {3, -5, 4}), 25);
    EXPECT_EQ(Vector3::Angle(v, {}), 90);
    EXPECT_EQ(Vector3::AngleBetween(Vector3::left(), Vector3::right()), Mathf::PI);
    EXPECT_EQ(Vector2::Angle({3, 4}, {}), 90);
    EXPECT_EQ(Vector3::Reflect({1, -2, 0}, Vector3::up()), Vector3(1, 2, 0));
    EXPECT_EQ(Vector3::ClampMagnitude(v, 2.5f), Vector3(1.5, 2, 0));
    EXPECT_EQ(Vector3::Min(v, {1, 5, 0}), Vector3(1, 4, 0));
    EXPECT_EQ(Vector3::Max(v, {1, 5, 0}), Vector3(3, 5, 0));
}

TEST(BattleVector, EqualityIsNearnessAndEqualsIsExact) {
    const Vector3 near(5e-6f, 0, 0);
    EXPECT_TRUE(near == Vector3::zero());
    EXPECT_FALSE(near.Equals(Vector3::zero()));
    EXPECT_TRUE(Vector3(2e-5f, 0, 0) != Vector3::zero());
    EXPECT_TRUE(Vector2(NAN, 0).Equals({NAN, -0.0}));
    // Objects that are equal by Equals need the same hash, although NaN and -NAN, like 0 and -0.0,
    // differ in their bits.
    EXPECT_EQ(Vector2(NAN, 0).GetHashCode(), Vector2(-NAN, -0.0).GetHashCode());
}

TEST(BattleVector, DivisionByZeroIsLoggedAndGivesZero) {
    // 1e-12 is far below the smallest step of Fixed, about 2.3e-10, and counts as zero. Fixed
    // itself throws here, whereas the vector logs and returns zero.
    EXPECT_THAT(LoggedBy([] { EXPECT_TRUE((Vector3::one() / 1e-12f).Equals({})); }),
                testing::HasSubstr("operator / fail 0, 1E-12"));
}

template <class Vector>
void ExpectToMoveTowardsItsTarget() {
    // The way from start to target is (3, 4), so its length is 5 and a step of 2.5 ends exactly
    // halfway.
    const Vector start(1, 1), target(4, 5);
    EXPECT_TRUE(Vector::MoveTowards(start, target, 5).Equals(target));
    EXPECT_EQ(Vector::MoveTowards(start, target, 2.5f), Vector(2.5f, 3));
    EXPECT_EQ(Vector::Lerp(start, target, -1), start);
    EXPECT_EQ(Vector::LerpUnclamped(start, target, 2), Vector(7, 9));

    // omega 2 and a step of 0.5 leave 2 / 2.715 of the way.
    Vector velocity;
    EXPECT_NEAR(Vector::Distance(Vector::SmoothDamp(start, target, velocity, 1, 100, 0.5f), target), 5 * 2 / 2.715,
                1e-5);
    // The velocity is both input and output, so it is set anew. 500 units a second along the way
    // would pass the target, so the result must stop there with the velocity cleared.
    velocity = Vector(300, 400);
    EXPECT_TRUE(Vector::SmoothDamp(start, target, velocity, 1, 100, 0.5f).Equals(target)) << "it must not overshoot";
    EXPECT_EQ(velocity, Vector());
}

TEST(BattleVector, BothKindsMoveTowardsATarget) {
    ExpectToMoveTowardsItsTarget<Vector3>();
    ExpectToMoveTowardsItsTarget<Vector2>();
}

TEST(Mathf, RoundsToFourDecimalsWithTiesTowardZero) {
    // 0.09375 and 0.21875 are exact in binary, so 937.5 and 2187.5 are true ties. The bits are
    // compared because a result of zero has its own sign: 0.0f becomes -0.0f, and -0.00004f
    // becomes 0.0f.
    for (const auto& [value, rounded] : {std::pair{1.23456f, 1.2346f},
                                         {-1.23456f, -1.2346f},
                                         {0.09375f, 0.0937f},
                                         {0.21875f, 0.2187f},
                                         {-0.09375f, -0.0937f},
                                         {0.0f, -0.0f},
                                         {0.00004f, -0.0f},
                                         {-0.00004f, 0.0f},
                                         {INFINITY, INFINITY}})
        EXPECT_EQ(Reinterpreter::Cast(Mathf::Approximate(value)), Reinterpreter::Cast(rounded)) << value;
    EXPECT_EQ(Mathf::Atan2(0, -0.0f), 0);
    EXPECT_EQ(Mathf::Atan2(0, -1), Mathf::PI);
    // The first argument stays unless the second is smaller. Comparisons with NaN are false, so
    // the order of the arguments decides the result.
    EXPECT_TRUE(std::isnan(Mathf::Min(NAN, 1.0f)));
    EXPECT_EQ(Mathf::Min(1.0f, NAN), 1);
    EXPECT_EQ(Mathf::Abs(INT_MIN), INT_MIN);
}

TEST(PortableMath, IsAsNearAsTheLibraryOfTheMachine) {
    namespace P = PortableMath;
    // The samples lie between 0 and 1, where Asin, Acos and the logarithms are all defined.
    for (const double x : {0.001, 0.3, 0.75, 0.999})
        for (const auto& [ours, theirs] : {std::pair{P::Sin(x), std::sin(x)},
                                           {P::Cos(x), std::cos(x)},
                                           {P::Tan(x), std::tan(x)},
                                           {P::Asin(x), std::asin(x)},
                                           {P::Acos(x), std::acos(x)},
                                           {P::Atan(x), std::atan(x)},
                                           {P::Atan2(x, -2), std::atan2(x, -2)},
                                           {P::Log(x), std::log(x)},
                                           {P::Log10(x), std::log10(x)},
                                           {P::Pow(10, x), std::pow(10, x)},
                                           {P::Pow(x, 2), x * x}})
            EXPECT_DOUBLE_EQ(ours, theirs) << x;
    EXPECT_EQ(P::Pow(10, 4), 10000);
    EXPECT_EQ(P::Pow(10, 11), 1e11);
}

}  // namespace
}  // namespace GameLogic
