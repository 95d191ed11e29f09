/*
 * Holds the parts of Value and its conversions that need no template parameters. Each reader asks
 * the variant for the alternative it wants, accepts a few close forms, and otherwise throws
 * WrongValue, whose message is built from the text that Kind gives. The container and function
 * templates in the header build on these readers, so what is accepted here also holds for the
 * elements inside lists, maps and pairs.
 */
#include "engine/template/Value.h"

#include <cmath>

#include "engine/maths/ColorText.h"
#include "engine/object/SceneObject.h"

namespace Engine {

Value::Value() = default;
Value::Value(bool content) : _content(content) {}
Value::Value(std::int64_t content) : _content(content) {}
Value::Value(double content) : _content(content) {}
Value::Value(std::string content) : _content(std::move(content)) {}
// Without this overload a quoted text would turn into a bool, since a pointer converts to that
// before it converts to std::string. The pointer must not be null; Convert<const char*> tests for
// that first.
Value::Value(const char* content) : _content(std::string(content)) {}
Value::Value(Ref<Object> content) : _content(std::move(content)) {}
Value::Value(DataPtr content) : _content(std::move(content)) {}
Value::Value(List content) : _content(std::move(content)) {}
Value::Value(Map content) : _content(std::move(content)) {}
Value::Value(Table content) : _content(std::move(content)) {}
Value::Value(const Value& other) = default;
Value::Value(Value&& other) noexcept = default;
Value& Value::operator=(const Value& other) = default;
Value& Value::operator=(Value&& other) noexcept = default;
Value::~Value() = default;

// On a value that is neither nothing nor a list, std::get throws std::bad_variant_access.
void Value::Append(Value element) {
    if (IsNothing()) _content = List();
    std::get<List>(_content).push_back(std::move(element));
}

// Nothing becomes a Table, even when the key is a text; to get a Map, start from an empty one, as
// Convert does for maps with text keys. In a Map a repeated key replaces the earlier element and a
// key that is no text throws, while a Table keeps both entries.
void Value::Append(Value key, Value element) {
    if (IsNothing()) _content = Table();
    if (auto* map = std::get_if<Map>(&_content))
        map->insert_or_assign(std::get<std::string>(key._content), std::move(element));
    else
        std::get<Table>(_content).emplace_back(std::move(key), std::move(element));
}

std::string Value::Kind() const {
    struct {
        std::string operator()(std::monostate) const { return "nothing"; }
        std::string operator()(bool value) const { return value ? "true" : "false"; }
        std::string operator()(std::int64_t value) const { return "the number " + std::to_string(value); }
        std::string operator()(double value) const { return "the number " + std::to_string(value); }
        std::string operator()(const std::string& value) const { return "the text \"" + value + "\""; }
        std::string operator()(const Ref<Object>& ref) const {
            const Object* const object = ref.Get();
            return object ? "a " + ClassName(typeid(*object)) : "an object that is gone";
        }
        std::string operator()(const DataPtr& data) const {
            Data* const object = data.get();
            // The cast of a null pointer gives null, so empty data falls through to "nothing"
            // below. A box is described by the type of its content instead of its own.
            auto* box = dynamic_cast<Box*>(object);
            if (box && !box->Content()) return "a " + ClassName(box->Type()) + " that is gone";
            return data ? "a " + ClassName(box ? box->Type() : typeid(*object)) : "nothing";
        }
        std::string operator()(const List& list) const { return "a list of " + std::to_string(list.size()); }
        std::string operator()(const Map&) const { return "a group of named values"; }
        std::string operator()(const Table& table) const { return "a table of " + std::to_string(table.size()); }
    } const name;
    return std::visit(name, _content);
}

WrongValue::WrongValue(const Value& value, std::string_view wanted)
    : std::runtime_error("expected " + std::string(wanted) + ", found " + value.Kind()) {}

bool Convert<bool>::From(const Value& value) {
    if (const bool* content = value.As<bool>()) return *content;
    throw WrongValue(value, "true or false");
}

// A double passes only if it is whole: 3.0 gives 3, 3.5 throws. NaN fails the comparison with
// itself, and the bound keeps infinity and numbers too large for the cast out.
std::int64_t IntegerFrom(const Value& value) {
    if (const auto* integer = value.As<std::int64_t>()) return *integer;
    // Scripts and files may write whole numbers with a point.
    if (const double* number = value.As<double>())
        if (std::trunc(*number) == *number && std::abs(*number) < 0x1p63) return std::int64_t(*number);
    throw WrongValue(value, "a whole number");
}

double NumberFrom(const Value& value) {
    if (const double* number = value.As<double>()) return *number;
    // Beyond 2^53 an integer may be rounded here.
    if (const auto* integer = value.As<std::int64_t>()) return double(*integer);
    throw WrongValue(value, "a number");
}

Value FloatsTo(std::span<const float> floats) {
    Value::List list;
    for (const float number : floats) list.emplace_back(double(number));
    return Value(std::move(list));
}

std::vector<float> FloatsFrom(const Value& value, std::size_t count) {
    const auto* list = value.As<Value::List>();
    // ConvertFloats copies the result into an array of exactly this size, so a longer list must
    // not get through. Elements may be integers: [300, 200] passes for a count of 2.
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
    // Qualified with the base, since From alone would name this function and call itself without
    // end.
    if (!text) return ConvertFloats::From(value);
    if (const auto color = ParseColor(*text)) return *color;
    throw WrongValue(value, "a colour like \"#FF8000\"");
}

std::string_view Convert<std::string_view>::From(const Value& value) {
    if (const auto* text = value.As<std::string>()) return *text;
    throw WrongValue(value, "a text");
}

const char* Convert<const char*>::From(const Value& value) {
    // The view covers a whole std::string, so its data ends with a zero as a C text must.
    return value.IsNothing() ? nullptr : FromValue<std::string_view>(value).data();
}

const Value::List& ListFrom(const Value& value) {
    // Static, because the caller gets a reference that has to outlive this call.
    static const Value::List empty;
    if (value.IsNothing()) return empty;
    if (const auto* list = value.As<Value::List>()) return *list;
    throw WrongValue(value, "a list");
}

// Returns a copy in every case, so the result does not depend on the value staying alive. Entries
// from a Map come in the order of its sorted keys.
Value::Table TableFrom(const Value& value) {
    if (const auto* table = value.As<Value::Table>()) return *table;
    Value::Table entries;
    if (const auto* map = value.As<Value::Map>()) {
        for (const auto& [key, content] : *map) entries.emplace_back(Value(key), content);
    } else if (const auto* list = value.As<Value::List>()) {
        // The size is read before the entry is added, so the list ["a", "b"] gives the keys 1 and
        // 2.
        for (const Value& element : *list) entries.emplace_back(Value(std::int64_t(entries.size() + 1)), element);
    } else if (!value.IsNothing()) {
        throw WrongValue(value, "a table");
    }
    return entries;
}

// The number 5 is boxed as an int, 3000000000 as a 64-bit integer, and a double is narrowed to
// float. Whatever is no number, flag or text, such as a list, is boxed as the Value itself.
DataPtr BoxPlain(const Value& value) {
    if (const auto* integer = value.As<std::int64_t>())
        return std::in_range<int>(*integer) ? MakeData(int(*integer)) : MakeData(*integer);
    if (const auto* number = value.As<double>()) return MakeData(float(*number));
    if (const auto* flag = value.As<bool>()) return MakeData(*flag);
    if (const auto* text = value.As<std::string>()) return MakeData(*text);
    return MakeData(value);
}

}  // namespace Engine
