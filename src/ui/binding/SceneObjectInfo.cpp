/*
 * Finds scene objects again from a stored path and sibling index. Objects become findable through
 * AddTrackingSceneObject, which files them under their path in a map shared through an engine
 * service, and ReconnectSceneData asks FindSceneObject to search that map.
 */
#include "ui/binding/SceneObjectInfo.h"

#include <algorithm>
#include <unordered_map>

#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

namespace Utility::UI {
namespace {

struct TrackedObjects {
    std::unordered_map<std::string, std::vector<Engine::Ref<Engine::SceneObject>>> pathToSceneObjectMap;
};

void Warn(std::string_view text) {
    Engine::Runtime::Current().GetLog().Write(Engine::LogLevel::Warning, text);
}

}  // namespace

SceneObjectInfo::SceneObjectInfo(Engine::SceneObject& object) {
    sceneObject = object;
    goPath = ORVUtility::PathOfSceneObject(object);
    childIndex = object.GetTransform().SiblingIndex();
}

bool SceneObjectInfo::ReconnectSceneData() {
    HOTFIX(ReconnectSceneData);
    // This test comes first, so a record without a path fails even if its object is known.
    if (goPath->empty()) {
        Warn("Scene Object Path is null");
        return false;
    }
    if (!sceneObject) sceneObject = ReferenceHelper::FindSceneObject(*this, true);
    return bool(sceneObject);
}

Engine::SceneObject* ReferenceHelper::FindSceneObject(const SceneObjectInfo& info, bool matchChildIndex) {
    HOTFIX_STATIC(ReferenceHelper, FindSceneObject, info, matchChildIndex);
    if (info.sceneObject) return info.sceneObject;
    auto& tracked = Engine::Service<TrackedObjects>().pathToSceneObjectMap;
    const auto found = tracked.find(info.goPath);
    if (found == tracked.end()) return nullptr;
    auto& objects = found->second;
    // Objects that are gone must leave the list before the search, because placeOf dereferences
    // each entry and front() is returned as a live object.
    std::erase_if(objects, [](const auto& object) { return !object; });
    if (objects.empty()) return nullptr;
    if (!matchChildIndex) return objects.front();

    const auto placeOf = [](const Engine::Ref<Engine::SceneObject>& object) {
        return object->GetTransform().SiblingIndex();
    };
    // With two objects of the same path at places 1 and 3, a childIndex of 3 gives the second. A
    // childIndex of 2 matches neither, so the warning shows 1 != 2 and the one tracked first is
    // returned.
    const auto same = std::ranges::find(objects, info.childIndex.Get(), placeOf);
    if (same != objects.end()) return *same;
    Warn(Core::Format("SceneObject {0} child index mismatched {1} != {2} but path match", info.goPath.Get(),
                      placeOf(objects.front()), info.childIndex.Get()));
    return objects.front();
}

void ReferenceHelper::AddTrackingSceneObject(Engine::SceneObject& object) {
    HOTFIX_STATIC(ReferenceHelper, AddTrackingSceneObject, object);
    // The key is the path at the time of this call, so an object that is renamed or moved later
    // stays under its old path.
    auto& objects = Engine::Service<TrackedObjects>().pathToSceneObjectMap[ORVUtility::PathOfSceneObject(object)];
    if (std::ranges::find(objects, &object, &Engine::Ref<Engine::SceneObject>::Get) == objects.end())
        objects.emplace_back(object);
}

void ReferenceHelper::ClearSceneObjectCache() {
    HOTFIX_STATIC(ReferenceHelper, ClearSceneObjectCache);
    Engine::Service<TrackedObjects>().pathToSceneObjectMap.clear();
}

}  // namespace Utility::UI
