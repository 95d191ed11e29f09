/*
 * Shows one research with its level as text, as a bar and, where wanted, as a state. Init reads
 * the level from the tech system and keeps it for OnClickDetail, so the tile shows a new level
 * only after another Init. The click goes to whoever passed the callback.
 */
#include "research/screens/tech/TechItemUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "research/tech/TechSystem.h"
#include "tables/RowGroups.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TechSettings.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"
#include "views/forms/FormUiInitData.h"

using TableManager::TechLevelSetting;

ENGINE_COMPONENT(TechItemUI);

void TechItemUI::Init(const TableManager::TechSetting& tech, bool showsState, ClickCallback onClick) {
    HOTFIX(Init, tech, showsState, onClick);
    _techSetting = &tech;
    _onClick = std::move(onClick);
    ShowSubject(tech.Name, tech.IconResourcePath());
    SetDebugId(tech.TechID);

    const TechSystem& research = NeedSubsystem<TechSystem>();
    const TechLevelSetting* const reached = research.GetNowTechLevel(tech.TechID);
    // A tech without any reached level counts as level 0.
    _level = reached ? reached->Level : 0;
    const int highest = TableManager::TechLevelSettings::GetMaxLevel(tech.TechID);
    LevelText->SetText(Core::Format("{0}/{1}", _level, highest));
    // Level 3 of 10 reads 3/10 and fills 0.3 of the bar. The casts keep the division from dropping
    // the fraction, and a tech without levels gets an empty bar.
    LevelBar->SetFillAmount(highest > 0 ? float(_level) / float(highest) : 0);
    // The switch is optional, so a tile without one skips the state altogether.
    if (StateSwitcher)
        StateSwitcher->Switch(int(showsState ? StateBefore(research.GetNextTechLevel(tech.TechID)) : TechState::None));
}

TechItemUI::TechState TechItemUI::StateBefore(const TechLevelSetting* next) const {
    HOTFIX(StateBefore, next);
    // A running research is told first, whatever the conditions of its next level say.
    if (TableManager::OwnerOf(NeedSubsystem<TechSystem>().UpgradingTechLevelId()) == _techSetting->TechID)
        return TechState::Researching;
    if (!next || TechSystem::AreConditionsMet(*next)) return TechState::None;
    // With unmet conditions, next level 1 means that nothing has been reached yet, hence Lock;
    // with next level 4, three are there already and it is NotEnough.
    return next->Level == 1 ? TechState::Lock : TechState::NotEnough;
}

void TechItemUI::OnClick() {
    HOTFIX(OnClick);
    if (_techSetting && _onClick) _onClick(*_techSetting);
}

void TechItemUI::OnClickDetail() {
    HOTFIX(OnClickDetail);
    if (_techSetting)
        UIManager::Instance()->Show(UIName::FormUI, FormUiInitData::GetTechInitData(*_techSetting, _level));
}
