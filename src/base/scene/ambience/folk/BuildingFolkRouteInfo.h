#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "engine/template/Template.h"

struct BuildingFolkRouteBind : Engine::Record {
    Engine::Field<int> buildingId{this, "buildingId"};
    /// Has a FolkRegister on its root.
    Engine::Field<std::shared_ptr<Engine::Template>> register_{this, "register"};
};

/// Where the walkers work at each kind of building; an ".asset" file.
class BuildingFolkRouteInfo : public Engine::Asset, public Engine::FieldOwner {
public:
    Engine::FieldList<BuildingFolkRouteBind> _routeBinds{this, "_routeBinds"};

    /// The first for this building, or null.
    const BuildingFolkRouteBind* GetFolkRouteBind(int buildingId) const;
};
