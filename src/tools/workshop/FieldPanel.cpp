#include "tools/workshop/FieldPanel.h"

#include "core/types/TypeName.h"

ENGINE_COMPONENT(FieldPanel);

namespace {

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

void FieldPanel::OnFrame() {
    if (!target) return;
    for (FieldRow* const row : _rows.Shown<FieldRow>()) row->Refresh();
}
