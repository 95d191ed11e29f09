#pragma once

#include "jobs/lines/BaseScheduleInfo.h"

/// The line of a running job. Its progress and its button follow the job.
class NormalScheduleInfo : public BaseScheduleInfo {
public:
    NormalScheduleInfo(std::shared_ptr<ScheduleInfoBind> bind, bool stateAmount);

    int ScheduleUId() const;
    /// SpeedUp for a troop in an attack of a rally that the player leads.
    static ScheduleButtonType GetRallyButtonType(int troopID);

    int TroopIconIndex() const override;
    float GetNoPolicyPercent(float bonus, const AttributeReader& getAttr) const override;
    float GetPercent() const override;
    std::string GetRemainTimeString() const override;
    std::int64_t GetRemainTime() const override;
    bool GetButtonInteractable() const override;
    ScheduleButtonType GetButtonType(int vipFreeTime) const override;
    bool IsCanUseVipFreeTime() const override;
    bool IsShowShip() const override;
    int GetShipCount() const override;
    void OnBarClick() override;
    void OnButtonClick(int vipFreeTime) override;
    std::string GetFocusPluginName() const override;

protected:
    void ShowSpeedUp() const;

private:
    std::shared_ptr<ScheduleInfoBind> _bind;
};

/// The line of a shipyard at work. Any tap offers to speed it up.
class ShipyardScheduleInfo : public NormalScheduleInfo {
public:
    ShipyardScheduleInfo(std::shared_ptr<ScheduleInfoBind> bind, int spaceID)
        : NormalScheduleInfo(std::move(bind), false), _spaceID(spaceID) {}

    void OnBarClick() override;
    void OnButtonClick(int vipFreeTime) override;
    std::string GetFocusPluginName() const override;
    std::string GetHintContent() const override;

private:
    int _spaceID;
};
