/*
 * Runs the aiming of one war weapon, from showing the mode to sending the request to use it.
 * ShowWarWeaponSetting stores the weapon first, because the reach, the marks and the checks on a
 * tapped tile are all worked out from it. While the mode is active, OnFrame looks for targets
 * again at intervals. A tap that passes the checks makes its tile the current target, and updates
 * of that tile are then watched. Confirming leads through the warnings to Fire, which sends the
 * request and closes the mode.
 */
#include "world/scene/weapons/WarWeaponTargetSelectUi.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/world/WeaponSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/map/MapInfo.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/sync/WorldMapSystem.h"
#include "world/weapons/WorldWeaponSystem.h"

using Engine::Vector3;

ENGINE_COMPONENT(WarWeaponTargetSelectUi);

namespace {

constexpr int OwnSide = 1, OtherSide = 2;  // of a weapon's relationship
constexpr int Harmful = 2;                 // as an effect's kind
constexpr int ResistanceProtection = 10;   // as an effect's target

struct Port {
    int x, y, size;
};

// Read afresh at each call and not stored. Without a player system the position is a default one.
Port OwnPort() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    const WorldMapPosition home = player ? player->PlayerPosition().Value() : WorldMapPosition();
    return {home.x, home.y, TableManager::WorldBuildingSettings::CapitalSize()};
}

// Gives 0 for a tile with no capital, resource or guild building, and the friendly check then gets
// that 0.
int AllianceOn(const TileInfo& tile) {
    return tile.HasCapital()         ? tile.CapitalTileInfo().GuildId
           : tile.HasResourceTile()  ? tile.ResourceTileInfo().GuildId
           : tile.HasGuildBuilding() ? tile.GuildBuildingTileInfo().GuildId
                                     : 0;
}

// The middle is a position in the world, the size a number of tiles. Height keeps its scale of 1.
void Lay(Engine::SceneObject& square, Vector3 middle, int size) {
    square.GetTransform().SetPosition(middle);
    square.GetTransform().SetLocalScale({float(size), 1, float(size)});
    square.SetActive(true);
}

}  // namespace

// The mode.

void WarWeaponTargetSelectUi::ShowWarWeaponSetting(const std::shared_ptr<WarWeaponClientInfo>& weapon) {
    HOTFIX(ShowWarWeaponSetting, weapon);
    // The other methods use the weapon's Setting without testing it, so a weapon that has none
    // must not get past here.
    if (!weapon || !weapon->Setting) return;
    _weaponInfo = weapon;
    // Another weapon can be picked while the mode is still active. Nothing is disabled then, so
    // the old target and its frame have to be cleared here.
    LetGoOfTarget();
    uiRoot->SetActive(false);
    // Made once and kept for later weapons. It is not attached to this object here, which is why
    // it is hidden and destroyed separately below.
    if (!_targetabeRoot) _targetabeRoot = Engine::SceneObject::Create("TargetableRoot");
    GetObject().SetActive(true);
    _targetabeRoot->SetActive(true);
    ShowRange();
    ShowTargets();
}

void WarWeaponTargetSelectUi::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}

void WarWeaponTargetSelectUi::OnEnabled() {
    HOTFIX(OnEnabled);
    if (uiController) uiController->RefreshMainUIVisibility();
}

void WarWeaponTargetSelectUi::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    LetGoOfTarget();
    uiRoot->SetActive(false);
    if (_targetabeRoot) _targetabeRoot->SetActive(false);
    if (uiController) uiController->RefreshMainUIVisibility();
}

void WarWeaponTargetSelectUi::OnDestroyFromBase() {
    if (_targetabeRoot) _targetabeRoot->Destroy();
}

// What is in range.

int WarWeaponTargetSelectUi::Range() const {
    HOTFIX(Range);
    return _weaponInfo->Setting->AttackRangeWithAbility();
}

// The square lies lower than the marks, at 0.02 against 0.1, so the marks stay visible on it. A
// port of 3 tiles and a range of 5 give a side of 3 + 2 * 5 = 13 tiles.
void WarWeaponTargetSelectUi::ShowRange() {
    HOTFIX(ShowRange);
    constexpr float Height = 0.02f;
    if (!_rangeDispaly && rangeDisplayTemplate.Get())
        _rangeDispaly = rangeDisplayTemplate.Get()->Instantiate(_targetabeRoot);
    const Port port = OwnPort();
    if (_rangeDispaly)
        Lay(*_rangeDispaly, WorldSceneUtility::WorldMapIndexToVector3(port.x, port.y, port.size, Height),
            port.size + 2 * Range());
}

