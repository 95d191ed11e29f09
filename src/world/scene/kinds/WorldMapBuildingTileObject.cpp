/*
 * Keeps a copy of a tile's guild building record and turns it into models, a label and effects.
 * UpdateInfo compares the new record with the stored one to play what has changed, stores it,
 * waits for the models to load and then puts them up. The label and the effects of the state are
 * there only while the tile object is visible: DoBecameVisible builds them from the stored record
 * and DoBecameInvisible takes them down. Between updates OnFrame keeps the bar of the label
 * current.
 */
#include "world/scene/kinds/WorldMapBuildingTileObject.h"

#include <utility>

#include "base/scene/buildings/BuildingStateController.h"
#include "core/config/ConstantDefine.h"
#include "core/text/ORVUtility.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "protocol/messages/Alliance.h"
#include "render/effects/EffectPlayer.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/numbers/AmountText.h"
#include "views/flags/FlagRequester.h"
#include "world/map/TileInfo.h"
#include "world/scene/labels/WeaponBuffDisplayOnObject.h"
#include "world/scene/tiles/WorldMapCollisionObject.h"
#include "world/scene/tiles/WorldMapObject.h"

ENGINE_COMPONENT(WorldMapBuildingTileObject);

namespace {

bool IsOfType(const TableManager::WorldBuildingSetting* building, EWorldBuildingType type) {
    return building && building->Type == int(type);
}

/// Of the effect of a building's end, by the side of its square.
float RuinScale(int size) {
    // Sizes outside 1 to 3 play at full scale: a side of 2 gives 0.7, a side of 5 gives 1.
    switch (size) {
        case 1:
            return 0.5f;
        case 2:
            return 0.7f;
        case 3:
            return 0.9f;
        default:
            return 1;
    }
}

}  // namespace

bool WorldMapBuildingTileObject::IsKindOf(const TileInfo& tile) const {
    HOTFIX(IsKindOf, tile);
    return tile.HasGuildBuilding();
}

Engine::Routine WorldMapBuildingTileObject::UpdateInfo(const TileInfo& tile) {
    HOTFIX_ROUTINE(UpdateInfo, tile);
    constexpr int OnBase = 1;
    // Stays true through the waits for the models, and also when the run ends early for want of a
    // path.
    IsDirty = true;
    // IsNews is true only once for a placing, so the answer is kept in a member. If this run ends
    // before the effect, a later one can still play it.
    if (_arrival.IsNews(tile)) _isFoundingDue = true;
    GuildBuildingTileInfo next = tile.GuildBuildingTileInfo();
    // Needs the old record and the new one side by side, so the stored record is replaced only
    // afterwards.
    PlayChange(next, tile.UpdateFromNotify);
    _buildingInfo = std::move(next);

    const std::string path = ModelPath(_buildingInfo.BuildingLevelSetting);
    if (path.empty()) co_return;
    Engine::Routine loading = worldMapObject->PreLoadMesh(path);
    co_await std::move(loading);
    std::string spacePath;
    // For a building of another show type spacePath stays empty, which makes ShowModels take down
    // the base of an earlier record.
    if (_buildingInfo.BuildingSetting && _buildingInfo.BuildingSetting->ShowType == OnBase) {
        spacePath = ModelPath(_buildingInfo.SpaceLevelSetting);
        Engine::Routine loadingSpace = worldMapObject->PreLoadMesh(spacePath);
        co_await std::move(loadingSpace);
    }
    ShowModels(path, spacePath);
    // For a tile that is already in view this is the refresh: label and effects are set again from
    // the record stored above.
    if (worldMapObject->IsVisible()) DoBecameVisible();
    // Comes after ShowModels, so that the founding is seen together with the building. The
    // exchange lets one placing play it once.
    if (std::exchange(_isFoundingDue, false)) PlayNewBornEffect();
    IsDirty = false;
}

void WorldMapBuildingTileObject::Clear() {
    HOTFIX(Clear);
    DoBecameInvisible();
    ClearCurrentSpaceObject();
    // Takes the type and size of the building from the stored record, so it must run before the
    // reset below.
    PlayDestroyEffect();
    _buildingInfo = {};
    // A founding that has not been played must not pass to the next building that this object
    // shows.
    _isFoundingDue = false;
    IsDirty = false;
}

