/*
 * Hands out sprites from _spriteDict or loads them, and lets requests for a path that is being
 * loaded join that load. An entry in _spriteCallBackDict marks such a path and collects the later
 * callbacks, while the first one travels with the load itself. When the sprite arrives, the later
 * ones are called before the first.
 */
#include "resources/media/SpriteManager.h"

#include "engine/render/Texture.h"
#include "resources/loading/LoadManager.h"

namespace Utility::Resource {

ENGINE_COMPONENT(SpriteManager);

void SpriteManager::LoadSprite(const std::string& path, Callback callback, bool cache) {
    if (const auto known = _spriteDict.find(path); known != _spriteDict.end())
        callback(std::shared_ptr(known->second));
    else
        Load(path, std::move(callback), cache);
}

void SpriteManager::LoadSpriteList(const std::vector<std::string>& paths) {
    for (const std::string& path : paths)
        if (!_spriteDict.contains(path) && !_spriteCallBackDict.contains(path)) Load(path, {}, true);
}

void SpriteManager::Load(const std::string& path, Callback callback, bool cache) {
    if (path.empty()) return;
    const auto [loading, isNew] = _spriteCallBackDict.try_emplace(path);
    if (!isNew) {
        loading->second.push_back(std::move(callback));
        return;
    }
    const auto onLoaded = [this, path, callback = std::move(callback),
                           cache](const AssetRequestBase<Engine::Sprite>& request) {
        // Taken out before the callbacks run, and also when no sprite came, so the path no longer
        // counts as being loaded. The handle is empty if the cache was cleared meanwhile.
        const auto waiting = _spriteCallBackDict.extract(path);
        const auto sprite = request.LoadedAsset();
        if (!sprite) return;
        if (cache) _spriteDict.insert_or_assign(path, sprite);
        if (waiting)
            for (const Callback& other : waiting.mapped()) other(sprite);
        callback(sprite);
    };
    LoadManager::Instance()->LoadResourceWithCallback<Engine::Sprite>(path, {this, onLoaded});
}

void SpriteManager::ClearAllCache() {
    _spriteDict.clear();
    _spriteCallBackDict.clear();
}

void SpriteManager::ClearCache(const std::string& path) {
    _spriteDict.erase(path);
    _spriteCallBackDict.erase(path);
}

}  // namespace Utility::Resource
