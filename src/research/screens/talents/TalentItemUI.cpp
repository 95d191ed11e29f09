/*
 * Draws one talent's name, icons, level and lock, and passes clicks on to whoever supplied the
 * callback. Init can be called again on the same tile and replaces both the talent and the
 * callback.
 */
#include "research/screens/talents/TalentItemUI.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "research/talents/TalentSystem.h"
#include "tables/growth/TalentSettings.h"
#include "tutorial/hooks/FocusGuiPlugin.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(TalentItemUI);

void TalentItemUI::Init(const TableManager::TalentSetting& talent, ClickCallback onClick) {
    HOTFIX(Init, talent, onClick);
    _setting = &talent;
    _onClick = std::move(onClick);
    ShowSubject(talent.Name, talent.IconResourcePath());
    SetDebugId(talent.TalentID);
    TechAbilityIcon->Switch(talent.AbilityIcon);
    // The number is padded to three digits, so talent 7 is found as Talent_007.
    GetObject().GetOrAdd<FocusGuiPlugin>().SetPluginName(Core::Format("Talent_{0:000}", talent.TalentID));

    const TalentSystem& talents = NeedSubsystem<TalentSystem>();
    const bool isUnlocked = talents.IsTalentUnlock(talent.TalentID);
    // Reads as reached level over highest, such as 3/10, with another colour while locked.
    LevelText->SetText(Core::Format("<color={0}>{1}/{2}</color>", isUnlocked ? "#FFFFFFFF" : "#F99898FF",
                                    talents.ReachedLevel(talent.TalentID),
                                    TableManager::TalentLevelSettings::GetMaxLevel(talent.TalentID)));
    // A template may leave out the lock, so it is tested first.
    if (LockState) LockState->SetActive(!isUnlocked);
    FrameSwitch->Switch(talents.IsWeapon(talent.TalentID) ? 1 : 0);
}

void TalentItemUI::OnClick() {
    HOTFIX(OnClick);
    // Both are empty before Init, and the callback stays empty where the tile is only a heading.
    if (_setting && _onClick) _onClick(*_setting);
}
