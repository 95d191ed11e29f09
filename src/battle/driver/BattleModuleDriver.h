#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "battle/UserInputData.h"
#include "battle/driver/armies/BattleInfoResponse.h"
#include "battle/driver/core/IBattleModuleApi.h"
#include "battle/driver/hosting/OutputInfo.h"
#include "battle/driver/setup/Formation.h"
#include "battle/module/BattleModule.h"
#include "battle/navigation/StaticBattleInfo.h"
#include "battle/units/records/PlayerBattleInfo.h"
#include "core/memory/RefCountedObject.h"
#include "core/types/DateTime.h"

namespace Protocol {
class Object;
}
namespace TableManager {
class BattleEffectSetting;
class SkillSetting;
class TowerSetting;
}  // namespace TableManager

namespace GameLogic {

class IssueKillUnit;
class IssueUseSkill;
class RequestNextDefenderUnit;

/// The plain values that a driver keeps of one battle. They begin anew together, so that none can be forgotten.
class BattleDriverValues {
protected:
    std::int64_t _battleId = 0;
    std::string _battleName;
    Core::DateTime _battleTime;   ///< when it was loaded, for the names of files
    bool _isInitialized = false;  ///< InitBattleModule has begun it
    int _initStep = 0;
    bool _initBuildingDone = false;

    int _index = 0;             ///< of the next unit
    int _unitsSerialId = 1000;  ///< the last id that an info got
    int _seperateUseIdx =
        100001;  ///< the next serial index of a piece of a fleet, or of a fleet that the player spawns

    int _maxDefenderFleetCount = 50;
    int _maxDefenderFleetSize = std::numeric_limits<int>::max();
    int _defenderCreatedCount = 0;  ///< full pieces that the first conversion split off
    int _nowAmmoCount = 0;          ///< shared by the defender's towers
    std::string defenderName;
    std::uint64_t u64defenderPlayerId = 0;
    /// As the units were made.
    std::int64_t _attackerForce = 0, _defenderForce = 0, _amForce = 0, _dmForce = 0;

