#pragma once

#include <array>
#include <string>

#include "engine/loop/Routine.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "services/audio/AudioEventData.h"

namespace Utility::Audio {
class AudioPlayerSoundEngine;
}
class EffectPlayer;
class TileInfo;
class WorldMapCollisionObject;
class WorldMapObjectBattleController;
class WorldMapTileKind;
class WorldSceneEntry;

/// Shows what stands on one tile of the world map, and the battle there. It follows the tile that it is bound to, and
/// lets the component for that kind of thing do the showing. DynamicObjectInWorldController lends it to one tile after
/// the other.
///
/// It is not built yet: it knows its tile and shows nothing.
class WorldMapObject : public BaseComponent {
public:
    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<WorldSceneEntry> worldSceneEntry{this, "worldSceneEntry", Optional};
    // Where labels hang, by the side of the thing in tiles.
    Engine::Field<Engine::Transform> infoPos1X1{this, "infoPos1X1"};
    Engine::Field<Engine::Transform> infoPos2X2{this, "infoPos2X2"};
    Engine::Field<Engine::Transform> infoPos3X3{this, "infoPos3X3"};
    Engine::Field<Engine::Transform> infoPos4X4{this, "infoPos4X4"};
    Engine::Field<Engine::Transform> campMarkPos{this, "campMarkPos"};  ///< of the flag over a field
    Engine::Field<EffectPlayer> effectPlayer{this, "effectPlayer"};     ///< the effects of all kinds
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer", Optional};
    Engine::Field<Utility::Audio::AudioEventData> objectTapAudioId{this, "objectTapAudioId"};
    // The components of the four kinds.
    Engine::Field<WorldMapTileKind> capitalObject{this, "capitalObject", Optional};
    Engine::Field<WorldMapTileKind> rssTileObject{this, "rssTileObject", Optional};
    Engine::Field<WorldMapTileKind> alienObject{this, "alienObject", Optional};
    Engine::Field<WorldMapTileKind> buildingObject{this, "buildingObject", Optional};
    Engine::Field<WorldMapObjectBattleController> battleController{this, "battleController", Optional};

    /// The tile that it is bound to, or null.
    ::TileInfo* TileInfo() const { return _tileInfo; }
    /// The side of what stands there, in tiles.
    int ObjectSize() const;
    /// The place for its label.
    Engine::Transform* InfoPos() const;
    /// The model is on the screen.
    bool IsVisible() const { return false; }

    // For the kinds.
    /// Ends when CreateMainMesh can show the template at this path.
    Engine::Routine PreLoadMesh(std::string) { co_return; }
    /// Shows it as the model, in place of another one.
    void CreateMainMesh(const std::string&) {}
    /// The model, or null.
    Engine::SceneObject* CurrentObject() const { return nullptr; }
    WorldMapCollisionObject* CollisionObject() const { return nullptr; }

    // For the model, which tells when it comes into sight and leaves it.
    void DoBecameVisible() {}
    void DoBecameInvisible() {}

    /// The player taps it.
    void OnClick() {}

    // For whoever lends it.
    /// Binds it to another tile and shows that at once.
    void SetPositionData(::TileInfo& tile, bool fromPack);
    void ClearAll();
    /// Stays the same for life.
    int ObjectIndex() const { return _objIndex; }
    void SetObjectIndex(int index) { _objIndex = index; }
    Engine::Vector2 PositionInWorldMap() const;

private:
    Engine::Ref<::TileInfo> _tileInfo;
    int _objIndex = 0;
};
