#pragma once

#include <array>
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "battle/maths/XorShiftRandom.h"
#include "battle/module/IBattleModule.h"
#include "battle/units/base/UnitRoles.h"
#include "battle/units/records/ResultCondition.h"
#include "battle/units/records/StageDataInfo.h"

namespace GameLogic {

class BattleFinishEvent;
class CauseDamageEvent;
class PlayerAbility;

/// The simulation of one battle: its units, its clock and its end. The same set-up, seed and input give the same bits.
///
/// Its owner calls Init, sets the seed and the other values, adds the units and steps it. Dispose ends the battle;
/// after the next Init nothing of it is left but the memory. One thread uses a module at a time.
class BattleModule final : public IBattleModule {
public:
    static constexpr int MAX_ONE_SIDE = 50;                ///< ships of a side on the field
    static constexpr int MAX_CREATE_DEFENDER_COUNT = 100;  ///< defenders that are asked for at a time
    static constexpr int LIMIT_SEARCH_TIME = 30;           ///< seconds without any target that end a battle of players
    /// For the whole process; a battle copies it when it begins.
    static inline std::atomic<bool> NO_DAMAGE_FLAG = false;

    using BattleResult = GameLogic::BattleResult;
    using BattleUpdateResult = GameLogic::BattleUpdateResult;
    using OnFinished = std::function<void(BattleResult)>;
    using BeforeUpdate = std::function<void()>;

    struct ModuleConfiguration {
        FieldQuery::CAMethod caMode = FieldQuery::CAMethod::None;
        bool serverInstanceMode = false;
        bool useAI = false;

        /// What the developer's panel has chosen; for the main thread.
        static std::optional<ModuleConfiguration> SharedInstance;
    };

    struct FightingForce {
        std::int64_t DefenderMaxForce = 0, AttackerMaxForce = 0, DefenderForce = 0, AttackerForce = 0,
                     DefenderBaseForce = 0;
    };

    /// A player joins or leaves.
    struct ModifyData {
        NESTED_NAMED_ENUM(ModifyType, AddPlayer = 0, RemovePlayer = 1);

        std::string playerName;
        CampType campType;
        ModifyType modifyType;
    };

    /// A ship that waits to arrive.
    struct RuntimeInvolveData {
        int serialIdx = 0;  ///< the group of its order to appear
        int round = 0;      ///< the first in which it may
        UnitType type{};
    };

    /// Shares the seats of the defender's side out, given how many ships of each role are on the field.
    using CheckDefenderFillAmount =
        std::function<void(int canFillAmount, int defenderCount, int reinforceCount, int runtimeCount,
                           int& defenderMaxResult, int& defenderResult, int& reinforceResult, int& runtimeResult)>;

    BattleModule();
    ~BattleModule() override;

    // Set-up.
    /// Begins a battle: everything below that the owner sets for a battle starts anew, so call it first. The callbacks,
    /// the factories, the avoidance method and the ship constants stay.
    void Init(int timeLimit, int fps, int aiThinkFrames, int secondPerRound);
    void ResetFPS(int fps, int aiThinkFrames);
    void ResetTime();
    /// Destroys the units and drops the queues, the module's own listeners and those of OnFinish.
    void Dispose();

    int RandomSeed() const { return _randomSeed; }
    /// The draws begin anew.
    void SetRandomSeed(int seed);
    /// A battle of players whose limit is 6000 seconds at this moment gets 10 more, once, when they are over.
    void SetIsPVE(bool isPVE);
    void SetBattleID(std::int64_t id) { _battleID = id; }
    void SetNAVMeshID(std::int64_t id) { _navMeshID = id; }
    void SetShipAvoidanceMethod(FieldQuery::CAMethod method) { _shipAvoidanceMethod = method; }
    /// They outlive the module's battles.
    void SetUnitFactory(IUnitFactory* factory) { _unitFactory = factory; }
    void SetSettingFactory(ISettingFactory* factory) { _settingFactory = factory; }
    void SetMainTarget(IMainTargetUnit* unit) { _mainTarget = Handle<IMainTargetUnit>(unit); }
    void SetTacticsPoint(int points) { _tacticsPoint = points; }
    /// What each kill of a defender brings.
    void SetTacticsPointBonus(int points) { _tacticsPointBonus = points; }
    /// Both are kept by reference until Dispose. A path without points counts as none.
    void SetPatrolPath(const PatrolPaths& paths);
    void SetSupportPoint(const SupportPoints& points) { _campSupportPoints = &points; }
    void AddPartolCheck(int slotId, IUnitInfo& info);
    void AddQueueUnit(UnitInvolveType type, const RuntimeInvolveData& data);
    /// It replaces an earlier one of that player.
    void AddPlayerAbility(std::shared_ptr<PlayerAbility> ability);

