#pragma once

#include "battle/scene/authoring/EditSpotLightBundle.h"
#include "battle/scene/authoring/UnitSave.h"
#include "engine/assets/Asset.h"

/// The width of a stage's sea.
NAMED_ENUM(MapSizeEnum, Small = 50, Medium = 70, Big = 100);
NAMED_ENUM(WeatherType, None = 0, Rain = 1, Snow = 2, Cloudy = 3, Doom = 4, Random = 5);

/// Where the player may place ships, as a file keeps it.
struct StageSpawnRegionData : Engine::Record {
    Engine::Field<float> facingAngle{this, "facingAngle"};  ///< in degrees
    Engine::Field<Engine::Vector3> position{this, "position"}, scale{this, "scale"};
};

struct StageSupportPointData : Engine::Record {
    Engine::Field<GameLogic::CampType> campType{this, "campType"};
    Engine::Field<Engine::Vector3> position{this, "position"}, rotation{this, "rotation"};
};

struct StagePatrolPathData : Engine::Record {
    Engine::Field<int> id{this, "id"};  ///< the slot
    Engine::Field<std::vector<Engine::Vector3>> points{this, "points"};
};

/// A stage as its designer left it, for the next time.
class StageSave : public Engine::Asset, public Engine::FieldOwner {
public:
    Engine::Field<bool> isPve{this, "isPve"};
    Engine::Field<std::string> stageName{this, "stageName", "新的關卡"};
    Engine::Field<std::string> stageIntro{this, "stageIntro", "請輸入關卡介紹"};
    Engine::Field<MapSizeEnum> mapSize{this, "mapSize", MapSizeEnum::Small};
    Engine::Field<WeatherType> weatherType{this, "weatherType"};
    Engine::Field<EditSpotLightBundle> camSpotLight{this, "camSpotLight"};
    Engine::Field<UnitSaveCollection> unitSaveCollection{this, "unitSaveCollection"};
    Engine::Field<int> lightSettingIndex{this, "lightSettingIndex"};  ///< its preset of the light; 0 is the usual one
    Engine::FieldList<StageSpawnRegionData> spawnRegions{this, "spawnRegions"};
    Engine::FieldList<StagePatrolPathData> patrolPaths{this, "patrolPaths"};
    Engine::FieldList<StageSupportPointData> supportPoints{this, "supportPoints"};
};
