/*
 * Fills one row of the report's details with an attacker and a defender, either of whom may be
 * null. Each side is switched on or off before its view is filled.
 */
#include "social/screens/reports/BattleReportDetailItemUI.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/LayoutGroup.h"
#include "social/mail/MailExtraData.h"
#include "social/screens/reports/BattleReportPlayerInfoUI.h"

ENGINE_COMPONENT(BattleReportDetailItemUI);

void BattleReportDetailItemUI::Init(const MailExtraData::PlayerFleet* attacker, const std::string& attackerMVP,
                                    const MailExtraData::PlayerFleet* defender, const std::string& defenderMVP,
                                    BattleReportEquipmentUI* equip, bool isNPC) {
    HOTFIX(Init, attacker, attackerMVP, defender, defenderMVP, equip, isNPC);
    AttackerInfo->GetObject().SetActive(attacker != nullptr);
    DefenderInfo->GetObject().SetActive(defender != nullptr);
    // A hidden view leaves its room to the other, so a defender alone is aligned to the right to
    // keep his side.
    LayoutGroup->SetChildAlignment(attacker ? Engine::Alignment::UpperLeft : Engine::Alignment::UpperRight);
    if (attacker) AttackerInfo->Init(*attacker, attackerMVP, equip, isNPC);
    // The isNPC flag goes to the attacker only; the defender is filled with false in each case.
    if (defender) DefenderInfo->Init(*defender, defenderMVP, equip, false);
}
