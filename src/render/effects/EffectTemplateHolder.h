#pragma once

#include "resources/loading/ObjectFieldSaveAsString.h"

/// Loads a lasting effect of a building when it is first enabled, puts a copy below itself, and then disables itself.
class EffectTemplateHolder : public Engine::Component {
public:
    Engine::Field<Utility::TemplateObjectField> template_{this, "template"};
    /// Parts of the building that parts of the effect follow; see SyncTransformData.
    Engine::FieldList<Engine::Transform> recordSyncTransforms{this, "recordSyncTransforms"};
    Engine::Field<bool> isIdleObject{this, "isIdleObject"};  ///< SetBindObjectState may show and hide it
    Engine::Callback<void()> OnBindObject;

    Engine::SceneObject* GetBindObject() const { return bindObject; }
    void SetBindObject(Engine::SceneObject* object);
    void SetBindObjectState(bool active);

    void OnEnabled() override;
    void OnFrame() override;

private:
    Engine::Field<Engine::SceneObject> bindObject{this, "bindObject", Engine::Unset::StaysEmpty};
    bool isValid = false;
};
