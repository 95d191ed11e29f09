#pragma once

#include "engine/object/Callback.h"
#include "engine/object/Component.h"
#include "engine/ui/PointerEvents.h"

/// Tells code of the drags on its object. A turn of the wheel counts as a whole drag.
class ScrollRectEvent : public Engine::Component,
                        public Engine::BeginDragHandler,
                        public Engine::DragHandler,
                        public Engine::EndDragHandler,
                        public Engine::WheelHandler {
public:
    Engine::Callback<void()> OnBegin, OnDragging, OnEnd;

    void OnBeginDrag(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent& event) override;
    void OnWheel(Engine::PointerEvent& event) override;
};
