#pragma once

#include <string>
#include <vector>

#include "engine/template/Field.h"
#include "ui/lists/RecordRows.h"

class BattleReportDetailItemUI;
class BattleReportEquipmentUI;

namespace MailExtraData {
class PlayerFleet;
}

/// All players of a battle, attackers beside defenders. It lies over its window, and hides itself again.
class BattleReportDetailUI : public Engine::Component {
public:
    using Fleets = std::vector<MailExtraData::PlayerFleet>;

    /// The equipment panel shows the ship parts of whoever is asked about. Only attackers can be NPCs.
    void Init(const Fleets& attackerFleets, const std::string& attackerMVP, const Fleets& defenderFleets,
              const std::string& defenderMVP, BattleReportEquipmentUI* equip, bool isNPC);

private:
    void ShowPair(BattleReportDetailItemUI& row, int index);

    Engine::Field<BattleReportDetailItemUI> ListItemTemplate{this, "ListItemTemplate"};
    Engine::Field<ListScrollRect> scrollRect{this, "scrollRect"};

    Fleets _attackerFleets, _defenderFleets;
    std::string _attackerMVP, _defenderMVP;
    Engine::Ref<BattleReportEquipmentUI> _equipUI;
    bool _isNPC = false;
    RecordRows _rows{scrollRect};
};
