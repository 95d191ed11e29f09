#pragma once

#include "app/scenes/SceneEntry.h"
#include "resources/loading/ObjectFieldSaveAsString.h"
#include "ui/binding/InvokeEvents.h"
#include "world/scene/entry/WorldSceneStart.h"

namespace GridMap {
class MapData;
}
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}
class DynamicObjectInWorldController;
class MapInfo;
class MarchManager;
class MessageBoxRequester;
class StaticObjectInWorldController;
class WorldMapShipFactory;
class WorldMapTouchEventHandler;
class WorldMapUiController;
class WorldMapWeaponDisplayController;

/// The hub of the world scene, through which its parts reach each other. A visit has phases, each with an object of its
/// own: WorldSceneStart gets everything ready, WorldSceneArrival takes the player to what he came for, and from then on
/// the entry itself answers what happens to the scene.
///
/// The phases are not built yet: the scene opens at once and shows only the sea.
class WorldSceneEntry : public Utility::Scene::SceneEntry {
public:
    using SceneType = Utility::Scene::SceneType;
    using SceneBundle = Utility::Scene::SceneBundle;
    using WorldSceneMapDataWrap = Utility::ObjectFieldSaveAsString<GridMap::MapData>;
    using WorldSceneEnviroment = Utility::TemplateObjectField;
    using StaticObjectInWorldControllerWrap = Utility::ObjectFieldSaveAsString<StaticObjectInWorldController>;
    using WorldMapShipFactoryWrap = Utility::ObjectFieldSaveAsString<WorldMapShipFactory>;

    enum class WorldSceneInitState { None = 0, Initialize = 1, ReqKingdomMapInfo = 2, Finish = 3 };

    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<DynamicObjectInWorldController> dynamicObjectController{this, "dynamicObjectController", Optional};
    Engine::Field<WorldMapUiController> uiController{this, "uiController", Optional};
    Engine::Field<WorldMapWeaponDisplayController> weaponDisplayController{this, "weaponDisplayController", Optional};
    Engine::Field<MarchManager> marchManager{this, "marchManager", Optional};
    MapInfo* worldMapInfo = nullptr;  ///< the store of tiles; null until the start-up has found it
    Engine::Field<WorldMapTouchEventHandler> touchEventHandler{this, "touchEventHandler", Optional};
    /// Raised with false when a window covers the screen, and with true when none does.
    BoolInvokeEvent doWhenFullScreenUiShow{this, "doWhenFullScreenUiShow"};
    /// Tells the player that his port was moved by the server.
    Engine::Field<MessageBoxRequester> systemFlyMsgBox{this, "systemFlyMsgBox", Optional};
    /// Its first entry plays on each arrival.
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer", Optional};
    /// Seen only while the player is in this scene.
    Engine::FieldList<Engine::SceneObject> managedObjects{this, "managedObjects"};

    /// The start-up is over.
    bool Initialized() const { return _start.IsReady(); }
    /// Whose map is shown; 0 before the first arrival.
    int CurrentKingdomId() const { return _currentKingdomId; }
    void SetCurrentKingdomId(int kingdomId) { _currentKingdomId = kingdomId; }

    SceneType CurrentSceneType() const override { return SceneType::WorldScene; }
    float InitProcess(SceneType from, SceneType to, const SceneBundle& bundle) override;

protected:
    void OnAwake() override {}

private:
    WorldSceneStart _start;
    int _currentKingdomId = 0;
};
