#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/scenes/TestScenes.h"
#include "engine/assets/TextAsset.h"
#include "resources/OwnContent.h"
#include "resources/loading/LoadManager.h"

namespace Utility::Resource {

/// An application without bundles, whose content is what the test writes.
struct LoadingWorld : Scene::TestScenes {
    LoadingWorld() {
        Engine::UseOwnContent(*this, "content");
        loader = LoadManager::Instance();
    }
    void Write(const std::string& file, const std::string& text) { folder.Write("content/" + file, text); }
    /// Runs frames until the condition holds; answers how many it took, or -1.
    template <class Condition>
    int StepsUntil(Condition condition) {
        for (int steps = 0; steps < 100; ++steps, Step())
            if (condition()) return steps;
        return -1;
    }

    LoadManager* loader;
};

}  // namespace Utility::Resource