    int TimeLimit = 0;  ///< seconds
    int MaxRound = 0;   ///< only kept
    ResultCondition resultCondition;
    // The strength of the defenders that have no unit yet.
    int notJoinDefenderHP = 0;
    int notJoinDefenderMaxHP = 0;
    int oriAmmoCount = 0;    ///< of towers without a row
    float ability_1090 = 0;  ///< the defender's bonus on the ammunition of towers
    std::optional<ModuleConfiguration> Configuration;
    CheckDefenderFillAmount CheckFillAmountAction;
    /// Called in the frame that ends the battle, and again by every later update.
    std::vector<OnFinished> OnFinish;
    /// It runs before each frame that OnUpdate steps.
    void SetClientBeforeUpdate(BeforeUpdate callback) { _clientBeforeUpdate = std::move(callback); }

    // Stepping. What a unit throws reaches the caller and leaves the frame incomplete.
    /// Takes real seconds and steps a frame for as long as more than a frame's time is in store.
    BattleUpdateResult OnUpdate(float dt);
    void UpdateOneFrame();
    /// The callback, which may be empty, runs before each frame.
    BattleUpdateResult UpdateToNextRound(const BeforeUpdate& beforeUpdate);
    BattleUpdateResult UpdateToFinish(const BeforeUpdate& beforeUpdate);
    /// After the end: lets the projectiles fly on.
    void OnBattleFinishUpdate(float dt);

    BattleUpdateResult UpdateResult() const { return _updateResult; }
    BattleResult Result() const { return _result; }
    int Fps() const { return _fps; }
    int SecondsPerRound() const { return _secondsPerRound; }
    int UnitThinkFrames() const { return _unitThinkFrames; }
    int NowRound() const { return _nowRound; }
    /// The seconds by which TimeLimit will grow when it is reached; see SetIsPVE.
    int PendingExtension() const;
    float RemainingSecondsFloat() const;
    int RemainingSeconds() const;

    // Forces.
    FightingForce& CurrentForce() { return _fightingForce; }
    /// Counts anew if needUpdateForce is set, and then checks whether a side is beaten. Answers whether players have
    /// joined or left.
    bool CalculateForce(std::int64_t& attackerHP, std::int64_t& defenderHP, std::int64_t& attackerMaxHP,
                        std::int64_t& defenderMaxHP);
    /// Moves those changes to the end of the list.
    void GetModifyPlayer(std::vector<ModifyData>& list);

    // The units.
    IUnit* GetUnitByIndex(int index) const { return _unitContainer.GetUnitByIndex(index); }
    IUnit* GetUnitByName(std::string_view name) const { return _unitContainer.GetUnitByName(name); }
    /// The list itself, whose units all answer AsEventUnit(). Whoever destroys them walks a copy.
    std::span<const Handle<IUnit>> GetAllEventUnit() const { return _eventUnits; }
    /// The slow form of the range queries, which asks every target and no grid.
    std::vector<ITargetableUnit*> GetTargetableUnits(IUnit& searcher, FieldQuery::UnitType unitType,
                                                     FieldQuery::CampType campType, float range) const;
    /// Destroys all units, the last one first.
    void Clear();

    /// One draw fewer than there are elements.
    template <class List>
    void Shuffle(List& list) {
        for (int count = int(list.size()); count > 1; --count) std::swap(list[_Random.Next(count)], list[count - 1]);
    }

