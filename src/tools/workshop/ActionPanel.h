#pragma once

#include "engine/template/Field.h"
#include "engine/ui/Text.h"
#include "ui/lists/RecordRows.h"

/// A control of an ActionPanel.
class ActionRow : public Engine::Component {
public:
    void Show(Engine::Component& target, const std::string& operation);
    // Call the operation on the target.
    void Run();
    void Switch(bool isOn);

private:
    Engine::Field<Engine::Text> nameText{this, "nameText"};
    Engine::Ref<Engine::Component> _target;
    std::string _operation;
};

/// Lists what a component can do: operations without an argument as buttons, those that take a switch as switches,
/// which begin as on.
///
/// It comes with the template "Editors/ActionPanel"; a scene names the operations there.
class ActionPanel : public Engine::Component {
public:
    Engine::Field<Engine::Component> target{this, "target", Engine::Unset::StaysEmpty};
    Engine::Field<std::vector<std::string>> buttons{this, "buttons"};
    Engine::Field<std::vector<std::string>> switches{this, "switches"};

    void OnStart() override;

private:
    Engine::Field<Engine::Text> titleText{this, "titleText"};
    Engine::Field<ActionRow> buttonRow{this, "buttonRow"};
    Engine::Field<ActionRow> switchRow{this, "switchRow"};
    RecordRows _buttons, _switches;
};
