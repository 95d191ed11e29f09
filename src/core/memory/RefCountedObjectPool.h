#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <utility>
#include <vector>

#include "core/memory/Counted.h"
#include "core/memory/ObjectPool.h"

namespace Utility::MemoryManagement {

/// What all pools of counted objects have in common, for the developer tools.
class IRefCountedObjectPool {
public:
    virtual ~IRefCountedObjectPool() = default;

    /// "Utility.UI.TextElementWrapper", "EventListener`1[PassDayEvent]".
    virtual const std::string& TypeName() const = 0;
    virtual int UsableCount() const = 0;
    /// How many idle objects the pool holds at most.
    virtual int ReservedCount() const = 0;
    virtual void SetReservedCount(int count) = 0;
    virtual int CreatedObjectCount() const = 0;
    virtual int AllocateCount() const = 0;
    virtual int FreeCount() const = 0;
    /// Takes an object that has no holders; others are refused with a warning. Throws std::invalid_argument when the
    /// object is of another class.
    virtual void Free(IRefCountedObject& object) = 0;

protected:
    friend class ObjectPoolManager;
    /// The runtime ends: the idle objects end now, the lent ones with their last holder.
    virtual void Close() = 0;
};

namespace Detail {
std::string PoolName(const std::type_info& type);
void WarnOfObjectInUse();
}  // namespace Detail

template <class T>
class RefCountedObjectPool final : public IRefCountedObjectPool,
                                   public std::enable_shared_from_this<RefCountedObjectPool<T>> {
public:
    using Factory = typename ObjectPool<T>::Factory;

    RefCountedObjectPool(int size, Factory factory) : _objectPoolImpl(std::move(factory), size) {}

    /// The registered pool of the class, or null.
    static RefCountedObjectPool* Current() { return s_current.load(std::memory_order_acquire); }

    /// An object without holders.
    std::unique_ptr<T> Allocate() { return _objectPoolImpl.Allocate(); }

    void Free(T& object) {
        if (object.UseCount() != 0)
            Detail::WarnOfObjectInUse();
        else if (_closed)
            delete &object;  // and with the last object this pool
        else
            _objectPoolImpl.Free(std::unique_ptr<T>(&object));
    }
    void Free(IRefCountedObject& object) override {
        T* const own = dynamic_cast<T*>(&object);
        if (!own) throw std::invalid_argument("The object belongs to another pool than " + TypeName());
        Free(*own);
    }

    const std::string& TypeName() const override { return _typeName; }
    int UsableCount() const override { return _objectPoolImpl.UsableCount(); }
    int ReservedCount() const override { return _objectPoolImpl.Size(); }
    void SetReservedCount(int count) override { _objectPoolImpl.SetSize(count); }
    int CreatedObjectCount() const override { return _objectPoolImpl.CreatedObjectCount(); }
    int AllocateCount() const override { return _objectPoolImpl.AllocateCount(); }
    int FreeCount() const override { return _objectPoolImpl.FreeCount(); }

private:
    friend class ObjectPoolManager;

    void Close() override {
        s_current = nullptr;
        _closed = true;
        _objectPoolImpl.Clear();
    }

    static inline std::atomic<RefCountedObjectPool*> s_current = nullptr;

    ObjectPool<T> _objectPoolImpl;
    const std::string _typeName = Detail::PoolName(typeid(T));
    std::atomic<bool> _closed = false;
};

/// The pools of all classes. Any thread may use it.
class ObjectPoolManager {
public:
    ObjectPoolManager() = default;
    ~ObjectPoolManager();

    static ObjectPoolManager& Instance();

    /// The pool registered for the class, or null.
    template <class T>
    RefCountedObjectPool<T>* GetPool() const {
        return RefCountedObjectPool<T>::Current();
    }
    /// The pool registered for the class; a new one when there is none.
    template <class T>
    RefCountedObjectPool<T>& CreatePool(int size, typename RefCountedObjectPool<T>::Factory factory) {
        const std::lock_guard guard(_lock);
        if (auto* const pool = GetPool<T>()) return *pool;
        auto pool = std::make_shared<RefCountedObjectPool<T>>(size, std::move(factory));
        _objectPools.push_back(pool);
        RefCountedObjectPool<T>::s_current.store(pool.get(), std::memory_order_release);
        return *pool;
    }
    std::vector<std::shared_ptr<IRefCountedObjectPool>> GetPools() const;

private:
    mutable std::mutex _lock;
    std::vector<std::shared_ptr<IRefCountedObjectPool>> _objectPools;
};

}  // namespace Utility::MemoryManagement
