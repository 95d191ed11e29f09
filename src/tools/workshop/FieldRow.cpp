/*
 * Shows one field in a switch, a list of choices or an input line, and writes back what is
 * entered. Show picks the control by the kind of the field's present value, and Refresh brings the
 * value into it. The three handlers turn input into a value of that kind and meet in Set, which
 * writes it and tells the component.
 */
#include "tools/workshop/FieldRow.h"

#include <charconv>
#include <cmath>
#include <optional>

#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/loop/Log.h"
#include "engine/loop/Runtime.h"

ENGINE_COMPONENT(FieldRow);

namespace {

using Engine::Value;

/// As it is written in the panel; nothing for what cannot be written there.
std::optional<std::string> TextOf(const Value& value) {
    if (const auto* const isOn = value.As<bool>()) return Core::Format("{0}", *isOn);
    if (const auto* const whole = value.As<std::int64_t>()) return std::to_string(*whole);
    // Narrowed first, so that 0.1f is not written from its widened value 0.10000000149.
    if (const auto* const number = value.As<double>()) return Core::Format("{0}", float(*number));
    if (const auto* const text = value.As<std::string>()) return *text;
    const auto* const list = value.As<Value::List>();
    if (!list) return {};
    std::string text;
    for (const Value& element : *list) {
        // Lists with texts in them are refused, as ValueFrom reads the parts of a list back as
        // numbers.
        const auto part = element.As<std::string>() ? std::nullopt : TextOf(element);
        if (!part) return {};
        text += (text.empty() ? "" : ", ") + *part;
    }
    return text;
}

Value NumberFrom(std::string_view text) {
    // Whole numbers are tried first, so that 5 stays an integer and does not become a double.
    if (const auto whole = Core::ParseInteger<std::int64_t>(text)) return Value(*whole);
    // from_chars does not skip spaces, and the second part of "1, 2" begins with one. A blank text
    // becomes empty here and then fails as no number.
    text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
    double number = 0;
    const auto read = std::from_chars(text.data(), text.data() + text.size(), number);
    // The number must reach to the end, so "12x" is refused. from_chars also reads "inf" and
    // "nan", which the last test keeps out.
    if (read.ec != std::errc() || read.ptr != text.data() + text.size() || !std::isfinite(number))
        throw Engine::WrongValue(Value(std::string(text)), "a number");
    return Value(number);
}

/// Of the same kind as the present value.
Value ValueFrom(const std::string& text, const Value& present) {
    if (present.As<std::string>()) return Value(text);
    if (!present.As<Value::List>()) return NumberFrom(text);
    Value::List list;
    // "1, 2" gives "1" and " 2". A comma at the end adds nothing, two in a row throw, and an empty
    // text makes an empty list.
    for (std::size_t begin = 0; begin < text.size();) {
        const std::size_t end = std::min(text.find(',', begin), text.size());
        list.push_back(NumberFrom(std::string_view(text).substr(begin, end - begin)));
        begin = end + 1;
    }
    return Value(std::move(list));
}

}  // namespace

bool FieldRow::CanShow(const Engine::FieldBase& field) {
    return TextOf(field.Read()).has_value();
}

std::vector<FieldRow::Choice> FieldRow::ChoicesOf(Engine::FieldBase& field) {
    const Value present = field.Read();
    // An enumeration reads as a whole number, so other kinds are done here, before anything is
    // written to them.
    if (!present.As<std::int64_t>()) return {};
    std::vector<Choice> choices;
    try {
        // Provokes the error that carries the known names: "?" is none of them.
        field.Write(Value("?"));
    } catch (const Engine::UnknownEnumerator& names) {
        // Only the field itself knows the values that belong to them.
        for (const std::string& name : names.known) {
            // Writes each name into the live field and reads back its number. The component is not
            // told of these passing values.
            field.Write(Value(name));
            choices.push_back({name, *field.Read().As<std::int64_t>()});
        }
        // Without this the field would keep the value of the last name tried.
        field.Write(present);
    } catch (const Engine::WrongValue&) {
        // A plain number.
    }
    return choices;
}

void FieldRow::Show(Engine::Component& component, const ShownField& shown) {
    _component = component;
    _shown = shown;
    nameText->SetText(shown.name);
    _choices = ChoicesOf(*shown.field);
    // As answers a pointer, so this asks whether the value is a switch at all, not whether it is
    // on.
    const bool isSwitch = shown.field->Read().As<bool>();
    // Exactly one of the three controls is active, since choices exist for whole numbers alone and
    // never for a switch.
    switchToggle->GetObject().SetActive(isSwitch);
    choiceList->GetObject().SetActive(!_choices.empty());
    valueInput->GetObject().SetActive(!isSwitch && _choices.empty());
    choiceList->ClearOptions();
    for (const Choice& choice : _choices) choiceList->AddOption(choice.name);
    // A row can be shown again for another field; without the removal, OnEndEdit would then be
    // called twice.
    valueInput->onEndEdit.RemoveOwnedBy(this);
    valueInput->onEndEdit.Add(this, &FieldRow::OnEndEdit);
    Refresh();
}

void FieldRow::Refresh() {
    // While somebody types, the row leaves the input alone, or the text would be overwritten in
    // the next frame.
    if (!_component || valueInput->IsFocused()) return;
    // Setting a control can call its handler as if a player had used it. The flag makes Set ignore
    // that, so showing a value does not write it back.
    _isShowing = true;
    const Value value = _shown.field->Read();
    if (const auto* const isOn = value.As<bool>()) switchToggle->SetOn(*isOn);
    if (_choices.empty()) {
        valueInput->SetText(TextOf(value).value_or(std::string()));
    } else {
        const auto choice = std::ranges::find(_choices, *value.As<std::int64_t>(), &Choice::value);
        // A number that has no name leaves the list at the option it had.
        if (choice != _choices.end()) choiceList->SetValue(int(choice - _choices.begin()));
    }
    _isShowing = false;
}

void FieldRow::OnToggle(bool isOn) {
    Set(Value(isOn));
}

void FieldRow::OnChoice(int option) {
    // A negative option becomes huge in the cast and fails the range check.
    if (std::size_t(option) < _choices.size()) Set(Value(_choices[std::size_t(option)].value));
}

// The text is read as the kind that the field holds now, so "12" stays a text in a text field and
// becomes a number in a number field.
void FieldRow::OnEndEdit(std::string text) {
    if (!_component) return;
    try {
        Set(ValueFrom(text, _shown.field->Read()));
    } catch (const Engine::WrongValue& error) {
        // The field keeps its value, which the next frame shows again.
        GetRuntime().GetLog().Write(Engine::LogLevel::Warning, _shown.name + ": " + error.what());
    }
}

void FieldRow::Set(const Value& value) {
    if (_isShowing || !_component) return;
    // Written before the component is told, so OnFieldSet finds the new value. If Write throws,
    // the component hears nothing.
    _shown.field->Write(value);
    _component->OnFieldSet(_shown.heard);
}