bool WarWeaponTargetSelectUi::CanHit(const TileInfo& tile) const {
    HOTFIX(CanHit, tile);
    return _weaponInfo->Setting->IsTargetable(tile);
}

// Collects the targets first and then lays one mark on each. Marks are reused and their number
// only grows: if five targets become three, the first three marks are moved and the other two
// hidden.
void WarWeaponTargetSelectUi::ShowTargets() {
    HOTFIX(ShowTargets);
    constexpr float Height = 0.1f;
    const auto* const map = GetSubsystem<WorldMapSystem>();
    if (!map || !targetableHintTemplate.Get()) return;
    const Port port = OwnPort();
    const int range = Range(), side = port.size + 2 * range;
    MapInfo::TileSet targets;
    for (const auto& [x, y, tile] : map->WorldMapInfo().GetRangeAccessor(port.x - range, port.y - range, side, side)) {
        // A large object covers several tiles, which lead to one anchor. The set keeps it from
        // being marked more than once, and the anchor itself may lie outside the square.
        TileInfo* const anchor = tile && tile->IsOccupiedByOtherTile() ? tile->RelativeTileInfo : tile;
        if (anchor && !anchor->IsEmpty() && !targets.contains(anchor) && CanHit(*anchor)) targets.insert(anchor);
    }
    std::size_t used = 0;
    for (const TileInfo* const target : targets) {
        if (used == _marks.size()) _marks.emplace_back(targetableHintTemplate.Get()->Instantiate(_targetabeRoot));
        const int size = target->AreaSize();
        Lay(*_marks[used++], WorldSceneUtility::WorldMapIndexToVector3(target->X(), target->Y(), size, Height), size);
    }
    for (; used < _marks.size(); ++used) _marks[used]->SetActive(false);
}

void WarWeaponTargetSelectUi::OnFrame() {
    HOTFIX(OnFrame);
    _deltaTime += GetRuntime().Time().delta;
    // ShowTargets needs a weapon for its range, so nothing is looked for before one has been set.
    if (_deltaTime <= updateInterval || !_weaponInfo) return;
    _deltaTime = 0;
    ShowTargets();
}

// Works along one axis; t and ta are the start and length of one interval, m and ma those of the
// other. With t = 17, m = 10, ta = 1 and ma = 3 it gives 17 - 10 - 3 = 4. Touching or overlapping
// intervals give 0.
int WarWeaponTargetSelectUi::Distance(int t, int m, int ta, int ma) {
    HOTFIX_STATIC(WarWeaponTargetSelectUi, Distance, t, m, ta, ma);
    return std::max({t - m - ma, m - t - ta, 0});
}

// The chosen target.

void WarWeaponTargetSelectUi::OnTargetChosen(TileInfo& tile) {
    // Each refusal returns before LetGoOfTarget, so a target chosen earlier stays chosen. An owner
    // who is too strong is no refusal: the target gets its frame, but the button is blocked and a
    // hint says why.
    HOTFIX(OnTargetChosen, tile);
    if (!_weaponInfo || tile.IsEmpty()) return;
    const Port port = OwnPort();
    const int size = tile.AreaSize(), range = Range();
    // Touching tiles have distance 0, so a range of 5 allows 0 to 4. That matches the square of
    // ShowRange: for a port on 10 to 12, tile 17 is the last inside and tile 18 is refused.
    if (Distance(tile.X(), port.x, size, port.size) >= range || Distance(tile.Y(), port.y, size, port.size) >= range)
        return HintManager::PushHintMessage("{UI_WarWeapon_09}");
    if (!CanHit(tile)) return HintManager::PushHintMessage("{UI_WarWeapon_07}");
    const auto* const effect = _weaponInfo->Setting->WeaponEffectSetting();
    // A weapon without an effect setting counts as harmless and skips the checks on resistance,
    // protection and level.
    const bool isHarmful = effect && effect->BuffType == Harmful;
    if (isHarmful && tile.HasCapital() &&
        std::ranges::any_of(tile.CapitalTileInfo().WeaponEffects, [](const WeaponEffectClientInfo& other) {
            return other.EffectSetting() && other.EffectSetting()->TargetType == ResistanceProtection;
        }))
        return HintManager::PushHintMessage("{UI_WarWeapon_08}");
    if (isHarmful && tile.HasGuildBuilding() && tile.GuildBuildingTileInfo().State == GuildBuildingState::Protected)
        return HintManager::PushHintMessage("{UI_WeaponInfo_3}");

    const bool isAllowed = !isHarmful || IsWeakEnough(tile);
    if (!isAllowed) hintText->SetStringKey(levelHintStr.Get());
    confirmBtn->SetInteractable(isAllowed);
    hintRoot->SetActive(!isAllowed);

    // Has to come before the new tile is stored, since it takes the listener off the old one.
    // Tapping the same tile again would otherwise add a second listener.
    LetGoOfTarget();
    _curTileInfo = tile;
    _targetId = tile.AreaObjId;
    tile.OnInfoUpdated.Add(this, &WarWeaponTargetSelectUi::OnTargetUpdated);
    uiRoot->SetActive(true);
    uiRoot->GetTransform().SetPosition(WorldSceneUtility::WorldMapIndexToVector3(tile.X(), tile.Y(), size, 0));
    scope1X1->SetActive(size < 2);
    scope2X2->SetActive(size < 3);
    scope3X3->SetActive(size < 4);
    UIManager::Instance()->Hide(UIName::WorldMapWeaponChooseTargetUI);
}

