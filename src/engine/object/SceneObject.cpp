/*
 * Builds, switches and ends trees of scene objects, and runs the hooks of their components on the
 * way. Activity flows downwards: UpdateActivity works out the object's state from its own flags,
 * its scene and its parent, brings each component in line through UpdateActing, then goes on to
 * the children. An end takes two passes over the tree: RunDestroyedHooks runs while references
 * still work, then Bury ends the lives and hands the memory to the runtime. Hooks may call back
 * into these methods, so flags are set before the hook that they guard.
 */
#include "engine/object/SceneObject.h"

#include <exception>
#include <stdexcept>

#include "engine/loop/Routines.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/object/ShortLived.h"
#include "engine/object/StepLists.h"
#include "engine/object/Transform.h"
#include "engine/template/Reference.h"

namespace Engine {

// The constructor runs no hooks and leaves the object inactive, so UpdateActivity sees a change
// here and starts it. A lost object has _ended set, stays inactive and gets no hooks.
SceneObject& SceneObject::Create(std::string name, SceneObject* parent) {
    auto* object = new SceneObject(Runtime::Current(), std::move(name), parent);
    object->UpdateActivity();
    return *object;
}

SceneObject::SceneObject(Runtime& runtime, std::string name, SceneObject* parent)
    : _runtime(runtime), _scene(parent ? parent->_scene : &runtime.GetScenes().Active()), _name(std::move(name)) {
    // A callback that has just ended the parent may go on building below it: that is lost as well.
    const bool isLost = parent && !parent->IsAlive();
    // The life ends before the transform is attached, so that Prepare finds a dead object and
    // buries the transform too. The caller still gets an object to work with, but every Ref to it
    // reads as empty.
    if (isLost) {
        _ending = _ended = true;
        EndLife();
        runtime.Bury(*this);
    }
    _transform = static_cast<Transform*>(&Attach(ComponentClass::Of<Transform>()));
    if (isLost) return;
    // Prepare copied this object's loan count, still 0, to the transform, so both take the
    // parent's here. What is built below a lent tree is thus lent with it.
    if (parent) GetLife().loan = _transform->GetLife().loan = parent->GetLife().loan;
    _transform->_parent = parent ? parent->_transform : nullptr;
    // Siblings looks up the list through _parent, or through the scene for a root, so _parent must
    // be set first.
    _transform->Siblings().push_back(_transform);
    if (parent) parent->_transform->OnChildrenChanged();
}

SceneObject::~SceneObject() = default;

void SceneObject::SetLayerOfTree(int newLayer) {
    ForTree([newLayer](SceneObject& object) { object.layer = newLayer; });
}

void SceneObject::SurviveSceneLoads() {
    MoveWholeTreeTo(_runtime.GetScenes().Surviving());
}

void SceneObject::MoveToActiveScene() {
    MoveWholeTreeTo(_runtime.GetScenes().Active());
}

// Climbs to the root first, so a call on a child takes the whole tree along. The root leaves its
// list before the scene changes, because Siblings finds that list through the scene. The new scene
// may be awake where the old one slept, hence the update at the end.
void SceneObject::MoveWholeTreeTo(Scene& scene) {
    if (!IsAlive()) return;
    Transform* root = _transform;
    while (root->Parent()) root = root->Parent();
    std::erase(root->Siblings(), root);
    root->GetObject().MoveToScene(scene);
    root->Siblings().push_back(root);
    root->GetObject().UpdateActivity();
}

void SceneObject::MoveToScene(Scene& scene) {
    // A tree shares one scene, so comparing this object's scene is enough for everything below it.
    if (_scene != &scene) ForTree([&scene](SceneObject& object) { object._scene = &scene; });
}

SceneObject* SceneObject::Parent() const {
    return _transform->Parent() ? &_transform->Parent()->GetObject() : nullptr;
}

void SceneObject::ReplaceTransform(const ComponentClass& transformClass) {
    if (_transform->_class == &transformClass) return;
    Transform* const old = _transform;
    auto* const made = static_cast<Transform*>(transformClass.make());
    // Sets the object of the new transform, which Siblings needs below.
    Prepare(*made, transformClass);
    made->_localPosition = old->_localPosition;
    made->_localRotation = old->_localRotation;
    made->_localScale = old->_localScale;
    made->_parent = old->_parent;
    made->_children = std::move(old->_children);
    for (Transform* child : made->_children) child->_parent = made;
    // Both lists are patched in place, so the sibling index and the order of components stay as
    // they were.
    std::ranges::replace(made->Siblings(), old, made);
    std::ranges::replace(_components, static_cast<Component*>(old), static_cast<Component*>(made));
    _transform = made;
    old->_children.clear();
    // On an object that has already ended, the old transform is buried already and must not be
    // buried twice.
    if (old->IsAlive()) {
        old->EndLife();
        _runtime.Bury(*old);
    }
    made->OnLocalPositionSet();
    made->OnParentChanged();
    for (Transform* child : made->_children) child->OnParentChanged();
    // On an inactive object, OnCreated waits until UpdateActivity switches the object on.
    if (_active) UpdateActing(*made);
}

void SceneObject::SetActive(bool active) {
    _activeSelf = active;
    UpdateActivity();
}

void SceneObject::UpdateActivity() {
    const SceneObject* parent = Parent();
    // A sleeping scene keeps objects from becoming active, but does not switch off one that is
    // active already.
    const bool mayLive = _active || !_scene->_asleep;
    const bool active = _activeSelf && !_held && !_ended && mayLive && (!parent || parent->_active);
    if (active == _active) return;
    // Set before the hooks run, so that a nested call compares with the new state. With an
    // inactive parent, a child stays inactive whatever its own flag says; once the parent is
    // switched on, the loop over the children below reaches it.
    _active = active;
    // Hooks may end components, so the list must not change under the loop; new ones update themselves.
    for (Component* component : ShortLivedList<Component*>(_components)) {
        if (_active != active) return;  // a hook switched the object again, and the rest was done inside that call
        UpdateActing(*component);
    }
    for (Transform* child : ShortLivedList<Transform*>(_transform->_children)) {
        if (_active != active) return;
        if (child->IsAlive()) child->GetObject().UpdateActivity();
    }
}

void SceneObject::UpdateActing(Component& component) {
    if (_active && !component._created && !component._ended) {
        component._created = true;
        _runtime.Guard("OnCreated", [&] { component.OnCreated(); });
    }
    // Worked out after OnCreated, since that hook may have disabled or ended the component.
    const bool acts = component._created && !component._ended && component.IsActiveAndEnabled();
    if (acts == component._acting) return;
    component._acting = acts;
    if (acts) {
        // If OnEnabled switches the component off again, it stays listed with _acting false, and
        // the next pass drops it.
        _runtime._stepLists->Join(component);
        _runtime.Guard("OnEnabled", [&] { component.OnEnabled(); });
    } else {
        _runtime.Guard("OnDisabled", [&] { component.OnDisabled(); });
        component.StopRoutines();
    }
}

Component& SceneObject::Add(const ComponentClass& componentClass) {
    // Companions come first, so they are in place when the component's own hooks run. The call
    // recurses, so their companions are attached as well.
    for (const std::type_info* companion : componentClass.companions) {
        const auto serves = [companion](Component* component) {
            // The cast to void* gives the start of the most derived object, which is the address
            // that belongs to typeid(*component).
            return CastObject(dynamic_cast<void*>(component), typeid(*component), *companion) != nullptr;
        };
        if (std::ranges::none_of(_components, serves)) Add(ComponentClass::Of(*companion));
    }
    // An object has exactly one transform, so adding one replaces it. Asking for the class it
    // already has returns the present one.
    if (componentClass.isTransform) {
        ReplaceTransform(componentClass);
        return *_transform;
    }
    Component& component = Attach(componentClass);
    if (_active) UpdateActing(component);
    return component;
}

Component& SceneObject::Attach(const ComponentClass& componentClass) {
    if (!componentClass.make) throw std::logic_error(componentClass.Name() + " is abstract and cannot be attached");
    Component* component = componentClass.make();
    Prepare(*component, componentClass);
    _components.push_back(component);
    return *component;
}

void SceneObject::Prepare(Component& component, const ComponentClass& componentClass) {
    component._object = this;
    component._class = &componentClass;
    component._steps = componentClass.steps;
    // A component added to a lent object counts as lent too, so references taken to it now end
    // with the loan.
    component.GetLife().loan = GetLife().loan;
    if (IsAlive()) return;
    // With _ended set and _created false, UpdateActing neither creates nor enables the component.
    component._ending = component._ended = true;
    component.EndLife();
    _runtime.Bury(component);
}

bool SceneObject::VisitOwn(const Visit& visit) const {
    for (std::size_t i = 0; i < _components.size(); ++i)
        if (visit(*_components[i])) return true;
    return false;
}

bool SceneObject::VisitChildren(Inactive inactive, const Visit& visit) const {
    // Skipping the whole branch loses nothing, since an object below an inactive one is inactive
    // as well.
    if (!_active && inactive == Inactive::Skip) return false;
    if (VisitOwn(visit)) return true;
    return std::ranges::any_of(_transform->Children(), [&](const Transform* child) {
        return child->GetObject().VisitChildren(inactive, visit);
    });
}

bool SceneObject::VisitParents(Inactive inactive, const Visit& visit) const {
    // An inactive object is passed over, but the climb goes on, because its parent may be active.
    for (const SceneObject* object = this; object; object = object->Parent())
        if ((object->_active || inactive == Inactive::Include) && object->VisitOwn(visit)) return true;
    return false;
}

// Visits an object before its children. The visitor must not add or remove children, since the
// loop walks the list itself.
void SceneObject::ForTree(const std::function<void(SceneObject&)>& visit) {
    visit(*this);
    for (Transform* child : _transform->Children()) child->GetObject().ForTree(visit);
}

void SceneObject::DestroyNow() {
    if (_ended) return;
    _ending = _ended = true;
    // With _ended set this switches the whole tree off, so OnDisabled runs throughout before the
    // first OnDestroyed.
    UpdateActivity();
    RunDestroyedHooks();
    if (!IsAlive()) return;  // a hook ended the parent, and this went with it
    // Only now, so that the hooks still find the object in its place.
    std::erase(_transform->Siblings(), _transform);
    if (Transform* parent = _transform->_parent) parent->OnChildrenChanged();
    Bury();
}

void SceneObject::RunDestroyedHook(Component& component) {
    // A component that was never created gets no OnDestroyed. The flag is cleared before the hook,
    // so a nested call cannot run it again.
    if (!component._created) return;
    UpdateActing(component);  // a hook may lead here before its turn to be disabled came
    component._created = false;
    _runtime.Guard("OnDestroyed", [&] { component.OnDestroyed(); });
    component.StopRoutines();
}

void SceneObject::RunDestroyedHooks() {
    _ended = true;
    // By index, because a hook may attach components and make the list reallocate.
    for (std::size_t i = 0; i < _components.size(); ++i) {
        _components[i]->_ended = true;
        RunDestroyedHook(*_components[i]);
    }
    // Hooks may take children away and bring others, so look until none is left.
    for (bool isDone = false; !isDone;) {
        // One pass can miss a child. With children A, B and C, a hook of B at index 1 may move C
        // to the front: the list is then C, A, B, index 2 holds B again, and C waits for the next
        // pass.
        isDone = true;
        for (std::size_t i = 0; i < _transform->_children.size(); ++i) {
            SceneObject& child = _transform->_children[i]->GetObject();
            if (child._ended) continue;
            child.RunDestroyedHooks();
            isDone = false;
        }
    }
}

// Runs after all hooks of the tree, since from EndLife on every Ref reads as empty.
void SceneObject::Bury() {
    for (Component* component : _components) {
        component->EndLife();
        _runtime.Bury(*component);
    }
    for (Transform* child : _transform->Children()) child->GetObject().Bury();
    EndLife();
    _runtime.Bury(*this);
}

void SceneObject::BeginLoan() {
    ForTree([](SceneObject& object) {
        // The count ends up odd and different from before: 0 becomes 1, and 1 becomes 3 if the
        // object was lent already, so references from the earlier loan read as empty.
        const auto lend = [](Life& life) { life.loan += life.loan % 2 == 0 ? 1 : 2; };
        lend(object.GetLife());
        for (const Component* component : object._components) lend(component->GetLife());
    });
}

void SceneObject::EndLoan() {
    ForTree([](SceneObject& object) {
        // Rounds up to even: 1 becomes 2, which a Ref that noted 1 no longer matches, while 2
        // stays 2.
        const auto takeBack = [](Life& life) { life.loan += life.loan % 2; };
        takeBack(object.GetLife());
        for (const Component* component : object._components) takeBack(component->GetLife());
    });
}

SceneObject::Assembly::Assembly(std::string name, SceneObject* parent)
    : _root(new SceneObject(Runtime::Current(), std::move(name), parent)), _exceptions(std::uncaught_exceptions()) {
    // No hook has run yet, as the constructor leaves the object inactive. While this is set the
    // root stays inactive, and so does whatever is created below it.
    _root->_held = true;
}

SceneObject::Assembly::~Assembly() {
    _root->_held = false;
    // Compares with the count at the start, so an assembly made during unwinding still works:
    // begun at 1 and ended at 1 it finishes normally, while at 2 its own scope has failed and the
    // tree is destroyed.
    if (std::uncaught_exceptions() > _exceptions)
        _root->DestroyNow();
    else
        _root->UpdateActivity();
}

}  // namespace Engine
