/*
 * Shows a skill's name, type, icon and the effect it has at a given quality, and reports clicks
 * with the skill. The caller chooses the state separately; it is not derived from whether the id
 * was found.
 */
#include "captains/screens/skills/CaptainSkillUI.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/CaptainSettings.h"
#include "ui/switches/SceneObjectSwitch.h"

ENGINE_COMPONENT(CaptainSkillUI);

void CaptainSkillUI::Init(int skillID, int quality, State state, SkillCallback onCaptainSkill) {
    HOTFIX(Init, skillID, quality, state, onCaptainSkill);
    _skill = TableManager::CaptainSkillSettings::Get(skillID);
    _onCaptainSkill = std::move(onCaptainSkill);
    // The icon field may be unset in a layout. ShowSprite uses it unchecked, which holds because
    // it is reached through this load alone.
    if (_skill && SkillIcon) _icon.Load(_skill->IconResourcePath(), {this, &CaptainSkillUI::ShowSprite});
    SkillName->SetStringKey(_skill ? _skill->Name : "UI_CaptainData_NotOwned");
    SkillType->SetStringKey(_skill ? _skill->TypeStringKey() : "");
    const auto* const ability = _skill ? TableManager::AbilitySettings::Get(_skill->Ability) : nullptr;
    // The tip is written when the ability is known or there is no skill at all; a skill whose
    // ability has no setting leaves the tip as it was.
    if (ability || !_skill) SkillTip->SetStringKey(ability ? ability->AbilityValueString(quality) : "");
    StateSwitch->Switch(int(state));
}

void CaptainSkillUI::ShowSprite(std::shared_ptr<Engine::Sprite> sprite) {
    HOTFIX(ShowSprite, sprite);
    SkillIcon->SetEnabled(sprite != nullptr);
    SkillIcon->SetSprite(std::move(sprite));
}

void CaptainSkillUI::OnClick() {
    HOTFIX(OnClick);
    _onCaptainSkill(_skill);
}
