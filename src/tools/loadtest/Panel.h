#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/object/SceneObject.h"

class RobotTestRoot;

namespace LoadTest {

/// The operator's hands on the robots' panel. Controls go by the names of their fields; an unknown one throws
/// std::runtime_error.
class Panel {
public:
    explicit Panel(RobotTestRoot& root) : _root(root) {}

    RobotTestRoot& Root() const { return _root; }

    void Type(std::string_view input, const std::string& text) const;
    void Press(std::string_view button) const;
    /// These toggles go on, all others off.
    void SwitchOn(std::span<const std::string_view> toggles) const;
    /// For all robots.
    void Command(const std::string& line) const;

private:
    template <class Control>
    Control& Find(std::string_view name) const;

    RobotTestRoot& _root;
};

}  // namespace LoadTest
