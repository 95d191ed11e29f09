#pragma once

#include <memory>

/// For records that carry only what has changed: an absent field leaves the value as it is.
template <class Value, class Field>
void TakeIfPresent(Value& value, const Field& field) {
    if (field.Specified()) value = field;
}
template <class Record>
void TakeIfPresent(std::shared_ptr<Record>& value, const std::shared_ptr<Record>& field) {
    if (field) value = field;
}
