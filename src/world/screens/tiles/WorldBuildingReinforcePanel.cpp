/*
 * Shows who reinforces an alliance's building, as ship totals or as a list of players, and offers
 * either to reinforce or to recall. The tile has to be named with SetAreaObjectId before Show,
 * since ShowList does nothing without one. Show and OnInfoUpdate both lead through StartList to
 * ShowList, which writes the head figures, draws what is known already and draws again once the
 * request is done. _listTask holds the latest of these routines, and it is stopped before another
 * starts or when the tile is set.
 */
#include "world/screens/tiles/WorldBuildingReinforcePanel.h"

#include <algorithm>
#include <tuple>
#include <vector>

#include "alliance/buildings/GuildBuildingSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/WorldMap.h"
#include "tables/ships/ShipSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/numbers/AmountText.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"
#include "world/fleets/FleetSystem.h"
#include "world/map/TileInfo.h"
#include "world/screens/tiles/WorldBuildingReinforcePlayerItem.h"
#include "world/screens/troops/ReinforcementAmountUI.h"

ENGINE_COMPONENT(WorldBuildingReinforcePanel);

void WorldBuildingReinforcePanel::SetAreaObjectId(TileInfo* tile) {
    HOTFIX(SetAreaObjectId, tile);
    _listTask.Stop();  // an answer that is still to come is about the building before
    _tileInfo = tile;
}

void WorldBuildingReinforcePanel::Show() {
    HOTFIX(Show);
    GetObject().SetActive(true);
    totalToggle->SetOn(true);
    // Called outright, so that the two roots fit the toggles even if totalToggle was on already
    // and SetOn changed nothing.
    OnToggleValueChange();
    StartList();
}

void WorldBuildingReinforcePanel::OnInfoUpdate() {
    HOTFIX(OnInfoUpdate);
    // A hidden panel requests nothing; Show starts the list itself when it opens.
    if (GetObject().IsActive()) StartList();
}

void WorldBuildingReinforcePanel::OnToggleValueChange() {
    HOTFIX(OnToggleValueChange);
    totalInfoPanelRoot->SetActive(totalToggle->IsOn());
    playerInfoRoot->SetActive(listToggle->IsOn());
}

void WorldBuildingReinforcePanel::StartList() {
    HOTFIX(StartList);
    // Without this, an older routine could finish after the newer one and draw over its result.
    _listTask.Stop();
    _listTask = StartRoutine(ShowList());
}

Engine::Routine WorldBuildingReinforcePanel::ShowList() {
    HOTFIX_ROUTINE(ShowList);
    if (!_tileInfo) co_return;
    // The building may be gone by the time of an update, and the panel then hides itself.
    if (!_tileInfo->HasGuildBuilding()) co_return GetObject().SetActive(false);
    const GuildBuildingTileInfo building = _tileInfo->GuildBuildingTileInfo();
    const int most = building.BuildingSetting ? building.BuildingSetting->ArmySize : 0;
    totalAmountText->SetText(Core::Format("{0:#,0}/{1:#,0}", building.ReinforcingAmount, most));
    speedRoot->SetActive(building.State == GuildBuildingState::Building);
    // Speed is per second: 0.25 is shown as 900 /hr.
    speedText->SetText(Core::Format("{0:#,0.##} /hr", building.Speed * 60 * 60));

    auto* const buildings = GetSubsystem<GuildBuildingSystem>();
    if (!buildings) co_return;
    const auto request = buildings->RequestReinforceInfo(_tileInfo->AreaObjId);
    // Fills the panel with what the request holds already, so that it is not blank during the
    // wait. Info() must therefore give a record even before the answer.
    Refresh(*request->Info());
    co_await request;
    Refresh(*request->Info());
}

void WorldBuildingReinforcePanel::Refresh(const GuildBuildingReinforceInfo& info) {
    HOTFIX(Refresh, info);
    const std::string self = NeedSubsystem<PlayerSystem>().PlayerName().Value();
    auto players = info.ReinforcingPlayer;
    // The player himself comes first, because false sorts before true, and the others follow by
    // name. If he is "Mia", then Bob, Mia, Al becomes Mia, Al, Bob.
    std::ranges::stable_sort(players, {}, [&self](const auto& player) {
        const std::string& name = player->playerName;
        return name == self ? std::tuple(false, std::string()) : std::tuple(true, name);
    });
    // Relies on the sort above: if the player has a reinforcement here, it is at the front. He
    // then gets the recall button in place of the reinforce button.
    const bool isThere = !players.empty() && players.front()->playerName == self;
    callbackButton->GetObject().SetActive(isThere);
    reinforceButton->GetObject().SetActive(!isThere);
    _playerInfos.Update(*playerItemTemplate, players, &WorldBuildingReinforcePlayerItem::SetPlayerInfo);

    // One sum for each text, all starting at zero: four types with five levels each make 20.
    std::vector<std::int64_t> amounts(allShipAmountTexts.Size());
    for (const auto& player : players) {
        if (!player->army) continue;
        for (const auto& fleet : player->army->fleets) {
            const auto* const ship = TableManager::ShipSettings::Get(fleet->shipId);
            // A level out of range would land in the slots of another type: a destroyer of level 6
            // would get index 10, which belongs to submarines of level 1.
            if (!ship || ship->Level < 1 || ship->Level > ShipLevels) continue;
            const auto type = std::ranges::find(s_displayOrder, EShipType(ship->Type));
            if (type == s_displayOrder.end()) continue;
            // A submarine is third in the display order, so at level 3 it adds to index 2 * 5 + 3
            // - 1 = 12.
            amounts[std::size_t((type - s_displayOrder.begin()) * ShipLevels + ship->Level - 1)] += fleet->fleetSize;
        }
    }
    // Zeros are written as well, which clears the sums of an earlier Refresh.
    for (std::size_t i = 0; i < amounts.size(); ++i) allShipAmountTexts[i]->SetAmount(amounts[i]);
}

void WorldBuildingReinforcePanel::OnReinforceClick() {
    HOTFIX(OnReinforceClick);
    if (!_tileInfo || !_tileInfo->HasGuildBuilding() || !MessageBoxUtility::CheckTroopCountEnoughAndAlert()) return;
    const auto* const setting = _tileInfo->GuildBuildingTileInfo().BuildingSetting;
    if (!setting) return;
    // The record may be lent to another place while the other window is open.
    const auto amount = [tile = _tileInfo, id = _tileInfo->AreaObjId] {
        // Reads the amount anew at each call. The id was saved when the window opened, and a tile
        // that is gone, has another id or has lost its building counts as 0.
        return tile && tile->AreaObjId == id && tile->HasGuildBuilding()
                   ? tile->GuildBuildingTileInfo().ReinforcingAmount
                   : 0;
    };
    const WorldMapPosition place(NeedSubsystem<PlayerSystem>().PlayerPosition().Value().k, _tileInfo->X(),
                                 _tileInfo->Y());
    UIManager::Instance()->Show(UIName::ReinforcementAmountUI,
                                std::make_shared<ReinforcementAmountUI::ReinforceInitData>(
                                    _tileInfo->AreaObjId, place, setting->Size, setting->ArmySize, amount));
}

void WorldBuildingReinforcePanel::OnCallbackClick() {
    HOTFIX(OnCallbackClick);
    auto* const fleets = GetSubsystem<FleetSystem>();
    // Nothing is redrawn here; the two buttons change places only at the next Refresh.
    if (fleets && _tileInfo) fleets->RecallArrivedTroop(_tileInfo->X(), _tileInfo->Y(), ETroopType::eREINFORCE);
}
