#pragma once

#include "views/progress/IProductInfo.h"

/// The job that hides the ships, for the progress bar of the shelter.
class ShelterProcessBarData : public IProductInfo {
public:
    explicit ShelterProcessBarData(int scheduleId) : _scheduleId(scheduleId) {}

    int Level() const override { return 0; }
    int Amount() const override { return 0; }
    std::string State() const override { return ""; }
    int TypeIconResourceId() const override { return 0; }
    int ScheduleId() const override { return _scheduleId; }

private:
    int _scheduleId;
};
