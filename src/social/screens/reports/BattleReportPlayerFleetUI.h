/*
 * A component that copies the counts of a fleet record into text labels, each a field bound to
 * this object under a name. Init sets them all in one call and holds no reference to the record
 * afterwards.
 */
#pragma once

#include "engine/template/Field.h"

namespace Engine {
class Text;
}
namespace MailExtraData {
class PlayerFleet;
}

/// A player's share of a battle in six plain numbers.
class BattleReportPlayerFleetUI : public Engine::Component {
public:
    void Init(const MailExtraData::PlayerFleet& playerFleet);

private:
    Engine::Field<Engine::Text> FleetCountText{this, "FleetCountText"};
    Engine::Field<Engine::Text> ReducePowerText{this, "ReducePowerText"};
    Engine::Field<Engine::Text> KillCountText{this, "KillCountText"};
    Engine::Field<Engine::Text> DeadCountText{this, "DeadCountText"};
    Engine::Field<Engine::Text> AliveCountText{this, "AliveCountText"};
    Engine::Field<Engine::Text> HurtCountText{this, "HurtCountText"};
};
