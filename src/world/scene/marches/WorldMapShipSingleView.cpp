/*
 * Shows one of several ready-made ship objects and passes turning and wake on to its sprite
 * controller. InitView picks the object and has to come before the other methods, which act on
 * that choice.
 */
#include "world/scene/marches/WorldMapShipSingleView.h"

#include <cmath>

#include "engine/script/Hotfix.h"
#include "ships/scene/models/SpriteShipController.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(WorldMapShipSingleView);

void WorldMapShipSingleView::InitView(int nowShipType) {
    HOTFIX(InitView, nowShipType);
    // Show and Hide touch the current choice alone, so the one before has to be switched off here.
    for (Engine::SceneObject* const ship : usedShip) SceneObjectExtensionMethods::SetActiveSafe(ship, false);
    // A negative type turns into a huge index and so ends without a target, like one that is too
    // large.
    const auto index = std::size_t(nowShipType);
    _nowTarget = index < usedShip.Size() ? usedShip[index].Get() : nullptr;
    _nowSprite = _nowTarget ? _nowTarget->Get<SpriteShipController>() : nullptr;
}

void WorldMapShipSingleView::Show() {
    HOTFIX(Show);
    SceneObjectExtensionMethods::SetActiveSafe(_nowTarget, true);
}

void WorldMapShipSingleView::Hide() {
    HOTFIX(Hide);
    SceneObjectExtensionMethods::SetActiveSafe(_nowTarget, false);
}

void WorldMapShipSingleView::SetPosition(Engine::Vector3 position) {
    HOTFIX(SetPosition, position);
    GetTransform().SetLocalPosition(position);
    // Without a target or a controller the ship still moves, but does not turn.
    if (lookTarget && _nowSprite)
        _nowSprite->UpdateDirection(lookTarget->LocalPosition(), SpriteShipController::Wake::Turn);
}

void WorldMapShipSingleView::ShowVFX() {
    HOTFIX(ShowVFX);
    if (_nowSprite) _nowSprite->ShowVFX();
}

void WorldMapShipSingleView::HideVFX() {
    HOTFIX(HideVFX);
    if (_nowSprite) _nowSprite->HideVFX();
}
