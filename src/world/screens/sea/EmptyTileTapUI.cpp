/*
 * Handles the menu of an empty map tile: bookmarking and sharing it, opening the lists of alliance
 * buildings, and moving the port there. OnShow decides which building buttons appear, and each
 * click checks its own conditions again, because the menu can stay open while they change. A move
 * goes from OnRelocateClick through ChooseRelocationItem to the item view, which calls Relocate
 * back with the amount the player owns. Relocate then settles between item and gold and, if an
 * enemy is coming, asks before it teleports.
 */
#include "world/screens/sea/EmptyTileTapUI.h"

#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "items/ItemSystem.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/items/ItemSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/text/UITextHandler.h"
#include "views/items/ItemUseOrBuyView.h"
#include "world/WorldSceneUtility.h"
#include "world/alerts/AlertSystem.h"
#include "world/fleets/FleetSystem.h"
#include "world/sync/WorldMapSystem.h"

ENGINE_COMPONENT(EmptyTileTapUI);

namespace {

// Without the activity system the answer is no, which hides the button and refuses the click.
bool IsWonderTime() {
    const auto* const activities = GetSubsystem<ActivitySystem>();
    return activities && activities->IsDuringWonderActivity();
}

/// Null until the alliance has begun to build it, and outside an alliance.
GuildBuildingSystem::Building FortOfAlliance() {
    const auto* const buildings = GetSubsystem<GuildBuildingSystem>();
    return buildings ? buildings->GetGuildBuildingInfo(ConstantDefine::AllianceFortId) : nullptr;
}

bool IsEnemyComing() {
    auto* const alerts = GetSubsystem<AlertSystem>();
    AlertState state{};
    // The state is filled in by HasAlertState, so it may only be compared after that call has
    // returned true. Alerts other than a scout or an attack do not count.
    return alerts && alerts->HasAlertState(state) && (state == AlertState::Scout || state == AlertState::Attack);
}

/// A part of the port is enough.
bool IsPortInTerritoryOf(int guildId) {
    const auto* const player = GetSubsystem<PlayerSystem>();
    auto* const world = GetSubsystem<WorldMapSystem>();
    const auto* const capital = TableManager::WorldBuildingSettings::CapitalSetting();
    // When the port's place or size can't be told, the answer is no, and ChooseRelocationItem
    // falls back to the general item.
    if (!player || !world || !capital) return false;
    const WorldMapPosition home = player->PlayerPosition().Value();
    // Looks through a square as wide and as high as the capital's Size, so a Size of 3 means up to
    // 9 tiles. Tiles without a record are passed over, and the first match ends the search.
    for (const auto& [x, y, tile] :
         world->WorldMapInfo().GetRangeAccessor(home.x, home.y, capital->Size, capital->Size))
        if (tile && tile->HasGuildTerritoryInfo() && tile->GuildTerritoryInfo->GuildId == guildId) return true;
    return false;
}

}  // namespace

void EmptyTileTapUI::OnShow() {
    HOTFIX(OnShow);
    // The window may have been left with the item view open, and that view belonged to an earlier
    // move.
    itemUseOrBuyView->Hide();
    const auto* const alliances = GetSubsystem<GuildSystem>();
    const bool mayBuild = alliances && alliances->CheckPermission(EGuildAuthority::eGA_GuildBuilding);
    guildBuildingBtn->SetActive(mayBuild);
    towerBuildingBtn->SetActive(mayBuild);
    // Needs both the right to build and a running wonder activity. The buttons are set only here,
    // so OnSpecialClick tests the time once more.
    spacialBuildingBtn->SetActive(mayBuild && IsWonderTime());
    TileWindow::OnShow();
}

void EmptyTileTapUI::OnTileInfoUpdated(TileInfo& tile) {
    HOTFIX(OnTileInfoUpdated, tile);
    // The tile may be taken while the menu is open; an update that finds it occupied closes the
    // menu instead of changing the text.
    tile.IsEmpty() ? positionText->SetText(tile.Position().ToString()) : OnCloseClick();
}

std::string EmptyTileTapUI::TileName() const {
    return LocalizationManager::GetTextValue(emptyBookTitleStr.Get());
}

void EmptyTileTapUI::OnBookmarkClick() {
    HOTFIX(OnBookmarkClick);
    BookmarkTile(TileName());
}

void EmptyTileTapUI::OnShareClick() {
    HOTFIX(OnShareClick);
    ShareTile(TileName());
}

// What an alliance can build.

void EmptyTileTapUI::OnGuildBuildingClick() {
    HOTFIX(OnGuildBuildingClick);
    const auto* const alliances = GetSubsystem<GuildSystem>();
    // The alliance may have been left, or the tile lost, since the buttons were set up, and the
    // position below needs a tile.
    if (!alliances || !alliances->IsJoinGuild() || !CurrentTileInfo()) return;
    WorldSceneUtility::ShowBuildingList(EWorldBuildingType::eBASIC, CurrentTileInfo()->Position(), false);
}

