#pragma once

#include "engine/ui/Image.h"
#include "ui/time/TimeText.h"
#include "views/progress/Timer.h"

/// Shows how far a timed job is and how long it still takes.
class ProgressBar : public Engine::Component {
public:
    /// Null changes nothing.
    void Initialize(std::shared_ptr<ScheduleInfoBind> schedule);

    void OnFrame() override;

private:
    void OnCountdown(bool isOver, std::int64_t remainingTime, float elapsedRate);

    Engine::Field<Engine::Image> _processRate{this, "_processRate"};
    Engine::Field<TimeText> _remainingTime{this, "_remainingTime"};
    Timer _timer;
};
