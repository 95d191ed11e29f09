/*
 * Decides which buttons a talent shows, whether they can be pressed, and which line explains a
 * refusal. Init stores the talent's id, its reached level and its highest one, and the click
 * handlers build their requests from these. Init must therefore run before a click and again after
 * each change of level or points.
 */
#include "research/screens/talents/TalentInfoButtonSwitcher.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "research/talents/TalentSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/growth/TalentSettings.h"

using TableManager::TalentSetting;

ENGINE_COMPONENT(TalentInfoButtonSwitcher);

void TalentInfoButtonSwitcher::Init(const TalentSetting& talent) {
    HOTFIX(Init, talent);
    const TalentSystem& talents = NeedSubsystem<TalentSystem>();
    _talentId = talent.TalentID;
    _currentLevel = talents.ReachedLevel(_talentId);
    _maxLevel = TableManager::TalentLevelSettings::GetMaxLevel(_talentId);

    const bool isUnlocked = talents.IsTalentUnlock(_talentId), isHighest = _currentLevel == _maxLevel;
    // A locked talent is judged by its conditions, an unlocked one only by whether there are
    // points left. At level 3 of 10 with no points, both upgrade buttons stay visible but cannot
    // be pressed, and the line tells why.
    const std::string refusal = !isUnlocked                  ? UnlockRefusal(talent)
                                : talents.TalentPoint() == 0 ? "{UI_UITalent_13}"
                                                             : "";
    AchievedMaxLevelText->SetActive(isUnlocked && isHighest);
    // At the highest level the line stays hidden even without points, since there is nothing left
    // to buy.
    ButtonInfoText->GetObject().SetActive(!refusal.empty() && !(isUnlocked && isHighest));
    ButtonInfoText->SetStringKey(refusal);
    UnlockButton->GetObject().SetActive(!isUnlocked);
    for (Engine::Button* const button : {UpgradeButton.Get(), UpgradeToMaxButton.Get()})
        button->GetObject().SetActive(isUnlocked && !isHighest);
    for (Engine::Button* const button : {UnlockButton.Get(), UpgradeButton.Get(), UpgradeToMaxButton.Get()})
        button->SetInteractable(refusal.empty());
}

std::string TalentInfoButtonSwitcher::UnlockRefusal(const TalentSetting& talent) {
    HOTFIX_STATIC(TalentInfoButtonSwitcher, UnlockRefusal, talent);
    const auto& conditions = TableManager::TalentConditionSettings::GetCondition(talent.TalentID);
    // Several conditions are refused before anything else is looked at, so the code below deals
    // with a single one.
    if (talent.MultipleCondition > 0 || conditions.size() > 1) return "{UI_UITalent_11}";
    if (conditions.empty()) return "";
    const auto& condition = *conditions.front();
    const TalentSystem& talents = NeedSubsystem<TalentSystem>();
    // The required talent is checked before the points, so a lack of points is named only once
    // that talent is unlocked.
    if (condition.TalentID == 0 || !talents.IsTalentUnlock(condition.TalentID)) return "{UI_UITalent_12}";
    return talents.TalentPoint() >= condition.Value1 ? "" : "{UI_UITalent_13}";
}

void TalentInfoButtonSwitcher::RequestLevel(int level) {
    HOTFIX(RequestLevel, level);
    // Level 3 of talent 12 is requested as 1203.
    NeedSubsystem<TalentSystem>().RequestLevelUpTalent(_talentId * 100 + level);
}

void TalentInfoButtonSwitcher::OnClickUnlock() {
    HOTFIX(OnClickUnlock);
    // Level 0 stands for the unlocking itself, so talent 12 asks for 1200.
    RequestLevel(0);
}

void TalentInfoButtonSwitcher::OnClickUpdrade() {
    HOTFIX(OnClickUpdrade);
    RequestLevel(_currentLevel + 1);
}

void TalentInfoButtonSwitcher::OnClickUpdradeToMax() {
    HOTFIX(OnClickUpdradeToMax);
    // One request names the highest level directly, rather than one for each step.
    RequestLevel(_maxLevel);
}
