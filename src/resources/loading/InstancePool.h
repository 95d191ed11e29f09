#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/object/SceneObject.h"

namespace Engine {
class Template;
}

namespace Utility::Resource {

class ReuseableSceneObject;

/// The instances of templates, each lent to one user at a time. Idle ones wait below an inactive object.
class InstancePool {
public:
    /// The object below which the idle instances wait belongs to `owner`.
    explicit InstancePool(Engine::SceneObject& owner);

    /// An idle instance of the path's template, lent anew, or null.
    Engine::SceneObject* Reuse(std::string_view path);
    Engine::SceneObject& Make(const std::string& path, const Engine::Template& original);

    /// The instance comes back with the next TakeBack, however often it is given back until then.
    void GiveBack(ReuseableSceneObject& instance);
    void TakeBack();

    /// The instance is then like any other object.
    void Forget(const ReuseableSceneObject& instance);
    /// Idle instances end at once, lent ones when they are given back.
    void Drop(const std::string& path);

    int TypeCount() const { return int(_pathToInstanceRecordMap.size()); }
    int Count() const { return int(_indexToInstanceRecordMap.size()); }

private:
    struct InstanceRecord {
        ReuseableSceneObject& ReusableObject;  ///< forgets itself when it ends
        std::string Path;
        bool IsUsing = true;
    };
    InstanceRecord* Find(const ReuseableSceneObject& instance);

    const Engine::Ref<Engine::SceneObject> _poolRootObject;
    std::unordered_map<std::int64_t, InstanceRecord> _indexToInstanceRecordMap;
    /// In the order of making.
    std::map<std::string, std::vector<std::int64_t>, std::less<>> _pathToInstanceRecordMap;
    std::int64_t _instanceIndex = 0;
    std::vector<Engine::Ref<ReuseableSceneObject>> _waitToRecycleSceneObjects;
};

}  // namespace Utility::Resource
