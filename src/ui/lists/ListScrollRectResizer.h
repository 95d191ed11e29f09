#pragma once

#include "ui/lists/ListScrollRect.h"

/// Moves a list between two places with sizes of their own.
class ListScrollRectResizer : public Engine::Component {
public:
    /// Keeps where the list is now as the one place or the other.
    void SetFromSetting();
    void SetToSetting();
    /// Moves the list to the second place (true) or back.
    void Resize(bool state);

private:
    Engine::Field<ListScrollRect> _scrollRect{this, "_scrollRect"};
    Engine::Field<Engine::Vector3> _from{this, "_from"};
    Engine::Field<Engine::Vector2> _prev{this, "_prev"};
    Engine::Field<Engine::Vector3> _to{this, "_to"};
    Engine::Field<Engine::Vector2> _next{this, "_next"};
};
