#pragma once

#include <string>

#include "engine/assets/Asset.h"
#include "engine/maths/Geometry.h"
#include "engine/template/Field.h"

/// How the map's authors scatter objects over a part of the grid.
struct GridConfig : Engine::Record {
    Engine::Field<std::string> name{this, "name", "RandomGridMap"};
    Engine::Field<int> layer{this, "layer"};
    Engine::Field<Engine::Rect> createRegion{this, "createRegion"};
    Engine::Field<bool> basedOnGrid{this, "basedOnGrid"};
    Engine::Field<bool> randomRotation{this, "randomRotation"};
    // From the first to the second number.
    Engine::Field<Engine::Vector2> randomScale{this, "randomScale", {1, 1}};
    Engine::Field<Engine::Vector2> randomHeight{this, "randomHeight", {1, 1}};
    Engine::Field<int> selectedDatabaseIndex{this, "selectedDatabaseIndex"};
    Engine::FieldList<int> randomCountArray{this, "randomCountArray"};
};

/// The settings asset of the tool that does it. The game doesn't read it.
struct RandomCreatorConfig : Engine::Asset, Engine::FieldOwner {
    Engine::Field<GridConfig> ConfigData{this, "ConfigData"};
};
