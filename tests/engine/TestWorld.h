#pragma once

#include <string>
#include <vector>

#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"

namespace Engine {

/// An engine with a stepped clock whose log lines are kept instead of printed.
struct TestWorld : Runtime {
    TestWorld() : Runtime(Clock::Mode::Stepped) {
        GetLog().SetEcho(false);
        GetLog().AddListener([this](LogLevel level, std::string_view text) {
            if (level != LogLevel::Info) complaints.emplace_back(text);
        });
    }

    /// Warnings, errors and exceptions, in the order in which they were logged.
    std::vector<std::string> complaints;
};

}  // namespace Engine
