/*
 * Fills a new driver either with random armies or with a recorded AllArmy, which is loaded first
 * and only then turned into units and shown to the camera.
 */
#include "tools/battle_tests/display/FullBattleTester.h"

#include "battle/driver/hosting/LoadStage.h"

ENGINE_COMPONENT(FullBattleTester);

void FullBattleTester::CreateFakeData() {
    const auto& data = usedData.Get();
    if (!data) return FightAtRandom(minLevel, maxLevel);
    auto& driver = *_battleModuleDriver;
    driver.Module().Context().switches.NO_DAMAGE_FLAG = !needDamage;
    GameLogic::RequireLoaded(driver.InitBattleInfoWithoutCreateUnit(data->bytes, _formationData, _navMeshData));
    driver.CreateBattleUnit();
    ShowUnitsToCamera();
}