    // IBattleModule.
    XorShiftRandom& Random() override { return _Random; }
    IUnitFactory& UnitFactory() const override { return *_unitFactory; }
    ISettingFactory& SettingFactory() const override { return *_settingFactory; }
    IMainTargetUnit* mainTarget() const override { return _mainTarget.Get(); }
    std::int64_t BattleID() const override { return _battleID; }
    std::int64_t NAVMeshID() const override { return _navMeshID; }
    FieldQuery::CAMethod ShipAvoidanceMethod() const override { return _shipAvoidanceMethod; }
    bool IsPVE() const override { return _isPVE; }
    bool IsFinished() const override { return _updateResult != BattleUpdateResult::NotFinish; }
    float ElapsedTime() const override { return _elapsedTime; }
    int ElapsedFrames() const override { return _elapsedFrames; }
    bool IsAIThinkFrame() const override { return _isAIThinkFrame; }
    float cooldownDelay() const override { return _cooldownDelay; }

    /// Enables the unit. It is found at once and stepped from the next frame on. A unit that is enabled or destroyed is
    /// refused with a warning; a target whose id is taken, or a defender of an unknown kind, with an exception.
    void Add(IUnit* unit) override;
    /// False for a unit that is disabled or not the module's.
    bool Remove(IUnit* unit) override;
    const UnitContainer& Container() const override { return _unitContainer; }
    std::span<const Handle<ITargetableUnit>> GetUnitsByType(UnitType type) const override;
    ITargetableUnit* GetTargetableUnitById(int id) const override;
    void AddObstacle(ObstacleChecker& checker) override;
    void RemoveObstacle(ObstacleChecker& checker) override;
    void UpdateUnitData(ITargetableUnit& unit) override { _fieldInfoManager.UpdateUnitData(unit); }
    void RefreshSearchCachedFrame() override { _fieldInfoManager.RefreshSearchCachedFrame(_elapsedFrames); }

    int CalculateDamage(IAttackableUnit& attacker, ITargetableUnit& target, float decreaseRate) override;
    void CauseDamage(ITargetableUnit& target, int damage, bool ignoreShield, bool isLowBound) override;
    /// No statistics are kept.
    void AddDamageInfo(IAttackableUnit*, ITargetableUnit&, int) override {}
    std::unique_ptr<BattleAbility> CreateBattleAbility(IUnit& unit) override;

    void AddDeadInfo(ITargetableUnit& deadUnit) override;
    int TacticsPoint() const override { return _tacticsPoint; }
    int TacticsPointBonus() const override { return _tacticsPointBonus; }
    void AddTacticsPoint(int addVal) override;
    bool TryGetPatrolGroupTarget(int slotId, BattleField::Utility::Vector3& point) const override;
    bool MoveNextPartolTarget(int slotId, IUnitInfo& info) override;
    void RemovePartolCheck(int slotId, IUnitInfo& info) override;

private:
    using ArrivalQueue = std::vector<RuntimeInvolveData>;
    /// Players are told apart by their names, and known by the info of one of their ships.
    struct PlayerChange {
        Handle<IUnitInfo> player;
        ModifyData::ModifyType type;
    };
    struct SideTotals {
        std::int64_t force = 0, maxForce = 0;
        int aliveCount = 0;
    };
    struct PatrolGroup {
        struct Member {
            Handle<IUnitInfo> info;
            bool hasReached;
        };

        /// Its entry, which is added if it has none.
        Member& Enlist(IUnitInfo& info);

        std::span<const BattleField::Utility::Vector3> path;
        BattleList<Member> members;
        std::size_t target = 0;
    };

    // The frame.
    void UpdateUnits(bool refreshesGrid);
    void CheckObstacles(const BaseShip& ship);
    void CheckSearchTime();
    void CheckTimeOut();
    void Finish(BattleUpdateResult result);
    void RaiseOnFinish();
    void OnBattleFinishUpdateOneFrame();

    // The units.
    TargetList Query(IUnit& searcher, FieldQuery::UnitType type, FieldQuery::CampType camp, float range) override;
    void AddTarget(ITargetableUnit& target);
    void RemoveTarget(ITargetableUnit& target);
    std::int64_t& BookedForceOf(const IUnitInfo& info);

    // Damage.
    int CalculateDamageShipToShip(BaseShip& attacker, BaseShip& target, float decreaseRate);
    int CalculateDamageShipToBuilding(BaseShip& attacker, ITargetableUnit& target, int repeatedCruise,
                                      float decreaseRate);
    int CalculateDamageBuildingToShip(IAttackableUnit& attacker, BaseShip* target);
    int Decrease(int damage, float decreaseRate) const;
    void OnCauseDamage(const CauseDamageEvent& event);

