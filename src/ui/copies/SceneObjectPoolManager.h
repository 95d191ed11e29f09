#pragma once

#include <deque>
#include <unordered_map>
#include <vector>

#include "core/singleton/Singleton.h"

/// Lends copies of scene objects and takes them back for the next borrower. A copy is known by its template and its
/// index, which it keeps for good.
///
/// Whoever gives a copy back must not do so twice, or two borrowers will get it.
class SceneObjectPoolManager : public Singleton<SceneObjectPoolManager> {
public:
    /// Lends the copy that was given back first, or a new one at the root of the scene, and answers its index. Without
    /// a template there is no copy, and the answer is -1.
    int GetSceneObject(Engine::SceneObject* original, Engine::SceneObject*& sceneObject);
    /// Takes a copy back and switches it off. False when there is no such copy.
    bool ClaimSceneObject(Engine::SceneObject* original, int index);
    /// The copy, lent or not, or null.
    Engine::SceneObject* GetSceneObjectByID(Engine::SceneObject* original, int index) const;
    /// Destroys all copies of a template, also those that are lent. False when it never had any.
    bool ClearPoolObjects(Engine::SceneObject* original);

private:
    struct PoolObjectInfo {
        std::vector<Engine::Ref<Engine::SceneObject>> _poolObjects;  ///< by index
        std::deque<int> _reUseList;                                  ///< given back, the oldest first
    };

    std::unordered_map<Engine::Object::Id, PoolObjectInfo> _poolObjectInfos;  ///< by template
};
