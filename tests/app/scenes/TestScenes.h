#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "app/scenes/SceneManager.h"
#include "app/scenes/SceneSetting.h"
#include "engine/TestWorld.h"
#include "events/bus/EventSystemEntry.h"

namespace Utility::Scene {

/// A game of a few empty scenes, with everything that takes part in a change of scenes. All of them tell what they hear
/// to one list.
struct TestScenes : Engine::TestWorld {
    /// Components that stand in for their real counterparts.
    struct SystemHandler : Engine::Component, IChangeSceneSystemHandler {
        void OnSceneChangeStartSystem(const std::vector<SubsystemType>& systems) override { Tell("start", systems); }
        void OnSceneChangeShutdownSystem(const std::vector<SubsystemType>& systems) override { Tell("stop", systems); }
        void Tell(std::string what, const std::vector<SubsystemType>& systems) {
            for (const SubsystemType system : systems) what += " " + Core::EnumText(system);
            heard->push_back(what);
        }
        std::vector<std::string>* heard = nullptr;
    };
    struct UiHandler : IChangeSceneUiHandler {
        void OnOpenLoadingMask(SceneType, SceneType, const SceneBundle&) override { heard->push_back("mask"); }
        void OnCloseLoadingMask(SceneType, SceneType, const SceneBundle&) override { heard->push_back("unmask"); }
        Engine::Routine OpenTransitionProcess(SceneType, SceneType, SceneBundle) override {
            heard->push_back("cover");
            co_await Engine::NextFrame();
        }
        Engine::Routine CloseTransitionProcess(SceneType, SceneType, SceneBundle) override {
            heard->push_back("uncover");
            co_await Engine::NextFrame();
        }
        std::vector<std::string>* heard = nullptr;
    };
    struct Processor : Engine::Component, IChangeSceneProcessor {
        PrepareState PrepareProcess(SceneType, SceneType, const SceneBundle&) override {
            heard->push_back(label + " prepares");
            return prepared;
        }
        Engine::Routine LoadingProcess(SceneType, SceneType, SceneBundle) override {
            heard->push_back(label + " loads");
            co_await Engine::NextFrame();
        }
        float InitProcess(SceneType, SceneType, const SceneBundle&) override {
            heard->push_back(label + " inits");
            return progress;
        }
        std::string label;
        PrepareState prepared = PrepareState::Success;
        float progress = 1;
        std::vector<std::string>* heard = nullptr;
    };

    TestScenes() {
        ENGINE_COMPONENT(SystemHandler);
        ENGINE_COMPONENT(Processor);
        Service<Engine::Folders>().content = folder.path / "content";
        folder.Write("content/SceneSettings.asset", R"({"emptySceneName": "Empty", "sceneInfos": [
            {"sceneType": 2, "sceneName": "Initial", "subsystemInfos": [
                {"isActive": true, "typeName": "TableSystem"}, {"isActive": false, "typeName": "BuildingSystem"}]},
            {"sceneType": 3, "sceneName": "Login", "hasTransition": true, "subsystemInfos": [
                {"isActive": true, "typeName": "TableSystem"}, {"isActive": false, "typeName": "BuildingSystem"}]},
            {"sceneType": 4, "sceneName": "Main", "subsystemInfos": [
                {"isActive": true, "typeName": "TableSystem"}, {"isActive": true, "typeName": "BuildingSystem"},
                {"isActive": true, "typeName": "MailSystem"}, {"isActive": true, "typeName": "Unknown"}]},
            {"sceneType": 5, "sceneName": "World"},
            {"sceneType": 6, "sceneName": "Missing"}]})");
        for (const char* scene : {"Empty", "Initial", "Login", "Main", "World"})
            GetScenes().Define(scene, [](Engine::Scene&) {});
        EventSystemEntry::Instance();
        manager = SceneManager::Instance();
        auto& handler = Engine::SceneObject::Create("Systems").Add<SystemHandler>();
        handler.GetObject().SurviveSceneLoads();
        handler.heard = &heard;
        manager->SetSystemHandler(handler);
        const auto ui = std::make_shared<UiHandler>();
        ui->heard = &heard;
        manager->SetUiMaskHandler(ui);
    }

    Processor& AddProcessor(std::string label, bool front = false) {
        auto& processor = Engine::SceneObject::Create("Processor").Add<Processor>();
        processor.GetObject().SurviveSceneLoads();
        processor.label = std::move(label);
        processor.heard = &heard;
        manager->AddChangeSceneProcessor(processor, front);
        return processor;
    }
    /// Changes to the scene and waits for the end, good or bad.
    void GoTo(SceneType scene) {
        EXPECT_TRUE(manager->LoadScene(scene));
        FinishChange();
    }
    void FinishChange() {
        for (int frames = 0; manager->IsChangingScene() && frames < 100; ++frames) Step();
    }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    SceneManager* manager;
    std::vector<std::string> heard;
};

}  // namespace Utility::Scene
