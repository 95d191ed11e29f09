#pragma once

#include <cstdint>
#include <limits>

#include "engine/template/Field.h"
#include "services/localisation/TextElementWrapper.h"

/// Shows a number of seconds, either a time that is left or a moment in Unix seconds, on the text beside it.
class TimeText : public Engine::Component {
public:
    enum class TimeFormate : std::int32_t {
        D_H_M_S,    ///< what is left: 2d 09:05:07
        m_w_d_h_m,  ///< a moment: how long ago, or its date and time
        hCmCs,      ///< as D_H_M_S
        YsMsD,      ///< a moment: its date
        DorH_M_S,   ///< what is left: the days alone, or 09:05:07
    };

    Engine::Field<TimeFormate> formate{this, "formate"};

    std::int64_t Seconds() const { return _cachedSeconds; }
    /// A negative number shows as "---".
    void SetSeconds(std::int64_t sec);
    void InitTextWrapper();

    void OnStart() override { InitTextWrapper(); }
    void OnDestroyed() override { textWrapper = nullptr; }

private:
    std::string Shown(std::int64_t sec) const;

    Engine::Field<Engine::Graphic> targetText{this, "targetText", Engine::Unset::StaysEmpty};
    Utility::MemoryManagement::Counted<Utility::UI::TextElementWrapper> textWrapper;
    std::int64_t _cachedSeconds = std::numeric_limits<std::int32_t>::min();
};
