#include <unordered_map>

#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"
#include "engine/template/Field.h"

namespace Engine {

namespace {

/// What was made from what.
struct Copies {
    std::unordered_map<const Object*, Object*> all;
    std::vector<std::pair<const Component*, Component*>> components;
    const SceneObject* root = nullptr;
};

/// A component of this class that came as a companion and was not matched yet, or a new one.
Component& MakeLike(const Component& original, SceneObject& copy, std::vector<Component*>& matched) {
    for (Component* present : copy.Components())
        if (&present->GetClass() == &original.GetClass() && !std::ranges::count(matched, present)) return *present;
    return copy.Add(original.GetClass());
}

/// Makes all objects and components first, so that references can point to any of them.
void CopyTree(const SceneObject& original, SceneObject& copy, Copies& copies) {
    copies.all.emplace(&original, &copy);
    copy.tag = original.tag;
    copy.layer = original.layer;
    std::vector<Component*> matched;
    for (const Component* component : original.Components()) {
        Component& made = MakeLike(*component, copy, matched);
        made.SetEnabled(component->IsEnabled());
        matched.push_back(&made);
        copies.all.emplace(component, &made);
        copies.components.emplace_back(component, &made);
    }
    const Transform& place = original.GetTransform();
    copy.GetTransform().SetLocalPosition(place.LocalPosition());
    copy.GetTransform().SetLocalRotation(place.LocalRotation());
    copy.GetTransform().SetLocalScale(place.LocalScale());
    // A copy may stand below its original: it is no part of that.
    const std::vector<Transform*> children(place.Children().begin(), place.Children().end());
    for (const Transform* child : children) {
        const SceneObject& from = child->GetObject();
        if (&from == copies.root) continue;
        SceneObject& to = SceneObject::Create(from.Name(), &copy);
        to.SetActive(from.IsActiveSelf());
        CopyTree(from, to, copies);
    }
}

}  // namespace

SceneObject& SceneObject::Clone(SceneObject* parent) const {
    Assembly assembly(_name, parent);
    Copies copies;
    copies.root = &assembly.Root();
    CopyTree(*this, assembly.Root(), copies);
    assembly.Root().SetActive(_activeSelf);
    const Redirect redirect = [&copies](Object* original) {
        const auto copy = copies.all.find(original);
        return copy == copies.all.end() ? original : copy->second;
    };
    for (const auto& [original, copy] : copies.components) CopyRecord(*copy, *original, redirect);
    for (const auto& [original, copy] : copies.components) copy->OnFieldsLoaded();
    return assembly.Root();
}

}  // namespace Engine
