/*
 * Fills a bubble with text and places it beside a target. OnShow sets the text and ResizeWindow
 * the position; OnFrame then lifts the bubble whenever a new height would push it below the lower
 * edge.
 */
#include "ui/hints/BaseHintUI.h"

#include <algorithm>

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(BaseHintUI);

void BaseHintUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const data = Engine::DataAs<BaseHintInitData>(InitData());
    if (!data) return;
    ContentText->SetStringKey(data->Content);
    ResizeWindow(data->Target);
}

void BaseHintUI::ResizeWindow(const Engine::RectTransform* target) {
    HOTFIX(ResizeWindow, target);
    // Reset before the early return, so that OnFrame checks the height again even when the bubble
    // is not moved.
    _preWindowHeight = 0;
    const Engine::Camera* const camera = MainCanvas->WorldCamera();
    if (!target || !camera) return;
    const Engine::Vector3 seen = camera->WorldToViewportPoint(target->Position());
    const Engine::Vector2 view = ViewCanvas->Size();
    // From the pivot to the upper right corner: a centred pivot and a size of 200 by 100 give
    // (100, 50).
    const Engine::Vector2 toFarCorner = (Engine::Vector2{1, 1} - target->Pivot()) * target->Size();

    const float y = std::min(view.y * (seen.y - HintWindow->AnchorMax().y) + toFarCorner.y, 0.0f);
    const float x = view.x * (seen.x - HintWindow->AnchorMin().x);
    const bool isOnTheRight = seen.x > 0.5f;
    // With x at 800, 100 to the corner and a bubble 300 wide, the right-hand case gives 400.
    HintWindow->SetAnchoredPosition({isOnTheRight ? x - (toFarCorner.x + HintWindow->Width()) : x + toFarCorner.x, y});
}

void BaseHintUI::OnFrame() {
    HOTFIX(OnFrame);
    const float height = HintWindow->Height();
    if (height == _preWindowHeight) return;
    _preWindowHeight = height;
    const float anchorHeight = ViewCanvas->Height() * HintWindow->AnchorMax().y;
    const Engine::Vector2 position = HintWindow->AnchoredPosition();
    // In a view 600 high with the anchor at its top, a bubble 400 high at -250 has only 350 below
    // its upper edge, so it moves up to -200.
    if (height > anchorHeight + position.y) HintWindow->SetAnchoredPosition({position.x, height - anchorHeight});
}
