#pragma once

#include <string>
#include <vector>

#include "tutorial/hooks/IPlugin.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class CapitalBuffCaption;
class CapitalBuffGroupTitle;

namespace Engine {
class Toggle;
}

struct CapitalBuffItemData {
    enum Type { GroupTitle = 0, Caption = 1 };
    Type type;
    int id;  ///< of a type of buff; for a title the first that is listed below it
};

/// Lists the buffs of the player's port in their groups, those that run and those that he can get. The tutorial can
/// scroll to one of them.
class CapitalBuffMenuUI : public Utility::UI::UIRootHandler, public Utility::Newbie::IPlugin {
public:
    void OnShow() override;
    void OnHide() override;

    /// Counted from 1. The third has no list of its own yet: that of the tab before stays.
    void OnTabChanged(int tab);

    bool IsRunnable() const override { return IsEnabled(); }
    const std::string& pluginName() const override;
    Engine::Transform& transform() const override { return GetTransform(); }
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;

protected:
    void OnDestroyFromBase() override;

private:
    void PreloadBuffData();
    void ListBuffs();

    Engine::FieldList<Engine::Toggle> _tabGroup{this, "_tabGroup"};
    Engine::Field<ListScrollRect> _listScroll{this, "_listScroll"};
    Engine::Field<CapitalBuffGroupTitle> _buffGroupTitleGo{this, "_buffGroupTitleGo"};
    Engine::Field<CapitalBuffCaption> _buffCaptionGo{this, "_buffCaptionGo"};

    int _selectedTab = 1;
    int _listedTab = 0;  ///< whose buffs the list holds
    std::vector<CapitalBuffItemData> _listBuffItemData;
    RecordRows _rows{_listScroll};
};
