#pragma once

#include <cstdint>
#include <memory>

#include "engine/object/Callback.h"

class ScheduleInfoBind;

/// Follows one of the player's timed jobs for an owner that moves it on in every frame.
class Timer {
public:
    using dOnCountdown = Engine::Callback<void(bool isOver, std::int64_t remainingTime, float elapsedRate)>;

    /// Called whenever the whole seconds change, the last time when the job is over.
    dOnCountdown onCountDown;

    void Initialize(std::shared_ptr<ScheduleInfoBind> scheduleInfo);
    /// True once the job is over or when there is none.
    bool MoveNext();
    void RefreshView();

private:
    std::int32_t _remainingTime = 0;  ///< as last told
    std::shared_ptr<ScheduleInfoBind> _scheduleInfo;
};
