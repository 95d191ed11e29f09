/*
 * Fills one skill row with icon, name and type and, if the skill leads to an ability, with the
 * ability's value at each quality. Init sets the whole row and hides the tip, so SetName and
 * SetTip have to come after it to have an effect.
 */
#include "captains/screens/captain/CaptainAbilityItemUI.h"

#include "captains/screens/skills/CaptainSkillIconUI.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/CaptainSettings.h"

ENGINE_COMPONENT(CaptainAbilityItemUI);

void CaptainAbilityItemUI::Init(const TableManager::CaptainSkillSetting* captainSkillSetting, int quality,
                                bool isLock) {
    HOTFIX(Init, captainSkillSetting, quality, isLock);
    SkillIcon->Init(captainSkillSetting, isLock);
    SetName(captainSkillSetting ? captainSkillSetting->Name : "{UI_CaptainData_NotOwned}");
    SkillTypeText->SetStringKey(captainSkillSetting ? captainSkillSetting->TypeStringKey() : "");
    // Rows are filled again for other captains, and the tip of a locked skill must not stay on an
    // open one.
    UnlockTipText->GetObject().SetActive(false);
    const auto* const ability =
        captainSkillSetting ? TableManager::AbilitySettings::Get(captainSkillSetting->Ability) : nullptr;
    // Without an ability the values and the effect are hidden, so what they held before need not
    // be reset.
    AbilityObj->SetActive(ability != nullptr);
    if (VFXObj) VFXObj->SetActive(ability != nullptr);
    if (!ability) return;
    // Qualities count from 1, so the first text gets the value at quality 1.
    for (int each = 1; Engine::Text* const text : AbilityValueTexts) text->SetText(ability->ValueString(each++, false));
    for (int each = 1; Engine::Toggle* const toggle : AbilityToggles) {
        // With quality 3 the third toggle goes on and the others go off.
        const bool isOwn = each++ == quality;
        toggle->SetOn(isOwn);
        // The effect is moved only for the captain's own quality, and not when it already hangs on
        // that toggle.
        if (!isOwn || !VFXObj || VFXObj->Parent() == &toggle->GetObject()) continue;
        VFXObj->GetTransform().SetParent(&toggle->GetTransform(), Engine::Keep::LocalPlacement);
        // Set after the move, because the position kept from the old parent need not fit the new
        // one.
        VFXObj->Get<Engine::RectTransform>()->SetAnchoredPosition({});
    }
}

void CaptainAbilityItemUI::SetName(const std::string& name) {
    HOTFIX(SetName, name);
    NameText->SetStringKey(name);
}

void CaptainAbilityItemUI::SetTip(const std::string& tip, const std::string& tipParam) {
    HOTFIX(SetTip, tip, tipParam);
    // The parameter list is passed only when there is something to insert into the text.
    if (tipParam.empty())
        UnlockTipText->SetStringKey(tip);
    else
        UnlockTipText->SetStringKey(tip, {tipParam});
    UnlockTipText->GetObject().SetActive(true);
}
