#pragma once

#include "engine/template/Field.h"
#include "engine/ui/Text.h"
#include "tools/workshop/FieldRow.h"
#include "ui/lists/RecordRows.h"

/// Lists the declared fields of a component and sets them while it runs: numbers, texts, switches, choices, and lists
/// of numbers such as vectors. The component hears of each change (OnFieldSet). What it changes by itself is shown too.
///
/// It comes with the template "Editors/FieldPanel"; a scene says there whose fields it shows.
class FieldPanel : public Engine::Component {
public:
    Engine::Field<Engine::Component> target{this, "target", Engine::Unset::StaysEmpty};

    /// Shows the fields of this component from now on.
    void Show(Engine::Component& component);
    /// Sets a field of the target, also one that has no row, from what a scene's file would say: 12, EDestroyer, [1,
    /// 2]. Throws Engine::WrongValue.
    void SetField(const std::string& name, const std::string& text);

    void OnStart() override;
    void OnFrame() override;

private:
    Engine::Field<Engine::Text> titleText{this, "titleText"};
    Engine::Field<FieldRow> fieldRow{this, "fieldRow"};
    RecordRows _rows;
};
