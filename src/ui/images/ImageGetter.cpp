/*
 * Hands an id or a path to ImageLoader together with the neighbouring image, which is hidden while
 * an uncached sprite loads.
 */
#include "ui/images/ImageGetter.h"

#include "engine/script/Hotfix.h"
#include "ui/images/ImageLoader.h"

ENGINE_COMPONENT(ImageGetter);

void ImageGetter::Load(int id) {
    HOTFIX(Load, id);
    ImageLoader::LoadByIconResourceId(id, Get<Engine::Image>());
}

void ImageGetter::Load(const std::string& path) {
    HOTFIX(Load, path);
    ImageLoader::Load(path, Get<Engine::Image>());
}
