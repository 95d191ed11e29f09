#pragma once

#include <cstdint>
#include <type_traits>

#include "core/types/DateTime.h"
#include "services/time/WireTime.h"

/// How the records of the map follow the server's notices, and its clock. Their times are Unix seconds.
namespace Sync {

/// Only when the notice has the field; answers whether it has.
template <class Field, class T>
bool Take(const Field& field, T& into) {
    if (!field.Specified()) return false;
    if constexpr (std::is_enum_v<T>)
        into = field.template As<T>();
    else
        into = field;
    return true;
}

template <class Field>
void TakeTime(const Field& offset, std::int64_t& into) {
    if (offset.Specified()) into = Utility::Time::WireTimeStart + offset.Value();
}

// By the server's clock. While it is not known, the seconds are 0 and the dates the smallest.
/// Below 0 for a time that is past.
std::int64_t SecondsUntil(std::int64_t time);
/// With fractions.
double SecondsSince(std::int64_t time);
Core::DateTime Now();
/// On the device's clock, to be shown.
Core::DateTime LocalTime(std::int64_t time);
std::uint64_t FrameCount();

}  // namespace Sync
