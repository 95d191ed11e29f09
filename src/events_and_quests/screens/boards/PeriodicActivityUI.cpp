/*
 * Shows one periodic activity with its title, remaining time and quests. OnShow brings the list
 * entry up to date from the server's record and then either shows the alert for an activity still
 * in preparation or requests the quests. The list appears only when OnQuestInfo finds the quests
 * of this activity in ActivitySystem. A status change renews the end time, requests the quests at
 * eEXECUTION and closes the window at eCLOSE.
 */
#include "events_and_quests/screens/boards/PeriodicActivityUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "events/properties/PropertyKey.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/screens/boards/PeriodicListView.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/images/ImageLoader.h"
#include "ui/time/Countdown.h"

ENGINE_COMPONENT(PeriodicActivityUI);

void PeriodicActivityUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    // The callback is empty because only the current value is wanted. OnShow reads it, so a switch
    // flipped while the window is open shows in the title at the next opening.
    _listener = SubscribeProperty<bool>(PropertyKey::DebugInfoSwitch, [] {});
}

void PeriodicActivityUI::OnShow() {
    HOTFIX(OnShow);
    _info = std::dynamic_pointer_cast<ActivityListInfo>(InitData());
    if (!_info) {
        Debug::LogError("PeriodicActivityUI OnShow Fail, initData is null!");
        return DestroyUI();
    }
    // A list renews only the rows in sight.
    if (const auto record = NeedSubsystem<ActivitySystem>().ActivityInfo().Get(_info->Id)) {
        // Writes into the shared entry, so whoever else holds it sees the new status and end time
        // too.
        _info->UpdateStatus(record->status.Value());
        _info->EndStatusTime = record->endStatusTime;
    }
    ImageLoader::LoadByIconResourceId(_info->IconResourceId, ActivityIcon);
    TitleName->SetStringKey(_info->Name);
    // With the debug switch on, an activity with id 42 gets " (42)" after its name.
    TitleName->SetPostfix(_listener && _listener->Value() ? Core::Format(" ({0})", _info->Id) : "");
    TimeRemain->SetEndTime(_info->EndStatusTime);
    // Listening starts before the request below, so that its answer cannot go unheard.
    RegisterListener<PeriodicQuestInfoResponse>(&PeriodicActivityUI::OnQuestInfo);
    RegisterListener(&PeriodicActivityUI::OnStatusChange);
    // Must follow the update above, or an outdated entry could still count as preparing.
    const bool isSoon = _info->Status() == ActivityStatus::Preparing;
    NotStartAlert->SetActive(isSoon);
    if (isSoon)
        ListView->GetObject().SetActive(false);
    else
        NeedSubsystem<ActivitySystem>().ReqeustPeriodicQuest(_info->Id);
    UIRootHandler::OnShow();
}

void PeriodicActivityUI::OnReloaded() {
    HOTFIX(OnReloaded);
    // The alert doubles as the mark of an activity that has not started, for which no quests are
    // requested.
    if (_info && !NotStartAlert->IsActiveSelf()) NeedSubsystem<ActivitySystem>().ReqeustPeriodicQuest(_info->Id);
}

void PeriodicActivityUI::OnHide() {
    HOTFIX(OnHide);
    // Keeps the old quests out of sight at the next opening, until OnQuestInfo activates the list
    // again.
    ListView->GetObject().SetActive(false);
    UnregisterAllEvent();
}

void PeriodicActivityUI::OnQuestInfo() {
    HOTFIX(OnQuestInfo);
    // The answer may be about another activity.
    if (!NeedSubsystem<ActivitySystem>().GetPeriodicActivity(_info->Id)) return;
    NotStartAlert->SetActive(false);
    ListView->GetObject().SetActive(true);
    ListView->SetData(_info->Id);
}

void PeriodicActivityUI::OnStatusChange(const ActivityStatusChangeEvent& event) {
    HOTFIX(OnStatusChange, event);
    if (event.ActivityId != _info->Id) return;
    if (event.Status == Wire::EClientActivityStatus::eCLOSE) return DestroyUI();
    TimeRemain->SetEndTime(event.EndStatusTime);
    // OnShow requested nothing if the activity was still preparing, so it happens here. The answer
    // then replaces the alert with the list in OnQuestInfo.
    if (event.Status == Wire::EClientActivityStatus::eEXECUTION)
        NeedSubsystem<ActivitySystem>().ReqeustPeriodicQuest(_info->Id);
}
