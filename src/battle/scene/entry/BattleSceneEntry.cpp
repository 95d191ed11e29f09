#include "battle/scene/entry/BattleSceneEntry.h"

#include "battle/units/base/BaseUnit.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(BattleSceneEntry);

float BattleSceneEntry::InitProcess(SceneType from, SceneType to, const SceneBundle& bundle) {
    HOTFIX(InitProcess, from, to, bundle);
    return 1;
}

bool BattleSceneEntry::IsBattling() const {
    HOTFIX(IsBattling);
    return false;
}

int BattleSceneEntry::GetRemainingTime() const {
    HOTFIX(GetRemainingTime);
    return 0;
}

int BattleSceneEntry::GetStageId() const {
    HOTFIX(GetStageId);
    return -1;
}

std::int64_t BattleSceneEntry::GetBattleId() const {
    HOTFIX(GetBattleId);
    return 0;
}

void BattleSceneEntry::GetAllUnits(std::vector<GameLogic::Handle<GameLogic::IUnit>>& units) const {
    HOTFIX(GetAllUnits, units);
    units.clear();
}

GameLogic::IUnit* BattleSceneEntry::GetUnitByIndex(int index) const {
    HOTFIX(GetUnitByIndex, index);
    return nullptr;
}
