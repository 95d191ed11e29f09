#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/singleton/Singleton.h"
#include "engine/object/Callback.h"

namespace Engine {
class Sprite;
}

namespace Utility::Resource {

/// Loads sprites of the game's own assets and keeps them in memory on request.
class SpriteManager : public Singleton<SpriteManager> {
public:
    using Callback = Engine::Callback<void(const std::shared_ptr<Engine::Sprite>&)>;

    /// Calls back once the sprite is there, and never when there is no such sprite.
    void LoadSprite(const std::string& path, Callback callback, bool cache);
    /// Loads and keeps those that are not kept yet.
    void LoadSpriteList(const std::vector<std::string>& paths);
    void ClearAllCache();
    void ClearCache(const std::string& path);

private:
    void Load(const std::string& path, Callback callback, bool cache);

    std::map<std::string, std::shared_ptr<Engine::Sprite>> _spriteDict;
    std::map<std::string, std::vector<Callback>> _spriteCallBackDict;  ///< has each sprite that is being loaded
};

}  // namespace Utility::Resource
