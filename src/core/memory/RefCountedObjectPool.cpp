#include "core/memory/RefCountedObjectPool.h"

#include <mutex>
#include <stdexcept>
#include <typeindex>

#include "core/log/Debug.h"
#include "core/memory/ObjectPool.h"
#include "core/types/TypeName.h"
#include "engine/loop/Runtime.h"

namespace Utility::MemoryManagement {

struct RefCountedObjectPool::State {
    const std::type_info& type;
    const std::string typeName;
    ObjectPool<IRefCountedObject> objectPoolImpl;
    std::atomic<bool> closed = false;
};

RefCountedObjectPool::RefCountedObjectPool(const std::type_info& type, int size, Factory factory)
    : _state(new State{type, Core::DisplayName(type), {factory, size}}) {}
RefCountedObjectPool::~RefCountedObjectPool() = default;

IRefCountedObject& RefCountedObjectPool::Allocate() {
    if (IRefCountedObject* const object = _state->objectPoolImpl.Allocate().release()) return *object;
    throw std::logic_error("The pool of " + TypeName() + " cannot make an object");
}

void RefCountedObjectPool::Free(IRefCountedObject& object) {
    if (typeid(object) != _state->type)
        throw std::invalid_argument("The object belongs to another pool than that of " + TypeName());
    if (object.UseCount() != 0)
        CommonUtility::Debug::LogWarning("you should not free a object that useCount != 0 !!!!!");
    else if (_state->closed)
        delete &object;  // and with the last object this pool
    else
        _state->objectPoolImpl.Free(std::unique_ptr<IRefCountedObject>(&object));
}

const std::string& RefCountedObjectPool::TypeName() const {
    return _state->typeName;
}
int RefCountedObjectPool::UsableCount() const {
    return _state->objectPoolImpl.UsableCount();
}
int RefCountedObjectPool::ReservedCount() const {
    return _state->objectPoolImpl.Size();
}
void RefCountedObjectPool::SetReservedCount(int count) {
    _state->objectPoolImpl.SetSize(count);
}
int RefCountedObjectPool::CreatedObjectCount() const {
    return _state->objectPoolImpl.CreatedObjectCount();
}
int RefCountedObjectPool::AllocateCount() const {
    return _state->objectPoolImpl.AllocateCount();
}
int RefCountedObjectPool::FreeCount() const {
    return _state->objectPoolImpl.FreeCount();
}

void RefCountedObjectPool::Close() {
    _state->closed = true;
    _state->objectPoolImpl.Clear();
}

struct ObjectPoolManager::State {
    struct Entry {
        std::shared_ptr<RefCountedObjectPool> pool;
        std::atomic<RefCountedObjectPool*>& shortcut;
    };
    std::mutex lock;
    std::unordered_map<std::type_index, Entry> objectPools;
};

ObjectPoolManager::ObjectPoolManager() : _state(new State) {}

ObjectPoolManager::~ObjectPoolManager() {
    for (const auto& [type, entry] : _state->objectPools) {
        entry.shortcut = nullptr;
        entry.pool->Close();
    }
}

ObjectPoolManager& ObjectPoolManager::Instance() {
    if (Engine::Runtime* const runtime = Engine::Runtime::CurrentOrNull()) return runtime->Service<ObjectPoolManager>();
    // Never ended: idle objects would outlive the other statics that they know.
    static ObjectPoolManager& withoutRuntime = *new ObjectPoolManager;
    return withoutRuntime;
}

RefCountedObjectPool* ObjectPoolManager::FindPool(const std::type_info& type) const {
    const std::lock_guard guard(_state->lock);
    const auto found = _state->objectPools.find(type);
    return found == _state->objectPools.end() ? nullptr : found->second.pool.get();
}

RefCountedObjectPool& ObjectPoolManager::CreatePool(const std::type_info& type, int size,
                                                    RefCountedObjectPool::Factory factory,
                                                    std::atomic<RefCountedObjectPool*>& shortcut) {
    const std::lock_guard guard(_state->lock);
    const auto found = _state->objectPools.find(type);
    if (found != _state->objectPools.end()) return *found->second.pool;
    auto pool = std::make_shared<RefCountedObjectPool>(type, size, factory);
    shortcut.store(pool.get(), std::memory_order_release);
    return *_state->objectPools.emplace(type, State::Entry{std::move(pool), shortcut}).first->second.pool;
}

std::vector<std::shared_ptr<RefCountedObjectPool>> ObjectPoolManager::GetPools() const {
    const std::lock_guard guard(_state->lock);
    std::vector<std::shared_ptr<RefCountedObjectPool>> pools;
    for (const auto& [type, entry] : _state->objectPools) pools.push_back(entry.pool);
    return pools;
}

}  // namespace Utility::MemoryManagement
