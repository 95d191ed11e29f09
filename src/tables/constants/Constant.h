#pragma once

#include <cstdint>
#include <string_view>
#include <variant>

namespace TableManager {

/// One constant of the game: a field of a class such as ParameterSettingRemap, and the row that holds its value.
template <class Constants>
struct Constant {
    std::string_view name;
    int rowId;
    std::variant<std::int32_t Constants::*, float Constants::*, std::int64_t Constants::*> field;
};

/// How constants find their rows. By name, one without a row is 0 and the last of several rows counts.
enum class ConstantsBy { RowId, KeyName };

}  // namespace TableManager
