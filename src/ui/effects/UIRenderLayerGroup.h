#pragma once

#include "ui/effects/UIRenderLayer.h"

/// Brings everything below it into its drawing order.
class UIRenderLayerGroup : public Engine::Component {
public:
    /// Without looking for them anew, only those that were found before.
    void RefreshAll(bool getAllChilds);
    void GetAndRefreshAllLayers();

    void OnEnabled() override;

private:
    Engine::FieldList<UIRenderLayer> _renderObjects{this, "_renderObjects"};
};
