/*
 * Changes the look of a group of renderers to match a building's state. LinkRenderers records
 * their materials, and a dissolve copy of those that can have one, in two lists that share their
 * indices. SetState stops the running routine and either applies the new look at once or starts
 * DoLevelUp or DoDestroy, which can take many frames. _isChanging stays true until such a routine
 * ends, and the building's controller polls it through IsChanging to know when it may go on.
 */
#include "base/scene/buildings/BuildingStateObject.h"

#include <cmath>

#include "app/CommonNames.h"
#include "base/scene/buildings/StopEffect.h"
#include "core/log/Debug.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Renderer.h"
#include "render/effects/EffectPlayer.h"
#include "render/effects/EffectTemplateHolder.h"
#include "render/environment/QdrShaderDefine.h"
#include "services/audio/AudioPlayerSoundEngine.h"

ENGINE_COMPONENT(BuildingStateObject);

BuildingStateObject::BuildingStateObject() {
    dissobleAudioId->type = Utility::Audio::AudioType::EffectSound;
}

void BuildingStateObject::Initialize() {
    HOTFIX(Initialize);
    if (std::exchange(_initialized, true)) return;
    // LinkRenderers is public and may have run already; linking again could record a look put on
    // since then as the original one.
    if (_originalMaterials.empty()) LinkRenderers();
    _vfxHolder =
        Engine::Ref<EffectTemplateHolder>::Lasting(CoreScriptLib::GetCoreScriptComponent<EffectTemplateHolder>(*this));
    if (_vfxHolder) _vfxHolder->OnBindObject = {this, &BuildingStateObject::OnVFXObjectReady};
}

void BuildingStateObject::OnEnabled() {
    HOTFIX(OnEnabled);
    // A level-up or a destruction that lost its routine before the end is begun again from its
    // start.
    if (_isChanging && !_routine.IsRunning()) SetState(currentState);
}

// States.

void BuildingStateObject::SetState(BuildingState state) {
    HOTFIX(SetState, state);
    Initialize();
    _routine.Stop();
    currentState = state;
    // Set before the routine is started, because the controller asks IsChanging soon after it has
    // set the state.
    _isChanging = state == BuildingState::LevelUp || state == BuildingState::Destroy;
    ClearEffect();
    const bool isMain = objectType == ObjectType::Main;
    switch (state) {
        // Here the main object is drawn with the empty material, while the renderers of a sub
        // object are switched off.
        case BuildingState::Building:
        case BuildingState::Preview:
            EnableRenderers(isMain);
            if (isMain) SetMaterailsEmpty();
            return ShowIdleObjects(false);
        // An upgrade empties only the main object; a sub object keeps its own materials and its
        // idle objects.
        case BuildingState::Upgrading:
            EnableRenderers(true);
            isMain ? SetMaterailsEmpty() : SetMaterialsOriginal();
            return ShowIdleObjects(!isMain);
        case BuildingState::Idle:
            EnableRenderers(true);
            SetMaterialsOriginal();
            return ShowIdleObjects(true);
        case BuildingState::LevelUp:
            _routine = StartRoutine(DoLevelUp());
            return;
        case BuildingState::Destroy:
            _routine = StartRoutine(DoDestroy());
            return;
    }
    throw std::out_of_range("state");
}

void BuildingStateObject::SetToBuilding() {
    HOTFIX(SetToBuilding);
    SetState(BuildingState::Building);
}

void BuildingStateObject::SetToLevelUp() {
    HOTFIX(SetToLevelUp);
    SetState(BuildingState::LevelUp);
}

void BuildingStateObject::SetToIdle() {
    HOTFIX(SetToIdle);
    SetState(BuildingState::Idle);
}

void BuildingStateObject::SetToPreview() {
    HOTFIX(SetToPreview);
    SetState(BuildingState::Preview);
}

void BuildingStateObject::SetToDestroy() {
    HOTFIX(SetToDestroy);
    SetState(BuildingState::Destroy);
}

