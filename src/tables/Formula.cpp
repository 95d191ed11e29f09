#include "tables/Formula.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/script/Hotfix.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"

int Formula::WorkTimeToGold(std::int64_t time) {
    HOTFIX_STATIC(Formula, WorkTimeToGold, time);
    if (time <= 0) return 0;
    const auto& P = TableManager::ParameterSettings::SingleSetting();
    struct Step {
        int seconds, gold;
    };
    const std::array steps{Step{P.TtoG_N1, P.TtoG_C1}, Step{P.TtoG_N2, P.TtoG_C2}, Step{P.TtoG_N3, P.TtoG_C3},
                           Step{P.TtoG_N4, P.TtoG_C4}, Step{P.TtoG_N5, P.TtoG_C5}, Step{P.TtoG_N6, P.TtoG_C6},
                           Step{P.TtoG_N7, P.TtoG_C7}, Step{P.TtoG_N8, P.TtoG_C8}, Step{P.TtoG_N9, P.TtoG_C9}};
    if (time < steps.front().seconds) return steps.front().gold;

    // The price rises in a straight line from step to step, and beyond the last one as before it.
    const auto upper = std::find_if(steps.begin() + 1, steps.end() - 1, [&](Step step) { return time < step.seconds; });
    const Step from = upper[-1], to = *upper;
    const float secondsPerGold = float(to.seconds - from.seconds) / float(to.gold - from.gold);
    const float gold = (float(time - from.seconds) + -0.5f * secondsPerGold) / secondsPerGold;
    return int(std::ceil(float(from.gold) + std::max(0.0f, gold)));
}
