#pragma once

#include <cstdint>
#include <string>

#include "core/types/DateTime.h"
#include "engine/object/Component.h"

/// How long ago it was on the server's clock: "5 min ago", "3 h ago", and from one day on the local date and time.
std::string HistoryTimeText(const Core::DateTime& serverTime);

/// Keeps such a text true while it can be seen.
class HistoryTime : public Engine::Component {
public:
    /// From now on the text tells how long ago this was.
    static void Show(const Engine::Component& text, const Core::DateTime& serverTime);

    void OnFrame() override;

private:
    std::int64_t Age() const;
    void Write();

    Core::DateTime _time;
    std::int64_t _shownAge = 0;  ///< in minutes
};
