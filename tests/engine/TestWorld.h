#pragma once

#include <chrono>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/TestFolder.h"
#include "engine/device/Folders.h"
#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"

namespace Engine {

/// Outlives the engine, which may still store and log something while it ends.
struct TestWorldFolder {
    TestFolder folder;
    /// Warnings, errors and exceptions, in the order in which they were logged. Those of other threads come in the next
    /// frame.
    std::vector<std::string> complaints;

protected:
    const std::thread::id mainThread = std::this_thread::get_id();
    std::mutex complaintsLock;
    std::vector<std::string> complaintsOfThreads;
};

/// An engine with a stepped clock whose log lines are kept instead of printed. What it stores goes to a folder of its
/// own, and its random numbers and its date are the same each time.
struct TestWorld : TestWorldFolder, Runtime {
    TestWorld() : Runtime(Clock::Mode::Stepped) {
        // The stand-in server begins and ends activities by the date. This is far from any such change, and from
        // midnight.
        GetClock().SetToday(std::chrono::sys_days(std::chrono::year(2026) / 12 / 27) + std::chrono::hours(18));
        Service<Folders>().data = folder.path / "data";
        Service<Random>().Seed(1);
        GetLog().SetEcho(false);
        GetLog().AddListener([this](LogLevel level, std::string_view text) {
            if (level == LogLevel::Info) return;
            if (std::this_thread::get_id() == mainThread) {
                complaints.emplace_back(text);
            } else {
                const std::lock_guard guard(complaintsLock);
                complaintsOfThreads.emplace_back(text);
            }
        });
        AddStep(Stage::Clocks, [this] {
            const std::lock_guard guard(complaintsLock);
            std::ranges::move(std::exchange(complaintsOfThreads, {}), std::back_inserter(complaints));
        });
    }
};

}  // namespace Engine
