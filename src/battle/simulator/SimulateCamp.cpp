/*
 * Keeps the players of one side and finds them in two steps, from corp to code and from code to
 * player. Writing ships to a corp without a player creates one under the corp's own code. Callers
 * receive shared pointers, so their changes reach the camp and each corp that names the same code.
 */
#include "battle/simulator/SimulateCamp.h"

#include "core/types/Format.h"

namespace SimulateEditor {

SimulateCamp::SimulateCamp(const SimulateCamp& other)
    : CorpCount(other.CorpCount),
      PlayerCodeDict(other.PlayerCodeDict),
      PlayerDataDict(other.PlayerDataDict),
      _campType(other._campType) {
    // Copying the map copies only pointers, so each player is cloned here. The dereference relies
    // on no entry being null.
    for (auto& [code, player] : PlayerDataDict) player = std::make_shared<SimulatePlayerData>(*player);
}

std::string SimulateCamp::GetCorpCode(int corp) const {
    // The number is padded to two digits: corp 3 gives 03 and corp 12 gives 12.
    return Core::Format("{0}{1:00}", _campType, corp);
}

std::shared_ptr<SimulatePlayerData> SimulateCamp::GetPlayerData(int corp) const {
    const auto code = PlayerCodeDict.find(corp);
    if (code == PlayerCodeDict.end()) return nullptr;
    const auto player = PlayerDataDict.find(code->second);
    return player == PlayerDataDict.end() ? nullptr : player->second;
}

std::shared_ptr<SimulatePlayerData> SimulateCamp::CreatePlayerData(int corp) {
    const std::string code = GetCorpCode(corp);
    PlayerCodeDict.try_emplace(corp, code);
    std::shared_ptr<SimulatePlayerData>& player = PlayerDataDict[code];
    if (!player) player = std::make_shared<SimulatePlayerData>();
    return player;
}

SimulateDoorTower* SimulateCamp::GetDoorData(const std::string& code) const {
    const auto player = PlayerDataDict.find(code);
    return player == PlayerDataDict.end() ? nullptr : &player->second->DoorTower;
}

void SimulateCamp::UpdateShipData(int corp, int fleet, int shipID, int shipCount, int fleetCount) {
    auto player = GetPlayerData(corp);
    if (!player) player = CreatePlayerData(corp);
    player->UpdateShipData(fleet, shipID, shipCount, fleetCount);
}

void SimulateCamp::Clear() {
    CorpCount = DefaultCorpCount;
    PlayerCodeDict.clear();
    PlayerDataDict.clear();
}

// A shared player appears once for each corp that names him.
std::map<int, std::shared_ptr<SimulatePlayerData>> SimulateCamp::UsedCorps() const {
    std::map<int, std::shared_ptr<SimulatePlayerData>> corps;
    for (const auto& [corp, code] : PlayerCodeDict)
        if (corp >= 1 && corp <= CorpCount)
            if (auto player = GetPlayerData(corp)) corps.emplace(corp, std::move(player));
    return corps;
}

}  // namespace SimulateEditor
