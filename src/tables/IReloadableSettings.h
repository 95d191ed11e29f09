#pragma once

#include <functional>

namespace Tavrin::Modules {

/// What the settings manager sees of a table.
class IReloadableSettings {
public:
    virtual ~IReloadableSettings() = default;
    /// Reads the table's file again and calls onLoaded, if any, when that is done: at once or later, or never when
    /// the file cannot be had.
    virtual void ReloadAll(std::function<void()> onLoaded) = 0;
    /// The number of rows.
    virtual int Count() const = 0;
};

}  // namespace Tavrin::Modules
