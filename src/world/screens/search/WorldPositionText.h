#pragma once

#include "engine/template/Field.h"

class UITextHandler;

/// Shows a tile of the world map by its coordinates.
class WorldPositionText : public Engine::Component {
public:
    Engine::Field<UITextHandler> uiText{this, "uiText", Engine::Unset::StaysEmpty};  ///< else the one beside it

    /// Below 1 the kingdom is left out.
    void SetPosition(int k, int x, int y);

    // As last set.
    int K() const { return _k; }
    int X() const { return _x; }
    int Y() const { return _y; }

private:
    int _k = 0, _x = 0, _y = 0;
};
