#pragma once

#include "engine/ui/Slider.h"

/// A slider that tells when a drag has changed its value.
class SliderEx : public Engine::Slider, public Engine::BeginDragHandler, public Engine::EndDragHandler {
public:
    Engine::Callback<void(SliderEx&)> onEndDrag;

    void OnBeginDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent& event) override;

private:
    float _value = 0;  ///< when the drag began
};
