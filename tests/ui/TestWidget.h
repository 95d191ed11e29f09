#pragma once

#include <string>

#include "core/types/Format.h"
#include "engine/template/Template.h"
#include "engine/ui/UiWorld.h"

/// A widget as it comes from a template. Fields and children are written as there, and what they leave out is made from
/// the declarations.
template <class T>
T& MakeWidget(const std::string& fields = {}, const std::string& children = {}) {
    const std::string json =
        Core::Format(R"({{"components": {{"RectTransform": {{}}, "{0}": {{{1}}}}}, "children": [{2}]}})",
                     Engine::ClassName(typeid(T)), fields, children);
    return *Engine::Service<Engine::Templates>().Read(json, "test")->Instantiate().template Get<T>();
}

/// What the widget has below it under this path; a field's object bears the name of the field.
inline Engine::SceneObject& Part(const Engine::Component& widget, std::string_view path) {
    Engine::Transform* const part = widget.GetTransform().Find(path);
    if (!part) throw std::out_of_range("there is no " + std::string(path));
    return part->GetObject();
}
template <class T>
T& Part(const Engine::Component& widget, std::string_view path) {
    return *Part(widget, path).Get<T>();
}
/// The component on the object of this name, wherever it lies below the other one.
template <class T>
T& Find(const Engine::SceneObject& root, std::string_view name) {
    for (T* const found : root.GetAllInChildren<T>(Engine::Inactive::Include))
        if (found->GetObject().Name() == name) return *found;
    throw std::out_of_range("there is no " + std::string(name));
}
template <class T>
T& Find(const Engine::Component& widget, std::string_view name) {
    return Find<T>(widget.GetObject(), name);
}
