#pragma once

#include "engine/loop/Routine.h"
#include "events/component/BaseComponent.h"
#include "resources/loading/ObjectFieldSaveAsString.h"

namespace Utility::Audio {
class AudioPlayerSoundEngine;
}
class WorldMapCameraController;
class WorldMapUiController;
class WorldSceneEntry;

/// Takes the touches on the world map to what they mean, and has the server show the part of the map that the camera
/// has come to. It is not built yet: touches do nothing, and nothing is asked for.
class WorldMapTouchEventHandler : public BaseComponent {
public:
    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<WorldSceneEntry> worldSceneEntry{this, "worldSceneEntry", Optional};
    Engine::Field<WorldMapCameraController> cameraController{this, "cameraController", Optional};
    Engine::Field<WorldMapUiController> uiController{this, "uiController", Optional};
    Engine::Field<Engine::SceneObject> oceanPlane{this, "oceanPlane", Optional};  ///< what a tap on the sea hits
    Engine::Field<float> screenEdge{this, "screenEdge"};  ///< the border, in pixels, where placing moves the camera
    Engine::Field<float> edgeMoveMultiplier{this, "edgeMoveMultiplier"};  ///< by so much in each frame
    Engine::Field<float> rayCastMaxDistance{this, "rayCastMaxDistance"};
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer", Optional};
    /// The ripple of a tap on the sea.
    Engine::Field<Utility::TemplateObjectField> clickOceanEffectTemplate{this, "clickOceanEffectTemplate"};

    /// Ends when a tap can be shown.
    Engine::Routine Initialize() { co_return; }

    void ShowOceanEffect(int, int, int) {}
    void HideOceanEffect() {}
};
