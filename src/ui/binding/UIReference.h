#pragma once

#include "engine/assets/Asset.h"
#include "engine/ui/Graphic.h"
#include "ui/binding/SceneObjectInfo.h"
#include "ui/text/UITextHandler.h"

namespace Utility::UI {

/// A field of a component that refers to something.
struct ReferenceLink : Engine::Record {
    Engine::Field<SceneObjectInfo> objectInfo{this, "objectInfo"};  ///< carries the component
    Engine::Field<Engine::Component> component{this, "component", Engine::Unset::StaysEmpty};
    Engine::Field<std::string> componentType{this, "componentType"};
    Engine::Field<std::string> propertyPath{this, "propertyPath"};  ///< the field's name
    Engine::Field<bool> handler{this, "handler"};                   ///< it refers to a widget by its text handler
    Engine::Field<std::string> propertyTypename{this, "propertyTypename"};

    ReferenceLink() = default;
    ReferenceLink(Engine::Component& owner, std::string propertyName, std::string typeofProperty, bool byHandler);
    ReferenceLink(const ReferenceLink& other) : ReferenceLink() { CopyFields(*this, other); }
    ReferenceLink& operator=(const ReferenceLink& other) {
        CopyFields(*this, other);
        return *this;
    }

    /// Null when no class bears the name.
    const Engine::ComponentClass* propertyType() const { return Engine::ComponentClass::Find(propertyTypename.Get()); }
    /// Finds object and component again. False when one is missing.
    bool ReconnectSceneData();
};

/// Something in a scene and the fields that refer to it.
struct ObjectReference : Engine::Record {
    Engine::Field<SceneObjectInfo> objectInfo{this, "objectInfo"};
    Engine::FieldList<ReferenceLink> references{this, "references"};

    explicit ObjectReference(Engine::SceneObject* object = nullptr);
    ObjectReference(const ObjectReference& other) : ObjectReference() { CopyFields(*this, other); }
    ObjectReference& operator=(const ObjectReference& other) {
        CopyFields(*this, other);
        return *this;
    }
};

struct ComponentReference : ObjectReference {
    Engine::Field<Engine::Component> component{this, "component", Engine::Unset::StaysEmpty};
    Engine::Field<std::string> componentType{this, "componentType"};
    Engine::Field<int> componentIndex{this, "componentIndex"};

    explicit ComponentReference(Engine::Component* referred = nullptr, int index = 0);
};

/// A text or an image.
struct UIReference : ObjectReference {
    Engine::Field<Engine::Graphic> graphic{this, "graphic", Engine::Unset::StaysEmpty};
    Engine::Field<UITextHandler> handler{this, "handler", Engine::Unset::StaysEmpty};
    Engine::Field<bool> isHandler{this, "isHandler"};  ///< it has a text handler

    explicit UIReference(Engine::Graphic* widget = nullptr);
    UIReference(const UIReference& other) : UIReference() { CopyFields(*this, other); }
    UIReference& operator=(const UIReference& other) {
        CopyFields(*this, other);
        return *this;
    }

    static std::string GetShortName(const SceneObjectInfo* info) { return info ? info->goPath.Get() : "Missing-Info"; }
    /// Finds the widget and all components that refer to it. False when any of them is missing.
    bool ReconnectSceneData();
};

}  // namespace Utility::UI

/// What tools note down about a scene.
struct UISceneCache : Engine::Asset, Engine::FieldOwner {
    Engine::Field<std::string> scenePath{this, "scenePath"};
    Engine::Field<std::string> writedate{this, "writedate"};
    Engine::Field<std::string> writetime{this, "writetime"};
    Engine::Field<int> vertsion{this, "vertsion"};
};

/// What refers to the texts and images of a scene.
struct UIReferenceCache : UISceneCache {
    Engine::FieldList<Utility::UI::UIReference> uiReference{this, "uiReference"};
};

struct UIActiveState : Engine::Record {
    Engine::Field<std::string> Path{this, "Path"};
    Engine::Field<bool> Active{this, "Active"};
};

/// Which objects of a scene are active.
struct UIActiveCache : UISceneCache {
    Engine::FieldList<UIActiveState> uiActiveStateList{this, "uiActiveStateList"};
};
