#pragma once

#include "engine/view/Renderer.h"

/// Puts something that is no widget, such as an effect or a model in a window, into the drawing order of the interface.
class UIRenderLayer : public Engine::Component {
public:
    Engine::Field<std::string> sortingLayerName{this, "sortingLayerName", "Default"};
    Engine::Field<int> sortingOrder{this, "sortingOrder"};

    void UpdateRenderLayer();

    void OnStart() override;

private:
    Engine::Field<bool> _inheritLayer{this, "_inheritLayer"};  ///< takes layer and order from the canvas around it
    Engine::Field<bool> _plusOrder{this, "_plusOrder"};        ///< and adds the own order
    Engine::Field<Engine::Renderer> _renderer{this, "_renderer", Engine::Unset::StaysEmpty};  ///< or the own one
};
