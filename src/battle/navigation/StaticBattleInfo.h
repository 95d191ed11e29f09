#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "battle/units/records/StageDataInfo.h"

/// What does not change on one battlefield, shared by all battles that are fought there, and their navigation meshes.
/// Nobody changes the fields after the constructor, so any thread may read them; any thread may ask for meshes.
class StaticBattleInfo {
public:
    using UnitStaticSetting = GameLogic::UnitBattleInfo::UnitStaticSetting;
    /// By slot in the order of first appearance; each slot's units by ascending sequence.
    using SlotTable = Core::OrderedMap<int, std::vector<UnitStaticSetting>>;
    /// By the number of the camp.
    using UnitTable = Core::OrderedMap<int, SlotTable>;

    static constexpr const char* AssetFileFullPath = "Assets/PublicAssets/Config/BattleUseData/PVP_FormulaData.txt";

    bool isPve = false;
    std::uint8_t mapSize = 0;
    std::uint8_t lightMode = 0;
    // In the order of the text. Buildings are the units whose slot is 100 or more.
    std::vector<UnitStaticSetting> unitSettings;
    std::vector<UnitStaticSetting> buildSettings;
    Core::OrderedMap<UnitStaticSetting, GameLogic::StageShipConfig> staticShipConfig;
    Core::OrderedMap<UnitStaticSetting, GameLogic::StageBuildConfig> staticBuildConfig;
    Core::OrderedMap<UnitStaticSetting, GameLogic::EventListenerInfo> staticEventListenerConfig;
    Core::OrderedMap<UnitStaticSetting, GameLogic::EventHandlerInfo> staticEventHandlerConfig;
    GameLogic::PatrolPaths staticPatrolPath;
    std::vector<GameLogic::Region> staticSpawnRegion;
    GameLogic::StageSpotLightBundle spotlightBundle;
    GameLogic::SupportPoints campSupportPoints;

    /// From the JSON description of a battlefield. Throws std::invalid_argument, which says what is wrong with it.
    explicit StaticBattleInfo(std::string_view input);

    /// Without the buildings.
    const UnitTable& GetBattleUnitTable() const { return _returnUsedTable; }
    /// The id of the team: every slot that has units has one, and so has each from 1 to 100. Otherwise 0.
    int GetFakePlayerId(GameLogic::CampType camp, int slotId) const;

    // A mesh that cannot be built throws std::runtime_error. No id is given out twice in a process.
    /// The navigation file from which a mesh is built when none is ready.
    void SetNavMesh(std::string data);
    std::string NavMesh() const;
    bool HasNavMesh(std::string_view data) const;
    /// Builds meshes ahead of their battles. It does not keep the data.
    void CreateNAVMeshPool(std::string_view data, int needPreCreatePoolCount);
    /// Drops those that no battle has taken.
    void ReleaseNAVMeshPool();
    std::int64_t AllocateNAVMeshID();
    void ReleaseNAVMesh(std::int64_t id);

private:
    struct PlayerIdKey {
        int slotId;
        int forceId;
        friend auto operator<=>(const PlayerIdKey&, const PlayerIdKey&) = default;
    };

    void RefreshInfo(std::string_view input);
    void BuildUnitTable();

    UnitTable _returnUsedTable;
    std::map<PlayerIdKey, int> _playerIdChartTable;

    mutable std::mutex s_lock;  ///< guards the two below
    std::string navMesh;
    std::deque<std::int64_t> s_NAVMeshIDs;  ///< oldest first
};