void EmptyTileTapUI::OnGuildTowerClick() {
    HOTFIX(OnGuildTowerClick);
    const auto* const alliances = GetSubsystem<GuildSystem>();
    if (!alliances || !alliances->IsJoinGuild() || !CurrentTileInfo()) return;
    const auto fort = FortOfAlliance();
    // Towers need a fort that has at least been begun and is not broken. The null test has to come
    // first, as there is no State to read without a fort.
    if (!fort || fort->State == GuildBuildingState::Broken)
        return HintManager::PushHintMessage("{UI_GuildBuilding_Need}");
    WorldSceneUtility::ShowBuildingList(EWorldBuildingType::eTOWER, CurrentTileInfo()->Position(), false);
}

void EmptyTileTapUI::OnSpecialClick() {
    HOTFIX(OnSpecialClick);
    // For refusals that make the menu pointless: it closes before the hint appears. A missing fort
    // gives a hint too, but leaves the menu open.
    const auto refuse = [this](const char* hint) {
        OnCloseClick();
        HintManager::PushHintMessage(hint);
    };
    const auto* const alliances = GetSubsystem<GuildSystem>();
    if (!alliances || !alliances->IsJoinGuild()) return refuse("UI_Guild_Audit_2");
    if (!IsWonderTime()) return refuse("UI_Event_Finish2");
    if (!FortOfAlliance()) return HintManager::PushHintMessage("UI_GuildBuilding_Need");
    if (!CurrentTileInfo()) return;
    WorldSceneUtility::ShowBuildingList(EWorldBuildingType::eWONDER, CurrentTileInfo()->Position(), false);
}

// Moving the port.

void EmptyTileTapUI::OnRelocateClick() {
    HOTFIX(OnRelocateClick);
    constexpr int Shop = 1;
    const auto* const fleets = GetSubsystem<FleetSystem>();
    if (!fleets || !CurrentTileInfo()) return;
    if (!fleets->CanTeleport()) {
        MessageBoxManager::Instance()->Show(MessageBoxRequest::CreateCantTeleport());
        return;
    }
    const int itemId = ChooseRelocationItem();
    // Runs later, when the player confirms in the item view, so it keeps its own copy of the
    // item's id.
    const auto relocate = [this, itemId](int ownAmount) { Relocate(itemId, ownAmount); };
    itemUseOrBuyView->InitView(itemId, "{Message_100072}", {this, relocate}, Shop);
}

// Tries the items from the most special to the general one. The beginner's item wins whenever the
// player has one; the territory item needs both the target tile and the port to lie in his own
// alliance's territory. CurrentTileInfo() must not be null here, which OnRelocateClick has
// checked.
int EmptyTileTapUI::ChooseRelocationItem() const {
    HOTFIX(ChooseRelocationItem);
    const auto* const items = GetSubsystem<ItemSystem>();
    const auto has = [items](int itemId) { return items && items->GetItemAmount(itemId) > 0; };
    if (has(ConstantDefine::TeleportNewPlayerItemId)) return ConstantDefine::TeleportNewPlayerItemId;

    const auto* const alliances = GetSubsystem<GuildSystem>();
    const DetailGuildInfo* const own = alliances ? alliances->GuildInfo() : nullptr;
    const auto* const territory = CurrentTileInfo()->GuildTerritoryInfo.get();
    const bool isOwnGround = own && territory && territory->GuildId == own->GuildId;
    // The search over the port's tiles stands last, so it runs only when the cheaper conditions
    // hold.
    if (isOwnGround && has(ConstantDefine::TeleportInTerritoryItemId) && IsPortInTerritoryOf(own->GuildId))
        return ConstantDefine::TeleportInTerritoryItemId;
    // Returned even if the player has none; Relocate then charges gold for it.
    return ConstantDefine::TeleportItemId;
}

void EmptyTileTapUI::Relocate(int itemId, int ownAmount) {
    HOTFIX(Relocate, itemId, ownAmount);
    const auto* const item = TableManager::ItemSettings::Get(itemId);
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Time has passed since the click that opened the item view, so the tile is checked again.
    if (!item || !player || !CurrentTileInfo()) return;
    // An amount of 0 means paying with gold: with a GoldValuation of 500, a player with 300 gold
    // is turned away and one with 500 goes on. With 1 or more of the item, gold is not looked at.
    const bool useGold = ownAmount < 1;
    if (useGold && player->Gold().Value() < item->GoldValuation) return MessageBoxUtility::GoldNotEnough();

    // The position is copied now, because the question below may be answered after the current
    // tile has changed.
    const auto place = [this, target = CurrentTileInfo()->Position(), item, useGold] {
        WorldSceneUtility::TeleportCapitalTo(target.x, target.y, item, useGold);
        OnCloseClick();
    };
    if (!IsEnemyComing()) return place();
    MessageBoxManager::Ask(
        {.title = "{Message_100070}", .content = "{Message_100071}", .onYes = {this, place}, .hasCloseButton = true});
}
