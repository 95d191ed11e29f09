/*
 * Fills the panel of one talent: its texts, its item, its conditions or effects, and the buttons
 * that spend points. TalentInfoUI keeps the talent and hands it to its parts at each Refresh. The
 * condition text and the buttons read levels and points from TalentSystem at that moment, so
 * Refresh must follow when those change. A click on a level button sends a request and leaves the
 * display as it is.
 */
#include "research/talents/TalentInfoUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/screens/FormUiInitData.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "render/effects/EffectAnimatorPlayer.h"
#include "research/talents/TalentItemUI.h"
#include "research/talents/TalentSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/growth/TalentSettings.h"
#include "tables/items/AbilitySettings.h"
#include "ui/windows/UIManager.h"

using TableManager::AbilitySetting;
using TableManager::TalentLevelSettings;
using TableManager::TalentSetting;
using TableManager::TalentSettings;

ENGINE_COMPONENT(TalentConditionText);
ENGINE_COMPONENT(TalentInfoButtonSwitcher);
ENGINE_COMPONENT(TalentInfoUI);

namespace {

// Gives 0 both when no level is reached and when the subsystem is missing, so callers need no null
// check.
int ReachedLevel(int talentId) {
    const auto* const talents = GetSubsystem<TalentSystem>();
    const auto* const reached = talents ? talents->GetNowTalentLevel(talentId) : nullptr;
    return reached ? reached->Level : 0;
}

}  // namespace

// The panel.

void TalentInfoUI::Init(const TalentSetting& talent) {
    HOTFIX(Init, talent);
    // Keeps a pointer, not a copy, so the setting must stay alive as long as the panel may
    // refresh.
    _talentSetting = &talent;
    Refresh();
}

void TalentInfoUI::Refresh() {
    HOTFIX(Refresh);
    if (!_talentSetting) return;
    Title->SetStringKey(_talentSetting->Name);
    InfoText->SetStringKey(_talentSetting->Info);
    ItemUI->Init(*_talentSetting, nullptr);
    ConditionText->Init(*_talentSetting);
    ButtonStateSwitcher->Init(*_talentSetting);
}

void TalentInfoUI::ShowLevelUp() {
    HOTFIX(ShowLevelUp);
    VFXPlayer->GetObject().SetActive(true);
    VFXPlayer->Play();
}

void TalentInfoUI::OnClick() {
    HOTFIX(OnClick);
    if (_talentSetting)
        UIManager::Instance()->Show(
            UIName::FormUI, FormUiInitData::GetTalentInitData(*_talentSetting, ReachedLevel(_talentSetting->TalentID)));
}

// What it requires or gives.

void TalentConditionText::Init(const TalentSetting& talent) {
    HOTFIX(Init, talent);
    const auto* const talents = GetSubsystem<TalentSystem>();
    const bool isUnlocked = talents && talents->IsTalentUnlock(talent.TalentID);
    // Hidden just for an unlocked weapon. Without the subsystem isUnlocked is false, so the right
    // side, which would use the null pointer, is not evaluated.
    GetObject().SetActive(!isUnlocked || !talents->IsWeapon(talent.TalentID));
    ConditionLimitText->GetObject().SetActive(!isUnlocked);
    if (isUnlocked) return ConditionText->SetStringKey(EffectString(talent.TalentID));
    // With MultipleCondition 2 the heading names the number, as two met conditions then suffice;
    // with 0 it takes the text without a number.
    if (talent.MultipleCondition != 0)
        ConditionLimitText->SetStringKey("{UI_UITalent_10}", {talent.MultipleCondition});
    else
        ConditionLimitText->SetStringKey("{UI_UITalent_09}");
    ConditionText->SetStringKey(LimitString(talent.TalentID));
}

std::string TalentConditionText::EffectString(int talentId) {
    HOTFIX_STATIC(TalentConditionText, EffectString, talentId);
    const auto abilityOf = [talentId](int level) -> const AbilitySetting* {
        // The id of a level is the talent's id times 100 plus the level: talent 12 at level 3 has
        // row 1203. Just the first ability of a row is used.
        const auto* const row = TalentLevelSettings::Get(talentId * 100 + level);
        return row && !row->GetAbilitySettingList().empty() ? row->GetAbilitySettingList().front() : nullptr;
    };
    const int reached = ReachedLevel(talentId);
    float sum = 0;
    const AbilitySetting* kind = nullptr;
    // Each row counts as a step on top of those before it: values of 2, 2 and 3 up to level 3 are
    // shown as 7.
    for (int level = 1; level <= reached; ++level) {
        const AbilitySetting* const ability = abilityOf(level);
        if (!ability) continue;
        sum += ability->ValueQuality1;
        // The first ability with a type decides how the whole sum is written, so the levels of a
        // talent should share one type.
        if (!kind && ability->Type != 0) kind = ability;
    }
    std::string text;
    // Format turns the doubled braces into single ones, which leaves the localisation key intact
    // beside the filled-in value.
    if (sum != 0 && kind)
        text = Core::Format("{{UI_UITalent_04}} {0}\n",
                            AbilitySetting::GetAbilityValueString(kind->Type, sum, kind->TargetType));
    // After the highest level there is no row, and this line is left out.
    if (const AbilitySetting* const next = abilityOf(reached + 1))
        text += "{UI_UITalent_05} " + next->AbilityValueString(1);
    return text;
}

