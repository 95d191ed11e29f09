#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <ostream>
#include <string>

enum class EErrorCode : std::int32_t;

namespace Protocol {
class Object;
}

namespace LoadTest {

/// What became of the robots' requests, as the server saw it.
class Tally {
public:
    /// The things that robots do.
    static constexpr std::size_t EntryCount = 28;

    /// Whether one of them sends it; the others load what a client must know.
    static bool IsAction(const Protocol::Object& request);

    void Count(const Protocol::Object& request, EErrorCode result);

    std::int64_t RequestCount() const { return _requestCount; }
    /// Of the requests for which the server has no rule.
    std::int64_t UnruledCount() const { return _unruledCount; }
    /// Successes for each entry, then refusals by message and code.
    void Print(std::ostream& out) const;

private:
    std::array<std::int64_t, EntryCount> _successes{};
    std::map<std::pair<std::string, EErrorCode>, std::int64_t> _refusals;
    std::int64_t _requestCount = 0, _unruledCount = 0;
};

}  // namespace LoadTest
