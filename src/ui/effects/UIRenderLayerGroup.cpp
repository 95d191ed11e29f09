/*
 * Updates a stored list of render layers together. Enabling uses the list as it is, so layers
 * added below later are left out until GetAndRefreshAllLayers collects them anew.
 */
#include "ui/effects/UIRenderLayerGroup.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(UIRenderLayerGroup);

void UIRenderLayerGroup::OnEnabled() {
    HOTFIX(OnEnabled);
    RefreshAll(false);
}

void UIRenderLayerGroup::GetAndRefreshAllLayers() {
    HOTFIX(GetAndRefreshAllLayers);
    RefreshAll(true);
}

void UIRenderLayerGroup::RefreshAll(bool getAllChilds) {
    HOTFIX(RefreshAll, getAllChilds);
    if (getAllChilds) {
        // Emptied first, or layers found before would be listed twice.
        _renderObjects.Resize(0);
        for (UIRenderLayer* const layer : GetObject().GetAllInChildren<UIRenderLayer>(Engine::Inactive::Include))
            _renderObjects.Add() = layer;
    }
    for (const auto& layer : _renderObjects)
        if (layer) layer->UpdateRenderLayer();
}
