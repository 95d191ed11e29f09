#pragma once

#include <concepts>
#include <utility>

namespace Utility::MemoryManagement {

/// An object that counts its holders and goes back to its pool, or ends, with the last of them.
///
/// Hold it by a Counted, which counts by itself. One thread uses the object at a time; to hand it to another, pass it
/// through a locked queue.
class IRefCountedObject {
public:
    virtual ~IRefCountedObject() = default;

    virtual int UseCount() const = 0;
    virtual void Retain() = 0;
    /// Does nothing on an object without holders.
    virtual void Release() = 0;
};

/// A holder of a counted object.
template <class T>
class Counted {
public:
    Counted() = default;
    Counted(std::nullptr_t) {}
    explicit Counted(T* object) : _object(object) {
        if (_object) _object->Retain();
    }

    Counted(const Counted& other) : Counted(other._object) {}
    Counted(Counted&& other) noexcept : _object(std::exchange(other._object, nullptr)) {}
    template <class U>
    requires(std::convertible_to<U*, T*> && !std::same_as<U, T>) Counted(Counted<U> other)
    noexcept : _object(other.Detach()) {}
    Counted& operator=(Counted other) noexcept {
        std::swap(_object, other._object);
        return *this;
    }
    ~Counted() {
        if (_object) _object->Release();
    }

    T* Get() const { return _object; }
    T* operator->() const { return _object; }
    T& operator*() const { return *_object; }
    explicit operator bool() const { return _object != nullptr; }
    /// Hands this holder's count to the caller.
    T* Detach() { return std::exchange(_object, nullptr); }

    /// Lets a routine wait for the object; see YieldableRefCountedObject.
    bool IsDone() const requires requires(const T& object) { object.IsDone(); }
    { return !_object || _object->IsDone(); }

    friend bool operator==(const Counted&, const Counted&) = default;

private:
    T* _object = nullptr;
};

}  // namespace Utility::MemoryManagement
