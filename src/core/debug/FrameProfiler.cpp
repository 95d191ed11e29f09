/*
 * Times the engine's stages with one running mark: the step of each stage books the time since the
 * mark and moves it on. The step of Destruction also writes the frame's line and empties the sums.
 * The steps are registered once, in the constructor, and do nothing while no file is open.
 */
#include "core/debug/FrameProfiler.h"

#include "core/log/Debug.h"
#include "core/types/Format.h"

namespace Utility::Log {

using Engine::Stage;

namespace {

// The columns are filled by the number of the Stage, so the names must stand in that order.
constexpr std::array<std::string_view, Engine::StageCount> StageNames{
    "Clocks", "Fixed", "Loads",  "Input",      "Frame",      "Routines",
    "Motion", "Late",  "Layout", "Visibility", "EndOfFrame", "Destruction"};

}  // namespace

FrameProfiler::FrameProfiler(Engine::Runtime& runtime) : _runtime(runtime) {
    // The steps keep a pointer to this object, so it must live as long as the runtime may call
    // them.
    for (int stage = 0; stage < Engine::StageCount; ++stage)
        runtime.AddStep(Stage(stage), [this, stage] { EndStage(Stage(stage)); });
}

void FrameProfiler::Start(const std::filesystem::path& logFile) {
    Stop();
    std::error_code ignored;  // a folder that is missing shows when the file is opened
    std::filesystem::create_directories(logFile.parent_path(), ignored);
    _file.open(logFile, std::ios::trunc);
    if (!_file) {
        CommonUtility::Debug::LogErrorFormat("Cannot write the profiler's file {0}", logFile.string(),
                                             CommonUtility::LogTag::System);
        return;
    }
    _file << "Frame";
    for (const std::string_view name : StageNames) _file << '\t' << name;
    _file << '\n';
    // Time before this point is booked to no stage, and sums left over from a file stopped within
    // a frame are dropped.
    _stageBegan = _runtime.GetClock().SinceStart();
    _durations = {};
}

void FrameProfiler::EndStage(Stage stage) {
    if (!_file.is_open()) return;
    const auto now = _runtime.GetClock().SinceStart();
    // Adds rather than sets, so a stage that runs more than once in a frame is summed.
    _durations[std::size_t(stage)] += now - std::exchange(_stageBegan, now);
    if (stage == Stage::Destruction) WriteLine();
}

void FrameProfiler::WriteLine() {
    _file << _runtime.Time().frame;
    for (auto& duration : _durations) {
        const std::chrono::duration<double, std::milli> milliseconds = std::exchange(duration, {});
        _file << '\t' << Core::FormatValue(milliseconds.count(), "F3");
    }
    _file << '\n';
}

}  // namespace Utility::Log
