/*
 * Turns words into values and writes them into the fields of an element's components.
 * WriteSettings picks the component for an event or a dotted key, and Write follows the path to
 * the field, calling itself for records inside. ValueFor decides whether the field wants a list,
 * and EntryFor reads one entry by the field's type, asking the theme for named colours, sizes and
 * sprites and the binding for objects. Failures are reported at the place of the word.
 */
#include "engine/kit/FieldWriter.h"

#include "engine/kit/Binding.h"
#include "engine/kit/Theme.h"
#include "engine/render/Texture.h"
#include "engine/template/Field.h"
#include "engine/template/Operations.h"

namespace Engine::Kit {

namespace {

// The last character must be the closing bracket or quote. For `OnKey("7")` with `open` at 5, this
// takes the 3 characters from 6 on, which are `"7"` with its quotes.
Word Inside(const Word& word, std::size_t open) {
    return word.With(std::string_view(word.value).substr(open + 1, word.value.size() - open - 2));
}

/// As it looks, whatever it is for.
Value PlainValue(const Word& word) {
    const std::string& text = word.value;
    if (word.isQuoted) return Value(text);
    // Must come before the brackets are stripped, since "(0,0),(1,1)" also begins and ends with
    // one. It splits into "(0,0)" and "(1,1)", and each of these loses its brackets and splits
    // again.
    if (const std::vector<Word> items = word.Items(); items.size() > 1) {
        Value list;
        for (const Word& item : items) list.Append(PlainValue(item));
        return list;
    }
    if (text.starts_with('(') && text.ends_with(')')) return PlainValue(Inside(word, 0));
    // Quotes within brackets are still part of the value here. They keep the argument of
    // `OnKey("7")` a text instead of the number 7.
    if (text.size() > 1 && text.starts_with('"') && text.ends_with('"')) return Value(Inside(word, 0).value);
    if (text == "none") return {};
    if (text == "true" || text == "false") return Value(text == "true");
    const std::optional<double> number = word.Number();
    if (!number) return Value(text);
    // "12" becomes an integer, "12.0" and "1e3" become floating-point numbers.
    return text.find_first_of(".eE") == std::string::npos ? Value(std::int64_t(*number)) : Value(*number);
}

// The cast starts from the whole object and its dynamic type, so an operation of a base class is
// found as well.
bool Answers(Object& object, const Operation& operation) {
    return !operation.isStatic && CastObject(dynamic_cast<void*>(&object), typeid(object), operation.owner);
}

/// Cuts off and returns what stands before the first dot.
std::string_view TakeStep(std::string_view& path) {
    // "padding.gap" returns "padding" and leaves "gap". The last step has no dot behind it, and
    // `min` then leaves the path empty.
    const std::string_view step = path.substr(0, path.find('.'));
    path.remove_prefix(std::min(step.size() + 1, path.size()));
    return step;
}

}  // namespace

void FieldWriter::WriteSettings() const {
    WriteEvent(_element.Setting("click"), "onClick");
    WriteEvent(_element.Setting("change"), "onValueChanged");
    for (const Word& word : _element.words) {
        // Compares addresses: a word that a later one with the same key overrides is skipped, so
        // each key is written once.
        if (!SetsField(word) || _element.Setting(word.key) != &word) continue;
        Component& component = ComponentFor(word);
        const std::string_view path = std::string_view(word.key).substr(word.key.find('.') + 1);
        // Goes to SetEnabled instead of a field. Another value than these two is treated as a
        // field's.
        if (path == "enabled" && (word.value == "true" || word.value == "false"))
            component.SetEnabled(word.value == "true");
        else
            Write(component, path, word);
    }
}

Component& FieldWriter::ComponentFor(const Word& setting) const {
    const std::string name = setting.key.substr(0, setting.key.find('.'));
    const ComponentClass* const named = ComponentClass::Find(name);
    std::vector<std::string> known;
    for (Component* const component : _element.object->Components()) {
        // A name known to ComponentClass also matches components of derived classes. Otherwise the
        // name must equal the class name behind its last colon. The first match in the order of
        // the components is taken.
        if (named && CastObject(dynamic_cast<void*>(component), typeid(*component), *named->type)) return *component;
        const std::string full = component->GetClass().Name();
        known.push_back(full.substr(full.rfind(':') + 1));
        if (known.back() == name) return *component;
    }
    setting.source.FailUnknown("this object has no component", name, known);
}

void FieldWriter::WriteEvent(const Word* setting, std::string_view event) const {
    if (!setting) return;
    // The first component with such a field gets the receivers, and later ones are left alone.
    for (Component* const component : _element.object->Components())
        if (component->FindField(event)) return Write(*component, event, *setting);
    setting->source.Fail("nothing on this object raises " + std::string(event));
}

void FieldWriter::Write(FieldOwner& owner, std::string_view path, const Word& word) const {
    const std::string_view name = TakeStep(path);
    FieldBase* field = owner.FindField(name);
    if (!field) word.source.FailUnknown("there is no field", name, FieldNames(owner));
    // In "spaceData.2.delayTime" the 2 picks the entry with index 1, and "delayTime" remains for
    // the record in it. "spaceData.2" writes the whole entry, and "spaceData" the whole list. A
    // step that is no number counts as 0 and fails.
    if (!path.empty() && field->Shape().isList) {
        constexpr double MostEntries = 1000;
        const double place = Word{.value = std::string(TakeStep(path))}.Number().value_or(0);
        if (place < 1 || place > MostEntries) word.source.Fail("the entries of a list are counted from 1");
        field = field->Entry(std::size_t(place) - 1);
    }
    if (!path.empty()) {
        if (field->Shape().holds != FieldShape::Holds::Record)
            word.source.Fail("\"" + std::string(name) + "\" has no fields inside");
        return Write(*field->Records().front(), path, word);
    }
    // Errors from reading and writing the value carry no place in the template, so they are thrown
    // anew with that of the word.
    try {
        field->Write(ValueFor(*field, word));
    } catch (const UnknownEnumerator& error) {
        word.source.FailUnknown(ClassName(field->Type()) + " has no", error.name, error.known);
    } catch (const WrongValue& error) {
        word.source.Fail("\"" + std::string(name) + "\": " + error.what());
    }
}

Value FieldWriter::ValueFor(const FieldBase& field, const Word& word) const {
    const FieldShape shape = field.Shape();
    // An event is written as a list even when one receiver is named.
    if (!shape.isList && shape.holds != FieldShape::Holds::Event) return EntryFor(field, word);
    Value::List list;
    // A bare none empties the list, while a quoted "none" is an entry like others.
    if (word.isQuoted || word.value != "none")
        for (const Word& item : word.Items()) list.push_back(EntryFor(field, item));
    return Value(std::move(list));
}

Value FieldWriter::EntryFor(const FieldBase& field, const Word& word) const {
    const std::type_info& type = field.Type();
    if (field.Shape().holds == FieldShape::Holds::Event) return Receiver(word);
    // Stands before the checks below, so that a text field may hold "none" or a leading @ as it
    // is.
    if (type == typeid(std::string) || word.isQuoted) return Value(word.value);
    // For a number, none is not nothing but a name, which the theme is asked for further down.
    if (word.value == "none" && type != typeid(float) && type != typeid(int)) return {};
    if (word.value.starts_with('@')) return Value(Ref<Object>(_binding.Find(word).object));
    if (type == typeid(Color)) return ToValue(_theme.ColorOf(word));
    // A skin wins over an icon with the same name.
    if (type == typeid(std::shared_ptr<Sprite>))
        return _theme.HasSkin(word.value) ? ToValue(_theme.SkinOf(word)) : Value(_theme.IconPath(word));
    if ((type == typeid(float) || type == typeid(int)) && !word.Number()) return Value(double(_theme.NumberOf(word)));
    if (type != typeid(Vector2)) return PlainValue(word);
    Value numbers;
    // The items are read one by one, so a size's name may stand beside a number, as in "wide,12".
    for (const Word& item : word.Items()) numbers.Append(Value(double(_theme.NumberOf(item))));
    return numbers;
}

Value FieldWriter::Receiver(const Word& word) const {
    // OnBuild has no brackets and so an empty argument.
    const std::size_t open = word.value.ends_with(')') ? word.value.find('(') : std::string::npos;
    const Value argument = open == std::string::npos ? Value() : PlainValue(Inside(word, open));
    std::string_view operation = std::string_view(word.value).substr(0, open);

    std::vector<Object*> candidates;
    const bool isNamed = operation.starts_with('@');
    // With `@list.Refresh`, TakeStep cuts off "@list" for the binding and leaves "Refresh" as the
    // operation; only that element is searched. Without @ the search climbs from this element
    // through its parents.
    for (const Element* element = isNamed ? &_binding.Find(word.With(TakeStep(operation))) : &_element; element;
         element = isNamed ? nullptr : element->parent) {
        std::ranges::copy(element->object->Components(), std::back_inserter(candidates));
        candidates.push_back(element->object);
    }
    const std::vector<const Operation*> overloads = Operations::Find(operation);
    // Candidates are the outer loop, so the nearest object wins, whichever overload it answers to.
    for (Object* const candidate : candidates)
        if (std::ranges::any_of(overloads, [&](const Operation* one) { return Answers(*candidate, *one); }))
            return Value(Value::Map{{"target", Value(Ref<Object>(candidate))},
                                    {"operation", Value(std::string(operation))},
                                    {"argument", argument}});

    std::vector<std::string> known;
    for (const Operation* const one : Operations::All())
        if (std::ranges::any_of(candidates, [&](Object* candidate) { return Answers(*candidate, *one); }))
            known.emplace_back(one->name);
    word.source.FailUnknown(std::string("no component ") + (isNamed ? "there" : "here or above") + " has the operation",
                            operation, known);
}

}  // namespace Engine::Kit
