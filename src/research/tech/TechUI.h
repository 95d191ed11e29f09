#pragma once

#include "ui/copies/ObjectUIList.h"
#include "ui/windows/UIRootHandler.h"

class SceneObjectSwitch;
class ScheduleUI;
class TechGroupItemUI;

/// The groups of researches, below the research that is under way.
class TechGroupUI : public BaseComponent {
public:
    using ClickCallback = Engine::Callback<void(int groupId)>;

    void Init(ClickCallback onClick);
    void Refresh();

    void OnStart() override;

private:
    void ShowJob();

    Engine::Field<SceneObjectSwitch> StateSwitch{this, "StateSwitch"};  ///< 1 while there is a research
    Engine::Field<::ScheduleUI> ScheduleUI{this, "ScheduleUI"};
    Engine::FieldList<TechGroupItemUI> ItemUIs{this, "ItemUIs"};

    ObjectUIList<TechGroupItemUI> _uiItemList;
};

/// The entrance to research: leads on to the tree of a group.
class TechUI : public Utility::UI::UIRootHandler {
public:
    void ShowGroupTree(int groupId);

    void OnShow() override;

private:
    Engine::Field<TechGroupUI> GroupUI{this, "GroupUI"};
};
