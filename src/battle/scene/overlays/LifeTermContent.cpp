/*
 * Shows the remaining time of a cast as the fill of an icon. Init binds the info and picks the
 * colour, DoUpdate copies the current rate, and Destroy lets the info go, after which updates
 * change nothing.
 */
#include "battle/scene/overlays/LifeTermContent.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(LifeTermContent);

void LifeTermContent::Init(GameLogic::Handle<GameLogic::ILifeTermInfo> info, Engine::Transform& placeParent,
                           int colorIndex) {
    HOTFIX(Init, info, placeParent, colorIndex);
    _info = std::move(info);
    JoinOverlay(placeParent);
    // The first entry with this index wins. Its return leaves the whole method, so later steps
    // belong above the loop.
    for (const auto& entry : colorInfo)
        if (entry->index == colorIndex) return remainingIcon->SetColor(entry->color);
}

void LifeTermContent::Destroy() {
    HOTFIX(Destroy);
    if (!_info) return;
    _info = nullptr;
    GetObject().SetActive(false);
}

void LifeTermContent::DoUpdate(float deltaTime) {
    HOTFIX(DoUpdate, deltaTime);
    if (_info) remainingIcon->SetFillAmount(_info->RemainingTimeRate);
}

void LifeTermContent::SyncPosition(const Engine::Transform& targetTransform, const Engine::Transform& faceTransform,
                                   int distanceFromTargetHeight) {
    HOTFIX(SyncPosition, targetTransform, faceTransform, distanceFromTargetHeight);
    OverlayWidget::SyncPosition(targetTransform, faceTransform, distanceFromTargetHeight);
    // The base sets the position afresh in each call, so the offset does not add up.
    GetTransform().SetPosition(GetTransform().Position() + offset);
}
