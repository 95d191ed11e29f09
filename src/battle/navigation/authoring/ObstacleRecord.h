#pragma once

#include "battle/navigation/authoring/ObstacleSetting.h"
#include "engine/object/Component.h"

/// Sits on a piece of scenery while a designer places it.
class ObstacleRecord : public Engine::Component {
public:
    Engine::Field<std::string> nowUseTemplatePath{this, "nowUseTemplatePath"};
    Engine::Field<Engine::Bounds> cachedBounds{this, "cachedBounds"};

    ObstacleData GetObstacleData();
    void CalculateLocalBounds();
};
