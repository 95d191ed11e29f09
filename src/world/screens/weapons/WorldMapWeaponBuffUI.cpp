/*
 * Lists the weapon effects still running on the tile named in the window's init data. OnShow and
 * each update of the tile start a refresh, which draws what the request already holds and draws
 * again when the wait is over, while OnFrame drops effects that have run out. LetGoOfTile ends the
 * refresh and the subscription, and runs on hiding, on destruction and before another tile is
 * taken.
 */
#include "world/screens/weapons/WorldMapWeaponBuffUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "ui/lists/ListScrollRect.h"
#include "world/map/TileInfo.h"
#include "world/screens/weapons/WroldMapWeaponBuffListItem.h"
#include "world/weapons/WorldMapWeaponBuffUiInitData.h"
#include "world/weapons/WorldWeaponSystem.h"

ENGINE_COMPONENT(WorldMapWeaponBuffUI);

void WorldMapWeaponBuffUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    LetGoOfTile();
    _buffList.clear();
    // Drawn empty first, so that rows of an earlier tile do not stay while the new ones are on
    // their way or when the init data is missing.
    ShowList();
    const auto* const data = Engine::DataAs<WorldMapWeaponBuffUiInitData>(InitData());
    if (!data) return Debug::LogError("WorldMapWeaponBuffUI initdata is null");
    _curTileInfo = data->tileInfo;
    if (_curTileInfo) _curTileInfo->OnInfoUpdated.Add(this, &WorldMapWeaponBuffUI::OnInfoUpdated);
    OnInfoUpdated();
}

void WorldMapWeaponBuffUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    LetGoOfTile();
}

void WorldMapWeaponBuffUI::OnDestroyFromBase() {
    LetGoOfTile();
    UIRootHandler::OnDestroyFromBase();
}

void WorldMapWeaponBuffUI::LetGoOfTile() {
    HOTFIX(LetGoOfTile);
    _refreshing.Stop();
    // Must come before the field is cleared, since the subscription is reached through it.
    if (_curTileInfo) _curTileInfo->OnInfoUpdated.RemoveOwnedBy(this);
    _curTileInfo = nullptr;
}

void WorldMapWeaponBuffUI::OnCloseClick() {
    HOTFIX(OnCloseClick);
    Hide();
}

void WorldMapWeaponBuffUI::OnInfoUpdated() {
    HOTFIX(OnInfoUpdated);
    // Only one refresh runs at a time; otherwise a slower, older one could overwrite the list of a
    // newer one.
    _refreshing.Stop();
    _refreshing = StartTask(DoRefreshList());
}

Engine::Routine WorldMapWeaponBuffUI::DoRefreshList() {
    HOTFIX_ROUTINE(DoRefreshList);
    auto* const weapons = GetSubsystem<WorldWeaponSystem>();
    if (!weapons || !_curTileInfo) co_return;
    if (_curTileInfo->AreaObjId == 0) {  // what stood there has left, and 0 would ask for the player's own effects
        _buffList.clear();
        co_return ShowList();
    }
    const auto request = weapons->RequestSpecifiedTileWeaponEffects(_curTileInfo->K(), _curTileInfo->AreaObjId);
    _buffList = request->Info()->WeaponEffects;
    ShowList();
    co_await request;
    _buffList = request->Info()->WeaponEffects;
    ShowList();
}

void WorldMapWeaponBuffUI::OnFrame() {
    HOTFIX(OnFrame);
    // The rows are rebuilt only when an effect was really removed, not every frame.
    if (std::erase_if(_buffList, [](const auto& effect) { return effect.RemainingTime() == 0; }) > 0) ShowList();
}

void WorldMapWeaponBuffUI::ShowList() {
    HOTFIX(ShowList);
    _rows.Update(*itemTemplate, _buffList, &WroldMapWeaponBuffListItem::SetWeaponEffectInfo);
    TitleObj->SetActive(!_buffList.empty());
    NothingObj->SetActive(_buffList.empty());
}