void WorldMapBuildingTileObject::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    _buildingShortCutUi.Destroy();
}

void WorldMapBuildingTileObject::DoBecameVisible() {
    HOTFIX(DoBecameVisible);
    UpdateShortCutUi();
    ShowFiringEffect();
    ShowShieldEffect();
    ShowBreakingEffect();
}

void WorldMapBuildingTileObject::DoBecameInvisible() {
    HOTFIX(DoBecameInvisible);
    ClearShortCutUi();
    ClearFiringEffect();
    ClearShieldEffect();
    ClearBreakingEffect();
}

void WorldMapBuildingTileObject::OnClick() {
    HOTFIX(OnClick);
    ShowTapWindow(UIName::WorldBuildingTapUI);
}

// The models.

void WorldMapBuildingTileObject::ShowModels(const std::string& path, const std::string& spacePath) {
    HOTFIX(ShowModels, path, spacePath);
    const Engine::Transform* anchor = nullptr;
    // The base is put up before the building, because one of its children gives the building its
    // place.
    if (spacePath.empty())
        ClearCurrentSpaceObject();
    else
        CreateSpaceMesh(spacePath);
    const Engine::SceneObject* const space = _space.Object();
    if (space) anchor = space->GetTransform().Find(buildingPositionObjName.Get());

    worldMapObject->CreateMainMesh(path);
    Engine::SceneObject* const model = worldMapObject->CurrentObject();
    // Without a base, or when the base has no child of that name, the model keeps the position
    // that CreateMainMesh left it with.
    if (model && anchor) model->GetTransform().SetLocalPosition(anchor->LocalPosition());
    // There are only two looks: each state other than Building, so Burning and Protected too,
    // shows the idle one.
    if (auto* const look = model ? model->Get<BuildingStateController>() : nullptr)
        _buildingInfo.State == GuildBuildingState::Building ? look->SetToBuilding() : look->SetToIdle();
    // On a base it is the base that bears the flag.
    for (const Engine::SceneObject* const part : {space, static_cast<const Engine::SceneObject*>(model)}) {
        SetFlag(part);
        // The owner is a guild and not a player, so the colour comes from the relation alone. Like
        // SetFlag, this skips a part that is null, and a building without a base needs no case of
        // its own.
        PaintModel(part, {false, _buildingInfo.GuildId});
    }
}

void WorldMapBuildingTileObject::SetFlag(const Engine::SceneObject* model) const {
    HOTFIX(SetFlag, model);
    constexpr int Blank = -1;
    // A guild id of 12 is passed on as 12, while 0 becomes -1. The flag is set in both cases, so
    // that a model does not go on showing the guild it was last given. Inactive children are
    // searched too.
    if (auto* const flag = model ? model->GetInChildren<FlagRequester>(Engine::Inactive::Include) : nullptr)
        flag->SetGuildId(_buildingInfo.GuildId > 0 ? _buildingInfo.GuildId : Blank);
}

void WorldMapBuildingTileObject::CreateSpaceMesh(const std::string& path) {
    HOTFIX(CreateSpaceMesh, path);
    // A base of another path is taken down here first, so that its tap target is unset while the
    // instance can still be reached. With the same path the base is left standing.
    if (path != _space.Path()) ClearCurrentSpaceObject();
    if (!_space.Show(path, GetTransform())) return;
    // An instance that was a tile's main model before can be tapped.
    if (auto* const touched = _space.Object()->GetInChildren<WorldMapCollisionObject>(Engine::Inactive::Include))
        touched->worldMapObject = worldMapObject.Get();
}

// The tap target is unset before the model is given up, since afterwards the instance can no
// longer be reached from here. Otherwise a tap on it would still lead to this tile.
void WorldMapBuildingTileObject::ClearCurrentSpaceObject() {
    HOTFIX(ClearCurrentSpaceObject);
    const Engine::SceneObject* const space = _space.Object();
    if (auto* const touched =
            space ? space->GetInChildren<WorldMapCollisionObject>(Engine::Inactive::Include) : nullptr)
        touched->worldMapObject = nullptr;
    _space.Clear();
}

