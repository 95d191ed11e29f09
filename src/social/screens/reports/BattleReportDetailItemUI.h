#pragma once

#include <string>

#include "engine/template/Field.h"

class BattleReportEquipmentUI;
class BattleReportPlayerInfoUI;

namespace Engine {
class HorizontalLayoutGroup;
}
namespace MailExtraData {
class PlayerFleet;
}

/// An attacker beside a defender.
class BattleReportDetailItemUI : public Engine::Component {
public:
    /// Null where a side has no more players; the other one keeps to his side.
    void Init(const MailExtraData::PlayerFleet* attacker, const std::string& attackerMVP,
              const MailExtraData::PlayerFleet* defender, const std::string& defenderMVP,
              BattleReportEquipmentUI* equip, bool isNPC);

private:
    Engine::Field<BattleReportPlayerInfoUI> AttackerInfo{this, "AttackerInfo"};
    Engine::Field<BattleReportPlayerInfoUI> DefenderInfo{this, "DefenderInfo"};
    Engine::Field<Engine::HorizontalLayoutGroup> LayoutGroup{this, "LayoutGroup"};
};
