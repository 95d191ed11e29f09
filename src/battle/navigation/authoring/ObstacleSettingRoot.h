#pragma once

#include "battle/navigation/authoring/ObstacleSetting.h"
#include "engine/object/Component.h"

/// Keeps the root of the scenery at the origin while a designer works, so that local places are those of the stage.
class ObstacleSettingRoot : public Engine::Component {
public:
    Engine::Field<std::string> needCreatePath{this, "needCreatePath"};
    Engine::Field<std::string> saveName{this, "saveName"};
    Engine::Field<std::shared_ptr<ObstacleSetting>> setting{this, "setting"};

    void OnFrame() override;
};
