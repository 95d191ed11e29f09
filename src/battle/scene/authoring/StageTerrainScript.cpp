/*
 * Pulls each marker that stands for no unit back to the sea whenever its transform has changed.
 */
#include "battle/scene/authoring/StageTerrainScript.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(StageTerrainScript);
ENGINE_COMPONENT(StageSpawnRegion);
ENGINE_COMPONENT(StagePatrolPath);
ENGINE_COMPONENT(StageSupportPoint);

void StageTerrainScript::KeepOnSea(Engine::Transform& place) {
    HOTFIX_STATIC(StageTerrainScript, KeepOnSea, place);
    if (!place.HasChanged()) return;
    const Engine::Vector3 position = place.Position();
    place.SetPosition({position.x, 0, position.z});
    // Cleared after SetPosition, so that this move is not taken for a new one.
    place.ClearChanged();
}

void StageTerrainScript::OnFrame() {
    HOTFIX(OnFrame);
    KeepOnSea(GetTransform());
}
