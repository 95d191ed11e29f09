/*
 * Names a group of lines and marks it while the policy in force is the one that belongs to the
 * group. Init looks up that policy once and reads the current one from the works bureau, and later
 * changes arrive by event. Both ways end in CheckPolicy, which compares the two.
 */
#include "jobs/screens/MainScheduleTitleUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "defences/works/WorksBureauEvents.h"
#include "defences/works/WorksBureauSystem.h"
#include "engine/script/Hotfix.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "protocol/messages/HomeBase.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "ui/hints/BaseHintComponent.h"

ENGINE_COMPONENT(MainScheduleTitleUI);

namespace {

// The texts in braces are keys for localisation. A title without a key falls back to the text of
// its enum value.
std::string TitleText(MainScheduleTitle title) {
    switch (title) {
        case MainScheduleTitle::Building:
            return "{Building_Build}";
        case MainScheduleTitle::Research:
            return "{UI_Worker_Tech}";
        case MainScheduleTitle::Shipyard:
            return "{Building_Shipyard}";
        case MainScheduleTitle::Shelter:
            return "{Building_Shelter}";
        case MainScheduleTitle::PowerTower:
            return "{CommandCenter_PowerTowerfactory}";
        case MainScheduleTitle::Maintenance:
            return "{Building_MaintenancePlant}";
        case MainScheduleTitle::Gate:
            return "{UI_Mail_Text_4}";
        case MainScheduleTitle::Troop:
            return "{MainUI_army}";
        case MainScheduleTitle::GoldenQuest:
            return "{UI_GoldenQuest_10001}";
        default:
            return Core::EnumText(title);
    }
}

/// What the policy speeds up.
const char* WorkText(WorkingPolicy policy) {
    switch (policy) {
        case WorkingPolicy::CityBuilding:
            return "{UI_Worker_Build}";
        case WorkingPolicy::Research:
            return "{UI_Worker_Tech}";
        case WorkingPolicy::Millitary:
            return "{UI_Worker_Military}";
        case WorkingPolicy::Repair:
            return "{UI_Worker_Repair}";
        case WorkingPolicy::Economy:
            return "{UI_Worker_Finternalaffairs}";
        default:
            return "";
    }
}

}  // namespace

// The event tells of changes alone. The policy already in force is read by Init.
void MainScheduleTitleUI::OnStart() {
    HOTFIX(OnStart);
    RegisterListener(&MainScheduleTitleUI::OnPolicyChanged);
}

void MainScheduleTitleUI::OnPolicyChanged(const EventWorkingPolicyChange& event) {
    HOTFIX(OnPolicyChanged, event);
    CheckPolicy(event.policy);
}

void MainScheduleTitleUI::Init(MainScheduleTitle type) {
    HOTFIX(Init, type);
    // Has to come before CheckPolicy, which compares against it. Otherwise a title used again
    // would be judged by the policy of its former group.
    _relationPolicy = WorksBureauData::ClassifyWorkingPolicy(type);
    const auto* const works = GetSubsystem<WorksBureauSystem>();
    const WorksBureauData* const data = works ? works->CurrentWorksBureauData() : nullptr;
    // Without the system or its data the policy counts as None, and the mark stays off.
    CheckPolicy(data ? data->Policy() : WorkingPolicy::None);
    Title->SetStringKey(TitleText(type));
}

void MainScheduleTitleUI::CheckPolicy(WorkingPolicy policy) {
    HOTFIX(CheckPolicy, policy);
    // The second test matters for a group whose own policy is None: it would otherwise be marked
    // whenever no policy is in force. A Research group is marked under Research and loses the mark
    // when an event brings Repair.
    Working->SetActive(policy == _relationPolicy && policy != WorkingPolicy::None);
}

void MainScheduleTitleUI::OnClickPolicy() {
    HOTFIX(OnClickPolicy);
    Hint->OnClick(LocalizationManager::GetTextValue("{UI_Worker_ProgressPolicy2}", {WorkText(_relationPolicy)}));
}
