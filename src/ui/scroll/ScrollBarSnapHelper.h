#pragma once

#include "engine/ui/ScrollRect.h"
#include "ui/binding/InvokeEvents.h"

/// Lets a scroll view rest only at evenly spaced steps.
class ScrollBarSnapHelper : public Engine::Component {
public:
    Engine::Field<Engine::ScrollRect> scrollRect{this, "scrollRect"};
    Engine::Field<Engine::Scrollbar> scrollBar{this, "scrollBar"};  ///< that of the scroll view
    /// The view snaps once it moves by less than this in a frame.
    Engine::Field<float> snapLimit{this, "snapLimit"};
    IntInvokeEvent onSnap{this, "onSnap"};

    void SetSteps(int steps);
    /// Does nothing when there is no such step.
    void MoveTo(int targetStep);
    /// Moves on by so many steps from the nearest one.
    void AddStep(int i);
    void OnEndDrag(Engine::PointerEvent& event);
    /// Goes on by a step.
    void OnWheel(Engine::PointerEvent& event);
    void CheckSnap();

    void OnCreated() override;
    void OnFrame() override;

private:
    int NearestStep() const;

    int _maxSteps = 0;
    float _perStep = 0;        ///< the way of the scroll bar; 0 when there is only one step
    float _notches = 0;        ///< of the wheel, short of a whole one
    bool _hasInertia = false;  ///< the view glides, and snaps when it is slow enough
};
