/*
 * Holds the captains chosen for stages, turns them to and from JSON, and builds the ship view that
 * they would lead. Reading accepts lists of other lengths, and a separate check clears captains
 * who can no longer be found, so a caller that loads an old choice has to run that check itself.
 */
#include "battle/screens/setup/StageFleetSave.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "app/subsystems/SystemManagerExtension.h"
#include "captains/CaptainSystem.h"
#include "engine/script/Hotfix.h"
#include "ships/FullShipViewInfo.h"
#include "ships/ShipSystem.h"
#include "tables/ships/ShipSettings.h"

std::string StageFleetSave::ToJson() const {
    HOTFIX(ToJson);
    return nlohmann::ordered_json{{"playerId", playerId}, {"captains", captains}}.dump();
}

std::shared_ptr<StageFleetSave> StageFleetSave::FromJson(std::string_view text) {
    HOTFIX_STATIC(StageFleetSave, FromJson, text);
    // Broken JSON, a missing key or a value of the wrong type throws, and the handler below turns
    // all of these into null.
    try {
        const auto json = nlohmann::json::parse(text);
        const auto save = std::make_shared<StageFleetSave>();
        save->playerId = json.at("playerId").get<std::uint64_t>();
        const auto ids = json.at("captains").get<std::vector<int>>();
        // Three stored ids leave the last two slots at 0, and of seven only the first five are
        // taken.
        std::copy_n(ids.begin(), std::min(ids.size(), save->captains.size()), save->captains.begin());
        return save;
    } catch (const nlohmann::json::exception&) {
        return nullptr;
    }
}

void StageFleetSave::CheckCaptains() {
    HOTFIX(CheckCaptains);
    const auto* const system = GetSubsystem<CaptainSystem>();
    // Slots are zeroed in place, so the other captains keep their positions; without the captain
    // system all are zeroed.
    for (int& captain : captains)
        if (!system || !system->GetCaptain(captain)) captain = 0;
}

FullShipViewInfo StageFleetSave::GetViewInfo(int shipId, int count) const {
    HOTFIX(GetViewInfo, shipId, count);
    const auto* const ship = TableManager::ShipSettings::Get(shipId);
    auto* const ships = GetSubsystem<ShipSystem>();
    FullShipViewInfo::Captains leaders;
    // Ids that find no captain are left out, so there may be fewer leaders than slots.
    if (const auto* const system = GetSubsystem<CaptainSystem>())
        for (const int id : captains)
            if (auto captain = system->GetCaptain(id)) leaders.push_back(std::move(captain));
    // The fitted parts depend on the ship's type; without a table row or the ship system the stack
    // has no parts.
    return FullShipViewInfo::Create(
        shipId, count, ship && ships ? ships->GetFittedParts(EShipType(ship->Type)) : FullShipViewInfo::Parts(),
        leaders);
}
