/*
 * Lists the troops of a march in two steps. OnShow builds the rows from the init data at once,
 * without captains, and asks the server for them. The answer comes as an event, which sorts the
 * captains to their troops by player name and updates the rows.
 */
#include "world/screens/troops/TroopDetailUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/WorldMap.h"
#include "ui/lists/ListScrollRect.h"
#include "world/fleets/FleetEvents.h"
#include "world/fleets/FleetSystem.h"
#include "world/screens/troops/TroopDetailItemUI.h"
#include "world/sync/WorldMapSystem.h"

ENGINE_COMPONENT(TroopDetailUI);

void TroopDetailUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener(&TroopDetailUI::OnRecvTroopCaptainDetailEvent);
}

// Without the base's step: no lesson starts here.
void TroopDetailUI::OnShow() {
    HOTFIX(OnShow);
    const auto data = std::dynamic_pointer_cast<TroopDetailInitData>(InitData());
    // The same march with its rows still filled needs no new query. After OnHide the list is
    // empty, so opening it again goes on and asks anew.
    if (!data || (data->AreaObjectId == _areaObjectId && !_troopList.empty())) return;
    _areaObjectId = data->AreaObjectId;
    _troopList.clear();
    for (const auto& troop : data->TroopList) _troopList.push_back({troop, {}});
    _rows.Show(*troopTemplate, _troopList, &TroopDetailItemUI::Init);

    const auto* const world = GetSubsystem<WorldMapSystem>();
    auto* const fleets = GetSubsystem<FleetSystem>();
    if (world && fleets) fleets->SendQueryCaptain(world->CurrentKingdom(), _areaObjectId);
}

void TroopDetailUI::OnHide() {
    HOTFIX(OnHide);
    _troopList.clear();
}

void TroopDetailUI::OnRecvTroopCaptainDetailEvent(const TroopCaptainDetailEvent& event) {
    HOTFIX(OnRecvTroopCaptainDetailEvent, event);
    // Drops an answer for another march, or one that comes after the window was hidden.
    if (event.AreaObjectId != _areaObjectId || _troopList.empty()) return;
    // The same answer may come twice, when the window was opened again in the meantime.
    for (TroopDetailInfo& troop : _troopList) troop.CaptainList.clear();
    for (const auto& captain : event.CaptainList) {
        const auto troop =
            std::ranges::find(_troopList, captain->playerName,
                              [](const TroopDetailInfo& info) -> const std::string& { return info.Troop->playerName; });
        // A captain whose player has no troop in the list is left out.
        if (troop != _troopList.end()) troop->CaptainList.push_back(captain);
    }
    _rows.Update(*troopTemplate, _troopList, &TroopDetailItemUI::Init);
}
