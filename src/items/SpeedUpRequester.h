#pragma once

#include <memory>

#include "engine/object/Component.h"

class ScheduleInfoBind;

/// Keeps the timed job that a speed-up button is for.
class SpeedUpRequester : public Engine::Component {
public:
    /// May be null.
    void SetScheduleInfo(std::shared_ptr<ScheduleInfoBind> schedule) { _scheduleInfo = std::move(schedule); }
    const std::shared_ptr<ScheduleInfoBind>& ScheduleInfo() const { return _scheduleInfo; }

private:
    std::shared_ptr<ScheduleInfoBind> _scheduleInfo;
};