std::string TalentConditionText::LimitString(int talentId) {
    HOTFIX_STATIC(TalentConditionText, LimitString, talentId);
    std::string text;
    for (const auto* const condition : TableManager::TalentConditionSettings::GetCondition(talentId)) {
        const TalentSetting* const required = TalentSettings::Get(condition->TalentID);
        // A condition that names no known talent gets no line, as there would be no name to show.
        if (!required) continue;
        const bool isMet = ReachedLevel(condition->TalentID) >= condition->Value1;
        text += Core::Format("<color={0}>{1}    {2}</color>\n", isMet ? "#FFFFFFFF" : "#F99898FF", required->Name,
                             LocalizationManager::LevelString(condition->Value1));
    }
    return text;
}

// The buttons.

void TalentInfoButtonSwitcher::Init(const TalentSetting& talent) {
    HOTFIX(Init, talent);
    const auto* const talents = GetSubsystem<TalentSystem>();
    // Without the subsystem the buttons keep their last look.
    if (!talents) return;
    _talentId = talent.TalentID;
    _currentLevel = ReachedLevel(_talentId);
    _maxLevel = TalentLevelSettings::GetMaxLevel(_talentId);

    const bool isUnlocked = talents->IsTalentUnlock(_talentId), isHighest = _currentLevel == _maxLevel;
    // An empty refusal means that the buttons may be pressed. A locked talent is judged by its
    // conditions, an unlocked one by whether points are left.
    const std::string refusal = !isUnlocked                   ? UnlockRefusal(talent)
                                : talents->TalentPoint() == 0 ? "{UI_UITalent_13}"
                                                              : "";
    AchievedMaxLevelText->SetActive(isUnlocked && isHighest);
    // At the highest level the refusal is hidden even if no points are left, because
    // AchievedMaxLevelText is shown then.
    ButtonInfoText->GetObject().SetActive(!refusal.empty() && !(isUnlocked && isHighest));
    ButtonInfoText->SetStringKey(refusal);
    UnlockButton->GetObject().SetActive(!isUnlocked);
    // These two and the unlock button exclude each other, and at the highest level of an unlocked
    // talent none of the three is shown.
    for (Engine::Button* const button : {UpgradeButton.Get(), UpgradeToMaxButton.Get()})
        button->GetObject().SetActive(isUnlocked && !isHighest);
    for (Engine::Button* const button : {UnlockButton.Get(), UpgradeButton.Get(), UpgradeToMaxButton.Get()})
        button->SetInteractable(refusal.empty());
}

std::string TalentInfoButtonSwitcher::UnlockRefusal(const TalentSetting& talent) {
    HOTFIX_STATIC(TalentInfoButtonSwitcher, UnlockRefusal, talent);
    const auto& conditions = TableManager::TalentConditionSettings::GetCondition(talent.TalentID);
    // Points can stand in for a single condition at most, so several are refused before any points
    // are counted.
    if (talent.MultipleCondition > 0 || conditions.size() > 1) return "{UI_UITalent_11}";
    if (conditions.empty()) return "";
    const auto& condition = *conditions.front();
    // Relies on Init having found the subsystem; another caller would have to check that first.
    const TalentSystem& talents = *GetSubsystem<TalentSystem>();
    if (condition.TalentID == 0 || !talents.IsTalentUnlock(condition.TalentID)) return "{UI_UITalent_12}";
    // The points are measured against the level that the condition asks for: with Value1 3, two
    // points are refused and three are enough.
    return talents.TalentPoint() >= condition.Value1 ? "" : "{UI_UITalent_13}";
}

void TalentInfoButtonSwitcher::RequestLevel(int level) {
    HOTFIX(RequestLevel, level);
    if (auto* const talents = GetSubsystem<TalentSystem>()) talents->RequestLevelUpTalent(_talentId * 100 + level);
}

void TalentInfoButtonSwitcher::OnClickUnlock() {
    HOTFIX(OnClickUnlock);
    // Unlocking is asked for as level 0, so talent 7 sends 700.
    RequestLevel(0);
}

void TalentInfoButtonSwitcher::OnClickUpdrade() {
    HOTFIX(OnClickUpdrade);
    // Builds on the level read by the last Init. If Init doesn't run again after a level-up, the
    // next click asks for the same level.
    RequestLevel(_currentLevel + 1);
}

void TalentInfoButtonSwitcher::OnClickUpdradeToMax() {
    HOTFIX(OnClickUpdradeToMax);
    // Names the highest level in one request; the levels between are not sent.
    RequestLevel(_maxLevel);
}
