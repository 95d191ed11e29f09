/*
 * Shows one talent by handing it to the item, condition and button parts, each of which reads the
 * current state for itself. Init chooses the talent, and Refresh repeats the filling for the same
 * one.
 */
#include "research/screens/talents/TalentInfoUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "render/effects/EffectAnimatorPlayer.h"
#include "research/screens/talents/TalentConditionText.h"
#include "research/screens/talents/TalentInfoButtonSwitcher.h"
#include "research/screens/talents/TalentItemUI.h"
#include "research/talents/TalentSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/growth/TalentSettings.h"
#include "ui/windows/UIManager.h"
#include "views/forms/FormUiInitData.h"

using TableManager::TalentSetting;

ENGINE_COMPONENT(TalentInfoUI);

void TalentInfoUI::Init(const TalentSetting& talent) {
    HOTFIX(Init, talent);
    // Only the address is kept, so the row must outlive its use here.
    _talentSetting = &talent;
    VFXPlayer->GetObject().SetActive(false);  // it was that of another talent
    Refresh();
}

void TalentInfoUI::Refresh() {
    HOTFIX(Refresh);
    // The tree refreshes this panel along with itself, even before a talent was clicked.
    if (!_talentSetting) return;
    Title->SetStringKey(_talentSetting->Name);
    InfoText->SetStringKey(_talentSetting->Info);
    // Without a callback, a click on the head of the panel does nothing.
    ItemUI->Init(*_talentSetting, nullptr);
    ConditionText->Init(*_talentSetting);
    ButtonStateSwitcher->Init(*_talentSetting);
}

void TalentInfoUI::ShowLevelUp() {
    HOTFIX(ShowLevelUp);
    if (!GetObject().IsActive()) return;
    // Init switched the effect off, so its object has to be active again before it plays.
    VFXPlayer->GetObject().SetActive(true);
    VFXPlayer->Play();
}

void TalentInfoUI::OnClick() {
    HOTFIX(OnClick);
    if (!_talentSetting) return;
    const int level = NeedSubsystem<TalentSystem>().ReachedLevel(_talentSetting->TalentID);
    UIManager::Instance()->Show(UIName::FormUI, FormUiInitData::GetTalentInitData(*_talentSetting, level));
}
