/*
 * Gathers singleton objects below one root object, which is found by name or else created to
 * survive scene loads.
 */
#include "core/singleton/Singleton.h"

#include "engine/object/Transform.h"

Engine::SceneObject& SingletonBase::UseRootSceneObject() {
    static Engine::Ref<Engine::SceneObject> root;
    if (root) return *root;
    // An empty reference leads to a search by name first, so a root that exists is taken up again.
    root = Engine::Runtime::Current().GetScenes().FindObject(SingletonUseKey);
    if (!root) {
        root = Engine::SceneObject::Create(SingletonUseKey);
        root->SurviveSceneLoads();
    }
    return *root;
}

void SingletonBase::Settle(const std::string& className) {
    GetObject().SetName("(singleton) " + className);
    Engine::Transform& root = UseRootSceneObject().GetTransform();
    if (GetTransform().Parent() != &root) GetTransform().SetParent(&root);
}
