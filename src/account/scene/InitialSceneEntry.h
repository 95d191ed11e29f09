#pragma once

#include "app/scenes/ChangeScene.h"
#include "app/scenes/IInitialScene.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "services/audio/AudioPlayerSoundEngine.h"

/// Leads through the initial scene: on to the login scene, or back to the scene that had to start the application
/// first. A tool whose battle is over ("editorWindowTemplate") is opened here instead.
class InitialSceneEntry : public BaseComponent, public Utility::Scene::IInitialScene {
public:
    /// Waits for the end of the change into this scene, if there is one.
    void GoToNextScene() override;

    void OnCreated() override;
    void OnStart() override;

protected:
    void OnDestroyFromBase() override;

private:
    using SceneType = Utility::Scene::SceneType;
    using SceneBundle = Utility::Scene::SceneBundle;

    void OnSceneChanged(bool isSuccess, SceneType from, SceneType to, const SceneBundle& bundle);
    Engine::Routine ChangeScene();

    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer"};
    Utility::Scene::ChangeSceneListener _changeSceneListener;
    SceneType _toSceneType = SceneType::LoginScene;
    SceneBundle _toSceneBundle;
    bool _isToolOpen = false;
};
