#pragma once

#include "engine/input/Finger.h"
#include "engine/loop/Routine.h"
#include "events/component/BaseComponent.h"
#include "resources/loading/ObjectFieldSaveAsString.h"

namespace Utility::Audio {
class AudioPlayerSoundEngine;
}
class LocalPmCmdEvent;
class ShowOceanClickEffectEvent;
class WorldMapCameraController;
class WorldMapUiController;
class WorldSceneEntry;

/// Takes the touches on the world map to what they mean, and has the server show the part of the map that the camera
/// has come to.
///
/// While the camera goes on moving nothing is asked for; the request follows once it has rested for a moment, which is
/// longer after a fast move. A developer changes these numbers with "world move <distance> <fast> <slow> <speed>".
class WorldMapTouchEventHandler : public BaseComponent {
public:
    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<WorldSceneEntry> worldSceneEntry{this, "worldSceneEntry", Optional};
    Engine::Field<WorldMapCameraController> cameraController{this, "cameraController", Optional};
    Engine::Field<WorldMapUiController> uiController{this, "uiController", Optional};
    Engine::Field<Engine::SceneObject> oceanPlane{this, "oceanPlane", Optional};  ///< what a tap on the sea hits
    Engine::Field<float> screenEdge{this, "screenEdge"};  ///< the border, in pixels, where placing moves the camera
    Engine::Field<float> edgeMoveMultiplier{this, "edgeMoveMultiplier"};  ///< by so much in each frame
    Engine::Field<float> sendReqThreshold{this, "sendReqThreshold", 3};   ///< so far the camera goes between requests
    Engine::Field<float> sendDelayWhenHighSpeed{this, "sendDelayWhenHighSpeed", 0.6f};  ///< in seconds
    Engine::Field<float> sendDelayWhenLowSpeed{this, "sendDelayWhenLowSpeed", 0.1f};
    Engine::Field<float> speedSampleRate{this, "speedSampleRate", 0.5f};  ///< seconds between two looks at the speed
    Engine::Field<float> speedThreshold{this, "speedThreshold", 12};      ///< above it the camera is fast
    Engine::Field<float> rayCastMaxDistance{this, "rayCastMaxDistance"};
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer", Optional};
    /// The ripple of a tap on the sea.
    Engine::Field<Utility::TemplateObjectField> clickOceanEffectTemplate{this, "clickOceanEffectTemplate"};

    /// Ends when a tap can be shown. The camera's next place is then asked for.
    Engine::Routine Initialize();

    void OnFingerTap(const Engine::FingerPtr& finger);
    void OnFingerSet(const Engine::FingerPtr& finger);
    void OnOceanClick(Engine::Vector3 point);

    /// On the square with this lowest corner.
    void ShowOceanEffect(int indexX, int indexY, int size);
    void HideOceanEffect();

    void OnEnabled() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override;

private:
    /// There is a camera, and it shows the map.
    bool IsMapSeen() const;
    Engine::Vector3 CameraPosition() const;
    void ShowEmptyTile(int indexX, int indexY);

    void OnWorldMapCameraMoved();
    void SendReq();
    Engine::Routine SendReqDelay(Engine::Vector3 centre);

    void OnShowOceanClickEffectEvent(const ShowOceanClickEffectEvent& event);
    void ReceievePmCmdEvent(const LocalPmCmdEvent& command);

    Engine::Vector3 _lastCameraPos;  ///< when the last request was scheduled
    Engine::RoutineHandle _delayTask;
    Engine::Ref<Engine::SceneObject> _clickOceanEffect;
    float _deltaTime = 0;  ///< seconds since the last look at the speed
    Engine::Vector3 _lastSamplePos;
    float _currentDelay = 0;
};
