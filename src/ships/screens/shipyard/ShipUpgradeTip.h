#pragma once

#include <memory>

#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

class ScheduleInfoBind;
class ShipSetInfo;
struct ShipScheduleInfo;

/// A small view of ships that are being upgraded. It is enabled only while it has a job.
class ShipUpgradeTip : public Engine::Component {
public:
    void RefreshView(const std::shared_ptr<ShipScheduleInfo>& work, const std::shared_ptr<ScheduleInfoBind>& schedule);

    void OnFrame() override;

private:
    Engine::Field<Engine::Image> _icon{this, "_icon"};
    Engine::Field<Engine::Text> _level{this, "_level"};
    Engine::Field<Engine::Text> _amount{this, "_amount"};
    Engine::Field<Engine::Text> _leftTime{this, "_leftTime"};
    Engine::Field<Engine::Slider> _processBar{this, "_processBar"};

    std::shared_ptr<ShipSetInfo> _shipInfo;
    std::shared_ptr<ScheduleInfoBind> _scheduleInfo;
};
