#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/object/Callback.h"
#include "engine/object/SceneObject.h"
#include "engine/template/Enumerators.h"
#include "engine/template/FieldOwner.h"
#include "engine/template/Value.h"

namespace Engine {

/// A plain record with declared fields of its own, for use inside a component's fields and lists.
class Record : public FieldOwner {};

/// Finds in the copy of a tree what corresponds to an object of the original; an object outside the tree is itself.
using Redirect = std::function<Object*(Object* original)>;

/// What kind of thing a field holds; for a list, each of its entries.
struct FieldShape {
    enum class Holds { Value, Reference, Record, Event };
    Holds holds = Holds::Value;
    bool isList = false;
};

/// One thing about a component that a scene or template may set: declared once as a member of the component, known by
/// name to templates, cloning, the developer tools and tests.
class FieldBase {
public:
    std::string_view Name() const { return _name; }
    FieldBase* Next() const { return _next; }
    FieldOwner& Owner() const;

    virtual Value Read() const = 0;
    /// Throws WrongValue when the value does not fit.
    virtual void Write(const Value& value) = 0;
    /// Takes over what the same field of another object of this class holds.
    virtual void CopyFrom(const FieldBase& original, const Redirect& redirect) = 0;

    /// Makes what a field without a value needs to work: the object that it refers to, the records that it must have.
    /// `host` is the object of the component that declares it.
    virtual void Supply([[maybe_unused]] SceneObject& host) {}
    /// The records inside: itself for a record, its elements for a list.
    virtual std::vector<FieldOwner*> Records() { return {}; }
    /// What the field holds or refers to; the elements' type for a list.
    virtual const std::type_info& Type() const = 0;
    virtual FieldShape Shape() const { return {}; }
    /// Of a list, which grows to have it; null for other fields.
    virtual FieldBase* Entry([[maybe_unused]] std::size_t index) { return nullptr; }

    FieldBase& operator=(const FieldBase&) { return *this; }

protected:
    FieldBase(FieldOwner* owner, std::string_view name);
    /// A copied record's fields belong to the copy.
    FieldBase(const FieldBase& original);
    virtual ~FieldBase() = default;

private:
    void Enrol();

    std::string_view _name;
    FieldBase* _next = nullptr;
    std::ptrdiff_t _fromOwner;  ///< where this stands inside its owner
};

/// Whether a field of type T holds the value itself; all other types are scene objects, components and their
/// interfaces, to which the field refers. Those need not be complete where the field is declared.
template <class T>
constexpr bool HoldsValue = std::is_arithmetic_v<T> || std::is_enum_v<T>;
template <>
inline constexpr bool HoldsValue<Value> = true;
template <>
inline constexpr bool HoldsValue<std::string> = true;
template <>
inline constexpr bool HoldsValue<NameId> = true;
template <>
inline constexpr bool HoldsValue<Vector2> = true;
template <>
inline constexpr bool HoldsValue<Vector3> = true;
template <>
inline constexpr bool HoldsValue<Vector4> = true;
template <>
inline constexpr bool HoldsValue<Quaternion> = true;
template <>
inline constexpr bool HoldsValue<Color> = true;
template <>
inline constexpr bool HoldsValue<Rect> = true;
template <>
inline constexpr bool HoldsValue<Bounds> = true;
template <class T>
constexpr bool HoldsValue<std::shared_ptr<T>> = true;
template <class T>
constexpr bool HoldsValue<std::vector<T>> = true;

template <class T>
concept RecordClass = requires {
    sizeof(T);
}
&&std::is_base_of_v<Record, T>;

/// The tag of the objects that had to be made for a field, since none bore its name.
constexpr const char* MadeUpTag = "MadeUp";

/// A text that is none of an enumeration's names.
struct UnknownEnumerator : WrongValue {
    UnknownEnumerator(const std::string& text, std::span<const EnumEntry> entries);
    std::string name;
    std::vector<std::string> known;
};
/// The number for the name of an enumerator; any other value stays as it is. Throws UnknownEnumerator.
Value NumberOfEnumerator(const Value& value, std::vector<EnumEntry> (*enumerators)());

/// What becomes of a reference that neither code nor a template sets.
enum class Unset { Supplied, StaysEmpty };

/// A number, text, colour, asset or other value.
template <class T>
class Field final : public FieldBase {
    static_assert(HoldsValue<T>);

public:
    Field(FieldOwner* owner, std::string_view name, T initial = {})
        : FieldBase(owner, name), _value(std::move(initial)) {}
    Field(const Field&) = default;
    Field& operator=(const Field& other) = default;
    Field& operator=(T value) {
        _value = std::move(value);
        return *this;
    }

    /// Sets the value and tells whether it was another one before.
    bool Change(const T& value) {
        if (_value == value) return false;
        _value = value;
        return true;
    }

    const T& Get() const { return _value; }
    T& Get() { return _value; }
    operator const T&() const { return _value; }
    T* operator->() { return &_value; }
    const T* operator->() const { return &_value; }

