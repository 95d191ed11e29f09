#pragma once

#include <memory>

#include "jobs/lines/BaseScheduleInfo.h"

class GateBind;

/// The line of a burning gate among the timed jobs. It leads to the repair window.
class GateScheduleInfo : public BaseScheduleInfo {
public:
    explicit GateScheduleInfo(std::shared_ptr<const GateBind> gate);

    float GetPercent() const override;
    std::int64_t GetRemainTime() const override;
    std::string GetRemainTimeString() const override;
    ScheduleButtonType GetButtonType(int vipFreeTime) const override;
    int GetBarColorIndex() const override;
    void OnBarClick() override;
    void OnButtonClick(int vipFreeTime) override;

private:
    std::shared_ptr<const GateBind> _gateBind;
};
