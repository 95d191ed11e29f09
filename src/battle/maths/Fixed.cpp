#include "battle/maths/Fixed.h"

#include "core/types/Format.h"

namespace BattleField::Utility {

std::string Fixed::ToString() const {
    return Core::FormatValue(ToDouble(), "0.##########");
}

}  // namespace BattleField::Utility
