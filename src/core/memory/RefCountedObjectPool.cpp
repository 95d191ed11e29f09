#include "core/memory/RefCountedObjectPool.h"

#include "core/log/Debug.h"
#include "core/types/TypeName.h"
#include "engine/loop/Runtime.h"

namespace Utility::MemoryManagement {

std::string Detail::PoolName(const std::type_info& type) {
    return Core::DisplayName(type);
}

void Detail::WarnOfObjectInUse() {
    CommonUtility::Debug::LogWarning("you should not free a object that useCount != 0 !!!!!");
}

ObjectPoolManager& ObjectPoolManager::Instance() {
    return Engine::Service<ObjectPoolManager>();
}

ObjectPoolManager::~ObjectPoolManager() {
    for (const auto& pool : _objectPools) pool->Close();
}

std::vector<std::shared_ptr<IRefCountedObjectPool>> ObjectPoolManager::GetPools() const {
    const std::lock_guard guard(_lock);
    return _objectPools;
}

}  // namespace Utility::MemoryManagement
