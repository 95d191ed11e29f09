#pragma once

#include <atomic>
#include <concepts>
#include <memory>

#include "core/memory/Counted.h"
#include "core/memory/RefCountedObjectPool.h"

namespace Utility::MemoryManagement {

/// Whether counted objects are pooled at all; for the whole process.
inline std::atomic<bool> USE_POOL = true;

/// Base of the pooled, counted classes. T is the deriving class; Interface is what it is to others.
///
///     class PassDayEvent : public RefCountedObject<PassDayEvent> {
///     public:
///         int Day = 0;
///         static Counted<PassDayEvent> Allocate(int day) {
///             auto event = RefCountedObject::Allocate();
///             event->Day = day;
///             return event;
///         }
///     };
///
/// An object keeps its field values in the pool, so Allocate writes every field that anybody reads.
///
/// The pool has room for 10 objects, or for `static constexpr int ReserveSize` of the class. Objects are made by the
/// default constructor, or by `static std::unique_ptr<T> Make()` of the class.
template <class T, std::derived_from<IRefCountedObject> Interface = IRefCountedObject>
class RefCountedObject : public Interface {
public:
    RefCountedObject(const RefCountedObject&) = delete;
    RefCountedObject& operator=(const RefCountedObject&) = delete;

    int UseCount() const override { return _useCount; }
    void Retain() override { ++_useCount; }
    void Release() override {
        if (_useCount == 0) return;
        --_useCount;
        OnRelease();
    }

    /// How many idle objects the pool of the class holds at most.
    static void SetReserveSize(int size) { Pool().SetReservedCount(size); }

protected:
    RefCountedObject() = default;
    virtual ~RefCountedObject() = default;

    /// An object with one holder.
    static Counted<T> Allocate() {
        if (!UsesPool()) return Counted<T>(MakeObject().release());
        RefCountedObjectPool<T>& pool = Pool();
        T* const object = pool.Allocate().release();
        RefCountedObject& base = *object;
        if (!base._poolObj) base._poolObj = pool.shared_from_this();
        return Counted<T>(object);
    }

    /// Runs at every release. Overrides call the base, which sends an object without holders home.
    virtual void OnRelease() {
        if (_useCount > 0) return;
        if (_poolObj && UsesPool())
            _poolObj->Free(*this);
        else
            delete this;
    }

private:
    static bool UsesPool() {
        if constexpr (requires { Interface::AlwaysPooled; }) return true;
        return USE_POOL.load(std::memory_order_relaxed);
    }
    static std::unique_ptr<T> MakeObject() {
        if constexpr (requires { T::Make(); })
            return T::Make();
        else
            return std::unique_ptr<T>(new T);
    }
    static RefCountedObjectPool<T>& Pool() {
        if (auto* const pool = RefCountedObjectPool<T>::Current()) return *pool;
        int size = 10;
        if constexpr (requires { T::ReserveSize; }) size = T::ReserveSize;
        return ObjectPoolManager::Instance().CreatePool<T>(size, &MakeObject);
    }

    int _useCount = 0;
    std::shared_ptr<RefCountedObjectPool<T>> _poolObj;
};

/// Something that a routine can wait for: `co_await request;`.
class IYieldable : public IRefCountedObject {
public:
    static constexpr bool AlwaysPooled = true;
    virtual bool IsDone() const = 0;
};

/// A counted object that a routine can wait for. It is pooled even while USE_POOL is off.
template <class T, std::derived_from<IYieldable> Interface = IYieldable>
using YieldableRefCountedObject = RefCountedObject<T, Interface>;

}  // namespace Utility::MemoryManagement
