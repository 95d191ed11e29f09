#pragma once

#include "core/types/EnumNames.h"

namespace Utility::Resource {

/// Some bundles exist in standard and in high definition; the quality of the graphics decides which one serves.
NAMED_ENUM(VarientType, None = 0, Standard = 1, High = 2);

}  // namespace Utility::Resource