    const std::type_info& Type() const override { return typeid(T); }
    Value Read() const override { return ToValue(_value); }
    void Write(const Value& value) override {
        if constexpr (std::is_enum_v<T>)
            _value = FromValue<T>(NumberOfEnumerator(value, &EnumeratorsOf<T>));
        else
            _value = FromValue<T>(value);
    }
    void CopyFrom(const FieldBase& original, const Redirect&) override {
        _value = static_cast<const Field&>(original)._value;
    }

private:
    T _value;
};

/// What all fields that refer to an object share. It knows their class only at run time: g++ compiles a field's virtual
/// methods in every file that sees its declaration, where the class may be only declared.
class ReferenceField : public FieldBase {
public:
    const std::type_info& Type() const final { return _type; }
    FieldShape Shape() const final { return {FieldShape::Holds::Reference}; }
    Value Read() const final;
    void Write(const Value& value) final;
    void CopyFrom(const FieldBase& original, const Redirect& redirect) final;
    void Supply(SceneObject& host) final;

protected:
    /// Ties a method of the field's owner to the object for as long as the field refers to it.
    using Bind = std::function<std::uint64_t(void* object, FieldOwner& owner)>;
    using Unbind = void (*)(void* object, std::uint64_t id);

    ReferenceField(FieldOwner* owner, std::string_view name, const std::type_info& pointer, Unset unset);
    ReferenceField(FieldOwner* owner, std::string_view name, const std::type_info& pointer, Bind bind, Unbind unbind);
    ~ReferenceField() override;

    void* Address() const { return _tracked ? _object : nullptr; }
    /// Null, or an object of another class, empties the field.
    void Set(Tracked* tracked);

private:
    struct Binding;

    const std::type_info& _type;
    Ref<Tracked> _tracked;
    void* _object = nullptr;   ///< the same as an object of the field's class
    bool _staysEmpty = false;  ///< set to nothing on purpose
    std::unique_ptr<Binding> _binding;
};

/// A scene object or component, or an interface that components implement. Reads as null when it is unset or gone.
///
/// A third argument binds a method to what the widget is about: the click of a button, the value of a slider.
template <class T>
requires(!HoldsValue<T> && !RecordClass<T>) class Field<T> final : public ReferenceField {
public:
    Field(FieldOwner* owner, std::string_view name, Unset unset = Unset::Supplied)
        : ReferenceField(owner, name, typeid(T*), unset) {}
    template <class Owner, class Result, class Class, class... Args>
    Field(Owner* owner, std::string_view name, Result (Class::*handler)(Args...))
        : ReferenceField(
              owner, name, typeid(T*),
              [handler](void* widget, FieldOwner& receiver) {
                  Class* const target = static_cast<Owner*>(&receiver);
                  return static_cast<T*>(widget)->MainEvent().Add(target, handler);
              },
              [](void* widget, std::uint64_t id) { static_cast<T*>(widget)->MainEvent().Remove(id); }) {}

    Field& operator=(T* object) {
        Set(dynamic_cast<Tracked*>(object));
        return *this;
    }
    Field& operator=(T& object) { return *this = &object; }

    T* Get() const { return static_cast<T*>(Address()); }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    operator T*() const { return Get(); }
    explicit operator bool() const { return Get() != nullptr; }
};

/// Sets one field by name. Throws WrongValue, which tells the field, when it is unknown or the value does not fit.
void WriteField(FieldOwner& record, std::string_view name, const Value& value);
/// The same while the game runs: the component hears of it (OnFieldSet).
void SetField(Component& component, std::string_view name, const Value& value);

// All declared fields of a record or component at once.
Value ReadRecord(const FieldOwner& record);
/// Sets the fields that the group names.
void WriteRecord(FieldOwner& record, const Value& value);
void CopyRecord(FieldOwner& copy, const FieldOwner& original, const Redirect& redirect);
void SupplyRecord(FieldOwner& record, SceneObject& host);

/// Not a concept, which would be silently false where the class is only declared.
template <class T>
inline constexpr bool IsRecord = std::is_base_of_v<Data, T>&& std::is_base_of_v<FieldOwner, T>;

/// An asset with declared fields may be named by its path or written out where it is used, as a group of its fields.
template <class T>
requires IsRecord<T>
struct Convert<std::shared_ptr<T>> {
    static Value To(const std::shared_ptr<T>& asset) { return asset ? Value(DataPtr(asset)) : Value(); }
    static std::shared_ptr<T> From(const Value& value) {
        if (value.IsNothing()) return nullptr;
        if (value.As<Value::Map>()) {
            auto asset = std::make_shared<T>();
            WriteRecord(*asset, value);
            return asset;
        }
        if constexpr (std::is_base_of_v<Asset, T>)
            if (const auto* path = value.As<std::string>()) return AssetAt<T>(*path);
        if (const auto* data = value.As<DataPtr>())
            if (auto content = std::dynamic_pointer_cast<T>(*data)) return content;
        throw WrongValue(value, ClassName(typeid(T)));
    }
};

/// A record with declared fields of its own.
template <RecordClass T>
class Field<T> final : public FieldBase {
public:
    Field(FieldOwner* owner, std::string_view name) : FieldBase(owner, name) {}

