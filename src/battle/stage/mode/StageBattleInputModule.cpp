/*
 * Keeps the spawn regions of a stage; a new set replaces the former one whole.
 */
#include "battle/stage/mode/StageBattleInputModule.h"

#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(StageBattleInputModule);

void StageBattleInputModule::SetSpawnRegions(std::vector<GameLogic::Region> spawnRegions) {
    HOTFIX(SetSpawnRegions, spawnRegions);
    _spawnRegions = std::move(spawnRegions);
}
