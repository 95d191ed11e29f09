#pragma once

#include "services/audio/AudioEventData.h"
#include "world/map/ResourceTileInfo.h"
#include "world/scene/kinds/OwnedTileKind.h"
#include "world/scene/tiles/TileLabel.h"
#include "world/scene/tiles/TileShield.h"

namespace Utility::Audio {
class AudioPlayerSoundEngine;
}

/// Shows a resource field on the world map. While troops gather there it looks busy and bears a flag in the colour of
/// their side; when the first ones arrive before the player's eyes, he hears them.
class WorldMapResourceTileObject : public OwnedTileKind {
public:
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer"};
    // The sound of gathering each resource.
    Engine::Field<Utility::Audio::AudioEventData> crudeAudioId{this, "crudeAudioId"};
    Engine::Field<Utility::Audio::AudioEventData> foodAudioId{this, "foodAudioId"};
    Engine::Field<Utility::Audio::AudioEventData> goldAudioId{this, "goldAudioId"};
    Engine::Field<Utility::Audio::AudioEventData> metalAudioId{this, "metalAudioId"};
    Engine::Field<Utility::Audio::AudioEventData> uraniumAudioId{this, "uraniumAudioId"};

    bool IsKindOf(const TileInfo& tile) const override;
    Engine::Routine UpdateInfo(const TileInfo& tile) override;
    void Clear() override;
    void DoBecameVisible() override;
    void DoBecameInvisible() override;
    void OnClick() override;
    void ShowShortCutUi() override;
    void HideShortCutUi() override;

    void OnFrame() override;

protected:
    void OnDestroyFromBase() override;

private:
    /// A rich field has a label of its own.
    void CreateShortCutUi();
    void UpdateShortCutUi();
    void ClearShortCutUi();
    void CreateCampImage();
    void ClearCampImage();

    void ShowShieldEffect();
    void ClearShieldEffect();

    bool IsOnScreen() const;
    void PlayerRssAudio();
    /// Of the troops there.
    Owner GetOwner() const;

    ResourceTileInfo _resourceTileInfo;
    TileLabel<ResourceInfoUi, &WorldMapUiController::CreateResourceInfoUi, &WorldMapUiController::RecycleResourceInfoUi>
        _resourceTileShortCutUi;
    TileLabel<SuperResourceInfoUi, &WorldMapUiController::CreateSuperResourceInfoUi,
              &WorldMapUiController::RecycleSuperResourceInfoUi>
        _superResourceTileShortCutUi;
    TileLabel<CampFlag, &WorldMapUiController::CreateCampFlagImage, &WorldMapUiController::RecycleCampImage> _campFlag;
    TileShield _shield;
};
