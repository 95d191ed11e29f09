/*
 * Works the robots' panel by looking up a control by its kind and name in the scene tree at the
 * moment of use, then setting its text, pressing it or switching it.
 */
#include "tools/loadtest/Panel.h"

#include "tools/robots/panel/RobotSettings.h"
#include "tools/robots/panel/RobotTestRoot.h"

namespace LoadTest {

template <class Control>
Control& Panel::Find(std::string_view name) const {
    // The first match wins, so names have to be unique among controls of one kind.
    for (Control* const control : _root.GetObject().GetAllInChildren<Control>())
        if (control->GetObject().Name() == name) return *control;
    throw std::runtime_error("The robots' panel has no " + std::string(name));
}

void Panel::Type(std::string_view input, const std::string& text) const {
    Find<Engine::InputField>(input).SetText(text);
}

void Panel::Press(std::string_view button) const {
    Find<Engine::Button>(button).Press();
}

void Panel::SwitchOn(std::span<const std::string_view> toggles) const {
    // All go off before the first goes on, so no toggle of an earlier call stays on.
    for (Engine::Toggle* const toggle : _root.GetObject().GetAllInChildren<Engine::Toggle>()) toggle->SetOn(false);
    for (const std::string_view toggle : toggles) Find<Engine::Toggle>(toggle).SetOn(true);
}

void Panel::Command(const std::string& line) const {
    Type("pmCMDInput", line);
    Press("sendButton");
}

}  // namespace LoadTest
