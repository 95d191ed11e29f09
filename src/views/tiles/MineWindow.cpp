/*
 * Gives windows about a resource tile their shared parts: amounts refreshed from OnFrame, the
 * title and icon, and the ways to scout, attack, bookmark and share. Mine is the gate for most of
 * them: it reads the current tile anew each time, so an action does nothing once the resource is
 * gone. Scouting and attacking pass through the checks of MessageBoxUtility, which call back here
 * when the fleet may go.
 */
#include "views/tiles/MineWindow.h"

#include "app/CommonNames.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/MessageBoxUtility.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "ui/windows/UIManager.h"
#include "world/fleets/FleetInitData.h"
#include "world/map/TileInfo.h"

void MineWindow::OnFrame() {
    HOTFIX(OnFrame);
    if (const auto mine = Mine()) ShowAmounts(*mine, false);
}

std::optional<ResourceTileInfo> MineWindow::Mine() const {
    const TileInfo* const tile = CurrentTileInfo();
    if (!tile || !tile->HasResourceTile()) return {};
    return tile->ResourceTileInfo();
}

void MineWindow::ShowKind(int level, const std::string& name, EItemType type) {
    HOTFIX(ShowKind, level, name, type);
    // Call this only while there is a tile, as it is not checked here.
    areaObjectIdText->SetText(std::to_string(CurrentTileInfo()->AreaObjId));
    titleText->SetStringKey(LocalizationManager::LevelString(level, name));
    if (const auto& icons = rssInconCollection.Get()) rssTypeImage->SetSprite(icons->GetSprite(type));
}

bool MineWindow::IsTimeForAmounts(bool isOwn) {
    HOTFIX(IsTimeForAmounts, isOwn);
    _rssAmountUpdateDuration += float(GetRuntime().Time().delta);
    // With an interval of 1 second and frames of 0.4, the sums 0.4 and 0.8 are refused and 1.2
    // passes. The count then starts from 0, so the extra 0.2 is dropped.
    if (!isOwn && _rssAmountUpdateDuration <= rssAmountUpdateInterval) return false;
    _rssAmountUpdateDuration = 0;
    return true;
}

void MineWindow::SendFleet(bool needGuild) {
    HOTFIX(SendFleet, needGuild);
    const auto mine = Mine();
    if (!mine) return;
    // A result from Mine proves that there is a tile, so the pointer needs no check of its own.
    const TileInfo& tile = *CurrentTileInfo();
    UIManager::Instance()->Show(UIName::FleetUI, std::make_shared<Utility::UI::FleetGatheringInitData>(
                                                     tile.AreaObjId, tile.X(), tile.Y(), tile.AreaSize(),
                                                     mine->CurrentRestAmount(), needGuild));
}

void MineWindow::OnScoutClick() {
    HOTFIX(OnScoutClick);
    if (const auto mine = Mine()) MessageBoxUtility::ScoutResourceTile(*mine, {this, [this] { SendScout(); }});
}

void MineWindow::OnAttackClick() {
    HOTFIX(OnAttackClick);
    // The confirmed attack takes the same path as the direct click, and SendFleet asks for the
    // mine again, since it may have changed before the player answered.
    if (const auto mine = Mine())
        MessageBoxUtility::AttackResouceTile(*mine, {this, &MineWindow::OnAttackDirectlyClick});
}

void MineWindow::OnAttackDirectlyClick() {
    HOTFIX(OnAttackDirectlyClick);
    SendFleet(false);
}

void MineWindow::OnBookmarkClick() {
    HOTFIX(OnBookmarkClick);
    BookmarkTile(titleText->Text());
}

void MineWindow::OnShareClick() {
    HOTFIX(OnShareClick);
    ShareTile(titleText->Text());
}
