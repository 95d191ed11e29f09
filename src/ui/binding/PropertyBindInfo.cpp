#include "ui/binding/PropertyBindInfo.h"

#include "engine/loop/Runtime.h"
#include "resources/SpriteSource.h"

namespace PropertyObserve {

void PropertyBindInfo::InitRuntimeInfo() {
    if (_textWrapper) return;
    if (textHandler)
        _textWrapper = Utility::MemoryManagement::Counted(&textHandler->MakeHandle());
    else if (text)
        _textWrapper = Utility::UI::TextElementWrapper::Allocate(text);
}

void PropertyBindInfo::LoadSprite(const std::string& path) {
    const auto& load = Engine::Service<Utility::Resource::SpriteSource>().load;
    if (!image || !load) return;
    _spriteRequest = std::make_shared<const char>();
    load(path, [request = std::weak_ptr(_spriteRequest),
                target = Engine::Ref<Engine::Image>::Lasting(image)](std::shared_ptr<Engine::Sprite> sprite) {
        if (!request.expired() && target && sprite) target->SetSprite(std::move(sprite));
    });
}

}  // namespace PropertyObserve
