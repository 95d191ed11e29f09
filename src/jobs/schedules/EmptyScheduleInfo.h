#pragma once

#include "jobs/lines/BaseScheduleInfo.h"

enum class EScheduleType : std::int32_t;

/// The line of a kind of job that is not running. Any tap leads to where one is started.
class EmptyScheduleInfo : public BaseScheduleInfo {
public:
    explicit EmptyScheduleInfo(EScheduleType type) : _scheduleType(type) {}

    ScheduleButtonType GetButtonType(int vipFreeTime) const override;
    bool IsIdleSchedule() const override;
    void OnBarClick() override;
    void OnButtonClick(int vipFreeTime) override;
    std::string GetFocusPluginName() const override;

private:
    EScheduleType _scheduleType;
};

/// The line of an idle shipyard.
class ShipyardEmptyScheduleInfo : public EmptyScheduleInfo {
public:
    explicit ShipyardEmptyScheduleInfo(int spaceID);

    void OnBarClick() override;
    std::string GetFocusPluginName() const override;
    std::string GetHintContent() const override;
    std::string GetButtonPluginName() const override;

private:
    int _spaceID;
};
