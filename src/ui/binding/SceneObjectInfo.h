#pragma once

#include <string>

#include "engine/template/Field.h"

/// How an object relates to a stored template.
enum class TemplateType {
    None = 0,
    Template = 1,
    ModelTemplate = 2,
    TemplateInstance = 3,
    ModelTemplateInstance = 4,
    MissingTemplateInstance = 5,
    DisconnectedTemplateInstance = 6,
    DisconnectedModelTemplateInstance = 7,
};

namespace Utility::UI {

/// The records below are copied with all that they declare.
inline void CopyFields(Engine::FieldOwner& copy, const Engine::FieldOwner& original) {
    Engine::CopyRecord(copy, original, [](Engine::Object* same) { return same; });
}

/// Names a scene object by its place, so that it can be found again when the scene was built anew.
struct SceneObjectInfo : Engine::Record {
    Engine::Field<Engine::SceneObject> sceneObject{this, "sceneObject", Engine::Unset::StaysEmpty};
    Engine::Field<std::string> goPath{this, "goPath"};  ///< "Canvas/Panel/Title"
    Engine::Field<int> childIndex{this, "childIndex"};  ///< among its siblings
    Engine::Field<TemplateType> templateType{this, "templateType"};
    Engine::Field<std::string> assetGUID{this, "assetGUID"};  ///< of the asset that it came from

    SceneObjectInfo() = default;
    explicit SceneObjectInfo(Engine::SceneObject& object);
    SceneObjectInfo(const SceneObjectInfo& other) : SceneObjectInfo() { CopyFields(*this, other); }
    SceneObjectInfo& operator=(const SceneObjectInfo& other) {
        CopyFields(*this, other);
        return *this;
    }

    /// Looks for the object if it is not known. False when there is none.
    bool ReconnectSceneData();
};

/// Finds scene objects by their paths, among those that it was told to track.
struct ReferenceHelper {
    /// The object that the record knows, or the one of its path; of several the one with the same place among its
    /// siblings, if that is to match, else the first. Null when there is none.
    static Engine::SceneObject* FindSceneObject(const SceneObjectInfo& info, bool matchChildIndex);
    static void AddTrackingSceneObject(Engine::SceneObject& object);
    static void ClearSceneObjectCache();
};

}  // namespace Utility::UI