bool WarWeaponTargetSelectUi::IsWeakEnough(const TileInfo& tile) const {
    HOTFIX(IsWeakEnough, tile);
    const auto* const player = GetSubsystem<PlayerSystem>();
    // The gap itself is already too much: with a gap of 10, a player of level 20 may fire at level
    // 29 but not at level 30. Weaker owners always pass, as do tiles without a capital.
    return !tile.HasCapital() || !player ||
           tile.CapitalTileInfo().PlayerLevel - player->Level().Value() <
               TableManager::ParameterSettings::SingleSetting().WarWeaponPowerGap;
}

bool WarWeaponTargetSelectUi::IsTargetStillThere() const {
    HOTFIX(IsTargetStillThere);
    // The id tells whether another object has taken the same tile since. A target is only stored
    // when a weapon is set, so CanHit can rely on the weapon.
    return _curTileInfo && !_curTileInfo->IsEmpty() && _curTileInfo->AreaObjId == _targetId && CanHit(*_curTileInfo);
}

void WarWeaponTargetSelectUi::OnTargetUpdated() {
    HOTFIX(OnTargetUpdated);
    // Called by the tile's own event, so cancelling removes the listener while that event is being
    // handled.
    if (!IsTargetStillThere()) OnTargetCancel();
}

void WarWeaponTargetSelectUi::LetGoOfTarget() {
    HOTFIX(LetGoOfTarget);
    if (_curTileInfo) _curTileInfo->OnInfoUpdated.RemoveOwnedBy(this);
    _curTileInfo = nullptr;
}

void WarWeaponTargetSelectUi::OnTargetCancel() {
    HOTFIX(OnTargetCancel);
    LetGoOfTarget();
    uiRoot->SetActive(false);
    UIManager::Instance()->Show(UIName::WorldMapWeaponChooseTargetUI);
}

void WarWeaponTargetSelectUi::OnTargetConfirm() {
    HOTFIX(OnTargetConfirm);
    if (!IsTargetStillThere()) return;
    const int relationship = _weaponInfo->Setting->Relationship;
    if (relationship == OtherSide && _curTileInfo->HasCapital() &&
        !MessageBoxUtility::CheckTargetShieldStateAndAlert(_curTileInfo->CapitalTileInfo()))
        return;
    if (relationship == OwnSide) return Fire();
    const MessageBoxUtility::Action fire(this, &WarWeaponTargetSelectUi::Fire);
    // Takes fire by value, because it may run from a message box after this method has returned. A
    // check that answers true needs no question, and the next step then follows at once.
    const MessageBoxUtility::Action goOn(this, [fire] {
        if (MessageBoxUtility::CheckSelfSheildStateAndAlert(fire)) fire();
    });
    if (MessageBoxUtility::CheckTargetFriendlyAndAlert(AllianceOn(*_curTileInfo), goOn)) goOn();
}

void WarWeaponTargetSelectUi::Fire() {
    HOTFIX(Fire);
    // While the player was asked, the target may have gone.
    if (!IsTargetStillThere()) return HintManager::PushHintMessage("{UI_WarWeapon_07}");
    if (auto* const weapons = GetSubsystem<WorldWeaponSystem>())
        weapons->RequestUseWarWeapon(_weaponInfo->Id, _curTileInfo->X(), _curTileInfo->Y());
    // Must follow the request, because disabling lets go of the tile whose coordinates are sent.
    Hide();
    UIManager::Instance()->Hide(UIName::WorldMapWeaponChooseTargetUI);
}
