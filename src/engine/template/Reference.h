#pragma once

#include <memory>
#include <typeinfo>
#include <vector>

#include "engine/object/Data.h"
#include "engine/object/Tracked.h"

namespace Engine {

class Value;

/// The object as one of its public base classes, or null: a dynamic_cast between classes known only at run time.
void* CastObject(void* object, const std::type_info& from, const std::type_info& to);

/// What a pointer type points to. For a class that was only declared it equals the class's type but knows no bases.
const std::type_info& Pointee(const std::type_info& pointer);

/// An object that a value refers to and does not hold: a subsystem, a record with other owners, or a plain C++
/// reference, which is good only while its Borrowing lasts.
class Reference final : public Box {
public:
    Reference(void* object, const std::type_info& type, const Tracked* tracked = nullptr)
        : _object(object), _type(type), _tracked(tracked) {}
    Reference(std::shared_ptr<void> object, const std::type_info& type)
        : _object(object.get()), _type(type), _owner(std::move(object)) {}

    const std::type_info& Type() const override { return _type; }
    void* Content() override { return _tracked.WasSet() && !_tracked ? nullptr : _object; }
    const std::shared_ptr<void>& Owner() const { return _owner; }

private:
    friend class Borrowing;

    void* _object;
    const std::type_info& _type;
    Ref<const Tracked> _tracked;
    std::shared_ptr<void> _owner;
};

/// Plain references and pointers to records may travel as values while a Borrowing is in use; when it ends they read
/// as gone. Without one they read as gone at once.
class Borrowing {
public:
    Borrowing() = default;
    Borrowing(const Borrowing&) = delete;
    Borrowing& operator=(const Borrowing&) = delete;
    ~Borrowing();

    /// While it lives, what is lent belongs to this borrowing.
    class Use {
    public:
        explicit Use(Borrowing& borrowing);
        ~Use();
        Use(const Use&) = delete;
        Use& operator=(const Use&) = delete;

    private:
        Borrowing* const _outer;
    };

    static DataPtr Lend(void* object, const std::type_info& type);

private:
    std::vector<std::shared_ptr<Reference>> _lent;
};

/// The class behind a pointer type, if some operation belongs to it, else the pointer type itself.
const std::type_info& FindClass(const std::type_info& pointer);
/// The class T, which may be only declared where this is used. Then values can be passed on and back; scripts can look
/// inside if the class has operations.
template <class T>
const std::type_info& TypeOf() {
    if constexpr (requires { sizeof(T); })
        return typeid(T);
    else
        return FindClass(typeid(T*));
}

/// The value for an object of any class: scene objects and components as such, others as a Reference.
Value ReferTo(void* object, const std::type_info& type);

/// The object that the value names as an object of this class, or null when it is something else or gone. A component
/// may be named by its object, and an object by any of its components.
void* FindObject(const Value& value, const std::type_info& wanted);
/// Whether the value was an object that no longer exists.
bool IsGone(const Value& value);
/// Like FindObject, but throws WrongValue when the value is something else. Nothing, or a scene object or component
/// that is gone, is null.
void* TakeObject(const Value& value, const std::type_info& wanted);
/// The same object as a tracked one, which it must be.
Tracked* TakeTracked(const Value& value, const std::type_info& wanted);

}  // namespace Engine
