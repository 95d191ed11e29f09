#pragma once

#include <memory>

#include "ships/screens/shipyard/ShipInfoInvokeEvent.h"
#include "ships/screens/shipyard/ShipInfoView.h"
#include "views/progress/Timer.h"

class NewbieBehaviour;

/// A row of a shipyard's list.
class ShipListCell : public ShipInfoView {
public:
    /// An unknown id stands for ships that are not worked on.
    void RefreshView(const std::shared_ptr<ShipSetInfo>& ship, int scheduleId);
    void SetChosen(bool isChosen) { _chosen.Raise(isChosen); }
    void Select();

    void OnCreated() override;
    void OnFrame() override;

private:
    void RefreshState();
    void OnCountdown(bool isOver, std::int64_t remainingTime, float elapsedRate);

    StringInvokeEvent _cellState{this, "_cellState"};  ///< "Lock", "Progress" or "Normal"
    StringInvokeEvent _lockReason{this, "_lockReason"};
    StringInvokeEvent _remainTime{this, "_remainTime"};
    FloatInvokeEvent _elapsedRate{this, "_elapsedRate"};
    Engine::Field<NewbieBehaviour> _plugin{this, "_plugin", Engine::Unset::StaysEmpty};
    BoolInvokeEvent _chosen{this, "_chosen"};  ///< whether these ships are shown in detail
    ShipInfoInvokeEvent _onSelect{this, "_onSelect"};

    Timer _timer;
    std::shared_ptr<ShipSetInfo> _shipInfo;
    std::shared_ptr<ScheduleInfoBind> _scheduleInfo;
};