// What happens to it.

void WorldMapBuildingTileObject::PlayChange(const GuildBuildingTileInfo& next, bool isFromNotify) {
    HOTFIX(PlayChange, next, isFromNotify);
    using enum EWorldBuildingType;
    // Either may be null, when a record has no building; IsOfType is false for null, which spares
    // the tests below.
    const auto *const before = _buildingInfo.BuildingSetting, *const after = next.BuildingSetting;
    const bool wasBuilding = _buildingInfo.State == GuildBuildingState::Building;
    const bool wasFacility = before && before->IsFacility();
    // The completion of a wonder is the step from Building to Protected; a step from Building to
    // Idle does not count here.
    if (isFromNotify && IsOfType(before, eWONDER) && wasBuilding && next.State == GuildBuildingState::Protected)
        PlayWonderFinishEffect();
    // The stored record is still that of the facility, so the effect gets the facility's size.
    // PlayDestroyEffect looks for the notification itself, which is why isFromNotify is not tested
    // here.
    if (wasFacility && IsOfType(after, eSTRATEGIC)) PlayDestroyEffect();

    // A stored id of 0 means that no building was shown before. The alliance fort is left out
    // because PlayNewBornEffect has an effect for it.
    const bool isNewBasic =
        IsOfType(after, eBASIC) && next.BuildingId != ConstantDefine::AllianceFortId && _buildingInfo.BuildingId == 0;
    // A facility is ready when it goes from Building to Idle and is a facility before and after.
    // One that goes from Burning to Idle plays nothing.
    const bool isFacilityReady =
        wasFacility && wasBuilding && after && after->IsFacility() && next.State == GuildBuildingState::Idle;
    if (isFromNotify && (isNewBasic || isFacilityReady)) PlayBuildingCompleteEffect();
}

// The fort is told by its id and a tower by its type; other buildings have no founding effect. It
// reads the stored record, so UpdateInfo calls it only after the new one is in place.
void WorldMapBuildingTileObject::PlayNewBornEffect() {
    HOTFIX(PlayNewBornEffect);
    if (_buildingInfo.BuildingId == ConstantDefine::AllianceFortId)
        worldMapObject->effectPlayer->PlayEffectAllById(expendEffect11X11);
    else if (IsOfType(_buildingInfo.BuildingSetting, EWorldBuildingType::eTOWER))
        worldMapObject->effectPlayer->PlayEffectAllById(expendEffect5X5);
}

void WorldMapBuildingTileObject::PlayWonderFinishEffect() {
    HOTFIX(PlayWonderFinishEffect);
    worldMapObject->effectPlayer->PlayEffectById(wonderFinishEffectId);
}

void WorldMapBuildingTileObject::PlayBuildingCompleteEffect() {
    HOTFIX(PlayBuildingCompleteEffect);
    worldMapObject->effectPlayer->PlayEffectAllById(buildingCompleteEffectId);
}

void WorldMapBuildingTileObject::PlayDestroyEffect() {
    HOTFIX(PlayDestroyEffect);
    const TileInfo* const tile = worldMapObject->TileInfo();
    const auto* const building = _buildingInfo.BuildingSetting;
    // Clear calls this whatever the reason for clearing, so the tile's record has to say that the
    // change came by notification. Otherwise the building goes without an effect.
    if (!tile || !tile->UpdateFromNotify || !building) return;
    using enum EWorldBuildingType;
    if (IsOfType(building, eTOWER) || IsOfType(building, eBASIC) || IsOfType(building, eWONDER) ||
        building->IsFacility())
        PlayOnPlace(destroyEffectId, RuinScale(building->Size));
}

// The label.

void WorldMapBuildingTileObject::CreateShortCutUi() {
    HOTFIX(CreateShortCutUi);
    _buildingShortCutUi.Create(UiController(), *worldMapObject->InfoPos());
}

