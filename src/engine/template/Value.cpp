#include "engine/template/Value.h"

#include <cmath>

#include "engine/maths/ColorText.h"
#include "engine/object/SceneObject.h"

namespace Engine {

std::string Value::Kind() const {
    struct {
        std::string operator()(std::monostate) const { return "nothing"; }
        std::string operator()(bool value) const { return value ? "true" : "false"; }
        std::string operator()(std::int64_t value) const { return "the number " + std::to_string(value); }
        std::string operator()(double value) const { return "the number " + std::to_string(value); }
        std::string operator()(const std::string& value) const { return "the text \"" + value + "\""; }
        std::string operator()(const Ref<Object>& ref) const {
            return ref ? "a " + ClassName(typeid(*ref)) : "an object that is gone";
        }
        std::string operator()(const DataPtr& data) const { return data ? "a " + ClassName(typeid(*data)) : "nothing"; }
        std::string operator()(const List& list) const { return "a list of " + std::to_string(list.size()); }
        std::string operator()(const Map&) const { return "a group of named values"; }
    } const name;
    return std::visit(name, _content);
}

WrongValue::WrongValue(const Value& value, std::string_view wanted)
    : std::runtime_error("expected " + std::string(wanted) + ", found " + value.Kind()) {}

bool Convert<bool>::From(const Value& value) {
    if (const bool* content = value.As<bool>()) return *content;
    throw WrongValue(value, "true or false");
}

std::int64_t IntegerFrom(const Value& value) {
    if (const auto* integer = value.As<std::int64_t>()) return *integer;
    // Scripts and files may write whole numbers with a point.
    if (const double* number = value.As<double>())
        if (std::trunc(*number) == *number && std::abs(*number) < 0x1p63) return std::int64_t(*number);
    throw WrongValue(value, "a whole number");
}

double NumberFrom(const Value& value) {
    if (const double* number = value.As<double>()) return *number;
    if (const auto* integer = value.As<std::int64_t>()) return double(*integer);
    throw WrongValue(value, "a number");
}

std::vector<float> FloatsFrom(const Value& value, std::size_t count) {
    const auto* list = value.As<Value::List>();
    if (!list || list->size() != count) throw WrongValue(value, "a list of " + std::to_string(count) + " numbers");
    std::vector<float> floats;
    for (const Value& element : *list) floats.push_back(float(NumberFrom(element)));
    return floats;
}

std::string Convert<std::string>::From(const Value& value) {
    if (const auto* text = value.As<std::string>()) return *text;
    throw WrongValue(value, "a text");
}

Color Convert<Color>::From(const Value& value) {
    const auto* text = value.As<std::string>();
    if (!text) return ConvertFloats::From(value);
    if (const auto color = ParseColor(*text)) return *color;
    throw WrongValue(value, "a colour like \"#FF8000\"");
}

void* FindIn(Object& object, bool (*accepts)(Object& candidate, void*& found)) {
    void* found = nullptr;
    if (accepts(object, found)) return found;
    const auto* component = dynamic_cast<Component*>(&object);
    SceneObject& owner = component ? component->GetObject() : static_cast<SceneObject&>(object);
    if (component && accepts(owner, found)) return found;
    for (Component* other : owner.Components())
        if (accepts(*other, found)) return found;
    return nullptr;
}

}  // namespace Engine
