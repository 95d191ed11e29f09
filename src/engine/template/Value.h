#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/maths/Quaternion.h"
#include "engine/object/Callback.h"
#include "engine/object/Data.h"
#include "engine/object/NameId.h"
#include "engine/object/Object.h"
#include "engine/template/Reference.h"

namespace Engine {

class Asset;

/// A value on its way between template files, scripts, declared fields and operations called by name.
class Value {
public:
    using List = std::vector<Value>;
    using Map = std::map<std::string, Value, std::less<>>;
    /// A map whose keys are no texts.
    using Table = std::vector<std::pair<Value, Value>>;
    using Variant =
        std::variant<std::monostate, bool, std::int64_t, double, std::string, Ref<Object>, DataPtr, List, Map, Table>;

    // Out of line, since hundreds of files pass values and a variant is slow to compile.
    Value();
    explicit Value(bool content);
    explicit Value(std::int64_t content);
    explicit Value(double content);
    explicit Value(std::string content);
    explicit Value(const char* content);
    explicit Value(Ref<Object> content);
    explicit Value(DataPtr content);
    explicit Value(List content);
    explicit Value(Map content);
    explicit Value(Table content);
    template <std::integral T>
    explicit Value(T content) : Value(std::int64_t(content)) {}
    Value(const Value& other);
    Value(Value&& other) noexcept;
    Value& operator=(const Value& other);
    Value& operator=(Value&& other) noexcept;
    ~Value();

    bool IsNothing() const { return _content.index() == 0; }
    template <class T>
    const T* As() const {
        return std::get_if<T>(&_content);
    }
    const Variant& Content() const { return _content; }

