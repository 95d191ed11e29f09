/*
 * Keeps one map object in step with the state of a resource field. UpdateInfo stores the new
 * state, loads the model for an idle or a busy field, paints it, and refreshes label, flag and
 * shield through DoBecameVisible if the object is in view. Those parts read the stored state, so
 * it has to be set before they are drawn. DoBecameInvisible takes them down, and Clear does the
 * same before it empties the state. Between updates OnFrame moves the countdown of a recovering
 * rich field.
 */
#include "world/scene/kinds/WorldMapResourceTileObject.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/view/Camera.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/WorldMap.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/world/ResourceTileSettings.h"
#include "ui/text/UITextHandler.h"
#include "ui/time/TimeText.h"
#include "world/map/TileInfo.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/labels/WeaponBuffDisplayOnObject.h"
#include "world/scene/tiles/WorldMapObject.h"
#include "world/scene/tiles/WorldMapTouchEventHandler.h"

ENGINE_COMPONENT(WorldMapResourceTileObject);

bool WorldMapResourceTileObject::IsKindOf(const TileInfo& tile) const {
    HOTFIX(IsKindOf, tile);
    return tile.HasResourceTile();
}

Engine::Routine WorldMapResourceTileObject::UpdateInfo(const TileInfo& tile) {
    HOTFIX_ROUTINE(UpdateInfo, tile);
    // Stays set until the new model stands, so an update that finds no model, or is cut short at
    // the wait, leaves it set.
    IsDirty = true;
    // Has to be read before the new state replaces the old one. Going from 0 miners to 2 counts as
    // an arrival, going from 2 to 3 does not.
    const bool wasIdle = _resourceTileInfo.Miners.empty();
    _resourceTileInfo = tile.ResourceTileInfo();
    const bool isBusy = !_resourceTileInfo.Miners.empty();
    if (wasIdle && isBusy && tile.UpdateFromNotify && IsOnScreen()) PlayerRssAudio();

    const auto* const field = _resourceTileInfo.Setting();
    const auto* const model = !field ? nullptr : isBusy ? field->ResourcesSetting2() : field->ResourcesSetting();
    if (!model) {
        Debug::LogErrorFormat("A resource field of the world map has no model: {0}", _resourceTileInfo.ResourceTileId);
        co_return;
    }
    Engine::Routine loading = worldMapObject->PreLoadMesh(model->Path);
    // Nothing after this wait reads tile, since a coroutine does not keep alive what a reference
    // parameter refers to.
    co_await std::move(loading);
    worldMapObject->CreateMainMesh(model->Path);
    PaintModel(worldMapObject->CurrentObject(), GetOwner());
    // Brings label, flag and shield up to the new state. Out of view they are left until the
    // object becomes visible.
    if (worldMapObject->IsVisible()) DoBecameVisible();
    IsDirty = false;
}

// The emptied state counts as idle, so the next field shown by this object can sound its first
// arrival again.
void WorldMapResourceTileObject::Clear() {
    HOTFIX(Clear);
    DoBecameInvisible();
    _resourceTileInfo = {};
    IsDirty = false;
}

// Destroys the labels and the flag directly, without the label controller that the clearing
// methods pass.
void WorldMapResourceTileObject::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    _resourceTileShortCutUi.Destroy();
    _superResourceTileShortCutUi.Destroy();
    _campFlag.Destroy();
}

void WorldMapResourceTileObject::DoBecameVisible() {
    HOTFIX(DoBecameVisible);
    UpdateShortCutUi();
    ShowShieldEffect();
}

void WorldMapResourceTileObject::DoBecameInvisible() {
    HOTFIX(DoBecameInvisible);
    ClearShortCutUi();
    ClearCampImage();
    ClearShieldEffect();
}

void WorldMapResourceTileObject::OnClick() {
    HOTFIX(OnClick);
    ShowTapWindow(_resourceTileInfo.IsSupper ? UIName::SuperMineInfoUI : UIName::MineInfoUI);
}

void WorldMapResourceTileObject::OnFrame() {
    HOTFIX(OnFrame);
    // The clock exists on the label of a rich field alone, and it needs a new value each frame
    // only during recovery.
    if (_superResourceTileShortCutUi && _resourceTileInfo.IsRestoring())
        _superResourceTileShortCutUi->timeText->SetSeconds(_resourceTileInfo.RestRestoringTime());
}

// The label and the flag.

OwnedTileKind::Owner WorldMapResourceTileObject::GetOwner() const {
    HOTFIX(GetOwner);
    // A field without miners gets the default owner, whatever its GuildId says.
    if (_resourceTileInfo.Miners.empty()) return {};
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Miners are matched by name, and one match among several makes the field the player's.
    const bool isPlayer = player && std::ranges::any_of(_resourceTileInfo.Miners, [player](const auto& miner) {
                              return miner->name == player->PlayerName().Value();
                          });
    return {isPlayer, _resourceTileInfo.GuildId};
}

void WorldMapResourceTileObject::CreateShortCutUi() {
    HOTFIX(CreateShortCutUi);
    WorldMapUiController* const labels = UiController();
    const Engine::Transform& place = *worldMapObject->InfoPos();
    // The kind of field can change between updates, so the label of the other kind is cleared
    // first and at most one of the two stands.
    if (_resourceTileInfo.IsSupper) {
        _resourceTileShortCutUi.Clear(labels);
        _superResourceTileShortCutUi.Create(labels, place);
    } else {
        _superResourceTileShortCutUi.Clear(labels);
        _resourceTileShortCutUi.Create(labels, place);
    }
}

