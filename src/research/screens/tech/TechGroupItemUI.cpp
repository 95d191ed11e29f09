/*
 * Draws one tile for a group of researches and answers a click on it with the group's id. Init
 * stores the group and the callback, and Refresh then works out the state anew, shows it and keeps
 * it for OnClick. Refresh and its helpers read the stored group without testing it, so Init has to
 * come first.
 */
#include "research/screens/tech/TechGroupItemUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "research/tech/TechSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/RowGroups.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TechSettings.h"
#include "ui/switches/SceneObjectSwitch.h"

using TableManager::TechSettings;

ENGINE_COMPONENT(TechGroupItemUI);

void TechGroupItemUI::Init(const TableManager::TechGroupSetting& group, ClickCallback onClick) {
    HOTFIX(Init, group, onClick);
    _techGroupSetting = &group;
    _onClick = std::move(onClick);
    ShowSubject(group.Name, group.IconResourcePath());
    LockText->SetStringKey(group.Info);
    Refresh();
}

void TechGroupItemUI::Refresh() {
    HOTFIX(Refresh);
    _state = RefreshState();
    StateSwitch->Switch(int(_state));
    // The effect is apart from the switch, so a group can show a running research and, at the same
    // time, that another one could begin.
    ResearchingVFX->SetActive(IsResearching());
}

TechGroupItemUI::TechGroupState TechGroupItemUI::RefreshState() const {
    HOTFIX(RefreshState);
    const TableManager::ConditionSetting* failed = nullptr;
    const auto conditions = TableManager::ConditionSettings::GetConditionByOtherId(_techGroupSetting->ConditionID);
    // Lock wins over the rest: the techs of a group with unmet conditions are not even looked at.
    if (!ConditionCheck::CheckConditions(conditions, failed)) return TechGroupState::Lock;
    const bool canResearch = std::ranges::any_of(TechSettings::GetAll(), [this](const auto& tech) {
        // One tech that could begin is enough for the whole group.
        return tech.TechGroup == _techGroupSetting->TechGroupID && IsTechCanResearch(tech.TechID);
    });
    return canResearch ? TechGroupState::CanResearch : TechGroupState::None;
}

bool TechGroupItemUI::IsTechCanResearch(int techId) {
    HOTFIX_STATIC(TechGroupItemUI, IsTechCanResearch, techId);
    const auto* const research = GetSubsystem<TechSystem>();
    const auto* const next = research ? research->GetNextTechLevel(techId) : nullptr;
    // Without a next level the tech is at its highest, so it adds nothing to what the group
    // offers.
    if (!next) return false;
    const auto* const requirement = next->RequirementSetting();
    const TableManager::ManufactureConditionSetting* failed = nullptr;
    // Other than for the research itself, no conditions are as good as met.
    return ConditionCheck::CheckConditions(requirement ? requirement->GetConditionList() : nullptr, failed);
}

bool TechGroupItemUI::IsResearching() const {
    HOTFIX(IsResearching);
    auto* const research = GetSubsystem<TechSystem>();
    // OwnerOf leads from the id of the running level to its tech, and the tech names the group to
    // compare.
    const auto* const tech =
        research ? TechSettings::Get(TableManager::OwnerOf(research->UpgradingTechLevelId())) : nullptr;
    return tech && tech->TechGroup == _techGroupSetting->TechGroupID;
}

void TechGroupItemUI::OnClick() {
    HOTFIX(OnClick);
    // The state is the one from the last Refresh; a locked tile swallows the click.
    if (_techGroupSetting && _state != TechGroupState::Lock && _onClick) _onClick(_techGroupSetting->TechGroupID);
}
