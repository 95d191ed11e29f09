#pragma once

#include <memory>
#include <vector>

#include "engine/object/Component.h"
#include "protocol/messages/Forward.h"

/// The parts that a fleet's ships carry.
class BattleReportEquipmentUI : public Engine::Component {
public:
    void Init(const std::vector<std::shared_ptr<Wire::ArmyEquipmentUnit>>& units);
};
