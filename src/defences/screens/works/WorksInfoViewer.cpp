/*
 * Lists what one policy affects and says whether that policy is in force. UpdateScheduleInfos
 * stores the policy, shows the panel and fills it at once. After that, schedule events only mark
 * the list as due, and OnFrame refills it for the stored policy.
 */
#include "defences/screens/works/WorksInfoViewer.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "defences/works/WorksBureauSystem.h"
#include "engine/script/Hotfix.h"
#include "jobs/schedules/NormalScheduleInfo.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "jobs/screens/MainScheduleItemUI.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/text/UIConstantTable.h"

ENGINE_COMPONENT(WorksInfoViewer);

void WorksInfoViewer::OnStart() {
    HOTFIX(OnStart);
    // Only sets a flag, so several events between two frames cost a single refresh.
    RegisterListener<ScheduleListChangeEvent>([this] { _isDue = true; });
}

void WorksInfoViewer::OnFrame() {
    HOTFIX(OnFrame);
    if (_isDue) RefreshSchedule();
}

void WorksInfoViewer::UpdateScheduleInfos(WorkingPolicy policy, const std::string& name) {
    HOTFIX(UpdateScheduleInfos, policy, name);
    _policy = policy;
    title->SetText(name);
    GetObject().SetActive(true);
    RefreshSchedule();
}

WorksInfoViewer::Lines WorksInfoViewer::GetPolicyScheduleInfoData(WorkingPolicy policy) {
    HOTFIX_STATIC(WorksInfoViewer, GetPolicyScheduleInfoData, policy);
    // Economy lists revenue lines taken from the player, and the running jobs are not looked at.
    if (policy == WorkingPolicy::Economy) {
        const auto* const player = GetSubsystem<PlayerSystem>();
        return player ? WorksBureauData::RevenueLines(*player) : Lines();
    }
    Lines lines;
    // A job belongs to a policy by the main title of its type; without the schedule system the
    // list stays empty.
    if (const auto* const schedules = GetSubsystem<ScheduleSystem>())
        for (auto& job : schedules->GetAllSchedule())
            if (WorksBureauData::ClassifyWorkingPolicy(ScheduleSystem::GetMainScheduleTitle(job->Type)) == policy)
                lines.push_back(std::make_shared<NormalScheduleInfo>(std::move(job), false));
    return lines;
}

void WorksInfoViewer::RefreshSchedule() {
    HOTFIX(RefreshSchedule);
    // Also cleared on a direct call, so the next frame does not fill the list a second time.
    _isDue = false;
    const Lines lines = GetPolicyScheduleInfoData(_policy);
    const auto* const works = GetSubsystem<WorksBureauSystem>();
    const WorksBureauData* const data = works ? works->CurrentWorksBureauData() : nullptr;
    // Every row learns whether the listed policy is the one in force; while the bureau is unknown
    // the answer is no.
    _rows.Show(_policy == WorkingPolicy::Economy ? *NoBarUI : *ItemUI, lines,
               [isInForce = data && data->Policy() == _policy](MainScheduleItemUI& row, const auto& line) {
                   row.Init(line, isInForce);
               });
    noDataMessage->GetObject().SetActive(lines.empty());
    // The text for an empty list is picked by the number of the policy.
    if (lines.empty())
        noDataMessage->SetStringKey(UIConstantTable::WorksOrderIdleUIKeys().GetEnumNameByIndex(int(_policy)));
}
