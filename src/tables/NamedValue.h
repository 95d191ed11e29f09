#pragma once

#include "core/types/EnumNames.h"

namespace TableManager {

/// For columns that hold values of an enumeration: {"Type", &Row::Type, IsNamed<EShipType>}.
template <Core::NamedEnum Choice>
bool IsNamed(int value) {
    return !Core::EnumName(Choice(value)).empty();
}

}  // namespace TableManager
