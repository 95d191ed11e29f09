/*
 * Ties a window to one tile for as long as it is shown. OnShow takes the tile and the callbacks
 * from the TileTapInitData, subscribes to the tile's changes and reports it once through
 * OnTileInfoUpdated; later changes arrive by the same method. LetGoOfTile ends the subscription
 * and is run on showing, hiding and destruction, so at most one tile is followed at a time.
 * Bookmarking and sharing copy what they need out of the tile for the next window.
 */
#include "views/tiles/TileWindow.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/AsWritten.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LocalizationManager.h"
#include "social/chat/ChatRelatedContent.h"
#include "social/chat/ChatSystem.h"
#include "social/chat/ChatUIInitData.h"
#include "ui/windows/UIManager.h"
#include "world/map/BookmarkCreateUiInitData.h"
#include "world/map/TileInfo.h"
#include "world/map/TileTapInitData.h"
#include "world/weapons/WorldMapWeaponBuffUiInitData.h"

namespace {

// An empty tile counts as a single square, whatever its AreaSize.
int TilesOnEachSide(const TileInfo& tile) {
    return tile.IsEmpty() ? 1 : tile.AreaSize();
}

}  // namespace

void TileWindow::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    LetGoOfTile();  // it may be opened again without having been hidden
    const auto* const tapped = Engine::DataAs<TileTapInitData>(InitData());
    // Replaced even when there is no tile: the Hide below must not find the callback of an earlier
    // opening.
    _onUiHideCallback = tapped ? tapped->onUiHideCallback : Engine::Callback<void()>();
    if (!tapped || !tapped->tappedTileInfo) return Hide();
    _curTileInfo = tapped->tappedTileInfo;
    tapped->onUiShowCallback();
    // Subscribe before the first report. That report may close the window, which takes the
    // subscription off again; one added afterwards would stay on a closed window.
    _curTileInfo->OnInfoUpdated.Add(this, &TileWindow::OnTileInfoUpdated);
    OnTileInfoUpdated(*_curTileInfo);
}

void TileWindow::OnReloaded() {
    HOTFIX(OnReloaded);
    if (_curTileInfo) OnTileInfoUpdated(*_curTileInfo);
}

void TileWindow::OnHide() {
    HOTFIX(OnHide);
    // The tile goes first, so CurrentTileInfo is already null when the callback runs.
    LetGoOfTile();
    _onUiHideCallback();
}

void TileWindow::OnDestroyFromBase() {
    LetGoOfTile();
    UIRootHandler::OnDestroyFromBase();
}

void TileWindow::LetGoOfTile() {
    // The subscription has to be removed while the tile is still known. A second call finds null
    // and does nothing.
    if (_curTileInfo) _curTileInfo->OnInfoUpdated.RemoveOwnedBy(this);
    _curTileInfo = nullptr;
}

void TileWindow::OnCloseClick() {
    HOTFIX(OnCloseClick);
    Hide();
}

void TileWindow::OnWeaponEffectClick() {
    HOTFIX(OnWeaponEffectClick);
    UIManager::Instance()->Show(UIName::WorldMapWeaponBuffUI,
                                std::make_shared<WorldMapWeaponBuffUiInitData>(CurrentTileInfo()));
}

void TileWindow::BookmarkTile(const std::string& name) const {
    HOTFIX(BookmarkTile, name);
    if (!_curTileInfo) return;
    const auto bookmark = std::make_shared<BookmarkCreateUiInitData>();
    bookmark->k = _curTileInfo->K();
    bookmark->x = _curTileInfo->X();
    bookmark->y = _curTileInfo->Y();
    bookmark->size = TilesOnEachSide(*_curTileInfo);
    bookmark->name = Core::AsTyped(name);
    UIManager::Instance()->Show(UIName::BookmarkCreateUI, bookmark);
}

void TileWindow::ShareTile(const std::string& name) {
    HOTFIX(ShareTile, name);
    auto* const chat = GetSubsystem<ChatSystem>();
    if (!chat || !_curTileInfo) return;
    // Any channel other than the world one leads to the alliance chat.
    const bool isWorld = chat->CurChannelType() == ChatSystem::ChannelType::World;
    const auto data =
        std::make_shared<ChatUIInitData>(isWorld ? ChatUIType::World : ChatUIType::Guild, chat->ChatModelInst());
    data->RelatedContent = std::make_shared<ChatRelatedContent>(
        [](const std::string& key) { return LocalizationManager::GetTextValue(key); });
    data->RelatedContent->SetPositionContent(name, _curTileInfo->K(), _curTileInfo->X(), _curTileInfo->Y(),
                                             TilesOnEachSide(*_curTileInfo));
    data->IsScale = true;
    // The window goes only after its data has been gathered, since letting go of the tile clears
    // _curTileInfo.
    DestroyUI();
    UIManager::Instance()->Show(UIName::ChatUI, data);
}
