#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"

namespace Utility::Log {

/// Measures the frames of a battle; a scene that has one lets its battles switch it on and off.
class Profiler : public Engine::Component {
public:
    /// By default the name tells the date.
    Engine::Field<std::string> logfileName{this, "logfileName"};
    /// While it is off, nothing is measured.
    Engine::Field<bool> EnableLogging{this, "EnableLogging"};

    /// The one that started last, or null.
    static Profiler* Instance() { return _instance; }

    void OnStart() override;

    /// From the next battle on. When it is switched off, what runs ends as well.
    void EnableProfiler(bool enable);

    /// The file lies in the application's data folder; see FrameProfiler for what it holds.
    void StartProfiling();
    void EndProfiling();

private:
    static inline Engine::Ref<Profiler> _instance;
};

}  // namespace Utility::Log
