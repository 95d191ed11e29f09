/*
 * Passes each frame and world rotation that the base class settles on to a second sprite.
 */
#include "ships/scene/models/XraySpriteShipController.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(XraySpriteShipController);

bool XraySpriteShipController::Initialize() {
    HOTFIX(Initialize);
    return SpriteShipController::Initialize() && _xraySpriteRenderer;
}

void XraySpriteShipController::ExtraUpdate(int index, const Engine::Quaternion& rotation) {
    HOTFIX(ExtraUpdate, index, rotation);
    // The base class counts as initialized even when only this renderer is absent, so updates
    // still arrive here.
    if (!_xraySpriteRenderer) return;
    _xraySpriteRenderer->sprite = shipSprites[std::size_t(index)].Get();
    _xraySpriteRenderer->GetTransform().SetRotation(rotation);
}
