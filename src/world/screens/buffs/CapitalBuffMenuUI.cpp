/*
 * Builds the list of capital buffs for the selected tab, with a title before each group. Showing
 * the window, changing the tab and each CapitalBuffEvent all lead through PreloadBuffData to
 * ListBuffs, which writes a flat list of entries and makes one row for each. Execute searches the
 * same entries to find the row to scroll to, so entries and rows must keep the same order. The
 * window is registered with the PluginManager while it is shown.
 */
#include "world/screens/buffs/CapitalBuffMenuUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "tables/items/CapitalBuffSettings.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/hooks/PluginManager.h"
#include "ui/lists/ListScrollRect.h"
#include "world/buffs/CapitalBuffEvent.h"
#include "world/buffs/CapitalBuffSystem.h"
#include "world/screens/buffs/CapitalBuffCaption.h"
#include "world/screens/buffs/CapitalBuffGroupTitle.h"

using TableManager::CapitalBuffTypeSetting;

ENGINE_COMPONENT(CapitalBuffMenuUI);

void CapitalBuffMenuUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    RegisterListener<CapitalBuffEvent>([this] { PreloadBuffData(); });
    PreloadBuffData();
    Engine::Service<Utility::Newbie::PluginManager>().Register(*this);
}

void CapitalBuffMenuUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
    Engine::Service<Utility::Newbie::PluginManager>().Unregister(*this);
}

void CapitalBuffMenuUI::OnDestroyFromBase() {
    // Covers a window that is destroyed without having been hidden first.
    Engine::Service<Utility::Newbie::PluginManager>().Unregister(*this);
    UIRootHandler::OnDestroyFromBase();
}

void CapitalBuffMenuUI::OnTabChanged(int tab) {
    HOTFIX(OnTabChanged, tab);
    // A toggle that is going off must not select its tab. Tabs count from 1 and the toggles from
    // 0, so tab 1 reads toggle 0, and a tab of 0 would be out of range.
    if (!_tabGroup[std::size_t(tab - 1)]->IsOn()) return;
    _selectedTab = tab;
    PreloadBuffData();
}

void CapitalBuffMenuUI::PreloadBuffData() {
    HOTFIX(PreloadBuffData);
    constexpr int WithoutList = 3;
    if (_selectedTab != WithoutList) ListBuffs();
}

void CapitalBuffMenuUI::ListBuffs() {
    HOTFIX(ListBuffs);
    const auto types = TableManager::CapitalBuffTypeSettings::GetCapitalBuffTypeByTab(_selectedTab);
    // A failed lookup is only logged. The code goes on with no groups, so that the entries of the
    // tab before do not remain.
    if (!types) Debug::LogErrorFormat("Get CapitalBuffType By Tab[{0}] failed", _selectedTab);
    const auto* const buffs = GetSubsystem<CapitalBuffSystem>();
    std::vector<std::vector<const CapitalBuffTypeSetting*>> groups;
    if (types)
        for (const CapitalBuffTypeSetting* const type : *types) {
            // Types with AutoHide 1 are listed only while the system reports an active buff for
            // them; without the system they stay out.
            if (type->AutoHide == 1 && !(buffs && buffs->HasCapitalBuffActiveInGroup(type->BuffTypeID))) continue;
            // Groups stand in the order in which they first appear, even if the table mixes them:
            // group ids 2, 1, 2 give two types under 2, then one under 1. Reading the first
            // element is sound because a group is created with one.
            const auto group = std::ranges::find(groups, type->GroupID, [](const auto& of) { return of[0]->GroupID; });
            group == groups.end() ? groups.push_back({type}) : group->push_back(type);
        }

    _listBuffItemData.clear();
    for (const auto& group : groups) {
        _listBuffItemData.push_back({CapitalBuffItemData::GroupTitle, group[0]->BuffTypeID});
        for (const auto* const type : group)
            _listBuffItemData.push_back({CapitalBuffItemData::Caption, type->BuffTypeID});
    }
    for (const auto& [type, id] : _listBuffItemData) {
        const auto show = [id = id](auto& row) { row.RefreshView(id); };
        if (type == CapitalBuffItemData::GroupTitle)
            _rows.Add(*_buffGroupTitleGo, show);
        else
            _rows.Add(*_buffCaptionGo, show);
    }
    // The same tab is updated in place, another one is shown anew. As _listedTab starts at 0, the
    // first listing takes the second way.
    std::exchange(_listedTab, _selectedTab) == _selectedTab ? _rows.Update() : _rows.Show();
}

const std::string& CapitalBuffMenuUI::pluginName() const {
    static const std::string Name = "CapitalBuffList";
    return Name;
}

Engine::Routine CapitalBuffMenuUI::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    // A title carries the id of its first type and stands before it, so that type leads to the
    // title. With title 4, caption 4 and caption 5, a search for 4 gives row 0 and one for 5 gives
    // row 2.
    const auto found = std::ranges::find(_listBuffItemData, setting.MainValue, &CapitalBuffItemData::id);
    if (found == _listBuffItemData.end()) co_return;
    constexpr float Duration = 10000;
    _listScroll->ScrollToListItem(int(found - _listBuffItemData.begin()), ListScrollRect::ListAnchor::Beginning, 0,
                                  Duration);
    // The routine goes on after one frame and does not wait for the scrolling to end.
    co_await Engine::NextFrame();
}
