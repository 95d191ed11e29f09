#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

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
    Engine::Field<TechGroupItemUI> ItemUIs{this, "ItemUIs"};

    RecordRows _groups;
};
