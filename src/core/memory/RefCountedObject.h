#pragma once

#include <atomic>
#include <concepts>
#include <memory>

#include "core/memory/Counted.h"
#include "core/memory/RefCountedObjectPool.h"

namespace Utility::MemoryManagement {

/// Whether counted objects are pooled at all; for the whole process.
inline std::atomic<bool> USE_POOL = true;

/// The counting, apart from the class that is counted.
template <std::derived_from<IRefCountedObject> Interface>
class CountedBase : public Interface {
public:
    CountedBase(const CountedBase&) = delete;
    CountedBase& operator=(const CountedBase&) = delete;

    int UseCount() const final { return _useCount; }
    void Retain() final { ++_useCount; }
    void Release() final {
        if (_useCount == 0) return;
        --_useCount;
        OnRelease();
    }

protected:
    CountedBase() = default;

    /// Runs at every release. Overrides call the base, which sends an object without holders home.
    virtual void OnRelease() {
        if (_useCount > 0) return;
        if (_poolObj && UsesPool())
            _poolObj->Free(*this);
        else
            delete this;
    }
    static bool UsesPool() {
        if constexpr (requires { Interface::AlwaysPooled; }) return true;
        return USE_POOL.load(std::memory_order_relaxed);
    }
    void TakeFrom(RefCountedObjectPool& pool) {
        if (!_poolObj) _poolObj = pool.shared_from_this();
    }

private:
    int _useCount = 0;
    std::shared_ptr<RefCountedObjectPool> _poolObj;
};

/// Base of the pooled, counted classes. T is the deriving class; Interface is what it is to others.
///
///     class Shell : public RefCountedObject<Shell> {
///     public:
///         int damage = 0;
///         static Counted<Shell> Allocate(int damage) {
///             auto shell = RefCountedObject::Allocate();
///             shell->damage = damage;
///             return shell;
///         }
///     };
///
/// An object keeps its field values in the pool, so Allocate writes every field that anybody reads. The pool has room
/// for 10 objects, or for `static constexpr int ReserveSize` of the class.
template <class T, std::derived_from<IRefCountedObject> Interface = IRefCountedObject>
class RefCountedObject : public CountedBase<Interface> {
public:
    /// How many idle objects the pool of the class holds at most.
    static void SetReserveSize(int size) { Pool().SetReservedCount(size); }

protected:
    /// An object with one holder.
    static Counted<T> Allocate() {
        if (!RefCountedObject::UsesPool()) return Counted<T>(new T);
        RefCountedObjectPool& pool = Pool();
        T& object = static_cast<T&>(pool.Allocate());
        static_cast<RefCountedObject&>(object).TakeFrom(pool);
        return Counted<T>(&object);
    }

private:
    static RefCountedObjectPool& Pool() {
        if (auto* const pool = s_pool.load(std::memory_order_acquire)) return *pool;
        int size = 10;
        if constexpr (requires { T::ReserveSize; }) size = T::ReserveSize;
        return ObjectPoolManager::Instance().CreatePool(
            typeid(T), size, [] { return std::unique_ptr<IRefCountedObject>(new T); }, s_pool);
    }

    /// Null until the first use and again when the runtime has ended.
    static inline std::atomic<RefCountedObjectPool*> s_pool = nullptr;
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
