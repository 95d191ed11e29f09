#pragma once

#include <cstdint>

#include "engine/object/Callback.h"

class UITextHandler;

namespace Engine {
class Slider;
}

/// The time of a march, or of a rally's phase, on the server's clock. It still runs in its last second.
class RallyCountdown : public Engine::Tracked {
public:
    ~RallyCountdown() { Stop(); }

    /// In seconds; the start as messages have it. Calls back at once, whenever another second has begun, and for the
    /// last time when the time is up.
    void Start(std::int64_t startTime, std::int64_t duration, Engine::Callback<void()> onTick);
    void Stop();

    bool IsTimeUp() const { return _now > _deliverTime; }
    /// What is left, and the share that has passed.
    void Show(UITextHandler& text, Engine::Slider& bar) const;

private:
    void OnUpdateSchedule();

    std::int64_t _startTime = 0;
    std::int64_t _deliverTime = 0;
    std::int64_t _now = 0;
    std::int32_t _scheduleId = 0;  ///< 0 without a timer
    Engine::Callback<void()> _onTick;
};
