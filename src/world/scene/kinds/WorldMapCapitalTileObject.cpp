/*
 * Shows a player's capital with its power towers, its label and the effects of its shield, its
 * gate and its birth. UpdateInfo stores the record, notes whether a birth is due, loads the
 * models, plays the birth and only then puts the models up. A visible tile then gets its label and
 * effects through DoBecameVisible. The shield also depends on a timer, which reads the stored
 * record again when the time of the state is up; whatever takes the shield down has to cancel that
 * timer too.
 */
#include "world/scene/kinds/WorldMapCapitalTileObject.h"

#include <utility>

#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "defences/screens/towers/PowerTowerPositionOnTemplate.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "render/effects/EffectPlayer.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "ui/text/UITextHandler.h"
#include "world/map/TileInfo.h"
#include "world/scene/labels/WeaponBuffDisplayOnObject.h"
#include "world/scene/tiles/WorldMapCollisionObject.h"
#include "world/scene/tiles/WorldMapObject.h"

ENGINE_COMPONENT(WorldMapCapitalTileObject);

namespace {

/// Empty when there is no tower in this place.
std::string PowerTowerModel(const CapitalTileInfo& info, std::size_t place) {
    // A place past the end of the list counts as one without a tower: with two entries, place 2
    // gives an empty path.
    const auto* const tower = place < info.PowerTowers.size() ? info.PowerTowers[place] : nullptr;
    const auto* const model = tower ? tower->BuildingResourcesSetting2() : nullptr;
    return model ? model->Path : std::string();
}

}  // namespace

bool WorldMapCapitalTileObject::IsKindOf(const TileInfo& tile) const {
    HOTFIX(IsKindOf, tile);
    return tile.HasCapital();
}

Engine::Routine WorldMapCapitalTileObject::UpdateInfo(const TileInfo& tile) {
    HOTFIX_ROUTINE(UpdateInfo, tile);
    IsDirty = true;
    _capitalInfo = tile.CapitalTileInfo();
    // Compares the player's name with the stored record, so the record has to be set first.
    NoteBirth(tile);
    const std::string path = ModelPath(_capitalInfo.BuildingLevelSetting);
    if (path.empty()) co_return;
    Engine::Routine loading = worldMapObject->PreLoadMesh(path);
    co_await std::move(loading);
    // The towers are loaded before the birth effect too, so that no loading comes between the
    // effect and the models.
    Engine::Routine loadingTowers = PreloadPowerTowerMesh(_capitalInfo);
    co_await std::move(loadingTowers);

    // The effect starts after the first delay and the models follow after the second: with 0.5 and
    // 1 they come 1.5 seconds after loading. The flag falls only once the effect is started, so a
    // birth is still due if the run stops during the first delay.
    if (_isBirthDue) {
        co_await Engine::Seconds(bornEffectDelay);
        PlayOnPlace(bornEffectId);
        _isBirthDue = false;
        co_await Engine::Seconds(bornMeshDelay);
    }
    worldMapObject->CreateMainMesh(path);
    // Has to follow CreateMainMesh, because the places for the towers belong to the main model.
    LoadPowerTowerMesh(_capitalInfo);
    PaintModel(worldMapObject->CurrentObject(), GetOwner());
    if (worldMapObject->IsVisible()) DoBecameVisible();
    IsDirty = false;
}

void WorldMapCapitalTileObject::NoteBirth(const TileInfo& tile) {
    HOTFIX(NoteBirth, tile);
    // An arrival by news is enough for any capital. What follows concerns only the player's own.
    if (_arrival.IsNews(tile)) _isBirthDue = true;
    auto* const player = GetSubsystem<PlayerSystem>();
    // The exchange comes last on purpose: it marks the player as seen only when the names match,
    // so the capital of somebody else does not use up the chance. While the mark stays set, later
    // updates leave here.
    if (!player || player->PlayerName().Value() != _capitalInfo.Name || std::exchange(player->SawMySelf, true)) return;
    // The map was opened after a move to a place that the server chose.
    const ETeleportResaon reason = player->PositionUpdateReason();
    if (!tile.UpdateFromNotify && tile.LastTileType() == TileInfo::TileType::None &&
        (reason == ETeleportResaon::eTELEPORT_REASON_RANDOM ||
         reason == ETeleportResaon::eTELEPORT_REASON_NEWBIE_MIGRATE))
        _isBirthDue = true;
}

