/*
 * Fills the window with the tree of one group and opens the upgrade window for a tech. OnShow and
 * the show event both go through Init, which settles the group before RefreshFrame draws it; later
 * events only redraw. The flag for a single tech, once set in OnShow, goes along with each upgrade
 * window opened from here.
 */
#include "research/screens/tech/TechTreeUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/TechEvents.h"
#include "research/screens/tech/TechItemUI.h"
#include "research/screens/trees/TreeUI.h"
#include "research/tech/TechInitData.h"
#include "research/tech/TechSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/growth/TechSettings.h"
#include "tutorial/screens/focus/FocusTechPlugin.h"
#include "ui/windows/UIManager.h"

using TableManager::TechSetting;
using TableManager::TechSettings;

ENGINE_COMPONENT(TechTreeUI);

void TechTreeUI::OnStart() {
    HOTFIX(OnStart);
    RegisterListener(&TechTreeUI::OnRecvShowTechTreeEvent);
    RegisterListener<NotifyTechRefresh>([this] { RefreshFrame(); });
    RegisterListener<OnSpaceInfoChanged>([this] { RefreshFrame(); });
}

void TechTreeUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto data = std::dynamic_pointer_cast<TechTreeInitData>(InitData());
    if (!data) return;
    // The tree is set up even when one tech is wanted, so that it stands ready behind the upgrade
    // window.
    Init(data->TechGroupID);
    // The tech is taken out of the shared data, so showing this window again does not open the
    // upgrade window a second time.
    const TechSetting* const tech = std::exchange(data->Tech, nullptr);
    if (!tech) return;
    _isForOneTech = true;
    OnClickTechItem(*tech);
}

void TechTreeUI::Init(int groupId) {
    HOTFIX(Init, groupId);
    const auto* const group = TableManager::TechGroupSettings::Get(groupId);
    // These tests come before the id is stored, so a refused group leaves the former one in place
    // for RefreshFrame and ScrollTo.
    if (!group || !TechSettings::GetTechLocationDict(groupId) || !GetSubsystem<TechSystem>()) return;
    _techGroupID = groupId;
    titleText->SetStringKey(group->Name);
    RefreshFrame();
}

void TechTreeUI::RefreshFrame() {
    HOTFIX(RefreshFrame);
    const auto* const tiers = TechSettings::GetTechLocationDict(_techGroupID);
    // Events may arrive before Init has accepted a group; there is nothing to draw then.
    if (!tiers) return;
    std::vector<TreeUI::Member> members;
    for (const auto& [tier, techs] : *tiers)
        for (const auto& [place, tech] : techs)
            members.push_back({tech->TechID,
                               {tech->TechLocation, TechSettings::s_techColumnCount},
                               NeedSubsystem<TechSystem>().GetNowTechLevel(tech->TechID) != nullptr,
                               TechSettings::GetVerticalChildList(_techGroupID, tech->TechID) != nullptr});

    tree->Show(
        members,
        {&TechSettings::GetChildDirection, TechSettings::GetHorizontalDict(_techGroupID),
         TechSettings::GetVerticalDict(_techGroupID)},
        [this](const TreeUI::Member& member, Engine::SceneObject& item) {
            // The tile is filled from the member's id alone, so the tech is looked up again here.
            item.Get<TechItemUI>()->Init(*TechSettings::Get(member.id), true, {this, &TechTreeUI::OnClickTechItem});
            item.GetOrAdd<FocusTechPlugin>().SetTechId(member.id);
        });
}

void TechTreeUI::OnClickTechItem(const TechSetting& tech) {
    HOTFIX(OnClickTechItem, tech);
    // The flag decides in the upgrade window's Close whether all windows go or just that one and
    // this tree.
    UIManager::Instance()->Show(UIName::TechUpgradeUI, std::make_shared<TechUpgradeInitData>(&tech, _isForOneTech));
}

void TechTreeUI::OnRecvShowTechTreeEvent(const ShowTechTreeEvent& event) {
    HOTFIX(OnRecvShowTechTreeEvent, event);
    if (!event.TechSetting) return;
    // The tree moves to the tech's own group first, which need not be the one on show.
    Init(event.TechSetting->TechGroup);
    OnClickTechItem(*event.TechSetting);
}

bool TechTreeUI::ScrollTo(int techId) {
    HOTFIX(ScrollTo, techId);
    const TechSetting* const tech = TechSettings::Get(techId);
    if (!tech || tech->TechGroup != _techGroupID) return false;
    // Only the row of the cell matters for scrolling; the column is dropped.
    tree->ScrollTo(TableManager::TreeCell(tech->TechLocation, TechSettings::s_techColumnCount).row);
    return true;
}
