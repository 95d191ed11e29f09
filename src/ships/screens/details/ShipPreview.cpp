/*
 * Shows a ship's model with its parts, lets it be viewed from all sides and sets the hints above
 * its parts. A refresh asks AvatarResourceManager for the data, ShowModel has the avatar processor
 * build the whole model or exchange one part, and callbacks then finish the body and each kind of
 * part. The request counter and _isModelAwaited tie these delayed steps together: outdated answers
 * are dropped, and until a body exists each request is for the whole model.
 */
#include "ships/screens/details/ShipPreview.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "battle/BattleTypes.h"
#include "core/collections/EnumExtensionMethods.h"
#include "engine/input/Fingers.h"
#include "engine/loop/Runtime.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/Transform.h"
#include "engine/view/Camera.h"
#include "engine/view/MeshRenderer.h"
#include "render/environment/GlobalEnvironment.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "ships/ShipSystem.h"
#include "ships/scene/models/AvatarProcessorInterface.h"
#include "ships/scene/models/AvatarQualityController.h"
#include "ships/scene/models/AvatarResourceManager.h"
#include "ships/scene/models/ShipDisplayProcess.h"
#include "ships/screens/shipyard/ShipyardTools.h"
#include "tables/ships/ShipSettings.h"

using GameLogic::PartType;

ENGINE_COMPONENT(ShipPreview);

namespace {

// Looks only at the object itself, not at its children. Null stands for a missing place, renderer
// or mesh alike, so it also serves as a test.
const Engine::Mesh* MeshOf(const Engine::Transform* place) {
    const auto* const renderer = place ? place->Get<Engine::MeshRenderer>() : nullptr;
    return renderer ? renderer->mesh.Get().get() : nullptr;
}

/// The middle of a mesh's top side.
Engine::Vector3 TopOf(const Engine::Mesh& mesh) {
    // With the centre at height 1 and a height of 4 this is at height 3, in the mesh's own space.
    return mesh.bounds.center + Engine::Vector3::Up() * (mesh.bounds.size.y / 2);
}

}  // namespace

// The fingers are registered before the check, so dragging works without an environment too. The
// current scene type is noted before the switch, for OnDisabled to return to.
void ShipPreview::OnEnabled() {
    Engine::Service<Engine::Fingers>().onHeld.Add(this, &ShipPreview::OnFingerSet);
    if (!GlobalEnvironment::IsInitialized()) return;
    GlobalEnvironment& environment = *GlobalEnvironment::Instance();
    _prevEnvSceneType = environment.NowSceneType();
    environment.DoOpenOcean(EnvionmentSceneType::Shipyard, GlobalEnvironment::STAGE_NAME_DEFAULT);
}

void ShipPreview::OnDisabled() {
    Engine::Service<Engine::Fingers>().onHeld.RemoveOwnedBy(this);
    // None means that no scene was noted, so there is nothing to return to.
    if (_prevEnvSceneType == EnvionmentSceneType::None || !GlobalEnvironment::IsInitialized()) return;
    GlobalEnvironment::Instance()->DoOpenOcean(_prevEnvSceneType, GlobalEnvironment::STAGE_NAME_DEFAULT);
}

void ShipPreview::OnFrame() {
    // Turning by 0 is still a call, so angleChange is raised on each frame even while the
    // automatic rotation is off.
    Turn(canAutoRotate ? _rotateSpeed * GetRuntime().Time().delta : 0);
}

void ShipPreview::OnFingerSet(const Engine::FingerPtr& finger) {
    if (!finger->IsOverInterface()) Turn(finger->Movement().x * _offsetRate);
}

void ShipPreview::Turn(float degrees) {
    _cameraHandle->SetLocalRotation(_cameraHandle->LocalRotation() * Engine::Quaternion::Euler({0, degrees, 0}));
    angleChange(_cameraHandle->LocalEulerAngles().y);
}