void WorldMapCapitalTileObject::Clear() {
    HOTFIX(Clear);
    const TileInfo* const tile = worldMapObject->TileInfo();
    // Plays only when a notification removed a capital and left the tile empty. If something else
    // now stands there, or the object is cleared for another reason, the capital goes without an
    // effect.
    if (tile && tile->UpdateFromNotify && tile->LastTileType() == TileInfo::TileType::Capital && tile->IsEmpty())
        PlayOnPlace(dispearEffectId);
    ClearShortCutUi();
    ClearFundationMesh();
    // Also cancels the timer, which would otherwise show a shield again on a tile that has been
    // cleared.
    ClearCapitalShieldEffect();
    ClearGateStateEffect();
    // A birth that has not been played must not pass to the next capital that this object shows.
    _isBirthDue = false;
    IsDirty = false;
}

void WorldMapCapitalTileObject::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    _capitalShortCutUi.Destroy();
}

void WorldMapCapitalTileObject::DoBecameVisible() {
    HOTFIX(DoBecameVisible);
    UpdateShortCutUi();
    ShowShieldEffect();
    ShowGateStateEffect();
}

void WorldMapCapitalTileObject::DoBecameInvisible() {
    HOTFIX(DoBecameInvisible);
    ClearShortCutUi();
    ClearCapitalShieldEffect();
    ClearGateStateEffect();
}

void WorldMapCapitalTileObject::OnClick() {
    HOTFIX(OnClick);
    ShowTapWindow(UIName::CapitalProfileUI);
}

// The power towers.

Engine::Routine WorldMapCapitalTileObject::PreloadPowerTowerMesh(const CapitalTileInfo& info) {
    HOTFIX_ROUTINE(PreloadPowerTowerMesh, info);
    // The places are awaited one after another, so the routine ends only when the last of them is
    // done.
    for (std::size_t place = 0; place < _powerTowers.size(); ++place) {
        Engine::Routine loading = worldMapObject->PreLoadMesh(PowerTowerModel(info, place));
        co_await std::move(loading);
    }
}

void WorldMapCapitalTileObject::LoadPowerTowerMesh(const CapitalTileInfo& info) {
    HOTFIX(LoadPowerTowerMesh, info);
    const WorldMapCollisionObject* const model = worldMapObject->CollisionObject();
    auto* const places = model ? model->PowerTowerPosition() : nullptr;
    // A model that has no places for towers also drops those that stood on the model before.
    if (!places) return ClearFundationMesh();
    for (std::size_t i = 0; i < _powerTowers.size(); ++i) {
        const std::string path = PowerTowerModel(info, i);
        // The same index serves both lists, so the model needs at least as many positions as there
        // are tower slots.
        Engine::SceneObject* const place = places->Positions()[i];
        // A tower that is gone from the record since the last update is taken down here.
        if (path.empty() || !place)
            _powerTowers[i].Clear();
        else
            _powerTowers[i].Show(path, place->GetTransform());
    }
}

void WorldMapCapitalTileObject::ClearFundationMesh() {
    HOTFIX(ClearFundationMesh);
    for (TileModel& tower : _powerTowers) tower.Clear();
}

// The label.

OwnedTileKind::Owner WorldMapCapitalTileObject::GetOwner() const {
    HOTFIX(GetOwner);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const TileInfo* const tile = worldMapObject->TileInfo();
    // The capital is the player's own when it stands at his position; names are not compared. The
    // guild id is filled in even then, but both colour methods look at isPlayer first.
    return {player && tile && player->PlayerPosition().Value() == tile->Position(), _capitalInfo.GuildId};
}

