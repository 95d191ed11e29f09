#pragma once

#include <string>

#include "engine/object/Data.h"

namespace Engine {

/// Something loaded or made once and shared: a picture, a sound, a material, a settings asset. Held by std::shared_ptr.
class Asset : public Data {
public:
    /// For people: the last part of the path that it came from, without the extension.
    std::string name;
};

}  // namespace Engine
