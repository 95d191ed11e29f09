/*
 * Starts the load in OnEnabled, polls for its end in OnFrame, and then makes the copy. bindObject
 * doubles as the sign that the work is done, so an object given through SetBindObject beforehand
 * keeps a copy from being made.
 */
#include "render/effects/EffectTemplateHolder.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "render/effects/BuildingEffectControler.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(EffectTemplateHolder);

void EffectTemplateHolder::SetBindObject(Engine::SceneObject* object) {
    HOTFIX(SetBindObject, object);
    bindObject = object;
}

void EffectTemplateHolder::SetBindObjectState(bool active) {
    HOTFIX(SetBindObjectState, active);
    if (isIdleObject) SceneObjectExtensionMethods::SetActiveSafe(bindObject, active);
}

void EffectTemplateHolder::OnEnabled() {
    HOTFIX(OnEnabled);
    // With no path isValid stays false, and OnFrame never asks for the data.
    if (template_->Path().empty()) return;
    isValid = true;
    template_->Load();
}

void EffectTemplateHolder::OnFrame() {
    HOTFIX(OnFrame);
    const auto loaded = isValid && template_->IsLoaded() && !bindObject ? template_->GetData() : nullptr;
    if (!loaded) return;
    Engine::SceneObject& copy = loaded->Instantiate(&GetObject());
    bindObject = copy;
    copy.SetName(loaded->Prototype().Name());
    Engine::Transform& place = copy.GetTransform();
    // The copy sits exactly on the holder, whatever placement its template was saved with.
    place.SetLocalPosition({});
    place.SetLocalRotation({});
    place.SetLocalScale(Engine::Vector3::One());
    if (auto* const controler = copy.Get<BuildingEffectControler>()) controler->InitWithEffectTemplateHolder(this);
    // Disabling ends the polling. The callback comes last, so its listeners find the copy bound,
    // placed and initialised.
    SetEnabled(false);
    OnBindObject();
}
