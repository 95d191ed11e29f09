#pragma once

#include <functional>
#include <memory>
#include <string>

namespace Engine {
class Sprite;
}

namespace Utility::Resource {

/// Loads sprites for the interface; a service of the runtime. It asks the load manager unless somebody sets another.
struct SpriteSource {
    SpriteSource();

    /// Calls back once, in this or a later frame, with null when there is no such sprite. An empty path is ignored.
    std::function<void(const std::string& path, std::function<void(std::shared_ptr<Engine::Sprite>)> callback)> load;
};

}  // namespace Utility::Resource
