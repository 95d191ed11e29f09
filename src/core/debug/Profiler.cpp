/*
 * Turns frame measuring on and off for a scene: StartProfiling picks a file and starts the
 * FrameProfiler service, EndProfiling stops it. Both do nothing while EnableLogging is off.
 */
#include "core/debug/Profiler.h"

#include "core/debug/FrameProfiler.h"
#include "core/types/Format.h"
#include "engine/device/Folders.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/template/Operations.h"

namespace Utility::Log {

ENGINE_COMPONENT(Profiler);
ENGINE_OPERATION(Profiler, EnableProfiler);

void Profiler::OnStart() {
    _instance = this;
    GetObject().SurviveSceneLoads();
}

void Profiler::EnableProfiler(bool enable) {
    // Must come before the flag changes: EndProfiling stops the service only while EnableLogging
    // is still on.
    EndProfiling();
    EnableLogging = enable;
}

void Profiler::StartProfiling() {
    if (!EnableLogging) return;
    std::string name = logfileName;
    // A fixed name is used again at each start, and FrameProfiler empties the file when it opens
    // it.
    if (name.empty()) {
        const Core::DateTime now = Core::DateTime::Now();
        name =
            Core::Format("profiler_{0}{1}{2}_{3}{4}.log", now.Year(), now.Month(), now.Day(), now.Hour(), now.Minute());
    }
    const std::filesystem::path path = Engine::Service<Engine::Folders>().data / name;
    GetRuntime().GetLog().Write(Engine::LogLevel::Info, "Profiler LogPath = " + path.string());
    Engine::Service<FrameProfiler>().Start(path);
}

void Profiler::EndProfiling() {
    if (EnableLogging) Engine::Service<FrameProfiler>().Stop();
}

}  // namespace Utility::Log
