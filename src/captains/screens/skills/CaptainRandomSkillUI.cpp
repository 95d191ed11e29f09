/*
 * Lets the player pay medals for a random fifth skill, then take the result or leave it. Showing
 * the window, or a reconnection while it is visible, looks up the captain and his medals afresh;
 * after that, captain and medal notices each refresh their own half. Drawing and replacing just
 * send an event, and the display changes when a notice comes back. The click handlers use
 * `_captain` unchecked, so they rely on the window having been shown first.
 */
#include "captains/screens/skills/CaptainRandomSkillUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/Captain.h"
#include "captains/CaptainSystem.h"
#include "captains/CaptainSystemEvents.h"
#include "captains/CurrentRecord.h"
#include "captains/screens/captain/CaptainAbilityItemUI.h"
#include "captains/screens/medals/MedalLinkUI.h"
#include "captains/screens/skills/CaptainRandomSkillListUI.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/CaptainEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "ui/numbers/AmountText.h"
#include "ui/switches/ColorSwitcher.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIManager.h"

using TableManager::CaptainSkillSettings;

ENGINE_COMPONENT(CaptainRandomSkillUI);

void CaptainRandomSkillUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener(&CaptainRandomSkillUI::OnCaptainNotify);
    RegisterListener(&CaptainRandomSkillUI::OnMedalNotify);
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>(&CaptainRandomSkillUI::OnSystemsReady);
}

void CaptainRandomSkillUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    ShowCurrent();
}

void CaptainRandomSkillUI::OnSystemsReady() {
    HOTFIX(OnSystemsReady);
    // The answer to a draw may have been lost with the connection.
    if (IsVisible()) ShowCurrent();
}

// The init data still holds the record from when the window was opened, so the current one is
// looked up again before anything is drawn.
void CaptainRandomSkillUI::ShowCurrent() {
    HOTFIX(ShowCurrent);
    const auto captain = CurrentRecordOf(Engine::TakeData<UIInitData>(InitData()).Captain);
    const auto* const captains = GetSubsystem<CaptainSystem>();
    // Medals are stored under the captain's own id. With no captain system or no medal record the
    // count is 0, which leads a click on draw to the medal sources instead.
    const auto medal = captains ? captains->GetMedal(captain->ID) : nullptr;
    Init(captain, medal ? medal->Count : 0);
}

void CaptainRandomSkillUI::Init(const std::shared_ptr<Captain>& captain, int medalCount) {
    HOTFIX(Init, captain, medalCount);
    _captain = captain;
    _medalCount = medalCount;
    _costMedalCount = TableManager::ParameterSettings::SingleSetting().CaptainSkillBuy;
    // A list left open is closed again here, also when a reconnection refreshes the window.
    SkillListUI->GetObject().SetActive(false);
    RefreshCaptain();
    RefreshMedal();
}

void CaptainRandomSkillUI::RefreshCaptain() {
    HOTFIX(RefreshCaptain);
    // Get gives null for an id without a setting, as when no skill is waiting. The row then gets a
    // null skill and its own name below.
    const auto* const candidate = CaptainSkillSettings::Get(_captain->Skill5Candidate);
    NowSkill->Init(CaptainSkillSettings::Get(_captain->Skill5ID), _captain->Quality, false);
    NewSkill->Init(candidate, _captain->Quality, false);
    // This has to follow Init, or the row's own filling could overwrite the name.
    if (!candidate) NewSkill->SetName("{UI_CaptainSkillSpecial_NoGet}");
    // The switch goes by the stored id, not by the setting that was looked up: a candidate of 0
    // offers a draw, a positive one offers the choice.
    StateSwitch->Switch(int(_captain->Skill5Candidate > 0 ? State::Replace : State::Refresh));
}

void CaptainRandomSkillUI::RefreshMedal() {
    HOTFIX(RefreshMedal);
    // Having exactly the price is enough: at a price of 10, 10 medals give 1 and 9 give 0.
    // OnRefreshClick makes the same comparison, so colour and click agree.
    MedalColorSwitch->Switch(int(_medalCount >= _costMedalCount));
    MedalCountText->SetAmount(_medalCount);
    MaxMedalCountText->SetAmount(_costMedalCount);
}

void CaptainRandomSkillUI::OnCaptainNotify(const CaptainNotifyEvent& event) {
    HOTFIX(OnCaptainNotify, event);
    // Notices arrive for other captains too, and may come before the first show, when there is no
    // captain yet.
    if (!_captain || event.CaptainRef->ID != _captain->ID) return;
    _captain = event.CaptainRef;
    RefreshCaptain();
}

void CaptainRandomSkillUI::OnMedalNotify(const MedalNotifyEvent& event) {
    HOTFIX(OnMedalNotify, event);
    // A medal record's id is the id of its captain, so it can be compared directly.
    if (!_captain || event.MedalRef->ID != _captain->ID) return;
    _medalCount = event.MedalRef->Count;
    RefreshMedal();
}

void CaptainRandomSkillUI::OnRefreshClick() {
    HOTFIX(OnRefreshClick);
    // The count is not lowered here; it stays until OnMedalNotify brings the new one.
    if (_medalCount >= _costMedalCount) return SendEvent(RandomSkillCaptainEvent::Allocate(_captain->ID));
    // A captain without a medal item has no sources to show, so the click does nothing.
    if (const auto* const medal = TableManager::ItemSettings::GetItemsByCaptainID(_captain->ID))
        UIManager::Instance()->Show(UIName::MedalLinkUI, std::make_shared<MedalLinkUI::MedalLinkInitData>(
                                                             *medal, _costMedalCount, _medalCount));
}

void CaptainRandomSkillUI::OnReplaceClick() {
    HOTFIX(OnReplaceClick);
    if (_captain->Skill5Candidate != 0) SendEvent(ReplaceSkillCaptainEvent::Allocate(_captain->ID));
}

void CaptainRandomSkillUI::OnCancelClick() {
    HOTFIX(OnCancelClick);
    // This writes to the shared record itself, not to a copy, so others holding the same captain
    // also see the candidate gone.
    _captain->Skill5Candidate = 0;
    RefreshCaptain();
}

void CaptainRandomSkillUI::OnListClick() {
    HOTFIX(OnListClick);
    // The list is filled while still inactive, so the player does not see the rows of an earlier
    // call.
    SkillListUI->Init(_captain->ID, _captain->Quality);
    SkillListUI->GetObject().SetActive(true);
}

void CaptainRandomSkillUI::OnClickReturn() {
    HOTFIX(OnClickReturn);
    if (SkillListUI->GetObject().IsActiveSelf())
        SkillListUI->GetObject().SetActive(false);
    else
        DestroyUI();
}

void CaptainRandomSkillUI::OnEscape() {
    HOTFIX(OnEscape);
    // Escape takes the same two steps as the return button: an open list first, then the window.
    OnClickReturn();
}
