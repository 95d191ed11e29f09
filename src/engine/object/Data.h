#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>

namespace Engine {

/// Base of everything that travels as "any object": initial data of windows, message bodies, records.
/// Travels as DataPtr; a receiver tests its class with DataAs and its identity with ==.
class Data {
public:
    virtual ~Data() = default;
};
using DataPtr = std::shared_ptr<Data>;

/// Something that is no Data by itself, on its way as data.
class Box : public Data {
public:
    virtual const std::type_info& Type() const = 0;
    /// Null when it was a reference to something that is gone.
    virtual void* Content() = 0;
};

/// A plain value (number, text, enumeration, map, set) in a box.
template <class T>
class Boxed final : public Box {
public:
    explicit Boxed(T boxed) : value(std::move(boxed)) {}
    const std::type_info& Type() const override { return typeid(T); }
    void* Content() override { return &value; }

    T value;
};

/// The readable name of a class, as it stands in messages.
std::string ClassName(const std::type_info& type);

/// Data was taken as a class that it is not.
class WrongDataType : public std::runtime_error {
public:
    WrongDataType(const std::type_info& wanted, const Data* actual);
};

template <class T>
constexpr bool IsDataClass = std::is_base_of_v<Data, T>;

template <class T>
requires(!IsDataClass<T>) DataPtr MakeData(T value) {
    return std::make_shared<Boxed<T>>(std::move(value));
}
inline DataPtr MakeData(const char* text) {
    return MakeData(std::string(text));
}

/// The data as a T (a class derived from Data, or a boxed value), or null when it is something else.
template <class T>
T* DataAs(const DataPtr& data) {
    if constexpr (IsDataClass<T>) {
        return dynamic_cast<T*>(data.get());
    } else {
        auto* box = dynamic_cast<Boxed<T>*>(data.get());
        return box ? &box->value : nullptr;
    }
}

/// The data as a T; throws WrongDataType, which names both classes, when it is something else or nothing.
template <class T>
T& TakeData(const DataPtr& data) {
    if (T* value = DataAs<T>(data)) return *value;
    throw WrongDataType(typeid(T), data.get());
}

}  // namespace Engine
