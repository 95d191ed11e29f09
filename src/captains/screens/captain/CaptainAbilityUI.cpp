/*
 * Lists a captain's skills, each with its values and, while it is locked, with the name of the
 * rank that opens it. OnShow takes the captain from the init data, and notices about captains or
 * the subsystems draw him again while the window is visible. These paths meet in ShowCurrent,
 * which picks the record to use, and Refresh stores it for the rows and for the random skill
 * button.
 */
#include "captains/screens/captain/CaptainAbilityUI.h"

#include "app/CommonNames.h"
#include "captains/Captain.h"
#include "captains/CaptainSystemEvents.h"
#include "captains/CurrentRecord.h"
#include "captains/screens/captain/CaptainAbilityItemUI.h"
#include "captains/screens/skills/CaptainRandomSkillUI.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/SubsystemEvents.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "ui/switches/ColorSwitcher.h"
#include "ui/windows/UIManager.h"

using TableManager::CaptainRankSettings;

ENGINE_COMPONENT(CaptainAbilityUI);

void CaptainAbilityUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener<CaptainNotifyEvent>(&CaptainAbilityUI::OnRecordsChanged);
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>(&CaptainAbilityUI::OnRecordsChanged);
}

void CaptainAbilityUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _captain = Engine::TakeData<UIInitData>(InitData()).Captain;
    ShowCurrent();
}

void CaptainAbilityUI::OnRecordsChanged() {
    HOTFIX(OnRecordsChanged);
    // A hidden window can wait, since OnShow looks up the record again. Before the first show
    // there is no captain to draw.
    if (IsVisible()) ShowCurrent();
}

void CaptainAbilityUI::ShowCurrent() {
    HOTFIX(ShowCurrent);
    // A captain who is not in the headquarter is shown just as he was handed over.
    Refresh(_captain->InHeadquarter ? CurrentRecordOf(_captain) : _captain);
}

void CaptainAbilityUI::Refresh(const std::shared_ptr<Captain>& captain) {
    HOTFIX(Refresh, captain);
    // Stored first, because ShowSkill reads rank and quality from the member.
    _captain = captain;
    QualityText->SetStringKey("{CaptainQuality}" + captain->QualityString());
    QualityColorSwitch->Switch(captain->Quality);
    const auto* const setting = TableManager::CaptainSettings::Get(captain->ID);
    const auto skills = setting->CaptainSkill();
    // The shorter list sets the end, so neither spare rows nor spare skills are touched. The row
    // at 0 stands for skill 1.
    for (std::size_t i = 0; i < std::min(skills.size(), AbilityItemUIs.Size()); ++i)
        ShowSkill(*AbilityItemUIs[i], skills[i], int(i) + 1);
    // This skill is kept in the captain's record and not in his table row, so the loop above
    // cannot reach it.
    ShowSkill(*RandomSkillItemUI, captain->Skill5ID, Captain::s_RandomSkillIndex);
    // Only a captain of the player whose rank has opened this skill gets the button.
    RandomSkillButton->SetActive(captain->InHeadquarter && IsSkillActive(captain->Rank, Captain::s_RandomSkillIndex));
}

void CaptainAbilityUI::ShowSkill(CaptainAbilityItemUI& row, int skillId, int skillIndex) const {
    HOTFIX(ShowSkill, row, skillId, skillIndex);
    const bool isActive = IsSkillActive(_captain->Rank, skillIndex);
    row.Init(TableManager::CaptainSkillSettings::Get(skillId), _captain->Quality, !isActive);
    // An open skill needs no call here, since Init has already hidden the tip.
    if (!isActive) row.SetTip("{UI_CaptainSkillLook_Info}", SkillUnlockRankName(skillIndex));
}

bool CaptainAbilityUI::IsSkillActive(int rank, int skillIndex) {
    HOTFIX_STATIC(CaptainAbilityUI, IsSkillActive, rank, skillIndex);
    const auto* const first = CaptainRankSettings::GetSkillRank(skillIndex);
    // If the row found has CaptainRankID 4, rank 3 is still locked while 4 and above are open. A
    // skill for which no row is found counts as locked at each rank.
    return first && rank >= first->CaptainRankID;
}

std::string CaptainAbilityUI::SkillUnlockRankName(int skillIndex) {
    HOTFIX_STATIC(CaptainAbilityUI, SkillUnlockRankName, skillIndex);
    const auto* const first = CaptainRankSettings::GetSkillRank(skillIndex);
    // The name is missing only when no rank is found for the skill, and the tip then goes out
    // without a parameter.
    return first ? first->Name : "";
}

void CaptainAbilityUI::OnRandomSkill() {
    HOTFIX(OnRandomSkill);
    UIManager::Instance()->Show(UIName::CaptainRandomSkillUI,
                                std::make_shared<CaptainRandomSkillUI::UIInitData>(_captain));
}
