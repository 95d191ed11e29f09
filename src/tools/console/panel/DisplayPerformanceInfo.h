#pragma once

#include <functional>
#include <map>

#include "tools/console/panel/DisplayFPS.h"

/// The same with the number of display ships that think in place of the device's facts.
class DisplayPerformanceInfo : public DisplayFPS {
public:
    using GetObjectCount = std::function<int()>;
    /// By the component that counts. Each is here for as long as it shows something.
    static std::map<const Engine::Component*, GetObjectCount>& _getOverDrawEffectDelegates();

protected:
    void AppendExtendString(std::string& text) const override;
};
