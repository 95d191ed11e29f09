/*
 * Text, sine and cosine of a Fixed all go through double; the angle functions then cut back to
 * whole steps.
 */
#include "battle/maths/Fixed.h"

#include "battle/maths/PortableMath.h"
#include "core/types/Format.h"

namespace BattleField::Utility {

std::string Fixed::ToString() const {
    return Core::FormatValue(ToDouble(), "0.##########");
}

Fixed Sin(Fixed angle) {
    return Fixed(PortableMath::Sin(angle.ToDouble()));
}

Fixed Cos(Fixed angle) {
    return Fixed(PortableMath::Cos(angle.ToDouble()));
}

}  // namespace BattleField::Utility
