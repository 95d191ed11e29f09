/*
 * Keeps instances of templates for use again. Make creates and records one, GiveBack only queues
 * it, TakeBack parks it under the inactive root, and Reuse takes it out again. Two maps share the
 * state, from index to record and from path to indices, and must change together. An instance
 * whose record is gone is destroyed when it comes back.
 */
#include "resources/loading/InstancePool.h"

#include "core/singleton/CoreScriptLib.h"
#include "engine/loop/Runtime.h"
#include "engine/object/ShortLived.h"
#include "engine/object/Transform.h"
#include "engine/template/Template.h"
#include "resources/loading/ReuseableSceneObject.h"

namespace Utility::Resource {

InstancePool::InstancePool(Engine::SceneObject& owner)
    : _poolRootObject(Engine::SceneObject::Create("PoolRoot", &owner)) {
    _poolRootObject->SetActive(false);
}

InstancePool::InstanceRecord* InstancePool::Find(const ReuseableSceneObject& instance) {
    const auto found = _indexToInstanceRecordMap.find(instance.Index());
    // The address is compared too, so an instance that merely bears a known index is not taken for
    // the recorded one.
    return found != _indexToInstanceRecordMap.end() && &found->second.ReusableObject == &instance ? &found->second
                                                                                                  : nullptr;
}

Engine::SceneObject* InstancePool::Reuse(std::string_view path) {
    const auto instances = _pathToInstanceRecordMap.find(path);
    if (instances == _pathToInstanceRecordMap.end()) return nullptr;
    for (const std::int64_t index : instances->second) {
        InstanceRecord& record = _indexToInstanceRecordMap.at(index);
        if (record.IsUsing) continue;
        record.IsUsing = true;
        ReuseableSceneObject& instance = record.ReusableObject;
        Engine::SceneObject& object = instance.GetObject();
        object.BeginLoan();
        object.GetTransform().SetParent(nullptr, Engine::Keep::LocalPlacement);
        object.MoveToActiveScene();
        instance.OnReuse();
        return &object;
    }
    return nullptr;
}

Engine::SceneObject& InstancePool::Make(const std::string& path, const Engine::Template& original) {
    Engine::SceneObject& object = original.Instantiate();
    auto* instance = object.Get<ReuseableSceneObject>();
    if (!instance) instance = &CoreScriptLib::AddCoreScriptComponent<DefaultReuseableSceneObject>(object);
    instance->_index = _instanceIndex++;
    _indexToInstanceRecordMap.try_emplace(instance->_index, InstanceRecord{*instance, path});
    _pathToInstanceRecordMap[path].push_back(instance->_index);
    object.BeginLoan();
    return object;
}

void InstancePool::GiveBack(ReuseableSceneObject& instance) {
    // A second call before the next TakeBack does nothing, so an instance is queued once; TakeBack
    // clears the mark.
    if (std::exchange(instance._isGivenBack, true)) return;
    _waitToRecycleSceneObjects.push_back(Engine::Ref<ReuseableSceneObject>::Lasting(&instance));
}

void InstancePool::TakeBack() {
    // What is given back meanwhile comes with the next call.
    const Engine::ShortLivedList<Engine::Ref<ReuseableSceneObject>> returned(_waitToRecycleSceneObjects);
    _waitToRecycleSceneObjects.clear();
    for (auto instance = returned.rbegin(); instance != returned.rend(); ++instance) {
        // Empty when the instance was destroyed while it waited.
        if (!*instance) continue;
        (*instance)->_isGivenBack = false;
        Engine::SceneObject& object = (*instance)->GetObject();
        InstanceRecord* const record = Find(**instance);
        if (!record) {
            // Without a record, as after Drop, no Reuse could find it again.
            object.Destroy();
        } else if (record->IsUsing) {
            record->IsUsing = false;
            object.GetTransform().SetParent(&_poolRootObject->GetTransform(), Engine::Keep::LocalPlacement);
            object.EndLoan();
            // Comes last, when the object is parked and its record is free.
            object.GetRuntime().Guard("OnRecycle", [&] { (*instance)->OnRecycle(); });
        }
    }
}

void InstancePool::Forget(const ReuseableSceneObject& instance) {
    const InstanceRecord* const record = Find(instance);
    if (!record) return;
    // Done before the record goes, since the record's path names the list to clean.
    std::erase(_pathToInstanceRecordMap.at(record->Path), instance.Index());
    _indexToInstanceRecordMap.erase(instance.Index());
}

void InstancePool::Drop(const std::string& path) {
    const auto instances = _pathToInstanceRecordMap.find(path);
    if (instances == _pathToInstanceRecordMap.end()) return;
    // The entries of an object are gone before it is destroyed, so a Forget during the destruction
    // finds nothing to do. With indices 3 and 4, of which 4 is in use, 3 is destroyed here and 4
    // by TakeBack once it is given back.
    for (const std::int64_t index : std::exchange(instances->second, {})) {
        const auto dropped = _indexToInstanceRecordMap.extract(index);
        if (!dropped.mapped().IsUsing) dropped.mapped().ReusableObject.GetObject().Destroy();
    }
}

}  // namespace Utility::Resource
