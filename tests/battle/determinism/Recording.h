#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "battle/driver/hosting/BattleRunner.h"

namespace GameLogic {

/// The input of a battle with the digests that it gave, as a folder in `recordings`:
///
///     seed-1/    armies-0.bytes, armies-1.bytes, ...   a battle of players, round by round
///     stage-7/   armies-0.bytes, input.bytes           a stage
///                digests.txt                           a line for each frame, and one for the result
///
/// They are fought with the tables and battlefields in `data`, so a change of the game's content leaves them alone.
///
/// A new case is an empty folder of such a name. With BOWSPRIT_RECORD set, the tests make up the input of empty folders
/// and write all digests anew. Digests that change mean that the client no longer computes what it did before.
class Recording {
public:
    using Digests = std::vector<std::string>;

    static inline const std::string DataRoot = "tests/battle/determinism/data/";

    /// Loads the data too, so no battle may be running.
    static std::vector<Recording> LoadAll();

    std::string Name() const { return _folder.filename(); }
    /// Fights the battle. The runner's onFrame is still called. Empty when all is as recorded, or else what differs
    /// first.
    std::string Replay(const BattleRunner& runner = BattleRunner(true)) const;

private:
    explicit Recording(std::filesystem::path folder);

    void MakeUpInput() const;
    void ReadInput();
    Digests Fight(BattleRunner runner) const;

    std::filesystem::path _folder;
    std::optional<int> _stage;
    std::vector<std::string> _armies;
    std::string _input;
    Digests _digests;
};

}  // namespace GameLogic
