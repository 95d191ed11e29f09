/*
 * Keeps a server's battles in one process-wide map by id and turns the static calls into work on
 * the instance found there. The lock guards the map alone, so battles compute side by side, but
 * calls for the same id must come one at a time. The rounds all end in Fight, which loads or
 * updates the driver, steps it and dumps the result; doCompute, doNPCBattle and doFinish only
 * choose its arguments. SDoCheck and Run fight on drivers of their own, which never enter the map.
 */
#include "battle/driver/hosting/BattleModuleInterface.h"

#include <cstdio>
#include <map>
#include <mutex>

#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/driver/core/BattlePace.h"
#include "battle/driver/hosting/LoadStage.h"
#include "battle/units/base/BaseUnit.h"
#include "core/memory/RefCountedObject.h"
#include "core/types/Format.h"
#include "engine/loop/Log.h"

namespace BattleModuleWrap {

using GameLogic::BattleUpdateResult;
using Result = BattleModuleInterface::Result;

namespace {

struct Instances {
    std::mutex lock;
    std::map<std::int64_t, std::shared_ptr<BattleModuleInterface>> s_map;
};

/// Never ended, since a battle that its host did not release needs what the end of the process takes down.
Instances& AllInstances() {
    static Instances& instances = *new Instances;
    return instances;
}

void WriteLine(const std::string& text) {
    std::printf("%s\r\n", text.c_str());
}

void WriteFailure(const std::exception& failure) {
    WriteLine(Core::Format("In catch block\r\n{0} - BattleModule\r\n{1}", failure.what(), Engine::ExceptionText()));
}

std::shared_ptr<BattleModuleInterface> FindInstance(std::int64_t id, std::string_view operation, int& battleState) {
    // Set before the search, so that every later way out without a result leaves the state at 0.
    // The answer is a shared_ptr copied under the lock: the caller computes without holding the
    // lock, and the battle outlives a release by another thread until the call is over.
    battleState = 0;
    Instances& instances = AllInstances();
    const std::lock_guard guard(instances.lock);
    if (const auto found = instances.s_map.find(id); found != instances.s_map.end()) return found->second;
    WriteLine(Core::Format("{0} failed unknow id:({1})", operation, id));
    return nullptr;
}

std::string Dump(GameLogic::IBattleModuleApi& driver) {
    std::string result;
    driver.DumpCurrentBattleInfo(result);
    return result;
}

}  // namespace

void BattleModuleInterface::SInit(const std::string& resourcePath, int, int) {
    using GameLogic::BaseUnit;
    for (std::atomic<bool>* const usesPool :
         {&Utility::MemoryManagement::USE_POOL, &BaseUnit::USE_SERVER_UNIT_POOL, &BaseUnit::USE_CLIENT_UNIT_POOL,
          &BaseUnit::USE_INFO_POOL, &BaseUnit::USE_SETTING_POOL, &BaseUnit::USE_POOL})
        *usesPool = true;
    BattleModuleFactory::InitResourcePath(resourcePath);
}

void BattleModuleInterface::SCreateInterface(std::int64_t id) {
    // Made before the lock is taken, so that others need not wait for a driver. Declared before
    // the guard, it is also destroyed after it: for an id in use, the surplus driver is given back
    // once the lock is free.
    const auto instance = std::make_shared<BattleModuleInterface>();
    instance->initModule();
    Instances& instances = AllInstances();
    const std::lock_guard guard(instances.lock);
    if (!instances.s_map.emplace(id, instance).second)
        throw std::invalid_argument(Core::Format("There is a battle with the id {0} already", id));
}

void BattleModuleInterface::SReleaseInterface(std::int64_t id) {
    Instances& instances = AllInstances();
    std::unique_lock guard(instances.lock);
    // An unknown id yields an empty node, and nothing happens. Otherwise the node holds the map's
    // share of the battle until the function returns; a computation still under way holds another
    // and finishes first.
    const auto released = instances.s_map.extract(id);
    // Others need not wait while the battle is taken down.
    guard.unlock();
}

Result BattleModuleInterface::SDoCompute(std::int64_t id, std::string_view allarmy, int round, int isfinish,
                                         int& battleState) {
    const auto instance = FindInstance(id, "SDoCompute", battleState);
    return instance ? instance->doCompute(allarmy, round, isfinish, battleState) : Result();
}

Result BattleModuleInterface::SDoNPCBattle(std::int64_t id, std::string_view allarmy, int round, int isfinish,
                                           int& battleState) {
    const auto instance = FindInstance(id, "SDoNPCBattle", battleState);
    return instance ? instance->doNPCBattle(allarmy, round, isfinish, battleState) : Result();
}

Result BattleModuleInterface::SDoFinish(std::int64_t id, int& battleState) {
    const auto instance = FindInstance(id, "SDoFinish", battleState);
    return instance ? instance->doFinish(battleState) : Result();
}

Result BattleModuleInterface::SDoCheck(std::int64_t id, std::string_view allarmy, std::string_view alluserinputdata,
                                       std::span<const int> fleetcount, int chapter, int unit, int tacticspoint,
                                       int& battleState) {
    // The id only has to be known. Its battle is neither read nor changed.
    if (!FindInstance(id, "SDoCheck", battleState)) return {};
    return doCheck(allarmy, alluserinputdata, fleetcount, chapter, unit, tacticspoint, battleState);
}

void BattleModuleInterface::SDoTest(int a) {
    WriteLine(Core::Format("SDoTest a:{0}", a));
}

void BattleModuleInterface::initModule() {
    // The old driver goes back before a new one is asked for. If that fails, battleModule stays
    // null, and Fight answers nothing until a later SCreateInterface brings a working instance.
    battleModule.reset();
    _isLoaded = false;
    try {
        battleModule = BattleModuleFactory::InternalCreatePVP();
    } catch (const std::exception& failure) {
        WriteFailure(failure);
    }
}

Result BattleModuleInterface::doCompute(std::string_view allarmy, int round, int isfinish, int& battleState) {
    return Fight(allarmy, round == 0, isfinish != 0, battleState);
}

Result BattleModuleInterface::doNPCBattle(std::string_view allarmy, int round, int isfinish, int& battleState) {
    // Later rounds pass nullopt, not an empty text: Fight would take an empty text in as an
    // update, but skips the update for nullopt.
    return Fight(round == 0 ? std::optional(allarmy) : std::nullopt, round == 0, isfinish != 0, battleState);
}

Result BattleModuleInterface::doFinish(int& battleState) {
    return Fight(std::nullopt, false, true, battleState);
}

Result BattleModuleInterface::Fight(std::optional<std::string_view> allarmy, bool isFirst, bool toTheEnd,
                                    int& battleState) {
    if (!battleModule) return {};
    try {
        // With `isFirst` there must be an input, since it is dereferenced untested; both callers
        // that can set the flag pass one. InitBattleInfo reports a failure as a step instead of
        // throwing, so its answer goes through RequireLoaded to reach the catch block below.
        if (isFirst)
            GameLogic::RequireLoaded(battleModule->InitBattleInfo(*allarmy));
        else if (!_isLoaded)
            throw std::logic_error("The battle is not loaded");
        else if (allarmy)
            battleModule->UpdateBattleInfo(*allarmy, true);
        _isLoaded = true;
        const BattleUpdateResult state = toTheEnd ? battleModule->UpdateToFinish() : battleModule->UpdateToNextRound();
        // The result is dumped before the state is handed out. If dumping throws, the caller still
        // sees the 0 that FindInstance set.
        std::string result = Dump(*battleModule);
        battleState = int(state);
        return result;
    } catch (const std::exception& failure) {
        WriteFailure(failure);
        // The driver may be changed halfway, so it is replaced. This also clears _isLoaded, and
        // later rounds are refused until a round 0 loads the battle again.
        initModule();
        return {};
    }
}

Result BattleModuleInterface::doCheck(std::string_view allarmy, std::string_view alluserinputdata,
                                      std::span<const int> fleetcount, int chapter, int unit, int tacticspoint,
                                      int& battleState) {
    const auto driver = BattleModuleFactory::InternalCreatePVE(chapter, unit);
    GameLogic::StageRecord record{allarmy, alluserinputdata, tacticspoint};
    // Further counts are ignored; without any, the record keeps its own default.
    if (!fleetcount.empty()) record.maxFleetCount = fleetcount.front();
    LoadStage(*driver, record);
    battleState = int(driver->UpdateToFinish());
    return Dump(*driver);
}

void BattleModuleInterface::Run(int& battleState) {
    using Factory = BattleModuleFactory;
    battleState = 0;
    WriteLine("Start Run()");
    try {
        auto driver = Factory::Create();
        // A wave time of 30 seconds at 30 frames a second, with thinking in one of 10 frames, so
        // three times a second.
        driver->InitBattleModule(30, Factory::totalTime, GameLogic::PaceOfChecks.fps,
                                 GameLogic::PaceOfChecks.aiThinkFrames);
        const std::string mapInfo =
            Factory::GetStaticContentFromFile(configPath + "BattleUseData\\PVP_FormulaData.txt");
        WriteLine("GetStaticContentFromFile");
        // These are encoded messages and not navigation data. This reader serves because it keeps
        // all bytes, where GetStaticContentFromFile would stop at the first line end.
        const std::string first = Factory::GetNavMeshContentFromFile("initResponse.bytes");
        const std::string next = Factory::GetNavMeshContentFromFile("firstRound.bytes");
        const std::string navMesh = Factory::GetNavMeshContentFromFile(configPath + "BattleUseData\\PVP_NavData.bytes");
        WriteLine("GetNavMeshContentFromFile");

        const int step = driver->InitBattleInfo(first, mapInfo, navMesh);
        WriteLine("InitBattleInfo");
        if (step != driver->Loaded) return WriteLine(Core::Format("Finish with Error {0}", step));
        // The second message is brought in only if the first round has not already decided the
        // battle.
        if (driver->UpdateToNextRound() == BattleUpdateResult::NotFinish) driver->UpdateBattleInfo(next, true);
        battleState = int(driver->UpdateToFinish());
        WriteLine("OnBattleUpdate");
        Dump(*driver);
        WriteLine("DumpCurrentBattleInfo");
        driver->WriteLogFile({});
        // Disposed of by hand, so that the line below is written only after the battle has really
        // ended.
        driver.reset();
        WriteLine("Dispose");
    } catch (const std::exception& failure) {
        WriteFailure(failure);
    }
    WriteLine("End Run()");
}

}  // namespace BattleModuleWrap
