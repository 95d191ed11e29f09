/*
 * Turns comparison kinds and floating-point numbers into the text that statements and their values
 * are made of.
 */
#include "resources/database/SqliteRecords.h"

#include <charconv>

namespace Utility::Database {

std::string_view GetOperateString(SqliteOperate operate) {
    switch (operate) {
        case SqliteOperate::BigEqual:
            return ">=";
        case SqliteOperate::Big:
            return ">";
        case SqliteOperate::Equal:
            return "=";
        case SqliteOperate::Small:
            return "<";
        case SqliteOperate::SmallEqual:
            return "<=";
    }
    return {};
}

SqliteValue::SqliteValue(double number) {
    char digits[32];
    // The shortest digits that read back as the same number, 0.1 as "0.1"; 32 characters hold any
    // double.
    text.assign(digits, std::to_chars(digits, std::end(digits), number).ptr);
}

}  // namespace Utility::Database