    // Forces and the result.
    void ResetForces();
    void CountForces();
    void NotePlayerChanges();
    void CheckResult();
    void OnRecvBattleFinishEvent(const BattleFinishEvent& event);
    void DamageMainTarget();
    static bool IsStageTower(const IUnitInfo& info);

    // Arrivals.
    ArrivalQueue& QueueOf(UnitInvolveType type) { return _arrivalQueues[std::size_t(type)]; }
    bool IsReady(const RuntimeInvolveData& entry) const { return entry.round <= _nowRound; }
    bool HasReadyEntry(UnitInvolveType type);
    void CheckUnitChange();
    void CheckAttackerUnitSpace(int canFillAmount);
    void CheckDefenderUnitSpace(int canFillAmount, int defenderCount, int reinforceCount, int runtimeCount);
    void HandleEachDefenderSpace(int& quota, int usedCount, UnitInvolveType type, int& canFillAmount);
    const std::vector<SupportPointData>* SupportPointsOf(CampType camp) const;
    void ChooseSupportPoints(const std::vector<SupportPointData>& points, int destroyerCount, int canFillAmount);
    std::optional<SupportPointData> TakeSupportPoint(const RuntimeInvolveData& entry);
    void SendAppearEvent(const RuntimeInvolveData& entry, const SupportPointData& point);

    int _fps = 0;
    float _secondsPerFrame = 0;
    int _secondsPerRound = 30;
    int _framesPerRound = 0;
    int _unitThinkFrames = 0;
    int _nextAIThinkFrame = 0;
    bool _isAIThinkFrame = false;
    float _cooldownDelay = 0;
    float _duration = 0;       ///< real time that no frame has used yet
    float _otherDuration = 0;  ///< the same after the end
    float _elapsedTime = 0;
    int _elapsedFrames = 0;
    int _nowRound = 0;
    bool _needResetTime = false;
    float _notFoundEnemyTimer = 0;
    bool _searchedTarget = false;
    BattleResult _result = BattleResult::Defender;
    BattleUpdateResult _updateResult = BattleUpdateResult::NotFinish;
    BeforeUpdate _clientBeforeUpdate;

    std::int64_t _battleID = 0;
    std::int64_t _navMeshID = 0;
    bool _isPVE = false;
    FieldQuery::CAMethod _shipAvoidanceMethod = FieldQuery::CAMethod::None;
    int _randomSeed = 0;
    XorShiftRandom _Random{0};
    IUnitFactory* _unitFactory = nullptr;
    ISettingFactory* _settingFactory = nullptr;

    DelayModifyLinkedList<IUnit> _delayModifyUnitList;
    UnitContainer _unitContainer;
    BattleMap<UnitType, BattleList<Handle<ITargetableUnit>>> _unitTypeToUnitDic;
    Core::OrderedMap<int, ITargetableUnit*> _infoIdToTargetableUnit;
    std::vector<Handle<IUnit>> _eventUnits;
    std::vector<ObstacleChecker*> _needCheckObstacleList;
    BattleFieldManager _fieldInfoManager;
    Handle<IMainTargetUnit> _mainTarget;
    int _maxStageUnit = 0;  ///< defenders whose deaths damage the main target
    Core::OrderedMap<int, std::shared_ptr<PlayerAbility>> _playerAbilities;

    FightingForce _fightingForce;
    SideTotals _attackers, _defenders;  ///< as of the last count
    std::vector<Handle<IUnitInfo>> _nowInvolvedPlayers, _preInvolvedPlayers;
    std::vector<PlayerChange> _modifyDatas;
    bool _needUpdatePlayerList = false;
    int _tacticsPoint = 0;
    int _tacticsPointBonus = 0;

    Core::OrderedMap<int, PatrolGroup> _patrolGroups;
    const SupportPoints* _campSupportPoints = nullptr;
    std::array<ArrivalQueue, 4> _arrivalQueues;  ///< by UnitInvolveType
    ArrivalQueue _defenderNextJoin;
    std::vector<SupportPointData> _dsResult;       ///< for destroyers, which may share them
    std::vector<SupportPointData> _supportResult;  ///< for the others, one each
};

inline std::optional<BattleModule::ModuleConfiguration> BattleModule::ModuleConfiguration::SharedInstance;

}  // namespace GameLogic
