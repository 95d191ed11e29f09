/*
 * Gives tests a small application whose sounds are written to a journal. WithSound adds the sound
 * manager and the reading of the journal to a test world, and SoundWorld builds on it with its own
 * content folder. Its constructor writes settings, scenes, a layer and a sound project there,
 * StartSound then starts the engine, and Heard turns the journal into short lines. A test that
 * changes these files has to do so between the constructor and the start.
 */
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/scenes/SceneManager.h"
#include "engine/TestWorld.h"
#include "engine/device/Sound.h"
#include "services/audio/AudioManagerSoundEngine.h"

namespace Utility::Audio {

/// A world in which sounds are played and written down.
template <class World>
struct WithSound : World {
    AudioManagerSoundEngine& Manager() { return *AudioManagerSoundEngine::Instance(); }
    /// Until sounds can be played and those of the start are over.
    void StartSound() {
        const Engine::RoutineHandle start = Manager().StartRoutine(Manager().InitSoundEngine());
        while (start.IsRunning()) this->Step();
        // The stored mute settings go out a second after the start; 2.5 s let them and INIT pass,
        // and Heard then drops them from the journal.
        this->Skip(2.5);
        Heard();
    }

    /// What happened since the last call: "CITY" without a place, "HORN on ship", "stop HORN on ship".
    std::vector<std::string> Heard() {
        // World is a template parameter, so its members need this->, and a member template needs
        // the word template as well.
        auto& engine = this->template Service<Engine::SoundEngine>();
        std::vector<std::string> heard;
        for (const Engine::SoundRecord& record : engine.Journal()) {
            // Events outside the sound project have no name, so ID 7 is heard as "7".
            std::string name = record.name.empty() ? std::to_string(record.id) : record.name;
            // Sounds without a place are posted on the manager's own object, which is therefore
            // left out.
            if (record.object != Manager().GetObject().Name()) name += " on " + record.object;
            using enum Engine::SoundRecord::What;
            if (record.what == Posted) heard.push_back(name);
            if (record.what == Stopped) heard.push_back("stop " + name);
            if (record.what == BankLoaded) heard.push_back("load bank " + record.name);
            if (record.what == PackageLoaded) heard.push_back("load package " + record.name);
        }
        engine.ClearJournal();
        return heard;
    }
};

/// An application with sound. Events that its sound project does not know last a second.
struct SoundWorld : WithSound<Engine::TestWorld> {
    explicit SoundWorld(std::string_view layer = Layer) {
        Engine::Folders& folders = Service<Engine::Folders>();
        std::filesystem::create_directories(folder.path / "content/Assets/Sounds");
        std::filesystem::copy(folders.Assets() / "PublicAssets/Sounds/AudioSource.template",
                              folder.path / "content/Assets/Sounds");
        folder.Write("content/Config/StaticGameSetting.asset", R"({"_soundEngineAsset": "Assets/Sounds/Layer.asset"})");
        folder.Write("content/Config/LoadConfigSaveData.asset", R"({"_androidConfigList": [{"_categories": [2]}]})");
        folder.Write("content/Config/SoundProject.json", SoundProject);
        folder.Write("content/Assets/Sounds/Layer.asset", layer);
        folder.Write("content/SceneSettings.asset", R"({"emptySceneName": "Empty", "sceneInfos": [
            {"sceneType": 4, "sceneName": "Main"}, {"sceneType": 5, "sceneName": "World"},
            {"sceneType": 6, "sceneName": "Battle"}]})");
        // Comes last: the template above is copied from the folder that Assets() gives before
        // content is pointed at the test's own.
        folders.content = folder.path / "content";
    }

    /// Lets the application change between its scenes.
    Scene::SceneManager& StartScenes() {
        // The scene manager gets a handler that does nothing, as these tests have no subsystems to
        // start or shut down.
        struct Systems : Engine::Component, Scene::IChangeSceneSystemHandler {
            void OnSceneChangeStartSystem(const std::vector<SubsystemType>&) override {}
            void OnSceneChangeShutdownSystem(const std::vector<SubsystemType>&) override {}
        };
        ENGINE_COMPONENT(Systems);
        for (const char* const scene : {"Empty", "Main"}) GetScenes().Define(scene, [](Engine::Scene&) {});
        auto& scenes = *Scene::SceneManager::Instance();
        scenes.SetSystemHandler(scenes.GetObject().Add<Systems>());
        return scenes;
    }

    // PVP is not in this table, so the layer takes 5 s for it, although the sound project below
    // ends it after 3 s.
    static constexpr std::string_view Layer = R"({
        "audioSourceHolder": "Assets/Sounds/AudioSource.template",
        "InitBanks": ["Init"],
        "soundbankevents": [{"name": "PVP_BOMBER", "ID": 3430616817, "duration": 8, "stopID": 992698644}]})";
    static constexpr std::string_view SoundProject = R"({"banks": ["Init", "Music", "General"], "events": {
        "INIT": {}, "BGM_OFF": {}, "BGM_ON": {}, "SFX_OFF": {}, "SFX_ON": {}, "CITY": {}, "BM": {}, "UI_GENERAL": {},
        "UI_BACK": {}, "PVP": {"seconds": 3}, "PVP_BOMBER": {"loops": true, "group": "bomber"},
        "PVP_BOMBER_STOP": {"seconds": 0, "group": "bomber"}}})";
};

}  // namespace Utility::Audio