    int _spawnTime = 0;  ///< fleets that the player may still put on the water
    int _lastInputFrame = -1;
    std::size_t _nextInput = 0;             ///< among those to replay
    BattleField::Utility::Fixed _rangeUse;  ///< where the next summoned ship stands on its ring, in half turns
};

/// Runs one battle for a host: it turns armies and a battlefield into units, hands the module the player's input, casts
/// skills and writes the result. IBattleModuleApi has the order of the calls.
///
/// The order in which infos, settings and units are made gives them their ids, and with them the battle its course.
/// Drivers are pooled with their module and its memory; any number of them may run on threads of their own.
class BattleModuleDriver
    : public Utility::MemoryManagement::RefCountedObject<BattleModuleDriver, IBattleModuleInternalApi>,
      private BattleDriverValues {
public:
    using UnitPair = std::pair<Handle<IUnitInfo>, Handle<IUnitSetting>>;
    using UnitList = std::vector<Handle<IUnit>>;
    using ShipInfos = std::vector<Handle<ShipInfo>>;
    using UnitStaticSetting = UnitBattleInfo::UnitStaticSetting;

    static constexpr int ReserveSize = 200;

    BattleModuleDriver();
    ~BattleModuleDriver() override;

    static Lent<BattleModuleDriver> Allocate();
    static Lent<BattleModuleDriver> AllocateSelf() { return Allocate(); }

    // The life of a battle, and its steps: battle/driver/BattleModuleDriver.cpp.
    using IBattleModuleInternalApi::InitBattleInfo;
    bool InitBattleModule(int waveTime, int timeLimit, int fps, int aiThinkFrames) override;
    bool InitBattleModule(int waveTime, int timeLimit, int fps, int aiThinkFrames, int chapter, int unit) override;
    void Dispose() override;

    BattleUpdateResult OnBattleUpdate(float timeElapsed) override;
    BattleUpdateResult UpdateOneFrame() override;
    BattleUpdateResult UpdateToNextRound() override;
    BattleUpdateResult UpdateToFinish() override;
    /// After the end: lets the projectiles fly on.
    void OnBattleFinishUpdate(float timeElapsed) { _battleModule.OnBattleFinishUpdate(timeElapsed); }
    // These two last until Dispose.
    /// Runs before each frame that OnBattleUpdate steps: the place for live input.
    void SetClientBeforeUpdate(BattleModule::BeforeUpdate callback);
    /// Runs before each frame of UpdateToNextRound and UpdateToFinish, ahead of the replayed input.
    void SetFrameWatcher(BattleModule::BeforeUpdate watcher) { _frameWatcher = std::move(watcher); }

    void ResetTime() { _battleModule.ResetTime(); }
    void ResetFPS(int fps, int aiThinkFrames);
    /// Throws std::invalid_argument for so many seconds that the battle's clock would never reach them.
    void SetBattleTimeLimit(int limit);
    void SetTacticsPoint(int tacticsPoint) override;
    void SetBattleName(std::string battleName) override { _battleName = std::move(battleName); }

    BattleModule& Module() { return _battleModule; }
    /// The listeners of the host last until Dispose.
    BattleEvent::IEventSystem& ModuleUsedEventSystem() { return _battleModule.EventSystem(); }
    const std::string& BattleName() const { return _battleName; }
    std::int64_t BattleID() const { return _battleModule.BattleID(); }
    std::int64_t useBattleID() const { return _battleId; }
    std::int64_t NAVMeshID() const { return _navMeshID; }
    int RandomSeed() const { return _battleModule.RandomSeed(); }
    bool IsPVE() const { return _battleModule.IsPVE(); }
    int MaxRound() const { return _battleModule.MaxRound; }
    int NowRound() const { return _battleModule.NowRound(); }
    int TacticsPoint() const { return _battleModule.TacticsPoint(); }
    int RemainingSeconds() const { return _battleModule.RemainingSeconds(); }
    int GetBattleTimeLimit() const { return _battleModule.TimeLimit; }
    int GetBattleModuleElapsedFrame() const { return _battleModule.ElapsedFrames(); }
    float GetBattleModuleElapsedTime() const override { return _battleModule.ElapsedTime(); }
    BattleModule::FightingForce& CurrentForce() { return _battleModule.CurrentForce(); }
    bool CalculateForce(std::int64_t& attackerHP, std::int64_t& defenderHP, std::int64_t& attackerMaxHP,
                        std::int64_t& defenderMaxHP);
    void GetModifyPlayer(std::vector<BattleModule::ModifyData>& list) { _battleModule.GetModifyPlayer(list); }
    void RefreshSearchCachedFrame() { _battleModule.RefreshSearchCachedFrame(); }
    IMainTargetUnit* GetMainTarget() const { return _battleModule.mainTarget(); }
    IUnit* GetUnitByIndex(int index) const { return _battleModule.GetUnitByIndex(index); }
    int GetNextIndex() { return _index++; }
    /// Replaces the list by the buildings and then the warships, type by type.
    void GetAllUnits(UnitList& units);
    /// Appends the infos and settings of the units that the battle begins with.
    void GetAllUnitPairs(std::vector<UnitPair>& pairs) const;

    // Battlefields, which all drivers of the process share: battle/driver/BattleModuleDriverBattlefields.cpp.
    /// Guards them. It may be taken again by the thread that holds it.
    static inline std::recursive_mutex _static_lock;
    /// The last two are formats that take the chapter and the unit. Set them before any battle runs.
    static void SetFormulaAndNavPath(std::string pvpFormula, std::string pvpNav, std::string pveFormula,
                                     std::string pveNav);
    // These two prepare so many navigation meshes ahead, the first as many drivers too. A failure is logged.
    static void PoolingStaticDataAndNavMesh(int chapter, int unit, int needPreCreatePoolCount);
    static void PoolingStaticDataAndNavMesh(std::string_view mapInfo, std::string_view navMesh,
                                            int needPreCreatePoolCount);
    // These two throw when the description cannot be read. Without a mesh they log, and the battle fails to load.
    void InitFormationAndNavData(int chapter, int unit);
    /// Without navigation data it takes those with which the description came last.
    void InitFormationAndNavData(std::string_view mapInfo, std::string_view navMesh);
    /// Null before one of the two.
    const StaticBattleInfo* StaticData() const { return _staticData.get(); }

    // The log: battle/driver/BattleModuleDriverLog.cpp.
    // For the whole process: they get what is written to the two kinds of file. Set them while no driver writes any.
    static inline std::function<void(const std::string& text)> OnExternalLogFile;
    static inline std::function<void(const std::string& typeName, const std::string& bytes)> OnExternalLogProtocolData;
    virtual void OnLogEvent(int frameCount, std::shared_ptr<Simulator::EventLog> log);
    /// The records that were written so far may be used again.
    void ReleaseLogEvent() { _battleModule.ReleaseUsedLog(); }
    /// What was logged so far, a record a line.
    std::string LogText() const;
    void WriteLogFile(const std::string& logDirectory) override;
    /// A failure to write is logged.
    void WriteProtocolDataToFile(const Protocol::Object& protocol, const std::string& typeName,
                                 const std::string& logDirectory);

    // Loading: battle/driver/BattleModuleDriverLoading.cpp.
    int InitBattleInfo(std::string_view allArmys) override;
    int InitBattleInfo(std::string_view allArmys, std::string_view mapInfo, std::string_view navMesh) override;
    int InitBattleInfo(const Wire::AllArmy& allArmys) override;
    /// Leaves the units to CreateBattleUnit.
    int InitBattleInfoWithoutCreateUnit(std::string_view allArmys, std::string_view mapInfo, std::string_view navMesh);
    /// Sets the module up and makes the infos and settings, on the battlefield that the driver has. Throws.
    void InitBattleInfo(BattleInfoResponse& response);
    /// Only the first input of a battle has a defender, garrisons and towers. Numbers that are not finite throw.
    void ConvertToInfo(const Wire::AllArmy& s, BattleInfoResponse& d, bool isFirst);
    /// Null for the army of player 0.
    static BattleInfoResponse::Army ConvertOneArmy(const Wire::Army& eachArmy);

    // The defender's fleets that have no unit yet: battle/driver/BattleModuleDriverDefenders.cpp.
    // Those that have got one since the scene last emptied these two, and their owners by team.
    UnitList nextDefenderPool;
    Core::OrderedMap<int, PlayerBattleInfo> nextDefenderMapping;

    // Infos, settings and units: battle/driver/BattleModuleDriverUnits.cpp.
    bool UpdateBattleInfo(std::string_view allArmys, bool needCreate) override;
    bool UpdateBattleInfo(const Wire::AllArmy& allArmys, bool needCreate) override;
    bool UpdateBattleInfo(const BattleInfoResponse& response, bool needCreate);
    /// Makes the units whose infos are ready.
    void CreateBattleUnit();
    Handle<IUnitSetting> CreateSetting(IUnitInfo& info);
    // The unit is not added to the battle. Null for a type without a class.
    IUnit* CreateUnit(const Handle<IUnitInfo>& info) { return CreateUnit(info, CreateSetting(*info)); }
    IUnit* CreateUnit(Handle<IUnitInfo> info, Handle<IUnitSetting> setting);

    // The sides as they begin: battle/driver/BattleModuleDriverStage.cpp, ...Sides.cpp and ...Buildings.cpp.
    /// Shares the 50 seats of the defender's side out among the roles that have ships.
    void CheckDefenderFillAmount(int canFillAmount, int defenderCount, int reinforceCount, int runtimeCount,
                                 int& defenderMaxResult, int& defenderResult, int& reinforceResult,
                                 int& runtimeResult) const;

    // The player's input: battle/driver/BattleModuleDriverInput.cpp.
    void SetSpawnUnits(std::string_view allArmys) override;
    void SetSpawnUnits(const Wire::AllArmy& allArmy) override;
    void SetSpawnUnitCount(int fleetCount) override;
    void InitUserInput(std::string_view inputDatas) override;
    void InitUserInput(const Wire::AllUserInputData& inputDatas) override;
    /// Whoever calls UserInput holds it.
    std::recursive_mutex& InputLock() { return _inputLock; }
    /// Applies and records an input between two frames. Each frame takes one, and a refused one uses it up too. If a
    /// skill throws, it has been paid for and is not recorded.
    bool UserInput(const UserInputData& input);
    /// The inputs that were accepted.
    std::vector<std::shared_ptr<Wire::UserInputData>> InputRecord() const;
    /// They and the time limit: what InitUserInput needs to fight the battle again.
    std::shared_ptr<Wire::AllUserInputData> CacheBattleUserInput() const;
    /// Whether the player may put a fleet there.
    bool CheckPointInsideRegion(const Vector3& point) const { return FindSpawnRegion(point) != nullptr; }
    /// Whether the point is within the range of a hull, among the units of the type that the driver last looked up.
    bool CheckPointInsideUnit(const Vector3& point, float range) const;

    // Skills: battle/driver/BattleModuleDriverSkills.cpp.
    /// Casts a skill without cost or record. The target may be null.
    void UseSkill(const TableManager::SkillSetting& skill, const Vector3& triggerPoint, IUnit* targetUnit);

    // The result: battle/driver/BattleModuleDriverResult.cpp. None of these changes the battle.
    OutputInfo DumpCurrentBattleInfo();
    std::shared_ptr<Wire::BattleResult> DumpCurrentBattleInfoToResult();
    void DumpCurrentBattleInfo(std::string& result) override;
    void DumpCurrentBattleInfo(std::shared_ptr<Wire::BattleResult>& result) override;
    /// The attacker's fleets that are afloat, and those that the player may still spawn.
    int GetPlayerRemainingUnitCount();

protected:
    /// Has the module report its end and its log to the driver, and its end to `onFinish` if there is one.
    virtual void InitEvent(BattleModule::OnFinished onFinish);
    virtual std::unique_ptr<ISettingFactory> CreateSettingFactory();
    virtual std::unique_ptr<IUnitFactory> CreateUnitFactory();
    /// Sums the battle up in its log.
    virtual void DoBattleFinish(BattleResult result);

    /// Null before the first battle.
    ISettingFactory* SettingFactory() const { return _settingFactory.get(); }

private:
    using FleetHandle = Utility::MemoryManagement::Counted<FleetBind>;
    using SlotMap = StaticBattleInfo::SlotTable;

    struct RecordedInput {
        int frame;
        UserInputType type;
        int index;
        float x = 0, z = 0;
        std::optional<int> targetUnitId;
    };

    static constexpr const char* StageEnemyName = "電腦(瘋狂)";

    // The life of a battle.
    void RequireInitialized() const;
    void EndBattle();
    void ForgetBattle();
    void SetTimeLimit(int limit);
    void SetShipConstants(bool isPVE);
    void BeforeReplayedFrame();
    std::span<const Handle<ITargetableUnit>> QueryUnits(UnitType type);

    // Battlefields.
    void RequireBattlefield();
    void ReleaseNAVMesh();

    // The log.
    void LogInfo(std::initializer_list<Simulator::LogEntry> entries);
    void LogInfo(std::string_view key, const Core::Argument& value) { LogInfo({{key, value}}); }
    void LogUnitCounts();
    std::vector<std::string> LogLines() const;
    void LogAppearance(const IUnitInfo& info, int round);
    std::string PrepareFilePath(const std::string& logDirectory, std::int64_t battleId, std::string_view ending) const;

    // Loading.
    int ReportFailedLoad(std::string_view operation) const;
    std::shared_ptr<Wire::AllArmy> DecodeFirstInput(std::string_view allArmys);
    void ConvertFirstInput(const Wire::AllArmy& allArmys);
    int LoadAndCreateUnits();
    void ConvertTowers(const Wire::AllTower& towers, BattleInfoResponse& d);
    static BattleInfoResponse::Army ConvertArmyWithoutFleets(const Wire::Army& eachArmy);
    static FleetHandle ConvertFleet(const Wire::Fleet& fleet, const ArmyBind& army);

    // Defenders.
    BattleInfoResponse::Army ConvertDefenderArmy(const Wire::Army& eachArmy);
    void SplitDefenderFleet(FleetHandle fleet, ArmyBind& army);
    FleetHandle CutPiece(const FleetBind& fleet, int size);
    void RefreshNotJoinDefenderHP();
    void CreateNextDefenderPool(const RequestNextDefenderUnit& evt);
    void TakeWaitingFleets(std::size_t count);

    // Infos, settings and units.
    int TakeUnitId(const char* complaintIfUsed = nullptr);
    Handle<ShipInfo> CreateShipInfo(const ArmyBind& armyData, const FleetBind& fleetData, int teamId, bool appear);
    Handle<ShipInfo> MakeShipInfo(const ArmyBind& armyData, const FleetBind& fleetData, int teamId, bool appear,
                                  int id);
    void JoinTeam(ShipInfo& info, std::uint64_t playerId) const;
    void RegisterShip(const Handle<ShipInfo>& info);
    void QueueShip(ShipInfo& info, UnitInvolveType type, int group, int round);
    Handle<ShipInfo> CreateLateShipInfo(const ArmyBind& army, const FleetBind& fleet, int teamId, UnitInvolveType type,
                                        int round);
    void HandleUpdateArmy(const ArmyBind* eachArmy, ShipInfos& changedUnit, UnitInvolveType type, int round);
    void SetArmyData(const BattleInfoResponse& response);
    void HandleUnitData();
    IUnit& AddUnit(const Handle<IUnitInfo>& info, Handle<IUnitSetting> setting);
    IUnit& AddPreparedUnit(const UnitPair& pair);

    // A stage's enemies.
    void HandlePVEBattle();
    void HandlePVESingleArmy(const SlotMap& slots);
    Handle<ShipInfo> GetPVEShipInfo(int tableId, int slotId, int sequenceId);
    Handle<ShipInfo> CreateStageShipInfo(const ArmyBind& army, const FleetBind& fleet, int teamId, int sequenceId);
    void HandleBattleEventInfo(IUnitInfo& info, const UnitStaticSetting& setting);
    const SlotMap* SlotsOf(CampType camp) const;

    // The sides of a battle between players.
    void HandlePVPBattle(const BattleInfoResponse& response);
    void HandleOneArmy(const ArmyBind* armyData, ShipInfos& list, int playerId, UnitInvolveType type);
    void HandlePVPDefender(ShipInfos& starting, std::size_t canFillAmount) const;
    void QueueShipsWithoutPlace(const ShipInfos& ships, UnitInvolveType type);
    void HandleOneSide(ShipInfos& ships, CampType camp);

    // Buildings.
    void SetBuildingData(const BattleInfoResponse& response, bool isPve);
    void AddStageBuildings();
    void AddDefenderTowers(const BattleInfoResponse& response);
    BaseBuildingInfo* AddBuildData(int tableId, const UnitStaticSetting& setting, const BuildingBind* bind);
    int TakeBuildingId(int sequence);
    void ArmBuilding(BaseBuildingInfo& info, const TableManager::TowerSetting& tower, const BuildingBind& bind);
    void UseSharedAmmo(int damage, float nowHP);

    // Input.
    void HandleUserInput();
    bool CastPlayerSkill(int skillId, const Vector3& point, IUnit* target);
    IUnit* SpawnFleet(int index, const Vector3& point);
    const Region* FindSpawnRegion(const Vector3& point) const;

    // Skills.
    void OnIssueUseSkill(const IssueUseSkill& event);
    static void OnIssueKillUnit(const IssueKillUnit& event);
    IUnit& AddSkillUnit(int skillId, const Vector3& anchor, IUnit* followed);
    void SummonShip(const TableManager::BattleEffectSetting& effect, const Vector3& anchor);
    void AttachAura(int skillId, int effectId, IUnit& skillUnit);
    void DestroyOlderLures(int skillId, const IUnit& lure);
    void TargetGuide(IUnit& eachUnit, UnitList& affected);
    void AttatchEffectInsideArea(int target, int radius, const TableManager::BattleEffectSetting& effect,
                                 const Vector3& point, UnitList& affected);

    // The result.
    void AddWaitingDefenders(OutputArmy& army) const;

    std::recursive_mutex _self_lock;  ///< loading input and stepping rounds
    std::recursive_mutex _inputLock;

    // The module uses the factories and the battlefield, so it comes after them.
    std::unique_ptr<ISettingFactory> _settingFactory;
    std::unique_ptr<IUnitFactory> _unitFactory;
    std::shared_ptr<StaticBattleInfo> _staticData;
    std::int64_t _navMeshID = 0;
    bool _isNAVMeshUsed = false;  ///< a battle was loaded on it
    BattleModule _battleModule;
    BattleModule::BeforeUpdate _frameWatcher;

    // What belongs to one battle; ForgetBattle empties all of it.
    BattleInfoResponse _useBattleInfo;
    BattleInfoResponse::Army _defenderArmyBind;
    BattleInfoResponse::Army _attackerArmyBind;  ///< what the player spawns from
    std::vector<Handle<IUnitInfo>> _unitInfo;
    std::vector<UnitPair> _unitSettingBundles;
    Handle<IUnitInfo> mainTargetInfo;
    Core::OrderedSet<int> _usedInfoIds;
    Core::OrderedMap<int, Handle<ShipInfo>> _serialIdxToShipInfo;
    Core::OrderedMap<int, Handle<IUnit>> _indexToIUnitMappint;  ///< by the id of the info
    ShipInfos _attackerInfo, _defenderInfo, _reinforceInfo, _runtimeInfo;
    std::vector<FleetHandle> _remainDefenderFleet;
    Core::OrderedMap<int, int> _seperateIdToOriId;  ///< from the serial index of a piece to that of its fleet
    Core::OrderedMap<int, int> _dicSkillUseTime;
    std::vector<RecordedInput> _inputRecords;
    std::vector<RecordedInput> _inputDatas;  ///< to replay
    std::vector<std::shared_ptr<Simulator::EventLog>> _allLogs;
    std::vector<BattleModule::ModifyData> _modifyPlayerDatas;
    std::vector<Handle<ITargetableUnit>> _cachedUnits;  ///< what QueryUnits found last

    // Working lists, which keep their memory.
    ShipInfos _tempUseInfo;  ///< the ships that begin on the field
    std::vector<UnitType> _oneSideTypes;
    FormationRows _oneSideTypeOrder;
    std::vector<FleetHandle> _needCreateFleet;
    std::vector<UnitPair> _defenderPoolChangedUnits;
    UnitList _cachedRemainUnits;
    UnitList _tempUseBaseUnitList;  ///< those that a skill affects
};

}  // namespace GameLogic
