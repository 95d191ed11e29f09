/*
 * Loads, ends and searches scenes. A load is only queued when asked for; in a later frame
 * FinishLoads builds the new scene asleep, ends the old ones if it is to stand alone, and then
 * wakes it. The active scene is switched back and forth on the way, because it decides where new
 * objects land. Ended scenes are set aside rather than deleted, so references to them hold for a
 * while longer.
 */
#include "engine/object/Scene.h"

#include <algorithm>
#include <stdexcept>

#include "engine/assets/Assets.h"
#include "engine/assets/Bundles.h"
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
        // Taken out of the queue before the work starts: a builder or hook may call Load, which
        // can move the queue's entries, and a failed request must not be tried again.
        const Request request = std::move(_requests.front());
        _requests.erase(_requests.begin());
        try {
            Finish(request);
        } catch (...) {
            request.load->error = ExceptionText();
            _runtime.GetLog().Write(LogLevel::Error,
                                    "The scene \"" + request.name + "\" was not loaded: " + request.load->error);
        }
        // Set after a failure too, so whoever waits must look at the error before using the scene.
        request.load->progress = 1;
        request.load->done = true;
    }
}

Scenes::Builder Scenes::FindBuilder(const std::string& name) const {
    if (const auto defined = _builders.find(name); defined != _builders.end()) return defined->second;
    const std::string file = name + ".template";
    auto found = _runtime.Service<Assets>().Find("Scenes/" + file, AssetKind::Of<Template>());
    if (!found) found = _runtime.Service<Bundles>().FindAsset(file, AssetKind::Of<Template>());
    if (!found) throw std::runtime_error("there is no scene of this name");
    // The captured pointer keeps the template alive until the build is over. The scene argument is
    // not needed, as Finish has made that scene the active one.
    return [scene = std::static_pointer_cast<Template>(found)](Scene&) { scene->Instantiate(); };
}

void Scenes::Finish(const Request& request) {
    // Looked up before anything changes, so an unknown name throws with nothing to undo.
    const Builder build = FindBuilder(request.name);

    std::vector<Scene*> old;
    // Collected before the new scene is added, so that it is not among those to end.
    for (const auto& loaded : _scenes)
        if (loaded.get() != _surviving) old.push_back(loaded.get());

    // The new scene is built before the old ones end, so that a failure leaves everything as it was.
    Scene& scene = *_scenes.emplace_back(new Scene(request.name));
    Scene& before = *_active;
    scene._asleep = true;
    _active = &scene;  // new objects go there
    try {
        build(scene);
    } catch (...) {
        // Must come before Unload, which refuses the active scene.
        _active = &before;
        Unload(scene);
        throw;
    }
    request.load->scene = &scene;
    if (request.how == LoadScene::Beside) {
        Wake(scene);
        _active = &before;
        return;
    }
    // While the old objects end, the old scene is active again, so that what their hooks create
    // lands there and ends with it instead of slipping into the new scene.
    _active = &before;
    EndObjects(old);
    _active = &scene;
    Wake(scene);
    Drop(old);
    onActiveChanged.Raise(before, scene);
}

void Scenes::Wake(Scene& scene) {
    scene._asleep = false;
    // A copy, since hooks that run on waking may add, move or end roots; one that an earlier hook
    // ended is skipped.
    const auto roots = scene._roots;
    for (Transform* root : roots)
        if (root->IsAlive()) root->GetObject().UpdateActivity();
}

void Scenes::Unload(Scene& scene) {
    if (&scene == _active || &scene == _surviving)
        throw std::logic_error("The scene \"" + scene.Name() + "\" is in use and cannot be unloaded");
    EndObjects({&scene});
    Drop({&scene});
}

