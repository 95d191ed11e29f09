#pragma once

#include "engine/object/Component.h"

class FolkRegister;
struct BuildingFolkRouteBind;

/// On a building space: holds the walkers' nodes for the building that stands there.
class BuildingFolkRouteLoader : public Engine::Component {
public:
    /// Null while there are none.
    FolkRegister* Register() const { return _register; }

    /// The nodes stay when it is the same building as before, and when the bind is missing or empty, which is logged.
    void SetRouteBind(const BuildingFolkRouteBind* bind);
    void Clear();

private:
    int _buildingId = 0;
    Engine::Ref<FolkRegister> _register;
};
