/*
 * Makes a second renderer follow the ship's sprite and rotation; Initialize fails without that
 * renderer, whereas ExtraUpdate then simply does nothing.
 */
#include "ships/models/XraySpriteShipController.h"

ENGINE_COMPONENT(XraySpriteShipController);

bool XraySpriteShipController::Initialize() {
    return SpriteShipController::Initialize() && _xraySpriteRenderer;
}

void XraySpriteShipController::ExtraUpdate(int index, const Engine::Quaternion& rotation) {
    if (!_xraySpriteRenderer) return;
    _xraySpriteRenderer->sprite = shipSprites[std::size_t(index)].Get();
    _xraySpriteRenderer->GetTransform().SetRotation(rotation);
}