    /// Makes the value a list if it is nothing yet, and adds an element.
    void Append(Value element);
    /// Makes the value a table if it is nothing yet, and adds an entry.
    void Append(Value key, Value element);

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

template <class T>
Value Refer(T& object) {
    auto* const address = const_cast<std::remove_cv_t<T>*>(&object);
    if constexpr (requires { sizeof(T); })
        if constexpr (std::is_polymorphic_v<T>) return ReferTo(dynamic_cast<void*>(address), typeid(object));
    return ReferTo(address, TypeOf<T>());
}

/// How a C++ type travels as a Value. Classes without a form of their own travel whole: as a copy in a box, or by
/// reference where C++ passes them so.
template <class T>
struct Convert {
    using Whole = void;
    static Value To(T value) { return Value(MakeData(std::move(value))); }
    static T From(const Value& value) {
        if (void* const content = FindObject(value, typeid(T))) {
            if constexpr (std::is_copy_constructible_v<T>)
                return *static_cast<const T*>(content);
            else
                return std::move(*static_cast<T*>(content));
        }
        throw WrongValue(value, ClassName(typeid(T)));
    }
};
template <class T>
concept TravelsWhole = requires {
    typename Convert<T>::Whole;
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
Value FloatsTo(std::span<const float> floats);
/// Throws WrongValue unless the value is a list of as many numbers.
std::vector<float> FloatsFrom(const Value& value, std::size_t count);

template <class T>
requires(std::integral<T> || std::is_enum_v<T>) struct Convert<T> {
    static Value To(T value) { return Value(std::int64_t(value)); }
    static T From(const Value& value) {
        // Unsigned 64-bit numbers travel with the same bits.
        const std::int64_t number = IntegerFrom(value);
        if (std::int64_t(T(number)) != number)
            throw WrongValue(value, "a number in the range of " + ClassName(typeid(T)));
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
/// What is read from a value is good as long as the value.
template <>
struct Convert<std::string_view> {
    static Value To(std::string_view value) { return Value(std::string(value)); }
    static std::string_view From(const Value& value);
};
template <>
struct Convert<const char*> {
    static Value To(const char* value) { return value ? Value(std::string(value)) : Value(); }
    static const char* From(const Value& value);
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
        return FloatsTo(floats);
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

/// The elements of a list, none for nothing. Throws WrongValue when the value is something else.
const Value::List& ListFrom(const Value& value);
/// The entries of a map, whatever its keys: a list has the keys 1, 2, 3.
Value::Table TableFrom(const Value& value);

template <class T>
concept ListClass = requires(T list) {
    list.push_back(std::move(list.front()));
}
&&!std::same_as<T, std::string>;
template <class T>
concept SetClass = requires {
    typename T::key_type;
}
&&!requires {
    typename T::mapped_type;
};
template <class T>
concept MapClass = requires {
    typename T::mapped_type;
};

template <class T>
requires(ListClass<T> || SetClass<T>) struct Convert<T> {
    static Value To(const T& values) {
        Value list{Value::List()};
        for (const typename T::value_type& value : values) list.Append(ToValue(value));
        return list;
    }
    static T From(const Value& value) {
        T values;
        for (const Value& element : ListFrom(value))
            values.insert(values.end(), FromValue<typename T::value_type>(element));
        return values;
    }
};

template <MapClass T>
struct Convert<T> {
    using Key = typename T::key_type;
    static constexpr bool HasTexts = std::convertible_to<Key, std::string_view>;

    static Value To(const T& map) {
        Value entries = HasTexts ? Value(Value::Map()) : Value(Value::Table());
        for (const auto& [key, value] : map) entries.Append(ToValue(key), ToValue(value));
        return entries;
    }
    static T From(const Value& value) {
        T map;
        for (const auto& [key, content] : TableFrom(value))
            map.emplace(FromValue<Key>(key), FromValue<typename T::mapped_type>(content));
        return map;
    }
};

template <class First, class Second>
struct Convert<std::pair<First, Second>> {
    static Value To(const std::pair<First, Second>& pair) {
        return Value(Value::List{ToValue(pair.first), ToValue(pair.second)});
    }
    static std::pair<First, Second> From(const Value& value) {
        const auto& list = ListFrom(value);
        if (list.size() != 2) throw WrongValue(value, "a pair");
        return {FromValue<First>(list[0]), FromValue<Second>(list[1])};
    }
};

template <class T>
struct Convert<std::optional<T>> {
    static Value To(const std::optional<T>& value) { return value ? ToValue(*value) : Value(); }
    static std::optional<T> From(const Value& value) {
        return value.IsNothing() ? std::nullopt : std::optional<T>(FromValue<T>(value));
    }
};

/// A plain value as "any object", in a box of the type that the client uses for it: int (long when it is too large),
/// float, bool or std::string.
DataPtr BoxPlain(const Value& value);
/// The value for an object that it owns together with others.
Value ShareObject(std::shared_ptr<void> object, const std::type_info& type);
/// The shared object that the value refers to, if it has other owners.
std::shared_ptr<void> FindShared(const Value& value);

/// The asset at this path, from a loaded bundle or the built-in content. Throws WrongValue when there is none.
std::shared_ptr<Asset> AssetAt(const std::string& path, const std::type_info& type,
                               bool (*accepts)(const Asset* asset));
template <class T>
std::shared_ptr<T> AssetAt(const std::string& path) {
    return std::dynamic_pointer_cast<T>(
        AssetAt(path, typeid(T), [](const Asset* asset) { return dynamic_cast<const T*>(asset) != nullptr; }));
}

/// Records, assets and other data travel as they are; nothing is a null pointer. Data may name an asset by its path.
template <class T>
struct Convert<std::shared_ptr<T>> {
    using Class = std::remove_cv_t<T>;

    static Value To(const std::shared_ptr<T>& shared) {
        if (!shared) return {};
        auto* const object = const_cast<Class*>(shared.get());
        if constexpr (requires { sizeof(T); })
            if constexpr (std::is_polymorphic_v<T>)
                return ShareObject({shared, dynamic_cast<void*>(object)}, typeid(*object));
        return ShareObject({shared, object}, TypeOf<Class>());
    }
    static std::shared_ptr<T> From(const Value& value) {
        if (value.IsNothing()) return nullptr;
        if constexpr (std::same_as<Class, Data>) {
            return value.As<DataPtr>() ? *value.As<DataPtr>() : BoxPlain(value);
        } else {
            if constexpr (requires { sizeof(Class); })
                if constexpr (std::is_base_of_v<Asset, Class>)
                    if (const auto* path = value.As<std::string>()) return AssetAt<Class>(*path);
            void* const object = FindObject(value, TypeOf<Class>());
            const std::shared_ptr<void> owner = object ? FindShared(value) : nullptr;
            if (!owner) throw WrongValue(value, "a shared " + ClassName(TypeOf<Class>()));
            return std::shared_ptr<T>(owner, static_cast<Class*>(object));
        }
    }
};

template <class T>
struct Convert<Ref<T>> {
    static Value To(const Ref<T>& ref) { return ref ? Refer(*ref) : Value(); }
    static Ref<T> From(const Value& value) { return static_cast<T*>(TakeObject(value, typeid(T))); }
};
template <class T>
requires std::is_class_v<T>
struct Convert<T*> {
    static Value To(T* object) { return object ? Refer(*object) : Value(); }
    static T* From(const Value& value) { return static_cast<T*>(TakeObject(value, TypeOf<T>())); }
};

/// A function on its way between C++ and scripts.
class Function : public Data {
public:
    virtual Value Call(std::span<const Value> arguments) = 0;
};

/// How std::function and Callback travel. References to objects stay references to them.
template <class Result, class... Args>
struct ConvertFunction {
    template <class T>
    static constexpr bool ByReference = std::is_reference_v<T>&& TravelsWhole<std::remove_cvref_t<T>>;

    template <class T>
    static Value Pass(const std::remove_reference_t<T>& argument) {
        if constexpr (ByReference<T>)
            return Refer(argument);
        else
            return ToValue(argument);
    }
    template <class T>
    static decltype(auto) Take(std::span<const Value> arguments, std::size_t index) {
        const Value value = index < arguments.size() ? arguments[index] : Value();
        if constexpr (ByReference<T>) {
            if (void* const object = TakeObject(value, typeid(T)))
                return static_cast<T>(*static_cast<std::remove_reference_t<T>*>(object));
            throw WrongValue(value, ClassName(typeid(T)));
        } else {
            return FromValue<T>(value);
        }
    }

    template <class Callable>
    struct Wrapped final : Function {
        explicit Wrapped(Callable wrapped) : callable(std::move(wrapped)) {}
        Value Call(std::span<const Value> arguments) override {
            return Apply(arguments, std::index_sequence_for<Args...>());
        }
        template <std::size_t... Index>
        Value Apply([[maybe_unused]] std::span<const Value> arguments, std::index_sequence<Index...>) {
            std::tuple<decltype(Take<Args>(arguments, Index))...> taken{Take<Args>(arguments, Index)...};
            if constexpr (std::is_void_v<Result>) {
                callable(std::get<Index>(taken)...);
                return {};
            } else {
                return ToValue(callable(std::get<Index>(taken)...));
            }
        }
        Callable callable;
    };

    template <class Callable>
    static Value To(Callable callable) {
        return callable ? Value(DataPtr(std::make_shared<Wrapped<Callable>>(std::move(callable)))) : Value();
    }
    static std::function<Result(Args...)> From(const Value& value) {
        if (value.IsNothing()) return {};
        auto function = FromValue<std::shared_ptr<Function>>(value);
        return [function](Args... args) -> Result {
            const std::array<Value, sizeof...(Args)> arguments{Pass<Args>(args)...};
            if constexpr (std::is_void_v<Result>)
                function->Call(arguments);
            else
                return FromValue<Result>(function->Call(arguments));
        };
    }
};
template <class Result, class... Args>
struct Convert<std::function<Result(Args...)>> : ConvertFunction<Result, Args...> {};
template <class... Args>
struct Convert<Callback<void(Args...)>> : ConvertFunction<void, Args...> {
    static Callback<void(Args...)> From(const Value& value) {
        if (value.IsNothing()) return {};
        return Callback<void(Args...)>::Unowned(ConvertFunction<void, Args...>::From(value));
    }
};

}  // namespace Engine
