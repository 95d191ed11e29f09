#include "engine/object/Scene.h"

#include <algorithm>
#include <stdexcept>

#include "engine/assets/Assets.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/template/Template.h"

namespace Engine {

Scenes::Scenes(Runtime& runtime) : _runtime(runtime) {
    _surviving = _scenes.emplace_back(new Scene("Surviving")).get();
    _active = _scenes.emplace_back(new Scene("Empty")).get();
}

Scenes::~Scenes() = default;

void Scenes::Define(std::string name, Builder build) {
    _builders.insert_or_assign(std::move(name), std::move(build));
}

std::shared_ptr<const SceneLoad> Scenes::Load(std::string name, LoadScene how) {
    auto load = std::make_shared<SceneLoad>();
    _requests.push_back({std::move(name), how, load, _runtime.Time().frame});
    return load;
}

void Scenes::FinishLoads() {
    // A finished scene may ask for the next one, which then waits for a later frame.
    while (!_requests.empty() && _requests.front().frame < _runtime.Time().frame) {
        const Request request = std::move(_requests.front());
        _requests.erase(_requests.begin());
        try {
            Finish(request);
        } catch (const std::exception& error) {
            request.load->error = error.what();
            _runtime.GetLog().Write(LogLevel::Error,
                                    "The scene \"" + request.name + "\" was not loaded: " + error.what());
        }
        request.load->progress = 1;
        request.load->done = true;
    }
}

Scenes::Builder Scenes::FindBuilder(const std::string& name) const {
    if (const auto defined = _builders.find(name); defined != _builders.end()) return defined->second;
    const auto found = _runtime.Service<Assets>().Find("Scenes/" + name + ".template", AssetKind::Of<Template>());
    if (!found) throw std::runtime_error("there is no scene of this name");
    return [scene = std::static_pointer_cast<Template>(found)](Scene&) { scene->Instantiate(); };
}

void Scenes::Finish(const Request& request) {
    const Builder build = FindBuilder(request.name);

    Scene& scene = *_scenes.emplace_back(new Scene(request.name));
    Scene& before = *_active;
    if (request.how == LoadScene::Alone) {
        std::vector<Scene*> old;
        for (const auto& loaded : _scenes)
            if (loaded.get() != _surviving && loaded.get() != &scene) old.push_back(loaded.get());
        for (Scene* ended : old) EndObjects(*ended);
    }
    // New objects go to the active scene.
    _active = &scene;
    try {
        build(scene);
    } catch (...) {
        _active = &before;
        Unload(scene);
        throw;
    }
    request.load->scene = &scene;
    if (request.how == LoadScene::Beside) {
        _active = &before;
        return;
    }
    onActiveChanged.Raise(before, scene);
    std::erase_if(_scenes, [&](const auto& loaded) { return loaded.get() != _surviving && loaded.get() != &scene; });
}

void Scenes::Unload(Scene& scene) {
    if (&scene == _active) throw std::logic_error("The active scene \"" + scene.Name() + "\" cannot be unloaded");
    EndObjects(scene);
    std::erase_if(_scenes, [&scene](const auto& loaded) { return loaded.get() == &scene; });
}

void Scenes::EndObjects(Scene& scene) {
    while (!scene._roots.empty()) scene._roots.front()->GetObject().DestroyNow();
}

void Scenes::EndAll() {
    for (std::size_t i = _scenes.size(); i-- > 0;) EndObjects(*_scenes[i]);
}

void Scenes::SetActive(Scene& scene) {
    if (&scene == _active) return;
    Scene& before = *_active;
    _active = &scene;
    onActiveChanged.Raise(before, scene);
}

Scene* Scenes::Find(std::string_view name) const {
    const auto found = std::ranges::find_if(_scenes, [name](const auto& scene) { return scene->Name() == name; });
    return found == _scenes.end() ? nullptr : found->get();
}

void Scenes::Visit(const std::function<bool(SceneObject&)>& visit) const {
    for (const auto& scene : _scenes)
        for (const Transform* root : scene->Roots())
            if (root->GetObject().IsActive() && visit(root->GetObject())) return;
}

SceneObject* Scenes::FindObject(std::string_view name) const {
    const bool fromRoot = name.starts_with('/');
    if (fromRoot) name.remove_prefix(1);
    const std::size_t slash = name.find('/');
    const std::string_view first = name.substr(0, slash);
    SceneObject* found = nullptr;
    const std::function<bool(SceneObject&)> search = [&](SceneObject& object) {
        if (!object.IsActive()) return false;
        if (object.Name() == first) {
            const Transform* match = slash == std::string_view::npos
                                         ? &object.GetTransform()
                                         : object.GetTransform().Find(name.substr(slash + 1));
            if (match && match->GetObject().IsActive()) {
                found = &match->GetObject();
                return true;
            }
        }
        return !fromRoot && std::ranges::any_of(object.GetTransform().Children(),
                                                [&](const Transform* child) { return search(child->GetObject()); });
    };
    Visit(search);
    return found;
}

SceneObject* Scenes::FindWithTag(std::string_view tag) const {
    const auto all = FindAllWithTag(tag);
    return all.empty() ? nullptr : all.front();
}

std::vector<SceneObject*> Scenes::FindAllWithTag(std::string_view tag) const {
    std::vector<SceneObject*> found;
    const std::function<bool(SceneObject&)> search = [&](SceneObject& object) {
        if (!object.IsActive()) return false;
        if (object.tag == tag) found.push_back(&object);
        for (const Transform* child : object.GetTransform().Children()) search(child->GetObject());
        return false;
    };
    Visit(search);
    return found;
}

}  // namespace Engine
