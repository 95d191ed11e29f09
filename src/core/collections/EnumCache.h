#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/types/EnumNames.h"

/// The names of an enumeration, or texts in their place, by position and by value. Positions go by ascending value,
/// aliases included.
class EnumNameTable {
public:
    static constexpr std::string_view UNDEFINED = "UNDEFINED";

    int Count() const { return int(_values.size()); }
    // By position. They throw std::out_of_range where there is none.
    std::int32_t operator[](int index) const { return _values.at(std::size_t(index)); }
    const std::string& GetEnumNameByIndex(int index) const { return _names.at(std::size_t(index)); }

    /// The name of a value; of several that of the last alias. "UNDEFINED" when it has none.
    std::string_view GetEnumNameByValue(std::int32_t value) const;

    /// Derives another text from each name, for GetEnumNameMods.
    void ApplyEnumNameMods(const std::function<std::string(const std::string& name)>& func);
    const std::string& GetEnumNameMods(int index) const { return _nameMods.at(std::size_t(index)); }

protected:
    EnumNameTable() = default;
    /// A warning is logged when there are more or fewer names than values.
    void init(std::span<const Core::EnumEntry> entries, std::vector<std::string> names);

private:
    std::vector<std::string> _names;
    std::vector<std::int32_t> _values;
    std::vector<std::string> _nameMods;
    std::size_t _paired = 0;  ///< so many values have a name
    bool _isDense = false;    ///< the values are 0, 1, 2 and so on
};

/// The table of an enumeration that was declared with NAMED_ENUM or generated from the protocol.
template <Core::NamedEnum T>
class EnumCache : public EnumNameTable {
public:
    EnumCache() : EnumCache(OwnNames()) {}
    explicit EnumCache(std::vector<std::string> replaceNames) { init(Core::EnumEntries<T>(), std::move(replaceNames)); }

    /// The one with the enumeration's own names that everybody shares.
    static EnumCache& Instance() {
        static EnumCache cache;
        return cache;
    }

    std::string_view GetEnumName(T enumValue) const { return GetEnumNameByValue(std::int32_t(enumValue)); }

protected:
    static std::vector<std::string> OwnNames() {
        std::vector<std::string> names;
        for (const Core::EnumEntry& entry : Core::EnumEntries<T>()) names.emplace_back(entry.name);
        return names;
    }
};

/// A table of localisation keys: all names stand in braces.
template <Core::NamedEnum T>
class BraceEnumCache : public EnumCache<T> {
public:
    /// The keys take the places of the first names.
    explicit BraceEnumCache(const std::vector<std::string>& replaceNames = {})
        : EnumCache<T>(Braced(EnumCache<T>::OwnNames(), replaceNames)) {}

    const std::string& GetKey(int index) const { return this->GetEnumNameByIndex(index); }

private:
    static std::vector<std::string> Braced(std::vector<std::string> names,
                                           const std::vector<std::string>& replaceNames) {
        for (std::size_t i = 0; i < replaceNames.size(); ++i) names.at(i) = replaceNames[i];
        for (std::string& name : names) name = "{" + name + "}";
        return names;
    }
};
