/*
 * Holds what is fixed about a battle before it starts, and hands out the navigation meshes for it.
 * The constructor first sorts the described units into ships and buildings with their
 * configurations, and then numbers the teams from the ships, so that order matters. Separately,
 * s_lock guards the mesh data and the shared pool of prebuilt meshes, from which AllocateNAVMeshID
 * takes one or builds a new one when the pool is empty.
 */
#include "battle/navigation/StaticBattleInfo.h"

#include <atomic>

#include "battle/navigation/NAVMeshSystem.h"
#include "battle/navigation/StageDescription.h"
#include "core/log/Debug.h"

namespace {

// Slot 99 still belongs to a ship, slot 100 to a building.
constexpr int FirstBuildingSlot = 100;
constexpr int SlotsWithTeams = 100;

std::atomic<std::int64_t> s_NAVMeshTotalCount = 0;

// Counts before use, so the first id is 1 and 0 can stand for no mesh. A failed build throws, and
// its number is not used again.
std::int64_t BuildMeshUnderNewId(std::string_view data) {
    const std::int64_t id = ++s_NAVMeshTotalCount;
    if (!NAVMeshSystem::BuildNAVFromMemoryData(id, data)) throw std::runtime_error("BuildNAVFromMemoryData Fail");
    return id;
}

// Changes the key from the sequence number to the unit itself. A unit without a configuration gets
// no entry, and an entry that exists already is kept.
template <class BySequence, class ByUnit>
void TakeConfig(const BySequence& bySequence, const StaticBattleInfo::UnitStaticSetting& unit, ByUnit& byUnit) {
    if (const auto found = bySequence.find(unit.sequence); found != bySequence.end())
        byUnit.try_emplace(unit, found->second);
}

}  // namespace

StaticBattleInfo::StaticBattleInfo(std::string_view input) {
    RefreshInfo(input);
    BuildUnitTable();
}

// Adds to the lists and maps of units but replaces the other members.
void StaticBattleInfo::RefreshInfo(std::string_view input) {
    GameLogic::StageDataInfo stage = GenerateStageDataInfo(input);
    for (const UnitStaticSetting& unit : stage.unitMapping) {
        (unit.slotId >= FirstBuildingSlot ? buildSettings : unitSettings).push_back(unit);
        TakeConfig(stage.dicBuildConfig, unit, staticBuildConfig);
        TakeConfig(stage.dicShipConfig, unit, staticShipConfig);
        TakeConfig(stage.dicEventListenerConfig, unit, staticEventListenerConfig);
        TakeConfig(stage.dicEventHandlerConfig, unit, staticEventHandlerConfig);
    }
    isPve = stage.isPve;
    mapSize = stage.mapSize;
    lightMode = stage.lightMode;
    spotlightBundle = std::move(stage.spotlightBundle);
    staticPatrolPath = std::move(stage.dicSlotPath);
    staticSpawnRegion = std::move(stage.spawnRegions);
    campSupportPoints = std::move(stage.campSupportPoints);
}

void StaticBattleInfo::BuildUnitTable() {
    const auto ensureTeam = [this](int slotId, GameLogic::CampType camp) {
        // The size is read before the insertion, so ids run from 1 without gaps, and a team that
        // is known keeps its id.
        _playerIdChartTable.try_emplace({slotId, int(camp)}, int(_playerIdChartTable.size()) + 1);
    };
    for (const UnitStaticSetting& unit : unitSettings) {
        std::vector<UnitStaticSetting>& slot = _returnUsedTable[int(unit.force)][unit.slotId];
        // Keeps each slot sorted by sequence and drops repeats: 5, 2, 5 becomes 2, 5.
        const auto place = std::ranges::lower_bound(slot, unit.sequence, {}, &UnitStaticSetting::sequence);
        if (place == slot.end() || place->sequence != unit.sequence) slot.insert(place, unit);
        ensureTeam(unit.slotId, unit.force);
    }
    // Fills in the teams without ships. With a single attacker in slot 3, that team has id 1, and
    // slot 1 then gets 2 for the attacker and 3 for the defender.
    for (int slotId = 1; slotId <= SlotsWithTeams; ++slotId) {
        ensureTeam(slotId, GameLogic::CampType::Attacker);
        ensureTeam(slotId, GameLogic::CampType::Defender);
    }
}

// Answers 0 for an unknown team, which no real id can be.
int StaticBattleInfo::GetFakePlayerId(GameLogic::CampType camp, int slotId) const {
    const auto found = _playerIdChartTable.find({slotId, int(camp)});
    return found == _playerIdChartTable.end() ? 0 : found->second;
}

void StaticBattleInfo::SetNavMesh(std::string data) {
    const std::lock_guard guard(s_lock);
    navMesh = std::move(data);
}

// Returns a copy, because another thread may replace the data once the lock is released.
std::string StaticBattleInfo::NavMesh() const {
    const std::lock_guard guard(s_lock);
    return navMesh;
}

bool StaticBattleInfo::HasNavMesh(std::string_view data) const {
    const std::lock_guard guard(s_lock);
    return navMesh == data;
}

void StaticBattleInfo::CreateNAVMeshPool(std::string_view data, int needPreCreatePoolCount) {
    for (int made = 0; made < needPreCreatePoolCount; ++made) {
        // Locked anew for each mesh, so other threads get a turn between builds. If one build
        // throws, the meshes made before it stay in the pool.
        const std::lock_guard guard(s_lock);
        s_NAVMeshIDs.push_back(BuildMeshUnderNewId(data));
    }
}

void StaticBattleInfo::ReleaseNAVMeshPool() {
    const std::lock_guard guard(s_lock);
    for (const std::int64_t id : std::exchange(s_NAVMeshIDs, {})) ReleaseNAVMesh(id);
}

// Takes the mesh that has waited longest. An empty pool means a build from navMesh under the lock,
// which can throw, so SetNavMesh has to come first.
std::int64_t StaticBattleInfo::AllocateNAVMeshID() {
    const std::lock_guard guard(s_lock);
    if (s_NAVMeshIDs.empty()) return BuildMeshUnderNewId(navMesh);
    const std::int64_t id = s_NAVMeshIDs.front();
    s_NAVMeshIDs.pop_front();
    NAVMeshSystem::ReuseNAVFromMemoryData(id);
    return id;
}

// Removes the mesh for good and does not return it to the pool.
void StaticBattleInfo::ReleaseNAVMesh(std::int64_t id) {
    if (id == 0) CommonUtility::Debug::LogError("ReleaseNAVMesh if (id == 0)");
    NAVMeshSystem::RemoveNAVMeshData(id);
}
