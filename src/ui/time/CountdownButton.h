#pragma once

#include <cstdint>

#include "engine/ui/Text.h"
#include "events/component/BaseComponent.h"

/// The caption of a button that shows how much time is left.
class CountdownButton : public BaseComponent {
public:
    Engine::Field<Engine::Text> CountdownTime{this, "CountdownTime"};

    /// In seconds since 2017, as messages have it.
    void Set(std::int64_t endTime);

private:
    void InitCountdown();
    void RemoveSchedule();
    void SetRemainTime(std::int32_t key, float elapsed);

    std::int32_t _scheduleId = 0;
    std::int64_t _endTime = 0;  ///< in Unix seconds
};
