#pragma once

// What other families need of the gate.

#include "tools/standin/rules/jobs/Jobs.h"

namespace Standin {

/// The hit points and the ammunition gain what their job was shortened by: tells the client, if it is such a job.
void NotifyReserveOf(Player& player, const Job& job);

}  // namespace Standin
