#pragma once

#include <string>

#include "ui/windows/UIRootHandler.h"

class TileInfo;

/// Base of the windows about one tile of the world map. Each opens with a TileTapInitData and follows its tile until it
/// is hidden; without a tile it closes at once.
///
///     void MineInfoUI::OnTileInfoUpdated(TileInfo& tile) {
///         if (!tile.HasResourceTile()) return DestroyUI();
///         ...
///     }
///
/// An answer that arrives later may be about the tile before, so ask for CurrentTileInfo again.
class TileWindow : public Utility::UI::UIRootHandler {
public:
    /// Null while the window is hidden.
    TileInfo* CurrentTileInfo() const { return _curTileInfo; }

    // Overrides of these two call the base; that of OnShow calls it last, since it shows the tile.
    void OnShow() override;
    void OnHide() override;
    void OnReloaded() override;

    void OnCloseClick();
    /// Lists what war weapons have left on the tile.
    void OnWeaponEffectClick();

protected:
    /// Once when the window opens, and then for each change of the tile.
    virtual void OnTileInfoUpdated(TileInfo& tile) = 0;

    /// Opens the window that bookmarks the tile, with this as the first title.
    void BookmarkTile(const std::string& name) const;
    /// Closes this window and opens the chat with a link to the tile, under this name.
    void ShareTile(const std::string& name);

    void OnDestroyFromBase() override;

private:
    void LetGoOfTile();

    Engine::Ref<TileInfo> _curTileInfo;
    Engine::Callback<void()> _onUiHideCallback;
};
