/*
 * Records which component fields refer to a widget and restores those links from names. The
 * constructors store live pointers together with the path and class names. ReconnectSceneData
 * works from the outside in: first the scene object, then its widget, then each link in
 * references, which finds its own object and component.
 */
#include "ui/binding/UIReference.h"

#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "engine/ui/Image.h"

ENGINE_ASSET(UIReferenceCache);
ENGINE_ASSET(UIActiveCache);

namespace Utility::UI {

ReferenceLink::ReferenceLink(Engine::Component& owner, std::string propertyName, std::string typeofProperty,
                             bool byHandler) {
    *objectInfo = SceneObjectInfo(owner.GetObject());
    component = owner;
    componentType = owner.GetClass().Name();
    propertyPath = std::move(propertyName);
    handler = byHandler;
    propertyTypename = std::move(typeofProperty);
}

bool ReferenceLink::ReconnectSceneData() {
    HOTFIX(ReconnectSceneData);
    if (!objectInfo->ReconnectSceneData() || componentType->empty()) return false;
    // Cleared before the search, so that a component that is no longer there does not stay in the
    // record when nothing matches.
    component = nullptr;
    // The first component whose class name is equal is taken, so of two of the same class on one
    // object the link gets the earlier. Transforms are passed over.
    for (Engine::Component* const present : objectInfo->sceneObject->Components())
        if (present->GetClass().Name() == componentType.Get() && !dynamic_cast<Engine::Transform*>(present)) {
            component = present;
            return true;
        }
    Engine::Runtime::Current().GetLog().Write(
        Engine::LogLevel::Error,
        Core::Format("Component {0} is missing on SceneObject {1}", componentType.Get(), objectInfo->goPath.Get()));
    return false;
}

ObjectReference::ObjectReference(Engine::SceneObject* object) {
    if (object) *objectInfo = SceneObjectInfo(*object);
}

ComponentReference::ComponentReference(Engine::Component* referred, int index)
    : ObjectReference(referred ? &referred->GetObject() : nullptr) {
    component = referred;
    if (referred) componentType = referred->GetClass().Name();
    componentIndex = index;
}

UIReference::UIReference(Engine::Graphic* widget) : ObjectReference(widget ? &widget->GetObject() : nullptr) {
    graphic = widget;
    handler = widget ? widget->Get<UITextHandler>() : nullptr;
    isHandler = bool(handler);
}

bool UIReference::ReconnectSceneData() {
    HOTFIX(ReconnectSceneData);
    if (!objectInfo->ReconnectSceneData()) return false;
    const Engine::SceneObject& object = *objectInfo->sceneObject;
    // A text is preferred, and an image is looked for only when the object has none.
    graphic = object.Get<Engine::TextGraphic>();
    if (!graphic) graphic = object.Get<Engine::Image>();
    handler = object.Get<UITextHandler>();
    isHandler = bool(handler);
    bool areAllFound = true;
    // Using &= instead of && keeps the loop calling every link, so one that fails does not stop
    // those after it from being reconnected.
    for (auto& link : references) areAllFound &= link->ReconnectSceneData();
    return areAllFound;
}

}  // namespace Utility::UI
