#pragma once

#include "app/scenes/SceneManager.h"

/// Notes where a change of scenes would lead and what it would bring, and lets none happen.
class SceneGuard : public Engine::Tracked, public Utility::Scene::IChangeSceneProcessor {
    using SceneType = Utility::Scene::SceneType;
    using SceneBundle = Utility::Scene::SceneBundle;

public:
    SceneGuard() { Utility::Scene::SceneManager::Instance()->AddChangeSceneProcessor(*this); }
    ~SceneGuard() { Utility::Scene::SceneManager::Instance()->RemoveChangeSceneProcessor(*this); }

    Utility::Scene::PrepareState PrepareProcess(SceneType, SceneType to, const SceneBundle& values) override {
        target = to;
        bundle = values;
        return Utility::Scene::PrepareState::Fail;
    }
    Engine::Routine LoadingProcess(SceneType, SceneType, SceneBundle) override { co_return; }
    float InitProcess(SceneType, SceneType, const SceneBundle&) override { return 1; }

    /// What was sent under this name, or nothing of its kind.
    template <class T>
    T Sent(const char* name) const {
        const T* const value = Utility::Scene::FindInBundle<T>(bundle, name);
        return value ? *value : T();
    }

    SceneType target = SceneType::None;
    SceneBundle bundle;
};
