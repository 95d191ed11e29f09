/*
 * Base for tests that start the client in a chosen scene and step its world by hand until
 * something has happened.
 */
#pragma once

#include <gtest/gtest.h>

#include <functional>

#include "app/scenes/SceneManager.h"
#include "engine/TestWorld.h"
#include "engine/input/Input.h"
#include "startup/APPEntry.h"
#include "tables/TestTables.h"
#include "tutorial/NewbieManager.h"

/// The client with its own content. Lessons, and notices of levels, come only once a test unlocks them.
class TestClient : public testing::Test {
protected:
    using SceneType = Utility::Scene::SceneType;

    void Open(const char* scene) {
        world.Service<Engine::Input>();
        world.GetScenes().Load(scene, Engine::LoadScene::Alone);
        world.Step();
        APPEntry::OnAppInitializeOnLoad();
        NewbieManager::Instance()->lockShow = true;
    }
    // Asks before each step of 0.05 seconds and once more at the end, so a condition met by the
    // last step still counts. The seconds are the world's, not the machine's.
    bool Until(const std::function<bool()>& isOver, double seconds = 20) {
        for (double waited = 0; waited < seconds; waited += 0.05) {
            if (isOver()) return true;
            world.Step(0.05);
        }
        return isOver();
    }
    bool UntilIn(SceneType scene) {
        return Until([scene] { return IsIn(scene); });
    }
    static bool IsIn(SceneType scene) {
        const auto& scenes = *Utility::Scene::SceneManager::Instance();
        return scenes.CurrentSceneType() == scene && !scenes.IsChangingScene();
    }

    // Declared before the world, so the tables are there first and outlive it.
    TableManager::TestTables tables;
    Engine::TestWorld world;
};
