/*
 * Fights one fixed battle in a coroutine and passes its encoded output to a callback. DoNext
 * stores the callback and starts DoStart, which waits for both resources, makes the army records,
 * fights, logs the outcome, calls back and ends the scene object. The steps hand their data on
 * through members, so their order is fixed.
 */
#include "battle/samples/testers/BattleComputeTester.h"

#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/navigation/StaticBattleInfo.h"
#include "battle/samples/PVPBattleArmyCreater.h"
#include "core/types/Format.h"
#include "engine/assets/TextAsset.h"
#include "engine/loop/Runtime.h"
#include "resources/loading/LoadManager.h"

ENGINE_COMPONENT(BattleComputeTester);

void BattleComputeTester::DoCheckResult(OnFinish onFinish) {
    Engine::SceneObject::Create("DoCheckResult").Add<BattleComputeTester>().DoNext(std::move(onFinish));
}

void BattleComputeTester::DoNext(OnFinish onFinish) {
    // Has to be in place before the routine starts, which calls it at its end.
    _onFinish = std::move(onFinish);
    StartRoutine(DoStart());
}

Engine::Routine BattleComputeTester::DoStart() {
    co_await LoadData();
    allBytes = PVPBattleArmyCreater(1, true).result;
    RunBattle();
    LogError(Core::Format("{0} , {1}", _outcome.battleResult, _outcome.elapsedTime));
    _onFinish(*_outcome.output);
    // Comes last, because the component belongs to this object and its members are needed until
    // here.
    GetObject().Destroy();
}

Engine::Routine BattleComputeTester::LoadData() {
    using Utility::Resource::LoadManager;
    const auto description =
        LoadManager::Instance()->LoadResource<Engine::TextAsset>(StaticBattleInfo::AssetFileFullPath);
    co_await description;
    // A failed load is only logged: the text stays empty, and the routine goes on to the second
    // resource and the battle.
    if (const auto asset = description->LoadedAsset())
        formationData = asset->Text();
    else
        LogError("StaticBattleInfo loading failed!!!!!!!!" + description->Path());

    const std::string seaPath = Core::Format("{0}PVP_NavData.bytes", BattleModuleFactory::VersionFilePlaceFolder);
    const auto sea = LoadManager::Instance()->LoadResource<Engine::TextAsset>(seaPath);
    co_await sea;
    if (const auto asset = sea->LoadedAsset())
        navMeshData = asset->bytes;
    else
        LogError("BattleSceneNavData loading failed!!!!!!!! " + seaPath);
}

void BattleComputeTester::RunBattle() {
    _outcome = BattleRunner(_isServer).RunPVPBattle(allBytes, formationData, navMeshData, GameLogic::PaceOfChecks);
}

void BattleComputeTester::LogError(const std::string& text) const {
    GetRuntime().GetLog().Write(Engine::LogLevel::Error, text);
}
