/*
 * Presents a ship stack and its shipyard schedule through the IProductInfo interface.
 */
#pragma once

#include <memory>
#include <string>

#include "ships/ShipManufactureType.h"
#include "ships/ShipSetInfo.h"
#include "views/progress/IProductInfo.h"

class ScheduleInfoBind;

/// The work of a shipyard, as a progress bar reads it.
class ShipProgressInfo : public IProductInfo {
public:
    ShipProgressInfo(std::shared_ptr<ShipSetInfo> shipInfo, std::shared_ptr<ScheduleInfoBind> schedule);

    // Must stay declared before the members below, which are initialised from it; members are
    // initialised in order of declaration.
    std::shared_ptr<ScheduleInfoBind> scheduleInfo;
    ShipManufactureType ManufactureType;

    int ShipId() const { return _shipInfo->ShipId; }
    EShipType ShipType() const { return _shipInfo->Type; }
    int Level() const override { return _shipInfo->Level; }
    int Amount() const override { return _shipInfo->Count(); }
    std::string State() const override { return _state; }
    int TypeIconResourceId() const override { return _typeIconResourceId; }
    void SetTypeIconResourceId(int id) { _typeIconResourceId = id; }
    int ScheduleId() const override { return _scheduleId; }
    void SetScheduleId(int id) { _scheduleId = id; }

private:
    // Shared with the caller, so Level and Amount follow later changes to the stack.
    std::shared_ptr<ShipSetInfo> _shipInfo;
    int _typeIconResourceId = 0;
    int _scheduleId;
    // Taken once at construction; it does not follow the schedule afterwards.
    std::string _state;
};