void BuildingStateObject::SetToUpgrading() {
    HOTFIX(SetToUpgrading);
    SetState(BuildingState::Upgrading);
}

// Goes from hidden through the dissolve to the normal look. SetMaterailsEmpty spares the static
// renderers, but EnableRenderers hides them as well during buildingDelay. With a buildingDelay of
// 1, a dissovleDuration of 2 and an idleObjShowDelay of 0.5, the idle objects appear after about
// 3.5 seconds, and only then does IsChanging turn false.
Engine::Routine BuildingStateObject::DoLevelUp() {
    HOTFIX_ROUTINE(DoLevelUp);
    ShowIdleObjects(false);
    SetMaterailsEmpty();
    EnableRenderers(false);
    co_await Engine::Seconds(buildingDelay);
    EnableRenderers(true);
    if (audioPlayer && dissobleAudioId->AudioId() != 0) audioPlayer->PlayAudioById(dissobleAudioId->AudioId());
    co_await SetDissolveMaterials(1);
    SetMaterialsOriginal();
    ShowIdleObjects(false);  // the normal look has activated those that are drawn
    co_await Engine::Seconds(idleObjShowDelay);
    ShowIdleObjects(true);
    _isChanging = false;
}

// Ends without deactivating the model; the controller does that once all its state objects are
// done.
Engine::Routine BuildingStateObject::DoDestroy() {
    HOTFIX_ROUTINE(DoDestroy);
    ShowIdleObjects(false);
    SetMaterailsEmpty();
    co_await SetDissolveMaterials(0);
    _isChanging = false;
}

void BuildingStateObject::ShowIdleObjects(bool shown) {
    HOTFIX(ShowIdleObjects, shown);
    for (const auto& object : idleObjs)
        if (object) object->SetActive(shown);
    if (_vfxHolder) _vfxHolder->SetBindObjectState(shown);
}

void BuildingStateObject::OnVFXObjectReady() {
    HOTFIX(OnVFXObjectReady);
    if (_vfxHolder) _vfxHolder->SetBindObjectState(currentState == BuildingState::Idle);
}

void BuildingStateObject::ClearEffect() {
    HOTFIX(ClearEffect);
    StopEffect(_buildingUpEffectKey);
    StopEffect(_completeEffectKey);
}

// Materials.

void BuildingStateObject::LinkRenderers() {
    HOTFIX(LinkRenderers);
    // Has to run while the renderers wear their own materials, since what they wear now becomes
    // the original look.
    targetRenderers.clear();
    _originalMaterials.clear();
    _dissolveMaterials.clear();
    for (Engine::Renderer* const renderer : GetObject().GetAllInChildren<Engine::Renderer>()) {
        if (renderer->IsEnding()) {
            Debug::LogErrorFormat("Empty Renderer? {0}", GetObject().Name());
            continue;
        }
        // The first slot is read before the renderer's materials are added. Renderers with 2 and 3
        // materials get slots 0 to 1 and 2 to 4, and these hold for both lists because a material
        // without a dissolve copy still adds a null.
        targetRenderers.push_back(
            {Engine::Ref<Engine::Renderer>::Lasting(renderer), _originalMaterials.size(), renderer->materials.Size()});
        for (const auto& material : renderer->materials) {
            _originalMaterials.push_back(material);
            _dissolveMaterials.push_back(CreateDissolveMaterial(material));
        }
    }
}

bool BuildingStateObject::HasStaticRenderer(const Engine::Renderer& renderer) const {
    HOTFIX(HasStaticRenderer, renderer);
    for (const auto& listed : staticRenderers)
        if (listed.Get() == &renderer) return true;
    return false;
}

void BuildingStateObject::EnableRenderers(bool enabled) {
    HOTFIX(EnableRenderers, enabled);
    for (const Target& target : targetRenderers)
        if (target.renderer) target.renderer->SetEnabled(enabled);
}

void BuildingStateObject::SetMaterailsEmpty() {
    HOTFIX(SetMaterailsEmpty);
    for (const Target& target : targetRenderers)
        if (target.renderer && !HasStaticRenderer(*target.renderer))
            for (auto& material : target.renderer->materials) material = emptyMaterial.Get();
}

