#pragma once

/// The functions whose results differ between C libraries and processors, with the same bits everywhere. Battles use
/// these and never those of <cmath>, whose square root, floor and ceiling are exact and so may be used.
namespace BattleField::Utility::PortableMath {

double Sin(double radians);
double Cos(double radians);
double Tan(double radians);
double Asin(double value);
double Acos(double value);
double Atan(double value);
double Atan2(double y, double x);
double Log(double value);
double Log10(double value);
/// Squares and the whole powers of ten cost next to nothing, all others about 80 ns.
double Pow(double base, double exponent);

}  // namespace BattleField::Utility::PortableMath
