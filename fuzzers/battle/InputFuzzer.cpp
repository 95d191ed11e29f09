// Begins battles from broken input and fights some frames of them. Every so often a sound battle on the same driver
// must end as it did at first.
//
// An input has three sections: the armies, then a stage's player input or else the next round's armies, then the
// description. Messages stand as text, so that numbers can be changed one by one; a text that is no message is handed
// over as it is.
#include <random>

#include "../Fuzzing.h"
#include "battle/driver/BattleModuleDriver.h"
#include "battle/driver/hosting/BattleFiles.h"
#include "battle/navigation/SeaChart.h"
#include "battle/samples/PVEBattleArmyCreater.h"
#include "battle/samples/PVPBattleArmyCreater.h"
#include "battle/samples/SampleBattle.h"
#include "protocol/codec/Codec.h"
#include "protocol/codec/Text.h"
#include "protocol/messages/Battles.h"
#include "tables/ships/SkillSettings.h"

extern "C" std::size_t LLVMFuzzerMutate(std::uint8_t* data, std::size_t size, std::size_t room);

namespace {

constexpr std::string_view Divider = "\n====\n";
constexpr int MostFrames = 200;

std::string TakeSection(std::string_view& input) {
    const std::string section(input.substr(0, input.find(Divider)));
    input.remove_prefix(std::min(section.size() + Divider.size(), input.size()));
    try {
        return Protocol::Encode(*Protocol::FromText(section));
    } catch (const Protocol::Error&) {
        return section;
    }
}

BattleOutcome Fight(std::string_view input) {
    static const std::string sea = SeaChart::FromPicture("square 20\n.....\n#....\n.....\n...#.\n.....").ToBytes();
    const bool isStage = input.find("AllUserInputData") != input.npos;
    const std::string messages[] = {TakeSection(input), TakeSection(input)};
    BattleRunner runner(true);
    runner.onFrame = [](GameLogic::BattleModuleDriver& driver) {
        if (driver.GetBattleModuleElapsedFrame() >= MostFrames) throw std::runtime_error("That is enough");
    };
    return isStage ? runner.RunPVE(messages[0], messages[1], input, sea, 1000, 6) : runner.RunPVP(messages, input, sea);
}

std::string Joined(const Protocol::Object& first, const Protocol::Object& second, std::string_view description) {
    return Core::Format("{0}{1}{2}{1}{3}", Protocol::ToText(first), Divider, Protocol::ToText(second), description);
}

std::string SoundBattleOfPlayers(const std::string& root) {
    PVPBattleArmyCreater creator(1, false);
    const auto start = creator.CreateFakeAllArmy(1, 2);
    start->maxFleetSize = 4000;
    start->maxDefenderFleetCount = 2;
    start->elapsedTime = 100;
    start->tower = std::make_shared<Wire::AllTower>();
    start->tower->ammoCount = 500;
    Wire::Fortress& tower = *start->tower->towers.emplace_back(std::make_shared<Wire::Fortress>());
    tower.towerId = 101;
    tower.attack = tower.hp = tower.accuracy = 100;
    tower.detect = 30;
    return Joined(*start, *creator.CreateFakeAllArmyRound(1, 1, 0),
                  GameLogic::BattleFiles::OfPlayerBattles(root).formationData);
}

/// The player sends every fleet at once and then tries every skill, on the water and on a unit.
std::string SoundStage(const std::string& root, int stageId) {
    const PVEBattleArmyCreater creator(1, stageId);
    const auto input = Protocol::Decode<Wire::AllUserInputData>(creator.inputResult);
    for (const TableManager::SkillSetting& skill : TableManager::SkillSettings::GetAll()) {
        Wire::UserInputData& cast = *input->userInputData.emplace_back(std::make_shared<Wire::UserInputData>());
        cast.type = Wire::UserInputData::UserInputType::UseSkill;
        cast.index = skill.SkillID;
        cast.triggerPoint = input->userInputData.front()->triggerPoint;
        if ((skill.SkillID + stageId) % 2 == 0) cast.targetUnitId = 1 + skill.SkillID % 7;
    }
    for (int frame = 0; const auto& entry : input->userInputData) entry->frame = frame += 2;
    return Joined(*Protocol::Decode<Wire::AllArmy>(creator.result), *input,
                  GameLogic::BattleFiles::OfStage(root, GameLogic::RequireStage(stageId)).formationData);
}

std::string soundInput;
BattleOutcome soundOutcome;

/// Puts a telling value, or another of the input's own, in the place of a number.
void ChangeNumber(std::string& input, std::minstd_rand& random) {
    static constexpr std::string_view values[] = {
        "0",    "1",      "2",          "3",           "4",     "5",   "-1",  "50",   "51",    "100", "101", "501",
        "1001", "100001", "2147483647", "-2147483648", "0.001", "-40", "1e9", "3e38", "-3e38", "inf", "nan"};
    std::vector<std::pair<std::size_t, std::size_t>> numbers;
    for (std::size_t begin = 0; (begin = input.find_first_of("-0123456789", begin)) != input.npos;
         begin += numbers.back().second)
        numbers.emplace_back(begin, std::min(input.find_first_not_of("-.e0123456789", begin), input.size()) - begin);
    if (numbers.empty()) return;
    // The description has most of the numbers, but the messages are to get as many changes.
    const auto inMessages = std::size_t(
        std::ranges::count_if(numbers, [end = input.rfind(Divider)](auto number) { return number.first < end; }));
    const auto pick = [&, count = random() % 2 && inMessages ? inMessages : numbers.size()] {
        return numbers[random() % count];
    };
    const auto [place, length] = pick();
    const auto [otherPlace, otherLength] = pick();
    input.replace(
        place, length,
        random() % 4 ? std::string(values[random() % std::size(values)]) : input.substr(otherPlace, otherLength));
}

}  // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
    const std::string root = GameLogic::ContentBattleData();
    GameLogic::LoadBattleData(root);
    const std::string seeds[] = {SoundBattleOfPlayers(root), SoundStage(root, 2), SoundStage(root, 5),
                                 SoundStage(root, 6), SoundStage(root, 9)};
    SowCorpus({*arguments, std::size_t(*count)}, seeds);
    for (const std::string& seed : seeds) Require(Fight(seed).elapsedTime > 10);
    soundOutcome = Fight(soundInput = seeds[0]);
    return 0;
}

extern "C" std::size_t LLVMFuzzerCustomMutator(std::uint8_t* data, std::size_t size, std::size_t room, unsigned seed) {
    std::minstd_rand random(seed);
    if (random() % 10 == 0) return LLVMFuzzerMutate(data, size, room);
    std::string input(AsText(data, size));
    for (auto changes = 1 + random() % 6; changes > 0; --changes) ChangeNumber(input, random);
    return input.copy(reinterpret_cast<char*>(data), room);
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    Fight(AsText(data, size));
    static int battles = 0;
    if (++battles % 32 == 0) Require(Fight(soundInput) == soundOutcome);
    return 0;
}
