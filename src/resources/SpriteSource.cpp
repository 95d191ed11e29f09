/*
 * Installs a default loader that hands each request to the load manager and unwraps the finished
 * request, so that the caller's callback receives the sprite and not the request.
 */
#include "resources/SpriteSource.h"

#include "engine/render/Texture.h"
#include "resources/loading/LoadManager.h"

namespace Utility::Resource {

SpriteSource::SpriteSource() {
    load = [](const std::string& path, std::function<void(std::shared_ptr<Engine::Sprite>)> callback) {
        using Request = AssetRequestBase<Engine::Sprite>;
        LoadManager::Instance()->LoadResourceWithCallback<Engine::Sprite>(
            path, Request::FinishEventHandler::Unowned(
                      [callback = std::move(callback)](Request& request) { callback(request.LoadedAsset()); }));
    };
}

}  // namespace Utility::Resource
