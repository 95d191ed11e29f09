/*
 * Finds or reads the static data of a battle, its map description together with its navigation
 * mesh, and gives drivers mesh ids taken from it. One process-wide store, used under _static_lock,
 * is searched by stage numbers or by description text. What is not found there is read afresh, and
 * enters the store only after its mesh work has succeeded. A driver gets its battlefield from
 * InitFormationAndNavData, RequireBattlefield then makes sure of a mesh id, and ReleaseNAVMesh
 * gives the id back. The pooling calls fill the store and the mesh pools ahead of battles.
 */
#include <algorithm>
#include <deque>
#include <limits>
#include <stdexcept>

#include "battle/driver/BattleModuleDriver.h"
#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/navigation/NAVMeshSystem.h"
#include "battle/navigation/RecastCrowdAgent.h"
#include "core/log/Debug.h"
#include "engine/loop/Log.h"

namespace GameLogic {

using CommonUtility::Debug;

namespace {

using Battlefield = std::shared_ptr<StaticBattleInfo>;

Battlefield ReadBattlefield(std::string_view mapInfo, std::string_view navMesh) {
    auto battlefield = std::make_shared<StaticBattleInfo>(mapInfo);
    battlefield->SetNavMesh(std::string(navMesh));
    return battlefield;
}

/// The battlefields of the process, under the drivers' static lock. One is kept only when a mesh has been built for it,
/// so that broken navigation data does not spoil later battles.
struct Battlefields {
    /// Throws for numbers whose key would be that of another stage.
    static int StageKey(int chapter, int unit) {
        // Chapter 3, unit 12 becomes 3012. Without the bound on units, chapter 1, unit 1000 would
        // share the key 2000 with chapter 2, unit 0. The bound on chapters keeps the product and
        // the sum within int.
        constexpr int unitsPerChapter = 1000;
        if (unit < 0 || unit >= unitsPerChapter || chapter < 0 ||
            chapter >= std::numeric_limits<int>::max() / unitsPerChapter)
            throw std::invalid_argument(Core::Format("There is no stage of chapter {0}, unit {1}", chapter, unit));
        return unit + chapter * unitsPerChapter;
    }

    // An empty mesh accepts any entry with the same text. Otherwise the mesh must match too, so
    // one text may be kept several times with different meshes. A battlefield read here is not
    // stored; the caller does that through Keep.
    Battlefield OfText(std::string_view mapInfo, std::string_view navMesh) const {
        for (const auto& [text, battlefield] : mapInfoMapping)
            if (text == mapInfo && (navMesh.empty() || battlefield->HasNavMesh(navMesh))) return battlefield;
        return ReadBattlefield(mapInfo, navMesh);
    }
    /// Makes it the first of the few that are kept, since peers may send any number.
    void Keep(std::string_view mapInfo, const Battlefield& battlefield) {
        constexpr std::size_t few = 16;
        const auto known = std::ranges::find(mapInfoMapping, battlefield, &std::pair<std::string, Battlefield>::second);
        if (known != mapInfoMapping.end()) {
            // Entries are compared by pointer, not by text. The rotation brings the known one to
            // the front and moves those before it back by one, so the order of last use holds.
            std::rotate(mapInfoMapping.begin(), known, known + 1);
            return;
        }
        mapInfoMapping.emplace_front(mapInfo, battlefield);
        if (mapInfoMapping.size() <= few) return;
        // The seventeenth entry pushes out the one unused for longest. Its pool is released
        // explicitly, because a driver may still share the battlefield and dropping the entry
        // would then not destroy it.
        mapInfoMapping.back().second->ReleaseNAVMeshPool();
        mapInfoMapping.pop_back();
    }
    Battlefield OfStage(int chapter, int unit) const {
        const auto known = _mapInfoMapping.find(StageKey(chapter, unit));
        return known == _mapInfoMapping.end() ? ReadFiles(chapter, unit) : known->second;
    }
    // Chapter 0, unit 0 has the key 0 and stands for a battle between players, whose two paths are
    // used as they are. For other stages the paths are formats filled with the chapter and the
    // unit.
    Battlefield ReadFiles(int chapter, int unit) const {
        const auto path = [&](const std::string& ofPlayers, const std::string& ofStages) {
            return StageKey(chapter, unit) == 0 ? ofPlayers
                                                : Core::Format(Core::RuntimeFormat{ofStages}, chapter, unit);
        };
        const std::string mapInfo =
            BattleModuleFactory::GetStaticContentFromFile(path(s_PVPFormulaPath, s_PVEFormulaPathFormate));
        return ReadBattlefield(mapInfo,
                               BattleModuleFactory::GetNavMeshContentFromFile(path(s_PVPNavPath, s_PVENavPathFormate)));
    }

