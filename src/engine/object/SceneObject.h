#pragma once

#include <concepts>
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/ComponentClass.h"

namespace Engine {

class Scene;

enum class Inactive { Skip, Include };

/// A thing in a scene: a name, a transform, components and children.
///
/// An object belongs to its parent, or to its scene when it has none. Everybody else holds a Ref.
class SceneObject final : public Object {
public:
    /// A new object below the parent, or at the root of the active scene.
    static SceneObject& Create(std::string name, SceneObject* parent = nullptr);

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }

    std::string tag;
    /// Decides which cameras see the object and which ray casts hit it; from 0 to 31.
    int layer = 0;
    /// Gives the object and everything below it a layer.
    void SetLayerOfTree(int newLayer);

    Runtime& GetRuntime() const { return _runtime; }
    Scene& GetScene() const { return *_scene; }
    /// Keeps the object's whole tree alive when a scene is loaded alone.
    void SurviveSceneLoads();
    /// Moves the object's whole tree to the active scene, with which it ends.
    void MoveToActiveScene();

    Transform& GetTransform() const { return *_transform; }
    SceneObject* Parent() const;
    /// Replaces the plain transform by a special kind. Only before anything refers to the old one.
    template <std::derived_from<Transform> T>
    T& UseTransform();

    /// The object's own flag; see IsActive.
    bool IsActiveSelf() const { return _activeSelf; }
    /// Whether the object and all its parents are active.
    bool IsActive() const { return _active; }
    /// Runs the hooks of all components concerned inside the call, from this object down.
    void SetActive(bool active);

    /// Attaches a component together with the companions that its class requires.
    template <std::derived_from<Component> T>
    T& Add() {
        return static_cast<T&>(Add(ComponentClass::Of<T>()));
    }
    Component& Add(const ComponentClass& componentClass);

    // Searches by class, base class or interface. Results are in order: object before children, components as attached.
    template <class T>
    T* Get() const;
    template <class T>
    T& GetOrAdd();
    template <class T>
    std::vector<T*> GetAll() const;
    /// On this object and below it.
    template <class T>
    T* GetInChildren(Inactive inactive = Inactive::Skip) const;
    template <class T>
    std::vector<T*> GetAllInChildren(Inactive inactive = Inactive::Skip) const;
    /// On this object and above it.
    template <class T>
    T* GetInParents(Inactive inactive = Inactive::Skip) const;

    std::span<Component* const> Components() const { return _components; }

    /// A copy of the whole tree as it stands now, declared fields included; references inside the tree point into the
    /// copy.
    SceneObject& Clone(SceneObject* parent = nullptr) const;

    /// Children end with it.
    void DestroyNow() override;

    /// A pool lends the object's tree: references taken from now on read as empty after the next EndLoan.
    void BeginLoan();
    void EndLoan();

    /// Holds back all hooks of a tree while it is built, so that they find it whole: objects made below the root
    /// count as inactive until the assembly ends, then the hooks run from the root down.
    class Assembly {
    public:
        explicit Assembly(std::string name, SceneObject* parent = nullptr);
        ~Assembly();
        Assembly(const Assembly&) = delete;
        Assembly& operator=(const Assembly&) = delete;
        SceneObject& Root() const { return *_root; }

    private:
        SceneObject* _root;
        int _exceptions;
    };

private:
    friend class Component;
    friend class Runtime;
    friend class Scene;
    friend class Scenes;
    friend class Transform;

    SceneObject(Runtime& runtime, std::string name, SceneObject* parent);
    ~SceneObject() override;

    void ReplaceTransform(const ComponentClass& transformClass);
    Component& Attach(const ComponentClass& componentClass);
    void Prepare(Component& component, const ComponentClass& componentClass);
    /// Brings the components in line with the flags of this object and its parents.
    void UpdateActivity();
    void UpdateActing(Component& component);
    void MoveToScene(Scene& scene);
    void MoveWholeTreeTo(Scene& scene);
    void RunDestroyedHook(Component& component);
    void RunDestroyedHooks();
    void Bury();

    void ForTree(const std::function<void(SceneObject&)>& visit);

    /// Visits until one says true; answers whether one did.
    using Visit = std::function<bool(Component&)>;
    bool VisitOwn(const Visit& visit) const;
    bool VisitChildren(Inactive inactive, const Visit& visit) const;
    bool VisitParents(Inactive inactive, const Visit& visit) const;

    template <class T>
    static Visit FirstInto(T*& found) {
        return [&found](Component& component) { return (found = dynamic_cast<T*>(&component)) != nullptr; };
    }
    template <class T>
    static Visit AllInto(std::vector<T*>& found) {
        return [&found](Component& component) {
            if (T* match = dynamic_cast<T*>(&component)) found.push_back(match);
            return false;
        };
    }

    Runtime& _runtime;
    Scene* _scene;
    std::string _name;
    Transform* _transform = nullptr;
    std::vector<Component*> _components;
    bool _activeSelf = true;
    bool _active = false;
    bool _held = false;   ///< under assembly
    bool _ended = false;  ///< its end has begun
};

template <std::derived_from<Transform> T>
T& SceneObject::UseTransform() {
    ReplaceTransform(ComponentClass::Of<T>());
    return static_cast<T&>(*_transform);
}

template <class T>
T* SceneObject::Get() const {
    T* found = nullptr;
    VisitOwn(FirstInto(found));
    return found;
}

template <class T>
T& SceneObject::GetOrAdd() {
    T* found = Get<T>();
    return found ? *found : Add<T>();
}

template <class T>
std::vector<T*> SceneObject::GetAll() const {
    std::vector<T*> found;
    VisitOwn(AllInto(found));
    return found;
}

template <class T>
T* SceneObject::GetInChildren(Inactive inactive) const {
    T* found = nullptr;
    VisitChildren(inactive, FirstInto(found));
    return found;
}

template <class T>
std::vector<T*> SceneObject::GetAllInChildren(Inactive inactive) const {
    std::vector<T*> found;
    VisitChildren(inactive, AllInto(found));
    return found;
}

template <class T>
T* SceneObject::GetInParents(Inactive inactive) const {
    T* found = nullptr;
    VisitParents(inactive, FirstInto(found));
    return found;
}

template <class T>
T* Component::Get() const {
    return GetObject().Get<T>();
}

}  // namespace Engine
