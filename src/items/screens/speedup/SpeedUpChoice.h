#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "tables/ItemInfoBind.h"

/// Speed-ups with how many of each to use.
using SpeedUpChoice = std::vector<std::pair<std::shared_ptr<ItemInfoBind>, int>>;

/// By how much one such item shortens a job; 0 for one without an effect.
int SpeedUpSeconds(const ItemInfoBind& item);
std::int64_t SpeedUpSeconds(const SpeedUpChoice& choice);