// The range check relies on the order of EShipType. Other types count as not found, and the
// refreshes then do nothing.
const TableManager::ShipSetting* ShipPreview::FindShip(int shipId) {
    const auto* const ship = TableManager::ShipSettings::Get(shipId);
    const bool isWarship =
        ship && ship->Type >= int(EShipType::ESubmarine) && ship->Type <= int(EShipType::EBattleShip);
    return isWarship ? ship : nullptr;
}

void ShipPreview::RefreshShip(int shipId, int partType) {
    const auto* const ship = FindShip(shipId);
    auto* const ships = GetSubsystem<ShipSystem>();
    if (ship && ships) RefreshShipByPart(shipId, ships->GetFittedParts(EShipType(ship->Type)), partType);
}

void ShipPreview::RefreshShipByPart(int shipId, const Parts& parts, int partType) {
    const auto* const ship = FindShip(shipId);
    if (!ship) return;
    // There is nothing yet whose parts could be replaced.
    Request request{_isModelAwaited ? PartType::All : PartType(partType), AvatarConfig(parts), ship};
    // Stays set until OnBodyCreated. If a change of weapon overtakes the first request, the answer
    // for the whole model is dropped, so the newer request must itself ask for everything or no
    // body would appear.
    if (request.partType == PartType::All) _isModelAwaited = true;

    // The answer may come after this method has ended, so the callback holds its own copy of the
    // request. When request 5 follows 4, the answer to 4 finds the counter at 5 and shows nothing.
    const auto onData = [this, request, number = ++_request](auto&&...) {
        if (number == _request) ShowModel(request);
    };
    AvatarResourceManager::Instance()->GetAvatarData(EnumExtensionMethods::ToUnitType(EShipType(ship->Type)),
                                                     ship->Level, {this, onData}, &request.config);
}

// For a whole model the body and the four kinds of part report separately. For a single part only
// that kind is built and reported.
void ShipPreview::ShowModel(const Request& request) {
    const auto onParts = [this, request](PartType type) -> AvatarProcessorInterface::PartsCallback {
        return {this, [this, request, type](MountedParts parts) { OnPartsCreated(request, type, parts); }};
    };
    AvatarProcessorInterface& builder = *_avatarProcessor;
    builder.useHighPoly = true;
    builder.StopAllAnimation();
    AvatarConfig config = request.config;
    if (request.partType == PartType::All) {
        AvatarProcessorInterface::BuildOptions options;
        options.onCreateShipDone = {this,
                                    [this, request](Engine::SceneObject& model) { OnBodyCreated(request, model); }};
        options.onCreateWeaponDone = onParts(PartType::Weapon);
        options.onCreateArmorDone = onParts(PartType::Armor);
        options.onCreateOtherDone = onParts(PartType::Other);
        options.onCreateEngineDone = onParts(PartType::Engine);
        builder.InitAvatarData(EnumExtensionMethods::ToUnitType(EShipType(request.ship->Type)), request.ship->Level,
                               config, std::move(options));
    } else if (request.partType != PartType::Support) {  // which no model shows
        const auto [id, quality] = config.PartOf(request.partType);
        builder.ChangeAvatarData(request.partType, id, quality, onParts(request.partType));
    } else {
        // Skips the sound as well, since nothing changes on the model.
        return;
    }
    if (audioPlayer) audioPlayer->PlayAudioSingle();
}

// From here on single parts can be exchanged.
void ShipPreview::OnBodyCreated(const Request& request, Engine::SceneObject& model) {
    _isModelAwaited = false;
    auto& process = model.Add<ShipDisplayProcess>();
    if (IsLocked(request)) SetLockState(model);
    process.ShowDisplay();
    // Support has no model to measure, so its hint stands one unit above the model's origin.
    if (supportCenter) PlaceHint(*supportCenter, Engine::Vector3::Up());
}

