#pragma once

#include <chrono>
#include <optional>

#include "app/settings/ApplicationState.h"
#include "core/types/Stopwatch.h"

namespace Subsystems {

/// "A request is under way": until its answer or refusal, but no longer than the connection lasts or an answer may
/// take.
///
///     if (_search) return;
///     _search.Begin();
///     guilds.RequestSearchGuilds(keyword);
///     ...
///     void SearchUI::OnAnswer() { _search.End(); ... }
class RequestMark {
public:
    static constexpr std::chrono::seconds Longest{30};

    void Begin() { _begun = {Core::Stopwatch(), ApplicationState::Get().connectionChanges}; }
    void End() { _begun.reset(); }
    explicit operator bool() const {
        return _begun && _begun->age.Elapsed() < Longest &&
               _begun->connection == ApplicationState::Get().connectionChanges;
    }

private:
    struct Begun {
        Core::Stopwatch age;
        int connection;
    };
    std::optional<Begun> _begun;
};

}  // namespace Subsystems