void BuildingStateObject::SetMaterialsOriginal() {
    HOTFIX(SetMaterialsOriginal);
    // Undoes the hiding in SetDissolveMaterials, which deactivates the object of a renderer that
    // has no shared material.
    for (const Target& target : targetRenderers)
        if (target.renderer) target.renderer->GetObject().SetActive(true);
    PutOn(_originalMaterials);
}

// The list must have the length and order of _originalMaterials, since firstSlot is an index into
// it. Resizing first gives the renderer back the number of slots it had when it was linked.
void BuildingStateObject::PutOn(const std::vector<MaterialPtr>& materials) {
    HOTFIX(PutOn, materials);
    for (const auto& [renderer, firstSlot, slotCount] : targetRenderers) {
        if (!renderer) continue;
        renderer->materials.Resize(slotCount);
        for (std::size_t slot = 0; slot < slotCount; ++slot) renderer->materials[slot] = materials[firstSlot + slot];
    }
}

BuildingStateObject::MaterialPtr BuildingStateObject::CreateDissolveMaterial(const MaterialPtr& material) const {
    HOTFIX(CreateDissolveMaterial, material);
    if (!material || !material->GetShader() || !QdrShaderDefine::IsBuildingShader(material->GetShader()->name))
        return nullptr;
    // Works on a copy, so that the dissolve does not show on other users of the original material.
    // "Wall" below an object with id 42 becomes "Wall_Build_42", and its shader is looked up under
    // the original shader's name with "Build" added.
    const auto dissolving = std::make_shared<Engine::Material>(*material);
    dissolving->SetShader(Engine::Service<Engine::Shaders>().Find(material->GetShader()->name + "Build"));
    dissolving->name = Core::Format("{0}_Build_{1}", material->name, GetObject().GetId());
    dissolving->Set(QdrShaderDefine::RimPower, 1.6f);
    dissolving->Set(QdrShaderDefine::RimColor, Engine::Color::White());
    dissolving->Set(QdrShaderDefine::Edge, 0.01f);
    dissolving->Set(QdrShaderDefine::EdgeAround, 0.14f);
    dissolving->Set(QdrShaderDefine::EdgeAroundPower, 3.62f);
    dissolving->Set(QdrShaderDefine::EdgeAroundHDR, 1.848f);
    dissolving->Set(QdrShaderDefine::EdgeDistortion, 0.2f);
    return dissolving;
}

Engine::Routine BuildingStateObject::SetDissolveMaterials(float targetPercentage) {
    HOTFIX_ROUTINE(SetDissolveMaterials, targetPercentage);
    // With a duration of about zero no dissolve is shown, and the materials stay as the caller
    // left them.
    if (std::abs(dissovleDuration) < 0.00001f || targetRenderers.empty()) co_return;
    _dissovleDuration = 0;
    if (dissovleDuration < 0) {
        SetDissolve(targetPercentage);
        co_return;
    }
    PutOn(_dissolveMaterials);
    while (_dissovleDuration < dissovleDuration) {
        // _dissovleDuration is the time elapsed, dissovleDuration the full length. At 0.5 of 2
        // seconds the share is 0.25: target 1 gives |0 - 0.25| = 0.25, which rises, and target 0
        // gives |1 - 0.25| = 0.75, which falls.
        SetDissolve(std::abs(1 - targetPercentage - _dissovleDuration / dissovleDuration));
        for (const Target& target : targetRenderers)
            if (target.renderer && !target.renderer->SharedMaterial()) target.renderer->GetObject().SetActive(false);
        co_await Engine::NextFrame();
        _dissovleDuration += GetRuntime().Time().delta;
    }
}

void BuildingStateObject::SetDissolve(float percentage) {
    HOTFIX(SetDissolve, percentage);
    static const Engine::NameId dissolve = "Dissolve";
    for (const MaterialPtr& material : _dissolveMaterials)
        if (material) material->Set(dissolve, percentage);
}