void ShipPreview::OnPartsCreated(const Request& request, PartType type, MountedParts parts) {
    const auto quality = ItemQualityLevel(request.config.PartOf(type).quality);
    for (const Engine::Transform* const part : parts) {
        if (!part) continue;
        Engine::SceneObject& model = part->GetObject();
        if (IsLocked(request)) SetLockState(model);
        AvatarQualityController::ChangePartQuality(model, quality);
        auto& process = model.Add<ShipDisplayProcess>();
        // A part that is exchanged alone also plays its cached particles once it is displayed;
        // with a whole model they are left out.
        if (request.partType == PartType::All)
            process.ShowDisplay();
        else
            process.ShowDisplay({&process, [&process] { process.PlayCachedParticle(); }});
    }
    switch (type) {
        case PartType::Weapon:
            return PlaceWeaponHint(parts);
        case PartType::Armor:
            return HandleEquipHint(armorCenter, parts);
        case PartType::Other:
            return HandleEquipHint(bridgeCenter, parts);
        default:
            return HandleEquipHint(engineCenter, parts);
    }
}

// Ids grow with the level within a type: if 405 is the highest that can be produced, 406 is locked
// and 405 is not.
bool ShipPreview::IsLocked(const Request& request) const {
    return needCheckLock &&
           ShipyardTools::GetMaxProducibleShipId(EShipType(request.ship->Type), false) < request.ship->ShipID;
}

void ShipPreview::SetLockState(const Engine::SceneObject& model) const {
    // Each renderer gets its own copy of the material, so a later change to one does not show on
    // the others or on the shared material.
    for (Engine::Renderer* const renderer : model.GetAllInChildren<Engine::Renderer>())
        renderer->SetMaterial(std::make_shared<Engine::Material>(*xRayMaterial.Get()));
}

// Goes by one weapon, not by an average. The first part with a mesh of its own wins; failing that,
// the first with a mesh in a child, raised by the child's local height. Without any mesh the hint
// stands at the model's origin.
void ShipPreview::PlaceWeaponHint(MountedParts parts) const {
    if (!weaponCenter) return;
    Engine::Vector3 place;
    const auto own = std::ranges::find_if(parts, MeshOf);
    if (own != parts.end()) {
        place = TopOf(*MeshOf(*own));
    } else {
        for (const Engine::Transform* const part : parts) {
            const auto* const inside = part ? part->GetObject().GetInChildren<Engine::MeshRenderer>() : nullptr;
            if (!inside || !inside->mesh.Get()) continue;
            place = TopOf(*inside->mesh.Get()) + Engine::Vector3::Up() * inside->GetTransform().LocalPosition().y;
            break;
        }
    }
    // Bounds ignore the model's scale, so the offset is multiplied by it; the x value stands for
    // all axes.
    PlaceHint(*weaponCenter, place * _avatarProcessor->GetTransform().LocalScale().x);
}

// Takes the average of the tops: heights 2 and 4 at a scale of 0.5 give 6 × 0.5 / 2 = 1.5. Parts
// without a mesh do not count, and the divisor of at least 1 avoids a division by zero when none
// has one.
void ShipPreview::HandleEquipHint(Engine::Transform* hint, MountedParts parts) const {
    if (!hint) return;
    Engine::Vector3 sum;
    int count = 0;
    for (const Engine::Transform* const part : parts)
        if (const Engine::Mesh* const mesh = MeshOf(part)) {
            sum += TopOf(*mesh);
            ++count;
        }
    PlaceHint(*hint, sum * (_avatarProcessor->GetTransform().LocalScale().x / float(std::max(count, 1))));
}

// The offset is added in world space, without the model's rotation, so callers scale it
// beforehand. The parent is set first because the local scale applies beneath it, and the hint
// then moves with the model.
void ShipPreview::PlaceHint(Engine::Transform& hint, const Engine::Vector3& place) const {
    Engine::Transform& model = _avatarProcessor->GetTransform();
    hint.SetParent(&model);
    hint.SetPosition(model.Position() + place);
    hint.SetLocalScale(Engine::Vector3::One());
}
