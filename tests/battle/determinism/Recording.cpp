/*
 * Makes up, reads, fights and compares recorded battles. Constructing a recording takes its kind
 * from the folder's name, makes up the input if asked to, reads it, records the digests anew if
 * asked to, and finally reads the digests. Recording and Replay both go through Fight, so what is
 * stored and what is compared are computed in the same way.
 */
#include "battle/determinism/Recording.h"

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <iterator>

#include "battle/driver/BattleModuleDriver.h"
#include "battle/driver/hosting/BattleFiles.h"
#include "battle/samples/BattleDigest.h"
#include "battle/samples/PVEBattleArmyCreater.h"
#include "battle/samples/PVPBattleArmyCreater.h"
#include "battle/samples/SampleBattle.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "tables/ReadFile.h"
#include "tables/ships/SkillSettings.h"

namespace GameLogic {

namespace {

// Not stored in the folders, though every recorded stage is fought with it: another value can
// change the digests while the input files stay the same.
constexpr int TacticsPoints = 10'000;

// Reads the digits after the first dash and stops at the first other character, so "seed-12-b"
// gives 12. Without a number there, stoi throws.
int NumberInName(const std::string& name) {
    return std::stoi(name.substr(name.find('-') + 1));
}

std::string ArmiesFile(std::size_t round) {
    return Core::Format("armies-{0}.bytes", round);
}

void WriteBytes(const std::filesystem::path& path, const std::string& bytes) {
    std::ofstream(path, std::ios::binary) << bytes;
}

/// The creator only puts fleets on the water. Here the player also casts each skill twice, in turn near his own ships
/// and near the enemy's.
std::string WithEverySkill(const std::string& inputBytes, const std::vector<Vector3>& enemies) {
    const auto input = Protocol::Decode<Wire::AllUserInputData>(inputBytes);
    auto& entries = input->userInputData;
    // The creator's input must have at least one entry: the last one gives the place near the
    // player's ships and the frame after which the casts begin.
    const auto spawnPoint = entries.back()->triggerPoint;
    int frame = entries.back()->frame;
    for (int round = 0; round < 2; ++round)
        for (const TableManager::SkillSetting& skill : TableManager::SkillSettings::GetAll()) {
            if (SkillTargetType(skill.Target) == SkillTargetType::TargetOnly) continue;  // what a hit does
            const auto cast = entries.emplace_back(std::make_shared<Wire::UserInputData>());
            // Casts are seven frames apart and follow the existing input: after frame 100 come
            // 107, 114 and so on.
            cast->frame = frame += 7;
            cast->type = Wire::UserInputData::UserInputType::UseSkill;
            cast->index = skill.SkillID;
            // Each cast needs a point of its own, since the second round overwrites x and z below.
            cast->triggerPoint = std::make_shared<Wire::UserInputData::Vector3>(*spawnPoint);
            if (round == 0 || enemies.empty()) continue;
            // The frame picks the enemy. With three enemies, frames 107, 114 and 121 give the
            // indices 2, 0 and 1.
            cast->triggerPoint->x = enemies[frame % enemies.size()].x();
            cast->triggerPoint->z = enemies[frame % enemies.size()].z();
        }
    return Protocol::Encode(*input);
}

}  // namespace

std::vector<Recording> Recording::LoadAll() {
    // Comes first because the constructor may already fight battles, which need the tables.
    LoadBattleData(DataRoot);
    std::vector<Recording> recordings;
    for (const auto& folder : std::filesystem::directory_iterator("tests/battle/determinism/recordings"))
        recordings.push_back(Recording(folder));
    // A directory is listed in no fixed order, and tests that pair neighbours need the same pairs
    // everywhere. The order is that of text: "seed-10" comes before "seed-2".
    std::ranges::sort(recordings, {}, &Recording::Name);
    return recordings;
}

Recording::Recording(std::filesystem::path folder) : _folder(std::move(folder)) {
    if (Name().starts_with("stage-")) _stage = NumberInName(Name());
    const bool records = std::getenv("BOWSPRIT_RECORD") != nullptr;
    // A folder that holds any file keeps its input; only the digests below are written for every
    // folder.
    if (records && std::filesystem::is_empty(_folder)) MakeUpInput();
    ReadInput();
    if (records) {
        // The block closes the file, and so flushes it, before it is read again below.
        std::ofstream file(_folder / "digests.txt");
        for (const std::string& digest : Fight(BattleRunner(true))) file << digest << '\n';
    }
    std::ifstream file(_folder / "digests.txt");
    // Splits at white space, so a digest must not contain any. Without a file the list stays empty
    // and each replay differs after 0 frames.
    _digests.assign(std::istream_iterator<std::string>(file), {});
}

void Recording::MakeUpInput() const {
    if (!_stage) {
        // Smaller than the creator's own battle, since it is fought many times over, also without optimisation.
        PVPBattleArmyCreater creator(NumberInName(Name()), false);
        WriteBytes(_folder / ArmiesFile(0), Protocol::Encode(*creator.CreateFakeAllArmy(15, 15)));
        for (const int round : {1, 2})
            WriteBytes(_folder / ArmiesFile(round), Protocol::Encode(*creator.CreateFakeAllArmyRound(round, 4, 3)));
        return;
    }
    const PVEBattleArmyCreater creator(1, *_stage);
    const BattleFiles files = BattleFiles::OfStage(DataRoot, RequireStage(*_stage));
    WriteBytes(_folder / ArmiesFile(0), creator.result);
    WriteBytes(_folder / "input.bytes",
               WithEverySkill(creator.inputResult, BattleRunner::GetPVEEnemyPosition(files.formationData)));
}

void Recording::ReadInput() {
    // The number of armies read so far is the next round to look for, so reading ends at the first
    // gap: with files 0, 1 and 3, only two are read.
    while (std::filesystem::exists(_folder / ArmiesFile(_armies.size())))
        _armies.push_back(Tavrin::ReadFile(_folder / ArmiesFile(_armies.size())));
    if (_stage) _input = Tavrin::ReadFile(_folder / "input.bytes");
}

// Takes the runner by value, because it replaces the root path and the hook; the caller can use
// its own for the next battle.
Recording::Digests Recording::Fight(BattleRunner runner) const {
    BattleDigest digest;
    runner.rootPath = DataRoot;
    runner.onFrame = [&digest, onFrame = runner.onFrame](BattleModuleDriver& driver) {
        // The caller's hook goes first, so whatever it does to the battle is already part of this
        // frame's digest.
        if (onFrame) onFrame(driver);
        digest.AddFrame(driver.Module());
    };
    const BattleOutcome outcome =
        _stage ? runner.RunPVE(_armies.at(0), _input, *_stage, TacticsPoints) : runner.RunPVP(_armies);
    // An empty list can only mean failure, since a battle that succeeds adds at least the line of
    // its result.
    if (outcome.battleResult == BattleOutcome::Failed) return {};
    digest.AddResult(*outcome.output);

    Digests digests;
    // Keeps the upper half of each 64-bit digest: 0x0123456789ABCDEF leaves 0x01234567.
    for (const std::uint64_t frame : digest.Frames()) digests.push_back(Core::Format("{0:x8}", frame >> 32));
    digests.push_back(digest.ToString());
    return digests;
}

std::string Recording::Replay(const BattleRunner& runner) const {
    const Digests digests = Fight(runner);
    if (digests.empty()) return Name() + " has failed";
    // Stops at the first difference or at the end of the shorter list, so only both ends together
    // mean equality. If just the last of equally many lines differs, all frames agreed and the
    // result did not. Otherwise the distance from the start is the number of frames that agreed.
    const auto [found, recorded] = std::ranges::mismatch(digests, _digests);
    if (found == digests.end() && recorded == _digests.end()) return {};
    if (digests.size() == _digests.size() && found + 1 == digests.end()) return Name() + " has another result";
    return Core::Format("{0} first differs after {1} frames", Name(), found - digests.begin());
}

}  // namespace GameLogic
