/*
 * Steps a battle in frames of fixed length until it is won or its time runs out. Init must come
 * first; then OnUpdate turns passing time into frames, while UpdateToNextRound and UpdateToFinish
 * run them without waiting, and all of them rely on UpdateOneFrame. A frame works off events,
 * updates the units, then checks the search time and the time limit. Finish records the result,
 * RaiseOnFinish passes it to the callbacks, and OnBattleFinishUpdate afterwards keeps only the
 * weapons going.
 */
#include "battle/module/BattleModule.h"

#include <limits>
#include <stdexcept>

#include "battle/navigation/NAVMeshSystem.h"
#include "battle/units/records/UnitEvents.h"
#include "core/log/Debug.h"
#include "core/types/ToInteger.h"

namespace GameLogic {

using CommonUtility::Debug;

namespace {

constexpr int FieldHalfSize = 50;
constexpr int FieldCellSize = 4;
/// The limit of a replay, which should end by itself long before.
constexpr int ReplayTimeLimit = 6000;
constexpr int ReplayExtension = 10;

bool TakesPart(const IUnit& unit) {
    return unit.Enabled() && !unit.IsDestroyed();
}

}  // namespace

BattleModule::BattleModule()
    : _delayModifyUnitList(Context().Memory()),
      _unitContainer(Context().Memory()),
      _unitTypeToUnitDic(Context().Memory()),
      _fieldInfoManager(Context().Memory(), FieldHalfSize, FieldHalfSize, FieldCellSize) {}

BattleModule::~BattleModule() {
    onLogEvent = nullptr;  // whoever collected the records may be gone
    Dispose();
}

void BattleModule::Init(int timeLimit, int fps, int aiThinkFrames, int secondPerRound) {
    _secondsPerRound = secondPerRound;
    // Reads _secondsPerRound, so it follows that line, and it throws for bad values before the
    // rest of the battle is reset.
    ResetFPS(fps, aiThinkFrames);
    Context().BeginBattle();

    TimeLimit = timeLimit;
    MaxRound = _nowRound = _elapsedFrames = _nextAIThinkFrame = 0;
    _duration = _otherDuration = 0;
    ResetTime();
    _isAIThinkFrame = _needResetTime = _isPVE = false;
    _result = BattleResult::Defender;
    _updateResult = BattleUpdateResult::NotFinish;
    _battleID = 0;
    SetRandomSeed(0);
    Configuration.reset();
    oriAmmoCount = 0;
    ability_1090 = 0;
    ResetForces();

    // Drops the listeners of an earlier Init, so that no event is handled twice.
    EventSystem().UnregisterAll(this);
    EventSystem().RegisterListenerWithObject<BattleFinishEvent>([this](auto& event) { OnRecvBattleFinishEvent(event); },
                                                                this);
    EventSystem().RegisterListenerWithObject<CauseDamageEvent>([this](auto& event) { OnCauseDamage(event); }, this);
}

void BattleModule::ResetFPS(int fps, int aiThinkFrames) {
    // Ruling out seconds below 1 first protects the division, which in turn keeps the product
    // below within an int. _framesPerRound is then at least 1 and can serve as a divisor.
    if (fps < 1 || _secondsPerRound < 1 || fps > std::numeric_limits<int>::max() / _secondsPerRound)
        throw std::invalid_argument(
            Core::Format("A battle cannot have rounds of {0} seconds at {1} frames a second", _secondsPerRound, fps));
    _fps = fps;
    _secondsPerFrame = 1.0f / float(fps);
    _framesPerRound = fps * _secondsPerRound;
    _unitThinkFrames = aiThinkFrames;
    const double frame = _secondsPerFrame;
    // One frame plus the think frames: at 10 frames a second and 4 think frames, about 0.5
    // seconds.
    _cooldownDelay = BattleField::Utility::Fixed(frame + aiThinkFrames * frame).ToFloat();
}

void BattleModule::ResetTime() {
    _elapsedTime = 0;
    _notFoundEnemyTimer = 0;
}

void BattleModule::SetRandomSeed(int seed) {
    _randomSeed = seed;
    _Random.Reinitialise(seed);
}

void BattleModule::SetIsPVE(bool isPVE) {
    _isPVE = isPVE;
    // Depends on TimeLimit, and Init clears the flag, so this has to be called after Init.
    _needResetTime = !isPVE && TimeLimit == ReplayTimeLimit;
}

int BattleModule::PendingExtension() const {
    return _needResetTime ? ReplayExtension : 0;
}

float BattleModule::RemainingSecondsFloat() const {
    const float remaining = float(TimeLimit) - _elapsedTime;
    return remaining > 0 ? remaining : 0;
}

int BattleModule::RemainingSeconds() const {
    return Core::Truncate(RemainingSecondsFloat());
}

BattleUpdateResult BattleModule::OnUpdate(float dt) {
    if (IsFinished()) {
        // Each call on a finished battle raises the callbacks again, so they must bear more than
        // one call.
        RaiseOnFinish();
        return _updateResult;
    }
    _duration += dt;
    // UpdateOneFrame takes each frame off _duration, and the rest waits for the next call: with
    // frames of 0.1 seconds, 0.25 gives two frames and leaves about 0.05.
    while (!IsFinished() && _duration > _secondsPerFrame) {
        if (_clientBeforeUpdate) _clientBeforeUpdate();
        UpdateOneFrame();
    }
    return _updateResult;
}

BattleUpdateResult BattleModule::UpdateToNextRound(const BeforeUpdate& beforeUpdate) {
    while (!IsFinished()) {
        if (beforeUpdate) beforeUpdate();
        UpdateOneFrame();
        // Stops at a multiple of the round, not after a full round: with 30 frames a round, a
        // start at frame 45 ends at 60.
        if (_elapsedFrames % _framesPerRound == 0) break;
    }
    return _updateResult;
}

BattleUpdateResult BattleModule::UpdateToFinish(const BeforeUpdate& beforeUpdate) {
    while (!IsFinished()) UpdateToNextRound(beforeUpdate);
    return _updateResult;
}

void BattleModule::UpdateOneFrame() {
    if (_framesPerRound == 0) throw std::logic_error("The battle was not initialised");
    EventSystem().ExecuteProcess();
    // An event can end the battle, and then nothing of this frame is simulated or counted.
    if (IsFinished()) return RaiseOnFinish();
    _delayModifyUnitList.Update();

    // The grid is brought up to date in the frame before the units think.
    const bool usesAI = !Configuration || Configuration->useAI;
    _isAIThinkFrame = usesAI && _nextAIThinkFrame == _elapsedFrames;
    // With 5 think frames the units think in frames 0, 5 and 10, and the grid is refreshed in 4
    // and 9. Below 2 no frame lies between two thoughts, so each one refreshes it.
    const bool refreshesGrid = usesAI && (_unitThinkFrames < 2 || _nextAIThinkFrame == _elapsedFrames + 1);

    // A round is counted by the first frame after it, which is why frame 0 counts none.
    if (_elapsedFrames != 0 && _elapsedFrames % _framesPerRound == 0) {
        ++_nowRound;
        RefreshSearchCachedFrame();
    }
    if (_delayModifyUnitList.Count() > 0) {
        UpdateUnits(refreshesGrid);
        CheckSearchTime();
    }
    CheckUnitChange();
    if (needUpdateForce) CountForces();

    _duration -= _secondsPerFrame;
    if (_elapsedFrames >= _nextAIThinkFrame) _nextAIThinkFrame += _unitThinkFrames;
    _elapsedTime += _secondsPerFrame;
    ++_elapsedFrames;
    // Follows the advance of the clock, so the frame that uses up the time is also the one that
    // ends the battle.
    CheckTimeOut();
    if (IsFinished()) RaiseOnFinish();
}

// Runs in two passes with the navigation mesh between them: every unit that takes part has had its
// OnUpdate before the mesh is updated, and OnLateUpdate comes after that. One unit with a target
// is enough to restart the search timer.
void BattleModule::UpdateUnits(bool refreshesGrid) {
    _searchedTarget = false;
    _delayModifyUnitList.ForEach([&](IUnit& unit) {
        if (!TakesPart(unit)) return;
        unit.OnUpdate(_secondsPerFrame);
        if (!_isPVE && !_searchedTarget && unit.hasTarget()) {
            _searchedTarget = true;
            _notFoundEnemyTimer = 0;
        }
        if (!refreshesGrid) return;
        if (unit.AsTarget()) _fieldInfoManager.UpdateUnitData(*unit.AsTarget());
        if (_isPVE && unit.AsShip()) CheckObstacles(*unit.AsShip());
    });
    NAVMeshSystem::Update(_navMeshID, _secondsPerFrame);
    _delayModifyUnitList.ForEach([this](IUnit& unit) {
        // Asked again, as a unit may have been destroyed during the first pass.
        if (TakesPart(unit)) unit.OnLateUpdate(_secondsPerFrame);
    });
    NAVMeshSystem::PostUpdate(_navMeshID, _secondsPerFrame);
}

void BattleModule::CheckObstacles(const BaseShip& ship) {
    for (ObstacleChecker* checker : _needCheckObstacleList) {
        if (checker->DistanceCheck(ship))
            checker->AddCylinderObstacle();
        else
            checker->RemoveObstacle();
    }
}

void BattleModule::CheckSearchTime() {
    if (_isPVE || _searchedTarget) return;
    // Adds up only over successive frames without a target, since UpdateUnits sets it back to 0 as
    // soon as a unit has one.
    _notFoundEnemyTimer += _secondsPerFrame;
    if (_notFoundEnemyTimer <= LIMIT_SEARCH_TIME) return;
    // The battle may have ended while the units were updated, and that result stands.
    if (IsFinished()) return Debug::LogWarningFormat("LIMIT_SEARCH_TIME Already Finished {0}", _result);
    Finish(BattleUpdateResult::DefenderWin);
}

void BattleModule::CheckTimeOut() {
    if (IsFinished() || RemainingSecondsFloat() > 0) return;
    // The exchange grants the extension only once: a limit of 6000 becomes 6010, and when that is
    // used up the battle times out.
    if (!std::exchange(_needResetTime, false)) return Finish(BattleUpdateResult::TimeOut);
    Debug::LogErrorFormat("TimesUp, End Battle, replay should not happened? ori Need Time : {0}", TimeLimit);
    TimeLimit += ReplayExtension;
}

void BattleModule::Finish(BattleUpdateResult result) {
    _updateResult = result;
    // A result that is neither side's win, such as TimeOut, counts as a draw.
    _result = result == BattleUpdateResult::AttackerWin   ? BattleResult::Attacker
              : result == BattleUpdateResult::DefenderWin ? BattleResult::Defender
                                                          : BattleResult::Draw;
}

void BattleModule::RaiseOnFinish() {
    // Goes by index and reads the size anew each time, because a callback may change the list.
    for (std::size_t place = 0; place < OnFinish.size(); ++place) {
        const OnFinished callback = OnFinish[place];  // it may dispose of the battle, and so of the list
        callback(_result);
    }
}

void BattleModule::OnBattleFinishUpdate(float dt) {
    if (!IsFinished()) return;
    // Keeps its own remainder, apart from the _duration of the running battle.
    for (_otherDuration += dt; _otherDuration > _secondsPerFrame; _otherDuration -= _secondsPerFrame)
        OnBattleFinishUpdateOneFrame();
}

void BattleModule::OnBattleFinishUpdateOneFrame() {
    if (_delayModifyUnitList.Count() == 0) return;
    // Two passes as in UpdateUnits, so all weapons have had OnUpdate before the first
    // OnLateUpdate.
    for (const auto step : {&IUnit::OnUpdate, &IUnit::OnLateUpdate})
        _delayModifyUnitList.ForEach([&](IUnit& unit) {
            if (unit.AsWeapon() && TakesPart(unit)) (unit.*step)(_secondsPerFrame);
        });
    _delayModifyUnitList.Update();
}

}  // namespace GameLogic
