#pragma once

#include "core/debug/DebugController.h"

namespace Engine {
class RectTransform;
class Toggle;
}  // namespace Engine

/// The page with a switch for the lines of each tag. The switches are made when the page is first opened, if the
/// application has started by then.
class DebugUILogControl : public Engine::Component {
public:
    void OnStart() override;

private:
    void AddRow(Utility::Log::DebugController::LogSetting& setting);

    Engine::Field<Engine::Toggle> templateToggle{this, "templateToggle", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::RectTransform> root{this, "root", Engine::Unset::StaysEmpty};
    Engine::Ref<Utility::Log::DebugController> _controller;
};
