#include "engine/template/Reference.h"

#include <cxxabi.h>

#include "engine/object/SceneObject.h"
#include "engine/template/Value.h"

namespace Engine {

namespace {

Borrowing* currentBorrowing = nullptr;

void* As(Object* object, const std::type_info& wanted) {
    return object ? CastObject(dynamic_cast<void*>(object), typeid(*object), wanted) : nullptr;
}

Object* FindInTree(Object& object, const std::type_info& wanted) {
    if (As(&object, wanted)) return &object;
    const auto* component = dynamic_cast<Component*>(&object);
    SceneObject& owner = component ? component->GetObject() : static_cast<SceneObject&>(object);
    if (component && As(&owner, wanted)) return &owner;
    for (Component* other : owner.Components())
        if (As(other, wanted)) return other;
    return nullptr;
}

}  // namespace

void* CastObject(void* object, const std::type_info& from, const std::type_info& to) {
    if (from == to) return object;
    // The runtime library's own way from a class to its bases, as a catch clause uses it.
    const auto* base = dynamic_cast<const abi::__class_type_info*>(&to);
    return base && from.__do_upcast(base, &object) ? object : nullptr;
}

const std::type_info& Pointee(const std::type_info& pointer) {
    return *static_cast<const abi::__pointer_type_info&>(pointer).__pointee;
}

Borrowing::~Borrowing() {
    for (const auto& reference : _lent) reference->_object = nullptr;
}

Borrowing::Use::Use(Borrowing& borrowing) : _outer(std::exchange(currentBorrowing, &borrowing)) {}
Borrowing::Use::~Use() {
    currentBorrowing = _outer;
}

DataPtr Borrowing::Lend(void* object, const std::type_info& type) {
    const auto reference = std::make_shared<Reference>(currentBorrowing ? object : nullptr, type);
    if (currentBorrowing) currentBorrowing->_lent.push_back(reference);
    return reference;
}

Value ReferTo(void* object, const std::type_info& type) {
    if (void* const engineObject = CastObject(object, type, typeid(Object)))
        return Value(Ref<Object>(static_cast<Object*>(engineObject)));
    if (void* const base = CastObject(object, type, typeid(Tracked))) {
        auto* const tracked = static_cast<Tracked*>(base);
        return Value(DataPtr(std::make_shared<Reference>(dynamic_cast<void*>(tracked), typeid(*tracked), tracked)));
    }
    return Value(Borrowing::Lend(object, type));
}

void* FindObject(const Value& value, const std::type_info& wanted) {
    if (const auto* ref = value.As<Ref<Object>>()) return *ref ? As(FindInTree(**ref, wanted), wanted) : nullptr;
    const auto* data = value.As<DataPtr>();
    if (!data || !*data) return nullptr;
    if (auto* box = dynamic_cast<Box*>(data->get()))
        if (void* const content = box->Content())
            if (void* const found = CastObject(content, box->Type(), wanted)) return found;
    Data& object = **data;
    return CastObject(dynamic_cast<void*>(&object), typeid(object), wanted);
}

bool IsGone(const Value& value) {
    if (const auto* ref = value.As<Ref<Object>>()) return !*ref;
    const auto* data = value.As<DataPtr>();
    auto* const box = data ? dynamic_cast<Box*>(data->get()) : nullptr;
    return box && !box->Content();
}

void* TakeObject(const Value& value, const std::type_info& wanted) {
    if (value.IsNothing()) return nullptr;
    if (const auto* ref = value.As<Ref<Object>>(); ref && !*ref) return nullptr;
    if (void* const found = FindObject(value, wanted)) return found;
    throw WrongValue(value, ClassName(wanted));
}

Tracked* TakeTracked(const Value& value, const std::type_info& wanted) {
    if (!TakeObject(value, wanted)) return nullptr;
    if (const auto* ref = value.As<Ref<Object>>()) return FindInTree(**ref, wanted);
    return static_cast<Tracked*>(TakeObject(value, typeid(Tracked)));
}

Value ShareObject(std::shared_ptr<void> object, const std::type_info& type) {
    if (void* const data = CastObject(object.get(), type, typeid(Data)))
        return Value(DataPtr(std::move(object), static_cast<Data*>(data)));
    return Value(DataPtr(std::make_shared<Reference>(std::move(object), type)));
}

std::shared_ptr<void> FindShared(const Value& value) {
    const auto* data = value.As<DataPtr>();
    if (!data) return nullptr;
    const auto* reference = dynamic_cast<Reference*>(data->get());
    return reference ? reference->Owner() : *data;
}

}  // namespace Engine