void WorldMapResourceTileObject::UpdateShortCutUi() {
    HOTFIX(UpdateShortCutUi);
    CreateShortCutUi();
    const auto* const field = _resourceTileInfo.Setting();
    // Level and name come from the setting, so without one nothing below is filled in.
    if (!field) return;
    const std::optional<Engine::Color> color = LabelColor(GetOwner());
    // Generic, because the two label classes are unrelated but share these widget names. The buff
    // display may be unset in a template.
    const auto fill = [&](auto& label) {
        label.levelText->SetText(std::to_string(field->Level));
        if (auto* const effects = label.buffDisplayOnObject.Get())
            effects->SetBuffInfos(_resourceTileInfo.WeaponEffects);
        if (color) label.bgImage->SetColor(*color);
    };
    if (_resourceTileShortCutUi) fill(*_resourceTileShortCutUi.Get());
    if (SuperResourceInfoUi* const label = _superResourceTileShortCutUi.Get()) {
        fill(*label);
        label->nameText->SetStringKey(field->Name);
        label->timeRoot->SetActive(_resourceTileInfo.IsRestoring());
        label->timeText->SetSeconds(_resourceTileInfo.RestRestoringTime());
    }

    // The flag marks miners, so it goes as soon as the last one has left.
    if (_resourceTileInfo.Miners.empty()) return ClearCampImage();
    CreateCampImage();
    if (!_campFlag) return;
    // On a rich field the flag shows how many mine there, "3" for three miners. On an ordinary one
    // it shows the icon instead, if the template has one.
    _campFlag->numText->GetObject().SetActive(_resourceTileInfo.IsSupper);
    _campFlag->numText->SetText(std::to_string(_resourceTileInfo.Miners.size()));
    if (_campFlag->icon) _campFlag->icon->SetActive(!_resourceTileInfo.IsSupper);
    if (color) _campFlag->flagImage->SetColor(*color);
}

// Switches both labels without asking which one exists. The camp flag is not touched, so it does
// not follow the label here or in HideShortCutUi.
void WorldMapResourceTileObject::ShowShortCutUi() {
    HOTFIX(ShowShortCutUi);
    _resourceTileShortCutUi.SetActive(true);
    _superResourceTileShortCutUi.SetActive(true);
}

void WorldMapResourceTileObject::HideShortCutUi() {
    HOTFIX(HideShortCutUi);
    _resourceTileShortCutUi.SetActive(false);
    _superResourceTileShortCutUi.SetActive(false);
}

void WorldMapResourceTileObject::ClearShortCutUi() {
    HOTFIX(ClearShortCutUi);
    _resourceTileShortCutUi.Clear(UiController());
    _superResourceTileShortCutUi.Clear(UiController());
}

void WorldMapResourceTileObject::CreateCampImage() {
    HOTFIX(CreateCampImage);
    _campFlag.Create(UiController(), *worldMapObject->campMarkPos);
}

void WorldMapResourceTileObject::ClearCampImage() {
    HOTFIX(ClearCampImage);
    _campFlag.Clear(UiController());
}

// Effects and sounds.

void WorldMapResourceTileObject::ShowShieldEffect() {
    HOTFIX(ShowShieldEffect);
    _shield.ShowWeaponEffects(_resourceTileInfo.WeaponEffects, *worldMapObject);
}

void WorldMapResourceTileObject::ClearShieldEffect() {
    HOTFIX(ClearShieldEffect);
    _shield.Clear();
}

bool WorldMapResourceTileObject::IsOnScreen() const {
    HOTFIX(IsOnScreen);
    const WorldSceneEntry* const scene = worldMapObject->worldSceneEntry;
    const WorldMapTouchEventHandler* const touches = scene ? scene->touchEventHandler.Get() : nullptr;
    if (!touches || !touches->cameraController) return false;
    const Engine::Vector3 seen = touches->cameraController->mainCamera->WorldToViewportPoint(GetTransform().Position());
    const auto isInside = [](float part) { return part >= 0 && part <= 1; };
    // The point has to lie in front of the camera and within 0 to 1 on both axes: x 0.5 with y 1.2
    // is off screen. Only the object's position counts, not the extent of its model.
    return seen.z > 0 && isInside(seen.x) && isInside(seen.y);
}

void WorldMapResourceTileObject::PlayerRssAudio() {
    HOTFIX(PlayerRssAudio);
    const auto* const field = _resourceTileInfo.Setting();
    const auto play = [this](const auto& sound) { audioPlayer->PlayAudioById(sound->AudioId(), &GetObject()); };
    // UpdateInfo calls this before it checks the setting, so a missing one is handled here and
    // sounds like food. Types without a case stay silent.
    switch (field ? EItemType(field->Type) : EItemType::eFOOD) {
        case EItemType::eFOOD:
            return play(foodAudioId);
        case EItemType::eMETAL:
            return play(metalAudioId);
        case EItemType::eOIL:
            return play(crudeAudioId);
        case EItemType::eURANIUM:
            return play(uraniumAudioId);
        case EItemType::eGOLD:
            return play(goldAudioId);
        default:
            return;
    }
}
