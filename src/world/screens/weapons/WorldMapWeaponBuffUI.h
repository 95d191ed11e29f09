#pragma once

#include <vector>

#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"
#include "world/weapons/WeaponEffectClientInfo.h"

class ListScrollRect;
class TileInfo;
class WroldMapWeaponBuffListItem;

/// What war weapons have left on a tile of the map. Each leaves the list when its time is up.
class WorldMapWeaponBuffUI : public Utility::UI::UIRootHandler {
public:
    /// Needs a WorldMapWeaponBuffUiInitData.
    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;

    void OnCloseClick();

protected:
    void OnDestroyFromBase() override;

private:
    void LetGoOfTile();
    void OnInfoUpdated();
    Engine::Routine DoRefreshList();
    void ShowList();

    Engine::Field<Engine::SceneObject> TitleObj{this, "TitleObj"};
    Engine::Field<ListScrollRect> list{this, "list"};
    Engine::Field<WroldMapWeaponBuffListItem> itemTemplate{this, "itemTemplate"};
    Engine::Field<Engine::SceneObject> NothingObj{this, "NothingObj"};  ///< shown when there are none

    RecordRows _rows{list};
    std::vector<WeaponEffectClientInfo> _buffList;
    Engine::Ref<TileInfo> _curTileInfo;
    Engine::RoutineHandle _refreshing;
};
