#pragma once

#include <string>
#include <string_view>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

/// One piece of scenery on a stage, placed relative to the root of all obstacles.
struct ObstacleData : Engine::Record {
    Engine::Field<std::string> templateFullPath{this, "templateFullPath"};
    Engine::Field<Engine::Vector3> localPosition{this, "localPosition"};
    Engine::Field<Engine::Quaternion> localRotation{this, "localRotation"};
    Engine::Field<Engine::Vector3> localScale{this, "localScale"};
    /// Around all that is drawn of it while it is not turned, relative to its position.
    Engine::Field<Engine::Bounds> bounds{this, "bounds"};
};

/// The scenery of a stage.
class ObstacleSetting : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr std::string_view SaveSettingPath = "Assets/PublicAssets/Config/";
    static constexpr std::string_view TemplateSourcePath = "Assets/PublicAssets/Prefabs/Obstacles/";
    static constexpr std::string_view SettingFileName = "StageObstacleInfo.asset";
    static constexpr std::string_view Extension = ".asset";

    Engine::Field<std::string> settingName{this, "settingName"};
    Engine::FieldList<ObstacleData> cachedObstacleDatas{this, "cachedObstacleDatas"};
};
