/*
 * Keeps one ship model at a place in the scene, from the request for its data to its removal.
 * InitAvatarData drops the old model and asks AvatarResourceManager for templates; Build then
 * creates the body and has Mount fit the parts through the body's AvatarProcessor.
 * ChangeAvatarData swaps one kind of part later, using the keys recorded at mounting, and so needs
 * Build to have run. Answers can come late and callbacks can drop the model, so DestroyAvatar
 * raises _request, and the building steps compare it with the number they started with.
 */
#include "ships/scene/models/AvatarProcessorInterface.h"

#include "battle/BattleTypes.h"
#include "core/types/Format.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Renderer.h"
#include "ships/scene/models/AvatarProcessor.h"
#include "ships/scene/models/AvatarResourceManager.h"
#include "ships/screens/shipyard/ShipyardObjectInfo.h"

ENGINE_COMPONENT(AvatarProcessorInterface);

void AvatarProcessorInterface::InitAvatarData(GameLogic::UnitType type, int level, AvatarConfig& config,
                                              BuildOptions options) {
    HOTFIX(InitAvatarData, type, level, config, options);
    if (!IsAlive()) return;
    _isSetBlack = options.setBlack;
    _isInitDone = false;
    if (!_placeRoot) _placeRoot = GetTransform();
    DestroyAvatar();
    for (Keys* keys : {&_weaponKeys, &_armorKeys, &_otherKeys, &_enginKeys}) keys->inUse.clear();
    _shipType = type;
    _shipLevel = level;

    // The number is taken after DestroyAvatar has raised it. If it went from 4 to 5, this answer
    // holds 5; a second request makes it 6, and the first answer then stops at the comparison.
    auto onData = [this, request = _request, options = std::move(options)](
                      const ModelTemplate& body, const ModelTemplates& weapon, const ModelTemplates& armor,
                      const ModelTemplates& other, const ModelTemplates& engine, const ModelTemplate& otherObject) {
        if (request != _request || GetObject().IsEnding()) return;
        // The lists are copied, since a callback may ask for another model.
        if (body) return Build(*body, {weapon, armor, other, engine}, otherObject, options);
        // _isInitDone is still false here, so ChangeAvatarData keeps returning early until a later
        // request succeeds.
        GetRuntime().GetLog().Write(Engine::LogLevel::Warning,
                                    Core::Format("There's No Avatar Data! type:{0},level:{1}", _shipType, _shipLevel));
    };
    // Stays last: kept data is served inside this call, so Build may run before it returns and
    // needs the type, level and place root already set.
    AvatarResourceManager::Instance()->GetSeparateAvatarData(type, level, {this, std::move(onData)}, &config);
}

void AvatarProcessorInterface::Build(const Engine::Template& body, const PartsByKind& parts,
                                     const ModelTemplate& otherObject, const BuildOptions& options) {
    HOTFIX(Build, body, parts, otherObject, options);
    _isInitDone = true;
    Engine::SceneObject& model = body.Instantiate(&_placeRoot->GetObject());
    _processor = model.GetOrAdd<AvatarProcessor>();
    // Any callback may end this place or its model.
    const auto isOver = [this, request = _request] { return !IsAlive() || request != _request || !_processor; };

    // Each callback from here on is followed by isOver. A callback that asks for another model may
    // have it built at once, which leaves _processor set, but to the new body; only the request
    // number shows that this build is over.
    options.onCreateShipDone(model);
    if (isOver()) return;
    if (otherObject) otherObject->Instantiate(&model);
    // The order must match PartsByKind, because one index picks from both: parts[2] holds the
    // other parts and goes with _otherKeys and onCreateOtherDone. A kind without parts still gets
    // its callback, with an empty list.
    const std::pair<Keys&, const PartsCallback&> kinds[] = {{_weaponKeys, options.onCreateWeaponDone},
                                                            {_armorKeys, options.onCreateArmorDone},
                                                            {_otherKeys, options.onCreateOtherDone},
                                                            {_enginKeys, options.onCreateEngineDone}};
    for (std::size_t kind = 0; kind < parts.size(); ++kind) {
        const auto& [keys, onDone] = kinds[kind];
        onDone(Mount(keys, parts[kind], options.bakeAllPart));
        if (isOver()) return;
    }
    // Waits until all kinds are mounted, so that the parts and the other object get the layer and
    // the black material too.
    SetLayerRecursively(model.GetTransform(), GetObject().layer);
    SetBlackState();
    options.onInitDone(model);
    if (isOver() || !options.changeToHighMaterial) return;

    // The materials may arrive in a later frame, so the check is made again on arrival, against
    // the number this build began with.
    const auto onMaterials = [this, isOver](const Materials& materials) {
        if (!isOver()) ChangeMaterial(&_processor->GetObject(), materials);
    };
    AvatarResourceManager::Instance()->GetAvatarUsedMaterial(_shipType, _shipLevel, false, {this, onMaterials});
}

// Keys take the index in the full list, so an empty part leaves a gap: weapons {A, empty, B}
// become w0 and w2, while the returned list has two entries.
std::vector<Engine::Transform*> AvatarProcessorInterface::Mount(Keys& keys, const ModelTemplates& parts, bool combine) {
    HOTFIX(Mount, keys, parts, combine);
    std::vector<Engine::Transform*> mounted;
    for (std::size_t i = 0; i < parts.size(); ++i)
        if (!IsEmptyPart(parts[i])) mounted.push_back(_processor->ChangePart(keys.Add(i), parts[i], combine));
    return mounted;
}

