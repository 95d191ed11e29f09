#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

#include "battle/driver/core/IBattleModuleApi.h"

namespace BattleModuleWrap {

/// The entrance for a server that computes battles: SInit once, and for each battle SCreateInterface, the rounds 0, 1,
/// 2 and so on, and SReleaseInterface. Battles of different ids may run on different threads.
///
/// Input and results are encoded messages: AllArmy, AllUserInputData and BattleResult. `battleState` takes a
/// BattleUpdateResult. A call that fails says why on the console, sets the state to 0 and has no result. What it
/// has left halfway is never fought: the battle goes on only with another round 0.
class BattleModuleInterface {
public:
    using Result = std::optional<std::string>;

    /// Where Run finds the battle data.
    static inline std::string configPath = "resource\\config\\";

    /// Loads the battle data of a folder, so no battle may run meanwhile. Battles keep the pace of the factory,
    /// whatever the two numbers say.
    static void SInit(const std::string& resourcePath, int fpsValue, int aiThinkFramesValue);
    /// Throws std::invalid_argument for an id that is in use.
    static void SCreateInterface(std::int64_t id);
    static void SReleaseInterface(std::int64_t id);

    /// Round 0 loads the battle, later ones bring its new fleets. Then one round is fought, or with `isfinish` all.
    static Result SDoCompute(std::int64_t id, std::string_view allarmy, int round, int isfinish, int& battleState);
    /// The same, but no later round brings anything.
    static Result SDoNPCBattle(std::int64_t id, std::string_view allarmy, int round, int isfinish, int& battleState);
    static Result SDoFinish(std::int64_t id, int& battleState);
    /// Fights a stage again from a player's record, apart from the battle of the id. The first fleet count, if any, is
    /// how many the player may spawn. It throws when it fails.
    static Result SDoCheck(std::int64_t id, std::string_view allarmy, std::string_view alluserinputdata,
                           std::span<const int> fleetcount, int chapter, int unit, int tacticspoint, int& battleState);
    static void SDoTest(int a);
    /// This system has no such limits.
    static bool SetProcessWorkingSetSize(void*, int, int) { return false; }

    /// Tests itself with the battle in initResponse.bytes and firstRound.bytes of the working folder.
    static void Run(int& battleState);

private:
    void initModule();
    Result doCompute(std::string_view allarmy, int round, int isfinish, int& battleState);
    Result doNPCBattle(std::string_view allarmy, int round, int isfinish, int& battleState);
    Result doFinish(int& battleState);
    static Result doCheck(std::string_view allarmy, std::string_view alluserinputdata, std::span<const int> fleetcount,
                          int chapter, int unit, int tacticspoint, int& battleState);
    /// Takes the input in, unless there is none, and fights.
    Result Fight(std::optional<std::string_view> allarmy, bool isFirst, bool toTheEnd, int& battleState);

    GameLogic::Lent<GameLogic::IBattleModuleApi> battleModule;
    bool _isLoaded = false;
};

}  // namespace BattleModuleWrap
