#pragma once

#include <functional>

#include "samples/Sample.h"
#include "tools/standin/rules/alliance/Alliances.h"

namespace Samples {

/// The player founds the alliance "Gulls" and logs in as its leader. `prepare` gets it before.
void LogInAsLeader(Stage& stage, const std::function<void(Standin::Alliance& own)>& prepare = {});

}  // namespace Samples
