/*
 * Turns a heading into one frame of a ring of sprites and a small rotation for the remainder. The
 * overloads for a rotation and a direction store what Forward needs and pass an angle on. The
 * angle overload initializes on demand, gives the frame to both sprites, turns the first and ends
 * in ExtraUpdate, where a subclass can follow.
 */
#include "ships/scene/models/SpriteShipController.h"

#include <cmath>

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SpriteShipController);

void SpriteShipController::OnStart() {
    HOTFIX(OnStart);
    if (!Initialize()) SetEnabled(false);
}

// Can be called again: a renderer that is already set is kept, and the occupied copy is made only
// once.
bool SpriteShipController::Initialize() {
    HOTFIX(Initialize);
    if (!spriteRenderer) spriteRenderer = Get<Engine::SpriteRenderer>();
    if (!spriteRenderer) return false;
    if (showOccupiedSprite && !spriteRendererOccupied) MakeOccupiedCopy();
    return _initialized = true;
}

void SpriteShipController::MakeOccupiedCopy() {
    HOTFIX(MakeOccupiedCopy);
    Engine::SceneObject& original = spriteRenderer->GetObject();
    Engine::SceneObject& copy = original.Clone(&original);
    // A copy of this component would make a copy of its own, and so on without end.
    for (auto* controller : copy.GetAllInChildren<SpriteShipController>(Engine::Inactive::Include))
        controller->DestroyNow();
    // The copy is a child of the original, so a neutral placement lays it exactly on top. It also
    // turns along, which is why UpdateDirection gives it the frame but no rotation.
    copy.GetTransform().SetLocalPosition({});
    copy.GetTransform().SetLocalRotation({});
    copy.GetTransform().SetLocalScale(Engine::Vector3::One());
    spriteRendererOccupied = copy.Get<Engine::SpriteRenderer>();
    if (occupiedSpriteMaterial.Get()) spriteRendererOccupied->SetMaterial(occupiedSpriteMaterial);
}

void SpriteShipController::UpdateDirection(float angle, Wake vfx) {
    HOTFIX(UpdateDirection, angle, vfx);
    if (!_initialized && !Initialize()) return;
    // An angle that is infinite or not a number must stop here, as converting it to an index would
    // be undefined.
    if (!spriteRenderer || shipSprites.Empty() || !std::isfinite(angle)) return;
    const int frames = int(shipSprites.Size());
    const float step = 360.f / float(frames);
    // With 8 frames a step is 45 degrees. At the base of -45, an angle of 20 is 65 from the base:
    // frame 1 and 20 left over. An angle of -100 gives -55, which wraps to 305: frame 6 and 35
    // left over.
    float fromBase = std::fmod(angle - rotationBase, 360.f);
    if (fromBase < 0) fromBase += 360;
    // A hair below the full circle rounds up to it.
    spriteIndex = std::min(int(fromBase / step), frames - 1);
    spriteRotationOffset = fromBase - step * float(spriteIndex);

    const std::shared_ptr<Engine::Sprite>& frame = shipSprites[std::size_t(spriteIndex)];
    spriteRenderer->sprite = frame;
    if (spriteRendererOccupied) spriteRendererOccupied->sprite = frame;
    Engine::Transform& sprite = spriteRenderer->GetTransform();
    sprite.SetEulerAngles(SpriteRotation.Get() + Engine::Vector3{0, spriteRotationOffset, 0});
    if (vfx == Wake::Turn && shipVFX) shipVFX->SetEulerAngles({-90, spriteRotationOffset + angle, 0});
    ExtraUpdate(spriteIndex, sprite.Rotation());
}

void SpriteShipController::UpdateDirection(const Engine::Quaternion& rotation, Wake vfx) {
    HOTFIX(UpdateDirection, rotation, vfx);
    // The whole rotation is kept for Forward, though only its turn around the vertical axis picks
    // the frame.
    _syncRotation = rotation;
    UpdateDirection(rotation.EulerAngles().y, vfx);
}

void SpriteShipController::UpdateDirection(const Engine::Vector3& moveDirection, Wake vfx) {
    HOTFIX(UpdateDirection, moveDirection, vfx);
    // Converts to degrees with 0 along z and 90 along x: the direction (1, 0, 0) gives atan2(0,
    // -1), which is 180, less 90.
    const float angle = std::atan2(moveDirection.z, -moveDirection.x) * 57.29578f - 90;
    _syncRotation = Engine::Quaternion::Euler({0, angle, 0});
    UpdateDirection(angle, Wake::Turn);
}

void SpriteShipController::SyncRotation(const Engine::Transform* transform) {
    HOTFIX(SyncRotation, transform);
    if (transform) UpdateDirection(transform->Rotation(), Wake::Turn);
}

void SpriteShipController::ShowVFX() const {
    HOTFIX(ShowVFX);
    if (shipVFX) shipVFX->GetObject().SetActive(true);
}

void SpriteShipController::HideVFX() const {
    HOTFIX(HideVFX);
    if (shipVFX) shipVFX->GetObject().SetActive(false);
}
