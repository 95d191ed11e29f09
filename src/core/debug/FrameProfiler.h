#pragma once

#include <array>
#include <filesystem>
#include <fstream>

#include "engine/loop/Runtime.h"

namespace Utility::Log {

/// Writes a line for each frame: its number and the milliseconds that each of its stages took. A service of the
/// runtime.
class FrameProfiler {
public:
    explicit FrameProfiler(Engine::Runtime& runtime);

    /// Replaces the file. One that cannot be written is reported as an error in the log.
    void Start(const std::filesystem::path& logFile);
    void Stop() { _file.close(); }

private:
    void EndStage(Engine::Stage stage);
    void WriteLine();

    Engine::Runtime& _runtime;
    std::ofstream _file;
    Engine::Clock::Duration _stageBegan{};
    std::array<Engine::Clock::Duration, Engine::StageCount> _durations{};
};

}  // namespace Utility::Log
