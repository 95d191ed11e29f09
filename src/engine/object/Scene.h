#pragma once

#include <functional>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/Callback.h"
#include "engine/object/SceneObject.h"

namespace Engine {

/// A named group of scene objects that is loaded and unloaded together.
class Scene {
public:
    const std::string& Name() const { return _name; }
    /// The roots, in sibling order.
    std::span<Transform* const> Roots() const { return _roots; }

private:
    friend class SceneObject;
    friend class Scenes;
    friend class Transform;

    explicit Scene(std::string name) : _name(std::move(name)) {}

    std::string _name;
    std::vector<Transform*> _roots;
    bool _asleep = false;  ///< being built or ended: what is made in it does not come to life
};

enum class LoadScene {
    Alone,   ///< ends all objects of the other scenes that are not marked to survive
    Beside,  ///< adds the scene to those that are loaded
};

/// A scene load under way. It ends in a later frame than the one in which it was asked for.
struct SceneLoad {
    float progress = 0;
    bool done = false;
    std::string error;       ///< empty unless the load failed; the loaded scenes are then as before
    Scene* scene = nullptr;  ///< once done without an error
    bool IsDone() const { return done; }
};

/// The loaded scenes. One of them is active: new objects without a parent go there.
class Scenes {
public:
    /// Fills an empty scene, whose objects come to life together when it is whole; throws when it cannot.
    using Builder = std::function<void(Scene&)>;

    explicit Scenes(Runtime& runtime);
    ~Scenes();

    /// Makes a scene known by name. Any other comes from its template: "Scenes/<name>.template" of the built-in
    /// content, or "<name>.template" of a loaded bundle.
    void Define(std::string name, Builder build);

    std::shared_ptr<const SceneLoad> Load(std::string name, LoadScene how);
    /// Ends the scene's objects at once. The active scene and the surviving one cannot be unloaded.
    void Unload(Scene& scene);

    Scene& Active() const { return *_active; }
    void SetActive(Scene& scene);
    /// Raised with the old and the new active scene.
    CallbackList<Scene&, Scene&> onActiveChanged;

    std::span<const std::unique_ptr<Scene>> All() const { return _scenes; }
    Scene* Find(std::string_view name) const;
    /// Holds the objects that outlive scene loads.
    Scene& Surviving() const { return *_surviving; }

    // Searches all loaded scenes; inactive objects are passed over.
    template <class T>
    T* FindFirst() const {
        T* found = nullptr;
        Visit([&found](SceneObject& root) { return (found = root.GetInChildren<T>()) != nullptr; });
        return found;
    }
    template <class T>
    std::vector<T*> FindAll() const {
        std::vector<T*> found;
        Visit([&found](SceneObject& root) {
            for (T* match : root.GetAllInChildren<T>()) found.push_back(match);
            return false;
        });
        return found;
    }
    /// By name, or by a path of names that starts at a root ("/Canvas/Panel") or anywhere ("Panel/Title").
    SceneObject* FindObject(std::string_view name) const;
    std::vector<SceneObject*> FindAllWithTag(std::string_view tag) const;

private:
    friend class Runtime;
    friend class SceneObject;

    struct Request {
        std::string name;
        LoadScene how;
        std::shared_ptr<SceneLoad> load;
        std::uint64_t frame;
    };

    /// Visits the active roots until one says true.
    void Visit(const std::function<bool(SceneObject& root)>& visit) const;
    void FinishLoads();
    Builder FindBuilder(const std::string& name) const;
    void Finish(const Request& request);
    /// Wakes the objects of a scene that was built.
    void Wake(Scene& scene);
    void EndObjects(const std::vector<Scene*>& scenes);
    void Drop(const std::vector<Scene*>& scenes);
    void EndAll();

    Runtime& _runtime;
    std::map<std::string, Builder> _builders;
    std::vector<std::unique_ptr<Scene>> _scenes;
    std::vector<std::unique_ptr<Scene>> _dropped;  ///< last as long as the memory of their objects
    std::vector<Request> _requests;
    Scene* _surviving;  ///< holds what outlives scene loads
    Scene* _active;
};

}  // namespace Engine
