#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "battle/BattleTypes.h"
#include "core/memory/Counted.h"
#include "protocol/messages/Forward.h"

namespace GameLogic {

/// One battle, for a host that holds its messages as encoded bytes. The calls come in this order:
///
///     InitBattleModule, InitBattleInfo
///     in a stage: SetSpawnUnitCount, SetSpawnUnits, SetTacticsPoint, InitUserInput
///     the steps, and between rounds UpdateBattleInfo
///     DumpCurrentBattleInfo, WriteLogFile
///
/// Whatever fails throws, unless it says otherwise. One thread uses a battle at a time, except that input may be loaded
/// while another thread steps rounds: those calls wait for each other.
class IBattleModuleApi : public Utility::MemoryManagement::IRefCountedObject {
public:
    /// The last step of loading a battle.
    static constexpr int Loaded = 9;

    /// Begins a new battle, of which nothing that went before is a part. Times are seconds; units think in one of
    /// `aiThinkFrames` frames.
    virtual bool InitBattleModule(int waveTime, int timeLimit, int fps, int aiThinkFrames) = 0;
    /// The same on the battlefield of a stage, from its files; 0 and 0 stand for that of battles between players.
    virtual bool InitBattleModule(int waveTime, int timeLimit, int fps, int aiThinkFrames, int chapter, int unit) = 0;
    /// Loads an AllArmy and makes its units. A failure is logged; the answer is the step that was reached, and anything
    /// but Loaded must not be fought.
    virtual int InitBattleInfo(std::string_view allArmys) = 0;
    /// The same on a battlefield that is given by its description and its navigation data.
    virtual int InitBattleInfo(std::string_view allArmys, std::string_view mapInfo, std::string_view navMesh) = 0;
    /// Queues the fleets of a later round's AllArmy that are not in the battle yet. Without `needCreate` their units
    /// wait for BattleModuleDriver::CreateBattleUnit.
    virtual bool UpdateBattleInfo(std::string_view allArmys, bool needCreate) = 0;

    /// The AllArmy whose fleets the player may put on the water. A failure is only logged.
    virtual void SetSpawnUnits(std::string_view allArmys) = 0;
    virtual void SetSpawnUnitCount(int fleetCount) = 0;
    virtual void SetTacticsPoint(int tacticsPoint) = 0;
    /// An AllUserInputData, which UpdateToNextRound and UpdateToFinish replay. It brings its own time limit.
    virtual void InitUserInput(std::string_view inputDatas) = 0;

    /// Takes real seconds and steps the frames that they hold.
    virtual BattleUpdateResult OnBattleUpdate(float timeElapsed) = 0;
    virtual BattleUpdateResult UpdateOneFrame() = 0;
    virtual BattleUpdateResult UpdateToNextRound() = 0;
    virtual BattleUpdateResult UpdateToFinish() = 0;
    virtual float GetBattleModuleElapsedTime() const = 0;

    /// The BattleResult as it stands now.
    virtual void DumpCurrentBattleInfo(std::string& result) = 0;
    /// For the names of files.
    virtual void SetBattleName(std::string battleName) = 0;
    /// An empty name stands for the working folder.
    virtual void WriteLogFile(const std::string& logDirectory) = 0;

    /// Ends the battle and gives the driver back. A Lent does it.
    virtual void Dispose() = 0;
};

/// The same with decoded messages.
class IBattleModuleInternalApi : public IBattleModuleApi {
public:
    using IBattleModuleApi::DumpCurrentBattleInfo, IBattleModuleApi::InitBattleInfo, IBattleModuleApi::InitUserInput,
        IBattleModuleApi::SetSpawnUnits, IBattleModuleApi::UpdateBattleInfo;

    virtual int InitBattleInfo(const Wire::AllArmy& allArmys) = 0;
    virtual bool UpdateBattleInfo(const Wire::AllArmy& allArmys, bool needCreate) = 0;
    virtual void InitUserInput(const Wire::AllUserInputData& inputDatas) = 0;
    virtual void DumpCurrentBattleInfo(std::shared_ptr<Wire::BattleResult>& result) = 0;
    /// Throws when it fails.
    virtual void SetSpawnUnits(const Wire::AllArmy& allArmy) = 0;
};

struct DisposeOfDriver {
    void operator()(IBattleModuleApi* driver) const { driver->Dispose(); }
};

/// A driver from the pool, which is disposed of on every way out.
template <class Driver>
using Lent = std::unique_ptr<Driver, DisposeOfDriver>;

}  // namespace GameLogic
