#pragma once

#include "views/tiles/TileWindow.h"

class ItemUseOrBuyView;
class UITextHandler;

/// The menu around an empty tile of the world map. The port can move there, and members with that right build there for
/// their alliance. It closes as soon as something stands on the tile.
class EmptyTileTapUI : public TileWindow {
public:
    void OnShow() override;

    void OnBookmarkClick();
    void OnShareClick();
    void OnRelocateClick();
    // Lists of what the alliance can build there.
    void OnGuildBuildingClick();
    void OnGuildTowerClick();
    void OnSpecialClick();

protected:
    void OnTileInfoUpdated(TileInfo& tile) override;

private:
    std::string TileName() const;
    /// The item that suits the player and the tile best, which he may have none of.
    int ChooseRelocationItem() const;
    void Relocate(int itemId, int ownAmount);

    Engine::Field<UITextHandler> positionText{this, "positionText"};
    Engine::Field<std::string> emptyBookTitleStr{this, "emptyBookTitleStr"};  ///< key of the name that the tile gets
    Engine::Field<Engine::SceneObject> guildBuildingBtn{this, "guildBuildingBtn"};
    Engine::Field<Engine::SceneObject> towerBuildingBtn{this, "towerBuildingBtn"};
    Engine::Field<Engine::SceneObject> spacialBuildingBtn{this, "spacialBuildingBtn"};
    Engine::Field<ItemUseOrBuyView> itemUseOrBuyView{this, "itemUseOrBuyView"};
};
