#pragma once

#include <string>
#include <vector>

#include "engine/template/Field.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"

/// A field of a component, or of a record inside one.
struct ShownField {
    std::string name;        ///< with those of the records around it
    std::string_view heard;  ///< the component's own field, of which it is told
    Engine::FieldBase* field;
};

/// A field with the control that fits its value.
class FieldRow : public Engine::Component {
public:
    /// Whether the value is one that can be written as a text.
    static bool CanShow(const Engine::FieldBase& field);

    void Show(Engine::Component& component, const ShownField& shown);
    /// Shows what the component has changed, unless the value is being edited.
    void Refresh();

private:
    struct Choice {
        std::string name;
        std::int64_t value;
    };
    /// The names of an enumeration's values; none for other fields.
    static std::vector<Choice> ChoicesOf(Engine::FieldBase& field);

    void OnToggle(bool isOn);
    void OnChoice(int option);
    void OnEndEdit(std::string text);
    /// A value that does not fit changes nothing.
    void Set(const Engine::Value& value);

    Engine::Field<Engine::Text> nameText{this, "nameText"};
    Engine::Field<Engine::Toggle> switchToggle{this, "switchToggle", &FieldRow::OnToggle};
    Engine::Field<Engine::Dropdown> choiceList{this, "choiceList", &FieldRow::OnChoice};
    Engine::Field<Engine::InputField> valueInput{this, "valueInput"};

    Engine::Ref<Engine::Component> _component;
    ShownField _shown{};
    std::vector<Choice> _choices;
    bool _isShowing = false;
};
