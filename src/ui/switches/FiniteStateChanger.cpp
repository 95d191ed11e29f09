/*
 * Finds a state by name, then walks the objects of every state and switches each by whether the
 * chosen state has it.
 */
#include "ui/switches/FiniteStateChanger.h"

#include <set>
#include <stdexcept>

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(FiniteStateChanger);

void FiniteStateChanger::Change(const std::string& name) {
    HOTFIX(Change, name);
    _state = name;
    const FiniteStateInfo* chosen = nullptr;
    for (const auto& info : _infos)
        if (!chosen && info->state.Get() == name) chosen = &info.Get();
    if (!chosen) throw std::invalid_argument(Core::Format("錯誤的狀態名稱[{0}]", name));

    // Collected first, so that an object shared by several states gets the same answer at each
    // mention: with A in "x" and "y", Change("x") keeps it on both times.
    std::set<const Engine::SceneObject*> visibleObjects;
    for (const auto& sceneObject : chosen->sceneObjects) visibleObjects.insert(sceneObject);
    for (const auto& info : _infos)
        for (const auto& sceneObject : info->sceneObjects)
            SceneObjectExtensionMethods::SetActiveSafe(sceneObject, visibleObjects.contains(sceneObject));
}
