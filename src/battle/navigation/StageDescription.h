#pragma once

#include <string>
#include <string_view>

#include "battle/units/records/StageDataInfo.h"

/// Reads the JSON text that describes a battlefield. Every key of the top level is optional; numbers may also be
/// written as texts. Throws std::invalid_argument, which names the place of the fault: "unitMapping[2].position.x is
/// missing".
GameLogic::StageDataInfo GenerateStageDataInfo(std::string_view text);

/// The text for it, on one line.
std::string WriteStageDescription(const GameLogic::StageDataInfo& stage);
