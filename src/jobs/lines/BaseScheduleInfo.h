#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "jobs/lines/ScheduleButtonType.h"

class ScheduleInfoBind;

/// One line of the schedule bar: what it shows, and what a tap on it does. Lines are made anew whenever the list
/// changes; texts and icon stay as they were then. This class by itself is a line that does nothing.
class BaseScheduleInfo {
public:
    NESTED_NAMED_ENUM(IconType, None = 0, Idle = 1, Food = 2, Metal = 3, Oil = 4, Uranium = 5, GateBurning = 6);
    /// The player's value of an AttributeType.
    using AttributeReader = std::function<float(int attributeId)>;

    virtual ~BaseScheduleInfo() = default;

    // Texts with keys in braces.
    std::string NameKey = "{UI_Worker_Idle}";
    std::string StatusKey;
    std::string IconPath;
    IconType IconIndex = IconType::Idle;

    /// A line that only describes the job.
    static std::shared_ptr<BaseScheduleInfo> GetScheduleInfo(const ScheduleInfoBind& bind, bool stateAmount);
    /// An amount goes behind the status with `stateAmount`, else behind the name. What cannot be found out about the
    /// job is logged, and the line keeps what it has by then.
    void InitScheduleDisplay(const ScheduleInfoBind& bind, bool stateAmount);

    /// -1 for none.
    virtual int TroopIconIndex() const;
    virtual int FrontIconIndex() const;
    /// The progress without the share of this bonus, which the works bureau's policy gives.
    virtual float GetNoPolicyPercent(float bonus, const AttributeReader& getAttr) const;
    virtual float GetPercent() const;
    virtual std::string GetRemainTimeString() const;
    virtual std::int64_t GetRemainTime() const;
    virtual bool GetButtonInteractable() const;
    /// The free time is the player's, in seconds.
    virtual ScheduleButtonType GetButtonType(int vipFreeTime) const;
    virtual bool IsIdleSchedule() const;
    virtual int GetBarColorIndex() const;
    virtual bool IsCanUseVipFreeTime() const;
    virtual bool IsShowShip() const;
    virtual int GetShipCount() const;
    virtual void OnBarClick();
    virtual void OnButtonClick(int vipFreeTime);
    // By these the tutorial finds the line and its button. Empty for most.
    virtual std::string GetFocusPluginName() const;
    virtual std::string GetHintContent() const;
    virtual std::string GetButtonPluginName() const;

protected:
    static std::string FocusNameOfBuilders() { return "mainschedule_building"; }
    // A shipyard's line has the same names at work and idle.
    static std::string FocusNameOfShipyard(int spaceID);
    static std::string HintContentOfShipyard(int spaceID);
};

/// A line of the works bureau that never changes. Its status stands where others have their time.
class EconomyScheduleInfo : public BaseScheduleInfo {
public:
    EconomyScheduleInfo(std::string name, std::string status, IconType type);

    std::string GetRemainTimeString() const override;
};
