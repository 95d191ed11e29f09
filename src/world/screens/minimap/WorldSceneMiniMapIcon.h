#pragma once

#include "engine/template/Field.h"

/// Something on the minimap. A tap leads there.
class WorldSceneMiniMapIcon : public Engine::Component {
public:
    /// The size is that of what stands there, in tiles.
    void SetPosition(int x, int y, int size);

    void OnClick();

private:
    int _x = 0, _y = 0, _size = 0;
};
