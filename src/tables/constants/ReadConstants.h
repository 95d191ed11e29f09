/*
 * Copies table texts into the typed members of a constants object, driven by the list from
 * Constants::Header(). Each entry gives a name, a row id and a pointer to the member to fill, and
 * the member's type picks the parser.
 */
#pragma once

#include <map>
#include <stdexcept>
#include <type_traits>

#include "core/types/Format.h"
#include "tables/constants/Constant.h"

namespace TableManager {

/// Fills the constants from their table. Throws when a row is missing or holds no number of the constant's type.
template <class Settings, class Constants>
void ReadConstants(Constants& constants, ConstantsBy by) {
    using Row = typename Settings::Row;
    // The keys are views of the rows' own names, so the map must not outlive the rows. Of two rows
    // with one name the later wins.
    std::map<std::string_view, const Row*> named;
    if (by == ConstantsBy::KeyName)
        for (const Row& row : Settings::GetAll()) named[row.KeyName] = &row;

    for (const Constant<Constants>& constant : Constants::Header()) {
        // By name, a constant without a row is skipped and keeps its former value. By row id, the
        // same gap throws below.
        if (by == ConstantsBy::KeyName && !named.contains(constant.name)) continue;
        const Row* row = by == ConstantsBy::KeyName ? named[constant.name] : Settings::Get(constant.rowId);
        const auto read = [&](auto field) {
            auto& value = constants.*field;
            using Value = std::remove_reference_t<decltype(value)>;
            if constexpr (std::is_same_v<Value, float>)
                value = Row::Get_float(row->Value1);
            else if constexpr (std::is_same_v<Value, std::int64_t>)
                value = Row::Get_Int64(row->Value1);
            else
                value = Row::Get_int(row->Value1);
        };
        try {
            if (!row) throw std::runtime_error("the row is missing");
            std::visit(read, constant.field);
        } catch (const std::exception& error) {
            throw std::runtime_error(Core::Format("{0}, {1} ({2}): {3}", Settings::GetInstance().FileName(),
                                                  constant.rowId, constant.name, error.what()));
        }
    }
}

}  // namespace TableManager
