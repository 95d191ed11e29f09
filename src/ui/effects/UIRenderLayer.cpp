/*
 * Copies a sorting layer and order to a renderer, either its own values or those of the canvas
 * around it. This happens at the start and on each call of UpdateRenderLayer; later changes need
 * another call.
 */
#include "ui/effects/UIRenderLayer.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Canvas.h"

ENGINE_COMPONENT(UIRenderLayer);

void UIRenderLayer::OnStart() {
    HOTFIX(OnStart);
    if (!_renderer) _renderer = Get<Engine::Renderer>();
    UpdateRenderLayer();
}

void UIRenderLayer::UpdateRenderLayer() {
    HOTFIX(UpdateRenderLayer);
    // A group may call this before OnStart has found the renderer; OnStart then catches up.
    if (!_renderer) return;
    if (!_inheritLayer) {
        _renderer->sortingLayer = sortingLayerName.Get();
        _renderer->sortingOrder = sortingOrder.Get();
    } else if (auto* const around = GetObject().GetInParents<Engine::Canvas>(Engine::Inactive::Include)) {
        const Engine::Canvas& canvas = around->SortedWith();
        _renderer->sortingLayer = canvas.sortingLayerName.Get();
        // In a canvas of order 10 an own order of 3 gives 13 with _plusOrder and 10 without.
        _renderer->sortingOrder = canvas.sortingOrder + (_plusOrder ? sortingOrder.Get() : 0);
    }
}
