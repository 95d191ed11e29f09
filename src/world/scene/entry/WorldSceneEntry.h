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
class FullScreenEvent;
class MapInfo;
class MarchManager;
class MessageBoxRequester;
class PlayerSystemFlyEvent;
class PlayerWorldPositionChangedEvent;
class StaticObjectInWorldController;
class WorldMapCameraController;
class WorldMapShipFactory;
class WorldMapTouchEventHandler;
class WorldMapUiController;
class WorldMapWeaponDisplayController;
class WorldSceneSharedResourceManager;

/// The hub of the world scene, through which its parts reach each other. A visit has phases, each with an object of its
/// own: WorldSceneStart gets everything ready, WorldSceneArrival takes the player to what he came for, and from then on
/// the entry itself answers what happens to the scene. Between visits the scene may stay loaded, and is hidden.
class WorldSceneEntry : public Utility::Scene::SceneEntry {
public:
    using SceneType = Utility::Scene::SceneType;
    using SceneBundle = Utility::Scene::SceneBundle;
    using WorldSceneMapDataWrap = Utility::ObjectFieldSaveAsString<GridMap::MapData>;
    using WorldSceneEnviroment = Utility::TemplateObjectField;
    using StaticObjectInWorldControllerWrap = Utility::ObjectFieldSaveAsString<StaticObjectInWorldController>;
    using WorldMapCameraControllerWrap = Utility::ObjectFieldSaveAsString<WorldMapCameraController>;
    using WorldMapShipFactoryWrap = Utility::ObjectFieldSaveAsString<WorldMapShipFactory>;

    using WorldSceneInitState = ::WorldSceneInitState;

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

    /// The scene's controllers are set up.
    bool Initialized() const { return _start.Initialized(); }
    /// Whose map is shown; 0 before the first arrival.
    int CurrentKingdomId() const { return _currentKingdomId; }
    void SetCurrentKingdomId(int kingdomId) { _currentKingdomId = kingdomId; }
    /// The side of a player's port, in tiles.
    static int CapitalSize();

    SceneType CurrentSceneType() const override { return SceneType::WorldScene; }
    /// Counts the finished steps in hundredths; 1 only when all is ready.
    float InitProcess(SceneType from, SceneType to, const SceneBundle& bundle) override;
    /// What outlives the scene as well.
    void ShowSceneObjects(bool show);

protected:
    void OnAwake() override;
    void OnDestroyFromBase() override;

private:
    void ShowScene(bool show);
    void OnSceneEntered(bool isSuccess, SceneType from, SceneType to, const SceneBundle& bundle);
    void OnFullScreenUiEvent(const FullScreenEvent& event);
    void OnPlayerSystemFly(const PlayerSystemFlyEvent& event);
    void OnPlayerPositionChange(const PlayerWorldPositionChangedEvent& event);
    void OnTimeOut();
    /// Leads back to the home port.
    static void ShowWayBack(const std::string& reason);

    WorldSceneStart _start{*this};
    Engine::Ref<WorldSceneSharedResourceManager> _sharedRes;
    Utility::Scene::ChangeSceneListener _listener;
    int _currentKingdomId = 0;
};
