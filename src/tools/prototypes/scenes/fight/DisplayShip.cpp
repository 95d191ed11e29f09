/*
 * Turns a template into a ship with a body in the scene and a mind in the AI manager. The body is
 * placed first, then checked for its display and model and measured; only then are the display's
 * values copied into the data from which the mind is made. If a check or the mind fails, the
 * object is destroyed and an empty result returned, so a caller gets all four pointers or none.
 */
#include "tools/prototypes/scenes/fight/DisplayShip.h"

#include "battle/scene/views/display/ShipDisplay.h"
#include "battle/views/display/ShiAIManager.h"
#include "core/log/Debug.h"
#include "ships/scene/models/AvatarProcessor.h"

using Engine::Vector3;

DisplayShip DisplayShip::Build(const Engine::Template& ship, bool isEnemy, const Engine::Transform& place,
                               float offestHeight, Engine::Transform& root) {
    Engine::SceneObject& object = ship.Instantiate(&root.GetObject());
    Engine::Transform& transform = object.GetTransform();
    // The place's position is set as a local one, so the ship stands exactly there only below a
    // root that is at the origin, unturned and unscaled.
    transform.SetLocalPosition(place.Position() + Vector3{0, offestHeight, 0});
    transform.SetLocalRotation(place.Rotation());
    transform.SetLocalScale(place.LocalScale());

    auto* const display = object.Get<ShipDisplay>();
    auto* const model = object.GetInChildren<AvatarProcessor>();
    if (!display || !model) {
        CommonUtility::Debug::LogError("This is no ship for a show: " + object.Name());
        object.Destroy();
        return {};
    }
    // Must come before BoundRadius() is read for ScopeRadius below.
    model->UpdateBoundRadius();

    AISystem::ShipAIInitData data;
    data.RotateAddRatioSpeed = display->RotateAddRatioSpeed;
    data.RotateSpeed = display->RotateSpeed;
    data.MoveAccelerationSpeed = display->MoveAccelerationSpeed;
    data.MaxMoveSpeed = display->MaxMoveSpeed;
    data.ShootDistance = display->ShootDistance;
    data.HasEncircleBehavior = display->HasEncircleBehavior;
    data.SelfType = display->SelfType;
    data.IsEnemy = isEnemy;
    // Minds live on the flat x-z plane: a place at (100, 5, 200) becomes (100, 200), and
    // offestHeight never reaches the mind.
    data.Position = {place.Position().x, place.Position().z};
    const Vector3 ahead = transform.Forward();
    data.Direction = {ahead.x, ahead.z};
    data.AttackPower = display->AttackPower;
    data.MaxHP = display->MaxHP;
    data.IsInvisible = display->IsInvisible;
    data.AttackInterval = display->AttackInterval;
    data.ScopeRadius = model->BoundRadius();
    AISystem::ShipAI* const mind = AISystem::ShiAIManager::Instance().CreateShipAI(data);
    if (!mind) {
        object.Destroy();
        return {};
    }
    mind->DisplayInterface = display;
    return {&object, display, model, mind};
}
