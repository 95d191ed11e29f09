#pragma once

#include <cstdint>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Engine {

struct EnumEntry {
    std::string_view name;
    std::int64_t value;
};

/// The names in a declaration, sorted by value; names of one value stay in the order of their declaration.
std::vector<EnumEntry> ReadEnumDeclaration(std::string_view declaration);
/// The names in what EnumValues answers for the values from 0 on.
std::vector<EnumEntry> ReadEnumValues(std::string_view function);

template <auto... Values>
constexpr const char* EnumValues() {
    return __PRETTY_FUNCTION__;
}

/// The names by which data may set a field: all of an enumeration that tells its declaration, and of any other
/// `enum class` those of the values below 32.
template <class E>
std::vector<EnumEntry> EnumeratorsOf() {
    if constexpr (requires { EnumDeclaration(E{}); })
        return ReadEnumDeclaration(EnumDeclaration(E{}));
    else if constexpr (std::is_convertible_v<E, int>)
        return {};
    else
        return []<int... Number>(std::integer_sequence<int, Number...>) {
            return ReadEnumValues(EnumValues<E(Number)...>());
        }
    (std::make_integer_sequence<int, 32>());
}

}  // namespace Engine
