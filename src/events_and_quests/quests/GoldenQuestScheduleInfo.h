#pragma once

#include <memory>

#include "jobs/lines/BaseScheduleInfo.h"

class GoldenQuestInfo;

/// The line of the quest for gold among the timed jobs. It leads to the government's window.
class GoldenQuestScheduleInfo : public BaseScheduleInfo {
public:
    explicit GoldenQuestScheduleInfo(const GoldenQuestInfo& questInfo);

    int FrontIconIndex() const override;
    float GetPercent() const override;
    std::string GetRemainTimeString() const override;
    std::int64_t GetRemainTime() const override;
    ScheduleButtonType GetButtonType(int vipFreeTime) const override;
    bool IsIdleSchedule() const override;
    int GetBarColorIndex() const override;
    void OnBarClick() override;
    void OnButtonClick(int vipFreeTime) override;

private:
    bool IsClockRunning() const;

    std::shared_ptr<const GoldenQuestInfo> _questInfo;
};
