/*
 * Turns the fields of a component into rows and sets them by name. Show collects the fields, going
 * into records, and gives each to a FieldRow, which handles the editing; OnFrame lets the rows
 * catch up with the component. SetField needs no row and goes to the component directly.
 */
#include "tools/workshop/FieldPanel.h"

#include <nlohmann/json.hpp>

#include "core/types/TypeName.h"
#include "engine/template/JsonValue.h"

ENGINE_COMPONENT(FieldPanel);

namespace {

// Goes down into records while the name grows and `top` stays: the field masts in the record rig
// is listed as "rig.masts", but the component hears of "rig".
void ListFields(Engine::FieldOwner& owner, const std::string& prefix, std::string_view top,
                std::vector<ShownField>& found) {
    using Holds = Engine::FieldShape::Holds;
    for (Engine::FieldBase* field = owner.FirstField(); field; field = field->Next()) {
        const std::string name = prefix + std::string(field->Name());
        const std::string_view heard = top.empty() ? field->Name() : top;
        const Engine::FieldShape shape = field->Shape();
        // The records of a list may move.
        if (shape.holds == Holds::Record && !shape.isList)
            ListFields(*field->Records().front(), name + ".", heard, found);
        else if (shape.holds == Holds::Value && FieldRow::CanShow(*field))
            found.push_back({name, heard, field});
    }
}

}  // namespace

void FieldPanel::OnStart() {
    if (target) Show(*target);
}

void FieldPanel::Show(Engine::Component& component) {
    target = component;
    titleText->SetText(Core::SimpleName(typeid(component)));
    std::vector<ShownField> fields;
    ListFields(component, {}, {}, fields);
    _rows.Show(*fieldRow, fields, [&component](FieldRow& row, const ShownField& field) { row.Show(component, field); });
}

void FieldPanel::SetField(const std::string& name, const std::string& text) {
    if (!target) throw Engine::WrongValue("There is nothing whose fields could be set");
    const Engine::FieldBase* const field = target->FindField(name);
    Engine::Json json = Engine::Json::parse(text, nullptr, false);
    // What is no JSON, such as EDestroyer, is taken as a plain text. So is anything meant for a
    // text field, where 12 has to stay "12" and not become a number.
    if (json.is_discarded() || (field && field->Read().As<std::string>())) json = text;
    // "rig.masts" names a field of a record, as in the panel.
    std::string top = name;
    // Wraps the value from the inside out: "a.b.c" with 5 becomes {"c":5}, then {"b":{"c":5}}, and
    // `top` ends as "a", the field that is set.
    for (std::size_t dot; (dot = top.rfind('.')) != std::string::npos; top.resize(dot)) {
        Engine::Json record;
        record[top.substr(dot + 1)] = std::move(json);
        json = std::move(record);
    }
    // Texts in the JSON are taken literally, not looked up as names of something else.
    const auto plain = [](const std::string& part, const std::string&) { return Engine::Value(part); };
    Engine::SetField(*target, top, Engine::ValueFrom(json, top, plain));
}

void FieldPanel::OnFrame() {
    if (!target) return;
    for (FieldRow* const row : _rows.Shown<FieldRow>()) row->Refresh();
}