void WorldMapCapitalTileObject::CreateShortCutUi() {
    HOTFIX(CreateShortCutUi);
    _capitalShortCutUi.Create(UiController(), *worldMapObject->InfoPos());
}

void WorldMapCapitalTileObject::UpdateShortCutUi() {
    HOTFIX(UpdateShortCutUi);
    CreateShortCutUi();
    if (!_capitalShortCutUi) return;
    _capitalShortCutUi->nameText->SetText(ORVUtility::NameWithGuildName(_capitalInfo.GuildName, _capitalInfo.Name));
    _capitalShortCutUi->levelText->SetText(std::to_string(_capitalInfo.Level));
    if (auto* const effects = _capitalShortCutUi->buffDisplayOnObject.Get())
        effects->SetBuffInfos(_capitalInfo.WeaponEffects);
    if (const auto color = LabelColor(GetOwner())) _capitalShortCutUi->bgImage->SetColor(*color);
}

void WorldMapCapitalTileObject::ShowShortCutUi() {
    HOTFIX(ShowShortCutUi);
    _capitalShortCutUi.SetActive(true);
}

void WorldMapCapitalTileObject::HideShortCutUi() {
    HOTFIX(HideShortCutUi);
    _capitalShortCutUi.SetActive(false);
}

void WorldMapCapitalTileObject::ClearShortCutUi() {
    HOTFIX(ClearShortCutUi);
    _capitalShortCutUi.Clear(UiController());
}

// Effects.

void WorldMapCapitalTileObject::ShowShieldEffect() {
    HOTFIX(ShowShieldEffect);
    // A refresh may come while the timer of an earlier one still runs, so that one is cancelled
    // before another can start. The key goes back to -1, which stands for no timer, in the same
    // step.
    Unschedule(std::exchange(_shieldScheduleKey, -1));
    const bool isProtected = _capitalInfo.State == EPlayerCapitalState::ePLAYER_CAPITAL_STATE_SHIELD;
    const bool isHidden = _capitalInfo.State == EPlayerCapitalState::ePLAYER_CAPITAL_STATE_ANTI_SCOUT;
    const std::int64_t restTime = _capitalInfo.StateRestTime();
    // A shield or anti-scout state with no time left counts as none, even if the record still
    // names it. The weapon effects then decide what is shown.
    if (restTime <= 0 || (!isProtected && !isHidden)) {
        _shield.ShowWeaponEffects(_capitalInfo.WeaponEffects, *worldMapObject);
        return;
    }
    _shield.Show(isProtected ? SheildType::Protect : SheildType::Antiscout, *worldMapObject->effectPlayer,
                 isProtected ? capitalSheildEffectId : antiScoutEffectId);
    // With a rest time of 90 the timer is set to 90, so the end of the state is noticed without a
    // new record from the server.
    _shieldScheduleKey = Schedule(float(restTime), &WorldMapCapitalTileObject::OnShieldOver, true);
}

// The key is dropped first, as its timer has already fired. ShowShieldEffect then asks for the
// rest time again: if some is left it sets a new timer, otherwise it turns to the weapon effects.
void WorldMapCapitalTileObject::OnShieldOver() {
    HOTFIX(OnShieldOver);
    _shieldScheduleKey = -1;
    ShowShieldEffect();
}

void WorldMapCapitalTileObject::ClearCapitalShieldEffect() {
    HOTFIX(ClearCapitalShieldEffect);
    // Without this the timer would bring the shield back on a tile that is out of view.
    Unschedule(std::exchange(_shieldScheduleKey, -1));
    _shield.Clear();
}

void WorldMapCapitalTileObject::ShowGateStateEffect() {
    HOTFIX(ShowGateStateEffect);
    // Every other gate state ends the fire, so a refresh with a newer record puts it out.
    if (_capitalInfo.GateState == EGateState::eBurning)
        _gateFire.Play(*worldMapObject->effectPlayer, firingEffectId);
    else
        ClearGateStateEffect();
}

void WorldMapCapitalTileObject::ClearGateStateEffect() {
    HOTFIX(ClearGateStateEffect);
    _gateFire.Clear();
}