    T& Get() { return _record; }
    const T& Get() const { return _record; }
    T* operator->() { return &_record; }
    const T* operator->() const { return &_record; }
    T& operator*() { return _record; }
    const T& operator*() const { return _record; }

    const std::type_info& Type() const override { return typeid(T); }
    FieldShape Shape() const override { return {FieldShape::Holds::Record}; }
    Value Read() const override { return ReadRecord(_record); }
    void Write(const Value& value) override { WriteRecord(_record, value); }
    void CopyFrom(const FieldBase& original, const Redirect& redirect) override {
        CopyRecord(_record, static_cast<const Field&>(original)._record, redirect);
    }
    void Supply(SceneObject& host) override { SupplyRecord(_record, host); }
    std::vector<FieldOwner*> Records() override { return {&_record}; }

private:
    T _record;
};

/// A list of values, references or records. Code may rely on the least length: shorter lists are refused, and missing
/// ones are supplied with that many elements.
template <class T>
class FieldList final : public FieldBase {
    /// An element is a field with a name of its own ("slots2"), so that missing objects are supplied one by one.
    struct Element : Record {
        explicit Element(std::string name_) : name(std::move(name_)) {}
        const std::string name;
        Field<T> field{this, name};
    };
    using Elements = std::vector<std::unique_ptr<Element>>;

public:
    FieldList(FieldOwner* owner, std::string_view name, std::size_t leastLength = 0)
        : FieldBase(owner, name), _leastLength(leastLength) {}
    FieldList(const FieldList& other) : FieldBase(other), _leastLength(other._leastLength) { *this = other; }
    FieldList& operator=(const FieldList& other) {
        if (this != &other) CopyFrom(other, [](Object* same) { return same; });
        return *this;
    }

    std::size_t Size() const { return _elements.size(); }
    bool Empty() const { return _elements.empty(); }
    void Resize(std::size_t size) {
        while (_elements.size() < size) AddTo(_elements);
        _elements.resize(size);
    }
    /// Throws std::out_of_range past the end.
    Field<T>& operator[](std::size_t index) { return _elements.at(index)->field; }
    const Field<T>& operator[](std::size_t index) const { return _elements.at(index)->field; }
    Field<T>& Add() {
        Resize(Size() + 1);
        return _elements.back()->field;
    }

    /// Visits the elements as Field<T>.
    auto begin() { return Iterator<Elements>{&_elements, 0}; }
    auto end() { return Iterator<Elements>{&_elements, Size()}; }
    auto begin() const { return Iterator<const Elements>{&_elements, 0}; }
    auto end() const { return Iterator<const Elements>{&_elements, Size()}; }

    const std::type_info& Type() const override { return Pointee(typeid(T*)); }
    FieldShape Shape() const override {
        using Holds = FieldShape::Holds;
        return {HoldsValue<T> ? Holds::Value : RecordClass<T> ? Holds::Record : Holds::Reference, true};
    }
    FieldBase* Entry(std::size_t index) override {
        Resize(std::max(Size(), index + 1));
        return &_elements[index]->field;
    }
    Value Read() const override {
        Value::List list;
        for (const auto& element : _elements) list.push_back(element->field.Read());
        return Value(std::move(list));
    }
    void Write(const Value& value) override {
        const auto* list = value.template As<Value::List>();
        if (!list) throw WrongValue(value, "a list");
        if (list->size() < _leastLength) throw WrongValue(value, "a list of at least " + std::to_string(_leastLength));
        Elements elements;
        for (const Value& element : *list) {
            AddTo(elements);
            elements.back()->field.Write(element);
        }
        _elements = std::move(elements);
    }
    void CopyFrom(const FieldBase& original, const Redirect& redirect) override {
        const auto& list = static_cast<const FieldList&>(original);
        Resize(list.Size());
        for (std::size_t i = 0; i < Size(); ++i) _elements[i]->field.CopyFrom(list._elements[i]->field, redirect);
    }
    void Supply(SceneObject& host) override {
        Resize(std::max(Size(), _leastLength));
        for (const auto& element : _elements) element->field.Supply(host);
    }
    std::vector<FieldOwner*> Records() override {
        std::vector<FieldOwner*> records;
        if constexpr (RecordClass<T>)
            for (const auto& element : _elements) records.push_back(&element->field.Get());
        return records;
    }

private:
    void AddTo(Elements& elements) const {
        elements.push_back(std::make_unique<Element>(std::string(Name()) + std::to_string(elements.size() + 1)));
    }

    template <class List>
    struct Iterator {
        List* list;
        std::size_t index;
        auto& operator*() const { return (*list)[index]->field; }
        Iterator& operator++() {
            ++index;
            return *this;
        }
        bool operator==(const Iterator&) const = default;
    };

    std::size_t _leastLength;
    Elements _elements;
};

// The common fields are compiled once.
extern template class Field<bool>;
extern template class Field<int>;
extern template class Field<float>;
extern template class Field<std::string>;
extern template class Field<Vector2>;
extern template class Field<Vector3>;
extern template class Field<Color>;

}  // namespace Engine
