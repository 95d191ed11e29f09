#pragma once

#include <stdexcept>
#include <string>

#include "core/log/Debug.h"
#include "core/types/Format.h"

namespace GameLogic {

/// A unit cannot be set up from its info and the tables.
class SettingError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

[[noreturn]] inline void LogAndFail(const std::string& message) {
    CommonUtility::Debug::LogError(message);
    throw SettingError(message);
}

/// The row of a table, without which there is no setting.
template <class Table>
const auto& RequiredRow(int id) {
    const auto* const row = Table::Get(id);
    if (!row) throw SettingError(Core::Format("{0} has no row {1}", Table::GetInstance().FileName(), id));
    return *row;
}

}  // namespace GameLogic
