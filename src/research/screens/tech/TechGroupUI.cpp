/*
 * Lists the visible groups of researches as tiles and shows the running research with them. Init
 * builds the tiles once with the callback for clicks, while Refresh only has the existing ones
 * redraw themselves. Both end in ShowJob, so the running research is looked up again each time.
 */
#include "research/screens/tech/TechGroupUI.h"

#include <algorithm>
#include <vector>

#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/TechEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "jobs/screens/ScheduleUI.h"
#include "protocol/messages/HomeBase.h"
#include "research/screens/tech/TechGroupItemUI.h"
#include "tables/growth/TechSettings.h"
#include "tutorial/hooks/FocusGuiPlugin.h"
#include "ui/switches/SceneObjectSwitch.h"

using TableManager::TechGroupSetting;

ENGINE_COMPONENT(TechGroupUI);

void TechGroupUI::OnStart() {
    HOTFIX(OnStart);
    // Neither event changes which groups are listed or their order; for that, Init has to run
    // again.
    RegisterListener<NotifyTechRefresh>([this] { Refresh(); });
    RegisterListener<OnSpaceInfoChanged>([this] { Refresh(); });
}

void TechGroupUI::Init(ClickCallback onClick) {
    HOTFIX(Init, onClick);
    std::vector<const TechGroupSetting*> groups;
    for (const TechGroupSetting& group : TableManager::TechGroupSettings::GetAll())
        if (group.Show > 0) groups.push_back(&group);
    // Groups with an equal location keep the order that they have in the table.
    std::ranges::stable_sort(groups, {}, &TechGroupSetting::TechGroupLocation);

    _groups.Show(*ItemUIs, groups, [onClick](TechGroupItemUI& item, const TechGroupSetting* group) {
        item.Init(*group, onClick);
        // The name is built from the id, so group 3 becomes TechGroup_3, whatever its place in the
        // list.
        item.GetObject().GetOrAdd<FocusGuiPlugin>().SetPluginName(Core::Format("TechGroup_{0}", group->TechGroupID));
    });
    ShowJob();
}

void TechGroupUI::Refresh() {
    HOTFIX(Refresh);
    for (TechGroupItemUI* const item : _groups.Shown<TechGroupItemUI>()) item->Refresh();
    ShowJob();
}

void TechGroupUI::ShowJob() {
    HOTFIX(ShowJob);
    const auto* const schedules = GetSubsystem<ScheduleSystem>();
    const auto job = schedules ? schedules->TryGetScheduleByType(EScheduleType::eResearch) : nullptr;
    StateSwitch->Switch(job ? 1 : 0);
    // Without a job the schedule view is cleared, so that a finished one does not linger there.
    job ? ScheduleUI->Init(job) : ScheduleUI->ClearSchedule();
}
