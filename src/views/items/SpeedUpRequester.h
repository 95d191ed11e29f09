#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "items/StoreNumbers.h"

class ScheduleInfoBind;

/// Keeps the timed job that a speed-up button is for.
class SpeedUpRequester : public Engine::Component {
public:
    /// May be null.
    void SetScheduleInfo(std::shared_ptr<ScheduleInfoBind> schedule) { _scheduleInfo = std::move(schedule); }
    const std::shared_ptr<ScheduleInfoBind>& ScheduleInfo() const { return _scheduleInfo; }

    // These open the speed-up window, if there is a job.
    /// With the offers for marches.
    void ShowSpeedUpWindow();
    void RequestSpeedUp();

    static void Open(const ScheduleInfoBind& job, int storeNumber = StoreNumbers::Shop);

private:
    std::shared_ptr<ScheduleInfoBind> _scheduleInfo;
};
