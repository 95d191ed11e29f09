#include "social/screens/reports/BattleReportPlayerFleetUI.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "social/mail/MailExtraData.h"

ENGINE_COMPONENT(BattleReportPlayerFleetUI);

void BattleReportPlayerFleetUI::Init(const MailExtraData::PlayerFleet& playerFleet) {
    HOTFIX(Init, playerFleet);
    FleetCountText->SetText(std::to_string(playerFleet.FleetCount));
    ReducePowerText->SetText(std::to_string(playerFleet.ReducePower));
    KillCountText->SetText(std::to_string(playerFleet.KillCount));
    DeadCountText->SetText(std::to_string(playerFleet.DeadCount));
    AliveCountText->SetText(std::to_string(playerFleet.AliveCount));
    HurtCountText->SetText(std::to_string(playerFleet.HurtCount));
}
