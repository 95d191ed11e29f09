#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <concepts>
#include <cstdint>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/maths/Quaternion.h"
#include "engine/object/Data.h"
#include "engine/object/NameId.h"
#include "engine/object/Object.h"

namespace Engine {

/// A value on its way between template files, scripts, declared fields and operations called by name.
class Value {
public:
    using List = std::vector<Value>;
    using Map = std::map<std::string, Value, std::less<>>;
    using Variant = std::variant<std::monostate, bool, std::int64_t, double, std::string, Ref<Object>, DataPtr, List, Map>;

    Value() = default;
    template <class T>
        requires(!std::same_as<std::remove_cvref_t<T>, Value> && std::constructible_from<Variant, T>)
    explicit Value(T&& content) : _content(std::forward<T>(content)) {}

    bool IsNothing() const { return std::holds_alternative<std::monostate>(_content); }
    template <class T>
    const T* As() const {
        return std::get_if<T>(&_content);
    }
    const Variant& Content() const { return _content; }

    /// "a text", "a number" and so on, for messages.
    std::string Kind() const;

private:
    Variant _content;
};

/// A value was taken as something that it is not.
class WrongValue : public std::runtime_error {
public:
    WrongValue(const Value& value, std::string_view wanted);
    explicit WrongValue(const std::string& text) : std::runtime_error(text) {}
};

/// How a C++ type travels as a Value. Types without a form of their own travel as data, whole.
template <class T>
struct Convert {
    static Value To(const T& value) { return Value(MakeData(value)); }
    static T From(const Value& value) {
        if (const auto* data = value.As<DataPtr>())
            if (const T* content = DataAs<T>(*data)) return *content;
        throw WrongValue(value, ClassName(typeid(T)));
    }
};

template <class T>
Value ToValue(const T& value) {
    return Convert<std::decay_t<const T>>::To(value);  // a quoted text counts as const char*
}
template <class T>
std::remove_cvref_t<T> FromValue(const Value& value) {
    return Convert<std::remove_cvref_t<T>>::From(value);
}

template <>
struct Convert<Value> {
    static Value To(const Value& value) { return value; }
    static Value From(const Value& value) { return value; }
};

template <>
struct Convert<bool> {
    static Value To(bool value) { return Value(value); }
    static bool From(const Value& value);
};

std::int64_t IntegerFrom(const Value& value);
double NumberFrom(const Value& value);
/// Throws WrongValue unless the value is a list of as many numbers.
std::vector<float> FloatsFrom(const Value& value, std::size_t count);

template <class T>
    requires(std::integral<T> || std::is_enum_v<T>)
struct Convert<T> {
    static Value To(T value) { return Value(std::int64_t(value)); }
    static T From(const Value& value) {
        const std::int64_t number = IntegerFrom(value);
        if constexpr (std::integral<T>)
            if (!std::in_range<T>(number)) throw WrongValue(value, "a number in the range of " + ClassName(typeid(T)));
        return T(number);
    }
};

template <std::floating_point T>
struct Convert<T> {
    static Value To(T value) { return Value(double(value)); }
    static T From(const Value& value) { return T(NumberFrom(value)); }
};

template <>
struct Convert<std::string> {
    static Value To(std::string value) { return Value(std::move(value)); }
    static std::string From(const Value& value);
};
template <>
struct Convert<std::string_view> {
    static Value To(std::string_view value) { return Value(std::string(value)); }
};
template <>
struct Convert<const char*> {
    static Value To(const char* value) { return Value(std::string(value)); }
};
template <>
struct Convert<NameId> {
    static Value To(NameId value) { return Value(value.Text()); }
    static NameId From(const Value& value) { return Convert<std::string>::From(value); }
};

/// Vectors, colours and the like travel as lists of numbers.
template <class T, std::size_t Count>
struct ConvertFloats {
    static Value To(const T& value) {
        const auto floats = std::bit_cast<std::array<float, Count>>(value);
        Value::List list;
        for (const float number : floats) list.emplace_back(double(number));
        return Value(std::move(list));
    }
    static T From(const Value& value) {
        std::array<float, Count> floats;
        std::ranges::copy(FloatsFrom(value, Count), floats.begin());
        return std::bit_cast<T>(floats);
    }
};
template <>
struct Convert<Vector2> : ConvertFloats<Vector2, 2> {};
template <>
struct Convert<Vector3> : ConvertFloats<Vector3, 3> {};
template <>
struct Convert<Vector4> : ConvertFloats<Vector4, 4> {};
template <>
struct Convert<Quaternion> : ConvertFloats<Quaternion, 4> {};
template <>
struct Convert<Rect> : ConvertFloats<Rect, 4> {};
template <>
struct Convert<Bounds> : ConvertFloats<Bounds, 6> {};
/// Also reads "#RRGGBB" and "#RRGGBBAA".
template <>
struct Convert<Color> : ConvertFloats<Color, 4> {
    static Color From(const Value& value);
};

template <class T>
struct Convert<std::vector<T>> {
    static Value To(const std::vector<T>& values) {
        Value::List list;
        for (const T& value : values) list.push_back(ToValue(value));
        return Value(std::move(list));
    }
    static std::vector<T> From(const Value& value) {
        const auto* list = value.As<Value::List>();
        if (!list) throw WrongValue(value, "a list");
        std::vector<T> values;
        for (const Value& element : *list) values.push_back(FromValue<T>(element));
        return values;
    }
};

/// Records, assets and other data travel as they are; nothing is a null pointer.
template <std::derived_from<Data> T>
struct Convert<std::shared_ptr<T>> {
    static Value To(const std::shared_ptr<T>& data) { return data ? Value(DataPtr(data)) : Value(); }
    static std::shared_ptr<T> From(const Value& value) {
        if (value.IsNothing()) return nullptr;
        if constexpr (std::same_as<T, Data>)
            if (!value.As<DataPtr>()) return std::make_shared<Boxed<Value>>(value);
        if (const auto* data = value.As<DataPtr>())
            if (auto content = std::dynamic_pointer_cast<T>(*data)) return content;
        throw WrongValue(value, ClassName(typeid(T)));
    }
};

/// The scene object or component as a T. A component may be named by its object, and an object by any of its components.
void* FindIn(Object& object, bool (*accepts)(Object& candidate, void*& found));

template <class T>
struct Convert<Ref<T>> {
    static Value To(const Ref<T>& ref) { return ref ? Value(Ref<Object>(dynamic_cast<Object*>(ref.Get()))) : Value(); }
    static Ref<T> From(const Value& value) {
        if (value.IsNothing()) return {};
        const auto* ref = value.As<Ref<Object>>();
        if (!ref) throw WrongValue(value, ClassName(typeid(T)));
        if (!*ref) return {};
        void* const found = FindIn(**ref, [](Object& candidate, void*& result) {
            T* match = dynamic_cast<T*>(&candidate);
            result = match;
            return match != nullptr;
        });
        if (!found) throw WrongValue(value, ClassName(typeid(T)));
        return Ref<T>(static_cast<T*>(found));
    }
};
template <class T>
    requires(std::is_polymorphic_v<T> && !std::derived_from<T, Data>)
struct Convert<T*> {
    static Value To(T* object) { return ToValue(Ref<T>(object)); }
    static T* From(const Value& value) { return Convert<Ref<T>>::From(value).Get(); }
};

}  // namespace Engine
