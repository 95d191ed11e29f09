/*
 * Fills a panel with rows that call operations of a component by name. OnStart makes one row for
 * each name and hands it the target; the row's control later leads to Run or Switch, which pass
 * the call on through the target's object.
 */
#include "tools/workshop/ActionPanel.h"

#include "core/types/TypeName.h"
#include "engine/template/Operations.h"

ENGINE_COMPONENT(ActionRow);
ENGINE_OPERATION(ActionRow, Run);
ENGINE_OPERATION(ActionRow, Switch);
ENGINE_COMPONENT(ActionPanel);

void ActionRow::Show(Engine::Component& target, const std::string& operation) {
    _target = target;
    _operation = operation;
    nameText->SetText(operation);
}

void ActionRow::Run() {
    // The target may be gone by the time of the click, which then does nothing.
    if (_target) Engine::Operations::CallAll(_target->GetObject(), _operation);
}

void ActionRow::Switch(bool isOn) {
    const Engine::Value arguments[]{Engine::Value(isOn)};
    if (_target) Engine::Operations::CallAll(_target->GetObject(), _operation, arguments);
}

void ActionPanel::OnStart() {
    // Without a target the panel stays without title and rows.
    if (!target) return;
    titleText->SetText(Core::SimpleName(typeid(*target)));
    const auto show = [subject = target.Get()](ActionRow& row, const std::string& operation) {
        row.Show(*subject, operation);
    };
    _buttons.Show(*buttonRow, buttons.Get(), show);
    _switches.Show(*switchRow, switches.Get(), show);
}
