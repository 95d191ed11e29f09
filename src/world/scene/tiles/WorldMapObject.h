#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/loop/Routine.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "services/audio/AudioEventData.h"
#include "world/scene/tiles/TileModel.h"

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
    bool IsVisible() const;

    // For the kinds.
    /// Ends when CreateMainMesh can show the template at this path, or when there is none.
    Engine::Routine PreLoadMesh(std::string path);
    /// Shows it as the model, in place of another one. Without such a template there is no model.
    void CreateMainMesh(const std::string& path);
    /// The model, or null.
    Engine::SceneObject* CurrentObject() const { return _model.Object(); }
    WorldMapCollisionObject* CollisionObject() const { return _collisionObject; }

    // For the model, which tells when it comes into sight and leaves it.
    void DoBecameVisible();
    void DoBecameInvisible();

    /// The player taps it.
    void OnClick();

    // For whoever lends it.
    /// Binds it to another tile and shows that at once.
    void SetPositionData(::TileInfo& tile, bool fromPack);
    void ClearAll();
    /// Stays the same for life.
    int ObjectIndex() const { return _objIndex; }
    void SetObjectIndex(int index) { _objIndex = index; }
    Engine::Vector2 PositionInWorldMap() const { return {float(_indexX), float(_indexY)}; }

    void OnStart() override;
    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;
    void OnDestroyFromBase() override;

private:
    /// In the order in which they are cleared. Any may be missing.
    std::array<WorldMapTileKind*, 4> Kinds() const;
    WorldMapTileKind* KindOf(const ::TileInfo& tile) const;
    /// False, with an error that names the caller, when there is nothing that could be seen.
    bool HasThing(std::string_view caller) const;

    void OnInfoUpdated(::TileInfo& tile) { DoInfoUpdate(&tile); }
    /// Shows the tile as it is now. An empty one sends this object back to the pool.
    void DoInfoUpdate(::TileInfo* info);
    void ShowKind(::TileInfo& info);
    void SetWorldMapPosition(int x, int y);
    void ClearCurrentObject();
    void UnbindTile();
    /// Colours depend on what the player's alliance is to the owners.
    void OnGuildChanged();

    Engine::Ref<::TileInfo> _tileInfo;
    int _indexX = 0, _indexY = 0;
    int _objIndex = 0;
    TileModel _model;
    Engine::Ref<WorldMapCollisionObject> _collisionObject;
    bool _dirty = false;  ///< an update waits for this object to become active
    Engine::RoutineHandle _updating;
};
