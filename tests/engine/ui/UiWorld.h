#pragma once

#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/PointerSource.h"
#include "engine/ui/RectTransform.h"

namespace Engine {

/// A world with one canvas over a screen of 1000 by 500 pixels, and a finger.
struct UiWorld : TestWorld {
    UiWorld() {
        Service<Device>().screen.Resize(1000, 500);
        canvas.Add<GraphicRaycaster>();
    }

    /// A child with a component, whose lower left corner lies at a pixel; the parent is the canvas unless given.
    template <class T>
    T& Make(const std::string& name, const Rect& place, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create(name, parent ? parent : &canvas);
        T& made = object.Add<T>();
        RectTransform& rect = *object.GetTransform().AsRect();
        rect.SetEdge(Edge::Left, place.min.x, place.size.x);
        rect.SetEdge(Edge::Bottom, place.min.y, place.size.y);
        return made;
    }

    /// One frame with the finger in this state.
    void Touch(Vector2 point, PointerState::Phase phase) {
        const PointerState finger{.position = point, .phase = phase};
        Service<PointerSource>().Deliver({&finger, 1});
        Step();
    }
    void Press(Vector2 point) { Touch(point, PointerState::Phase::Pressed); }
    void Move(Vector2 point) { Touch(point, PointerState::Phase::Held); }
    void Lift(Vector2 point) { Touch(point, PointerState::Phase::Released); }
    void Tap(Vector2 point) {
        Press(point);
        Lift(point);
    }

    SceneObject& canvas = SceneObject::Create("Canvas");
};

}  // namespace Engine
