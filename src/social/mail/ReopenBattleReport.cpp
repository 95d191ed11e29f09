/*
 * Looks through the battle report mails for the one that belongs to a battle, then opens two
 * windows. The mail box comes first, on the tab of the battle reports, and the report itself is
 * shown after it.
 */
#include "social/mail/ReopenBattleReport.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "battle/module/BattleModule.h"
#include "social/mail/MailGroupInfo.h"
#include "social/mail/MailSystem.h"
#include "social/mail/SystemMailInitData.h"
#include "ui/windows/UIManager.h"

void ReopenBattleReport(std::int64_t battleId) {
    // Both flags are cleared before the first return, so they are off even when no report is
    // found.
    GameLogic::BattleModule::NO_DAMAGE_FLAG = false;
    MailSystem::TEST_FULL_BATTLE = false;
    auto* const mail = GetSubsystem<MailSystem>();
    MailModel::Groups reports;
    if (!mail || !mail->MailModelInst().GetMailGroupListByIndex(MainSystemMailType::BattleReport, reports)) return;
    const auto found = std::ranges::find_if(reports, [battleId](const MailModel::Group& group) {
        // The first mail of a group decides. A group without mails, or whose first mail has no
        // report, is passed over.
        const auto report = group->MailList().empty() ? nullptr : group->MailList().front()->BattleReportData;
        return report && report->BattleID == battleId;
    });
    if (found == reports.end()) return;
    auto& windows = *Utility::UI::UIManager::Instance();
    const auto box = std::make_shared<SystemMailInitData>(mail->MailModelInst());
    box->ToggleIndex = int(MainSystemMailType::BattleReport);
    windows.Show(UIName::SystemMailBoxUI, box);
    // The index counts within reports, so this same list has to go along with it.
    windows.Show(UIName::SystemMailUI, std::make_shared<SystemMailUIInitData>(int(found - reports.begin()), reports));
}
