#pragma once

#include "core/debug/DebugController.h"

/// Keeps the settings of the log at hand in a scene.
class DebugInitializer : public Engine::Component {
    Engine::Field<Utility::Log::DebugController> _debugController{this, "_debugController", Engine::Unset::StaysEmpty};
};
