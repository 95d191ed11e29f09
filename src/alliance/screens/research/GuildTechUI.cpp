/*
 * Shows one group of researches as a list, with the total level, the state of the building behind
 * the group and the research that has priority. Init registers the listeners and picks the group;
 * a change of tab or a recount then redraws through ShowGroupView, while a change of priority
 * needs only RefreshMajorTech. Both end in sorting _listTech for the current _groupId and handing
 * it to the rows. A chosen research goes to the detail panel.
 */
#include "alliance/screens/research/GuildTechUI.h"

#include <algorithm>
#include <tuple>

#include "alliance/buildings/GuildBuildingEvents.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/research/GuildTechEvent.h"
#include "alliance/research/GuildTechSystem.h"
#include "alliance/screens/research/GuildTechDetail.h"
#include "alliance/screens/research/GuildTechItem.h"
#include "alliance/screens/research/GuildTechToggle.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"
#include "events/catalogue/GuildEvents.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/growth/GuildTechSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/windows/UIManager.h"

using TableManager::GuildTechSettings;

ENGINE_COMPONENT(GuildTechUI);

void GuildTechUI::Init(const Tech& techInfo) {
    HOTFIX(Init, techInfo);
    _techDetail->GetObject().SetActive(false);
    _titleText->SetStringKey("{UI_GuildTech_Technology_Title}");
    // Init may run again while the page is still open; without this the listeners would be
    // registered twice.
    UnregisterAllEvent();
    RegisterListener(&GuildTechUI::OnTechEvent);
    RegisterListener<GuildBuildingInfoChangeEvent>(&GuildTechUI::RefreshBuildingStatus);
    RegisterListener<RecountGuildEventCount>(&GuildTechUI::ShowGroupView);  // they may have been loaded anew

    if (techInfo) OnItemClick(techInfo);
    // Set before the tab is switched on: should that call SwitchType, it finds the group unchanged
    // and returns, and the page is drawn once, below.
    _groupId = FirstGroup(techInfo);
    for (const auto& tab : _allTabs)
        if (tab->GroupId() == _groupId) tab->SetIsOn(true);
    ShowGroupView();
    ScrollToTop();
}

// The given research decides, otherwise the one with priority. If neither has a setting, _groupId
// stays, which is 1 until another group was chosen.
int GuildTechUI::FirstGroup(const Tech& techInfo) const {
    HOTFIX(FirstGroup, techInfo);
    const auto* const setting =
        GuildTechSettings::Get(techInfo ? techInfo->techId : NeedSubsystem<GuildTechSystem>().MajorTechId());
    return setting ? setting->GuildtechGroup : _groupId;
}

void GuildTechUI::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
}

// An updated research changes only the total here, because the rows listen for their own updates.
// A new priority changes the order and the marks, so the list is filled again.
void GuildTechUI::OnTechEvent(const GuildTechEvent& event) {
    HOTFIX(OnTechEvent, event);
    if (event.TechEvent == GuildTechEventType::OnUpdateTechInfo) RefreshTotalTechLevel();
    if (event.TechEvent != GuildTechEventType::OnUpdateMajorTech) return;
    RefreshMajorTech();
    // The sorting has just put the new priority first, so the top is where its sender finds it;
    // for others no scrolling is asked for.
    if (event.IsSender) ScrollToTop();
}

void GuildTechUI::ScrollToTop() {
    HOTFIX(ScrollToTop);
    // An empty group has no item 0 to go to.
    if (!_listTech.empty()) _listScrollRect->GoToListItem(0);
}

void GuildTechUI::OnItemClick(const Tech& techInfo) {
    HOTFIX(OnItemClick, techInfo);
    _techDetail->Refresh(techInfo);
}

void GuildTechUI::SwitchType(Latch* latch) {
    HOTFIX(SwitchType, latch);
    const auto* const tab = dynamic_cast<GuildTechToggle*>(latch);
    // The cast gives null for a latch of another type, and the tab already shown needs no redraw.
    if (!tab || tab->GroupId() == _groupId) return;
    _groupId = tab->GroupId();
    ShowGroupView();
}

void GuildTechUI::HyperLink() {
    HOTFIX(HyperLink);
    UIManager::Instance()->Show(UIName::GuildBuildingUI);
}

// What the page shows.

void GuildTechUI::ShowGroupView() {
    HOTFIX(ShowGroupView);
    RefreshTotalTechLevel();
    RefreshBuildingStatus();
    // This also fills the list, so a change of group depends on it even when the priority is the
    // same.
    RefreshMajorTech();
}

void GuildTechUI::RefreshTotalTechLevel() {
    HOTFIX(RefreshTotalTechLevel);
    _techTotal->SetStringKey("{UI_GuildTech_TotalLevel} : {0}",
                             {NeedSubsystem<GuildTechSystem>().GuildTech().GetTotalLevel()});
}

void GuildTechUI::RefreshBuildingStatus() {
    HOTFIX(RefreshBuildingStatus);
    const auto* const group = TableManager::GuildTechGroupSettings::Get(_groupId);
    const auto* const building = group ? TableManager::WorldBuildingSettings::Get(group->RelativeBuilding) : nullptr;
    // For an unknown group or building the hint and the link stay as they were.
    if (!building) return;
    if (NeedSubsystem<GuildBuildingSystem>().IsActive(building->WorldBuildingID)) {
        _tips->SetStringKey(building->Name);
        return _hyperLinkGo->SetActive(false);
    }
    _tips->SetStringKey("{UI_GuildTech_NotRequiredBuilding}", {building->Name});
    // The link to the buildings is offered only while the building is inactive, and only to
    // members with the permission for it.
    _hyperLinkGo->SetActive(NeedSubsystem<GuildSystem>().CheckPermission(EGuildAuthority::eGA_GuildBuilding));
}

// Sorting has to come before the rows are updated, since they take their order from _listTech. The
// update also moves the priority mark, which the rows do not follow by themselves.
void GuildTechUI::RefreshMajorTech() {
    HOTFIX(RefreshMajorTech);
    const auto* const major = GuildTechSettings::Get(NeedSubsystem<GuildTechSystem>().MajorTechId());
    _major->SetStringKey("{UI_GuildTech_Priority} : {0}", {major ? major->Name : "{UI_GuildTech_NoPriority}"});
    RefreshTabEffect();
    SortTechList();
    _rows.Update(*_guildTechItemGo, _listTech, &GuildTechItem::Refresh);
}

// There is a single mark, moved from tab to tab by changing its parent. Its position is reset
// afterwards so that no offset from the former place remains.
void GuildTechUI::RefreshTabEffect() {
    HOTFIX(RefreshTabEffect);
    const auto* const major = GuildTechSettings::Get(NeedSubsystem<GuildTechSystem>().MajorTechId());
    _tabEffectTrans->GetObject().SetActive(major != nullptr);
    if (!major) return;
    for (const auto& tab : _allTabs)
        if (tab->GroupId() == major->GuildtechGroup) _tabEffectTrans->SetParent(&tab->GetTransform());
    _tabEffectTrans->SetAnchoredPosition({});
}

void GuildTechUI::SortTechList() {
    HOTFIX(SortTechList);
    const auto& research = NeedSubsystem<GuildTechSystem>();
    research.GuildTech().GetGroupTechInfo(_groupId, _listTech);
    // False sorts before true, so the research with priority leads and the rest follow by id: with
    // ids 3, 5, 8 and priority on 5 the order is 5, 3, 8.
    std::ranges::sort(_listTech, {}, [major = research.MajorTechId()](const Tech& tech) {
        return std::tuple(tech->techId != major, tech->techId);
    });
}
