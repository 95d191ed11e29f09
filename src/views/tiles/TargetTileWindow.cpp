/*
 * Adds scouting to a tile window. OpenScoutPanel works out the travel time from the player's port,
 * shows it with the cost and keeps that cost for SendScout, which creates the scout troop and
 * hides the window. Troop events are passed on to OnTroopsChanged, which derived windows may
 * override.
 */
#include "views/tiles/TargetTileWindow.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/WorldMap.h"
#include "tables/Formula.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/numbers/AmountText.h"
#include "ui/text/LocationTextUI.h"
#include "ui/time/TimeText.h"
#include "world/WorldSceneUtility.h"
#include "world/fleets/FleetEvents.h"
#include "world/fleets/FleetSystem.h"
#include "world/map/TileInfo.h"

void TargetTileWindow::OnCreated() {
    HOTFIX(OnCreated);
    TileWindow::OnCreated();
    RegisterListener<TroopModifiedEvent>([this] { OnTroopsChanged(); });
    RegisterListener<TroopRemovedEvent>([this] { OnTroopsChanged(); });
}

void TargetTileWindow::OnShow() {
    HOTFIX(OnShow);
    // This goes before the base, which shows the tile: a panel left open last time is closed, and
    // one that an override opens for the new tile stays open.
    scoutPanel->SetActive(false);
    TileWindow::OnShow();
}

void TargetTileWindow::OnHideScoutPanelClick() {
    HOTFIX(OnHideScoutPanelClick);
    scoutPanel->SetActive(false);
}

void TargetTileWindow::OpenScoutPanel(int cost, int shownSize) {
    HOTFIX(OpenScoutPanel, cost, shownSize);
    const TileInfo* const tile = CurrentTileInfo();
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const capital = TableManager::WorldBuildingSettings::CapitalSetting();
    // Nothing has been touched yet, so on failure the panel and the kept cost stay as they were.
    if (!tile || !player || !capital) return;
    const WorldMapPosition home = player->PlayerPosition().Value();
    scoutPanel->SetActive(true);
    scoutPositionText->Init(tile->Position(), shownSize);
    scoutGoldText->SetAmount(_scoutCost = cost);
    // The time is measured with the tile's real AreaSize; shownSize only affects the coordinates
    // in the text.
    scoutTimeText->SetSeconds(Formula::ScoutRequirementTime(
        WorldSceneUtility::WorldMapIndexToVector2(home.x, home.y, capital->Size),
        WorldSceneUtility::WorldMapIndexToVector2(tile->X(), tile->Y(), tile->AreaSize())));
}

void TargetTileWindow::SendScout() {
    HOTFIX(SendScout);
    const TileInfo* const tile = CurrentTileInfo();
    auto* const fleets = GetSubsystem<FleetSystem>();
    // The go-ahead may come from a question answered after the window was hidden. There is no tile
    // then, and no scout is sent.
    if (!tile || !fleets) return;
    fleets->CreateTroop(tile->AreaObjId, tile->X(), tile->Y(), ETroopType::eSCOUT, nullptr, _scoutCost);
    Hide();
}
