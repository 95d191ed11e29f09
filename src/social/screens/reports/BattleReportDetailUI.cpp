/*
 * Lists the two sides of a battle in rows, with the attacker and the defender of the same index
 * beside each other. Init keeps copies of both sides and asks the list for as many rows as the
 * longer side has. ShowPair then fills a row from those copies and passes on the equipment panel
 * and the MVP names.
 */
#include "social/screens/reports/BattleReportDetailUI.h"

#include <algorithm>
#include <ranges>

#include "engine/script/Hotfix.h"
#include "social/mail/MailExtraData.h"
#include "social/screens/reports/BattleReportDetailItemUI.h"
#include "social/screens/reports/BattleReportEquipmentUI.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(BattleReportDetailUI);

void BattleReportDetailUI::Init(const Fleets& attackerFleets, const std::string& attackerMVP,
                                const Fleets& defenderFleets, const std::string& defenderMVP,
                                BattleReportEquipmentUI* equip, bool isNPC) {
    HOTFIX(Init, attackerFleets, attackerMVP, defenderFleets, defenderMVP, equip, isNPC);
    _attackerFleets = attackerFleets;
    _attackerMVP = attackerMVP;
    _defenderFleets = defenderFleets;
    _defenderMVP = defenderMVP;
    _equipUI = equip;
    _isNPC = isNPC;
    // With 3 attackers and 5 defenders there are 5 rows, and rows 3 and 4 get null for the
    // attacker.
    const int count = int(std::max(_attackerFleets.size(), _defenderFleets.size()));
    _rows.Show(*ListItemTemplate, std::views::iota(0, count),
               [this](BattleReportDetailItemUI& row, int index) { ShowPair(row, index); });
}

void BattleReportDetailUI::ShowPair(BattleReportDetailItemUI& row, int index) {
    HOTFIX(ShowPair, row, index);
    // The pointers lead into the member vectors, whose contents the next Init replaces.
    const auto entry = [index](const Fleets& fleets) {
        return std::size_t(index) < fleets.size() ? &fleets[std::size_t(index)] : nullptr;
    };
    row.Init(entry(_attackerFleets), _attackerMVP, entry(_defenderFleets), _defenderMVP, _equipUI, _isNPC);
}
