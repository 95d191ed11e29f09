#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/template/Enumerators.h"

/// Declares an enumeration whose names the program can list, print and read:
///
///     NAMED_ENUM(SceneType, None = 0, EmptyScene = 1, InitialScene);
///
/// Values are whole numbers, earlier names of the same enumeration (aliases), or those joined by << and |.
#define NAMED_ENUM(Name, ...)                          \
    enum class Name : int { __VA_ARGS__ };             \
    constexpr std::string_view EnumDeclaration(Name) { \
        return #__VA_ARGS__;                           \
    }

/// The same inside a class.
#define NESTED_NAMED_ENUM(Name, ...)                          \
    enum class Name : int { __VA_ARGS__ };                    \
    friend constexpr std::string_view EnumDeclaration(Name) { \
        return #__VA_ARGS__;                                  \
    }

namespace Core {

using Engine::EnumEntry;
using Engine::ReadEnumDeclaration;

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) {
    { EnumDeclaration(value) } -> std::convertible_to<std::string_view>;
};

std::string_view FindEnumName(std::span<const EnumEntry> entries, std::int64_t value);

/// All names, aliases included, by ascending value.
template <NamedEnum E>
std::span<const EnumEntry> EnumEntries() {
    static const std::vector<EnumEntry> entries = ReadEnumDeclaration(EnumDeclaration(E{}));
    return entries;
}

/// The first name that was declared for the value; empty when it has none.
template <NamedEnum E>
std::string_view EnumName(E value) {
    return FindEnumName(EnumEntries<E>(), std::int64_t(value));
}

/// The name, or the number of a value without one.
template <NamedEnum E>
std::string EnumText(E value) {
    const std::string_view name = EnumName(value);
    return name.empty() ? std::to_string(std::int64_t(value)) : std::string(name);
}

/// The value of exactly this name.
template <NamedEnum E>
std::optional<E> EnumFromName(std::string_view name) {
    for (const EnumEntry& entry : EnumEntries<E>())
        if (entry.name == name) return E(entry.value);
    return {};
}

}  // namespace Core
