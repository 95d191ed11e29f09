/*
 * Loads sprites by path, keeps them in a shared cache and shows them in images. A cached sprite is
 * used at once; otherwise StartLoad makes one loader object for the request, and OnLoaded finishes
 * it. For each waiting image `latest` names the loader that may fill it, so results can come in
 * any order. A loader that has lost its place still caches its sprite and runs its callbacks, but
 * leaves the image alone.
 */
#include "ui/images/ImageLoader.h"

#include <algorithm>
#include <map>
#include <unordered_map>

#include "engine/script/Hotfix.h"
#include "resources/loading/LoadManager.h"
#include "tables/base/ResourcePathSettings.h"

using Utility::Resource::LoadManager;

namespace {

struct CachedSprites {
    std::unordered_map<std::string, std::shared_ptr<Engine::Sprite>> byPath;
    std::map<Engine::Object::Id, const ImageLoader*> latest;  ///< by the image that waits
};

void Show(Engine::Image& image, std::shared_ptr<Engine::Sprite> sprite) {
    image.SetSprite(std::move(sprite));
    // Undoes the hiding in LoadInto.
    image.SetEnabled(true);
}

/// A hidden image shows nothing, whatever sprite it still has.
bool ShowsSpriteOf(const Engine::Image& image, std::string_view path) {
    // Only the file name counts, without folder and extension: "icons/sword.png" matches a sprite
    // named "sword".
    const auto& sprite = image.GetSprite();
    return image.IsEnabled() && sprite && sprite->name == Engine::WithoutExtension(Engine::FileNameOf(path));
}

}  // namespace

void ImageLoader::Load(const std::string& path, Engine::Image* image) {
    HOTFIX_STATIC(ImageLoader, Load, path, image);
    if (image) LoadInto(path, *image, {});
}

void ImageLoader::Load(const std::string& path, Engine::Image* image, Engine::Callback<void(bool)> loadComplete) {
    HOTFIX_STATIC(ImageLoader, Load, path, image, loadComplete);
    if (image && !ShowsSpriteOf(*image, path)) LoadInto(path, *image, std::move(loadComplete));
}

void ImageLoader::Load(const std::string& path, SpriteCallback loadCompleteAdnInvokeSprite) {
    HOTFIX_STATIC(ImageLoader, Load, path, loadCompleteAdnInvokeSprite);
    // A cached sprite reaches the callback before Load returns, so callers must be ready for that;
    // otherwise OnLoaded calls it.
    if (auto sprite = HadSprite(path))
        loadCompleteAdnInvokeSprite(std::move(sprite));
    else
        StartLoad(path, nullptr, {}, std::move(loadCompleteAdnInvokeSprite));
}

void ImageLoader::LoadByIconResourceId(int resId, Engine::Image* image) {
    HOTFIX_STATIC(ImageLoader, LoadByIconResourceId, resId, image);
    if (const auto* const icon = TableManager::IconResourcesSettings::Get(resId)) Load(icon->Path, image);
}

void ImageLoader::Flush() {
    HOTFIX_STATIC(ImageLoader, Flush);
    // `latest` stays, so waiting images still get their sprites, and those loads fill the cache
    // again.
    Engine::Service<CachedSprites>().byPath.clear();
}

std::shared_ptr<Engine::Sprite> ImageLoader::HadSprite(const std::string& path) {
    HOTFIX_STATIC(ImageLoader, HadSprite, path);
    const auto& sprites = Engine::Service<CachedSprites>().byPath;
    const auto found = sprites.find(path);
    return found == sprites.end() ? nullptr : found->second;
}

void ImageLoader::LoadInto(const std::string& path, Engine::Image& image, Engine::Callback<void(bool)> loadComplete) {
    // Takes the image away from an earlier load. Without this, a late result could replace a
    // sprite that is shown from the cache just below.
    Engine::Service<CachedSprites>().latest.erase(image.GetId());
    if (auto sprite = HadSprite(path)) {
        Show(image, std::move(sprite));
        loadComplete(true);
        return;
    }
    image.SetEnabled(false);
    StartLoad(path, &image, std::move(loadComplete), {});
}

void ImageLoader::StartLoad(const std::string& path, Engine::Image* image, Engine::Callback<void(bool)> loadComplete,
                            SpriteCallback loadCompleteAdnInvokeSprite) {
    const auto loader = Allocate();
    loader->_image = image;
    // The entry and the callbacks are set before the request starts, so OnLoaded finds them
    // however soon it is called. A newer loader overwrites the entry of an older one.
    if (image) Engine::Service<CachedSprites>().latest[image->GetId()] = &*loader;
    loader->_loadComplete = std::move(loadComplete);
    loader->_loadCompleteAdnInvokeSprite = std::move(loadCompleteAdnInvokeSprite);
    using Request = Utility::Resource::AssetRequestBase<Engine::Sprite>;
    LoadManager::Instance()->LoadResourceWithCallback<Engine::Sprite>(
        path, Request::FinishEventHandler::Unowned(
                  [loader](Request& request) { loader->OnLoaded(request.Path(), request.LoadedAsset()); }));
}

void ImageLoader::OnLoaded(const std::string& path, std::shared_ptr<Engine::Sprite> sprite) {
    HOTFIX(OnLoaded, path, sprite);
    // Taken out of the members first, so each callback runs once and the loader no longer holds
    // it.
    const auto loadComplete = std::exchange(_loadComplete, {});
    const auto invokeSprite = std::exchange(_loadCompleteAdnInvokeSprite, {});
    auto& [sprites, latest] = Engine::Service<CachedSprites>();
    // Searched by loader and not by image, so the entry goes even if `_image` is empty by now. If
    // an image was asked for A and then B, the loader of A finds nothing here and leaves the image
    // to B. Loads without an image have no entry either.
    const auto waiting = std::ranges::find(latest, this, [](const auto& entry) { return entry.second; });
    const bool isLatest = waiting != latest.end();
    if (isLatest) latest.erase(waiting);
    if (sprite) {
        // Two loads of one path can overlap; the sprite that came first stays in the cache.
        sprites.try_emplace(path, sprite);
        if (_image && isLatest) Show(*_image, sprite);
        invokeSprite(sprite);
    }
    // Comes last, when the cache and the image are up to date; a failed load gets here with false
    // and leaves the image hidden.
    loadComplete(sprite != nullptr);
}
