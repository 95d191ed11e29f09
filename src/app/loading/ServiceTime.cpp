/*
 * Turns a configured time into UTC by adding the fixed offset: 22:30 becomes 03:30 on the next
 * day.
 */
#include "app/loading/ServiceTime.h"

#include <stdexcept>
#include <string>

Core::DateTime ServiceTimeToUtc(std::string_view text) {
    const auto time = Core::DateTime::Parse(text);
    if (!time) throw std::invalid_argument("\"" + std::string(text) + "\" is no date and time");
    return time->WithKind(Core::DateTimeKind::Utc).AddHours(ServiceHoursBehindUtc);
}
