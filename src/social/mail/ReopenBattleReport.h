#pragma once

#include <cstdint>

/// After its replay: shows the mail box with this battle's report open. Nothing happens when the report is gone.
void ReopenBattleReport(std::int64_t battleId);
