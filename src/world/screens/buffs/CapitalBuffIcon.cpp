/*
 * Keeps an icon in step with the BattleFury buff while the component is enabled. Enabling
 * refreshes it once and then listens for CapitalBuffEvent; disabling drops the listener, so that
 * enabling again does not add a second one. Each refresh asks CapitalBuffSystem afresh and picks
 * state, icon and countdown from that one answer.
 */
#include "world/screens/buffs/CapitalBuffIcon.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "services/time/WireTime.h"
#include "tables/items/CapitalBuffSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/switches/FiniteStateChanger.h"
#include "ui/time/Countdown.h"
#include "world/buffs/CapitalBuffEvent.h"
#include "world/buffs/CapitalBuffSystem.h"

ENGINE_COMPONENT(CapitalBuffIcon);

void CapitalBuffIcon::OnEnabled() {
    HOTFIX(OnEnabled);
    RefreshIcon();
    RegisterListener<CapitalBuffEvent>([this] { RefreshIcon(); });
}

void CapitalBuffIcon::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
}

void CapitalBuffIcon::RefreshIcon() {
    HOTFIX(RefreshIcon);
    const auto* const buffs = GetSubsystem<CapitalBuffSystem>();
    if (!buffs) return;
    const auto fever = buffs->TryGetCapitalBuffByType(int(CapitalBuffType::BattleFury));
    // The state is chosen by the enumerator's name as text, so renaming one means renaming the
    // state of the view too.
    _stateChanger->Change(
        std::string(Core::EnumName(fever ? CapitalBuffViewType::NameAndCountdown : CapitalBuffViewType::IconOnly)));
    ImageLoader::LoadByIconResourceId(int(fever ? CapitalBuffIconType::Battling : CapitalBuffIconType::Other),
                                      _targetIcon);
    // The end is start plus final duration, expressed as the time since WireTimeStart. Without the
    // buff the countdown is left alone, as the state is then IconOnly.
    if (fever)
        _targetCountdown->SetEndTime(fever->scheduleInfo->StartDate + fever->scheduleInfo->DurationFinal() -
                                     Utility::Time::WireTimeStart);
}
