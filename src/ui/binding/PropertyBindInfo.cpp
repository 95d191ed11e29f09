/*
 * Holds what a binding needs at run time: the wrapper around its text widget and the mark of its
 * latest sprite request.
 */
#include "ui/binding/PropertyBindInfo.h"

#include "resources/loading/LoadManager.h"

namespace PropertyObserve {

void PropertyBindInfo::InitRuntimeInfo() {
    // A repeated call keeps the wrapper until OnDestroyed drops it.
    if (_textWrapper) return;
    if (textHandler)
        _textWrapper = Utility::MemoryManagement::Counted(&textHandler->MakeHandle());
    else if (text)
        _textWrapper = Utility::UI::TextElementWrapper::Allocate(text);
}

void PropertyBindInfo::LoadSprite(const std::string& path) {
    using Request = Utility::Resource::AssetRequestBase<Engine::Sprite>;
    Engine::Image* const target = image;
    if (!target) return;
    // The value means nothing; only its lifetime counts. Replacing it expires the weak pointer of
    // the request before, as does the end of this binding, so a sprite that arrives late is
    // ignored. A failed load leaves the old sprite.
    _spriteRequest = std::make_shared<const char>();
    const auto onLoaded = [wanted = std::weak_ptr(_spriteRequest), target](Request& request) {
        if (auto sprite = request.LoadedAsset(); sprite && !wanted.expired()) target->SetSprite(std::move(sprite));
    };
    Utility::Resource::LoadManager::Instance()->LoadResourceWithCallback<Engine::Sprite>(path, {target, onLoaded});
}

}  // namespace PropertyObserve
