#pragma once

#include <string>

#include "engine/loop/Routine.h"

namespace Engine {
class Transform;
}

namespace TableManager {
class PerformSetting;
}

namespace Utility::Newbie {

/// Something in a window or a scene that a lesson can point at or set going. It is also a component.
class IPlugin {
public:
    virtual bool IsRunnable() const = 0;
    virtual const std::string& pluginName() const = 0;
    virtual Engine::Transform& transform() const = 0;
    /// The step waits for its end.
    virtual Engine::Routine Execute(const TableManager::PerformSetting& setting) = 0;

protected:
    virtual ~IPlugin() = default;
};

}  // namespace Utility::Newbie