// Each pass searches the roots afresh, because DestroyNow and its hooks change the list. With
// scenes A and B, a hook in B may leave an object in A after A was emptied; the second round ends
// it.
void Scenes::EndObjects(const std::vector<Scene*>& scenes) {
    for (Scene* scene : scenes) scene->_asleep = true;
    // The end of a root may have begun already, when one of its hooks leads here.
    const auto isWhole = [](const Transform* root) { return !root->GetObject()._ended; };
    // Hooks may leave new objects in scenes that are through. Those never lived, so a second round is the last.
    for (int round = 0; round < 2; ++round)
        for (const Scene* scene : scenes)
            while (std::ranges::any_of(scene->_roots, isWhole))
                (*std::ranges::find_if(scene->_roots, isWhole))->GetObject().DestroyNow();
}

void Scenes::Drop(const std::vector<Scene*>& scenes) {
    const auto stays = [&scenes](const auto& loaded) { return std::ranges::count(scenes, loaded.get()) == 0; };
    // The stable partition keeps the remaining scenes in load order: Surviving, A, B without A is
    // Surviving, B. Searches depend on that order.
    const auto dropped = std::stable_partition(_scenes.begin(), _scenes.end(), stays);
    std::move(dropped, _scenes.end(), std::back_inserter(_dropped));
    _scenes.erase(dropped, _scenes.end());
}

void Scenes::EndAll() {
    std::vector<Scene*> all;
    // Inserting at the front reverses the order: the scene loaded last ends first, the surviving
    // one last.
    for (const auto& scene : _scenes) all.insert(all.begin(), scene.get());
    EndObjects(all);
}

void Scenes::SetActive(Scene& scene) {
    if (&scene == _active) return;
    Scene& before = *_active;
    _active = &scene;
    // Raised after the switch, so a listener that asks for the active scene gets the new one.
    onActiveChanged.Raise(before, scene);
}

Scene* Scenes::Find(std::string_view name) const {
    const auto found = std::ranges::find_if(_scenes, [name](const auto& scene) { return scene->Name() == name; });
    return found == _scenes.end() ? nullptr : found->get();
}

void Scenes::Visit(const std::function<bool(SceneObject&)>& visit) const {
    // Walks the live lists, so a visitor must not load or unload scenes or change their roots.
    for (const auto& scene : _scenes)
        for (const Transform* root : scene->Roots())
            if (root->GetObject().IsActive() && visit(root->GetObject())) return;
}

SceneObject* Scenes::FindObject(std::string_view name) const {
    const bool fromRoot = name.starts_with('/');
    if (fromRoot) name.remove_prefix(1);
    // "/Canvas/Panel" loses its leading slash, then splits at index 6 into "Canvas", compared with
    // object names here, and "Panel", searched below a match. Without a slash the whole text is
    // the first name.
    const std::size_t slash = name.find('/');
    const std::string_view first = name.substr(0, slash);
    SceneObject* found = nullptr;
    const std::function<bool(SceneObject&)> search = [&](SceneObject& object) {
        if (!object.IsActive()) return false;
        if (object.Name() == first) {
            const Transform* match = slash == std::string_view::npos
                                         ? &object.GetTransform()
                                         : object.GetTransform().Find(name.substr(slash + 1));
            // An inactive or missing end of the path does not stop the search: another object with
            // the same first name may still lead to an active one.
            if (match && match->GetObject().IsActive()) {
                found = &match->GetObject();
                return true;
            }
        }
        // A path from the root is compared with roots only; any other goes on down the children,
        // depth first.
        return !fromRoot && std::ranges::any_of(object.GetTransform().Children(),
                                                [&](const Transform* child) { return search(child->GetObject()); });
    };
    Visit(search);
    return found;
}

std::vector<SceneObject*> Scenes::FindAllWithTag(std::string_view tag) const {
    std::vector<SceneObject*> found;
    const std::function<bool(SceneObject&)> search = [&](SceneObject& object) {
        if (!object.IsActive()) return false;
        if (object.tag == tag) found.push_back(&object);
        for (const Transform* child : object.GetTransform().Children()) search(child->GetObject());
        // False even after a match, so that Visit goes on through all active roots. An inactive
        // object hides its whole branch.
        return false;
    };
    Visit(search);
    return found;
}

}  // namespace Engine
