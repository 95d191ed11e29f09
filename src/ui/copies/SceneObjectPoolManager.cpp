#include "ui/copies/SceneObjectPoolManager.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SceneObjectPoolManager);

int SceneObjectPoolManager::GetSceneObject(Engine::SceneObject* original, Engine::SceneObject*& sceneObject) {
    HOTFIX(GetSceneObject, original, sceneObject);
    sceneObject = nullptr;
    if (!original) return -1;
    PoolObjectInfo& info = _poolObjectInfos[original->GetId()];
    if (!info._reUseList.empty()) {
        const int index = info._reUseList.front();
        info._reUseList.pop_front();
        // It may have ended with its scene.
        if ((sceneObject = info._poolObjects[std::size_t(index)])) {
            sceneObject->SetActive(true);
            return index;
        }
    }
    sceneObject = &original->Clone();
    info._poolObjects.emplace_back(sceneObject);
    return int(info._poolObjects.size()) - 1;
}

bool SceneObjectPoolManager::ClaimSceneObject(Engine::SceneObject* original, int index) {
    HOTFIX(ClaimSceneObject, original, index);
    Engine::SceneObject* const sceneObject = GetSceneObjectByID(original, index);
    if (!sceneObject) return false;
    sceneObject->GetTransform().SetLocalPosition({});
    sceneObject->GetTransform().SetLocalRotation({});
    sceneObject->SetActive(false);
    _poolObjectInfos.at(original->GetId())._reUseList.push_back(index);
    return true;
}

Engine::SceneObject* SceneObjectPoolManager::GetSceneObjectByID(Engine::SceneObject* original, int index) const {
    HOTFIX(GetSceneObjectByID, original, index);
    const auto info = original ? _poolObjectInfos.find(original->GetId()) : _poolObjectInfos.end();
    if (info == _poolObjectInfos.end()) return nullptr;
    const auto& poolObjects = info->second._poolObjects;
    return index >= 0 && std::size_t(index) < poolObjects.size() ? poolObjects[std::size_t(index)].Get() : nullptr;
}

bool SceneObjectPoolManager::ClearPoolObjects(Engine::SceneObject* original) {
    HOTFIX(ClearPoolObjects, original);
    const auto info = original ? _poolObjectInfos.extract(original->GetId()) : decltype(_poolObjectInfos)::node_type();
    if (!info) return false;
    for (const auto& sceneObject : info.mapped()._poolObjects)
        if (sceneObject) sceneObject->Destroy();
    return true;
}
