#pragma once

#include <string>

#include "engine/object/Data.h"

namespace Engine {

/// Something loaded or made once and shared: a picture, a sound, a material, a settings asset. Held by std::shared_ptr.
class Asset : public Data {
public:
    /// For people: the last part of the path that it came from, without the extension.
    std::string name;

    /// Frees what the asset holds, also for those who still share it: its bundle was unloaded with all that came from
    /// it.
    virtual void Unload() {}
};

}  // namespace Engine
