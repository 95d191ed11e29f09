#pragma once

#include <memory>
#include <string>

#include "battle/module/BattleModule.h"
#include "events/bus/DeclareEvent.h"

/// A battle of the designers' simulator has written a record.
EVENT(SimulatorLogEvent, (int)frameCount, (std::string)eventName,
      (std::shared_ptr<GameLogic::Simulator::EventLog>)usedLog);