void WorldMapBuildingTileObject::UpdateShortCutUi() {
    HOTFIX(UpdateShortCutUi);
    CreateShortCutUi();
    const auto* const building = _buildingInfo.BuildingSetting;
    // Creating the label may yield none, and without settings there is no name and no full HP to
    // compare with.
    if (!_buildingShortCutUi || !building) return;
    _buildingShortCutUi->nameText->SetStringKey(ORVUtility::NameWithGuildName(_buildingInfo.GuildName, building->Name));
    if (auto* const effects = _buildingShortCutUi->buffDisplayOnObject.Get())
        effects->SetBuffInfos(_buildingInfo.WeaponEffects);
    // The bar alone tells the HP; the text for it is kept switched off.
    _buildingShortCutUi->hpText->GetObject().SetActive(false);
    ShowHp();
    if (const auto color = LabelColor({false, _buildingInfo.GuildId})) _buildingShortCutUi->bgImage->SetColor(*color);
}

void WorldMapBuildingTileObject::OnFrame() {
    HOTFIX(OnFrame);
    // It burns down or is repaired all the time.
    if (_buildingShortCutUi && _buildingInfo.BuildingSetting) ShowHp();
}

// The label and the building's settings must exist, as both are used without a test.
// UpdateShortCutUi and OnFrame check them before they call this.
void WorldMapBuildingTileObject::ShowHp() {
    HOTFIX(ShowHp);
    const auto& building = *_buildingInfo.BuildingSetting;
    // With 900 of 1000 HP left the bar is shown, with 1000 of 1000 it is hidden. A strategic
    // building has no bar even when it is damaged.
    _buildingShortCutUi->hpRoot->SetActive(_buildingInfo.RestHp() != building.HP &&
                                           !IsOfType(&building, EWorldBuildingType::eSTRATEGIC));
    _buildingShortCutUi->hpSlider->SetValue(_buildingInfo.RestHpPercentage());
}

void WorldMapBuildingTileObject::ShowShortCutUi() {
    HOTFIX(ShowShortCutUi);
    _buildingShortCutUi.SetActive(true);
}

void WorldMapBuildingTileObject::HideShortCutUi() {
    HOTFIX(HideShortCutUi);
    _buildingShortCutUi.SetActive(false);
}

void WorldMapBuildingTileObject::ClearShortCutUi() {
    HOTFIX(ClearShortCutUi);
    _buildingShortCutUi.Clear(UiController());
}

// Effects of its state.

void WorldMapBuildingTileObject::ShowFiringEffect() {
    HOTFIX(ShowFiringEffect);
    // A burning state whose rest time is below 1 counts as over. The other branch matters at a
    // refresh: it puts out the fire that an earlier record started.
    if (_buildingInfo.State == GuildBuildingState::Burning && _buildingInfo.RestTime() >= 1)
        _fire.Play(*worldMapObject->effectPlayer, firingEffectId);
    else
        ClearFiringEffect();
}

void WorldMapBuildingTileObject::ClearFiringEffect() {
    HOTFIX(ClearFiringEffect);
    _fire.Clear();
}

void WorldMapBuildingTileObject::ShowBreakingEffect() {
    HOTFIX(ShowBreakingEffect);
    // This is decided apart from the fire, so the two effects have their own handles and neither
    // ends the other.
    if (_buildingInfo.WillBurnToBreak())
        _breaking.Play(*worldMapObject->effectPlayer, breakingEffectId);
    else
        ClearBreakingEffect();
}

void WorldMapBuildingTileObject::ClearBreakingEffect() {
    HOTFIX(ClearBreakingEffect);
    _breaking.Clear();
}

void WorldMapBuildingTileObject::ShowShieldEffect() {
    HOTFIX(ShowShieldEffect);
    // Protection goes first: while it lasts, the weapon effects in the record are not handed to
    // the shield.
    if (_buildingInfo.State == GuildBuildingState::Protected)
        _shield.Show(SheildType::Protect, *worldMapObject->effectPlayer, sheildEffectId);
    else
        _shield.ShowWeaponEffects(_buildingInfo.WeaponEffects, *worldMapObject);
}

void WorldMapBuildingTileObject::ClearShieldEffect() {
    HOTFIX(ClearShieldEffect);
    _shield.Clear();
}