    std::deque<std::pair<std::string, Battlefield>> mapInfoMapping;  ///< with their descriptions; the last used first
    Core::OrderedMap<int, Battlefield> _mapInfoMapping;              ///< by stage
    std::string s_PVPFormulaPath, s_PVPNavPath, s_PVEFormulaPathFormate, s_PVENavPathFormate;
} s_battlefields;

// Takes no exception as an argument, so call it inside a catch block, while the exception is still
// the current one.
void LogFailureOf(std::string_view operation) {
    Debug::LogErrorFormat("{0} handle error : {1}", operation, Engine::ExceptionText());
}

}  // namespace

// Affects later reads only: stages already in the store are not read again from the new paths.
void BattleModuleDriver::SetFormulaAndNavPath(std::string pvpFormula, std::string pvpNav, std::string pveFormula,
                                              std::string pveNav) {
    const std::lock_guard guard(_static_lock);
    s_battlefields.s_PVPFormulaPath = std::move(pvpFormula);
    s_battlefields.s_PVPNavPath = std::move(pvpNav);
    s_battlefields.s_PVEFormulaPathFormate = std::move(pveFormula);
    s_battlefields.s_PVENavPathFormate = std::move(pveNav);
}

void BattleModuleDriver::PoolingStaticDataAndNavMesh(int chapter, int unit, int needPreCreatePoolCount) {
    const std::lock_guard guard(_static_lock);
    // All drivers are held until the loop ends, so that none handed back early can be lent again
    // in place of a further one. This stands outside the try block, so a failure here reaches the
    // caller.
    std::vector<Lent<BattleModuleDriver>> drivers;
    for (int i = 0; i < needPreCreatePoolCount; ++i) drivers.push_back(Allocate());
    drivers.clear();
    try {
        const Battlefield battlefield = s_battlefields.OfStage(chapter, unit);
        battlefield->CreateNAVMeshPool(battlefield->NavMesh(), needPreCreatePoolCount);
        // Comes after the pool is built, so a mesh that throws leaves no entry behind. A stage
        // already stored keeps its entry.
        s_battlefields._mapInfoMapping.try_emplace(Battlefields::StageKey(chapter, unit), battlefield);
    } catch (const std::exception&) {
        LogFailureOf("PoolingStaticDataAndNavMesh");
    }
}

void BattleModuleDriver::PoolingStaticDataAndNavMesh(std::string_view mapInfo, std::string_view navMesh,
                                                     int needPreCreatePoolCount) {
    const std::lock_guard guard(_static_lock);
    try {
        const Battlefield battlefield = s_battlefields.OfText(mapInfo, navMesh);
        battlefield->CreateNAVMeshPool(navMesh, needPreCreatePoolCount);
        s_battlefields.Keep(mapInfo, battlefield);
    } catch (const std::exception&) {
        LogFailureOf("mapInfoMapping");
    }
}

void BattleModuleDriver::InitFormationAndNavData(int chapter, int unit) {
    // Must come before _staticData is replaced, since the old mesh id goes back to the old
    // battlefield.
    ReleaseNAVMesh();
    const std::lock_guard guard(_static_lock);
    _staticData = nullptr;
    try {
        _staticData = s_battlefields.OfStage(chapter, unit);
    } catch (const std::exception&) {
        LogFailureOf("mapInfoMapping");
        // A second attempt straight from the files. If it throws as well, as it does for
        // impossible stage numbers, the exception goes to the caller and the driver has no
        // battlefield.
        _staticData = s_battlefields.ReadFiles(chapter, unit);
    }
    _initStep = 4;
    try {
        // When this throws, the failure is only logged: the battlefield stays, the id remains 0
        // and RequireBattlefield asks again.
        _navMeshID = _staticData->AllocateNAVMeshID();
        s_battlefields._mapInfoMapping.try_emplace(Battlefields::StageKey(chapter, unit), _staticData);
    } catch (const std::exception&) {
        LogFailureOf("AllocateNAVMeshID");
    }
}

void BattleModuleDriver::InitFormationAndNavData(std::string_view mapInfo, std::string_view navMesh) {
    ReleaseNAVMesh();
    const std::lock_guard guard(_static_lock);
    _staticData = nullptr;
    try {
        _staticData = s_battlefields.OfText(mapInfo, navMesh);
        _initStep = 4;
        _navMeshID = _staticData->AllocateNAVMeshID();
        s_battlefields.Keep(mapInfo, _staticData);
    } catch (const std::exception&) {
        LogFailureOf("mapInfoMapping");
        // Without a battlefield the caller has to know of the failure. If only the mesh failed,
        // the driver goes on with the data it has.
        if (!_staticData) throw;
    }
}

void BattleModuleDriver::RequireBattlefield() {
    if (!_staticData) throw std::logic_error("The battle has no battlefield");
    // An id of 0 means that no mesh is held. A failure to get one is not caught here, unlike in
    // InitFormationAndNavData.
    if (_navMeshID == 0) _navMeshID = _staticData->AllocateNAVMeshID();
    NAVMeshSystem::ClearALLCrowdAgents(_navMeshID);
    _isNAVMeshUsed = true;
}

void BattleModuleDriver::ReleaseNAVMesh() {
    _isNAVMeshUsed = false;
    if (_navMeshID == 0) return;
    // The agents are cleared while the id is still held, before the mesh goes back. Setting the id
    // to 0 in the same step makes a repeated call harmless to a mesh that has since been given to
    // another driver.
    CrowdAgent::RecastCrowdAgent::ClearMapping(_navMeshID);
    NAVMeshSystem::ClearALLCrowdAgents(_navMeshID);
    _staticData->ReleaseNAVMesh(std::exchange(_navMeshID, 0));
}

}  // namespace GameLogic
