#pragma once

#include "ui/windows/UIRootHandler.h"

class LanguageSwitcher;
class ShowTechTreeEvent;
class TreeUI;
namespace TableManager {
class TechSetting;
}

/// The researches of a group. It opens with a TechTreeInitData.
class TechTreeUI : public Utility::UI::UIRootHandler {
public:
    /// An unknown or empty group changes nothing.
    void Init(int groupId);
    void OnClickTechItem(const TableManager::TechSetting& tech);
    /// Does nothing, and answers false, for a research of another group.
    bool ScrollTo(int techId);

    void OnStart() override;
    void OnShow() override;

private:
    void RefreshFrame();
    void OnRecvShowTechTreeEvent(const ShowTechTreeEvent& event);

    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<TreeUI> tree{this, "tree"};

    int _techGroupID = 0;
    /// Was opened for one research: from then on, whoever begins one comes back to the groups.
    bool _isForOneTech = false;
};
