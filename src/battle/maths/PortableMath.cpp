/*
 * Hands every function to a single-value, pure C routine of SLEEF, so no result depends on the
 * platform's maths library. Only Pow has steps of its own, which settle squares and small powers
 * of ten before SLEEF is asked.
 */
#include "battle/maths/PortableMath.h"

#include <sleef.h>

#include <iterator>

namespace BattleField::Utility::PortableMath {

double Sin(double radians) {
    return Sleef_cinz_sind1_u10purec(radians);
}
double Cos(double radians) {
    return Sleef_cinz_cosd1_u10purec(radians);
}
double Tan(double radians) {
    return Sleef_cinz_tand1_u10purec(radians);
}
double Asin(double value) {
    return Sleef_cinz_asind1_u10purec(value);
}
double Acos(double value) {
    return Sleef_cinz_acosd1_u10purec(value);
}
double Atan(double value) {
    return Sleef_cinz_atand1_u10purec(value);
}
double Log(double value) {
    return Sleef_cinz_logd1_u10purec(value);
}
double Log10(double value) {
    return Sleef_cinz_log10d1_u10purec(value);
}
double Atan2(double y, double x) {
    return Sleef_cinz_atan2d1_u10purec(y, x);
}

double Pow(double base, double exponent) {
    static constexpr double powersOfTen[] = {1, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9, 1e10};
    if (exponent == 2) return base * base;
    // The range is tested before the cast, because casting a NaN or a huge double to int is
    // undefined. An exponent of 3 gives 1000, while 2.5, -1 and 11 go on to SLEEF.
    if (base == 10 && exponent >= 0 && exponent < std::size(powersOfTen) && exponent == int(exponent))
        return powersOfTen[int(exponent)];
    return Sleef_cinz_powd1_u10purec(base, exponent);
}

}  // namespace BattleField::Utility::PortableMath