void AvatarProcessorInterface::ChangeAvatarData(GameLogic::PartType type, int partID, int quality,
                                                const PartsCallback& onUpdateDone) {
    HOTFIX(ChangeAvatarData, type, partID, quality, onUpdateDone);
    if (!_isInitDone) return;
    HandleDefautlID(type, partID);
    const AvatarResourceManager* const resources = AvatarResourceManager::Instance();
    if (!resources || !_processor) return;
    ModelTemplates parts;
    // Qualities below 1 count as 1. If nothing is kept for this ship, the list stays empty: the
    // kind's old parts are still removed, and the callback gets no parts.
    resources->GetAvatarPartData(_shipType, _shipLevel, partID, std::max(quality, 1), parts, useHighPoly);

    std::vector<Engine::Transform*> mounted;
    if (Keys* const keys = KeysOf(type)) {
        // All old keys are ended first, since mounting replaces only the part under its own key.
        // With e0 and e1 in use and one new template, e1 would otherwise stay. The exchange also
        // empties inUse, which Add refills below.
        for (const std::string& key : std::exchange(keys->inUse, {})) _processor->ChangeDynamicPart(key, nullptr);
        for (std::size_t i = 0; i < parts.size(); ++i)
            mounted.push_back(_processor->ChangeDynamicPart(keys->Add(i), parts[i]));
    }
    onUpdateDone(mounted);
    // The callback may have ended this component.
    if (!IsAlive()) return;
    SetLayerRecursively(*_placeRoot, GetObject().layer);
    SetBlackState();
}

AvatarProcessorInterface::Keys* AvatarProcessorInterface::KeysOf(GameLogic::PartType type) {
    HOTFIX(KeysOf, type);
    switch (type) {
        case GameLogic::PartType::Weapon:
            return &_weaponKeys;
        case GameLogic::PartType::Armor:
            return &_armorKeys;
        case GameLogic::PartType::Engine:
            return &_enginKeys;
        case GameLogic::PartType::Other:
            return &_otherKeys;
        default:
            return nullptr;
    }
}

// Relies on the ship type stored by InitAvatarData, as the basic part depends on it.
void AvatarProcessorInterface::HandleDefautlID(GameLogic::PartType type, int& partID) const {
    HOTFIX(HandleDefautlID, type, partID);
    if (partID == 0) partID = AvatarConfig::DefaultPartID(_shipType, type);
}

void AvatarProcessorInterface::DestroyAvatar() {
    HOTFIX(DestroyAvatar);
    // Raised even when there is no model, so that an answer still on its way is ignored.
    ++_request;
    // _processor is emptied before the object is destroyed. _isInitDone is left alone, so
    // ChangeAvatarData depends on its own check of _processor afterwards.
    if (const auto processor = std::exchange(_processor, nullptr)) processor->GetObject().Destroy();
    createdMaterial.clear();
}

void AvatarProcessorInterface::SetLayerRecursively(const Engine::Transform& transform, int layer) {
    HOTFIX_STATIC(AvatarProcessorInterface, SetLayerRecursively, transform, layer);
    // The exception covers only the marked object itself; its children still get the layer.
    if (!transform.Get<ShipyardObjectInfo>()) transform.GetObject().layer = layer;
    for (const Engine::Transform* child : transform.Children()) SetLayerRecursively(*child, layer);
}

void AvatarProcessorInterface::SetBlackState() const {
    HOTFIX(SetBlackState);
    if (!_isSetBlack || !_processor) return;
    for (Engine::Renderer* renderer : _processor->GetObject().GetAllInChildren<Engine::Renderer>())
        renderer->SetMaterial(blackMaterial);
}

void AvatarProcessorInterface::ChangeMaterial(const Engine::SceneObject* model, const Materials& materials) {
    HOTFIX(ChangeMaterial, model, materials);
    if (!model) return;
    // The first material with the same name wins; null entries are passed over.
    const auto namesakeOf = [&materials](const Engine::Material& used) -> std::shared_ptr<Engine::Material> {
        const auto found =
            std::ranges::find_if(materials, [&](const auto& one) { return one && one->name == used.name; });
        return found == materials.end() ? nullptr : *found;
    };
    for (Engine::Renderer* renderer : model->GetAllInChildren<Engine::Renderer>(Engine::Inactive::Include)) {
        Materials listed;
        for (const auto& used : renderer->materials) listed.push_back(used.Get() ? namesakeOf(*used.Get()) : nullptr);
        // Leaves a renderer untouched when no slot has a namesake, or when it has no slots at all
        // (0 == 0). With slots {hull, glass} and only hull supplied, the count is 1 of 2: slot 0
        // is replaced and slot 1 gets no copy.
        if (std::ranges::count(listed, nullptr) == std::ssize(listed)) continue;
        for (std::size_t slot = 0; slot < listed.size(); ++slot) {
            KeepCreated(renderer->OwnMaterial(slot));
            if (!listed[slot]) continue;
            // The light factor is written to a copy, so the supplied material, which may serve
            // other models, keeps its values.
            const auto copy = std::make_shared<Engine::Material>(*listed[slot]);
            // Matches "bt" anywhere in the name: "hull_bt01" gets 1.2, and so would "subtle".
            copy->Set("_LightFactor", copy->name.find("bt") != std::string::npos ? 1.2f : 1.0f);
            KeepCreated(copy);
            renderer->materials[slot] = copy;
        }
    }
}

void AvatarProcessorInterface::KeepCreated(const std::shared_ptr<Engine::Material>& material) {
    HOTFIX(KeepCreated, material);
    // Compares pointers, not names, so several copies of one material are all kept.
    if (material && !std::ranges::count(createdMaterial, material)) createdMaterial.push_back(material);
}

void AvatarProcessorInterface::StopAllAnimation() const {
    HOTFIX(StopAllAnimation);
    if (_processor) _processor->StopAllAnimation();
}
