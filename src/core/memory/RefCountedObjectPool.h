#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "core/memory/Counted.h"

namespace Utility::MemoryManagement {

/// The idle objects of one counted class. Any thread may use it.
class RefCountedObjectPool : public std::enable_shared_from_this<RefCountedObjectPool> {
public:
    using Factory = std::unique_ptr<IRefCountedObject> (*)();

    RefCountedObjectPool(const std::type_info& type, int size, Factory factory);
    ~RefCountedObjectPool();

    /// An object of the pool's class without holders.
    IRefCountedObject& Allocate();
    /// Takes an object that has no holders; others are refused with a warning. Throws std::invalid_argument when the
    /// object is of another class.
    void Free(IRefCountedObject& object);

    /// "Utility.UI.TextElementWrapper", "CommonUtility.EventSystem.EventListener`1[PassDayEvent]".
    const std::string& TypeName() const;
    int UsableCount() const;
    /// How many idle objects the pool holds at most.
    int ReservedCount() const;
    void SetReservedCount(int count);
    int CreatedObjectCount() const;
    int AllocateCount() const;
    int FreeCount() const;

private:
    friend class ObjectPoolManager;

    /// The runtime ends: the idle objects end now, the lent ones with their last holder.
    void Close();

    struct State;
    const std::unique_ptr<State> _state;
};

/// The pools of all classes, one each. Any thread may use it.
class ObjectPoolManager {
public:
    ObjectPoolManager();
    ~ObjectPoolManager();

    /// The runtime's. Pools that are first used without a runtime have another, and last as long as the process.
    static ObjectPoolManager& Instance();

    /// The pool registered for the class, or null.
    template <class T>
    RefCountedObjectPool* GetPool() const {
        return FindPool(typeid(T));
    }
    /// The pool registered for the class; a new one when there is none. `shortcut` leads to it as long as it is
    /// registered.
    RefCountedObjectPool& CreatePool(const std::type_info& type, int size, RefCountedObjectPool::Factory factory,
                                     std::atomic<RefCountedObjectPool*>& shortcut);
    std::vector<std::shared_ptr<RefCountedObjectPool>> GetPools() const;

private:
    RefCountedObjectPool* FindPool(const std::type_info& type) const;

    struct State;
    const std::unique_ptr<State> _state;
};

}  // namespace Utility::MemoryManagement
