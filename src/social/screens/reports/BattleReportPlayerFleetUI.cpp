/*
 * Fills one player's fleet numbers from a battle mail. Init reads the record once and keeps
 * nothing of it, so it has to be called again for another fleet.
 */
#include "social/screens/reports/BattleReportPlayerFleetUI.h"

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "social/mail/MailExtraData.h"

ENGINE_COMPONENT(BattleReportPlayerFleetUI);

void BattleReportPlayerFleetUI::Init(const MailExtraData::PlayerFleet& playerFleet) {
    HOTFIX(Init, playerFleet);
    FleetCountText->SetText(Core::Format("{0:#,0}", playerFleet.FleetCount));
    // This label gets the amount with the sign it has in the record, while
    // BattleReportPlayerInfoUI turns the sign of the same value.
    ReducePowerText->SetText(Core::Format("{0:#,0}", playerFleet.ReducePower));
    KillCountText->SetText(Core::Format("{0:#,0}", playerFleet.KillCount));
    DeadCountText->SetText(Core::Format("{0:#,0}", playerFleet.DeadCount));
    AliveCountText->SetText(Core::Format("{0:#,0}", playerFleet.AliveCount));
    HurtCountText->SetText(Core::Format("{0:#,0}", playerFleet.HurtCount));
}
