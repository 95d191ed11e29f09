/*
 * Formats each number of a table once, in the constructor, so that a lookup within the range only
 * copies a finished text.
 */
#include "core/text/Digit2String.h"

#include "core/types/Format.h"
#include "engine/loop/Runtime.h"

namespace ORVUtility {

const Digit2String DigiTable2(99, "{0:00}");
const Digit2String HoursTable(23, "{0}h");
const Digit2String MinutesTable(59, "{0}m");
const Digit2String SecondsTable(59, "{0}s");
const Digit2String DaysTable(99, "{0}d");

Digit2String::Digit2String(int range, std::string_view format) : _format(format) {
    // The range itself is included: 23 makes 24 texts, 0h to 23h.
    for (int i = 0; i <= range; ++i) _cacheDigitString.push_back(Core::Format(Core::RuntimeFormat{format}, i));
}

std::string Digit2String::operator[](std::int64_t index) const {
    if (index >= 0 && index < Count()) return _cacheDigitString[std::size_t(index)];
    const std::string number = std::to_string(index);
    // Without a runtime there is no log, but the number is still returned.
    if (Engine::Runtime* const runtime = Engine::Runtime::CurrentOrNull())
        runtime->GetLog().Write(Engine::LogLevel::Error, "Error Index " + number);
    return number;
}

}  // namespace ORVUtility
