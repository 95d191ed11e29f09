#pragma once

#include <string>
#include <vector>

#include "engine/TestFolder.h"
#include "engine/device/Folders.h"
#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"

namespace Engine {

/// Outlives the engine, which may still store something while it ends.
struct TestWorldFolder {
    TestFolder folder;
};

/// An engine with a stepped clock whose log lines are kept instead of printed. What it stores goes to a folder of its
/// own, and its random numbers are the same each time.
struct TestWorld : TestWorldFolder, Runtime {
    TestWorld() : Runtime(Clock::Mode::Stepped) {
        Service<Folders>().data = folder.path / "data";
        Service<Random>().Seed(1);
        GetLog().SetEcho(false);
        GetLog().AddListener([this](LogLevel level, std::string_view text) {
            if (level != LogLevel::Info) complaints.emplace_back(text);
        });
    }

    /// Warnings, errors and exceptions, in the order in which they were logged.
    std::vector<std::string> complaints;
};

}  // namespace Engine
