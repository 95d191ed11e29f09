/*
 * Runs the event window. OnShow fetches the event record and fills the tabs, the countdown, the
 * quest list and the box panel from it; a one-second schedule and two refresh events then keep
 * them current until OnHide drops both. The record in _info is shared by all these steps and is
 * null when the event is missing or expired.
 */
#include "events_and_quests/screens/quests/SevenDaysUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Renderer.h"
#include "events/catalogue/SevenDaysEvents.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/activities/SevenDaysInfo.h"
#include "events_and_quests/screens/quests/SevenDaysListView.h"
#include "events_and_quests/screens/quests/SevenDaysToggle.h"
#include "events_and_quests/screens/quests/TreasureBoxPanel.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/player/QuestSettings.h"
#include "tables/world/StorySettings.h"
#include "ui/animation/AnimaRolePivot.h"
#include "ui/time/Countdown.h"

ENGINE_COMPONENT(SevenDaysUI);

void SevenDaysUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    // Done once at creation. A chosen tab then lands in SetListView, which ignores it while there
    // is no event record.
    for (SevenDaysToggle* const toggle : ToggleList) toggle->Register({this, &SevenDaysUI::SetListView});
}

void SevenDaysUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _info = NeedSubsystem<ActivitySystem>().SevenDaysInfo();
    // Leaving before Init starts no schedule and registers no listeners, which matters because
    // OnSchedule and OnRefreshAll use _info unchecked.
    if (!_info || SevenDaysInfo::IsExpired(_info->StartTime())) {
        _info = nullptr;
        return Debug::LogError("SevenDays Event was Expired!");
    }
    Init();
    SetListView(_toggleDay);
    BoxPanel->Set(_info);
    RegisterListener<SevenDaysRefreshAllEvent>(&SevenDaysUI::OnRefreshAll);
    RegisterListener<SevenDaysRefreshEventEvent>(&SevenDaysUI::SetToggles);
}

void SevenDaysUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
    if (_scheduleId != 0) Unschedule(_scheduleId);
    _scheduleId = 0;
}

void SevenDaysUI::Init() {
    HOTFIX(Init);
    // The test for 0 keeps a single schedule running; OnHide resets the id so that the next
    // showing starts a new one.
    if (_scheduleId == 0) _scheduleId = Schedule(1, &SevenDaysUI::OnSchedule);
    SetCountdownDate();
    LoadRole();
    SetToggles();
}

void SevenDaysUI::SetListView(int day) {
    HOTFIX(SetListView, day);
    if (!_info) return;
    _toggleDay = day;
    ListView->Init(day, _info->Status());
}

void SevenDaysUI::SetToggles() {
    HOTFIX(SetToggles);
    for (int tab = 0; SevenDaysToggle* const toggle : ToggleList) toggle->Set(_info, tab++);
}

void SevenDaysUI::SetCountdownDate() {
    HOTFIX(SetCountdownDate);
    const ActivityStatus status = _info->Status();
    if (status == ActivityStatus::Finaliztion) {
        CountdownTitleText->SetStringKey("SevenDaysEvent_End");
        Countdown->SetEndTime(_info->EndStatusTime());
    }
    if (status != ActivityStatus::InProgress) return;
    const int today = _info->NowDays();
    // With a maximum of 7, day 3 announces day 4 and counts to the next day, while from day 7 on
    // the countdown runs to the end of the phase.
    if (today < TableManager::SevenDaysEvenSettings::GetMaxUnlockDay()) {
        CountdownTitleText->SetStringKey("SevenDaysEvent_Countdown", {today + 1});
        Countdown->SetEndTime(_info->GetNextDayTime());
    } else {
        CountdownTitleText->SetStringKey("UI_Event_TimeLeft");
        Countdown->SetEndTime(_info->EndStatusTime());
    }
}

void SevenDaysUI::LoadRole() {
    HOTFIX(LoadRole);
    const auto* const role = TableManager::StoryRoleSettings::Get(RoleId);
    if (!role) return Debug::LogErrorFormat("StoryRoleSettings doesn't contains ID:{0}", RoleId.Get());
    RolePivot->Load(role->RolePic, {});
    RolePivot->SetExtraProcedure({this, &SevenDaysUI::PutBehindWindows});
}

void SevenDaysUI::PutBehindWindows(Engine::Renderer& figure) {
    HOTFIX(PutBehindWindows, figure);
    // The exchange reads the flag and clears it in one step, so the sorting is set once for a new
    // figure and later calls leave it alone.
    if (!std::exchange(RolePivot->JustCreated, false)) return;
    figure.sortingLayer = "FullScreen";
    figure.sortingOrder = 2;
}

void SevenDaysUI::OnSchedule() {
    HOTFIX(OnSchedule);
    SetToggles();
    ListView->UpdateRows();
    // Tabs and rows are refreshed at each tick, but the countdown and the phase only when
    // IsSameDay returns false.
    if (_info->IsSameDay()) return;
    SetCountdownDate();
    ListView->UpdateStatus(_info->Status());
}

void SevenDaysUI::OnReloaded() {
    HOTFIX(OnReloaded);
    if (_info) OnRefreshAll();
}

void SevenDaysUI::OnRefreshAll() {
    HOTFIX(OnRefreshAll);
    SetCountdownDate();
    SetToggles();  // after a new start other days are open
    SetListView(_toggleDay);
    BoxPanel->Set(_info);
}
